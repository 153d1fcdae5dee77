/*
 * Builds the case file of an opponent by running the shared detectors together with readers of the
 * hands he has shown, then turning the composed findings into public insights. Readers that need
 * `showdownByLine` give nothing where it is missing.
 */
import type { AtTables } from '../findings/difference';
import type { Counterplays } from './counterplay';
import type { OpponentRows } from './opponentRows';
import {
  buildLimpPatternReads,
  buildPreflopRangeReads,
  buildShowdownLineReads,
  buildShowdownQualityRead,
} from './revealedHands';
import { composeVillainInsights, type Detector, toPublicInsight, VILLAIN_DETECTORS } from './villainInsights';

export const DOSSIER_DETECTORS: Detector[] = [
  ...Object.values({
    ...VILLAIN_DETECTORS,
    // Spread into one object, a shared detector of the same name would be replaced by this one,
    // not run beside it.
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
export const buildVillainInsights = (rows: OpponentRows, tables: AtTables[], counterplays?: Counterplays) =>
  composeVillainInsights(rows, tables, counterplays, DOSSIER_DETECTORS).map(toPublicInsight);
