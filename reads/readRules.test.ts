/*
 * Checks which names, story codes and sentences come out of small hand-written decisions. Helpers
 * build facts and figures as plain objects, chainWith turns them into a step chain, and that goes
 * to buildReadOutlook, classifyReadWord or buildFiredReads, while a few tests call the phrase
 * functions directly. Shares and equities are fractions of one, and values are in chips, ten to
 * the big blind. Constants that stand in a test.each table are read while the module loads, so
 * they must be declared above it; what only a test body uses, like showdown, may come later.
 */
import { expect, test } from 'vitest';
import type { BetFigures } from '../readWorker/record/handFigures';
import type { StepFacts } from '../readWorker/steps/evidenceStep';
import type { TraceSummary } from '../readWorker/steps/traceSummary';
import { createRandom } from '../testing/hands/random';
import { chainWith, partOf, writeChain } from '../testing/writtenChain';
import type { CopyPart } from './copy/copy';
import { buildFiredReads } from './fired/firedReads';
import { buildReadOutlook } from './outlook/buildReadOutlook';
import { ownHandName } from './phrases/handNames';
import { exampleList } from './phrases/lists';
import { amountWord, frequencyPhrase, gapPhrase } from './phrases/scales';
import type { ReadContext } from './readDecision';
import { classifyReadWord } from './readWord/readWord';

/**
 * Two characters a card, so slice(0, 8) leaves the turn board Ks8s3d4c.
 */
const RIVER = 'Ks8s3d4c9h';

/** Families with their share and what the hand wins against them. */
const rangeOf = (families: Record<string, [share: number, eq: number]>): StepFacts['RANGE'] => ({
  shown: Object.fromEntries(Object.entries(families).map(([key, [share, eq]]) => [key, { share, eq, refs: ['AhQh'] }])),
  represented_share: 1,
  other_share: 0,
});
/**
 * The hand wins 0.6 × 0.9 + 0.4 × 0.1 = 0.58 against this range. At 0.1 top pair is below the
 * cutoff of 0.45 and lands in the bucket that beats the hand.
 */
const EVEN_RANGE = rangeOf({ ace_high: [0.6, 0.9], top_pair: [0.4, 0.1] });

/**
 * readDecision files the trace by its action, as check, call or bet. It reads the aggregate only
 * of a check trace, so the 0.3 of bets means nothing where a test traces a bet.
 */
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
/**
 * The order of the spreads matters: facts stands after parts, so the merged object wins, and a
 * RANGE given by a test replaces the even one. A test without facts still has a range.
 */
const outlookOf = (parts: Parts, context: ReadContext = {}) =>
  buildReadOutlook(chainWith({ ...parts, facts: { RANGE: EVEN_RANGE, ...parts.facts } }), context);
/**
 * Joined without a separator, so the parts must bring their own spaces.
 */
const textOf = (parts: readonly CopyPart[]) => parts.map(({ s }) => s).join('');

/**
 * Without a figure for `ahead` there is no comparison with his range at all, which is not the same
 * as being ahead of none of it.
 */
const standing = (desc: string, ahead: number | null, pct = 0.5): StepFacts['STANDING'] => ({
  pct,
  band: 'mid',
  desc,
  vs_actual_range: ahead === null ? null : { ahead, tie: 0, behind: 1 - ahead },
});
const STRONG: StepFacts['STANDING'] = { ...standing('top_pair', null, 0.95), band: 'top_10pct' };
/**
 * The pot of 9.1 holds the bet of 3.6, so a call needs 3.6 / (9.1 + 3.6) = 0.28, the figure that
 * most tests pass. The mdf fits too: 5.5 / 9.1 = 0.6. Whoever changes one of these amounts has to
 * change the others.
 */
const price = (required: number, equity: number) =>
  ({
    pot_bb: 9.1,
    to_call_bb: 3.6,
    required_equity: required,
    equity_vs_live_range: equity,
    mdf: 0.6,
  }) as StepFacts['PRICE'];

