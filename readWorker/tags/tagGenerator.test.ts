/*
 * Checks which tags are told of a poker decision, and that each goes quiet once the figures no
 * longer bear it out. One node of a small solve is read a single time when the module loads, and
 * the block and context made from it are shared by the tests. Most tests hand a few changed
 * figures to a helper, which lays them over that block, judges the hand and generates the tags.
 * The others call the sizing, the exact tags or the reading of a whole solve directly. The shared
 * values are only spread into new objects, so the tests don't depend on their order.
 */
import { expect, test } from 'vitest';
import { graphArtifactOf } from '../../interface/solves/solveGraph';
import { handArchetypeOf } from '../../study/archetype';
import { solversPlay } from '../../study/bestPlay';
import { boardSummaryOf } from '../../study/boardSummary';
import { smallSolve } from '../../testing/smallSolve';
import { buildSolveForest } from '../nodes/solveForest';
import { buildNodeRead } from '../ranges/nodeRead';
import { handFigures } from '../record/handFigures';
import { heroEquityAt } from '../record/heroEquity';
import { type HandTruths, handTruths } from '../truths/handTruths';
import { isOnlyPlay, readTags, tagsInSolve } from './decisionTags';
import { exactTags } from './exactTags';
import { type SnapshotContext, snapshotContextOf } from './snapshotContext';
import { actionSizing, buildTagBlock, type TagAction, type TagBlock } from './tagBlock';
import { generateTags } from './tagGenerator';

/**
 * Each of these constants needs the ones before it. A missing node or combo makes the whole module
 * fail on loading, not one test.
 */
const street = graphArtifactOf(smallSolve(), 'flop');
const forest = buildSolveForest({ artifacts: { street } }, street)!;
const node = forest.nodeAt('0-1')!;
const read = buildNodeRead(forest, node)!;
const hero = node.byCombo.get('KhQh')!;
const equity = heroEquityAt(node, hero);
const figures = handFigures(forest, node, hero, equity);
/**
 * The hand has to be passed here: without it the block has no combo strategy, hand features or
 * blocker impact, and the helper below would spread nothing in their place.
 */
const BLOCK = buildTagBlock(read, node, { hero, equity });
const CONTEXT = snapshotContextOf(read, 'KhQh');

const RIVER = { street: 'RIVER' } as const;

/**
 * Takes percent and keeps both forms, so 60 gives a `freq` of 0.6. The pot is 100 chips, which
 * makes the number in a code its percentage as well: "B 160" is 1.6 pots, a massive overbet.
 */
const action = (name: string, frequency: number): TagAction => ({
  action: name,
  freq: frequency / 100,
  frequency,
  ev: null,
  sizing: actionSizing(name, 100),
});

/**
 * What a case changes. Whatever it leaves out falls back to the defaults of `tagsOf`, not to
 * another case.
 */
type Decision = {
  range?: TagAction;
  /**
   * Most played first: the helper passes them on as they stand, whereas `buildTagBlock` sorts its
   * own. They needn't add up to 100.
   */
  hand?: TagAction[];
  cards?: string;
  board?: string;
  /**
   * Laid over the truths worked out for KhQh at the solved node.
   */
  truths?: Partial<HandTruths>;
  valueBlockedPct?: number;
  bluffsUnblockedPct?: number;
  /** Against his range, in percent. */
  equityVsRange?: number;
  isOnlyPlay?: boolean;
  context?: Partial<SnapshotContext>;
};

/**
 * The way back from the words of a tag action to solver codes. Names with a digit, such as "B 33",
 * are codes already and skip this table.
 */
const CODES: Record<string, string> = { Check: 'X', Call: 'C', Fold: 'F', 'All-in': 'A' };

