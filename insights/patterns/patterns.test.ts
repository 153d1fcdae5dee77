/*
 * Feeds hand-built spot counts, showdowns, lines and pot slices to the pattern evaluator and
 * compares the findings by score, metric text, key and card. A table gives each rule one input
 * that makes it fire, run with that rule alone. Later tests run the whole rule set, so there the
 * outcome also depends on which patterns fire together and which displace others. The last test
 * leaves the rules aside and checks how the profile index combines action counts with position
 * slices.
 */
import { describe, expect, test } from 'vitest';
import { side, spotRow } from '../../testing/spotRows';
import type { PositionSlice, PotFamilySlice, ShowdownCategory } from '../patternsContext';
import { CORRELATION_PATTERNS } from './correlationPatterns';
import {
  type CorrelationPatternInput,
  collectCorrelationSuppressions,
  evaluateCorrelationPatterns,
  withoutRedundantPatterns,
} from './evaluatePatterns';
import { buildSpotProfileIndex } from './spotProfiles';

/**
 * Expected scores are spelled out as an edge times the root of the smallest sample, then 1.2 for
 * the turn or 1.5 for the river, and sometimes a factor of the pattern's own. A3 is 0.6 × 7/12 ×
 * root of 12 × 1.2, about 1.45.
 */
const { sqrt } = Math;
/**
 * The checks fill up the total, so cbets(8) means 40% bets and 60% checks. More bets than opps
 * would make the checks negative.
 */
const cbets = (bets: number, opps = 20) => spotRow(20, { BET: bets, CHECK: opps - bets });
const barrels = (bets: number, opps = 20) => spotRow(50, { BET: bets, CHECK: opps - bets });
const rivers = (bets: number, opps = 20) => spotRow(80, { BET: bets, CHECK: opps - bets });
/** Of 20 decisions each. */
const calls = (spot: number, times: number) => spotRow(spot, { CALL: times, FOLD: 20 - times });
/**
 * For spots where checking is free, so the remainder are checks and not folds.
 */
const bets = (spot: number, times: number) => spotRow(spot, { BET: times, CHECK: 20 - times });
const raises = (spot: number, times: number) => spotRow(spot, { RAISE: times, FOLD: 20 - times });

/**
 * With the default result above zero, only the win rate can mark him as a loser. Passing -1 meets
 * the losing condition even when he wins half, as in F1 with 8 of 16.
 */
const shown = (showdowns: number, wins: number, avgResultBb = 1): ShowdownCategory[] => [
  { category: 'pocket_pair', showdowns, wins, avgResultBb },
];
/**
 * Rests on 16 decisions unless told otherwise, hence the factor 4 in H1 and H2. The given rates
 * are spread last and so override the defaults, opps included.
 */
const potSlice = (spotTypeId: number, potFamilyLabel: string, rates: Partial<PotFamilySlice>): PotFamilySlice => ({
  ...side({}, 16, {}),
  avgResultBbX100: 0,
  spotTypeId,
  potFamilyLabel,
  ...rates,
});
/**
 * G5 reads the prefix, the last spot, opps and the bet count, so the other counts can stay zero.
 * The street is fixed at the river even for spot 60: G5 has to drop that line by its spot id, or
 * its 99 bets of 99 would outweigh the expected 3 of 4.
 */
const line = (linePrefix: string, termSpotTypeId: number, opps: number, betRaiseCount: number) => ({
  linePrefix,
  termSpotTypeId,
  opps,
  betRaiseCount,
  foldCount: 0,
  checkCount: 0,
  callCount: 0,
  lineDepth: 2,
  termSpotLabel: '',
  termStreet: 'RIVER' as const,
  avgResultBbWinsorized: 0,
});
/**
 * The average result is positive, so F3 has to fire on the win rate, 3 of 9. The other line, with
 * 90 wins of 90, holds no c-bet or barrel and must be left out.
 */
const shownLine = (linePrefix: string, showdowns: number, wins: number) => ({
  linePrefix,
  showdowns,
  hands: showdowns,
  wins,
  avgResultBb: 1,
  handLabel: 'A5s',
  rank1: 14,
  rank2: 5,
  suited: 1 as const,
  handCategory: 'suited_ace' as const,
});

type Case = [id: string, input: Partial<CorrelationPatternInput>, score: number, metric: string];

/**
 * The smallest sample decides: in G3 the nine checks at spot 86 add no bets but cut the sample to
 * 9, hence the 3 in its score. Some rows carry a decoy, such as the SRP slice of 99 decisions in
 * H1, which must take the 3BP slice of 16.
 */