test.each<[string, Record<string, number>, [ahead: number, tie: number], string[]]>([
  ['that can only win or split says so once, in its paragraph', { C: 1, F: 0 }, [0.6, 0.4], []],
  ['that beats some and loses to the rest', { C: 1, F: 0 }, [0.5, 0], []],
  ['that mostly loses folds cleanly', { F: 1, C: 0 }, [0.3, 0], ['Clean fold']],
])('a river hand %s', (_name, mix, [ahead, tie], labels) => {
  const facts = { SHOWDOWN_PRICE: showdown(ahead, tie), PRICE: price(0.4, ahead + tie / 2) };
  // The play that is taken every time is worth 40 and the other 0, so frequency and value point
  // the same way.
  const values = Object.entries(mix).map(([label, freq]) => ({ label, freq, ev: 40 * freq }));
  // A split counts half: 0.6 ahead and 0.4 tied make an equity of 0.8.
  const figures = { range: partOf(1, ahead + tie / 2, ahead, tie) };
  expect(outlookOf({ board: RIVER, mix: values, facts, figures }).chips.map(({ label }) => label)).toEqual(labels);
});

test('how often, how much and how far apart, in words', () => {
  // 0.67 and 0.66 stand on either side of a limit, so a small shift of the scale shows up here.
  expect([0.67, 0.66, 0.4, 0.18].map(amountWord)).toEqual(['a lot', 'a fair bit', 'a little', 'barely']);
  expect([0.3, 0.24].map(frequencyPhrase)).toEqual(['a meaningful share of the time', 'once in a while']);
  // Gaps come in chips, hence 3 reads as 0.3bb.
  expect([0.4, 2, 3].map(gapPhrase)).toEqual(['dead even', 'a hair apart', 'about 0.3bb apart']);
});

test('a family has him beat where it wins more often, whatever it is called', () => {
  // The names point the wrong way on purpose. At 0.1 ace-high falls below the cutoff and goes to
  // "beats"; at 0.9 the set can't, so it ends up with the pairs. With nothing in other_share there
  // is no row for the rest.
  const range = rangeOf({ ace_high: [0.96, 0.1], set: [0.04, 0.9] });
  const { range: panel } = outlookOf({ mix: { 'B 36': 1 }, facts: { RANGE: range } });
  expect(panel!.buckets.map(({ role, shareLabel }) => [role, shareLabel])).toEqual([
    ['beats', '96%'],
    ['pairs', '4%'],
  ]);
});

test('all sizes of a bet are one action', () => {
  // No single size is played more than half the time, but together they make 0.95. The gap has to
  // be 12 - 3 = 9 against the check; measured between the two sizes it would be 0 and look like a
  // toss-up.
  const mix = [
    { label: 'B 36', freq: 0.5, ev: 12 },
    { label: 'B 72', freq: 0.45, ev: 12 },
    { label: 'X', freq: 0.05, ev: 3 },
  ];
  const chain = chainWith({
    mix,
    facts: { RANGE: EVEN_RANGE },
    figures: { range: partOf(1, 0.8), bets: [betOf(0.3, 0.8)] },
  });
  expect(buildReadOutlook(chain).verdict).toMatchObject({ marginWord: 'clear', evGap: 9, coin: null });
  expect(classifyReadWord(chain)!.purity).toBe('pure');
});

/** `folds` of his range, and what the hand wins from those who call. */
function betOf(folds: number, equity: number, foldsEquity = 0.9): BetFigures {
  // Calls and continues are the same part, so the raise share, which readDecision takes as
  // continues minus calls, is 0. He folds or calls, nothing else.
  const continues = partOf(1 - folds, equity);
  return {
    code: 'B 36',
    played: 0.5,
    blocked: 0,
    blockedFolds: 0,
    folds: partOf(folds, foldsEquity),
    calls: continues,
    continues,
  };
}
/** All that the hand beats is ace-high. */
const againstAceHigh = (ahead: number) => ({
  ...partOf(1, ahead),
  families: { ace_high: { ahead, even: 0, behind: 0 }, top_pair: { ahead: 0, even: 0, behind: 1 - ahead } },
});
/**
 * `share` is how often he bets after a check, and `equity` what the hand wins against those bets.
 * The hands that check back are held at 0.5 so that only the bets differ between cases.
 */