function tagsOf({
  range = action('Call', 61.4),
  hand = [action('Call', 60), action('Fold', 40)],
  cards = 'KhQh',
  board = 'Th7d2h',
  truths = {},
  valueBlockedPct = 0,
  bluffsUnblockedPct = 70,
  equityVsRange = 35,
  isOnlyPlay = true,
  context,
}: Decision) {
  // Two characters a card: "Th7d2h" becomes Th, 7d and 2h.
  const cardsOnBoard = board.match(/../g)!;
  const archetype = handArchetypeOf(cards, cardsOnBoard);
  // Ranges, range advantage and `hasFewerNuts` stay those of the solved node, even where a case
  // brings its own board or cards.
  const block: TagBlock = {
    ...BLOCK,
    board: cardsOnBoard,
    boardAnalysis: boardSummaryOf(cardsOnBoard),
    optimalStrategy: { recommendedAction: range, actionFrequencies: [range] },
    comboStrategy: { ...BLOCK.comboStrategy!, heroHand: cards, topActions: hand },
    handFeatures: { ...BLOCK.handFeatures!, ...archetype, archetype, equityVsRange },
    blockerImpact: { ...BLOCK.blockerImpact!, valueBlockedPct, bluffsUnblockedPct },
  };
  // All values are 0, so with both a call and a fold in the mix a call gains 0: it counts as paid,
  // close and thin alike, unless the case says otherwise.
  const mix = hand.map(({ action: name, freq }) => ({ label: /\d/.test(name) ? name : CODES[name]!, freq, ev: 0 }));
  // True just where the mix holds a fold. A lone "Call" therefore passes false.
  const played = solversPlay(
    mix,
    mix.some(({ label }) => label === 'F'),
  );
  // The figures belong to KhQh whatever cards the case names, so a case whose tag rests on equity
  // or on who is ahead must set those truths itself. They come last in order to win.
  const judged = { played, truths: { ...handTruths(figures, mix, played), ...truths }, isOnlyPlay };
  return generateTags(block, { ...CONTEXT, ...context }, judged);
}

// The tags named must be among those told, and others may be there too. Several cases sit at a
// bound: 10.9 over a pot of 5.5 is 1.98 and shallow, 11 over 5.5 is exactly 2 and medium.
test.each<[name: string, decision: Decision, tags: string[]]>([
  [
    'a hand that folds where its range calls',
    { hand: [action('Fold', 80), action('Call', 20)] },
    ['[ACTION:FOLD:80%]'],
  ],
  [
    'a hand that bets more than its range',
    {
      range: action('B 33', 70),
      hand: [action('B 160', 90), action('Check', 10)],
      cards: 'TsTd',
      truths: { isPaid: true, equity: 0.95 },
    },
    ['[BETSIZE:MASSIVE-OVERBET:160%]', '[ACTION:BET:VALUE_POLARIZE]'],
  ],
  [
    'a river has nothing to protect',
    { hand: [action('B 33', 90)], truths: { isAhead: true }, context: RIVER },
    ['[ACTION:BET:STANDARD]'],
  ],
  [
    'a hand that beats half of its range is not at the bottom',
    { hand: [action('Check', 90)], truths: { place: 0.5 } },
    ['[REASONING:HAND:STRENGTH:RANGE_MID]'],
  ],
  [
    'the king blocks the flush below an ace on the board',
    { cards: 'KhQd', board: 'Ah7h2c' },
    ['[BLOCKER:NUT_FLUSH:Kh:BLOCKING]'],
  ],
  [
    'the higher of two cards that a straight needs',
    { cards: '7h6d', board: '9c8d5s' },
    ['[BLOCKER:NUT_STRAIGHT:7:BLOCKING]'],
  ],
  ['nobody has a flush with two hearts on a river', { cards: 'AhQd', board: 'Kh7h2cJs3d' }, []],
  ['three hearts and none in hand', { cards: 'KsQd', board: 'Ah7h2h' }, ['[UNBLOCKER:NUT_FLUSHDRAWS_HEARTS]']],
  ['stacks just below two pots', { context: { effectiveStackBB: 10.9, potBB: 5.5 } }, ['[SPR:SHALLOW:<2]']],
  ['stacks of two pots', { context: { effectiveStackBB: 11, potBB: 5.5 } }, ['[SPR:MEDIUM:2.0]']],
  ['a price for a hand that folds', { hand: [action('Fold', 90), action('Call', 10)] }, ['[POTODDS:EXCELLENT]']],
  ['trips', { cards: 'TsTd', truths: { equity: 0.9 } }, ['[HAND:TYPE:VALUE_PREMIUM]']],
  ['a top pair, however good', { cards: 'KhTs', truths: { equity: 0.85 } }, ['[HAND:TYPE:VALUE_MARGINAL]']],
  ['a flush draw with a pair', { cards: '7h6h', truths: { equity: 0.5 } }, ['[HAND:TYPE:DRAW_WEAK]']],
  ['flush and straight to come', { cards: '9h8h' }, ['[HAND:TYPE:DRAW_STRONG]']],
  ['a middle pair', { cards: '7c6c', truths: { equity: 0.55 } }, ['[HAND:TYPE:VALUE_WEAK]']],
  [
    'a backdoor draw counts as one of two',
    { cards: 'JhTh', board: 'Tc8s7h' },
    ['[HAND:FEATURES:MULTI_DRAW]', '[HAND:FEATURES:REDRAW_POTENTIAL]'],
  ],
])('%s', (_name, decision, tags) => {
  const written = tagsOf(decision);
  expect(written).toEqual(expect.arrayContaining(tags));
  // An empty list is contained in any result, so the check above would pass whatever is told. Such
  // a case asks instead that no nut flush blocker is named.
  if (tags.length === 0) expect(written.filter(tag => tag.startsWith('[BLOCKER:NUT_FLUSH'))).toEqual([]);
});

