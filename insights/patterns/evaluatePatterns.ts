/*
 * Finds habits that show only across several spots and turns each into a finding. The rows are
 * wrapped once in a context of lookups. Each rule then picks the profiles of its spots from it,
 * checks that enough of them were met often enough, and has its condition and score decide. What
 * holds is told with texts, evidence and chips, and where the rule compares, with questions that
 * can later be put to the rows of other players. A second group of functions works on finished
 * findings and tells which others they make redundant, recognising patterns by their key.
 */
import { streetOfSpot } from '../../classification/spotIds';
import { sumOf } from '../../figures/sums';
import { mostFrequentOf } from '../findings/byOpps';
import type { Question } from '../findings/difference';
import {
  buildInsightMetric,
  type ContextChip,
  type DetailSection,
  type InsightFinding,
  type InsightSlice,
  pctText,
  stabilityOf,
} from '../findings/finding';
import type { OpponentRows } from '../opponents/opponentRows';
import type { PatternsContext } from '../patternsContext';
import { CORRELATION_PATTERNS } from './correlationPatterns';
import correlationSpotLabels from './data/correlationSpotLabels.json';
import type { PatternCategory, PatternEvalContext, PatternRule, PatternSpotRequirement } from './patternRule';
import { findRate } from './ruleLogic';
import { buildSpotProfileIndex, type SpotProfile } from './spotProfiles';

/** What is left out counts as empty. */
export type CorrelationPatternInput = Pick<PatternsContext, 'spots'> &
  Partial<PatternsContext> & { rules?: PatternRule[] };

/**
 * The same prefix is spelled out elsewhere, in the keys of wide calls and in the rows of advised
 * plays, so it can't be changed here alone.
 */
const KEY_START = 'correlation-';

/** A finding for each pattern that holds, in the order of the rules. */
export function evaluateCorrelationPatterns(input: CorrelationPatternInput): InsightFinding[] {
  const { rules = CORRELATION_PATTERNS } = input;
  // All rules share this one context, so the index of profiles is built once per call.
  const known = prepareContext(input);
  return rules.flatMap(rule => evaluateRule(rule, known) ?? []);
}

/** Without those that a pattern makes redundant. One that is redundant itself still makes others so. */
export function withoutRedundantPatterns<Finding extends InsightFinding>(
  findings: Finding[],
  rules: PatternRule[],
): Finding[] {
  const redundant = collectCorrelationSuppressions(findings, rules);
  // Only keys are compared, so a rule that makes another pattern redundant must name it by its
  // full key, with the prefix. Families in the set matter to callers that look them up too, as
  // composeVillainInsights does for the findings of its detectors.
  return findings.filter(({ key }) => !redundant.has(key));
}

/** The keys and families of findings that these patterns make redundant. */
export function collectCorrelationSuppressions(findings: InsightFinding[], rules: PatternRule[]): Set<string> {
  const keys = new Set(findings.map(({ key }) => key));
  // A rule counts only if its finding is among those passed in. A pattern that was filtered out
  // before, say because its advice doesn't suit the opponent, suppresses nothing.
  const fired = rules.filter(({ id }) => keys.has(KEY_START + id));
  return new Set(
    fired.flatMap(({ suppressFamilies = [], suppressKeys = [] }) => [...suppressFamilies, ...suppressKeys]),
  );
}

/**
 * The profiles are missing because they go by the aliases of a single rule and are added for each
 * rule.
 */
type KnownContext = Omit<PatternEvalContext, 'profiles'>;