const checkOf = (share: number, equity: number, heroFolds = 0) => ({
  bets: partOf(share, equity),
  checks: partOf(1 - share, 0.5),
  heroFolds,
});
/**
 * The order of the keys counts: the tests that derive values from the place give the first play
 * the highest one.
 */
const [BETS, CHECKS] = [
  { 'B 36': 1, X: 0 },
  { X: 1, 'B 36': 0 },
];
/**
 * The fold stays listed at 0 because readDecision sees from its label, not from its frequency,
 * that a bet is faced. Without the raise label canBet is false, and then no street follows the
 * call.
 */
const [CALLS, CALLS_ALL_IN] = [
  { C: 1, F: 0, 'R 108': 0 },
  { C: 1, F: 0 },
];

const PAID = { range: partOf(1, 0.7), bets: [betOf(0.3, 0.8)] };

/** The same cards have another name as soon as the solve says other things of them. */
test.each<[string, string, Partial<Parts>]>([
  ['Value Bet', '8h8d', { mix: BETS, figures: { range: partOf(1, 0.9), bets: [betOf(0.3, 0.8)] } }],
  ['Protection Bet', '8h8d', { mix: BETS, figures: { range: partOf(1, 0.7), bets: [betOf(0.5, 0.4)] } }],
  ['Pure Bluff', '8h8d', { mix: BETS, figures: { range: partOf(1, 0.2), bets: [betOf(0.5, 0.05, 0.2)] } }],
  ['Semibluff', '8h8d', { mix: BETS, figures: { range: partOf(1, 0.35), bets: [betOf(0.5, 0.25, 0.5)] } }],
  ['Check Behind', '8h8d', { mix: CHECKS, figures: PAID, board: RIVER, node: '0' }],
  ['Slow Play', '8h8d', { mix: CHECKS, figures: { range: partOf(1, 0.95) } }],
  ['Check for Pot Control', '8h8d', { mix: CHECKS, figures: { range: partOf(1, 0.65), bets: [betOf(0.5, 0.3)] } }],
  ['Let Him Bluff', '8h8d', { mix: CHECKS, figures: { range: partOf(1, 0.6), check: checkOf(0.6, 0.6) } }],
  ['Check/Fold', 'AcTd', { mix: CHECKS, figures: { range: partOf(1, 0.2), check: checkOf(0.6, 0.1, 0.9) } }],
  ['Check to See a Card', 'AcTd', { mix: CHECKS, figures: { range: partOf(1, 0.4), check: checkOf(0.6, 0.1, 0.2) } }],
  ['Value Call', '8h8d', { mix: CALLS, figures: { range: partOf(1, 0.7) } }],
  ['Bluff Catcher', '8h8d', { mix: CALLS, figures: { range: partOf(1, 0.4) } }],
  ['Split Pot', '8h8d', { mix: CALLS, figures: { range: partOf(1, 0.5, 0, 1) }, board: RIVER }],
])('%s', (name, combo, { mix = BETS, ...parts }) => {
  // Values fall by 20 with each place: a call is worth 40, the fold after it 20 and the raise 0.
  // The best play is thus never in doubt, and the figures alone decide the name.
  const values = Object.entries(mix).map(([label, freq], place) => ({
    label,
    freq: Number(freq),
    ev: 40 - 20 * place,
  }));
  // A row is spread last so that it can replace the empty facts. If no word is found, the name is
  // undefined and the comparison fails.
  expect(classifyReadWord(chainWith({ mix: values, facts: {}, combo, ...parts }))?.name).toBe(name);
});

/**
 * The rows with 0.05 and 0.04 have the same cards, mix and figures, so this number alone turns a
 * Range Bet into Thin Value.
 */
