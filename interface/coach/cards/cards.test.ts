/*
 * Pins the texts and flags that the card views return for small hand-made data. The first table
 * runs handSummaryView at different stages; the later tests vary one ANSWER and read the question,
 * lead, rows and note of solverAnswerView. The views are plain functions, so nothing has to be
 * rendered.
 */
import { expect, test } from 'vitest';
import type { StudyAnswer } from '../../../study/studyAnswer';
import { handSummaryView } from './handSummary.view';
import { facingLine, formatFraction, formatSignedBb, solverAnswerView } from './solverAnswer.view';

const flag = { snapshotIndex: 0 };
/**
 * Three of the four snapshots in the table below carry this played action, yet the expected total
 * is 2, so not every played decision enters the count.
 */
const PLAYED = { heroAction: { action: { type: 'bet', allin: false, amountBB: 2.5 } } };

// toMatchObject compares the named fields alone, so each row states just what it is about. In the
// last one a handScore of 62 is there, but 'solving' holds it back.
test.each<[Parameters<typeof handSummaryView>[0], string | null, object]>([
  [
    { mistakes: [flag], inaccuracies: [flag, flag] },
    'graded',
    { counts: '1 mistake · 2 inaccuracies', dot: 'mistake' },
  ],
  [{ mistakes: [], inaccuracies: [flag] }, null, { counts: 'No mistakes · 1 inaccuracy', dot: 'inaccuracy' }],
  [{ handScore: 62 }, 'narrated', { counts: 'No mistakes found', dot: null, score: 62 }],
  [
    {
      scoredDecisionCount: 1,
      snapshots: [
        { street: 'PREFLOP', decisionPoint: PLAYED },
        { street: 'FLOP', decisionPoint: PLAYED },
        { street: 'FLOP', decisionPoint: PLAYED },
        { street: 'TURN', decisionPoint: {} },
      ],
    },
    'narrated',
    { counts: '1 of 2 decisions graded', dot: null },
  ],
  [{ handScore: 62 }, 'solving', { score: null, isSummaryComing: true }],
])('the summary of %j while it is %s', (analysis, stage, expected) => {
  expect(handSummaryView(analysis, stage)).toMatchObject(expected);
});

/**
 * The call is played most, at 62.6%, while the raise has the highest EV. This gap between the two
 * is what brings up the note.
 */
const ANSWER: StudyAnswer = {
  answered: true,
  street: 'flop',
  facing: { seat: 'BTN', action: 'bet', amountBb: 3.5 },
  actions: [
    { actionId: 'F', words: 'fold', evBb: 0, frequency: 0.004 },
    { actionId: 'C', words: 'call', evBb: -0.5, frequency: 0.626 },
    { actionId: 'R 90', words: 'raise to 9bb', evBb: 1.25, frequency: 0.37 },
  ],
  mostPlayedActionId: 'C',
  lineFrequency: 0.12,
};

test('the answer names what earns most, and says when the solver mostly plays something else', () => {
  const view = solverAnswerView(ANSWER)!;
  expect(view.question).toBe('BTN bets 3.5bb on the flop');
  expect(`${view.best} ${view.lead}`).toBe('Raise to 9bb earns the most, 1.25bb more than folding.');
  expect(view.rows.map(({ frequency, ev }) => `${frequency} ${ev}`)).toEqual(['0.4% 0bb', '63% −0.5bb', '37% +1.25bb']);
  expect(view.note).toContain(
    'mix leans call, but raise to 9bb earns more with your hand. The BTN takes this line 12%',
  );
  // Once the raise is also the most played action, there is nothing to explain and the note goes.
  expect(solverAnswerView({ ...ANSWER, mostPlayedActionId: 'R 90' })!.note).toBeNull();
  expect(solverAnswerView({ ...ANSWER, answered: false })).toBeNull();

  // With losses of 0.8, 0 and 0 the call and the raise are equally good. The lead then names both,
  // and as the call is best and most played, no note follows.
  const [fold, call, raise] = ANSWER.actions.map((action, i) => ({ ...action, lossBb: [0.8, 0, 0][i]! }));
  const equal = solverAnswerView({ ...ANSWER, actions: [fold!, call!, raise!] })!;
  expect(`${equal.best} ${equal.lead}`).toBe("Call is the solver's choice, and raising to 9bb is no mistake either.");
  expect(equal.note).toBeNull();
});

test('figures and facing lines', () => {
  // At two decimals 0.004 rounds to zero and gets no sign, while 0.005 rounds up to 0.01 and keeps
  // its own.
  expect([0.004, 0.005, -0.005].map(formatSignedBb)).toEqual(['0bb', '+0.01bb', '−0.01bb']);
  expect([0.004, 0.37, 0].map(formatFraction)).toEqual(['0.4%', '37%', '0%']);
  expect(facingLine({ street: 'turn', facing: {} })).toBe('First to act on the turn');
});
