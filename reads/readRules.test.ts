import { expect, test } from 'vitest';
import type { StepChainRecord } from '../readWorker/record/stepChainRecord';
import type { StepFacts } from '../readWorker/steps/evidenceStep';
import type { TraceSummary } from '../readWorker/steps/traceSummary';
import { createRandom } from '../testing/hands/random';
import { chainWith, writeChain } from '../testing/writtenChain';
import type { CopyPart } from './copy/copy';
import type { ReadContext } from './decision/readDecision';
import { buildFiredReads } from './fired/firedReads';
import { buildReadOutlook } from './outlook/buildReadOutlook';
import { ownHandName } from './phrases/handNames';
import { classifyReadWord } from './readWord/readWord';

const [FLOP, FLOP_TURN, RIVER] = ['Ks8s3d', 'Ks8s3d4c', 'Ks8s3d4c9h'];

/** Families with their share and what the hand wins against them. */
const rangeOf = (families: Record<string, [share: number, eq: number]>): StepFacts['RANGE'] => ({
  shown: Object.fromEntries(Object.entries(families).map(([key, [share, eq]]) => [key, { share, eq, refs: ['AhQh'] }])),
  represented_share: 1,
  other_share: 0,
});
const EVEN_RANGE = rangeOf({ ace_high: [0.6, 0.9], top_pair: [0.4, 0.1] });

const traceOf = (action: string, by_family: TraceSummary['by_family'] = []): TraceSummary => ({
  action,
  depth: 1,
  actor: 'villain',
  street: 'flop',
  n_nodes: 1,
  pot: 91,
  aggregate: { X: 0.7, B: 0.3 },
  hero_action_mix: null,
  by_family,
});

type Parts = Parameters<typeof chainWith>[0];
const outlookOf = (parts: Parts, context: ReadContext = {}) =>
  buildReadOutlook(chainWith({ ...parts, facts: { RANGE: EVEN_RANGE, ...parts.facts } }), context);
const textOf = (parts: readonly CopyPart[]) => parts.map(({ s }) => s).join('');

const standing = (desc: string, ahead: number | null, pct = 0.5): StepFacts['STANDING'] => ({
  pct,
  band: 'mid',
  desc,
  vs_actual_range: ahead === null ? null : { ahead, tie: 0, behind: 1 - ahead },
});
const STRONG: StepFacts['STANDING'] = { ...standing('top_pair', null, 0.95), band: 'top_10pct' };
const price = (required: number, equity: number) =>
  ({
    pot_bb: 9.1,
    to_call_bb: 3.6,
    required_equity: required,
    equity_vs_live_range: equity,
    mdf: 0.6,
  }) as StepFacts['PRICE'];

test('a family has him beat where it wins more often, whatever it is called', () => {
  const range = rangeOf({ ace_high: [0.96, 0.1], set: [0.04, 0.9] });
  const { range: panel } = outlookOf({ mix: { 'B 36': 1 }, facts: { RANGE: range } });
  expect(panel!.buckets.map(({ role, shareLabel }) => [role, shareLabel])).toEqual([
    ['beats', '96%'],
    ['pairs', '4%'],
  ]);
});

test('all sizes of a bet are one action', () => {
  const mix = [
    { label: 'B 36', freq: 0.5, ev: 12 },
    { label: 'B 72', freq: 0.45, ev: 12 },
    { label: 'X', freq: 0.05, ev: 3 },
  ];
  const chain = chainWith({ mix, facts: { RANGE: EVEN_RANGE } });
  expect(buildReadOutlook(chain).verdict).toMatchObject({ marginWord: 'clear', evGap: 9, coin: null });
  expect(classifyReadWord(chain)!.purity).toBe('pure');
});

test('a bet without a pair is no bluff while it is the favourite', () => {
  const nameAt = (eq: number) => {
    const facts = { RANGE: rangeOf({ queen_high: [0.6, eq], top_pair: [0.4, 0.15] }) };
    return classifyReadWord(chainWith({ mix: { 'B 36': 1 }, facts, combo: 'AhTh' }))!.name;
  };
  expect([nameAt(0.85), nameAt(0.6)]).toEqual(['Protection Bet', 'Pure Bluff']);
});

test('a set that is far ahead is checked to be paid, and a lesser one to keep the pot small', () => {
  const nameAt = (eq: number) => {
    const facts = { RANGE: rangeOf({ ace_high: [0.6, eq], top_pair: [0.4, eq] }) };
    return classifyReadWord(chainWith({ mix: { X: 1, 'B 36': 0 }, facts, combo: '8h8d' }))!.name;
  };
  expect([nameAt(0.99), nameAt(0.7)]).toEqual(['Slow Play', 'Check for Pot Control']);
});