const shape = (top10_diff: number) => ({ advantage: 'hero', top10_diff }) as StepFacts['RANGE_SHAPE'];
/**
 * The bet wins 0.05 when called, and even those who fold give it only 0.2.
 */
const NEVER_PAID = { range: partOf(1, 0.2), bets: [betOf(0.5, 0.05, 0.2)] };
/**
 * Ahead of the whole range with 0.65, but at 0.3 behind those who would call. That difference is
 * what makes checking the sensible story.
 */
const UNPAID_AHEAD = { range: partOf(1, 0.65), bets: [betOf(0.5, 0.3)] };
/** The middle pair of a king-high board, and ace-high without a draw. */
const [PAIR, AIR] = ['8h7h', 'AcTd'];

/** By the class of the hand, how purely it is played and its place, as far as the solve bears the name out. */
test.each<[string, string, Record<string, number>, Partial<Parts>]>([
  ['Pure Bluff', AIR, { 'B 36': 0.9, X: 0.1 }, { figures: NEVER_PAID }],
  ['Stab or Check', AIR, { 'B 36': 0.55, X: 0.45 }, { figures: NEVER_PAID }],
  ['Range Bet', PAIR, { 'B 36': 0.8, 'B 72': 0.2 }, { facts: { RANGE_SHAPE: shape(0.05) }, figures: PAID }],
  ['Thin Value', PAIR, { 'B 36': 0.8, 'B 72': 0.2 }, { facts: { RANGE_SHAPE: shape(0.04) }, figures: PAID }],
  [
    'Check for Pot Control',
    PAIR,
    CHECKS,
    { board: RIVER, facts: { STANDING: standing('second_pair', null, 0.4) }, figures: UNPAID_AHEAD },
  ],
  [
    'Check to See a Card',
    PAIR,
    CHECKS,
    { board: RIVER.slice(0, 8), facts: { STANDING: standing('second_pair', null, 0.4) }, figures: UNPAID_AHEAD },
  ],
])('%s', (name, combo, mix, parts) =>
  expect(classifyReadWord(chainWith({ mix, facts: {}, combo, ...parts }))?.name).toBe(name),
);

test.each([
  [0.5, 'Calling and folding are close. Folding gives up a little value.'],
  [-0.5, 'Calling and folding are close.'],
])('a call that is nearly a fold is close, even with a pair that catches bluffs', (ev, tagline) => {
  // The frequencies stay at 0.7 and 0.3 while the call is worth half a chip more or less than the
  // fold. Only when it is worth more does folding cost something, so the second tagline drops that
  // sentence.
  const mix = [
    { label: 'C', freq: 0.7, ev },
    { label: 'F', freq: 0.3, ev: 0 },
  ];
  const chain = chainWith({ mix, facts: {}, combo: PAIR, figures: { range: partOf(1, 0.4) } });
  expect(classifyReadWord(chain)).toMatchObject({ name: 'Close Call', tagline });
});

test.each<[string, string, number, string]>([
  ['top set is paid', 'set', 0.95, 'value_farm_call'],
  ['a pair catches bluffs', 'second_pair', 0.5, 'bluffcatch_call'],
  ['a draw that is behind calls to get there', 'queen_high+nut_flush_draw', 0.3, 'draw_call'],
])('against a bet %s', (_name, desc, ahead, mech) => {
  const facts = { STANDING: standing(desc, ahead), PRICE: price(0.28, ahead) };
  const { read } = outlookOf({ mix: CALLS, facts, figures: { range: againstAceHigh(ahead) } });
  expect(read.mech).toBe(mech);
  if (mech === 'bluffcatch_call') expect(textOf(read.parts)).toMatch(/the ace-high bluffs/);
});