function prepareContext(input: CorrelationPatternInput): KnownContext {
  // What no pattern asks for is never read: of many players that would take a while.
  const inSpot = <Slice extends { spotTypeId: number }>(slices: Slice[] = [], spotTypeId: number) =>
    slices.filter(slice => slice.spotTypeId === spotTypeId);
  // Only the index is computed right away. The other entries are functions that filter the input
  // when a rule calls them, and rows that were left out give an empty list.
  return {
    allProfiles: buildSpotProfileIndex(input.spots),
    getShowdownProfile: () => input.showdownProfile ?? [],
    findShowdownLines: test => (input.showdownByLine?.aggregated ?? []).filter(test),
    findLines: test => (input.lineData?.lines ?? []).filter(test),
    getPotFamilySlices: spotTypeId => inSpot(input.potFamilySlices, spotTypeId),
    getBoardSlices: spotTypeId => inSpot(input.boardSlices, spotTypeId),
    getSizeSlices: spotTypeId => inSpot(input.sizeSlices, spotTypeId),
    getStackSlices: spotTypeId => inSpot(input.stackSlices, spotTypeId),
  };
}

type MetSpot = PatternSpotRequirement & { profile: SpotProfile };

function evaluateRule(rule: PatternRule, known: KnownContext): InsightFinding | null {
  // Keeps the order of the rule's spots, so the first one met becomes the target of the finding. A
  // spot with a minimum of 30 is met at 30 decisions and dropped at 29.
  const met = rule.spots.flatMap((spot): MetSpot[] => {
    const profile = findProfile(spot, known);
    return profile && profile.opps >= spot.minOpps ? [{ ...spot, profile }] : [];
  });
  // With three spots and `minRequiredSpots` of 2, two are enough. Without that field all three are
  // needed.
  if (met.length < (rule.minRequiredSpots ?? rule.spots.length)) return null;
  const context = { ...known, profiles: Object.fromEntries(met.map(({ alias, profile }) => [alias, profile])) };
  // The score is worked out only when the condition holds. A condition that fails and an error in
  // either function both end as 0, which the next line drops.
  const score = attempt(() => (rule.condition(context) ? rule.score(context) : 0), 0);
  if (score <= 0) return null;
  const finding = tellPattern(rule, context, met, score);
  // Without `comparesWithOthers` the finding carries no questions, even if the rule's logic has
  // some.
  return rule.comparesWithOthers ? { ...finding, asks: questionsOf(rule, context) } : finding;
}

/** Each of the others is asked again and again. */
const contexts = new WeakMap<OpponentRows, KnownContext>();

/** Asked of anybody, the spots needn't be met so often. */
const questionsOf = ({ spots, asks = [] }: PatternRule, own: PatternEvalContext): Question[] =>
  (typeof asks === 'function' ? asks(own) : asks).map(({ side, of }) => {
    // Runs only when somebody asks, once for each set of rows. The names in `of` are looked up
    // under the rule's own aliases, so the profiles have to be gathered anew for those rows.
    const ratesOf = (rows: OpponentRows) => {
      // Contexts are kept by the identity of the rows object and vanish together with it. Rows
      // must not be changed after the first question, because their index of profiles is not built
      // again.
      const known = contexts.get(rows) ?? prepareContext(rows);
      contexts.set(rows, known);
      const profiles = spots.flatMap(spot => {
        const profile = findProfile(spot, known);
        return profile ? [[spot.alias, profile] as const] : [];
      });
      const context = { ...known, profiles: Object.fromEntries(profiles) };
      return new Map(
        of.flatMap(name => {
          const rate = findRate(name, context);
          // A name without a rate is absent from the map instead of counting as zero.
          return rate ? [[name, rate]] : [];
        }),
      );
    };
    return { side, ratesOf };
  });

function findProfile(spot: PatternSpotRequirement, { allProfiles }: Pick<KnownContext, 'allProfiles'>) {
  const { spotTypeId, initiativeFilter, positionFilter } = spot;
  // The comparison with undefined matters: false is a filter too and asks for decisions without
  // initiative. Initiative goes first, so a position filter beside it has no effect.
  if (initiativeFilter !== undefined) return allProfiles.getByInitiative(spotTypeId, initiativeFilter);
  if (positionFilter !== undefined) return allProfiles.getByPosition(spotTypeId, positionFilter);
  return allProfiles.get(spotTypeId);
}

