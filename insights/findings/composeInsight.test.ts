/*
 * Checks the exact wording that composeInsight gives to findings. Small builders make metrics and
 * slices, and `tell` wraps them in a complete finding, so that each case states only what sets it
 * apart. The first test compares headline and narrative word for word. The second runs every
 * family through both subjects with much and with little evidence, looking for gaps in the
 * sentences.
 */
import { expect, test } from 'vitest';
import { composeInsight, NARRATIVE_BUILDERS } from './composeInsight';
import {
  buildInsightEvidence,
  buildInsightMetric,
  type FindingTarget,
  type InsightFinding,
  type InsightMetric,
  type InsightSlice,
} from './finding';
import { degreeWord } from './words';

/**
 * The label is the same for every key, even `call_pct`. None of the expected texts shows it, so
 * only key and value matter to the cases.
 */
const pct = (key: string, value: number) => buildInsightMetric(key, 'Fold rate (call)', value, 9);
/**
 * The label doubles as the key of the bucket, which keeps cases short. Slices without metrics are
 * allowed, for cases where only the name of the bucket is told.
 */
const slice = (dimension: string, bucketLabel: string, metrics: InsightMetric[] = [], opps = 9): InsightSlice => ({
  dimension,
  bucketKey: bucketLabel,
  bucketLabel,
  opps,
  metrics,
});

/**
 * Any part of a finding can be replaced. The target may be given in part, and metric, opps and
 * slices are named directly instead of inside `evidence`.
 */
type Case = Partial<Omit<InsightFinding, 'target'>> & {
  target?: Partial<FindingTarget>;
  metric?: InsightMetric;
  opps?: number;
  support?: InsightSlice[];
  counter?: InsightSlice[];
};
/**
 * Whatever a case leaves out becomes a villain's tendency to fold 60% over 60 opportunities,
 * facing a flop c-bet. `more` is spread last, so it replaces the defaults, while the target is
 * merged field by field. A case that changes only `spotTypeId` thus keeps the label "C-Bet",
 * though the texts for 63 speak of a bet after the turn is checked: there the words follow the id.
 */
function tell({ target, metric = pct('fold_pct', 60), opps = 60, support = [], counter = [], ...more }: Case) {
  return composeInsight({
    key: 'key',
    subject: 'villain',
    family: '',
    kind: 'tendency',
    assertionTier: '',
    score: 1,
    target: { spotTypeId: 22, spotLabel: 'C-Bet', street: 'FLOP', ...target },
    evidence: { ...buildInsightEvidence(metric, opps), supportingSlices: support, counterSlices: counter },
    ...more,
  });
}
/**
 * Another key puts the same board under a different metric, such as `avg_result_bb` for a hero who
 * loses there.
 */
const king = (rate: number, key = 'fold_pct') => slice('board_tier', 'king-high', [pct(key, rate)]);
const ace = (rate: number, key = 'fold_pct') => slice('board_tier', 'ace-high', [pct(key, rate)]);
/**
 * Folds 25 points more out of position, which the narrative tells as 75% against 50%.
 */
const split = { ipOpps: 9, oopOpps: 9, ipRate: 50, oopRate: 75 };