/**
 * The margin counts a split as half a win: 0.6 ahead and 0.4 tied give 0.6 + 0.2 - 0.28 = 0.52.
 * What is left after both is the part that beats the hand, here 0, which is the case of a call
 * that cannot lose.
 */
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
  ['beats some and loses to the rest', 0.5, 0, 'bluff_catch_price'],
  ['splits or wins', 0.6, 0.4, 'cannot_lose'],
  ['always splits', 0, 1, 'cannot_lose'],
])('a river call that %s', (_name, ahead, tie, mech) => {
  const RANGE = rangeOf({ second_pair: [0.6, 0.9], top_pair: [0.4, 0.1] });
  const facts = { RANGE, SHOWDOWN_PRICE: showdown(ahead, tie), PRICE: price(0.28, ahead + tie / 2) };
  const figures = { range: partOf(1, ahead + tie / 2, ahead, tie) };
  expect(outlookOf({ board: RIVER, mix: { C: 1, F: 0 }, facts, figures }).read.mech).toBe(mech);
});

test('who was followed does what he does in the solve, and stands on one side only', () => {
  // No record is passed, so familiesAfter falls back to these families. It would drop one whose
  // share or hero_eq is null.
  const by_family = [
    { family: 'top_pair', share: 0.3, hero_eq: 0.95, actions: { F: 0.1, C: 0.9 } },
    { family: 'overpair', share: 0.2, hero_eq: 0.3, actions: { F: 0.8, C: 0.2 } },
  ];
  // Overpairs win at 0.3 and form the first row; the other three families share the second. There
  // second_pair is the largest, yet it goes unnamed because the trace has no answer for it. Top
  // pair calls 0.9 of the time, above the 0.6 needed to be named.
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
    figures: { bets: [betOf(0.3, 0.5)] },
  });
  expect(range!.buckets.map(({ line1 }) => line1!.text)).toEqual([
    'expect his overpairs to fold most of the time',
    'expect his top pair to call',
  ]);
});

test('a bet has its size also where nobody has bet yet', () => {
  // Without a PRICE fact the pot comes from potBB. The 36 of the default bet is in chips, so it
  // reads as 3.6bb.
  expect(outlookOf({ mix: { 'B 36': 1 }, facts: {} }, { potBB: 5.5 }).verdict.word).toBe('Bet 3.6bb');
});

test.each([
  [0.05, 'almost none of the deck'],
  [0.2, 'about half the time.'],
])('a fold that %f of the cards would help', (improves, words) => {
  const pressure = {
    branch: 'call',
    branch_freq: 0,
    to_street: 'turn',
    n_cards: 4,
    villain_bets_again_freq: 0.6,
  } as const;
  // improve_share is 0.2 in both cases, so only equity_improve_share can change the words.
  const fact = { ...pressure, counterfactual: true, improve_share: 0.2, equity_improve_share: improves } as const;
  const { turn } = outlookOf({
    mix: { F: 1, C: 0, 'R 108': 0 },
    facts: { FUTURE_PRESSURE: fact, PRICE: price(0.28, 0.1) },
  });
  expect(textOf(turn!.parts)).toContain(words);
});

test('a call for the last chips keeps nobody in', () => {
  const tell = (mix: Record<string, number>) =>
    textOf(outlookOf({ mix, facts: { PRICE: price(0.28, 0.8) }, figures: { range: againstAceHigh(0.8) } }).read.parts);
  // The two mixes differ only in the raise listed at 0. While it is there chips remain behind and
  // the hands he keeps can still pay; without it the sentence about keeping them in must be gone,
  // hence the exact text below.
  expect(tell(CALLS)).toMatch(/ace-high hands .*[Cc]alling keeps those hands in\.$/);
  expect(tell(CALLS_ALL_IN)).toBe('You beat most of what he bets, mostly ace-high hands. Call.');
});