/** A rule may need one of the profiles that are missing. Then it doesn't hold, or says less. */
function attempt<Value>(work: () => Value, otherwise: Value): Value {
  try {
    // Any error counts, not just that of a missing profile. A misspelt alias in a rule therefore
    // shows as a pattern that is never told, not as a crash.
    return work();
  } catch {
    return otherwise;
  }
}

/**
 * The type demands an entry for each category, so a new one won't compile without a variant. A
 * rule's own `cardVariant` takes precedence.
 */
const CARD_VARIANTS: Record<PatternCategory, string> = {
  initiative_chain: 'chain',
  defensive_chain: 'chain',
  preflop_disconnect: 'pressure',
  checkraise_context: 'trap',
  position_split: 'split',
  showdown_reinforced: 'showdown',
  initiative_seizure: 'pressure',
  topology_context: 'pressure',
};

function tellPattern(rule: PatternRule, context: PatternEvalContext, met: MetSpot[], score: number): InsightFinding {
  const { id, displayName, category, headline } = rule;
  const chips = findChips(rule, context, met);
  const headlineOverride = headline && attempt(() => headline(context), undefined);
  // The metric counts the decisions of all met spots, while the stability further down rests on
  // the rarest one. Spots met 40 and 200 times give 240 decisions but the stability of 40, since a
  // pattern is no surer than its weakest part.
  const allOpps = sumOf(met, ({ profile }) => profile.opps);
  return {
    key: KEY_START + id,
    subject: rule.subject,
    family: 'correlation',
    kind: 'tendency',
    assertionTier: 'composite',
    target: { spotTypeId: met[0]!.spotTypeId, spotLabel: displayName, street: streetOf(rule) },
    score,
    foldPct: rule.foldPct?.(context),
    evidence: {
      primaryMetric: buildInsightMetric(`correlation_${id}`, displayName, score, allOpps),
      supportingSlices: met.map(sliceOf),
      counterSlices: [],
      stability: stabilityOf(Math.min(...met.map(({ profile }) => profile.opps))),
    },
    recommendation: attempt(() => rule.llmTendency(context), displayName),
    metricDisplay: attempt(() => rule.metric(context), ''),
    shortTip: attempt(rule.tip, ''),
    correlationCategory: rule.badgeCategory ?? category,
    correlationVariant: rule.cardVariant ?? CARD_VARIANTS[category],
    ...(chips.length > 0 && { contextChips: chips }),
    detailSections: describe(rule, context, chips),
    ...(headlineOverride !== undefined && { headlineOverride }),
  };
}

/** Of all spots that the rule names: the latest street, unless it goes from before the flop to after it. */
function streetOf({ spots }: PatternRule): string {
  const streets = spots.map(({ spotTypeId }) => streetOfSpot(spotTypeId));
  // The list runs from the latest street backwards, so flop and turn give TURN. Preflop and turn
  // give POSTFLOP, and preflop alone gives PREFLOP. Spots that he hasn't met count as well.
  const latest = (['RIVER', 'TURN', 'FLOP'] as const).find(street => streets.includes(street));
  return latest && streets.includes('PREFLOP') ? 'POSTFLOP' : (latest ?? 'PREFLOP');
}

/**
 * Keys of a JSON object are strings, hence the conversion of the spot's number when a label is
 * looked up.
 */
const CORRELATION_SPOT_LABELS = new Map(Object.entries(correlationSpotLabels));

/** What he does most there. Checks don't count. */
function sliceOf({ alias, spotTypeId, profile }: MetSpot): InsightSlice {
  const { opps, foldPct, callPct, betRaisePct } = profile;
  const rates = [
    ['fold_pct', 'Fold', foldPct],
    ['call_pct', 'Call', callPct],
    ['bet_raise_pct', 'Bet/Raise', betRaisePct],
  ] as const;
  // Only a strictly higher rate wins, so on a tie the earlier one stays: 50% folds and 50% calls
  // are shown as Fold.
  const [key, label, pct] = rates.reduce((most, rate) => (rate[2] > most[2] ? rate : most));
  return {
    dimension: 'position',
    bucketKey: alias,
    bucketLabel: CORRELATION_SPOT_LABELS.get(String(spotTypeId)) ?? `spot ${spotTypeId}`,
    opps,
    metrics: [buildInsightMetric(key, label, pct, opps)],
  };
}

