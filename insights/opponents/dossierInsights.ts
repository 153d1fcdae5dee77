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

type Rows = OpponentRows;

/** What an opponent's case file says of him, the best first. It also reads the hands that he has shown. */
export const buildVillainInsights = (
  spotBreakdown: Rows['spots'],
  streetAggression: Rows['streetAggression'],
  boardBreakdown?: Rows['boardBreakdown'],
  showdownProfile?: Rows['showdownProfile'],
  lineData?: Rows['lineData'],
  showdownByLine?: Rows['showdownByLine'],
  potFamilySlices?: Rows['potFamilySlices'],
) =>
  composeVillainInsights(
    spotBreakdown,
    streetAggression,
    boardBreakdown,
    showdownProfile,
    lineData,
    showdownByLine,
    potFamilySlices,
    DOSSIER_DETECTORS,
  ).map(toPublicInsight);
