import { expect, test } from 'vitest';
import type { InsightFinding } from '../../insights/findings/finding';
import type { PlayerArchetype } from '../../insights/opponents/archetype';
import statRules from '../../insights/opponents/data/statThresholds.json';
import { type Hint, hintOf } from '../../insights/opponents/hints';
import type { SolveViewerNode } from '../../poker/solverNode';
import { readShortHand, type ShortHand } from '../../testing/shortHand';
import { smallSolve } from '../../testing/smallSolve';
import { type FlopSpot, flopSpotOf, isRefusal } from '../flopSpot';
import { heroDecisions } from '../heroDecisions';
import { exploitAdjustments } from './exploitAdjustments';
import { opponentFacts } from './opponentFacts';

const HAND: ShortHand = {
  hero: 'BTN',
  cards: 'AhQh',
  board: 'Ks7d2c5s9s',
  preflop: 'BTN r2.5, BB c',
  flop: 'BB x, BTN b1.8, BB c',
  turn: 'BB x, BTN b6, BB c',
  river: 'BB b10, BTN f',
};

function factsOf(hand: Partial<ShortHand>, hints: Hint[] = [], archetype: PlayerArchetype | null = null) {
  const record = readShortHand({ ...HAND, ...hand });
  const spot = flopSpotOf(record);
  if (isRefusal(spot)) throw new Error(spot.reason);
  return heroDecisions(record).map(decision => opponentFacts(record, spot, decision, { archetype, hints }));
}

test.each<[Partial<ShortHand>, string[]]>([
  [
    {},
    [
      'SCENARIO:RFI ACTION:OPEN POSITION:LP STACK:DEEP GAME:CASH HAND:SUITED_ACE RANGE_SHAPE:LINEAR VPIP:WIDE DENSITY:PAIR_HEAVY MIX:PURE',
    ],
  ],
  [
    {
      hero: 'BB',
      cards: '7h7d',
      stacks: { BTN: 40 },
      preflop: 'BTN r2.5, BB r11, BTN r24, BB c',
      turn: undefined,
      river: undefined,
    },
    [
      'SCENARIO:3BET_VS_OPEN ACTION:THREE_BET POSITION:BLINDS VS:LP_OPEN OPENER:BTN STACK:SHORT GAME:CASH HAND:POCKET_PAIR RANGE_SHAPE:POLAR VPIP:WIDE DENSITY:PAIR_HEAVY MIX:PURE',
      'SCENARIO:FLAT_VS_4BET ACTION:CALL POSITION:BLINDS VS:LP_4BET OPENER:BTN STACK:SHORT GAME:CASH HAND:POCKET_PAIR',
    ],
  ],
])('the tags of decisions before the flop', (hand, expected) => {
  const tags = factsOf(hand).flatMap(({ solverTags }) => (solverTags ? [solverTags] : []));
  expect(tags.map(list => list.map(tag => tag.slice('[PREFLOP:'.length, -1)).join(' '))).toEqual(expected);
});

test('the pool is told by this line, this board and the size that was bet', () => {
  const [, flop, turn, river] = factsOf({}).map(({ populationData }) => populationData);
  expect(flop!.pressure).toMatchObject({ action: 'c-bet ⅓ pot', line: 'b' });
  const [, potSized] = factsOf({ flop: 'BB x, BTN b5.5, BB c', turn: undefined, river: undefined });
  const { pressure: larger } = potSized!.populationData!;
  expect(larger!.action).toBe('c-bet pot');
  expect(larger!.onThisBoard[0]!.foldPct).toBeGreaterThan(flop!.pressure!.onThisBoard[0]!.foldPct);
  expect(flop!.pressure!.onThisBoard.map(({ cut }) => cut)).toEqual(['an ace- or king-high flop', 'a rainbow flop']);
  expect(flop!.pressure!.sizing.find(({ hero }) => hero)!.label).toBe('⅓ pot');
  expect(flop!.pressure!.runoutOutlook).toHaveLength(5);
  expect(turn!.pressure).toMatchObject({ line: 'b>b' });
  expect(turn!.pressure!.onThisBoard[0]!.cut).toBe('a blank');
  expect(turn!.pressure!.sizing.find(({ hero }) => hero)!.label).toBe('¾ pot');
  expect(river!.pressure).toMatchObject({ line: 'b>b>r', runoutOutlook: [] });
  expect(river!.pressure!.sizing.some(({ hero }) => hero)).toBe(false);
  for (const { foldPct } of [...flop!.pressure!.sizing, ...flop!.pressure!.onThisBoard]) {
    expect(foldPct).toBeGreaterThan(1);
    expect(Number.isInteger(foldPct)).toBe(true);
  }
});

