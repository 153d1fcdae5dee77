import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import { type ClassWeights, rangeTextToWeights } from '../../poker/rangeText';
import { handGridNames } from '../../poker/startingHands';
import { callPriceAt } from '../preflop/callPrice';
import { callWorthOf } from '../preflop/callWorth';
import { playedSpot } from '../preflop/chartAtTable';
import { areUsualRaises, USUAL_RAISES_BB } from '../preflop/chartLimits';
import { atPrice } from '../preflop/chartPrice';
import { RAISED_AGAIN, rangeOf, shareOfDeals } from '../preflop/chartReading';
import { seatOf } from '../preflop/chartSpot';
import { readChartsAt } from '../preflop/chartTables';
import {
  decisionsBefore,
  depthBbOf,
  hasWaited,
  preflopTable,
  raisersBefore,
  raisesBbBefore,
  raiseVerb,
} from '../preflop/table';
import { theSeat } from '../seatLabels';
import { jamGameOf } from './jamGame';
import { type HeldRange, isGame, type JamGame } from './jamOrFold';

/** What somebody may hold who is in. */
export type HeldHands = {
  /** For "against …" */
  words: string;
  /** All that he can have, by the charts or by the game in which he has gone all-in. */
  widest: NonNullable<HeldRange>;
  /** What he has at least, if he is careful. Null where he is known to play all of the widest. */
  strongest: ClassWeights | null;
};

/** Up to here the choice is between all-in and fold. Who goes all-in with more doesn't do so with what that game tells. */
export const ALL_IN_OR_FOLD_BB = 20;
/** Who comes in over two raises does so up to here. With more, that game comes to the hands that raise again whatever the stacks. */
const THIRD_PLAYER_BB = 40;
const ANY_TWO: ClassWeights = Object.fromEntries(handGridNames.map(handClass => [handClass, 1]));
/** Who limps pays a whole blind for it, and leaves the worst hands alone. */
const LIMPED: ClassWeights = Object.fromEntries(
  handGridNames.filter(name => callWorthOf(name) >= 0.25).map(name => [name, 1]),
);
const STRONG = rangeTextToWeights('AA-99,AKs-AJs,AKo-AQo');
const STRONG_AGAIN: ClassWeights = Object.fromEntries(RAISED_AGAIN.map(handClass => [handClass, 1]));

/** With less, who raises again has put in so much already that he does so with more hands. */
const DEEP_BB = 60;
/** And with less than this nobody waits for the best of these. */
const SHORT_BB = 30;
const STRONG_WHEN_SHORT = rangeTextToWeights('AA-88,AKs-ATs,KQs,AKo-AJo');

/** What goes on when it gets dear. */
export const strongHands = (raisesBefore: number) => (raisesBefore < 2 ? STRONG : STRONG_AGAIN);

/** By what he did last before that action. */
export function heldHands(hand: HandRecord, player: number, actionIndex: number): HeldHands {
  const last = decisionsBefore(hand, actionIndex).findLast(({ playerIndex }) => playerIndex === player);
  const raisers = last ? raisersBefore(hand, last.index) : [];
  const seat = theSeat(seatName(hand.playerChips[player]!.pos));
  const anything = { words: 'any two cards', widest: ANY_TWO, strongest: strongHands(raisers.length) };
  if (!last) return { ...anything, strongest: null }; // all-in with his blind
  if (last.action.type === 'call') {
    // Who calls has no more than who has raised.
    const raiser = raisers.at(-1);
    const isCheap = hand.playerChips[player]!.pos === 'SB';
    return raiser === undefined
      ? isCheap
        ? anything
        : { ...anything, words: `all that ${seat} limps with`, widest: LIMPED }
      : { ...anything, words: `all that ${seat} calls with`, widest: heldHands(hand, raiser, last.index).widest };
  }
  const isAllIn = last.action.chipsAfter === 0;
  const isThird = raisers.length >= 2 && !raisers.includes(player);
  const game = isAllIn && jamGameAt(hand, last.index, isThird ? THIRD_PLAYER_BB : ALL_IN_OR_FOLD_BB);
  if (game) return { words: `what ${seat} goes all-in with`, widest: game, strongest: null };
  const range = raisedWith(hand, last.index);
  if (!range && hasWaited(hand, last)) return { words: `what ${seat} waits with`, widest: STRONG, strongest: null };
  if (!range) return anything;
  const raisesBb = raisesBbBefore(hand, last.index + 1);
  const isUsual = !isAllIn && areUsualRaises(raisesBb);
  const depthBb = depthBbOf(preflopTable(hand, last.index), player);
  const strong = depthBb > SHORT_BB ? strongHands(depthBb > DEEP_BB ? raisers.length : 0) : STRONG_WHEN_SHORT;
  const strongest = isUsual ? null : strong;
  return {
    words: `all that ${seat} ${raiseVerb(raisers.length)}`,
    // Who goes all-in doesn't call with some of his strong hands, as the charts do.
    widest: isAllIn ? { ...range, ...strongest } : bestPartOf(range, partRaised(raisesBb, depthBb)),
    strongest,
  };
}

