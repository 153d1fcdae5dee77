/*
 * Turns an opponent's showdown records into findings: how good his shown hands are, which betting
 * lines end in weak ones, and with what he raises or limps before the flop. The line and preflop
 * reads count in the aggregated rows, weighted by hands, and take the hands they name from the
 * examples. Both preflop reads go through preflopShowdowns, which picks rows by their first step
 * and gives up on small samples. Shares are compared with fixed limits and scored with the square
 * root of the hands, and shownFinding wraps the result. The overall quality read hands its shares
 * to showdownQualityFinding instead.
 */
import { VOV_ACTION } from '../../classification/dimensions';
import type { HandStrength } from '../../classification/handStrength';
import { isPostflopSpot, spotTypeId } from '../../classification/spotIds';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import {
  buildInsightEvidence,
  buildInsightMetric,
  type InsightFinding,
  type InsightMetric,
  type InsightSlice,
} from '../findings/finding';
import { describeLinePrefix, isAggressiveAction, type LineStep, parseLineKey } from '../findings/spotNames';
import type { ShowdownByLine, ShowdownCategory, ShowdownExample, ShowdownLine } from '../patternsContext';
import { detectShowdownQuality, SHOWDOWN_CATEGORY_GROUPS, showdownQualityFinding } from './showdownQuality';
import { isPremiumStartingHand, isStrongStartingHand, isWeakStartingHand } from './startingHandQuality';

/**
 * What an opponent's shown hands tell of his ranges. A hand counts once, however often he decided in it, and is named once.
 */

const LIMP_SPOT = spotTypeId('PREFLOP_LIMP_OPP');
/** Where he may open, 3-bet and 4-bet. */
const RAISE_SPOTS = ['PREFLOP_RFI_OPP', 'PREFLOP_3BET_OPP', 'PREFLOP_4BET_OPP'].map(spotTypeId);
/**
 * The cut comes before examples without two cards are dropped, so fewer than three may be told.
 */
const MOST_NAMED = 3;

/**
 * Overpairs, top pairs and middle pairs are in neither list, so the strong and the weak share need
 * not add up to 100.
 */
const STRONG_MADE_HANDS: HandStrength[] = ['quads', 'fullHouse', 'flush', 'straight', 'set', 'trips', 'twoPair'];
const WEAK_MADE_HANDS: HandStrength[] = [
  ...(['weakPair', 'underPair', 'flushDraw', 'oesd', 'gutshot', 'aceHigh', 'air'] as const),
];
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

/**
 * So many hands must have a known made hand before these replace the starting hands as the
 * measure.
 */
const LEAST_EXAMPLES = 5;

/** How good the hands are that he shows: by what they had become where that is known, else by the starting hands. */
export function buildShowdownQualityRead(
  profile: ShowdownCategory[] = [],
  showdownByLine?: ShowdownByLine,
): InsightFinding | null {
  // A missing made hand becomes an empty list, which flatMap drops, so the shares below are taken
  // over known hands alone.
  const made = onceEach(showdownByLine?.examples ?? []).flatMap(({ madeHand }) => madeHand ?? []);
  if (made.length < LEAST_EXAMPLES) return detectShowdownQuality(profile);
  // At least five hands are left here, so this can't divide by zero. With 3 weak hands of 8 the
  // share is 37.5.
  const pctOf = (hands: HandStrength[]) => (made.filter(hand => hands.includes(hand)).length * 100) / made.length;
  const isWeak = ({ category }: ShowdownCategory) => SHOWDOWN_CATEGORY_GROUPS.weak.includes(category);
  // The number of showdowns, which decides whether anything is said and weighs the score, is that
  // of the profile, while the shares are those of the made hands. The weak rows are starting
  // hands, so they can be missing although weakPct is high.
  return showdownQualityFinding({
    showdowns: sumOf(profile, row => row.showdowns),
    weak: profile.filter(isWeak),
    weakPct: pctOf(WEAK_MADE_HANDS),
    strongPct: pctOf(STRONG_MADE_HANDS),
  });
}

const LEAST_IN_LINE = 8;
const MOST_LINES = 2;