/**
 * A pair of sevens below the ten on the default board. The denied cases each change one thing: the
 * street, the size, the pair, or whether worse hands pay.
 */
const SECOND_PAIR = {
  cards: '7c6c',
  hand: [action('B 66', 90)],
  equityVsRange: 60,
  truths: { isPaid: true, isAhead: true },
};
const TRIPS = { cards: 'TsTd' };
const ACE_OF_HEARTS = { cards: 'AhQc', board: 'Kh7h2h' };

// Each tag has a decision that earns it and near misses that don't, such as 31 percent of value
// blocked against 30. An empty object is the default decision.
test.each<[tag: string, holds: Decision, denied: Decision[]]>([
  ['[HAND:TYPE:VALUE_PREMIUM]', { ...TRIPS, truths: { equity: 0.5 } }, [{ ...TRIPS, truths: { equity: 0.4 } }]],
  ['[HAND:FEATURES:BLOCKER_RELEVANT]', { valueBlockedPct: 25 }, [{}]],
  ['[HAND:FEATURES:BLOCKER_RELEVANT]', { bluffsUnblockedPct: 81 }, [{}]],
  ['[REASONING:HAND:STRATEGY:EXPLOIT_BLOCKERS]', { valueBlockedPct: 31 }, [{ valueBlockedPct: 30 }]],
  [
    '[UNBLOCKER:BLUFFS:]',
    { bluffsUnblockedPct: 100 },
    [
      { bluffsUnblockedPct: 100, equityVsRange: 55 },
      { bluffsUnblockedPct: 100, range: action('B 66', 70) },
    ],
  ],
  [
    '[BLOCKER:NUT_FLUSH:Ah:BLOCKING]',
    { ...ACE_OF_HEARTS, range: action('B 75', 70), equityVsRange: 45 },
    [
      { ...ACE_OF_HEARTS, range: action('B 66', 70), equityVsRange: 45 },
      { ...ACE_OF_HEARTS, range: action('B 66', 70), equityVsRange: 75 },
      { ...ACE_OF_HEARTS, range: action('Check', 70) },
    ],
  ],
  [
    '[REASONING:HAND:STRATEGY:PURE_ACTION]',
    { hand: [action('Check', 100)] },
    [
      { hand: [action('Check', 95), action('B 33', 5)] },
      { hand: [action('B 33', 60), action('B 66', 40)] },
      { hand: [action('Check', 100)], isOnlyPlay: false },
    ],
  ],
  [
    '[REASONING:HAND:STRATEGY:MANDATORY_BET]',
    { hand: [action('B 33', 50), action('B 66', 45), action('Check', 5)] },
    [{ hand: [action('B 33', 95), action('Check', 5)], isOnlyPlay: false }],
  ],
  [
    '[HAND:TYPE:AIR]',
    { cards: 'Qd5c', board: 'KsKd7h', truths: { equity: 0.2 } },
    [{ cards: 'AdQc', board: 'KsKd7h', truths: { equity: 0.48 } }],
  ],
  [
    '[ACTION:BET:VALUE_PROTECT]',
    SECOND_PAIR,
    [
      { ...SECOND_PAIR, context: RIVER },
      { ...SECOND_PAIR, hand: [action('B 33', 90)] },
      { ...SECOND_PAIR, cards: 'KhTs' },
      { ...SECOND_PAIR, truths: { isPaid: false, isAhead: true } },
    ],
  ],
  [
    '[ACTION:BET:STANDARD]',
    { hand: [action('B 66', 90)], context: RIVER },
    [{ hand: [action('B 150', 90)], context: RIVER }],
  ],
  [
    '[STRAT:GOAL:REALIZE_EQUITY]',
    { truths: { isAhead: false } },
    [{ cards: 'Kh9h', board: 'Ah8c3s', truths: { isAhead: false } }, { truths: { isAhead: true } }],
  ],
  [
    '[MIX:CHECK_BET:DECEPTIVE_LINE]',
    { hand: [action('Check', 60), action('B 33', 40)] },
    [{ hand: [action('Check', 85), action('B 33', 15)] }],
  ],
])('%s is said only where the figures agree', (tag, holds, denied) => {
  expect(tagsOf(holds)).toContain(tag);
  // A misspelt tag would pass here unnoticed, which is why the line above has to find it first.
  for (const decision of denied) expect(tagsOf(decision)).not.toContain(tag);
});

