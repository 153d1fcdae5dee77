import { sumOf } from '../../figures/sums';
import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import type { ClassWeights } from '../../poker/rangeText';
import { handGridNames } from '../../poker/startingHands';
import { playedSpot } from '../preflop/chartAtTable';
import { areUsualRaises } from '../preflop/chartLimits';
import { RAISED_AGAIN, rangeOf, readCharts } from '../preflop/chartReading';
import { decisionsBefore, depthBbOf, preflopTable, raisesBbBefore } from '../preflop/table';
import { theSeat } from '../seatLabels';
import { jamGameOf } from './jamGame';
import type { JamGame } from './jamOrFold';

/**
 * A decision before the flop with two plays: a fold, and all the chips. He can go all-in himself, or call somebody who has, or
 * whose raise takes all he has.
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
  /** The game of who goes all-in. Null where nobody has solved it. */
  game: JamGame | null;
  /** Of a call alone. */
  call: FacedAllIn | null;
};
export type FacedAllIn = {
  callBb: number;
  /** What he can win. */
  potBb: number;
  /** Those who are in already. */
  opponents: number;
  /** All that the last raiser may have raised with, as far as charts know him. */
  widest: { words: string; range: ClassWeights };
  /** He is known to raise all of it. */
  isUsualRaise: boolean;
};

/** Up to here the choice is between all-in and fold. Who goes all-in with more doesn't do so with what that game tells. */
const ALL_IN_OR_FOLD_BB = 20;
/** Up to here an all-in can win more than what the charts do. */
const MOST_OWN_BB = 40;
/** By the number of raises before. */
const RAISES = ['opens', '3-bets', '4-bets', '5-bets'];
const ANY_TWO: ClassWeights = Object.fromEntries(handGridNames.map(handClass => [handClass, 1]));

/** Null where all the chips don't go in at once, or nobody knows what that is worth. */
export function allInSpotAt(hand: HandRecord, actionIndex: number): AllInSpot | null {
  if (hand.header.limit !== 'nolimit') return null;
  const { playerIndex, action } = hand.actionScript[actionIndex] as ScriptAction;
  const table = preflopTable(hand, actionIndex);
  const before = decisionsBefore(hand, actionIndex);
  const raise = before.findLast(one => one.action.type === 'raise');
  const nameOf = (player: number) => seatName(hand.playerChips[player]!.pos);
  const facts = {
    seat: nameOf(playerIndex),
    versus: raise ? nameOf(raise.playerIndex) : null,
    isTournament: hand.header.gametype !== 'cashgame',
  };
  const own = table.players[playerIndex]!;
  const mostInFrontBb = Math.max(...table.players.map(({ inFrontBb }) => inFrontBb));
  const callBb = Math.min(own.leftBb, mostInFrontBb - own.inFrontBb);
  if (own.leftBb <= 0) return null;
  const isRaiserAllIn = raise !== undefined && table.players[raise.playerIndex]!.leftBb === 0;
  if (!raise || !(isRaiserAllIn || callBb === own.leftBb)) {
    const game = jamGameAt(hand, actionIndex, MOST_OWN_BB);
    const isOnlyChoice = action.allin === true || depthBbOf(table, playerIndex) <= ALL_IN_OR_FOLD_BB;
    return game && { ...facts, play: 'all-in', isOnlyChoice, game, call: null };
  }

  const callers = before.filter(({ index, action }) => index > raise.index && action.type === 'call');
  const range = table.players.length > 2 ? raisedWith(hand, raise.index) : null;
  const ownBb = own.inFrontBb + own.leftBb;
  return {
    ...facts,
    play: 'call',
    isOnlyChoice: true,
    game: callers.length === 0 && isRaiserAllIn ? jamGameAt(hand, raise.index, ALL_IN_OR_FOLD_BB) : null,
    call: {
      callBb,
      potBb: table.potBb - sumOf(table.players, ({ inFrontBb }) => Math.max(0, inFrontBb - ownBb)),
      opponents: 1 + callers.length,
      widest: range
        ? { words: `all that ${theSeat(facts.versus!)} ${RAISES[raisesBbBefore(hand, raise.index).length]}`, range }
        : { words: 'any two cards', range: ANY_TWO },
      isUsualRaise: range !== null && !isRaiserAllIn && areUsualRaises(raisesBbBefore(hand, raise.index + 1)),
    },
  };
}

function jamGameAt(hand: HandRecord, actionIndex: number, upToBb: number): JamGame | null {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const table = preflopTable(hand, actionIndex);
  const raises = decisionsBefore(hand, actionIndex).filter(({ action }) => action.type === 'raise');
  const own = raises.findLast(raise => raise.playerIndex === playerIndex);
  const [other, another] = raises.filter(raise => raise.playerIndex !== playerIndex);
  const isKnown = !another && areUsualRaises(raisesBbBefore(hand, actionIndex));
  if (!isKnown || depthBbOf(table, playerIndex) > upToBb) return null;
  return jamGameOf(
    table,
    playerIndex,
    own ? raisedWith(hand, own.index) : null,
    other ? raisedWith(hand, other.index) : null,
  );
}

/** By the charts, which are for deep stacks: nobody knows with what else somebody raises. */
function raisedWith(hand: HandRecord, actionIndex: number): ClassWeights | null {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const raisers = decisionsBefore(hand, actionIndex).flatMap(one =>
    one.action.type === 'raise' ? [one.playerIndex] : [],
  );
  const spot = playedSpot(hand, raisers, playerIndex);
  // The charts call a 4-bet with some of these. Who goes all-in there may hold each of them.
  if (spot?.family === '4bet') return Object.fromEntries(RAISED_AGAIN.map(handClass => [handClass, 1]));
  const reading = spot && readCharts(spot);
  return reading && rangeOf(reading, 'raise');
}
