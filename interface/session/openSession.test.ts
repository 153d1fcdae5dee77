/*
 * Checks how a followed session or sitting fills its store and the replay, and how hands are
 * chosen, left and annotated. The bridge to the page is replaced by one whose reads of sessions,
 * sittings, hands and results stay open until a test answers them by name. That lets a test look
 * at the state between two answers, or give them in the wrong order. The stores are shared by all
 * tests, so each one follows a session of its own and afterEach stops it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { HandRow, ListedHandRow, SessionRow, SittingRow } from '../../bridge/rows';
import { givePageBridge } from '../../testing/pageBridge';
import type { NotesDocument } from '../replay/hand/storedNotes';
import { replayStore } from '../replay/replayStore';
import { chooseHand, leaveHand } from './chosenHand';
import { followSession } from './followSession';
import { saveNotes } from './handEntries';
import { openSession } from './openSession';
import { reviewHands } from './study/openMoment';

vi.spyOn(console, 'debug').mockReturnValue();
vi.spyOn(console, 'error').mockReturnValue();

/** Answers that come when the test wants them. */
const asked = new Map<string, (answer: unknown) => void>();
/**
 * Keeps the resolver under the name of the question. The same question asked again replaces it,
 * and the map isn't emptied between tests, so a question must have been asked anew before it is
 * answered.
 */
const ask = <Answer>(name: string) => new Promise<Answer>(resolve => asked.set(name, resolve as never));
/**
 * The beginning of the name decides the type of the answer; what fits no pattern is a single hand.
 * The rows are partial, so a test gives just the fields it needs.
 */
type AnswerTo<Name> = Name extends `hands of ${string}`
  ? Partial<ListedHandRow>[]
  : Name extends `results of ${string}`
    ? number[]
    : Name extends `session ${string}`
      ? Partial<SessionRow> | null
      : Name extends `sitting ${string}`
        ? Partial<SittingRow> | null
        : Partial<HandRow> | null;
const answer = async <Name extends string>(name: Name, value: AnswerTo<Name>) => {
  asked.get(name)!(value);
  // Gives the code that waited for this answer a turn before the test goes on.
  await vi.waitFor(() => {});
};
const updateHand = vi.fn();
const getAnalysis = vi.fn();
let send: ReturnType<typeof givePageBridge>['send'];

beforeEach(() => {
  // Set again before each test, because the value that one test gives would otherwise last into
  // the next.
  getAnalysis.mockResolvedValue({ success: true, analysis: null });
  ({ send } = givePageBridge({
    analysis: { getAnalysis },
    db: {
      getSession: id => ask<SessionRow>(`session ${id}`),
      getSitting: id => ask<SittingRow>(`sitting ${id}`),
      // The name doesn't tell a session from a sitting: both ask for "hands of 1 from 0".
      getListedHands: ({ session_id, sitting_id, offset } = {}) =>
        ask<ListedHandRow[]>(`hands of ${session_id ?? sitting_id} from ${offset}`),
      getHandResults: container => ask<number[]>(`results of ${Object.values(container)}`),
      getHand: id => ask<HandRow>(`hand ${id}`),
      getPreference: async () => null,
      setPreference: async () => ({ success: true }),
      updateHand,
    },
  }));
});

/**
 * Does nothing until a test puts the function here that ends its following.
 */
let stop = () => {};
afterEach(() => stop());

/**
 * The place is the id modulo 3, so it differs from the position in the list. Hand 10 has place 1
 * but is expected at 0 in a sitting, which shows that a sitting counts for itself. In a session
 * hand 20 keeps its 2.
 */
const listed = (ids: number[]) => ids.map(id => ({ id, index_in_session: id % 3 }));
const row = (id: number) => ({ id, raw_data: '{}', notes: null, tags: '[]', index_in_session: id % 3 });
const range = (from: number, length: number) => Array.from({ length }, (_, i) => from + i);

const placed = () => replayStore.getState().hands.map(({ id, index_in_session }) => [id, index_in_session]);

test('the first hands and all results are shown before the other hands are read, and a sitting counts them through', async () => {
  stop = followSession({ kind: 'sitting', id: 1 });
  // One hand more than the 200 of the first slice, so a second read from offset 200 is needed. Its
  // hand 500 then gets place 200.
  await answer('sitting 1', { id: 1, table_count: 2, hand_count: 201 });
  await answer('hands of 1 from 0', listed(range(10, 200)));
  expect(openSession.getState()).toMatchObject({ state: 'open', session: { title: '2 tables' }, hasAllHands: false });
  expect(placed().slice(0, 3)).toEqual([
    [10, 0],
    [11, 1],
    [12, 2],
  ]);
  await answer('results of 1', [1, -2]);
  expect(openSession.getState()).toMatchObject({ results: [1, -2], hasAllHands: false });
  await answer('hands of 1 from 200', listed([500]));
  expect(placed().at(-1)).toEqual([500, 200]);
  expect(openSession.getState().hasAllHands).toBe(true);
});

test('an answer for a session that was left is dropped', async () => {
  // Followed and left at once, while its questions are still open. Their answers come below, after
  // session 2 is shown.
  followSession({ kind: 'session', id: 1 })();
  stop = followSession({ kind: 'session', id: 2 });
  await answer('session 2', { id: 2, hand_count: 1 });
  await answer('hands of 2 from 0', listed([20]));
  await answer('session 1', { id: 1, hand_count: 1 });
  await answer('hands of 1 from 0', listed([10]));
  expect(openSession.getState().session?.id).toBe(2);
  expect(placed()).toEqual([[20, 2]]);
});

