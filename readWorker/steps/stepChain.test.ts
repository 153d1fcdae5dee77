/*
 * Tests which steps a chain selects, what they say and which readiness reasons come with them. Two
 * real records are read from one small solve, one facing a bet and one with no bet yet. Each test
 * replaces a few parts of a record through chainOf, runs selectChainSteps on the result and looks
 * at the prose, the facts, the reasons or the order of the steps. The shared records are copied
 * and not changed, so the tests don't depend on each other's order.
 */
import { expect, test } from 'vitest';
import { graphArtifactOf } from '../../interface/solves/solveGraph';
import { otherSide } from '../../poker/solverNode';
import { smallSolve } from '../../testing/smallSolve';
import { buildSolveForest } from '../nodes/solveForest';
import { heroEquityAt } from '../record/heroEquity';
import { buildStepChainRecord, type StepChainRecord } from '../record/stepChainRecord';
import type { StepType } from './evidenceStep';
import { chainProvenance } from './provenance';
import { selectChainSteps } from './stepChain';

/** A pair of sevens that faces a bet of 1.8bb into 5.5bb on a flop. */
const { record: FACING, partners } = readFlop('0-1', '7c7s');
/** The same hand when nobody has bet. */
const { record: OPEN } = readFlop('root', '7c7s');

/**
 * Goes the same way from solve to record for both hands, so that the parts a test leaves alone fit
 * together. The assertions make a wrong node id or combo fail while the file loads.
 */
function readFlop(id: string, combo: string) {
  const street = graphArtifactOf(smallSolve(), 'flop');
  const forest = buildSolveForest({ artifacts: { street } }, street)!;
  const node = forest.nodeAt(id)!;
  const hero = node.byCombo.get(combo)!;
  return buildStepChainRecord(forest, node, hero, heroEquityAt(node, hero));
}

type Changes = { [Part in keyof StepChainRecord]?: Partial<StepChainRecord[Part]> };

/** Each part of the record keeps what isn't changed. */
function chainOf(record: StepChainRecord, changes: Changes) {
  // A part given as undefined stays undefined and so removes that part from the record. Any other
  // part is merged one level deep: a new actions list replaces the old one whole.
  const changed = Object.entries(changes).map(([part, own]) => {
    return [part, own && { ...(record[part as keyof StepChainRecord] as object), ...own }];
  });
  // The partners come from the record that faces a bet, also when the record passed in is the open
  // one.
  return selectChainSteps({ record: { ...record, ...Object.fromEntries(changed) }, partners });
}
const stepOf = (chain: ReturnType<typeof chainOf>, wanted: StepType) =>
  chain.all_candidates.find(({ type }) => type === wanted) as { prose: string; fact: Record<string, unknown> };

/**
 * An action without a given EV gets 0, so a fold is worth 0 and the other values are measured
 * against it.
 */
const plays = (freqs: Record<string, number>, evs: Record<string, number> = {}) =>
  Object.entries(freqs).map(([label, freq]) => ({ label, freq, ev: evs[label] ?? 0 }));
const FOLDS = { actions: plays({ F: 1, C: 0 }, { C: -5 }) };
const MATH = { required_equity: 0.2, equity_vs_live_range: 0.36, mdf: 0.75, actual_defense_frequency: 0.5 };
const PRESSED = {
  branch: 'call',
  branch_freq: 0,
  to_street: 'turn',
  n_cards: 3,
  shape: 'hero_first',
  note: '',
} as const;
/**
 * The counterfactual key is left out rather than set to false. Folds of null stand for answers
 * that aren't known.
 */
const pressure = (folds: number | null, isCounterfactual = false) => ({
  ...PRESSED,
  ...(isCounterfactual && { counterfactual: true as const }),
  hero_checks_next_freq: 0.9,
  villain_bets_again_freq: 0.62,
  hero_folds_to_next_barrel: folds,
  worst_case_cards: [],
});
/**
 * The first share is how often the hand improves, the second how often its equity does. The second
 * overrides the copied one inside equity, so a test can make them differ.
 */
const runouts = (improves: number, clean: number) => {
  const moves = { n_cards: 47, improve_share: improves, degrade_share: 0, best_cards: [], worst_cards: [] };
  return {
    ...moves,
    pct_now: 0.5,
    stable_share: 1,
    equity: { ...moves, now: 0.3, improve_share: clean, dirty_improver_share: 1 },
  };
};

test('on the river a hand that always splits has half the pot, and is not short of the price', () => {
  // The hand is never ahead, so all its equity comes from the tie: half of 1 is 0.5, which less
  // the required 0.2 leaves the surplus of 0.3.
  const standing = { vs_actual_range: { ahead: 0, behind: 0, tie: 1 } };
  const river = { where: { street: 'river' as const }, hero_vs_regions: standing };
  const chain = chainOf(FACING, { ...river, hero: { actions: plays({ F: 0, C: 1 }) }, decision_math: MATH });
  expect(stepOf(chain, 'PRICE').fact).toMatchObject({ surplus: 0.3, underpriced_flag: false });
  expect(stepOf(chain, 'PRICE').prose).toContain('hero needs 20% and beats 0.0% of the range that bet');
  expect(stepOf(chain, 'SHOWDOWN_PRICE').prose).toContain('Hero cannot lose the call outright.');
});