/** Where the pattern is strongest, one chip for each question that has an answer. */
function findChips(
  { amplifierKeys, pots = /./ }: PatternRule,
  context: PatternEvalContext,
  met: MetSpot[],
): ContextChip[] {
  // Takes the slices of all met spots together and picks a single one. Slices with the same label
  // in two spots are not added up.
  const largest = <Slice extends { opps: number }>(slicesOf: (spotTypeId: number) => Slice[]) =>
    mostFrequentOf(met.flatMap(({ spotTypeId }) => slicesOf(spotTypeId)));
  // A rule about certain pots must not show a chip for another kind, however frequent that is.
  const potsOf = (spotTypeId: number) =>
    context.getPotFamilySlices(spotTypeId).filter(({ potFamilyLabel }) => pots.test(potFamilyLabel));
  return (amplifierKeys ?? ['seat_context', 'pot_context']).flatMap((key): ContextChip[] => {
    const chip = (label: string, value: string | undefined) => (value === undefined ? [] : [{ label, value }]);
    if (key === 'board_context') return chip('Board', largest(context.getBoardSlices)?.archetypeLabel);
    if (key === 'size_context') return chip('Size', largest(context.getSizeSlices)?.sizeLabel);
    if (key === 'stack_context') return chip('Stack', largest(context.getStackSlices)?.stackLabel);
    if (key === 'pot_context') return chip('Pot', largest(potsOf)?.potFamilyLabel);
    // Whatever key is none of the four above ends here, not just `seat_context`.
    return findSeatChip(context, met);
  });
}

/**
 * Decisions needed both in and out of position. The spread below is in percentage points of
 * betting and raising.
 */
const LEAST_ON_A_SIDE = 5;
const LEAST_SPREAD = 20;

function findSeatChip({ allProfiles }: PatternEvalContext, met: MetSpot[]): ContextChip[] {
  const chips = met.flatMap(({ spotTypeId }) => {
    // Asks the index of all profiles, so both seats are compared even if the rule itself looks at
    // one of them.
    const [ip, oop] = [true, false].map(isIP => allProfiles.getByPosition(spotTypeId, isIP));
    if (!ip || !oop || Math.min(ip.opps, oop.opps) < LEAST_ON_A_SIDE) return [];
    // 45% in position and 20% out of position are 25 apart and give a chip that names IP. With 30%
    // and 15% there is none.
    const spread = Math.abs(ip.betRaisePct - oop.betRaisePct);
    const stronger = ip.betRaisePct >= oop.betRaisePct ? 'IP' : 'OOP';
    const value = `${stronger} (${pctText(ip.betRaisePct)} vs ${pctText(oop.betRaisePct)})`;
    return spread >= LEAST_SPREAD ? [{ label: 'Stronger', value, spread }] : [];
  });
  // One chip at most, from the spot where the two seats differ most.
  return chips.sort((a, b) => b.spread - a.spread).slice(0, 1);
}

function describe(rule: PatternRule, context: PatternEvalContext, chips: ContextChip[]): DetailSection[] {
  // With no chips this is an empty string, and the section about where the pattern is strongest is
  // left out.
  const where = chips.map(({ label, value }) => `${label}: ${value}`).join(' • ');
  return [
    { heading: 'What this pattern means', body: (rule.detail ?? rule.llmTendency)(context) },
    ...(where ? [{ heading: 'Where it’s strongest', body: where }] : []),
    { heading: 'How to respond', body: rule.tip() },
  ];
}