test.each<[string, string, number, string]>([
  ['top set is paid', 'set', 0.95, 'value_farm_call'],
  ['a pair catches bluffs', 'second_pair', 0.5, 'bluffcatch_call'],
  ['a draw that is behind calls to get there', 'queen_high+nut_flush_draw', 0.2, 'draw_call'],
])('against a bet %s', (_name, desc, ahead, mech) => {
  const { read } = outlookOf({
    mix: { C: 1, F: 0, 'R 108': 0 },
    facts: {
      STANDING: standing(desc, ahead),
      PRICE: price(0.28, 0.4),
      MATCHUP: {
        donors: [
          ['ace_high', 0.9, 0.5],
          ['top_pair', 0.6, 0.2],
        ],
        dead: [],
        donor_share_of_equity: 1,
      },
    },
  });
  expect(read.mech).toBe(mech);
  if (mech === 'bluffcatch_call') expect(textOf(read.parts)).toMatch(/the ace-high bluffs/);
});

const showdown = (ahead: number, tie: number) =>
  ({
    ahead_vs_bet_range: ahead,
    tie_vs_bet_range: tie,
    behind_vs_bet_range: 1 - ahead - tie,
    required_equity: 0.28,
    margin: ahead + tie / 2 - 0.28,
    tiers: [],
  }) as unknown as StepFacts['SHOWDOWN_PRICE'];

test.each([
  ['beats some and loses to the rest', 0.62, 0, 'bluff_catch_price'],
  ['splits or wins', 0.6, 0.4, 'cannot_lose'],
  ['always splits', 0, 1, 'cannot_lose'],
])('a river call that %s', (_name, ahead, tie, mech) => {
  const facts = { SHOWDOWN_PRICE: showdown(ahead, tie), PRICE: price(0.28, ahead + tie / 2) };
  expect(outlookOf({ board: RIVER, mix: { C: 1, F: 0 }, facts }).read.mech).toBe(mech);
});

test('who was followed does what he does in the solve, and stands on one side only', () => {
  const by_family = [
    { family: 'top_pair', share: 0.3, hero_eq: 0.95, actions: { F: 0.1, C: 0.9 } },
    { family: 'overpair', share: 0.2, hero_eq: 0.3, actions: { F: 0.8, C: 0.2 } },
  ];
  const { range } = outlookOf({
    mix: { 'B 36': 1, X: 0 },
    facts: {
      RANGE: rangeOf({
        top_pair: [0.3, 0.95],
        'top_pair+gutshot': [0.1, 0.95],
        second_pair: [0.4, 0.9],
        overpair: [0.2, 0.3],
      }),
      BRANCH_TRACE: { chosen: traceOf('B 36', by_family), alternative: null },
    },
  });
  expect(range!.buckets.map(({ line1 }) => line1!.text)).toEqual([
    'expect his overpairs to fold most of the time',
    'expect his middle pair to fold and the top pair to call',
  ]);
});

test('a bet has its size also where nobody has bet yet', () => {
  expect(outlookOf({ mix: { 'B 36': 1 }, facts: {} }, { potBB: 5.5 }).verdict.word).toBe('Bet 3.6bb');
});

const [CHECKS, CALLS, CALLS_ALL_IN] = [
  { X: 1, 'B 36': 0 },
  { C: 1, F: 0, 'R 108': 0 },
  { C: 1, F: 0 },
];
test.each<[string, Partial<Parts>, string | undefined]>([
  ['a check of who acts first', { mix: CHECKS }, 'if you check'],
  ['a check that ends the street', { mix: CHECKS, node: '0' }, 'on the turn'],
  ['the same after a card', { mix: CHECKS, node: '0-0-c46-0', board: FLOP_TURN }, 'on the river'],
  ['a check that ends the hand', { mix: CHECKS, node: '0', board: RIVER }, undefined],
  ['a call on the flop', { mix: CALLS, board: FLOP }, 'on turn'],
  ['a call on the turn', { mix: CALLS, board: FLOP_TURN }, 'on river'],
  ['a call on the river', { mix: CALLS, board: RIVER }, undefined],
  ['a call for all the chips', { mix: CALLS_ALL_IN }, undefined],
])('what comes after %s', (_name, parts, label) => {
  const { range } = outlookOf({ mix: CHECKS, facts: {}, ...parts });
  expect(range!.buckets[0]!.line2?.label).toBe(label);
});