test('that the pool folds too much is no news about a calling station', () => {
  const stances = (archetype: PlayerArchetype) =>
    factsOf({}, [], archetype).flatMap(({ populationData }) => populationData?.pressure?.stance ?? []);
  expect(stances('Nit')).toContain('overfolds');
  expect(stances('Calling Station')).not.toContain('overfolds');
});

test('who has checked and faces a bet hears of the check-raise, who has no such line hears nothing', () => {
  const defending = { hero: 'BB', cards: '7h7c', flop: 'BB x, BTN b2, BB c', turn: undefined, river: undefined };
  const [, lead, answer] = factsOf(defending);
  expect(lead!.populationData!.pressure!.line).toBe('b');
  expect(lead!.populationData).not.toHaveProperty('checkRaise');
  expect(answer!.populationData!.checkRaise!.stance).toBe(answer!.populationData!.pressure!.stance);
  const raisedTwice = factsOf({ flop: 'BB x, BTN b1.8, BB r6, BTN c', turn: undefined, river: undefined });
  expect(raisedTwice.at(-1)).toEqual({});
});

const RULES = statRules.map(({ villain, at, advises = [] }) => ({ text: villain, at, advises }) as Hint);
const ruleOf = (start: string) => RULES.find(({ text }) => text.startsWith(start))!;
/** What is told of a habit in one spot, or in a line that ends with it. */
const habit = (family: string, spotTypeId: number, line = spotTypeId) =>
  ({ text: family, ...hintOf({ key: `${family}-${line}`, family, target: { spotTypeId } } as InsightFinding) }) as Hint;

const DEFENDED: Partial<ShortHand> = {
  hero: 'BB',
  cards: 'AsKs',
  flop: 'BB x, BTN b2, BB c',
  turn: 'BB x, BTN b6, BB c',
  river: 'BB x, BTN x',
};
const RAISED: Partial<ShortHand> = { flop: 'BB x, BTN b1.8, BB r6, BTN c', turn: undefined, river: undefined };

/** The decisions at which a sentence is told. One about a bet that is faced has a "?". */
test.each<[Hint, Partial<ShortHand>, string]>([
  [ruleOf('Passive preflop fish'), {}, ''],
  [ruleOf('Gives up blinds easily'), {}, 'preflop'],
  [
    ruleOf('Gives up blinds easily'),
    { hero: 'UTG', preflop: 'UTG r2.5, BB c', flop: 'BB x, UTG x', turn: undefined },
    '',
  ],
  [ruleOf('Gives up blinds easily'), { cards: '7h2d' }, ''], // no chart opens it
  [ruleOf('Enters far too many'), DEFENDED, 'preflop?'],
  [ruleOf('Folds to 3-bets far too often'), DEFENDED, 'preflop?'],
  [ruleOf('Opens wide from late position but folds'), DEFENDED, ''], // says "in position"
  [ruleOf('Rarely folds to c-bets'), {}, 'flop'],
  [ruleOf('Rarely folds to c-bets'), { flop: 'BB x, BTN x' }, 'flop'],
  [ruleOf('Rarely folds to c-bets'), DEFENDED, ''],
  [ruleOf('C-bets everything'), DEFENDED, 'flop?'],
  [ruleOf('Aggressive but gives up'), DEFENDED, 'flop? turn?'],
  [ruleOf('Calls too wide'), {}, 'flop turn'],
  [ruleOf('Calls too wide'), DEFENDED, 'flop turn river'],
  [ruleOf('Passive — mostly'), {}, 'flop turn river?'],
  [habit('callstation', 24), {}, 'flop'],
  [habit('callstation', 24), RAISED, 'flop'],
  [habit('overfold', 26), DEFENDED, 'flop?'],
  [habit('overfold', 23), {}, ''], // against several
  [habit('hyperaggro', 20), DEFENDED, 'flop?'],
  [habit('passive', 50), DEFENDED, ''],
  [habit('passive', 50), { ...DEFENDED, turn: 'BB x, BTN x' }, 'river'],
  [{ ...habit('villain_line_float', 66), at: ['9:3>28:2>24:3'] }, {}, 'turn'],
])('$0.text', (hint, hand, expected) => {
  const record = readShortHand({ ...HAND, ...hand });
  const told = factsOf(hand, [hint]).flatMap(({ villainContext }, place) => {
    const { street, input } = heroDecisions(record)[place]!;
    return villainContext ? `${street}${input.potOdds.isFacingBet ? '?' : ''}` : [];
  });
  expect(told.join(' ')).toBe(expected);
});

