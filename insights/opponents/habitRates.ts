import { isPostflopSpot, spotTypeIds } from '../../classification/spotIds';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { actionPct } from '../findings/actionRates';
import { weightedMean } from '../findings/byOpps';
import type { InsightFinding } from '../findings/finding';
import { isFacingSpotName } from '../findings/spotNames';
import { readTellingRates } from '../patterns/tellingRates';
import type { LineBoardRow, LineRow, SpotRow } from '../patternsContext';
import type { OpponentRows } from './opponentRows';
import type { Comparison, Rate } from './population';
import { shownRate } from './revealedHands';

/** The rates that make a habit, somebody's own beside those of the others in the same places. */

export type ComparedRows = Omit<OpponentRows, 'streetAggression'>;

/** Where the hero has the lead and may go on betting. A chance to take it from somebody is none. */
export const LEAD_SPOTS = spotTypeIds(
  'FLOP_CBET_OPP',
  'TURN_BARREL_OPP',
  'TURN_DELAYED_CBET_OPP',
  'RIVER_BARREL_OPP',
  'RIVER_DELAYED_BET_OPP',
);

/** By place. Each counts as often as he was there, unless it has a weight of its own. */
type Rates = Map<string, Rate & { weight?: number }>;
type RatesOf = (rows: ComparedRows, finding: InsightFinding) => Rates;

const spotRates = (spots: SpotRow[], ...actions: string[]): Rates =>
  new Map(
    spots.map(({ spotTypeId, opps, actions: taken }) => [
      String(spotTypeId),
      { pct: sumOf(actions, action => actionPct(taken, action)), opps },
    ]),
  );

const inSpot =
  (...actions: string[]): RatesOf =>
  ({ spots }, { target }) =>
    spotRates(
      spots.filter(({ spotTypeId }) => spotTypeId === target.spotTypeId),
      ...actions,
    );

/** Wherever he faces a bet after the flop. */
const facingBets =
  (action: string): RatesOf =>
  ({ spots }) =>
    spotRates(spots.filter(isFacingBet), action);
export const isFacingBet = ({ spotTypeId, displayName }: SpotRow) =>
  isPostflopSpot(spotTypeId) && isFacingSpotName(displayName);

/** At the end of the line that the key names. */
const inLine =
  (count: 'foldCount' | 'checkCount'): RatesOf =>
  ({ lineData }, { key }) =>
    new Map(
      lineData?.lines
        .filter(line => isLineOf(line, key))
        .map(line => [String(line.termSpotTypeId), { pct: (line[count] * 100) / line.opps, opps: line.opps }]),
    );
const isLineOf = ({ linePrefix }: Pick<LineRow, 'linePrefix'>, key: string) => key.endsWith(`-${linePrefix}`);

/** What was won on average at the end of a line that is told for its result. Null for any other habit, or if nobody came there. */
export function resultInLine({ key, evidence }: InsightFinding, { lineData }: ComparedRows) {
  if (evidence.primaryMetric.key !== 'avg_result_bb') return null;
  const rows = lineData?.lines.filter(line => isLineOf(line, key)) ?? [];
  if (rows.length === 0) return null;
  return { wonBb: weightedMean(rows, row => row.avgResultBbWinsorized), opps: sumOf(rows, ({ opps }) => opps) };
}

/** On the flops that the finding names, and on those where he does it least. */
const onBoards: RatesOf = ({ boardBreakdown = [] }, { target, evidence }) => {
  const { supportingSlices, counterSlices } = evidence;
  const rates = [...supportingSlices, ...counterSlices].map(({ bucketKey, metrics }, place) => {
    const [tier, texture, paired] = bucketKey.startsWith('tex:') ? ['', bucketKey.slice(4)] : bucketKey.split(':');
    const rows = boardBreakdown.filter(
      row =>
        row.spotTypeId === target.spotTypeId &&
        (!tier || row.boardTier === tier) &&
        (!texture || row.texture === texture) &&
        (!paired || row.paired === Number(paired)),
    );
    const share = metrics[0]!.key === 'raise_pct' ? 'raisePct' : 'foldPct';
    const rate = { pct: weightedMean(rows, row => row[share]), opps: sumOf(rows, ({ opps }) => opps) };
    return [bucketKey, { ...rate, weight: place === 0 ? 1 : -1 }] as const;
  });
  return new Map(rates.filter(([, { opps }]) => opps > 0));
};

