import { sumOf } from '../../insights/findings/groupBy';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import { classDisplayName, isUnmade } from '../phrases/handNames';

type Matchup = StepFacts['MATCHUP'] | undefined;

/** From here on the hand is ahead of a family. */
export const AHEAD_FROM = 0.55;
const LEAST_CONTRIBUTION = 0.03;
const MOST_NAMES = 2;

const beatenIn = (matchup: Matchup) => (matchup?.donors ?? []).filter(([, equity]) => equity >= AHEAD_FROM);

/** The families that the hand wins most from: "ace-high", "top pair". */
export const donorFamilyNames = (matchup: Matchup, counts: (family: string) => boolean = () => true) =>
  [
    ...new Set(
      beatenIn(matchup)
        .filter(([family, , contribution]) => contribution >= LEAST_CONTRIBUTION && counts(family))
        .map(([family]) => classDisplayName(family)),
    ),
  ].slice(0, MOST_NAMES);

/** How much of what the hand wins comes from hands without a pair of their own. Null where it beats nothing. */
export function donorUnmadeShare(matchup: Matchup): number | null {
  const beaten = beatenIn(matchup);
  const total = sumOf(beaten, ([, , contribution]) => contribution);
  const unmade = sumOf(
    beaten.filter(([family]) => isUnmade(family)),
    ([, , contribution]) => contribution,
  );
  return total > 0.02 ? unmade / total : null;
}