const CASES: Case[] = [
  [
    'A1_cbet_giveup',
    { spots: [cbets(8), spotRow(24, { FOLD: 1 }, [side({ hasInitiative: true }, 9, { foldPct: 50 })])] },
    0.6 * 0.5 * sqrt(9),
    '60% check → 50% fold',
  ] as Case,
  [
    'A2_one_and_done',
    { spots: [cbets(14), calls(26, 8)] },
    0.2 * sqrt(20) + 0.15 * sqrt(20),
    '70% c-bet → 60% fold to XR',
  ],
  [
    'A3_barrel_collapse',
    { spots: [cbets(12), barrels(5, 12)] },
    0.6 * (7 / 12) * sqrt(12) * 1.2,
    '60% flop → 58% turn check',
  ],
  ['A4_two_and_done', { spots: [barrels(12), rivers(8)] }, 0.6 * 0.6 * sqrt(20) * 1.5, '60% turn → 60% river check'],
  ['A5_full_barrel_collapse', { spots: [cbets(16), barrels(12), rivers(8)] }, 0.4 * sqrt(20) * 1.5, '80% → 60% → 40%'],
  [
    'A6_delayed_cbet_trap',
    { spots: [cbets(10), bets(54, 10)] },
    0.25 * sqrt(20) * 1.2 * 1.3,
    '50% skip flop → 50% fire turn',
  ],
  [
    'A7_triple_barrel_relentless',
    { spots: [cbets(12), barrels(12), rivers(11)] },
    0.15 * sqrt(20) * 1.5 * 1.3,
    '60% → 60% → 55%',
  ],
  ['B1_float_fold', { spots: [calls(22, 10), calls(52, 10)] }, 0.25 * sqrt(20) * 1.2, '50% flop call → 50% turn fold'],
  [
    'B2_calldown_station',
    { spots: [calls(22, 9), calls(52, 9), calls(82, 12)] },
    0.15 * sqrt(20) * 1.5 * 1.4,
    '45% → 45% → 60%',
  ],
  ['B3_fold_to_raise', { spots: [calls(26, 8), calls(68, 12), calls(94, 5)] }, 2 * 0.35 * sqrt(20), '60% F / 75% R'],
  ['B4_blind_collapse', { spots: [calls(9, 12), calls(22, 8)] }, 0.36 * sqrt(20), '60% defend → 60% fold to c-bet'],
  [
    'B5_3bet_caller_collapse',
    { spots: [calls(4, 8), calls(22, 8)] },
    0.24 * sqrt(20) * 1.1,
    '40% call 3-bet → 60% fold post',
  ],
  ['B6_cc_fold', { spots: [calls(22, 10), calls(52, 10), calls(82, 8)] }, 0.15 * sqrt(20) * 1.5, '60% river fold'],
  // The wider gap and the larger number of hands come from two streets.
  [
    'B7_multiway_fold',
    { spots: [calls(22, 16), spotRow(23, { FOLD: 6, CALL: 4 }), calls(52, 16), calls(53, 14)] },
    0.4 * sqrt(20),
    '60% MW vs 20% HU',
  ],
  [
    'C1_pre_aggro_post_passive',
    { spots: [raises(3, 4), cbets(8)] },
    0.2 * 0.6 * sqrt(20),
    '20% 3-bet → 60% check flop',
  ],
  [
    'C2_tight_aggro_post',
    { spots: [raises(1, 3), cbets(14), barrels(6, 10)] },
    0.2 * sqrt(20) * 1.2,
    '15% open → 70% c-bet',
  ],
  ['C3_rfi_fold_3bet', { spots: [raises(1, 10), calls(4, 6)] }, 0.35 * sqrt(20) * 1.2, '50% open → 70% fold to 3-bet'],
  ['C4_4bet_5bet', { spots: [raises(5, 2), calls(6, 8)] }, 0.06 * sqrt(20) * 1.2, '10% 4-bet → 60% fold to 5-bet'],
  [
    'D1_init_cr_abandon',
    { spots: [spotRow(24, { CHECK: 5 }, [side({ hasInitiative: true }, 9, { foldPct: 60 })])] },
    0.2 * 3,
    '60% fold when checking as PFR',
  ] as Case,
  [
    'D2_init_cr_trap',
    { spots: [spotRow(24, { CHECK: 5 }, [side({ hasInitiative: true }, 9, { betRaisePct: 15 })])] },
    0.1 * 3 * 1.5,
    '15% check-raise as PFR',
  ] as Case,
  ['D3_no_checkraise', { spots: [calls(24, 5), calls(62, 5)] }, 2 * 0.3 * sqrt(20), '< 5% on 2 streets'],
  ['D4_street_checkraise_pref', { spots: [spotRow(24, { CALL: 25 }), raises(62, 2)] }, 0.1 * sqrt(25), '0% F / 10% T'],
  [
    'D5_initiative_divergence',
    {
      spots: [
        spotRow(24, { CALL: 15 }, [
          side({ hasInitiative: true }, 9, { foldPct: 70 }),
          side({}, 16, { foldPct: 50, callPct: 30 }),
        ]),
      ],
    },
    0.3 * 3,
    '70% as PFR vs 50% as caller',
  ],
  [
    'E1_ip_oop_cbet',
    {
      spots: [
        spotRow(20, { BET: 15 }, [side({ isIP: true }, 9, { betRaisePct: 70 }), side({}, 4, { betRaisePct: 40 })]),
      ],
    },
    0.3 * 2,
    '70% IP → 40% OOP',
  ],
  [
    'E2_ip_oop_barrel_fold',
    { spots: [spotRow(52, { CALL: 10 }, [side({ isIP: true }, 9, { foldPct: 30 }), side({}, 16, { foldPct: 60 })])] },
    0.3 * 3 * 1.2,
    '60% OOP → 30% IP fold',
  ],
  [
    'E3_ip_oop_aggression',
    {
      spots: [20, 50].map(spot =>
        spotRow(spot, { BET: 12, CHECK: 8 }, [
          side({ isIP: true }, 9, { betRaisePct: 30 + spot }),
          side({}, 16, { betRaisePct: 30 }),
        ]),
      ),
    },
    0.35 * 3,
    '80% IP vs 30% OOP',
  ],
  [
    'F1_relentless_bluffer',
    { spots: [cbets(12), barrels(12), rivers(12)], showdownProfile: shown(16, 8, -1) },
    0.6 * 0.05 * 4 * 1.5 * 1.15,
    '60 → 60 → 60 | 50% SD',
  ],
  [
    'F2_passive_trap_showdown',
    { spots: [calls(22, 10), calls(52, 10)], showdownProfile: shown(50, 29) },
    0.5 * 0.58 * sqrt(20) * 1.2 * 1.1,
    '50% flop call | 58% SD wins',
  ],
  [
    'F3_one_and_done_bluffbacked',
    {
      spots: [cbets(14), barrels(5, 12)],
      showdownByLine: { aggregated: [shownLine('2:3>20:4', 9, 3), shownLine('22:3', 90, 90)], examples: [] },
    },
    (0.55 - 1 / 3) * 3 * 1.1,
    '33% wins on c-bet lines',
  ],
  [
    'F4_sticky_loser',
    { spots: [calls(22, 10), calls(52, 12), calls(82, 8)], showdownProfile: shown(16, 4) },
    0.55 * 0.27 * 4 * 1.5 * 1.05,
    '60% turn call | 25% SD',
  ],
  [
    'G1_flop_turn_donk_chain',
    { spots: [bets(28, 4), bets(66, 4)] },
    0.04 * sqrt(20) * 1.2,
    '20% flop donk → 20% turn donk',
  ],
  [
    'G2_turn_river_probe_chain',
    { spots: [bets(58, 10), bets(86, 8)] },
    0.2 * sqrt(20) * 1.5,
    '50% turn probe → 40% river probe',
  ],
  [
    'G3_delayed_then_keep_firing',
    { spots: [bets(54, 10), bets(84, 12), spotRow(86, { CHECK: 9 })] },
    0.3 * 3 * 1.5,
    '50% delayed c-bet → 60% river follow-through',
  ],
  [
    'G4_donk_relentless',
    { spots: [bets(28, 10), bets(66, 10), bets(92, 4)] },
    0.05 * sqrt(20) * 1.5,
    '50% → 50% → 20%',
  ],
  [
    'G5_probe_relentless',
    {
      spots: [bets(58, 8)],
      lineData: {
        lines: [line('58:4', 86, 4, 3), line('9:3>58:4', 80, 4, 4), line('58:4', 60, 99, 99)],
        lineBoardCross: [],
      },
    },
    0.4 * 0.75 * 2 * 1.5,
    '40% turn probe → 75% river fire',
  ],
  [
    'H1_threebetpot_caller_collapse',
    {
      spots: [calls(4, 8)],
      potFamilySlices: [potSlice(52, '3BP', { foldPct: 60 }), potSlice(52, 'SRP', { opps: 99 })],
    },
    0.4 * 0.6 * 4,
    '40% pre call → 60% 3BP fold',
  ],
  [
    'H2_squeeze_followthrough',
    { spots: [raises(7, 2)], potFamilySlices: [potSlice(50, '3BP', { betRaisePct: 55 })] },
    0.1 * 0.55 * 4,
    '10% squeeze → 55% follow-through',
  ],
  [
    'H3_limpedpot_probe_bully',
    { spots: [calls(10, 4), bets(28, 1)], potFamilySlices: [potSlice(28, 'LIMPED', { betRaisePct: 35, opps: 9 })] },
    0.35 * 3,
    '35% limped-pot stab rate',
  ],
];