// The closing words follow the number of opportunities: 7 is "very limited data so far", 24 an
// "early signal", 60 "worth exploiting". At 199 they say "opps", at 200 "opportunities". The hero
// has his own wording, such as "60 hands and counting". The last argument of buildInsightMetric is
// what the value is compared with: 38.4 for folding means that at least 100 - 38.4 = 61.6, told as
// 62%, must be defended. Without it, the text shows a question mark and a difference of 0pp.
test.each<[name: string, finding: Case, headline: string, narrative: string]>([
  [
    'a spot with a sentence of its own, against several',
    { family: 'overfold', target: { spotTypeId: 23, ipOopSplit: split }, support: [king(70)] },
    'OOP Overfolds when they face a c-bet in multiway pots',
    "They fold to flop c-bets 60%, especially on king-high boards (70%) in multiway pots — auto c-bet against them, they're not defending enough to make your bluffs unprofitable. Out of position they fold 75% — they can't handle pressure without position. IP they're more disciplined at 50% (60 opps — worth exploiting).",
  ],
  [
    'a spot without one',
    { family: 'callstation', target: { spotTypeId: 63 }, metric: pct('call_pct', 60), opps: 199 },
    'Calls too wide facing a bet after they check the turn in multiway pots',
    'This player calls 60% of the time when facing a bet after they check the turn in multiway pots. Save your bluffs and size up your value bets — let them pay you off (199 opps).',
  ],
  [
    'several spots at once',
    {
      family: 'callstation',
      key: 'cross-callstation',
      opps: 250,
      target: { spotTypeId: 0, spotLabel: 'multiple facing spots', isFacing: true },
    },
    'Calls wide across multiple spots',
    'This player calls 60% of the time across multiple facing spots. Save your bluffs and size up your value bets — let them pay you off (250 opportunities).',
  ],
  [
    'a whole street',
    {
      family: 'passive',
      metric: { ...pct('river_af', 0.7), displayValue: '0.7 AF' },
      target: { spotTypeId: 0, spotLabel: 'River passivity', street: 'RIVER' },
    },
    'River passivity',
    "This player is passive on the river with an aggression factor of 0.7 AF. They're not protecting their range — probe and steal pots they should be winning (60 opps — worth exploiting).",
  ],
  [
    'a habit that depends on the flop',
    { family: 'passive', key: 'passive-cond-20', target: { spotTypeId: 20 }, support: [king(80)], counter: [ace(30)] },
    'Passive on king-high boards when they c-bet',
    "This player's passivity when they c-bet is texture-driven — they check 80% on king-high boards but fire 30% on ace-high textures. Probe aggressively on king-high boards where they're not protecting their range — when they do bet there, give them serious credit (60 opps — worth exploiting).",
  ],
  [
    'folds by flop',
    {
      family: 'board_texture',
      target: { isFacing: true },
      support: [king(80)],
      opps: 24,
      counter: [slice('board_tier', 'ace-high', [pct('fold_pct', 40), pct('raise_pct', 15)])],
    },
    'Folds on King-high boards when they face a c-bet',
    'This player folds 80% when they face a c-bet on king-high boards, but raises 15% on ace-high runouts. Target them with bluffs on king-high textures (only 24 opps — early signal).',
  ],
  [
    'weak hands',
    { family: 'showdown_quality', key: 'showdown-weak', support: [slice('board_tier', 'offsuit other')], opps: 200 },
    'Shows up with trash at showdown',
    "60% of the time this player reaches showdown, they're turning over weak hands — weak offsuit hands make up a big chunk. They're calling too wide through multiple streets. Size up your value bets and let them pay you off — save your bluffs for tighter opponents (200 opportunities).",
  ],
  [
    'an exploit, with the full stop of its advice',
    { family: 'exploit_synthesis', recommendation: 'They call — too wide. Bet.' },
    'They call',
    'They call — too wide. Bet. (60 opps — worth exploiting).',
  ],
  [
    'a long line',
    { family: 'villain_line_float', target: { spotLabel: 'open-raise → c-bet → call check-raise → x' } },
    'Calls then folds after open-raise → c-bet → call check-raise...',
    "After open-raise → c-bet → call check-raise → x, this player folds 60% when facing the next bet. Their calls are wide — keep barreling and they'll fold out (60 opps — worth exploiting).",
  ],
  [
    'the hero, who calls',
    { subject: 'hero', family: 'callstation', recommendation: 'folding more', opps: 12 },
    'Calls too wide facing a c-bet',
    'Facing a c-bet, the primary pattern is 60%. Consider folding more (only 12 hands — watch this one).',
  ],
  [
    'the hero, who loses by calling',
    {
      subject: 'hero',
      family: 'result_leak',
      recommendation: 'reviewing your  calling frequency',
      opps: 7,
      metric: buildInsightMetric('avg_result_bb', '', -2.5, 9, 1),
      support: [slice('position', 'BB', [], 7), king(50)],
    },
    'Losing money facing a c-bet on king-high boards',
    'Facing a c-bet, primarily calling, king-high boards are costing you -2.5 per hand. Population averages 1.0 here for comparison. Filter to this board texture to investigate (very limited data so far).',
  ],
  [
    'the hero, whose leak depends on the flop',
    {
      subject: 'hero',
      family: 'board_weakness',
      kind: 'leak',
      counter: [ace(50)],
      support: [king(-3, 'avg_result_bb'), slice('position', 'BB')],
    },
    'King-high boards hurt you facing a c-bet',
    'king-high boards are a problem for you facing a c-bet — you lose significantly there, but do fine on ace-high runouts, especially from BB. Worth reviewing your range construction for these textures (60 hands and counting).',
  ],
  [
    'the hero, who folds more than a bet needs',
    {
      subject: 'hero',
      family: 'mdf_violation',
      metric: buildInsightMetric('fold_pct', '', 70, 9, 38.4),
      support: [slice('facing_size', 'Large')],
      target: { spotTypeId: 82, street: 'RIVER' },
    },
    'Overfolding vs large facing a river bet',
    "You fold 70% when facing a river bet against large bets. At large, you need to defend at least 62% — you're well below that. This could mean you're arriving at the river with too many hands that can't continue — consider whether earlier calls are building a river range that folds too often. Alternatively, review if some of your river folds should be defends (60 hands and counting).",
  ],
  [
    'the hero beside unknown winners',
    { subject: 'hero', family: 'population_deviation' },
    'Folding more than winning players facing a c-bet',
    "Winning players fold ? when facing a c-bet; you fold 60%. That's 0pp more than the winning cohort in the same spot (60 hands and counting).",
  ],
])('%s', (_name, finding, headline, narrative) => {
  // Only these two fields are compared; the rest of the composed insight is left open.
  expect(tell(finding)).toMatchObject({ headline, narrative });
});

