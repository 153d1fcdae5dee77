/*
 * Checks drill grading from the queue of hands waiting for an analysis up to the words a player
 * reads. The queue functions return a patch or null, so the tests lay patches over one table in
 * turn and look at what is left. Grades and texts are called with plain values close to the
 * borders where the answer changes. The last two tests build a reveal by two roads, folding events
 * one after another and reading a stored analysis, and put the result through the text functions.
 */
import { expect, test } from 'vitest';
import { mistakeSummaryText } from '../../../study/mistakeSummary';
import type { DrillTable } from '../drillTable';
import { normalizeDrillTables } from '../session/readSession';
import {
  dequeueFailedAnalysis,
  enqueuePendingAnalysis,
  promoteCompletedAnalysis,
  reconcileTableAnalyses,
} from './analysisQueue';
import { type DrillDecision, decisionGradeFor, normalizeDrillAction } from './decisionGrade';
import {
  actionWordsFor,
  countStudyErrors,
  decisionGradeLabel,
  gradingStatusText,
  handGradingText,
  solverActionRows,
  ungradedReason,
} from './decisionTexts';
import { handScoreVerdict, signedBbText } from './handScore';
import { foldStudyEvent, studyRevealFromAnalysis, updateStudyReveal } from './studyReveal';

/**
 * An empty record is enough for a table: normalising gives it the id `t1` and the empty lists and
 * zero counts from which the steps below start.
 */
const empty = normalizeDrillTables([{}]).get('t1')!;
/**
 * With `hasOwnId` false, a hand can be matched to an analysis that came under a different id, as
 * the case with `local` shows.
 */
const finished = (id: string, hasOwnId = true) => ({
  hasOwnId,
  pendingAnalysisId: id,
  heroCards: ['Ah', 'Kd'],
  board: [],
  conceptId: 'cbet-ip',
  heroEvRealizedBB: 3,
  terminatedAt: 1,
});
/**
 * One thing that happens to a table. Null stands for no change, and since spreading null adds
 * nothing, the loop below needs no check for it.
 */
type Step = (table: DrillTable) => Partial<DrillTable> | null;
const ends =
  (id: string, hasOwnId?: boolean): Step =>
  table =>
    enqueuePendingAnalysis(table, finished(id, hasOwnId));
/**
 * The hand's id is derived from the pending id, so the same analysis told twice carries the same
 * hand both times and can be recognised as a repeat.
 */
const isAnalysed = (pendingAnalysisId?: string): Step => {
  const handId = `hand of ${pendingAnalysisId}`;
  return table => promoteCompletedAnalysis(table, { handId, pendingAnalysisId, completedAt: 2 });
};
const fails =
  (pendingAnalysisId?: string): Step =>
  table =>
    dequeueFailedAnalysis(table, { pendingAnalysisId });
const isAsked =
  (...handsPendingIds: string[]): Step =>
  table =>
    reconcileTableAnalyses(table, { handsPendingIds });

// The order of the steps is what matters here. In the second case the analysis of `a` comes before
// its hand ends, so `a` is not queued afterwards and only `b` waits. In the fifth, `c` is in no
// queue, so the failure takes out `a`, the oldest, and `b` stays. A failed hand leaves the queue
// without being counted as done.
test.each<[string, Step[], waiting: string[], done: string[]]>([
  [
    'an analysis takes its hand out of the queue, and comes twice',
    [ends('a'), ends('b'), isAnalysed('b'), isAnalysed('b')],
    ['a'],
    ['b'],
  ],
  ['it may be there before the hand is known to be over', [isAnalysed('a'), ends('a'), ends('b')], ['b'], ['a']],
  ['one whose hand was never queued hides no later hand', [isAnalysed('lost'), ends('b')], ['b'], ['lost']],
  ['without an id the next hand is taken for it', [isAnalysed('a'), ends('local', false)], [], ['a']],
  ['a failure without a hand in the queue counts for the oldest', [ends('a'), ends('b'), fails('c')], ['b'], []],
  ['what the service no longer studies waits for nothing', [ends('a'), ends('b'), isAsked('b')], ['b'], []],
])('%s', (_name, steps, waiting, done) => {
  let table = empty;
  // Each step sees the table as the one before left it.
  for (const step of steps) table = { ...table, ...step(table) };
  expect(table.pendingAnalysisQueue.map(({ pendingAnalysisId }) => pendingAnalysisId)).toEqual(waiting);
  expect(table.completedAnalyses.map(({ pendingAnalysisId }) => pendingAnalysisId)).toEqual(done);
  // The two counts are stored beside the lists, so they have to move with them: a repeated
  // analysis must not raise the completed count a second time.
  expect([table.pendingAnalyses, table.handsCompletedCount]).toEqual([waiting.length, done.length]);
});