describe('each pattern', () => {
  test.each(CASES)('%s', (id, input, score, metric) => {
    // The same counts can satisfy several patterns. Running one rule keeps the first finding from
    // being another one's.
    const rules = CORRELATION_PATTERNS.filter(rule => rule.id === id);
    const [finding] = evaluateCorrelationPatterns({ spots: [], ...input, rules });
    // Optional chaining lets a silent pattern fail as undefined against the expected pair, not as
    // a type error. The score is a product of fractions and roots, so it is compared to six
    // decimals.
    expect([finding?.score, finding?.metricDisplay]).toEqual([expect.closeTo(score, 6), metric]);
    const texts = [finding!.recommendation!, ...finding!.detailSections!.map(({ body }) => body)];
    // A leftover brace, NaN or undefined points to a placeholder that got no usable value.
    expect(texts.join()).not.toMatch(/[{}]|NaN|undefined/);
  });

  test('has a case', () => {
    // Sorted on both sides, this compares membership alone: a rule without a case fails, and so
    // does a case without a rule.
    expect(CORRELATION_PATTERNS.map(({ id }) => id).sort()).toEqual(CASES.map(([id]) => id).sort());
    // Here the order itself is pinned, by the part of each id before the first underscore. Moving
    // or inserting a rule means changing this string too.
    expect(CORRELATION_PATTERNS.map(({ id }) => id.split('_')[0]).join(' ')).toBe(
      'A1 A2 A3 B1 B4 B6 C3 D1 D2 D3 E1 E2 A4 A5 A6 A7 B2 B3 B5 B7 C1 C2 C4 D4 D5 E3 F1 F2 F3 F4 G1 G2 G3 G4 G5 H1 H2 H3',
    );
  });
});

