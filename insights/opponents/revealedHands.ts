import { VOV_ACTION } from '../../classification/dimensions';
import type { HandStrength } from '../../classification/handStrength';
import { isPostflopSpot, spotTypeId } from '../../classification/spotIds';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { LEAST_DECISIONS } from '../findings/chance';
import { high, type Rates } from '../findings/difference';
import {
  buildInsightEvidence,
  buildInsightMetric,
  type Habit,
  type InsightMetric,
  type InsightSlice,
} from '../findings/finding';
import { describeLinePrefix, isAggressiveAction, type LineStep, parseLineKey } from '../findings/spotNames';
import type { ShowdownByLine, ShowdownCategory, ShowdownExample, ShowdownLine } from '../patternsContext';
import type { OpponentRows } from './opponentRows';
import {
  detectShowdownQuality,
  type HandGroup,
  SHOWDOWN_CATEGORY_GROUPS,
  showdownQualityFinding,
} from './showdownQuality';
import { isPremiumStartingHand, isStrongStartingHand, isWeakStartingHand } from './startingHandQuality';

/**
 * What an opponent's shown hands tell of his ranges. A hand counts once, however often he decided in it, and is named once.
 */

const LIMP_SPOT = spotTypeId('PREFLOP_LIMP_OPP');
/** Where he may open, 3-bet and 4-bet. */
const RAISE_SPOTS = ['PREFLOP_RFI_OPP', 'PREFLOP_3BET_OPP', 'PREFLOP_4BET_OPP'].map(spotTypeId);
const MOST_NAMED = 3;

const MADE_HANDS: Record<HandGroup, ReadonlySet<HandStrength>> = {
  strong: new Set(['quads', 'fullHouse', 'flush', 'straight', 'set', 'trips', 'twoPair']),
  weak: new Set(['weakPair', 'underPair', 'flushDraw', 'oesd', 'gutshot', 'aceHigh', 'air']),
};
/** "trips", "top pair" */
export const MADE_HAND_NAMES: Record<HandStrength, string> = {
  quads: 'quads',
  fullHouse: 'a full house',
  flush: 'a flush',
  straight: 'a straight',
  set: 'a set',
  trips: 'trips',
  twoPair: 'two pair',
  overPair: 'an overpair',
  topPair: 'top pair',
  middlePair: 'middle pair',
  weakPair: 'a weak pair',
  underPair: 'an underpair',
  flushDraw: 'a flush draw',
  oesd: 'an open-ended draw',
  gutshot: 'a gutshot',
  aceHigh: 'ace high',
  air: 'a pair below the top card, or nothing',
};

/** How good the hands are that he shows: by what they had become where that is known, else by the starting hands. */
export function buildShowdownQualityRead(
  profile: ShowdownCategory[] = [],
  showdownByLine?: ShowdownByLine,
): Habit | null {
  const made = madeHands(showdownByLine);
  if (made.length < LEAST_DECISIONS) return detectShowdownQuality(profile);
  const showdowns = sumOf(profile, row => row.showdowns);
  if (showdowns < LEAST_DECISIONS) return null;
  const isWeak = ({ category }: ShowdownCategory) => SHOWDOWN_CATEGORY_GROUPS.weak.includes(category);
  return showdownQualityFinding({
    showdowns,
    weak: profile.filter(isWeak),
    pctOf: group => madePct(made, group),
    ratesOf: madeRates,
  });
}

const madeHands = (showdownByLine: ShowdownByLine | undefined) =>
  onceEach(showdownByLine?.examples ?? []).flatMap(({ madeHand }) => madeHand ?? []);
const madePct = (made: HandStrength[], group: HandGroup) =>
  (made.filter(hand => MADE_HANDS[group].has(hand)).length * 100) / made.length;
const madeRates =
  (group: HandGroup) =>
  ({ showdownByLine }: OpponentRows): Rates => {
    const made = madeHands(showdownByLine);
    return new Map([['', { pct: madePct(made, group), opps: made.length }]]);
  };