test('the service fills in what was never told, and an older answer of it forgets no hand', () => {
  // `asked` is the table as it stood when the service was asked, with `a` alone in the queue. `b`
  // ends after that, so the answer cannot know of it.
  const asked = { ...empty, ...ends('a')(empty) };
  const table = { ...asked, ...ends('b')(asked) };
  const remote = {
    handsPendingIds: ['c'],
    pendingAnalysisQueue: [finished('c')],
    recentAnalyses: [{ handId: 'x', pendingAnalysisId: 'a', headline: 'Well played' } as never],
    handsCompletedCount: 4,
  };
  // The third argument tells a hand the service has dropped from one it has not heard of yet. `a`
  // was queued when the question went out and is no longer pending, so it goes. `b` was not, so it
  // stays, and `c` is added from the remote queue.
  const next = { ...table, ...reconcileTableAnalyses(table, remote, asked) };
  expect(next.pendingAnalysisQueue.map(({ pendingAnalysisId }) => pendingAnalysisId)).toEqual(['b', 'c']);
  expect([next.completedAnalyses[0]!.headline, next.handsCompletedCount]).toEqual(['Well played', 4]);
  // Without an earlier table to compare with, an answer that agrees with the queue has to give
  // null and not an equal patch, so that nothing is updated for it.
  expect(reconcileTableAnalyses(next, { ...remote, handsPendingIds: ['b', 'c'] })).toBe(null);
});

/**
 * A missing size gives `sizing: null`, which is graded by the kind of action alone.
 */
const bet = (bb: number | null, frequency?: number) => ({ actionType: 'bet', sizing: bb ? { bb } : null, frequency });
const check = { action: 'check', frequency: 60 };
const shove = (frequency: number) => ({ action: 'all-in', frequency });

// The sizes are compared as a ratio to the solver's 2bb: 1.5 is 0.75 of it and 2.8 is 1.4 times
// it, both still the same bet, while 2.9 is 1.45 times it and counts as off. A frequency of 15
// percent is still in the mix and 14.9 is not. A severity of 50 turns yellow into red. With a
// `solverRef`, a severity of 90 alone gives no grade.
test.each<[string, DrillDecision, string, string]>([
  ['the smallest size that is still the same', { heroAction: bet(1.5), comboTopActions: [bet(2)] }, 'Correct', 'green'],
  ['the largest', { heroAction: bet(2.8), comboTopActions: [bet(2)] }, 'Correct', 'green'],
  ['a larger one', { heroAction: bet(2.9), comboTopActions: [bet(2)] }, 'Size off', 'yellow'],
  ['no size', { heroAction: bet(null), comboTopActions: [bet(2)] }, 'Correct', 'green'],
  [
    'a raise where the solver shoves',
    { heroAction: { type: 'raise' }, comboTopActions: [{ action: 'call' }, shove(15)] },
    'In mix',
    'green',
  ],
  ['a rare action', { heroAction: bet(2), comboTopActions: [check, bet(2, 14.9)] }, 'Misstep', 'yellow'],
  ['what the solver never does', { heroAction: 'fold', comboTopActions: [check, bet(2, 40)] }, 'Misstep', 'red'],
  ['nobody knows the solver', { heroAction: 'fold', comboTopActions: [] }, 'No solver data', 'grey'],
  ['the analysis counts more', { _fromAnalysis: true, mistake: null, comboTopActions: [check] }, 'Correct', 'green'],
  ['a leak', { mistake: { severity: 50 } }, 'Misstep', 'red'],
  ['less than that', { mistake: { severity: 49.9 } }, 'Misstep', 'yellow'],
  [
    'played for him',
    { solverRef: { version: 'v3' }, studyDecision: { autoPlayed: true, label: 'mistake' } },
    'Setup',
    'grey',
  ],
  ['studied, but not graded', { solverRef: { version: 'v3' }, mistake: { severity: 90 } }, 'Not graded', 'grey'],
])('%s', (_name, decision, label, tone) => {
  expect(decisionGradeFor(decision)).toEqual({ label, tone });
});

