/*
 * Times the equity of two full ranges on a flop, a turn and a river, and reports it beside two
 * simpler ways to get at such sums. One is a sort of both ranges on each runout, the other a
 * comparison of all pairs. Ranges and runouts are made before the clock starts.
 */
import { fastestMs, reportBench } from '../testing/benchmark';
import { FULL_DECK } from './cards';
import type { RangeMatch } from './equitySweep';
import { comparePairs, enumerateRunouts, matchRanges, rangeVsRangeEquity, SAMPLED_RUNOUTS } from './rangeEquity';

/** Two whole ranges against each other, beside the plain ways to do it. */
for (const board of [
  ['As', 'Kd', '7h'],
  ['As', 'Kd', '7h', '2c'],
  ['As', 'Kd', '7h', '2c', '9c'],
]) {
  const live = FULL_DECK.filter(card => !board.includes(card));
  // Every two live cards make a combo, which is 1176 on a flop, 1128 on a turn and 1081 on a
  // river.
  const range = () =>
    live.flatMap((card, i) => live.slice(i + 1).map(other => ({ combo: card + other, weight: Math.random() })));
  const [hero, villain] = [range(), range()];
  const runouts = enumerateRunouts(board, SAMPLED_RUNOUTS);
  const { match } = matchRanges(hero, villain, board, runouts);
  const name = `range against range, ${board.length} cards on the board`;
  const value = fastestMs(() => rangeVsRangeEquity(hero, villain, board), 15);
  // Each side is matched against an empty range, so its weights are in the hero field of its own
  // match. That is why addBelow reads others.hero. The ranking of the hands is part of this time,
  // but not of the time for all pairs, which starts from a finished match.
  const sortedMs = fastestMs(() => {
    const sides = [hero, villain].map(side => matchRanges(side, [], board, runouts).match);
    sweepPlainly(sides[0]!, sides[1]!, runouts.length);
  }, 15);
  reportBench(name, { value, floor: sortedMs, unit: 'ms', floorName: 'a sorted sweep that blocks nothing' });
  reportBench(name, { value, floor: fastestMs(() => comparePairs(match), 3), unit: 'ms', floorName: 'all pairs' });
}

/** Sorts both ranges on each runout, and counts what lies below each combo without its own cards. */
function sweepPlainly(hero: RangeMatch, villain: RangeMatch, runouts: number) {
  const won = [new Float64Array(hero.low.length), new Float64Array(villain.low.length)] as const;
  for (let runout = 0; runout < runouts; runout++) {
    // The factor 2048 is more than the 1176 combos of a flop, so the index can't outweigh a
    // difference in strength.
    const orders = [hero, villain].map(({ low, strengths }) =>
      Float64Array.from(low, (_, i) => strengths[i * runouts + runout]! * 2048 + i).sort(),
    );
    addBelow(hero, orders[0]!, villain, orders[1]!, won[0]);
    addBelow(villain, orders[1]!, hero, orders[0]!, won[1]);
  }
  return won;
}

function addBelow(
  own: RangeMatch,
  order: Float64Array,
  others: RangeMatch,
  otherOrder: Float64Array,
  won: Float64Array,
) {
  const byCard = new Float64Array(52);
  let [total, below] = [0, 0];
  for (let i = 0; i < order.length; i++) {
    while (below < otherOrder.length && otherOrder[below]! < order[i]!) {
      const other = otherOrder[below++]! % 2048;
      total += others.hero[other]!;
      byCard[others.low[other]!]! += others.hero[other]!;
      byCard[others.high[other]!]! += others.hero[other]!;
    }
    const combo = order[i]! % 2048;
    // Nothing has to be added back for a combo that holds both cards. Only the same combo does,
    // and as both ranges list their combos in the same order, it has the same number in both and
    // is not below itself.
    won[combo]! += total - byCard[own.low[combo]!]! - byCard[own.high[combo]!]!;
  }
}