// Guards against sentences that break when a slice, a split or a recommendation is absent.
test('every family has whole sentences, whether much or little is known', () => {
  // Each slice carries the same value under five keys, so a narrator that looks for one of them
  // finds it.
  const rates = ['fold_pct', 'active_pct', 'bet_pct', 'usage_pct', 'avg_result_bb'].map(key => pct(key, 60));
  const dimensions = ['board_archetype', 'position', 'facing_size', 'line', 'board_tier'];
  // Two buckets for each dimension, ten slices in all, so texts that name a second bucket have one
  // too.
  const support = dimensions.flatMap(dimension => [slice(dimension, 'One', rates), slice(dimension, 'Two', rates)]);
  const much = {
    support,
    counter: [ace(20)],
    recommendation: 'betting',
    target: { ipOopSplit: split, isFacing: true },
  };
  // "constructor" is no family, but every plain object inherits something by that name. The Map in
  // composeInsight finds nothing and falls back to defaultNarrative, and a lookup in a plain
  // object would show up as "function" in the text.
  for (const family of [...NARRATIVE_BUILDERS.keys(), 'constructor']) {
    // A family may have one narrator for the hero and another for opponents, so both subjects are
    // needed to reach each of them.
    for (const subject of ['villain', 'hero'] as const) {
      // The empty object leaves the defaults of `tell`: a metric and a count, but no slices, split
      // or recommendation.
      for (const known of [much, { ...much, kind: 'leak' as const }, {}]) {
        const { headline, narrative } = tell({ family, subject, ...known });
        // Finds placeholders left unfilled and missing values turned into text. Headline and
        // narrative are joined so that one pattern covers both.
        expect(`${headline}. ${narrative}`).not.toMatch(/[{}]|undefined|null|NaN|function/);
        // No space at either end, no line break, and a full stop that directly follows a word or
        // bracket.
        expect(narrative).toMatch(/^\S.*\S\.$/);
      }
    }
  }
  // Families of both tables together, those in both counted once. A new family has to raise this
  // number.
  expect(NARRATIVE_BUILDERS.size).toBe(41);
  // The sign does not matter, as -5 is "heavily". The last two values pin a boundary: 0.8 is still
  // "modestly", 0.79 is not.
  expect([-5, 3, 1.5, 0.8, 0.79].map(degreeWord)).toEqual([
    'heavily',
    'significantly',
    'notably',
    'modestly',
    'slightly',
  ]);
});