test.each([
  [0.05, 'almost none of the deck'],
  [0.2, 'under sustained pressure'],
])('a fold that %f of the cards would help', (improves, words) => {
  const pressure = {
    branch: 'call',
    branch_freq: 0,
    to_street: 'turn',
    n_cards: 4,
    villain_bets_again_freq: 0.6,
  } as const;
  const fact = { ...pressure, counterfactual: true, improve_share: 0.2, equity_improve_share: improves } as const;
  const { turn } = outlookOf({
    mix: { F: 1, C: 0, 'R 108': 0 },
    facts: { FUTURE_PRESSURE: fact, PRICE: price(0.28, 0.1) },
  });
  expect(textOf(turn!.parts)).toContain(words);
});

test.each([
  ['pocket_pair_between_board_ranks', ['7c', '7d'], 'your pair of sevens'],
  ['pocket_pair_on_paired_board', ['6c', '6d'], 'your pair of sixes'],
  ['set', ['8c', '8d'], 'your set'],
  ['board_pair+gutshot', ['Qc', 'Td'], 'your unpaired hand'],
  ['ace_high', ['Ac', 'Td'], 'your ace-high'],
])('the player holds one hand: %s', (desc, cards, name) => expect(ownHandName(desc, cards)).toBe(name));

test('names of his hands fit their sentences', () => {
  const response: StepFacts['RESPONSE'] = {
    size: 'B 36',
    fold: 0.5,
    call: 0.5,
    raise: 0,
    top_fold: ['air', 0.5],
    top_call: ['pair', 0.5],
    by_resp: { fold: {}, call: {}, raise: {} },
  };
  const chain = chainWith({ mix: { 'B 36': 1, X: 0 }, facts: { RANGE: EVEN_RANGE, RESPONSE: response } });
  const { branch } = buildReadOutlook(chain);
  expect(branch).toMatchObject({ bet: { caption: 'His empty hands fold. Mostly his pairs continue.' } });
  const [fired] = buildFiredReads(chain, { mech: null });
  expect(fired!.gist).toBe('Only air folds. *Pairs will often continue.*');
});

test.each<[string, number, string[]]>([
  ['has few of the strongest hands', 0.08, ['Top of range']],
  ['has mostly strong hands', 0.6, []],
])('a strong hand is the top of your range where that %s', (_name, top, labels) => {
  const chain = chainWith({ mix: { 'B 36': 1, X: 0 }, facts: { STANDING: STRONG } });
  const range = { pct_profile: { median_pct: top > 0.5 ? 0.92 : 0.6, top10_share: top, nut_share: top / 2 } };
  const record = { where: { to_act: 'oop' }, board_map: { oop: range } } as unknown as StepChainRecord;
  expect(buildFiredReads(chain, { mech: null, record }).map(({ label }) => label)).toEqual(labels);
});

test('a story without a voice for the decision leaves the word to the next', () => {
  const check = (freq: number) => [
    { label: 'X', freq, ev: 10 },
    { label: 'B 36', freq: 1 - freq, ev: 7 },
  ];
  const facts = {
    STANDING: standing('ace_high', null, 0.3),
    BRANCH_TRACE: { chosen: traceOf('X'), alternative: null },
  };
  expect([0.95, 0.7].map(freq => outlookOf({ mix: check(freq), facts }).read.mech)).toEqual([
    'white_flag',
    'pure_check_plan',
  ]);
});

test('a tag that the paragraph says already still stands for the one after it', () => {
  const cards = Array.from({ length: 20 }, (_, place) => ({
    card: `${'23456789TJ'[place % 10]}${place < 10 ? 'c' : 'h'}`,
    equityDelta: -9,
  }));
  const facts = {
    STANDING: STRONG,
    RESPONSE: {
      fold: 0.3,
      call: 0.7,
      raise: 0,
      top_fold: ['-', 0],
      top_call: ['-', 0],
    } as unknown as StepFacts['RESPONSE'],
  };
  const { read, chips } = outlookOf(
    { mix: { 'B 36': 1, X: 0 }, facts },
    { nextStreet: { startingEquity: 60, cardImpacts: cards } },
  );
  expect([read.mech, chips]).toEqual(['charge_window', []]);
});

test('the records of the worker stay as they are', () => {
  const freeze = (value: unknown): void => {
    if (typeof value !== 'object' || value === null) return;
    Object.freeze(value);
    Object.values(value).forEach(freeze);
  };
  const random = createRandom(2);
  for (let count = 0; count < 100; count++) {
    const { chain, context } = writeChain(random);
    freeze(chain);
    const { mech } = buildReadOutlook(chain, context).read;
    buildFiredReads(chain, { cls: classifyReadWord(chain)?.cls, mech });
  }
});