/**
 * Runs the full rule set, drops what other findings already cover, and shortens each key to its
 * two-character code: correlation-B1_float_fold becomes B1.
 */
const idsOf = (input: CorrelationPatternInput) =>
  withoutRedundantPatterns(evaluateCorrelationPatterns(input), CORRELATION_PATTERNS).map(({ key }) =>
    key.replace(/^correlation-(..).*/, '$1'),
  );

test('a pattern that says more takes the place of those it contains', () => {
  // He bets 60% on each street, enough for A7. Without showdowns F1 cannot fire, as it needs
  // twelve.
  const bettor = { spots: [cbets(12), barrels(12), rivers(12)] };
  expect(idsOf(bettor)).toEqual(['A7']);
  // 7 wins of 16 are 43.75%, under F1's limit of 48, so F1 fires and A7 gives way.
  expect(idsOf({ ...bettor, showdownProfile: shown(16, 7) })).toEqual(['F1']);
  const caller = { spots: [calls(22, 12), calls(52, 12), calls(82, 9)] };
  // He calls the river 45% and folds it 55%, which satisfies both patterns, and neither displaces
  // the other.
  expect(idsOf(caller)).toEqual(['B6', 'B2']);
  // 43.75% wins are also under F4's limit of 45, and that one pattern replaces both.
  expect(idsOf({ ...caller, showdownProfile: shown(16, 7) })).toEqual(['F4']);
  // He wins too often for a bluffer, so the condition holds and the score is zero.
  expect(idsOf({ ...bettor, showdownProfile: shown(16, 9, -1) })).toEqual(['A7']);

  const findings = evaluateCorrelationPatterns({
    spots: [cbets(8), spotRow(24, { FOLD: 9 }, [side({ hasInitiative: true }, 9, { foldPct: 100 })])],
  });
  // Takes the raw findings, not the reduced list that idsOf works with.
  const suppressed = collectCorrelationSuppressions(findings, CORRELATION_PATTERNS);
  expect([...suppressed]).toEqual(['passive', 'passive-20']);
});

