import type { PoolHabits } from './commonHabits';
import type { OpponentRows } from './opponentRows';
import {
  buildLimpPatternReads,
  buildPreflopRangeReads,
  buildShowdownLineReads,
  buildShowdownQualityRead,
} from './revealedHands';
import { composeVillainInsights, type Detector, toPublicInsight, VILLAIN_DETECTORS } from './villainInsights';

const DOSSIER_DETECTORS: Detector[] = [
  ...Object.values({
    ...VILLAIN_DETECTORS,
    showdowns: ({ showdownProfile, showdownByLine }: OpponentRows) =>
      buildShowdownQualityRead(showdownProfile, showdownByLine),
  }),
  ...[buildShowdownLineReads, buildPreflopRangeReads, buildLimpPatternReads].map(
    (read): Detector =>
      ({ showdownByLine }) =>
        showdownByLine ? read(showdownByLine) : [],
  ),
];

/** What an opponent's case file says of him, the best first. It also reads the hands that he has shown. */
export const buildVillainInsights = (rows: OpponentRows, pool: PoolHabits | null) =>
  composeVillainInsights(rows, pool, DOSSIER_DETECTORS).map(toPublicInsight);