// The side to act has 0.3 in the top tenth against 0.2 in each row. Only its nut share moves, and
// that alone changes the sentence.
test.each([
  [0.1, 0.04, 0.05, 'the range hero faces has the nut advantage'],
  [0.1, 0.05, 0.05, 'the range hero holds has the nut advantage'],
  [0.1, 0.02, 0.05, 'the near-nut region favors villain'],
])('with %s more of the top tenth and %s nuts against %s: %s', (top, own, his, told) => {
  const side = (top10_share: number, nut_share: number) => ({
    pct_profile: { median_pct: 0.5, top10_share, nut_share },
  });
  const { to_act } = FACING.where;
  const sides = { [to_act]: side(0.2 + top, own), [otherSide(to_act)]: side(0.2, his) };
  expect(stepOf(chainOf(FACING, { board_map: sides as object }), 'RANGE_SHAPE').prose).toContain(told);
});

// Each row starts from a pure fold with an equity of 0.36 against a price of 0.2. Null in the last
// column means that no reason about realization may remain. The rows with folds of 0.6 and 0.5 lie
// on either side of the point where the next bet explains the fold.
test.each([
  ['nothing says why', {}, {}, 'realization_gap_unresolved'],
  ['the next bet makes it fold', { future_pressure: pressure(0.6) }, {}, null],
  ['the next bet is mostly called', { future_pressure: pressure(0.5) }, {}, 'realization_gap_unresolved'],
  ['few cards help', { future_pressure: pressure(null, true) }, { runouts: runouts(0.05, 0.05) }, null],
  [
    'the cards that help are dirty',
    { future_pressure: pressure(null, true) },
    { runouts: runouts(0.2, 0.05) },
    'realization_gap_resolved_dirty_outs',
  ],
  [
    'the call is worth the same',
    { pot_bb: 7.3 },
    { actions: plays({ F: 1, C: 0 }, { C: -1 }) },
    'realization_gap_within_mix_band',
  ],
])('a fold that has the price, where %s', (_name, math, hero, reason) => {
  const { readiness } = chainOf(FACING, { hero: { ...FOLDS, ...hero }, decision_math: { ...MATH, ...math } });
  expect(readiness.reasons.filter(one => one.startsWith('realization'))).toEqual(reason ? [reason] : []);
});

test.each([
  ['a check that the whole range makes', { check: 1 }, { node_check_share: 0.97 }, 'bet_line_not_live_pure_check'],
  ['a check that others bet', { check: 1 }, { node_check_share: 0.5 }, 'no_bet_subtree_in_library'],
])('%s, in a solve without a tree behind the bets', (_name, hero, tags, reason) => {
  // The bet stays in the list with frequency 0: the hand could bet but doesn't. The two rows
  // differ only in node_check_share, and this decides whether the missing tree counts as pruned.
  const chain = chainOf(OPEN, {
    hero: { ...hero, actions: plays({ X: 1, 'B 18': 0 }) },
    tags: { ...tags, bet_lines_materialized: false },
  });
  expect(chain.readiness.reasons).toContain(reason);
  expect(chainProvenance(chain)).toBe(reason.includes('not_live') ? 'pruned' : 'exact');
});

test('a raise without an answer blocks the explanation, unless the solve has cut it', () => {
  const hero = { actions: plays({ F: 0.2, 'R 54': 0.8 }) };
  // The undefined parts take the raise's answer and the traces out of the record, while the hand
  // still raises 80% of the time.
  const none = { raise_response: undefined, traces: undefined, hero };
  expect(chainOf(FACING, none).readiness.reasons).toContain('missing_raise_response');
  expect(chainOf(FACING, { ...none, tags: { raise_response_pruned: true } }).readiness.reasons).toContain(
    'raise_line_not_live_pruned',
  );
});

test('of five telling steps two make room: for the line that is not taken, and for the range', () => {
  // The figures are chosen for their salience. TRANSITION gets 0.35 + 0.6 = 0.95, FUTURE_PRESSURE
  // reaches its cap of 0.95, and RAISE_RESPONSE gets 0.7 + 0.2 = 0.9. The traces are borrowed from
  // the open record to bring in a branch that isn't taken.
  const chain = chainOf(FACING, {
    hero: { ...FOLDS, rel: { pct: 0.95, band: 'top_10pct' } },
    decision_math: { ...MATH, future_pressure: { ...pressure(0.7), branch_freq: 0.5 } },
    transitions_barrel_range: { 'strong->strong': 0.6 },
    raise_response: { label: 'R 54', hero_freq: 0.2, regions: [] },
    traces: OPEN.traces!,
  });
  const ranked = chain.all_candidates
    .filter(({ fired }) => fired)
    .sort((a, b) => b.salience! - a.salience!)
    .map(({ type }) => type);
  // Equal saliences stand here in the order in which the steps are tried. The selection itself
  // breaks ties by type name, which puts TRANSITION behind FUTURE_PRESSURE and PRICE.
  expect(ranked.slice(0, 5)).toEqual(['STANDING', 'TRANSITION', 'FUTURE_PRESSURE', 'PRICE', 'RAISE_RESPONSE']);
  // BRANCH_TRACE takes the last place from RAISE_RESPONSE. MATCHUP then takes the last place not
  // held by the trace, which is that of TRANSITION.
  expect(chain.steps.map(({ type }) => type)).toEqual([
    'STANDING',
    'FUTURE_PRESSURE',
    'PRICE',
    'MATCHUP',
    'BRANCH_TRACE',
  ]);
});