/** Lines with a bet or raise after which he shows weak starting hands. The clearest first. */
export function buildShowdownLineReads({ aggregated, examples }: ShowdownByLine): InsightFinding[] {
  // A line that fails a test returns an empty list and so vanishes from the result.
  return [...groupBy(aggregated, row => row.linePrefix)]
    .flatMap(([linePrefix, rows]) => {
      const steps = parseLineKey(linePrefix);
      const hands = sumOf(rows, row => row.hands);
      if (steps.length < 2 || !steps.some(step => isAggressiveAction(step.actionId)) || hands < LEAST_IN_LINE)
        return [];
      const weakPct = shareOf(rows, isWeakStartingHand);
      // The limit lies above the 20 points that the score takes off, so a score is always
      // positive: 8 weak hands of 16 are 50%, which gives 0.3 × 4 × 1.5 = 1.8.
      if (weakPct < 30) return [];

      const metric = buildInsightMetric('weak_starting_hand_pct', 'Weak starting hands at showdown', weakPct, hands);
      // Filtering comes before onceEach, so a hand whose latest decision belongs to a longer line
      // still keeps its example for this one. The test for madeHand is also what tellHand relies
      // on when it looks up the name.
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
        target: { spotTypeId: 0, spotLabel: `Showdowns after ${describeLinePrefix(linePrefix)}`, street: 'POSTFLOP' },
        score: ((weakPct - 20) / 100) * Math.sqrt(hands) * 1.5,
        slices: [
          ...lineSlice('showdown_examples', texts, ' | ', named.length, metric),
          ...lineSlice('top_hands', top, ', ', hands, buildInsightMetric('showdown_count', 'Showdowns', hands, hands)),
        ],
        recommendation: `they arrive at showdown with weak starting hands after this line — ${advice}`,
      });
    })
    .sort((a, b) => b.score - a.score)
    .slice(0, MOST_LINES);
}

/**
 * With fewer hands preflopShowdowns returns null, and neither the raising nor the limping read
 * says anything.
 */
const LEAST_PREFLOP = 5;

const isRaise = ({ spotTypeId, actionId }: LineStep) =>
  RAISE_SPOTS.includes(spotTypeId) && isAggressiveAction(actionId);
const isLimp = ({ spotTypeId, actionId }: LineStep) => spotTypeId === LIMP_SPOT && actionId === VOV_ACTION.CALL;

/** With what he raises before the flop. */
export function buildPreflopRangeReads(showdownByLine: ShowdownByLine): InsightFinding[] {
  const shown = preflopShowdowns(showdownByLine, isRaise);
  if (!shown) return [];
  const { rows, hands, named, texts } = shown;
  const target = { spotTypeId: 0, spotLabel: 'Preflop aggression range', street: 'PREFLOP' };
  // What is told is spread last, so slices given there replace the empty list.
  const read = (
    key: string,
    metric: InsightMetric,
    told: Pick<ShownFinding, 'score' | 'recommendation'> & Partial<ShownFinding>,
  ) => shownFinding({ key, family: 'preflop_range_quality', target, metric, slices: [], ...told });

  const weakPct = shareOf(rows, isWeakStartingHand);
  const strongPct = shareOf(rows, isStrongStartingHand);
  const weak = buildInsightMetric('weak_preflop_pct', 'Weak hands in aggro lines', weakPct, hands);
  const strong = buildInsightMetric('strong_preflop_pct', 'Strong hands in aggro lines', strongPct, hands);
  const evidence = texts.length > 0 ? ` — they've shown ${texts.join(', ')} at showdown` : '';
  // Both reads can come at once. No hand is both weak and strong, but the limits leave room: of 10
  // hands, 3 weak and 7 strong ones give 30% and 70%, with scores of about 0.32 and 0.51.
  return [
    ...(weakPct >= 30
      ? [
          read('preflop-range-wide', weak, {
            score: ((weakPct - 20) / 100) * Math.sqrt(hands),
            slices: lineSlice('preflop_examples', texts, ', ', named, weak),
            recommendation: `revealed hands suggest their raising range is wide${evidence}`,
          }),
        ]
      : []),
    ...(strongPct >= 65
      ? [
          read('preflop-range-tight', strong, {
            score: ((strongPct - 50) / 100) * Math.sqrt(hands) * 0.8,
            recommendation: 'revealed hands suggest their raises are legit — give them more credit preflop',
          }),
        ]
      : []),
  ];
}

