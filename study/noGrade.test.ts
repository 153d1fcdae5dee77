import { expect, test } from 'vitest';
import type { StreetArtifact, StreetNode } from '../solver/street';
import { asked } from '../testing/asked';
import { readShortHand } from '../testing/shortHand';
import { adviseDecision } from './adviseDecision';
import { answerFromSolve } from './coach/answer';
import { studiedPlays } from './coach/spot/studiedPlays';
import type { DecisionSnapshot } from './decisionSnapshot';
import { BET_SIZES } from './flopProblem';
import { type FlopSpot, flopSpotOf } from './flopSpot';
import { solvedAnalysis } from './handAnalysis';
import { heroDecisions } from './heroDecisions';
import { withKnownFigures } from './noGrade';
import { readDecision } from './readDecision';
import { type StreetLink, studyStreet } from './studyStreet';

type Held = { frequencies: number[]; evs: number[]; comes?: number; betShare?: number; bets?: number };

/** BB bets a third of the pot, and the button, with ace-king, can fold, call or go all-in. */
function studyCall(flop: string, { frequencies, evs, comes = 1, betShare = 0.5, bets = 0.5 }: Held) {
  const hand = readShortHand({ hero: 'BTN', cards: 'AhKh', board: 'Ks7d2c', preflop: 'BTN r2.5, BB c', flop });
  const spot = flopSpotOf(hand) as FlopSpot;
  const reach = (combo: string, share = 1) => ({ combo, reach: share, root_weight: 1 });
  const node: Omit<StreetNode, 'node_index' | 'actor' | 'history' | 'menu' | 'edges'> = {
    board: ['Ks', '7d', '2c'],
    pot: 55,
    stack_oop: 975,
    stack_ip: 975,
    combos: { AKs: [{ combo: 'KhAh', frequencies, action_ev: evs, input_weight: comes }] },
    classes: {},
    aggregate: frequencies,
    range_oop: [reach('7c7h'), reach('QhJh')],
    range_ip: [reach('KhAh', comes), reach('8c8d'), reach('9c9d')],
  };
  const edge = (action: string, child?: number) =>
    ({ action, kind: child ? 'decision' : 'terminal', child_node_index: child }) as const;
  const nodes: StreetNode[] = [
    {
      ...node,
      node_index: 0,
      actor: 'oop',
      history: [],
      menu: ['X', 'B 18'],
      edges: [edge('X'), edge('B 18', 1)],
      aggregate: [1 - bets, bets],
    },
    {
      ...node,
      node_index: 1,
      actor: 'ip',
      history: ['B 18'],
      pot: 73,
      stack_oop: 957,
      menu: ['F', 'C', 'R 60'],
      edges: [edge('F'), edge('C'), edge('R 60')],
      range_oop: [reach('7c7h', betShare), reach('QhJh', betShare)],
    },
  ];
  const artifact = {
    metadata: { exploitability_pct: 0.3, bet_sizes: BET_SIZES },
    viewer: { nodes, positions: { oop: 'BB', ip: 'BTN' } },
  } as StreetArtifact;
  const suitMap = { c: 'c', d: 'd', h: 'h', s: 's' } as const;
  const link: StreetLink = { street: 'flop', solveKey: 'flop', suitMap, match: 'exact', assumptions: [] };
  const [studied] = studyStreet(hand, spot, artifact, link).decisions;
  const decision = heroDecisions(hand).at(-1)!;
  const play = studiedPlays(hand, solvedAnalysis(hand, [studied!])).at(-1)!;
  return {
    coach: answerFromSolve({ solve: artifact, play, isAhead: false }, asked()),
    noGrade: studied!.noGrade,
    best: studied!.row.best,
    read: readDecision(artifact, spot.heroCards, decision, studied!)!,
    advice: adviseDecision(artifact, spot, decision, studied!),
  };
}

const LEARNED = { frequencies: [0, 0.9, 0.1], evs: [0, 40, 38] };
/** The solver has never found out that it should call. */
const NEVER_LEARNED = { frequencies: [0.75, 0.2, 0.05], evs: [0, 60, 60] };
const STRONG = { frequencies: [0, 0, 1], evs: [0, 80, 100] };
/** On average it gives up less than a mistake. */
const LOSING_CALL = { frequencies: [0.3, 0.7, 0], evs: [0, -4.5, -20] };

test.each([
  ['a call that the solver knows', 'BB b1.8, BTN c', LEARNED, null, true, true],
  ['a fold to a bet that it never makes', 'BB b1.8, BTN f', { ...LEARNED, betShare: 0.0002 }, 'rare', false, false],
  ['a fold where it folds too much itself', 'BB b1.8, BTN f', NEVER_LEARNED, 'line', false, false],
  ['a hand that never gets there', 'BB b1.8, BTN c', { ...LEARNED, comes: 0.001 }, 'hand', false, false],
  [
    'such a hand against a bet that is hardly made',
    'BB b1.8, BTN c',
    { ...LEARNED, comes: 0.001, bets: 0.002 },
    'rare',
    false,
    false,
  ],
  ['another hand against that bet', 'BB b1.8, BTN c', { ...LEARNED, bets: 0.002 }, null, true, true],
  ['a call that is a mistake, though the solver often makes it', 'BB b1.8, BTN c', LOSING_CALL, 'line', false, false],
  ['a call that waits with a strong hand', 'BB b1.8, BTN c', STRONG, 'waiting', true, true],
  ['the fold of that hand', 'BB b1.8, BTN f', STRONG, null, true, true],
  ['a raise like none of its own', 'BB b1.8, BTN r40, BB f', LEARNED, 'play', true, true],
])('%s', (_name, flop, held, noGrade, hasFigures, hasAnswer) => {
  const { read, advice, ...studied } = studyCall(flop, held);
  expect(studied.noGrade).toBe(noGrade);
  expect(read.solver !== null).toBe(hasFigures);
  expect([advice.answer.answered, advice.solver !== null]).toEqual([hasAnswer, hasAnswer]);
  // Where the solve has none, heading and coach have the same.
  if (!hasAnswer) expect(studied.coach).toContain(`**${advice.headline}.**`);
});

test.each([
  ['what it often does is its own play', [0, 0.3, 0.7], 'call'],
  ['what it seldom does is not, though it costs nothing', [0, 0.1, 0.9], 'raise 6bb'],
])('beside a call, the solver: %s', (_name, frequencies, best) => {
  expect(studyCall('BB b1.8, BTN c', { frequencies, evs: [0, 40, 40] }).best).toBe(best);
});

test('analyses of earlier days keep no figures that their solve can’t know, and all others', () => {
  const stored = (streetComment: string, more: DecisionSnapshot = {}): DecisionSnapshot => ({
    ungraded: true,
    solverRef: { version: 'v3' },
    solver: { pot: 10 },
    streetComment,
    ...more,
  });
  const drilled = 'The drill played this for you, to bring you to the decision that you practise. So it is not graded.';
  const read = withKnownFigures([
    stored('The solver knows too little of this line to grade the decision.'),
    stored(drilled),
    stored('With top pair you called.', { ungraded: undefined }),
    stored('Another pipeline', { solverRef: { version: 'v2' } }),
    stored('Against another price', { noGrade: 'price' }),
  ]);
  expect(read.map(({ noGrade, solver }) => [noGrade, solver?.pot])).toEqual([
    ['line', undefined],
    ['drill', 10],
    [undefined, 10],
    [undefined, 10],
    ['price', undefined],
  ]);
});