/** The game of who goes all-in there. Null with more than so many big blinds. */
export function jamGameAt(hand: HandRecord, actionIndex: number, upToBb: number): JamGame | null {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const table = preflopTable(hand, actionIndex);
  const depthBb = depthBbOf(table, playerIndex);
  if (depthBb > upToBb) return null;
  const raises = raisersBefore(hand, actionIndex).length;
  const ranges = table.players.map(({ did, leftBb }, player) => {
    if (did === null || did === 'fold') return null;
    const { widest } = heldHands(hand, player, actionIndex);
    const isHonest = raises > 1 && did === 'raise' && leftBb > 0 && player !== playerIndex && !isGame(widest);
    return isHonest ? bestPartOf(widest, Math.min(1, HONEST_FROM_BB / (raises - 1) / depthBb)) : widest;
  });
  return jamGameOf(table, playerIndex, ranges);
}

/** With more chips people 3-bet with fewer hands, and hardly fold these to an all-in. Each further raise says so with less. */
const HONEST_FROM_BB = 70;

/** By the charts, which are for deep stacks: nobody knows with what else somebody raises. */
export function raisedWith(hand: HandRecord, actionIndex: number): ClassWeights | null {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const raisers = raisersBefore(hand, actionIndex);
  const spot = playedSpot(hand, raisers, playerIndex);
  // The charts call a 4-bet with some of these, and have no third player. Who goes all-in there may hold each of them.
  if (raisers.length >= 2 && spot?.family !== '3bet') return STRONG_AGAIN;
  const players = hand.playerChips.length;
  // No chart has the big blind's raise over limpers. He makes it with some of what the cutoff opens.
  const isOverLimp = spot?.family === 'rfi' && spot.seat === 'BB';
  const charted = spot && readChartsAt(isOverLimp ? { ...spot, seat: 'CO' } : spot, seatOf(hand, playerIndex), players);
  if (!charted) return null;
  return rangeOf(atPrice(charted, callPriceAt(hand, actionIndex), players), 'raise');
}

/** Who raises far more than usual does so with fewer hands. But with few chips it is nearly an all-in, which is made with more again. */
function partRaised(raisesBb: readonly number[], depthBb: number): number {
  const toBb = raisesBb.at(-1)!;
  const usualBb = USUAL_RAISES_BB[raisesBb.length - 1] ?? USUAL_RAISES_BB.at(-1)!;
  return Math.min(1, Math.max(usualBb / toBb, toBb / depthBb / 2));
}

/** The best hands of a range: so large a part of them. */
function bestPartOf(range: ClassWeights, part: number): ClassWeights {
  let left = shareOfDeals(range) * part;
  const best = Object.entries(range).sort(([a], [b]) => callWorthOf(b) - callWorthOf(a));
  return Object.fromEntries(
    best.flatMap(([handClass, weight]) => {
      const share = shareOfDeals({ [handClass]: weight });
      const taken = Math.min(share, left);
      left -= taken;
      return taken > 0 ? [[handClass, weight * (taken / share)] as const] : [];
    }),
  );
}