test('a pattern rests on spots that were met often enough', () => {
  // Ten decisions in the second spot are enough, with folds at exactly 50%.
  expect(idsOf({ spots: [calls(22, 10), spotRow(52, { CALL: 5, FOLD: 5 })] })).toContain('B1');
  // Nine are not. The folding rate even rises to 5 of 9, about 56%, so it is the sample that keeps
  // B1 out.
  expect(idsOf({ spots: [calls(22, 10), spotRow(52, { CALL: 4, FOLD: 5 })] })).not.toContain('B1');
  // Nothing is known of his play with initiative.
  expect(idsOf({ spots: [spotRow(24, { FOLD: 30 })] })).toEqual([]);
  // He bets every river, but the turn spots 54 and 58 were never met. G3 and G2 need that first
  // link and must stay silent without failing.
  expect(idsOf({ spots: [bets(84, 20), bets(86, 20)] })).toEqual([]);
});

/**
 * 69 decisions give the spot as a whole a broad base, so the sizes and rates of the sides decide
 * the outcome.
 */
const split = (spot: number, ...sides: PositionSlice[]) => ({ spots: [spotRow(spot, { FOLD: 36, CALL: 33 }, sides)] });

// The least sample depends on the pattern: B1 was refused nine decisions above, while A2 accepts
// eight, with 5 folds or 62.5%. B7 has many hands but a narrower gap: 24 of 60 is 40%, 23 of 40 is
// 57.5%. Other patterns may fire too, so only the presence of the named one is checked.
test.each<[string, CorrelationPatternInput]>([
  ['A2', { spots: [cbets(14), spotRow(26, { FOLD: 5, CALL: 3 })] }],
  ['B3', { spots: [26, 68].map(spot => spotRow(spot, { FOLD: 5, CALL: 3 })) }],
  ['B7', { spots: [spotRow(22, { FOLD: 24, CALL: 36 }), spotRow(23, { FOLD: 23, CALL: 17 })] }],
  ['C4', { spots: [spotRow(5, { RAISE: 1, FOLD: 7 }), spotRow(6, { FOLD: 5, CALL: 3 })] }],
  ['D5', split(24, side({ hasInitiative: true }, 5, { foldPct: 80 }), side({}, 12, { foldPct: 33 }))],
  ['E1', split(20, side({ isIP: true }, 9, { betRaisePct: 78 }), side({}, 60, { betRaisePct: 30 }))],
  ['E2', split(52, side({ isIP: true }, 20, { foldPct: 40 }), side({}, 20, { foldPct: 60 }))],
])('few decisions are enough for %s', (id, input) => {
  expect(idsOf(input)).toContain(id);
});

test('the card of a pattern', () => {
  // He folds 10 of 20 and then 20 of 30. The score is 0.5 × 0.667 × root of 20 × 1.2, about 1.79,
  // shown as 1.8. The metric counts all 50 decisions, whereas stability uses the smaller 20.
  const spots = [
    calls(22, 10),
    spotRow(52, { CALL: 10, FOLD: 20 }, [
      side({ isIP: true }, 9, { betRaisePct: 20 }),
      side({}, 16, { betRaisePct: 45 }),
    ]),
  ];
  // Equal sizes make a tie, and the card is expected to name the first slice's pot.
  const potFamilySlices = [potSlice(22, 'SRP', { opps: 16 }), potSlice(52, '3BP', { opps: 16 })];
  const [finding] = evaluateCorrelationPatterns({ spots, potFamilySlices });
  // Extra fields on the finding are allowed, but arrays must match in length, so a third chip or a
  // fourth section would fail.
  expect(finding).toMatchObject({
    key: 'correlation-B1_float_fold',
    family: 'correlation',
    assertionTier: 'composite',
    correlationCategory: 'defensive_chain',
    correlationVariant: 'chain',
    target: { spotTypeId: 22, spotLabel: 'Float and Fold', street: 'TURN' },
    evidence: {
      primaryMetric: { key: 'correlation_B1_float_fold', displayValue: '1.8', opps: 50 },
      supportingSlices: [
        { bucketKey: 'facingCbet', bucketLabel: 'facing c-bet', metrics: [{ label: 'Fold', displayValue: '50%' }] },
        { bucketKey: 'facingBarrel', bucketLabel: 'facing barrel', metrics: [{ label: 'Fold', displayValue: '67%' }] },
      ],
      stability: { opps: 20, confidence: 'developing' },
    },
    contextChips: [
      { label: 'Stronger', value: 'OOP (20% vs 45%)' },
      { label: 'Pot', value: 'SRP' },
    ],
    detailSections: [
      { heading: 'What this pattern means', body: finding!.recommendation },
      { heading: 'Where it’s strongest', body: 'Stronger: OOP (20% vs 45%) • Pot: SRP' },
      { heading: 'How to respond', body: 'Double barrel on most turn cards' },
    ],
  });
  // Without position sides or pot slices there is nothing to say about where B4 is strongest: the
  // middle section drops out, and the chips are undefined, not an empty list.
  const [plain] = evaluateCorrelationPatterns({ spots: [calls(9, 12), calls(22, 8)] });
  expect([plain!.target.street, plain!.detailSections!.length, plain!.contextChips]).toEqual([
    'POSTFLOP',
    2,
    undefined,
  ]);
});