/** Lines with a bet or raise after which he shows weak starting hands. The clearest first. */
export function buildShowdownLineReads({ aggregated, examples }: ShowdownByLine): Habit[] {
  return [...groupBy(aggregated, row => row.linePrefix)]
    .flatMap(([linePrefix, rows]) => {
      const steps = parseLineKey(linePrefix);
      const hands = sumOf(rows, row => row.hands);
      if (steps.length < 2 || !steps.some(step => isAggressiveAction(step.actionId)) || hands < LEAST_DECISIONS)
        return [];
      const weakPct = shareOf(rows, isWeakStartingHand);
      if (weakPct < 30) return [];

      const metric = buildInsightMetric('weak_starting_hand_pct', 'Weak starting hands at showdown', weakPct, hands);
      const named = onceEach(examples.filter(example => example.linePrefix === linePrefix && example.madeHand)).slice(
        0,
        MOST_NAMED,
      );
      const texts = named.filter(hasCards).map(tellHand);
      const top = rows
        .toSorted((a, b) => b.hands - a.hands)
        .slice(0, 3)
        .map(row => `${row.handLabel} (${row.hands}×)`);
      const advice = texts[0] ? `showed ${texts[0]}` : 'size up your value bets';
      return shownFinding({
        key: `showdown-line-${linePrefix}`,
        family: 'showdown_line_quality',
        metric,
        asks: [high(({ showdownByLine }) => shownRates(showdownByLine, isAfter(linePrefix), isWeakStartingHand))],
        target: { spotTypeId: 0, spotLabel: `Showdowns after ${describeLinePrefix(linePrefix)}`, street: 'POSTFLOP' },
        score: ((weakPct - 20) / 100) * Math.sqrt(hands) * 1.5,
        slices: [
          ...lineSlice('showdown_examples', texts, ' | ', named.length, metric),
          ...lineSlice('top_hands', top, ', ', hands, buildInsightMetric('showdown_count', 'Showdowns', hands, hands)),
        ],
        recommendation: `they arrive at showdown with weak starting hands after this line — ${advice}`,
      });
    })
    .sort((a, b) => b.score - a.score);
}

const isAfter = (line: string) => (row: ShowdownLine) => row.linePrefix === line;

/** How many of the hands that somebody has shown there are such. */
function shownRates(
  shown: ShowdownByLine | undefined,
  isThere: (row: ShowdownLine) => boolean,
  is: (hand: ShowdownLine) => boolean,
): Rates {
  const rows = shown?.aggregated.filter(isThere) ?? [];
  return new Map([['', { pct: shareOf(rows, is), opps: sumOf(rows, row => row.hands) }]]);
}

const isRaise = ({ spotTypeId, actionId }: LineStep) =>
  RAISE_SPOTS.includes(spotTypeId) && isAggressiveAction(actionId);
const isLimp = ({ spotTypeId, actionId }: LineStep) => spotTypeId === LIMP_SPOT && actionId === VOV_ACTION.CALL;

/** Such hands after such a beginning. */
const showsMore = (begins: (first: LineStep) => boolean, is: (hand: ShowdownLine) => boolean) => [
  high(({ showdownByLine }) => shownRates(showdownByLine, row => endsBeforeFlop(row, begins), is)),
];

/** With what he raises before the flop. */
export function buildPreflopRangeReads(showdownByLine: ShowdownByLine): Habit[] {
  const shown = preflopShowdowns(showdownByLine, isRaise);
  if (!shown) return [];
  const { rows, hands, named, texts } = shown;
  const target = { spotTypeId: 0, spotLabel: 'Preflop aggression range', street: 'PREFLOP' };
  const read = (
    key: string,
    metric: InsightMetric,
    told: Pick<ShownFinding, 'score' | 'recommendation' | 'asks'> & Partial<ShownFinding>,
  ) => shownFinding({ key, family: 'preflop_range_quality', target, metric, slices: [], ...told });

  const weakPct = shareOf(rows, isWeakStartingHand);
  const strongPct = shareOf(rows, isStrongStartingHand);
  const weak = buildInsightMetric('weak_preflop_pct', 'Weak hands in aggro lines', weakPct, hands);
  const strong = buildInsightMetric('strong_preflop_pct', 'Strong hands in aggro lines', strongPct, hands);
  const evidence = texts.length > 0 ? ` — they've shown ${texts.join(', ')} at showdown` : '';
  return [
    ...(weakPct >= 30
      ? [
          read('preflop-range-wide', weak, {
            score: ((weakPct - 20) / 100) * Math.sqrt(hands),
            asks: showsMore(isRaise, isWeakStartingHand),
            slices: lineSlice('preflop_examples', texts, ', ', named, weak),
            recommendation: `revealed hands suggest their raising range is wide${evidence}`,
          }),
        ]
      : []),
    ...(strongPct >= 65
      ? [
          read('preflop-range-tight', strong, {
            score: ((strongPct - 50) / 100) * Math.sqrt(hands) * 0.8,
            asks: showsMore(isRaise, isStrongStartingHand),
            recommendation: 'revealed hands suggest their raises are legit — give them more credit preflop',
          }),
        ]
      : []),
  ];
}