test('the best hint is the advice, and none asks for what the solver clearly leaves', () => {
  const hints = ['Calls too wide', 'Passive', 'Goes to showdown very often'].map(ruleOf);
  const record = readShortHand(HAND);
  const told = (check: number) => {
    const actions = [
      { actionId: 'X', frequency: check },
      { actionId: 'B 180', frequency: 1 - check },
    ];
    const spot = flopSpotOf(record) as FlopSpot;
    return opponentFacts(record, spot, heroDecisions(record)[1]!, { archetype: null, hints }, actions).villainContext;
  };
  const [wide, passive, station] = hints.map(({ text }) => text);
  expect(told(0.5)).toEqual({ exploitAdvice: wide, adjustments: `${passive} ${station}` });
  expect(told(0.95)).toEqual({ exploitAdvice: passive, adjustments: station });
  expect(factsOf({}).at(-1)).not.toHaveProperty('villainContext');
});

/** At a pot of 55 chips, where half of the range folds to a bet. The last figure says how often the whole range makes it. */
test.each<[string, number[], string[], number?, string?]>([
  ['a bluff that nearly pays is made against who folds more', [4, 2], ['Nit: Bet 1.8bb. He folds 63%']],
  ['a bluff that just pays is left out against who folds less', [2, 4], ['Calling Station: Check. He folds 38%']],
  ['a set bets on against who folds less', [50.9, 51], [], 0.5, '7c7s'],
  ['a bet that the solver never makes is no advice', [4, 2], [], 0.001],
  ['what is clear stays clear', [0, 60], []],
  ['a difference that the solve cannot tell is none', [15, 2], []],
])('%s', (_name, [check, bet], expected, betShare = 0.5, held = 'KhQh') => {
  const { nodes } = smallSolve().viewer;
  const node: SolveViewerNode = { ...nodes[0]!, aggregate: [1 - betShare, betShare] };
  const combo = {
    combo: held,
    frequencies: check! > bet! ? [0.9, 0.1] : [0.1, 0.9],
    input_weight: 1,
    action_ev: [check!, bet!],
  };
  const told = exploitAdjustments({ nodes }, node, combo, 0.5);
  expect(told.map(({ versus, adjustment }) => `${versus}: ${adjustment}`.split(' to ')[0])).toEqual(expected);
});

test('where somebody has bet, his folds to a raise are no reason to make one', () => {
  const { nodes } = smallSolve().viewer;
  const combo = { combo: 'KhQh', frequencies: [0.9, 0.1], input_weight: 1, action_ev: [4, 2] };
  const told = (first: string) => {
    const node: SolveViewerNode = { ...nodes[0]!, menu: [first, nodes[0]!.menu[1]!], aggregate: [0.5, 0.5] };
    return exploitAdjustments({ nodes }, node, combo, 0.5).length;
  };
  expect([told(nodes[0]!.menu[0]!), told('F')]).toEqual([1, 0]);
});
