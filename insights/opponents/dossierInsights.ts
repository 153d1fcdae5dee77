import {
  type AtTables,
  type Compared,
  compareAtTables,
  type Rates,
  type Side,
  sideOf,
  usualPct,
} from '../findings/difference';
import type { PositionRow } from '../patternsContext';
import type { Counterplays } from './counterplay';
import { aggressionOn } from './crossSpotHabits';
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

/** How often he bets and raises for each call, beside the others. */
export type StreetRead = { street: string; side: Side | null; usualFactor: number };

const raisesBeforeFlop = ({ streetAggression }: OpponentRows): Rates =>
  new Map(
    streetAggression
      .filter(({ street }) => isBeforeFlop(street))
      .map(({ betsAndRaises, totalActions }) => [
        '',
        { pct: (betsAndRaises * 100) / totalActions, opps: totalActions },
      ]),
  );
const isBeforeFlop = (street: string) => street.toUpperCase() === 'PREFLOP';

/** Streets on which nobody knows what is usual are missing. */
export const readStreets = ({ streetAggression }: OpponentRows, tables: AtTables[]): StreetRead[] =>
  streetAggression.flatMap(({ street }) => {
    const sideIn = (places: Compared[]) => sideOf(places, streetAggression.length);
    const places = compareAtTables(aggressionOn(street.toUpperCase()), tables);
    const [side, pct] = [sideIn(places), usualPct(places)];
    // A maniac calls before the flop as often as he raises, and a nit hardly ever. Both are told by how often they raise.
    const isMisleading = isBeforeFlop(street) && side !== sideOf(compareAtTables(raisesBeforeFlop, tables));
    return places.length === 0 || isMisleading ? [] : { street, side, usualFactor: pct / (100 - pct) };
  });

const WIDE_GAP = 15;
const gapOf = ({ vpipPct, pfrPct }: PositionRow) => vpipPct - pfrPct;

/** The positions from which he plays many hands without a raise: a larger part of those he plays than others do there. */
export const findPassiveSeats = ({ positionProfile = [] }: OpponentRows, tables: AtTables[]): number[] =>
  positionProfile
    .filter(seat => {
      const unraised = ({ positionProfile = [] }: OpponentRows) =>
        new Map(
          positionProfile
            .filter(({ posId }) => posId === seat.posId)
            .map(row => ['', { pct: (gapOf(row) / row.vpipPct) * 100, opps: (row.hands * row.vpipPct) / 100 }]),
        );
      return gapOf(seat) > WIDE_GAP && sideOf(compareAtTables(unraised, tables), positionProfile.length) === 'high';
    })
    .map(({ posId }) => posId);