/** With what he limps: as a trap, or with anything. */
export function buildLimpPatternReads(showdownByLine: ShowdownByLine): Habit[] {
  const shown = preflopShowdowns(showdownByLine, isLimp);
  if (!shown) return [];
  const { rows, hands, named, texts } = shown;
  const shared = {
    family: 'limp_pattern',
    target: { spotTypeId: LIMP_SPOT, spotLabel: 'Limp pattern', street: 'PREFLOP' },
  };

  const premiums = sumOf(rows.filter(isPremiumStartingHand), row => row.hands);
  const premiumPct = (premiums * 100) / hands;
  const weakPct = shareOf(rows, isWeakStartingHand);
  const trap = buildInsightMetric('trap_pct', 'Premium hands in limp range', premiumPct, hands);
  const weak = buildInsightMetric('weak_limp_pct', 'Weak hands in limp range', weakPct, hands);
  const evidence = texts.length > 0 ? ` — showed ${texts.join(', ')}. Iso-raise more` : ' — iso-raise more';
  return [
    ...(premiumPct >= 15 && premiums >= 2
      ? [
          shownFinding({
            ...shared,
            key: 'limp-trap',
            metric: trap,
            slices: [],
            score: (premiumPct / 100) * Math.sqrt(hands) * 1.5,
            asks: showsMore(isLimp, isPremiumStartingHand),
            recommendation: 'revealed hands at showdown include premiums after limps — be careful iso-raising light',
          }),
        ]
      : []),
    ...(weakPct >= 40
      ? [
          shownFinding({
            ...shared,
            key: 'limp-wide',
            metric: weak,
            score: ((weakPct - 30) / 100) * Math.sqrt(hands) * 1.2,
            asks: showsMore(isLimp, isWeakStartingHand),
            slices: lineSlice('limp_examples', texts, ', ', named, weak),
            recommendation: `revealed hands suggest they limp with trash${evidence}`,
          }),
        ]
      : []),
  ];
}

const beginsWith = (linePrefix: string, isMeant: (first: LineStep) => boolean) =>
  parseLineKey(linePrefix).slice(0, 1).some(isMeant);

/**
 * Who came to a later street has decided there too, after a line that begins with the same steps. So only the lines that end
 * before the flop are counted: each hand has one.
 */
const endsBeforeFlop = ({ linePrefix }: ShowdownLine, isMeant: (first: LineStep) => boolean) =>
  beginsWith(linePrefix, isMeant) && parseLineKey(linePrefix).every(({ spotTypeId }) => !isPostflopSpot(spotTypeId));

function preflopShowdowns({ aggregated, examples }: ShowdownByLine, isMeant: (first: LineStep) => boolean) {
  const rows = aggregated.filter(row => endsBeforeFlop(row, isMeant));
  const hands = sumOf(rows, row => row.hands);
  if (hands < LEAST_DECISIONS) return null;
  const named = onceEach(examples)
    .filter(({ linePrefix }) => beginsWith(linePrefix, isMeant))
    .slice(0, MOST_NAMED);
  return { rows, hands, named: named.length, texts: named.filter(hasCards).map(cardsText) };
}

const shareOf = (rows: ShowdownLine[], is: (hand: ShowdownLine) => boolean) =>
  (sumOf(rows.filter(is), row => row.hands) * 100) / sumOf(rows, row => row.hands);

/** The latest decision of each hand. */
const onceEach = (examples: ShowdownExample[]) =>
  [...new Map(examples.toReversed().map(example => [`${example.handId}`, example])).values()].reverse();

const hasCards = ({ villainCards }: ShowdownExample) => villainCards?.length === 2;
const cardsText = ({ villainCards }: ShowdownExample) => villainCards!.join('-');

function tellHand(example: ShowdownExample): string {
  const { madeHand, resultBb } = example;
  const result = `${resultBb >= 0 ? 'won' : 'lost'} ${Math.abs(resultBb).toFixed(0)} BB`;
  return `${cardsText(example)} (${MADE_HAND_NAMES[madeHand!]}, ${result})`;
}

/** Examples as a piece of evidence. Without any there is none. */
const lineSlice = (
  bucketKey: string,
  texts: string[],
  separator: string,
  opps: number,
  metric: InsightMetric,
): InsightSlice[] =>
  texts.length === 0
    ? []
    : [{ dimension: 'line', bucketKey, bucketLabel: texts.join(separator), opps, metrics: [metric] }];

type ShownFinding = Pick<Habit, 'key' | 'family' | 'target' | 'score' | 'asks'> & {
  metric: InsightMetric;
  slices: InsightSlice[];
  recommendation: string;
};

const shownFinding = ({ metric, slices, ...finding }: ShownFinding): Habit => ({
  ...finding,
  subject: 'villain',
  kind: 'tendency',
  assertionTier: 'showdown',
  evidence: { ...buildInsightEvidence(metric, metric.opps), supportingSlices: slices },
});
