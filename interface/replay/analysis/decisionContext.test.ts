/*
 * Checks how a decision is put into words, from two sources. Snapshots with short action words go
 * through the decision context and on to the coach's questions. Hands in shorthand are replayed up
 * to an action index, which gives the label and metrics of the situation and the list of words by
 * street. The last test joins both: a snapshot's numbers take the place of those from the hand.
 */
import { expect, test } from 'vitest';
import type { DecisionInput, DecisionSnapshot } from '../../../study/decisionSnapshot';
import { readShortHand } from '../../../testing/shortHand';
import type { ReplayHand } from '../hand/replayHand';
import { suggestCoachQuestions } from './coachQuestions';
import { getDecisionContext } from './decisionContext';
import { describeFacingSituation } from './facingSituation';
import { buildStreetActionsHistory } from './streetActions';

/**
 * A pot of 10 and a stack of 32 make the SPR of 3.2 that the first table expects. `input` is
 * spread last, so a test can replace either.
 */
const flopInput = (words: string[], input: DecisionInput = {}): DecisionSnapshot => ({
  snapshotInput: { street: 'FLOP', streetActionsHistory: { FLOP: words }, pot_bb: 10, stack_bb: 32, ...input },
});

// The last word is the hero's own and is ignored, so a lone bet means that he faces nothing. The
// odds are the price over pot plus price: 5 / 15 is 33%, 8 / 18 is 44%.
test.each<[string, string[], string, number, string | null]>([
  ['a bet', ['bet 5', 'call 5'], 'facing_bet', 5, '33'],
  ['a raise, after somebody has folded', ['bet 2', 'raise 8.0', 'fold', 'fold'], 'facing_raise', 8, '44'],
  ['a check', ['check', 'fold', 'bet 3.3'], 'after_check', 0, null],
  ['nothing', ['bet 3.3'], 'action', 0, null],
])('the hero faces %s', (_name, words, scenario, facingAmount, potOdds) => {
  expect(getDecisionContext(flopInput(words))).toMatchObject({ scenario, facingAmount, potOdds, spr: '3.2' });
});

test('before the flop a call counts as a bet', () => {
  const preflop = (words: string[]) =>
    getDecisionContext({ snapshotInput: { street: 'PREFLOP', streetActionsHistory: { PREFLOP: words } } })!.scenario;
  // With the last word and the folds gone, these leave a call, a raise and nothing.
  expect([
    preflop(['call 1.0', 'fold', 'raise 4']),
    preflop(['raise 2.5', 'fold', 'call 2.5']),
    preflop(['fold', 'raise 3']),
  ]).toEqual(['facing_bet', 'facing_raise', 'preflop_decision']);
  expect(getDecisionContext({})).toBeNull();
});

test('what the coach could be asked', () => {
  const typesOf = (snapshot: DecisionSnapshot) =>
    suggestCoachQuestions(getDecisionContext(snapshot), snapshot).map(({ type }) => type);
  // A stack of 15 over a pot of 10 gives an SPR of 1.5, below the limit of 2, and the board has
  // two suits. Without a solver the range advantage is NaN, which fails both comparisons.
  const costly = {
    ...flopInput(['bet 5', 'call 5'], { stack_bb: 15, board: ['Ah', '7h', '2c'] }),
    mistake: { evLoss: 1.2 },
  };
  expect(typesOf(costly)).toEqual(['pot_odds', 'mistake_analysis', 'spr_analysis', 'board_texture']);
  // 101 over 10 is 10.1, just above the limit for deep stacks. Three hearts are one suit, so the
  // texture question stays out.
  const checked = flopInput(['check', 'bet 3'], { next_to_act: 'ip', stack_bb: 101, board: ['Ah', '7h', '2h'] });
  // An advantage told as an object becomes NaN and asks nothing, unlike the plain number below.
  expect(typesOf({ ...checked, solver: { rangeAdvantage: { heroEquity: 60 } } })).toEqual([
    'position_advantage',
    'deep_stack',
  ]);
  expect(typesOf({ ...checked, solver: { rangeAdvantage: -0.2 } })).toContain('range_disadvantage');
});

const played = (preflop: string, flop = ''): ReplayHand =>
  readShortHand({ hero: 'BB', cards: 'AhKh', board: 'Ks7d2c', preflop, flop });
/**
 * Skips street markers and entries of other types, so the index points at a real decision.
 */
const lastActionOf = ({ actionScript = [] }: ReplayHand) =>
  actionScript.findLastIndex(
    entry => !entry.isNewStreet && ['fold', 'check', 'call', 'bet', 'raise'].includes(entry.action.type),
  );

// The price is what is still to pay: 2.5 less the blind of 1, 24 less 10, 8 less 2.
test.each<[string, ReplayHand, string | null, string[]]>([
  ['an open', played('BTN r2.5, BB c'), 'Facing BTN open', ['To call 1.5 BB']],
  ['a 4-bet', played('BTN r2.5, BB r10, BTN r24, BB f'), 'Facing BTN 4-bet', ['To call 14 BB']],
  ['a limp', played('BTN c, BB x'), 'Facing 1 limper', []],
  ['a bet', played('BTN r2.5, BB c', 'BB x, BTN b3, BB f'), 'BTN fires', ['Call 3 BB']],
  ['a raise', played('BTN r2.5, BB c', 'BB b2, BTN r8, BB f'), 'Facing BTN raise', ['Call 6 BB']],
  ['nobody', played('BTN r2.5, BB c', 'BB x, BTN x'), 'Our lead', []],
])('what is said of %s', (_name, hand, label, metrics) => {
  const hero = hand.playerChips!.findIndex(player => player.hero);
  const heroIndex = hand.actionScript!.findLastIndex(entry => !entry.isNewStreet && entry.playerIndex === hero);
  // Takes the earlier index, so a later entry of the hero that is no decision isn't used.
  const situation = describeFacingSituation(hand, Math.min(heroIndex, lastActionOf(hand)));
  expect([situation?.label ?? null, situation?.metrics.map(({ key, value }) => `${key} ${value}`) ?? []]).toEqual([
    label,
    metrics,
  ]);
});

test('the service has the last word on price, pot and stack', () => {
  const hand = played('BTN r2.5, BB c', 'BB x, BTN b3, BB f');
  // 2.9 differs from the 3 that was bet in the hand, which shows whose number wins.
  const potOdds = { isFacingBet: true, betAmountBB: 2.9, requiredEquity: 0.25 };
  const index = lastActionOf(hand);
  const { metrics } = describeFacingSituation(hand, index, flopInput([], { potOdds }))!;
  expect(metrics.map(({ value }) => value)).toEqual(['10 BB', '2.9 BB', '25%', '~3.2']);
  expect(buildStreetActionsHistory(hand, index).FLOP).toEqual(['check', 'bet 3.0', 'fold']);
  // An index before the first action gives no streets at all, not empty ones.
  expect(buildStreetActionsHistory(hand, -1)).toEqual({});
});
