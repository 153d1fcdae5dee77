import { sumOf } from '../../figures/sums';
import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import type { ClassWeights } from '../../poker/rangeText';
import { handGridNames } from '../../poker/startingHands';
import { preflopPlaysAt } from '../preflopPlays';
import { depthOf, jamGameOf } from './jamGame';
import type { JamGame } from './jamOrFold';
import { decisionsBefore, preflopTable } from './preflopTable';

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

/** Up to here the choice is between all-in and fold. */
const ALL_IN_OR_FOLD_BB = 20;
/** With more, nobody solves with what somebody goes all-in. */
const MOST_JAMMED_BB = 25;
const ANY_TWO: ClassWeights = Object.fromEntries(handGridNames.map(handClass => [handClass, 1]));

/** Null where he has other plays, too. */
export function allInSpotAt(hand: HandRecord, actionIndex: number): AllInSpot | null {
  const { playerIndex, action } = hand.actionScript[actionIndex] as ScriptAction;
  if (hand.header.limit !== 'nolimit') return null;
  const { potBb, players } = preflopTable(hand, actionIndex);
  const before = decisionsBefore(hand, actionIndex);
  const raise = before.findLast(one => one.action.type === 'raise');
  const own = players[playerIndex]!;
  const ownBb = own.inFrontBb + own.leftBb;
  const callBb = Math.min(own.leftBb, Math.max(...players.map(({ inFrontBb }) => inFrontBb)) - own.inFrontBb);
  const nameOf = (player: number) => seatName(hand.playerChips[player]!.pos);
  const facts = {
    seat: nameOf(playerIndex),
    versus: raise ? nameOf(raise.playerIndex) : null,
    isTournament: hand.header.gametype !== 'cashgame',
  };

  const isLast = raise && callBb > 0 && (players[raise.playerIndex]!.leftBb === 0 || callBb === own.leftBb);
  if (!isLast) {
    const game = jamGameAt(hand, actionIndex, action.allin ? MOST_JAMMED_BB : ALL_IN_OR_FOLD_BB);
    return game && { ...facts, play: 'all-in', game, call: null };
  }
  const charts = preflopPlaysAt(hand, raise.index);
  const callers = before.filter(({ index, action }) => index > raise.index && action.type === 'call');
  const isAllIn = players[raise.playerIndex]!.leftBb === 0;
  return {
    ...facts,
    play: 'call',
    game: callers.length === 0 && isAllIn ? jamGameAt(hand, raise.index, MOST_JAMMED_BB) : null,
    call: {
      callBb,
      potBb: potBb - sumOf(players, ({ inFrontBb }) => Math.max(0, inFrontBb - ownBb)),
      opponents: 1 + callers.length,
      widest: charts
        ? { words: `all that the ${facts.versus} plays there`, range: playedBy(charts.plays) }
        : { words: 'any two cards', range: ANY_TWO },
      isUsualRaise: charts !== null && !isAllIn,
    },
  };
}

function playedBy(plays: { weights: ClassWeights }[]): ClassWeights {
  return Object.fromEntries(
    handGridNames.map(handClass => [
      handClass,
      Math.min(
        1,
        sumOf(plays, ({ weights }) => weights[handClass] ?? 0),
      ),
    ]),
  );
}

function jamGameAt(hand: HandRecord, actionIndex: number, upToBb: number): JamGame | null {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const raises = decisionsBefore(hand, actionIndex).filter(({ action }) => action.type === 'raise');
  const charts = raises.length === 1 ? preflopPlaysAt(hand, raises[0]!.index) : null;
  if (raises.length > 1 || (raises.length === 1 && !charts)) return null;
  const table = preflopTable(hand, actionIndex);
  const game = jamGameOf(table, playerIndex, charts && playedBy(charts.plays));
  return game && depthOf(game, table.players[playerIndex]!.inFrontBb) <= upToBb ? game : null;
}