// The name follows the player's own cards more than the class: a board pair with queen-ten in hand
// is no pair of his, and both kinds of pocket pair are called by their rank.
test.each([
  ['pocket_pair_between_board_ranks', ['7c', '7d'], 'your pair of sevens'],
  ['underpair', ['6c', '6d'], 'your pair of sixes'],
  ['set', ['8c', '8d'], 'your set'],
  ['board_pair+gutshot', ['Qc', 'Td'], 'your unpaired hand'],
  ['ace_high', ['Ac', 'Td'], 'your ace-high'],
])('the player holds one hand: %s', (desc, cards, name) => expect(ownHandName(desc, cards)).toBe(name));

// Combos that share a high card but not the second shrink to that card and an x. T9 has no suffix
// because one of its combos is suited and the other isn't, while the lone Ah5h keeps its s.
test.each([
  ['AhKh KsJs QcQd', 'Kx and QQ'],
  ['AhKh AsQs QcQd', 'Ax and QQ'],
  ['Th9h Ts9c Ah5h', 'T9 and A5s'],
])('the hands %s are "%s" in short', (combos, words) => expect(exampleList(combos.split(' '))).toBe(words));

/**
 * Only the first play gets the gap; all others are worth 20. With no gap every play is worth the
 * same, whatever its frequency.
 */
const closeMix = (mix: Record<string, number>, gapChips = 0) =>
  Object.entries(mix).map(([label, freq], place) => ({ label, freq, ev: place === 0 ? 20 + gapChips : 20 }));

/** Equity of 60 % against his bets, or 50 %. */
test.each<[string, Partial<Parts> & Pick<Parts, 'mix'>, string]>([
  ['he often bets into a better hand', { mix: CHECKS, figures: { check: checkOf(0.6, 0.6) } }, 'ambush'],
  ['he often bets, and nobody is ahead', { mix: CHECKS, figures: { check: checkOf(0.6, 0.5) } }, 'pure_check_plan'],
  [
    'the same, where a bet is as good',
    { mix: closeMix({ X: 0.6, 'B 36': 0.4 }), figures: { check: checkOf(0.6, 0.6) } },
    'ambush',
  ],
  ['he seldom bets into a better hand', { mix: CHECKS, figures: { check: checkOf(0.3, 0.6) } }, 'quiet_strong'],
  ['a raise is as good as a call', { mix: closeMix({ 'R 108': 0.6, C: 0.4, F: 0 }) }, 'co_optimal'],
])('of all stories that hold the first one speaks: %s', (_name, { figures, ...parts }, mech) => {
  // Figures are merged one level deep, so a row that gives only a check keeps the range of 0.6.
  expect(outlookOf({ facts: {}, ...parts, figures: { range: partOf(1, 0.6), ...figures } }).read.mech).toBe(mech);
});

test('plays that are worth about the same are so many blinds apart', () => {
  // A gap of 6 chips is 0.6bb and less than 1 % of the pot of 700. The paragraph calls the lines
  // equal, and the size of the gap is told only in the evidence.
  const mix = closeMix({ X: 0.6, 'B 36': 0.4 }, 6);
  const { read, evidence } = outlookOf({ mix, facts: {}, figures: { pot: 700, range: partOf(1, 0.5) } });
  expect(textOf(read.parts)).toBe('The two lines are about the same, so the solver splits on purpose.');
  expect(evidence.get('lead')!.text).toMatch(/about 0\.6bb apart/);
});

test('a story of two sentences joins those that belong together', () => {
  const families = { top_pair: { ahead: 0, even: 0, behind: 0.7 }, ace_high: { ahead: 0.3, even: 0, behind: 0 } };
  const check = { ...checkOf(0.75, 0.3), bets: { ...partOf(0.75, 0.3), families } };
  const tell = (combo: string) =>
    textOf(outlookOf({ combo, mix: CHECKS, facts: {}, figures: { range: partOf(1, 0.5), check } }).read.parts);
  // The combo is part of the seed that chooses the wording, so six combos of otherwise equal
  // decisions bring up different variants. Exactly two texts may result; a third would mean that
  // the opening of one was joined to the ending of the other.
  const told = ['7c7d', '7c7h', '7d7h', '6c6d', '6c6h', '6d6h'].map(tell);
  expect([...new Set(told)].sort()).toEqual([
    'He bets far more often than not after you check, mostly with top pair hands that have you beat. You still beat the ace-high bluffs, so see his bet and the price before deciding anything.',
    'He bets far more often than not after you check, mostly with top pair hands that have you in bad shape, mixed with ace-high bluffs you beat. Check, and play against the actual bet instead of guessing now.',
  ]);
});

