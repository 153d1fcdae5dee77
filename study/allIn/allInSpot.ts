import { sumOf } from '../../figures/sums';
import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import type { ClassWeights } from '../../poker/rangeText';
import { whyUnchartedAt } from '../preflop/chartAtTable';
import { decisionsBefore, depthBbOf, hasRoom, type PreflopPlayer, preflopTable, raisesBefore } from '../preflop/table';
import type { MetOpponent, SharedPot } from './callAgainstAll';
import { ALL_IN_OR_FOLD_BB, type HeldHands, heldHands, jamGameAt, raisedWith, strongHands } from './heldHands';
import type { JamGame } from './jamOrFold';

/**
 * A decision before the flop about all the chips. He can go all-in himself, or call somebody who has, or whose raise takes all he
 * has.
 */
export type AllInSpot = {
  play: 'all-in' | 'call';
  /** As the table calls him. */
  seat: string;
  /** Whose raise he answers. */
  versus: string | null;
  isTournament: boolean;
  /** Nothing else is left but a fold. */
  isOnlyChoice: boolean;
  /** Beside his own all-in he can call a raise. Nobody has compared the two. */
  canCall: boolean;
  /** What the charts, which are for more chips, open with a small raise. Null where nobody makes one. */
  opens: ClassWeights | null;
  /** The game of who goes all-in. Null for a call. */
  game: JamGame | null;
  /** Of a call alone. */
  call: FacedAllIn | null;
};
export type FacedAllIn = SharedPot & {
  /** What he can win. */
  potBb: number;
  /** Everybody who is in already, the last raiser first. */
  opponents: FacedOpponent[];
};
/** What he holds isn't settled yet: it may be more or less. */
export type FacedOpponent = Omit<MetOpponent, 'range'> & { held: HeldHands };

/** Up to here nobody opens with less than all his chips. */
const NO_SMALL_RAISE_BB = 10;
/** Up to here an all-in can win more than what the charts do. Where they know nothing, it tells with any stack what a fold gives away. */
const MOST_OWN_BB = 40;
/** The same against who has raised again, or been called: with more chips he has hands that he doesn't fold. */
const MOST_AGAINST_STRONG_BB = 80;

/** Null where all the chips don't go in at once, or nobody knows what that is worth. */
export function allInSpotAt(hand: HandRecord, actionIndex: number): AllInSpot | null {
  if (hand.header.limit !== 'nolimit') return null;
  const { playerIndex, action } = hand.actionScript[actionIndex] as ScriptAction;
  const table = preflopTable(hand, actionIndex);
  const raises = raisesBefore(hand, actionIndex);
  const raiser = raises.at(-1)?.playerIndex;
  const nameOf = (player: number) => seatName(hand.playerChips[player]!.pos);
  const facts = {
    seat: nameOf(playerIndex),
    versus: raiser === undefined ? null : nameOf(raiser),
    isTournament: hand.header.gametype !== 'cashgame',
  };
  const own = table.players[playerIndex]!;
  const mostInFrontBb = Math.max(...table.players.map(({ inFrontBb }) => inFrontBb));
  const callBb = Math.min(own.leftBb, mostInFrontBb - own.inFrontBb);
  if (own.leftBb <= 0) return null;
  const isAllInFaced = raiser !== undefined && (table.players[raiser]!.leftBb === 0 || callBb === own.leftBb);
  if (!isAllInFaced) {
    const depthBb = depthBbOf(table, playerIndex);
    const isUsual = hasRoom(table, playerIndex) && !whyUnchartedAt(hand, actionIndex);
    const isCalled = table.players.some(({ did, inFrontBb }) => did === 'call' && inFrontBb === mostInFrontBb);
    const isDear = raises.length > 1 || (raises.length > 0 && isCalled);
    const mostBb = isUsual ? MOST_OWN_BB : isDear ? MOST_AGAINST_STRONG_BB : depthBb;
    const game = jamGameAt(hand, actionIndex, mostBb);
    const { isJamOrFold = false } = hand.header;
    const isOnlyChoice = isJamOrFold || action.allin === true || depthBb <= ALL_IN_OR_FOLD_BB;
    const canCall = raiser !== undefined && !isJamOrFold;
    const isFirst = raiser === undefined && !isCalledBefore(hand, actionIndex);
    const opens = isFirst && !isJamOrFold && depthBb > NO_SMALL_RAISE_BB ? raisedWith(hand, actionIndex) : null;
    return game && { ...facts, play: 'all-in', isOnlyChoice, canCall, opens, game, call: null };
  }

  const ownBb = own.inFrontBb + callBb;
  const others = table.players.flatMap((player, place) => (place === playerIndex ? [] : [{ ...player, place }]));
  const remaining = others.filter(({ did }) => did !== 'fold');
  const opponents = remaining
    .filter(({ did, leftBb }) => did !== null || leftBb <= 0)
    .sort((a, b) => Number(b.place === raiser) - Number(a.place === raiser));
  return {
    ...facts,
    play: 'call',
    isOnlyChoice:
      callBb === own.leftBb || remaining.every(({ inFrontBb, leftBb }) => inFrontBb + leftBb <= mostInFrontBb),
    canCall: false,
    opens: null,
    game: null,
    call: {
      callBb,
      ownBb,
      potBb: table.potBb - sumOf(others, ({ inFrontBb }) => Math.max(0, inFrontBb - ownBb)),
      antesBb: table.potBb - sumOf(table.players, ({ inFrontBb }) => inFrontBb),
      deadBb: others.filter(other => !opponents.includes(other)).map(({ inFrontBb }) => inFrontBb),
      opponents: opponents.map(facedOpponent),
    },
  };

  function facedOpponent({ place, inFrontBb, leftBb }: PreflopPlayer & { place: number }): FacedOpponent {
    const paysBb = Math.min(leftBb, mostInFrontBb - inFrontBb);
    return {
      held: heldHands(hand, place, actionIndex),
      inFrontBb,
      totalBb: inFrontBb + paysBb,
      // Who has paid half of it already doesn't fold.
      goesOnWith: paysBb > inFrontBb ? strongHands(raises.length) : null,
    };
  }
}

const isCalledBefore = (hand: HandRecord, actionIndex: number) =>
  decisionsBefore(hand, actionIndex).some(({ action }) => action.type === 'call');