test('actions, scores and losses in words', () => {
  expect(['ALL in', 'b 35', ' ', 'jam'].map(normalizeDrillAction)).toEqual(['allin', 'bet', null, 'jam']);
  // Each band includes its lower border, so 85 is still great and 84.9 is not. A null score gets
  // the neutral word and does not fall into the lowest band.
  expect([85, 84.9, 50, 49.9, null].map(handScore => handScoreVerdict({ handScore }).label)).toEqual([
    'Great',
    'Solid',
    'Marginal',
    'Leak',
    'Played',
  ]);
  // Halves go up, also below zero: 1.25 gives +1.3 and -1.25 gives -1.2. -0.04 rounds to negative
  // zero, which has to come out as a plain 0bb without a sign.
  expect([-0.04, 0.05, 1.25, -1.25, 2, Number.NaN].map(signedBbText)).toEqual([
    '0bb',
    '+0.1bb',
    '+1.3bb',
    '-1.2bb',
    '+2bb',
    null,
  ]);
  // Mistakes before the flop are not added to the number. They only change the wording, so that
  // "no mistakes" is not claimed for the whole hand.
  const preflopMistakes = 1;
  expect(
    [
      {},
      { mistakes: 1 },
      { inaccuracies: 2 },
      { mistakes: 2, inaccuracies: 1 },
      { preflopMistakes },
      { preflopMistakes, mistakes: 1, inaccuracies: 1 },
    ].map(mistakeSummaryText),
  ).toEqual([
    'No mistakes found',
    '1 mistake found',
    'No mistakes · 2 inaccuracies',
    '2 mistakes · 1 inaccuracy',
    'No mistakes from the flop on',
    '1 mistake from the flop on · 1 inaccuracy',
  ]);
  const action = (actionId: string, amountBb: number | null, frequency: number) => ({
    actionId,
    amountBb,
    frequency,
    evBb: 1,
    lossBb: 0,
  });
  // The solver's frequencies are fractions and the rows show percent, the largest first. The size
  // in words comes from `amountBb`: `b 35` reads 3.5bb because of its 3.5, not its id. `Z9` cannot
  // be put into words, so its row shows the id itself.
  const actions = [
    action('X', null, 0.25),
    action('A975', 97.5, 0.05),
    action('b 35', 3.5, 0.67),
    action('Z9', 0, 0.03),
  ];
  expect(
    solverActionRows({ actions, playedActionId: 'X' }, 0).map(row => [row.words, row.frequencyPct, row.played]),
  ).toEqual([
    ['Bet 3.5bb', 67, false],
    ['Check', 25, true],
    ['All-in', 5, false],
    ['Z9', 3, false],
  ]);
  // Here an id without words gives null, unlike in the rows above, which leaves the choice of a
  // fallback to the caller.
  expect(['b 35', 'Z9', undefined].map(id => actionWordsFor(id, { actions }))).toEqual(['bet 3.5bb', null, null]);
  const raise = { actions: [action('R582', 58.2, 1)], playedActionId: 'R582' };
  // The solver's raise is 58.2bb. A played 58 is close enough to count as the same size, 52 is
  // not.
  expect([52, 58].map(playedBb => solverActionRows(raise, playedBb)[0]!.isOtherSize)).toEqual([true, false]);
});