/** With what he limps: as a trap, or with anything. */
export function buildLimpPatternReads(showdownByLine: ShowdownByLine): InsightFinding[] {
  const shown = preflopShowdowns(showdownByLine, isLimp);
  if (!shown) return [];
  const { rows, hands, named, texts } = shown;
  const shared = {
    family: 'limp_pattern',
    target: { spotTypeId: LIMP_SPOT, spotLabel: 'Limp pattern', street: 'PREFLOP' },
  };

  // The count is kept beside the share because a small sample inflates the share: one premium hand
  // among five limps is 20%, beyond the limit of 15, but the read also asks for two.
  const premiums = sumOf(rows.filter(isPremiumStartingHand), row => row.hands);
  const premiumPct = (premiums * 100) / hands;
  const weakPct = shareOf(rows, isWeakStartingHand);
  const trap = buildInsightMetric('trap_pct', 'Premium hands in limp range', premiumPct, hands);
  const weak = buildInsightMetric('weak_limp_pct', 'Weak hands in limp range', weakPct, hands);
  const evidence = texts.length > 0 ? ` — showed ${texts.join(', ')}. Iso-raise more` : ' — iso-raise more';
  // Of 16 limped hands, 4 premium and 8 weak ones give both reads, scored 1.5 and 0.96. The trap
  // score takes nothing off its share, the other one takes off 30 points.
  return [
    ...(premiumPct >= 15 && premiums >= 2
      ? [
          shownFinding({
            ...shared,
            key: 'limp-trap',
            metric: trap,
            slices: [],
            score: (premiumPct / 100) * Math.sqrt(hands) * 1.5,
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
            slices: lineSlice('limp_examples', texts, ', ', named, weak),
            recommendation: `revealed hands suggest they limp with trash${evidence}`,
          }),
        ]
      : []),
  ];
}

/**
 * Slicing instead of indexing makes a line without steps fail the test, rather than pass undefined
 * to isMeant.
 */
const beginsWith = (linePrefix: string, isMeant: (first: LineStep) => boolean) =>
  parseLineKey(linePrefix).slice(0, 1).some(isMeant);

/**
 * Who came to a later street has decided there too, after a line that begins with the same steps. So only the lines that end
 * before the flop are counted: each hand has one.
 */
const endsBeforeFlop = ({ linePrefix }: ShowdownLine, isMeant: (first: LineStep) => boolean) =>
  beginsWith(linePrefix, isMeant) && parseLineKey(linePrefix).every(({ spotTypeId }) => !isPostflopSpot(spotTypeId));

/**
 * Counted rows and named hands are chosen differently. Rows must end before the flop, while an
 * example may come from any street as long as its first step fits. Since null stands for too few
 * hands, callers can divide by the count once they have checked for it.
 */
function preflopShowdowns({ aggregated, examples }: ShowdownByLine, isMeant: (first: LineStep) => boolean) {
  const rows = aggregated.filter(row => endsBeforeFlop(row, isMeant));
  const hands = sumOf(rows, row => row.hands);
  if (hands < LEAST_PREFLOP) return null;
  // Reducing to one example for each hand has to come before the cut, or several decisions of one
  // hand could take up the three places.
  const named = onceEach(examples)
    .filter(({ linePrefix }) => beginsWith(linePrefix, isMeant))
    .slice(0, MOST_NAMED);
  // The number named is taken before examples without cards are dropped, so it can exceed the
  // number of texts.
  return { rows, hands, named: named.length, texts: named.filter(hasCards).map(cardsText) };
}

/**
 * Weighted by hands, not by rows: a weak row of 3 hands beside another row of 5 gives 37.5.
 * Without any hands the result would be NaN, so callers check their count first.
 */
const shareOf = (rows: ShowdownLine[], is: (hand: ShowdownLine) => boolean) =>
  (sumOf(rows.filter(is), row => row.hands) * 100) / sumOf(rows, row => row.hands);

/** The latest decision of each hand. */
const onceEach = (examples: ShowdownExample[]) =>
  [...new Map(examples.toReversed().map(example => [`${example.handId}`, example])).values()].reverse();

const hasCards = ({ villainCards }: ShowdownExample) => villainCards?.length === 2;
/**
 * Relies on hasCards having been applied before, since the assertion itself checks nothing.
 */
const cardsText = ({ villainCards }: ShowdownExample) => villainCards!.join('-');

/**
 * Needs an example with both a made hand and two cards; buildShowdownLineReads filters for both.
 */
function tellHand(example: ShowdownExample): string {
  const { madeHand, resultBb } = example;
  // The word carries the sign, so the number is told without it: -12.4 becomes "lost 12 BB".
  // Breaking even counts as won.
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

type ShownFinding = Pick<InsightFinding, 'key' | 'family' | 'target' | 'score'> & {
  metric: InsightMetric;
  slices: InsightSlice[];
  recommendation: string;
};

/**
 * The evidence takes its sample size from the metric, so the two can't differ.
 */
const shownFinding = ({ metric, slices, ...finding }: ShownFinding): InsightFinding => ({
  ...finding,
  subject: 'villain',
  kind: 'tendency',
  assertionTier: 'showdown',
  evidence: { ...buildInsightEvidence(metric, metric.opps), supportingSlices: slices },
});
