/*
 * Checks the helpers that turn studied hands into what a session shows: titles, severities, cards,
 * moments, tallies, the hand in view and the time left. The cases are plain objects cast to the
 * real types, with few fields beyond those the helpers read. Times are passed in as numbers, so no
 * clock has to be faked.
 */
import { expect, test } from 'vitest';
import type { MistakeFlag, ReplayHand } from '../../replay';
import type { StudyProgress } from '../../studyRuns/studyProgress';
import { costliestMistake, costliestMistakeTitle, milestoneSeverity } from './costliestMistake';
import { followedHand } from './followedHand';
import { formatHeroCombo, handHeroCombo, heroResultText } from './heroOfHand';
import { buildStudyMoments } from './studyMoments';
import { studyTally } from './studyTally';
import { studySecondsLeft, studyTimeLeft } from './studyTimeLeft';

/**
 * The id fills both id fields, so a lookup by either finds the hand. The other defaults lead to
 * 'AsTh from BTN' and, from 2.04, to '+2 BB'.
 */
const handOf = (id: string, analysis: ReplayHand['analysis'] = null) =>
  ({
    _id: id,
    remote_id: id,
    analysis,
    info: { heroPos: 'BU', heroWinningBB: 2.04 },
    preflopSummary: { cards: { card1: 'As', card2: 'Th' }, pos: 'BU' },
  }) as ReplayHand;
const mistake = (playedActionId: string, bestActionId: string, evLoss = 1): MistakeFlag => ({
  snapshotIndex: 0,
  street: 'RIVER',
  playedActionId,
  bestActionId,
  evLoss,
  severity: 40,
});

test.each([
  ['R 90', 'R 200', 'River raise was the wrong size'],
  ['B 33', 'X', 'River bet, the solver would check'],
  ['A 975', '', 'River jam cost the most'],
  ['', 'F', 'River decision cost the most'],
])('%s in place of %s: %s', (played, best, title) => {
  expect(costliestMistakeTitle(mistake(played, best))).toBe(title);
});

test('the severity of a mistake is a share of the pot', () => {
  expect([4, 34, 35, 49, 50, 100].map(milestoneSeverity)).toEqual([
    'info',
    'info',
    'warning',
    'warning',
    'critical',
    'critical',
  ]);
});

test('only cards that the solve tells are turned into the suits of the hand', () => {
  // Swaps spades and hearts. The hand with its own cards keeps AsTh; the one that has just the
  // solve goes from AsTd to AhTd, as d is not in the map and stays.
  const suitMap = { s: 'h', h: 's' };
  const analysis = { snapshots: [{ heroCombo: 'AsTd', solverRef: { suitMap } }] };
  const known = handOf('1', analysis);
  expect([known, { analysis }].map(handHeroCombo)).toEqual(['AsTh', 'AhTd']);
  expect([formatHeroCombo('AsTh'), heroResultText(known)]).toEqual(['A♠ 10♥', '+2 BB']);
});

test('each studied hand is a moment, titled by how far it is', () => {
  const graded = { studySummary: {}, mistakes: [mistake('C', 'F')] };
  const hands = [
    handOf('a', graded),
    handOf('b', { ...graded, mistakes: [], narration: { status: 'ready' }, headline: 'Well played' }),
    handOf('c'),
    handOf('d'),
    handOf('e'),
    handOf('f'),
  ];
  // Hand c is queued in the poll but running here, and what was heard live wins. Hand d failed and
  // gets no moment.
  const live = { c: { handId: 'c', status: 'running' }, d: { handId: 'd', status: 'failed' } };
  const polled = [
    { handId: 'c', status: 'queued' },
    { handId: 'e', status: 'unsupported' },
  ];
  // Steps without a `spot` mean that the hand is still being read, hence the title of c.
  const steps = { c: { at: {} } };
  const moments = buildStudyMoments(hands, { started: true, status: { live, hands: polled } }, steps);
  // The index is the place in `hands`, not in the result: d is left out, yet e keeps its 4. Hand f
  // has neither a row nor an analysis and is passed over.
  expect(moments.map(({ handIndex, title, type, noSolver }) => [handIndex, title, type, noSolver])).toEqual([
    [0, 'River call, the solver would fold', 'event', undefined],
    [1, 'Well played', 'value', undefined],
    [2, 'Reading the hand', 'event', undefined],
    [4, "Writing the coach's notes", 'event', true],
  ]);
  expect(moments[0]).toMatchObject({ handId: 'a', details: 'AsTh from BTN', value: '+2 BB', severity: 'warning' });
});

test('losses of nothing make a title, but no costliest hand', () => {
  // On a tie the first mistake is the worst, which is enough for a title. The tally asks for a
  // loss above 0, so it names no hand.
  const mistakes = [mistake('C', 'F', 0), mistake('X', 'B 33', 0)];
  expect(costliestMistake(mistakes)).toBe(mistakes[0]);
  const counts = { total: 10, ready: 2, failed: 1, unsupported: 2 };
  const steps = { a: { at: {}, scoredAt: 5 }, b: { at: {}, scoredAt: 9 } };
  const hands = [handOf('a', { studySummary: {}, mistakes })];
  // Hand a is graded by its steps and by its analysis but counts once, so 2 are graded. 10 less 2
  // graded, 2 unsupported and 1 failed leaves 5 queued.
  expect(studyTally(counts, steps, hands, {})).toMatchObject({ graded: 2, queued: 5, notesOnly: 2, costliest: null });
  const more = [...hands, handOf('c', { studySummary: {}, mistakes: [mistake('C', 'F', 1.25)] })];
  expect(studyTally(counts, steps, more, {})).toMatchObject({
    graded: 3,
    costliest: { handId: 'c', label: 'River call', combo: 'A♠ 10♥', evLossBb: 1.25 },
  });
});

test('a graded hand stays in view for two seconds, then the latest one follows', () => {
  // Scored at 10 000, a is held up to 11 999 and let go at 12 000. Then c follows, as its last
  // step, 3, is later than that of b, 2. An ungraded hand is kept, and so is a graded one with no
  // other to go to.
  const steps = { a: { at: { spot: 1 }, scoredAt: 10_000 }, b: { at: { spot: 2 } }, c: { at: { turnSolving: 3 } } };
  expect([11_999, 12_000].map(nowMs => followedHand(steps, 'a', nowMs))).toEqual(['a', 'c']);
  expect(followedHand(steps, 'b', 12_000)).toBe('b');
  expect(followedHand({ a: steps.a }, 'a', 99_000)).toBe('a');
});

test('the time left is known once every hand was read, and goes by the pace of this study', () => {
  const solving = {
    spot: { streets: ['flop', 'turn'] },
    library: { result: 'new' },
    at: { flopSolving: 0 },
  } as unknown as StudyProgress;
  // The flop has been solving for 3 of its 5 seconds, which leaves 2. The turn adds 2 and the
  // grading 1, so 5.
  expect(studySecondsLeft(solving, 3000)).toBe(5);
  // With one hand read, a study of two can't be estimated yet, and a study of none has nothing to
  // estimate.
  expect([1, 2, 0].map(target => studyTimeLeft({ a: solving }, target, 3000))).toEqual([5, null, null]);
  const graded = { ...solving, scoredAt: 1 };
  expect(studyTimeLeft({ a: graded }, 1, 20_000)).toBe(0);
  // One of three hands took 20 seconds, so the other two are expected to take 40.
  expect(studyTimeLeft({ a: graded, b: solving, c: solving }, 3, 20_000)).toBe(40);
});