/** On the flops that the finding names, and on all others, where the line ends with a bet to face. */
const onBoardsOfLine: RatesOf = ({ lineData }, { key, evidence }) => {
  const rows = lineData?.lineBoardCross.filter(row => isLineOf(row, key)) ?? [];
  const isNamed = ({ boardTier }: LineBoardRow) => boardTier === evidence.supportingSlices[0]?.bucketKey;
  const ends = [...groupBy(rows, ({ termSpotTypeId }) => termSpotTypeId)].filter(([, faced]) =>
    faced.some(({ foldCount }) => foldCount > 0),
  );
  const rates = ends.flatMap(([spot, faced]) =>
    [faced.filter(isNamed), faced.filter(row => !isNamed(row))].map((side, place) => {
      const [folds, opps] = [sumOf(side, ({ foldCount }) => foldCount), sumOf(side, row => row.opps)];
      return [`${spot} ${place}`, { pct: (folds * 100) / opps, opps, weight: place === 0 ? 1 : -1 }] as const;
    }),
  );
  return new Map(rates.filter(([, { opps }]) => opps > 0));
};

/** By the beginning of the key: the first that fits. */
const RATES_OF_HABITS: [key: RegExp, ratesOf: RatesOf][] = [
  [
    /^correlation-/,
    ({ spots }, { key }) =>
      new Map(
        readTellingRates(key.replace('correlation-', ''), spots).flatMap((rate, i) => (rate ? [[`${i}`, rate]] : [])),
      ),
  ],
  [/^overfold-/, inSpot('FOLD')],
  [/^callstation-/, inSpot('CALL')],
  [/^hyperaggro-/, inSpot('BET', 'RAISE')],
  [/^passive-/, inSpot('CHECK')],
  [/^cross-(overfold|fold-pattern)/, facingBets('FOLD')],
  [/^cross-callstation/, facingBets('CALL')],
  [
    /^cross-passive/,
    ({ spots }) =>
      spotRates(
        spots.filter(({ spotTypeId }) => LEAD_SPOTS.has(spotTypeId)),
        'CHECK',
      ),
  ],
  [/^(villain-)?line-barrel-/, inLine('checkCount')],
  [/^(line-(calldown|giveup)|villain-line-float)-/, inLine('foldCount')],
  [/^line-board-/, onBoardsOfLine],
  [/^board-texture-/, onBoards],
  [
    /^(preflop-range|limp)-/,
    ({ showdownByLine }, { key }) => {
      const rate = showdownByLine && shownRate(key, showdownByLine);
      return new Map(rate ? [[key, rate]] : []);
    },
  ],
];

/** On each side of a contrast. */
const LEAST_OPPS = 10;
/** So close he does it as the others do. */
const ALIKE_PCT = 5;

/** Null for a habit that isn't made of rates, such as a result or the hands that he shows. */
export function compareHabit(finding: InsightFinding, own: ComparedRows, others: ComparedRows): Comparison[] | null {
  const [, ratesOf] = RATES_OF_HABITS.find(([key]) => key.test(finding.key)) ?? [];
  if (!ratesOf) return null;
  const usual = ratesOf(others, finding);
  const compared = [...ratesOf(own, finding)].flatMap(([place, rate]) => {
    const other = usual.get(place);
    return other ? { own: rate, usual: other, weight: rate.weight ?? rate.opps } : [];
  });
  if (ratesOf === onBoards || ratesOf === onBoardsOfLine || isContrast(compared)) return bothSides(compared);
  // Who bets more on one street and as all do on the next has no habit of betting on.
  const isBroken = finding.family === 'correlation' && compared.some(isAlike);
  // Where nobody does it, nobody can.
  return isBroken ? [] : compared.filter(({ own, usual }) => own.pct + usual.pct > 0);
}

const isContrast = (comparisons: Comparison[]) =>
  new Set(comparisons.map(({ weight }) => Math.sign(weight))).size === 2;

function bothSides(comparisons: Comparison[]): Comparison[] {
  const frequent = comparisons.filter(({ own }) => own.opps >= LEAST_OPPS);
  return isContrast(frequent) ? frequent : [];
}

const isAlike = ({ own, usual, weight }: Comparison) => (own.pct - usual.pct) * Math.sign(weight) < ALIKE_PCT;

/** In how many places the same kind of habit was looked for. */
export function placesOf({ key }: InsightFinding, { lineData, boardBreakdown }: ComparedRows): number {
  if (key.startsWith('board-')) return boardBreakdown!.length;
  return /^(villain-)?line-/.test(key) ? lineData!.lines.length : 1;
}
