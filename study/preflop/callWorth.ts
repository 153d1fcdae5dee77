import { clamp01 } from '../../poker/numberFormats';
import { type ClassWeights, rangeTextToWeights } from '../../poker/rangeText';

/**
 * How much equity a call may need at most, so that it still pays: for the big blind, against a raise from the button, with the flop to
 * come. Each row adds to those above. Trash wins less than its equity later on, and strong hands win more.
 */
const CALLED_UP_TO: [needed: number, hands: string][] = [
  [0.72, 'AA-JJ,AKs,AKo'],
  [0.62, 'TT,AQs'],
  [0.54, '99-88,AJs,KQs,AQo'],
  [0.46, '77-66'],
  [0.43, '55-22,ATs-A9s,KJs-KTs,QJs-QTs,JTs,AJo,KQo'],
  [0.39, 'A8s-A4s,K9s,Q9s,J9s,T9s,98s,ATo,KJo'],
  [0.35, 'A3s-A2s,K8s-K5s,Q8s,J8s,T8s,97s,87s,76s,65s,54s,A9o,KTo,QJo-QTo,JTo'],
  [0.3, 'K4s-K2s,Q7s-Q2s,J7s-J6s,T7s-T6s,96s,86s-85s,75s,64s,53s,43s,A8o-A7o,K9o,Q9o,J9o,T9o'],
  [0.25, 'J5s-J2s,T5s-T3s,95s-94s,84s,74s,63s,52s,42s,A6o-A2o,K8o-K6o,Q8o,J8o,T8o,98o,87o'],
  [0.225, 'T2s,93s-92s,83s-82s,73s-72s,62s,32s,K5o-K4o,Q7o,J7o,T7o,97o,76o'],
  [0.21, 'K3o-K2o,Q6o-Q5o,86o,65o'],
  [0.185, 'Q4o-Q2o,J6o-J2o,T6o-T5o,96o,85o,75o-74o,64o,54o-53o'],
  [0.16, 'T4o-T3o,95o-94o,84o,63o,43o'],
];
/** The weakest of all, such as 72o. */
const LEAST = 0.12;

const WORTHS: ClassWeights = Object.fromEntries(
  CALLED_UP_TO.flatMap(([needed, hands]) =>
    Object.keys(rangeTextToWeights(hands)).map(handClass => [handClass, needed] as const),
  ),
);

export const callWorthOf = (handClass: string): number => WORTHS[handClass] ?? LEAST;

/**
 * How much a hand lives on a lucky flop: wholly up to the first worth, and not at all from the second on. It wants so many times its price
 * behind, and with `power` what is there counts more or less.
 */
const LUCK = {
  pair: { upTo: 0.43, from: 0.62, wantedTimes: 20, power: 0.5 },
  suited: { upTo: 0.35, from: 0.54, wantedTimes: 30, power: 0.25 },
};
/** Fewer are as good as none, and what lies beyond is seldom paid. */
const [LEAST_TIMES, MOST_TIMES] = [8, 80];

/**
 * What the chips behind do to the worth of a call, with so many times its price to win later on. 1 is enough: a hand that lives on a
 * lucky flop is worth less with fewer, and more with more.
 */
export function luckOf(handClass: string, timesBehind: number): number {
  if (handClass.endsWith('o')) return 1;
  const { upTo, from, wantedTimes, power } = LUCK[handClass.length === 2 ? 'pair' : 'suited'];
  const part = clamp01((from - callWorthOf(handClass)) / (from - upTo));
  const times = Math.max(LEAST_TIMES, Math.min(timesBehind, MOST_TIMES));
  return (times / wantedTimes) ** (power * part);
}