test.each([
  ['a check costs more than an inaccuracy', 'AdJc', 3, true],
  ['a check costs next to nothing', 'AdJc', 1, false],
  ['a set can wait', 'KdKc', 30, false],
])('a bet is the only play: %s', (_name, combo, gap, isOnly) => {
  // Index 0 is the check and index 1 the bet, the same order as in `evs` below.
  const menu = ['X', 'B 33'].map(label => ({ label, letter: label[0]!, chips: 0 }));
  const at = { board: ['Kh', '7d', '2s'], pot: 100, menu };
  // The gap goes in twice, within the values and as the play's own lead, and the two must agree.
  // In a pot of 100, 3 chips settle it for AdJc and 1 doesn't, while a set of kings may check even
  // at 30.
  expect(isOnlyPlay(at, { combo, evs: [120, 120 + gap] }, { code: 'B 33', gap })).toBe(isOnly);
});

test.each([
  ['two ranks two apart', 'Kd7s5c', ['WET']],
  ['two of a suit', 'Kd8d3c', ['SEMI_WET']],
  ['neither', 'Kd8s3c', ['DRY']],
  ['a river, on which nothing is left to draw to', 'Kd7s5c2s2d', []],
])('how wet a board is: %s', (_name, board, told) => {
  // Five cards are ten characters. The street is told by the context and not by the board, so a
  // river board needs both.
  const tags = tagsOf({ board, context: board.length === 10 ? RIVER : {} });
  expect(tags.filter(tag => tag.startsWith('[BOARD:WETNESS:'))).toEqual(told.map(one => `[BOARD:WETNESS:${one}]`));
});

// All but the first sit exactly on a bound. A category holds what is strictly below its bound, so
// 50 into 100 is 0.5, no longer small but medium.
test.each([
  [33, 'small'],
  [50, 'medium'],
  [75, 'large'],
  [100, 'overbet'],
  [150, 'massive-overbet'],
])('a bet of %s into 100 is %s', (chips, category) => {
  expect(actionSizing(`B ${chips}`, 100)).toMatchObject({ category });
});

test('a hand that folds is not committed', () => {
  // Both runs have the same top pair and a stack of about 1.45 pots. Only the play differs, so
  // depth and equity alone can't earn the tag.
  const committed = (play: string) =>
    tagsOf({
      hand: [action(play, 90)],
      cards: 'KhTs',
      truths: { equity: 0.7 },
      context: { effectiveStackBB: 8, potBB: 5.5 },
    }).includes('[SPR:STRATEGY:COMMITTED]');
  expect([committed('Call'), committed('Fold')]).toEqual([true, false]);
});

test('the block speaks in codes and fractions', () => {
  expect(BLOCK.optimalStrategy.recommendedAction).toMatchObject({ action: 'Fold', freq: 0.5, frequency: 50 });
  // 250 chips are 25 big blinds, so a big blind is ten chips here.
  expect(actionSizing('A 250', 100)).toEqual({
    potFraction: 2.5,
    percentage: 250,
    amountBB: 25,
    category: 'massive-overbet',
  });
  expect(actionSizing('A', 100)).toBeNull();
  expect(CONTEXT.potOdds).toMatchObject({ potOddsRatio: '4.1:1', potOddsCategory: 'EXCELLENT', betAmountBB: 1.8 });
});