test('a hand is graded street by street, in sessions that are studied alone', () => {
  const config = { analysisPipeline: 'study' as const };
  const step = (event: object) => ({ kind: 'study_step' as const, event: { pendingAnalysisId: 'a', ...event } });
  const solving = step({ step: 'streets', streets: { flop: 'solving', turn: 'solving' } });
  // The same event changes nothing in a session that did not ask for a study, even though it
  // carries an id.
  expect(updateStudyReveal({ config: {}, studyReveals: new Map() }, solving)).toBe(null);

  let reveal = updateStudyReveal({ config, studyReveals: new Map() }, solving)!.get('a')!;
  // Both streets are being solved. The text for the hand names the earlier one, the text for a
  // street names the street it was asked about.
  expect([handGradingText(reveal), gradingStatusText(reveal, 'TURN')]).toEqual([
    'Solving the flop',
    'Solving the turn',
  ]);
  // The second decision has no `heroOrdinal`, so no row key can be made for it and it is left out.
  // That is why `FLOP:0` stands alone below.
  const decisions = [{ street: 'flop', heroOrdinal: 0, label: 'mistake' as const, evLossBb: 1.5 }, { street: 'flop' }];
  // Grading the flop also marks that street as ready, which moves the text for the hand on to the
  // turn.
  reveal = foldStudyEvent(reveal, step({ step: 'graded', street: 'flop', decisions }));
  expect([handGradingText(reveal), Object.keys(reveal.rows)]).toEqual(['Solving the turn', ['FLOP:0']]);
  expect(decisionGradeLabel(reveal.rows['FLOP:0'])).toEqual({ label: 'Mistake', tone: 'mistake', evLossBb: 1.5 });
  const preflop = { street: 'PREFLOP', heroOrdinal: 0, label: 'inaccuracy' as const };
  // Two rows go in, and the inaccuracy can only come from the one before the flop. It is counted
  // as an error, but the numbers of decisions stay at 1.
  const counted = countStudyErrors({ ...reveal, rows: { ...reveal.rows, preflop } });
  expect(counted).toEqual({ mistakes: 1, inaccuracies: 1, gradedDecisions: 1, decisions: 1 });
  const analysis = { handScore: 72, mistakes: [], headline: null };
  // The turn is still stored as solving when the analysis arrives. The outcome has to win over
  // that, or the street would seem to be solved forever. The empty list of mistakes gives a count
  // of 0, not null.
  reveal = foldStudyEvent(reveal, { kind: 'analysis_complete', event: { pipeline: 'study-v3', analysis } });
  expect([reveal.outcome, reveal.handScore, reveal.mistakeCount, gradingStatusText(reveal, 'TURN')]).toEqual([
    'study',
    72,
    0,
    'Not graded',
  ]);
});

test('who has missed the news reads the same in the stored analysis', () => {
  const decision = { street: 'flop', played: 'check', actionIndex: 9 };
  const play = {
    graded: true,
    best: 'check',
    playedActionId: 'X',
    bestActionId: 'X',
    mistake: false,
    evLossBb: 0,
  } as const;
  // Stored out of order on purpose: the decision with action index 8 comes second and has to be
  // read first. It was also played for the hero, so its label `mistake` must not show.
  const studyDecisions = [
    { ...decision, ...play, heroOrdinal: 1, label: 'correct' as const },
    { ...decision, ...play, heroOrdinal: 0, actionIndex: 8, autoPlayed: true as const, label: 'mistake' as const },
  ];
  const reveal = studyRevealFromAnalysis({
    pipeline: 'study-v3',
    studySummary: { scoredDecisionCount: 1, totalEvLossBb: 0 },
    studyDecisions,
  })!;
  expect(Object.values(reveal.rows).map(row => decisionGradeLabel(row).label)).toEqual(['Setup', 'Correct']);
  expect(studyRevealFromAnalysis({ studyDecisions })).toBe(null);

  // Both have the same action index, so they keep the order in which they are stored, and the
  // first takes its reason from the first snapshot.
  const [strange, left] = [
    { ...decision, graded: false as const, heroOrdinal: 0 },
    { ...decision, graded: false as const, heroOrdinal: 1 },
  ];
  const ungraded = studyRevealFromAnalysis({
    pipeline: 'study-v3',
    studySummary: { scoredDecisionCount: 0, totalEvLossBb: 0 },
    studyDecisions: [strange, left],
    snapshots: [{ noGrade: 'hand' }, {}] as never,
  })!;
  // The first two are the rows from above. The one that was played for the hero is not graded
  // either, but gets no reason, since nothing went wrong with its solve.
  expect([...Object.values(reveal.rows), ...Object.values(ungraded.rows)].map(ungradedReason)).toEqual([
    null,
    null,
    expect.stringMatching(/^The solver hardly ever gets here with your hand/),
    expect.stringMatching(/^This hand left the solve/),
  ]);
});
