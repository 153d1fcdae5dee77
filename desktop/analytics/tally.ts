import { VOV_ACTION } from '../../classification/dimensions';
import { sum, sumOf } from '../../figures/sums';
import type { ActionShares } from '../../insights/patternsContext';

/** What came of some decisions. Results are those of the whole hands, in hundredths of a big blind. */
export type Tally = {
  opps: number;
  /** How often each action was taken, by its id. */
  taken: number[];
  /** The summed results of the decisions with each action, by its id. */
  resultsBbX100: number[];
  /** The sum of all results, each as 50 big blinds at most. */
  winsorizedBbX100: number;
  potsBbX10: number;
  /** The sizes of his own bets, in hundredths of a percent of the pot. All-ins have none. */
  takenSizesPctX100: number;
  /** Decisions in hands that he won. */
  wins: number;
};

const { FOLD, CHECK, CALL, BET, RAISE, JAM } = VOV_ACTION;
export const AGGRESSIVE = [BET, RAISE, JAM];
/** Neither fold nor check. */
export const ACTIVE = [CALL, ...AGGRESSIVE];

export const countOf = ({ taken }: Tally, actions: readonly number[]) => sumOf(actions, action => taken[action] ?? 0);

/** The percentage of the decisions with one of these actions. */
export const pctOf = (tally: Tally, actions: readonly number[]) => ratio(countOf(tally, actions) * 100, tally.opps);

export const actionShares = (tally: Tally): ActionShares => ({
  foldPct: pctOf(tally, [FOLD]),
  checkPct: pctOf(tally, [CHECK]),
  callPct: pctOf(tally, [CALL]),
  betPct: pctOf(tally, [BET]),
  raisePct: pctOf(tally, [RAISE, JAM]),
  betRaisePct: pctOf(tally, AGGRESSIVE),
});

/** The mean result, of the decisions with certain actions when these are given. */
export function avgResultBbX100(tally: Tally, actions?: readonly number[]) {
  const results = actions ? actions.map(action => tally.resultsBbX100[action] ?? 0) : tally.resultsBbX100;
  return ratio(sum(results), actions ? countOf(tally, actions) : tally.opps);
}
export const avgResultBb = (tally: Tally, actions?: readonly number[]) => avgResultBbX100(tally, actions) / 100;
export const avgWinsorizedBb = (tally: Tally) => ratio(tally.winsorizedBbX100, tally.opps) / 100;
export const avgPotBb = (tally: Tally) => ratio(tally.potsBbX10, tally.opps) / 10;

export const totalResultBb = ({ resultsBbX100 }: Tally, actions?: readonly number[]) =>
  resultsBbX100.reduce((sum, result, action) => sum + (actions?.includes(action) === false ? 0 : result), 0) / 100;

export const sumOfTallies = (tallies: Tally[]): Tally => ({
  opps: sumOf(tallies, ({ opps }) => opps),
  taken: ACTION_IDS.map(action => sumOf(tallies, ({ taken }) => taken[action]!)),
  resultsBbX100: ACTION_IDS.map(action => sumOf(tallies, ({ resultsBbX100 }) => resultsBbX100[action]!)),
  winsorizedBbX100: sumOf(tallies, ({ winsorizedBbX100 }) => winsorizedBbX100),
  potsBbX10: sumOf(tallies, ({ potsBbX10 }) => potsBbX10),
  takenSizesPctX100: sumOf(tallies, ({ takenSizesPctX100 }) => takenSizesPctX100),
  wins: sumOf(tallies, ({ wins }) => wins),
});
const ACTION_IDS = Object.values(VOV_ACTION);

/** A share of nothing is 0. */
const ratio = (part: number, whole: number) => (whole === 0 ? 0 : part / whole);