test.each([
  [0.62, '[EXACT:MDF:OVER:0.50:0.62]'],
  [0.55, '[EXACT:MDF:AT:0.50:0.55]'],
  [0.38, '[EXACT:MDF:UNDER:0.50:0.38]'],
])('a range that defends %s where half is enough', (continueShare, tag) => {
  // The whole list is compared, so without a hand nothing else may be told. A share of 0.55 still
  // counts as meeting 0.50.
  expect(exactTags({ ...read, price: { ...read.price!, mdf: 0.5, continueShare } }, node, null)).toEqual([tag]);
});

test('a range that checks its best hands is a trap, and not told of twice', () => {
  // `bets` is how often the tier bets, and the rest of it checks.
  const tier = (name: 'strong' | 'pair', bets: number) => ({
    tier: name,
    share: 0.5,
    mix: [
      { label: 'X', freq: 1 - bets },
      { label: 'B 33', freq: bets },
    ],
  });
  const tagsFor = (checkShare: number) => {
    // The strong tier bets 0.1 and so checks 0.9, the pair tier bets 0.7. The overall mix is the
    // same in both runs, and only `checkShare` decides which of the two tags is told.
    const [mix, tierPolicy] = [tier('pair', 0.4).mix, [tier('strong', 0.1), tier('pair', 0.7)]];
    const policy = { mix: mix.map(one => ({ ...one, ev: null, combos: 1 })), checkShare };
    return exactTags({ ...read, price: null, policy, tierPolicy }, node, null).filter(tag => tag.includes('TRAP'));
  };
  expect([tagsFor(0.6), tagsFor(0.3)]).toEqual([['[EXACT:TRAP_CHECK:0.90]'], ['[EXACT:TRAPS_TOP:0.10:0.70]']]);
});

// 12 against 10 is 1.2 times as much and not yet an advantage, 12.1 is. The second tag is told at
// 15.1, just above one and a half times. Where he has more of the best hands, neither is.
test.each([
  [12, 10, false, []],
  [12.1, 10, false, ['[RANGE:REASON:NUT_ADVANTAGE]']],
  [15.1, 10, false, ['[RANGE:REASON:NUT_ADVANTAGE]', '[STRAT:CONCEPT:LEVERAGE_NUTS]']],
  [15.1, 10, true, []],
  [0, 0, false, []],
])(
  'trips and better in percent of the own range %s, of his %s, and he has more of the best: %s',
  (own, his, hasFewerNuts, told) => {
    const rangeOf = (percentOfRange: number) => ({
      totalCombos: 1,
      categories: [
        { ...BLOCK.heroRange.categories[0]!, archetype: handArchetypeOf('TsTd', BLOCK.board), percentOfRange },
      ],
    });
    // Held fixed, so that the cases differ only in the two shares and in who has more of the best
    // hands.
    const rangeAdvantage = { ...BLOCK.rangeAdvantage!, equityDelta: 11, valueDelta: 0 };
    const block = { ...BLOCK, rangeAdvantage, hasFewerNuts, heroRange: rangeOf(own), villainRange: rangeOf(his) };
    expect(generateTags(block, CONTEXT, null).filter(tag => tag.includes('NUT'))).toEqual(told);
  },
);

test('a solve alone is enough for the tags of a hand', () => {
  // The solve numbers its nodes by index, the forest by id, so the index is looked up through the
  // id of the shared node.
  const nodeIndex = smallSolve().viewer.nodes.find(
    ({ node_index }) => forest.idFor('flop', node_index) === '0-1',
  )!.node_index;
  const { tags } = readTags(read, node, 'KhQh', { hero, equity, figures });
  expect(tags).toContain('[HAND:TYPE:DRAW_WEAK]');
  expect(tagsInSolve(smallSolve(), nodeIndex, 'KhQh')).toEqual(tags);
  // An index that no node has gives an empty list and doesn't throw.
  expect(tagsInSolve(smallSolve(), 99, 'KhQh')).toEqual([]);
});