test('a pattern of limped pots names no others', () => {
  // By size the SRP slice would win, 99 decisions to 9. H3 limits its pots by label, so the
  // smaller slice is named.
  const [finding] = evaluateCorrelationPatterns({
    spots: [calls(10, 8), bets(28, 9)],
    potFamilySlices: [potSlice(28, 'SRP', { opps: 99 }), potSlice(28, 'LIMPED', { betRaisePct: 60, opps: 9 })],
  });
  expect(finding!.contextChips).toEqual([{ label: 'Pot', value: 'LIMPED' }]);
});

test('texts that depend on the streets or on who raised', () => {
  // 1 raise of 25 is 4% on the flop and 2 of 20 is 10% on the turn, so the text has to name the
  // turn as the street that fights back.
  const [streets] = evaluateCorrelationPatterns({ spots: [spotRow(24, { CALL: 24, RAISE: 1 }), raises(62, 2)] });
  expect(streets!.recommendation).toBe(
    "Selective check-raiser: fights back on turn (10%) but rarely on flop. You can bluff more freely on their passive streets since they won't fight back. On turn (10%) be more cautious with thin value bets.",
  );
  // Shadows the helper of the same name above. Only the raiser's folding rate varies, so the two
  // calls differ just in the wording chosen, which switches between 49% and 50%.
  const split = (raiser: number) =>
    evaluateCorrelationPatterns({
      spots: [
        spotRow(24, { CALL: 15 }, [
          side({ hasInitiative: true }, 9, { foldPct: raiser }),
          side({}, 9, { foldPct: 34, callPct: 40 }),
        ]),
      ],
    }).find(({ key }) => key.includes('D5'))?.recommendation;
  expect(split(49)).toMatch(/^Plays the check-raise spot completely differently based on initiative: 49% fold as PFR/);
  expect(split(50)).toMatch(/^When they have initiative \(PFR\) and check, they fold 50% to a bet. Without/);
});

test('all-ins count as raises by position, but not in a spot as a whole', () => {
  const slices = [
    side({ isIP: true, hasInitiative: true }, 10, { foldPct: 20 }),
    side({ hasInitiative: true }, 30, { foldPct: 60 }),
  ];
  // The three jams belong to the 10 decisions but to neither the 50% of bets nor the 20% of
  // checks. The total comes from these counts, not from the 40 decisions of the slices.
  const index = buildSpotProfileIndex([spotRow(20, { BET: 5, JAM: 3, CHECK: 2 }, slices), spotRow(22, { FOLD: 5 })]);
  expect(index.get(20)).toMatchObject({ opps: 10, betRaisePct: 50, checkPct: 20 });
  // Slices are merged by weight: (10 × 20 + 30 × 60) / 40 is 50, where a plain mean would give 40.
  // The position is null because the result speaks for both.
  expect(index.getByInitiative(20, true)).toMatchObject({ opps: 40, foldPct: 50, isIP: null });
  expect(index.getByPosition(20, true)).toMatchObject({ opps: 10, foldPct: 20, hasInitiative: null });
  // Three ways to find nothing: no slice on that side, a spot without slices, and a spot never
  // met. Each gives undefined, not a profile of zeros.
  expect([index.getByInitiative(20, false), index.getByPosition(22, true), index.get(24)]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});