// No hands are a failure where the session counts five, and quite in order where it counts none.
test.each([
  [null, [], 'missing'],
  [{ id: 3, hand_count: 5 }, [], 'failed'],
  [{ id: 3, hand_count: 0 }, [], 'open'],
])('a session %o with the hands %o is %s', async (session, hands, state) => {
  stop = followSession({ kind: 'session', id: 3 });
  await answer('session 3', session);
  await answer('hands of 3 from 0', hands);
  expect(openSession.getState().state).toBe(state);
});

test('hands that are played meanwhile are added, also one that stands before others, and the chosen one stays', async () => {
  stop = await openThree();
  chooseHand(3);
  await answer('hand 3', row(3));
  vi.useFakeTimers();
  for (const sessionId of [1, 1, 2]) send('watcher:file-imported', { sessionId });
  vi.runAllTimers();
  vi.useRealTimers();
  await answer('session 1', { id: 1, hand_count: 5 });
  // Hand 4 comes before hand 3 here, yet the list is expected to keep 1, 2 and 3 in place and to
  // end with 4 and 5. So the chosen hand 3 stays at index 2.
  await answer('hands of 1 from 0', listed([1, 2, 4, 3, 5]));
  expect(openSession.getState().session?.hand_count).toBe(5);
  expect(placed().map(([id]) => id)).toEqual([1, 2, 3, 4, 5]);
  expect(replayStore.getState()).toMatchObject({ hand: { id: 3 }, currentHandIndex: 2 });
});

test.each([
  ['timeline', 6],
  ['hands', 0],
] as const)('a hand that is chosen in the view "%s" begins at entry %i', async (view, begin) => {
  // The costlier mistake, 3 against 1, has snapshotIndex 1, which leads to action 7. The timeline
  // begins one entry before it, at 6; the list of hands begins at 0. Both fields are JSON text, as
  // the analysis stores them.
  const analysis = {
    mistakes: '[{"snapshotIndex":0,"evLoss":1},{"snapshotIndex":1,"evLoss":3}]',
    decision_point_indices: '[{"actionIndex":4,"snapshotIndex":0},{"actionIndex":7,"snapshotIndex":1}]',
  };
  getAnalysis.mockResolvedValue({ success: true, analysis });
  stop = await openThree();
  replayStore.getState().setSidebarViewMode(view);
  chooseHand(2);
  await answer('hand 2', row(2));
  await vi.waitFor(() => expect(replayStore.getState().hand?.id).toBe(2));
  expect(replayStore.getState().currentActionIndex).toBe(begin);
});

test('only the hand that was chosen last comes to the table', async () => {
  stop = await openThree();
  chooseHand(1);
  chooseHand(2);
  await answer('hand 2', row(2));
  // The late answer for hand 1 must not push hand 2 off the table.
  await answer('hand 1', row(1));
  expect(openSession.getState().hand?.id).toBe(2);
  expect(replayStore.getState()).toMatchObject({ hand: { id: 2 }, currentHandIndex: 1 });

  chooseHand(3);
  leaveHand();
  await answer('hand 3', row(3));
  expect(replayStore.getState().hand).toBeNull();

  chooseHand(1);
  // The JSON breaks off, so the hand can't be read and is reported as broken.
  await answer('hand 1', { ...row(1), raw_data: '{"info"' });
  await vi.waitFor(() => expect(openSession.getState().brokenHandId).toBe(1));
});

test('who leaves a hand finds the whole list again as he had filtered it, and the next hand on the table', async () => {
  stop = await openThree();
  const { setHandFilter, setViewMode, setSidebarViewMode } = replayStore.getState();
  setHandFilter('won');
  reviewHands([2], 'Hand review');
  setViewMode('range');
  leaveHand();
  expect(replayStore.getState()).toMatchObject({
    sidebarViewMode: 'hands',
    insightReviewHandIds: [],
    viewMode: 'table',
    handFilter: 'won',
  });
  setSidebarViewMode('timeline');
  // Nothing is left to leave by now, so the view that was just set must stay.
  leaveHand();
  expect(replayStore.getState().sidebarViewMode).toBe('timeline');
});

test('notes that could not be stored stay, and are marked until the next are', async () => {
  stop = await openThree();
  const entries = () => openSession.getState().entries.get(1);
  // Fails once. saveNotes is expected to finish all the same and to keep the text with its mark,
  // which the next successful call takes away.
  updateHand.mockRejectedValueOnce(new Error('The disk is full'));
  const written = (text: string): NotesDocument => ({ type: 'doc', content: [{ type: 'text', text }] });
  await saveNotes(1, written('bad cal'));
  expect(entries()).toEqual({ notes: JSON.stringify(written('bad cal')), hasUnsavedNotes: true });
  updateHand.mockResolvedValueOnce({ success: true });
  await saveNotes(1, written('bad call'));
  const notes = JSON.stringify(written('bad call'));
  expect(entries()).toEqual({ notes, hasUnsavedNotes: false });
  expect(updateHand).toHaveBeenLastCalledWith(1, { notes });
});

/**
 * Opens session 1 with the hands 1, 2 and 3. The caller must put the returned function into stop,
 * or the following would outlast the test.
 */
async function openThree() {
  const stopFollowing = followSession({ kind: 'session', id: 1 });
  await answer('session 1', { id: 1, hand_count: 3 });
  await answer('hands of 1 from 0', listed([1, 2, 3]));
  return stopFollowing;
}
