/*
 * Checks the wording and layout that view functions give for small hand-written solver data,
 * without rendering a component. Each test feeds plain objects into one view, or into two or three
 * that belong together, and compares the finished English text or the positions with what a reader
 * should see. The first two tests share MIX and copy its entries to vary them, so the tests do not
 * depend on their order.
 */
import { expect, test } from 'vitest';
import type { NodeAnnotation } from '../../reads/annotations/nodeAnnotations';
import { chainWith, partOf } from '../../testing/writtenChain';
import { navigatorView } from './node/navigator.view';
import { untoldAnnotations } from './node/nodeRead.view';
import { favouriteSentence, leadSentence } from './range/equityStrip.view';
import { playedAgainstSolver, policyTiles, silentActions } from './range/policy.view';
import { layoutFlows } from './sections/flows.view';

/**
 * Sizes and values are in tenths of a big blind: 'B 30' reads as a bet of 3bb and an ev of 47 as
 * 4.7bb. The last action has a frequency of 0, for the cases about what never happens.
 */
const MIX = [
  { label: 'X', freq: 0.6, ev: 47 },
  { label: 'B 30', freq: 0.4, ev: 46.8 },
  { label: 'B 90', freq: 0, ev: 31 },
];

test('the actions of a hand say what they lose against the best, and those of a range compare nothing', () => {
  const evs = (mix: typeof MIX, isOfHand: boolean) => policyTiles(mix, { isOfHand }).map(({ evLabel }) => evLabel);
  // With its own frequency of 0 the 9bb bet gets no tile, as the last check of this test shows, so
  // all three are raised to 0.3 here.
  const often = MIX.map(action => ({ ...action, freq: 0.3 }));
  // Tiles come in the reverse order of MIX. The 9bb bet loses 47 − 31 = 16 tenths, shown as −1.6,
  // while the 3bb bet loses only 0.2 tenths and so shows no loss.
  expect(evs(often, true)).toEqual(['EV 3.1bb −1.6', 'EV 4.7bb', 'EV 4.7bb best']);
  expect(evs(often, false)).toEqual(['EV 3.1bb', 'EV 4.7bb', 'EV 4.7bb']);
  expect(policyTiles(MIX, { played: 'X' }).map(({ name, isPlayed }) => [name, isPlayed])).toEqual([
    ['Bet 3bb', false],
    ['Check', true],
  ]);
});

test('what never happens is said, and also when the player did it', () => {
  expect(silentActions(MIX)).toBe('Bet 9bb never happens here.');
  expect(playedAgainstSolver(MIX, 'X')).toBeNull();
  expect(playedAgainstSolver(MIX, 'B 90')).toBe(
    'The solver bets this hand, but never at the size you chose (bet 9bb).',
  );
  // A bet taken 0.4% of the time must count as no bet, so this mix has to give the same sentence
  // as one that holds the check alone.
  const seldom = [
    { ...MIX[0]!, freq: 0.996 },
    { ...MIX[0]!, label: 'B 30', freq: 0.004 },
  ];
  for (const mix of [[MIX[0]!], seldom]) {
    expect(playedAgainstSolver(mix, 'B 90')).toBe(
      'You took bet 9bb, which the solver never takes with this hand here.',
    );
  }
});

test('the curves of both ranges are summed up in two sentences', () => {
  const curve = (...eqs: number[]) => eqs.map(eq => ({ eq })) as never;
  // Point by point the hero leads at 0.9, 0.4 and 0.2 but not at 0.7 against 0.75, hence 75%. His
  // first two of four points lie above 0.5, hence the top 50%.
  const curves = { hero: curve(0.9, 0.7, 0.4, 0.2), villain: curve(0.8, 0.75, 0.3, 0.1) };
  expect(favouriteSentence(curves, 'BTN', 'BB')).toBe("The top 50% of BTN's range is a favourite against BB's range.");
  expect(leadSentence(curves, 'BTN', 'BB')).toBe('BTN is ahead through 75% of the ranking.');
  expect(favouriteSentence({ ...curves, hero: curve(0.6, 0.5) }, 'BTN', 'BB')).toMatch(/^Every BTN hand/);
});

test('the ribbons from one street to the next lie side by side within their places', () => {
  // The two flows into pairs must share one place on the right, and the two out of air one on the
  // left, so three ribbons join two places per side.
  const { lefts, rights, ribbons } = layoutFlows([
    { from: 'air', to: 'air', same: true, share: 0.5 },
    { from: 'air', to: 'pairs', same: false, share: 0.2 },
    { from: 'draws', to: 'pairs', same: false, share: 0.3 },
  ]);
  expect(ribbons).toHaveLength(3);
  for (const nodes of [lefts, rights]) {
    expect(nodes).toHaveLength(2);
    expect(nodes[0]!.top + nodes[0]!.height).toBeLessThan(nodes[1]!.top);
  }
});

test('whoever looks around in a solve reads where he is', () => {
  const positions = { ip: 'btn', oop: 'bb' };
  // The player's side is fixed to ip, so an ip actor is addressed as "you" and an oop actor is
  // named BB.
  const at = (actor: 'ip' | 'oop', history: string[]) =>
    navigatorView({
      node: { actor, board: ['Ks', '7h', '2c'], history },
      isDecision: false,
      line: null,
      heroSide: 'ip',
      positions,
    }).detail;
  expect(at('oop', [])).toBe('Flop · BB acts first');
  expect(at('oop', ['X', 'B 30'])).toBe('Flop · BB acts after you bet 3bb');
  expect(at('ip', ['X', 'B 30', 'A 300'])).toBe('Flop · you act after BB goes all-in 30bb');
});

test('beside the name of a play stands nothing that says it again or something else', () => {
  const annotations = [
    { slot: 'policy', tag: '[ACTION:BET:SEMI_BLUFF]', label: 'a semi-bluff' },
    { slot: 'policy', tag: '[ACTION:BET:PROTECTION]', label: 'for protection' },
    { slot: 'price', tag: '[POTODDS:GOOD]', label: 'a good price' },
  ] as unknown as NodeAnnotation[];
  const answer = { folds: partOf(0.4, 0.5), calls: partOf(0.6, 0.35), continues: partOf(0.6, 0.35) };
  const figures = {
    range: partOf(1, 0.4),
    bets: [{ code: 'B 36', played: 1, blocked: 0, blockedFolds: 0, ...answer }],
  };
  const left = (mix: Record<string, number>) =>
    untoldAnnotations(annotations, chainWith({ mix, facts: {}, figures, combo: 'AhTh' })).map(({ label }) => label);
  // The semi-bluff label goes in both cases. The good price stays beside a bet but not beside a
  // pure fold.
  expect(left({ 'B 36': 1 })).toEqual(['for protection', 'a good price']);
  expect(left({ F: 1, C: 0 })).toEqual(['for protection']);
});
