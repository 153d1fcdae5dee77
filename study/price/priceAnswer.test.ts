import { expect, test } from 'vitest';
import type { SolveSide } from '../../poker/solverNode';
import type { StreetArtifact, StreetNode } from '../../solver/street';
import { reverseSuits } from '../../solver/suits';
import { asked } from '../../testing/asked';
import { readShortHand } from '../../testing/shortHand';
import { adviseDecision } from '../adviseDecision';
import { answerFromSolve } from '../coach/answer';
import { studiedPlays } from '../coach/spot/studiedPlays';
import { BET_SIZES, flopProblemOf } from '../flopProblem';
import { type FlopSpot, flopSpotOf } from '../flopSpot';
import { solvedAnalysis } from '../handAnalysis';
import { type HeroDecision, heroDecisions, type SnapshotInput } from '../heroDecisions';
import { comboInSuits } from '../nodeSuits';
import { readDecision } from '../readDecision';
import { studyStreet } from '../studyStreet';
import { makesDearBets, potOddsOf } from './potOdds';
import { answerByPrice, gradeByPrice } from './priceAnswer';

/** BB leads for 97.5bb into 5.5bb, which the solver never does. */
test.each([
  ['9s9d', 'Call with 9s9d', 'mistake'],
  ['KsKd', 'Rather fold KsKd', undefined],
  ['8s8d', 'Rather fold 8s8d', undefined],
  ['4s3s', 'Fold 4s3s', 'correct'],
])('an all-in that nobody should make, folded to with %s', (cards, headline, label) => {
  const flop = 'BB b97.5, UTG f';
  const hand = readShortHand({ hero: 'UTG', cards, board: '9c5c2h', preflop: 'UTG r2.5, BB c', flop });
  const spot = flopSpotOf(hand) as FlopSpot;
  const { problem, suitMap } = flopProblemOf(spot);
  const rangeOf = (side: SolveSide, reach: number) =>
    problem.ranges[side].map(([combo, weight]) => ({ combo, reach: reach * weight, root_weight: weight }));
  const combo = comboInSuits(cards, reverseSuits(suitMap));
  const node = { board: problem.board, classes: {}, stack_ip: 975, range_ip: rangeOf('ip', 1) };
  const own = { combo, frequencies: [1, 0], action_ev: [0, -300], input_weight: 1 };
  const nodes: StreetNode[] = [
    {
      ...node,
      node_index: 0,
      actor: 'oop',
      history: [],
      menu: ['X', 'A 975'],
      edges: [
        { action: 'X', kind: 'terminal' },
        { action: 'A 975', kind: 'decision', child_node_index: 1 },
      ],
      combos: {},
      aggregate: [1, 0],
      pot: 55,
      stack_oop: 975,
      range_oop: rangeOf('oop', 1),
    },
    {
      ...node,
      node_index: 1,
      actor: 'ip',
      history: ['A 975'],
      menu: ['F', 'C'],
      edges: [
        { action: 'F', kind: 'terminal' },
        { action: 'C', kind: 'terminal' },
      ],
      combos: { own: [own] },
      aggregate: [1, 0],
      pot: 1030,
      stack_oop: 0,
      range_oop: rangeOf('oop', 0),
    },
  ];
  const artifact = {
    metadata: { exploitability_pct: 0.3, bet_sizes: BET_SIZES },
    viewer: { nodes, positions: { oop: 'BB', ip: 'UTG' } },
  } as StreetArtifact;
  const link = { street: 'flop', solveKey: 'flop', suitMap, match: 'exact', assumptions: [] } as const;
  const [studied] = studyStreet(hand, spot, artifact, { ...link, assumptions: [] }).decisions;
  const decision = heroDecisions(hand).at(-1)!;

  const advice = adviseDecision(artifact, spot, decision, studied!);
  expect([advice.headline, advice.solver, studied!.grade?.label]).toEqual([headline, null, label]);
  expect(readDecision(artifact, spot.heroCards, decision, studied!)!.comment).toContain(advice.comment);
  const answer = answerFromSolve(
    { solve: artifact, play: studiedPlays(hand, solvedAnalysis(hand, [studied!])).at(-1)!, isAhead: false },
    asked(),
  );
  expect(answer).toContain(`**${headline}.** ${advice.comment}`);
});

/** The button bets into 9bb with these hands behind him, and 60bb are left. The last column grades a call. */
test.each([
  ['the nuts against a usual bet', 'QdQc', 'Qs7d2c4h9s', 6, 'Raise with QdQc', 'mistake'],
  ['two pair, which the best callers beat', '7h2h', 'Ks7d2c4h9s', 9, 'Call with 7h2h', 'correct'],
  ['one pair', 'QhJh', 'Qs7d2c4h9s', 30, 'Rather fold QhJh', undefined],
  ['one pair, which the solver bets into with many worse hands', 'QhJh', 'Qs7d2c4h9s', 6, 'Call with QhJh', 'correct'],
  ['nothing', 'QhJh', 'Ks7d2c4h9s', 30, 'Fold QhJh', 'mistake'],
  ['a board that everybody plays', '3h2h', 'AcKdQsJhTs', 30, 'Call with 3h2h', 'correct'],
  ['an ace beside four of a kind', 'Ac3h', '8d8h3c8s8c', 90, 'Call or raise with Ac3h', 'correct'],
  ['one card of the highest straight', 'Ac7h', 'KhJs9hQdTs', 90, 'Call or raise with Ac7h', 'correct'],
  ['the same bet, where more can come', '7h7c', 'Ks7d2c', 6, null, null],
])('the price of a bet speaks for %s', (_name, cards, board, betBb, headline, ofCall) => {
  const held = 'KhKc AsAd KhQd Ks9c 9h8h 8h8c Th8h 6h6s 5c5s AhJd JcTc'.split(' ');
  const range = held.map(combo => ({ combo, reach: 1, root_weight: 1 }));
  const node = {
    actor: 'oop',
    board: board.match(/../g)!,
    history: ['X', 'B 300'],
    stack_ip: 600,
    range_ip: range.filter(({ combo }) => !board.includes(combo.slice(0, 2)) && !board.includes(combo.slice(2))),
    range_oop: [{ combo: cards, reach: 1, root_weight: 1 }],
  } as unknown as StreetNode;
  const potOdds = potOddsOf(9 + betBb, { toCallBb: betBb, addedBb: betBb, raiseToBb: null });
  const input = { potOdds, positions: { oop: 'BB', ip: 'BTN' }, next_to_act: 'oop', stack_bb: 60 } as SnapshotInput;
  const answer = answerByPrice(node, cards, input);
  expect(answer?.headline ?? null).toBe(headline);
  const call = { action: { type: 'call', amountBB: betBb }, input } as HeroDecision;
  expect(answer && gradeByPrice(answer, call)?.label).toBe(ofCall);
});

/** How often the solver makes a bet into 13.5bb is told, but not where it often bets more than two pots. */
test.each<[string, string[], number[], boolean]>([
  ['a shove that he likes', ['X', 'B 68', 'A 600'], [0.3, 0, 0.7], true],
  ['a shove that he hardly knows', ['X', 'B 68', 'A 600'], [0.5, 0.48, 0.02], false],
  ['a bet of the pot', ['X', 'B 135'], [0.2, 0.8], false],
])('%s', (_name, menu, aggregate, isDear) => {
  const place = { pot: 135, history: [], stack_oop: 600, stack_ip: 600 };
  expect(makesDearBets({ ...place, menu, aggregate })).toBe(isDear);
});