test('his bluffs are no reason to check a hand that folds to them', () => {
  const textsAt = (heroFolds: number) => {
    const figures = { range: partOf(1, 0.5), bets: [betOf(0.4, 0.2)], check: checkOf(0.6, 0.4, heroFolds) };
    const facts = { RETAINS: { stab_air_share: 0.2, removed_share: 0 } };
    const { read, branch } = outlookOf({ mix: CHECKS, facts, figures });
    // Where the branch isn't open this adds the word "false", and a missing caption adds
    // "undefined". Neither matches the patterns below.
    return `${textOf(read.parts)} ${branch.mode === 'open' && branch.check?.caption}`;
  };
  // This case shows that the words do appear when the hand seldom folds; without it the next
  // expectation could pass for a text that never has them.
  expect(textsAt(0.1)).toMatch(/bluff|you beat/);
  expect(textsAt(0.9)).not.toMatch(/bluff|you beat/);
});

test.each<[string, number, string[]]>([
  ['beats nearly all of his range', 0.95, ['Top of range']],
  ['is in the middle of it', 0.5, []],
])('a hand is the top of your range where it %s', (_name, place, labels) => {
  // STANDING puts the hand at 0.95 in both cases, so the label must follow `place` in the figures.
  const chain = chainWith({ mix: BETS, facts: { STANDING: STRONG }, figures: { place, range: partOf(1, 0.5) } });
  expect(buildFiredReads(chain, { mech: null }).map(({ label }) => label)).toEqual(labels);
});

test('a story without a voice for the decision leaves the word to the next', () => {
  const figures = { place: 0.1, range: partOf(1, 0.2), bets: [betOf(0.5, 0)], check: checkOf(0.4, 0.4) };
  // The frequencies stay the same and only the value of the bet moves, from 1 chip at a gap of 9
  // to 10 at a gap of 0.
  const mechAt = (gap: number) => {
    const mix = [
      { label: 'X', freq: 0.8, ev: 10 },
      { label: 'B 36', freq: 0.2, ev: 10 - gap },
    ];
    return outlookOf({ mix, facts: { STANDING: standing('ace_high', null, 0.1) }, figures }).read.mech;
  };
  expect([9, 0].map(mechAt)).toEqual(['white_flag', 'nothing_to_charge']);
});

test('a tag that the paragraph says already still stands for the one after it', () => {
  // Clubs from the deuce to the jack, then the same ranks in hearts: twenty different cards, each
  // of which costs the hand equity.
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
    { mix: BETS, facts, figures: { range: partOf(1, 0.7), bets: [betOf(0.3, 0.6)] } },
    { nextStreet: { startingEquity: 60, cardImpacts: cards } },
  );
  expect([read.mech, chips]).toEqual(['charge_window', []]);
});

test('the records of the worker stay as they are', () => {
  // Object.freeze reaches one level only, hence the recursion. Modules run in strict mode, so a
  // write to anything frozen throws, and that is how this test fails; it has no expectation of its
  // own. The chain must not contain itself, or the recursion wouldn't end.
  const freeze = (value: unknown): void => {
    if (typeof value !== 'object' || value === null) return;
    Object.freeze(value);
    Object.values(value).forEach(freeze);
  };
  const random = createRandom(2);
  for (let count = 0; count < 100; count++) {
    const { chain, context } = writeChain(random);
    freeze(chain);
    // The outlook comes first because buildFiredReads needs to know which story was told.
    const { mech } = buildReadOutlook(chain, context).read;
    buildFiredReads(chain, { cls: classifyReadWord(chain)?.cls, mech });
  }
});
