/*
 * Drives the whole flow of a told hand against a scripted service, from the text through check and
 * analysis to the result, and looks at the store instead of rendered components. The service
 * answers requests by their method and path, and tests push channel events by hand, so they decide
 * the order in which news arrive. Store and service are shared by all tests; beforeEach therefore
 * resets the hand, signs the player in and restores the usual answers, which a test may then
 * override.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Refused } from '../../../testing/scriptedService';
import { shareScriptedService } from '../../../testing/sharedScriptedService';
import { authStore } from '../../account/authStore';
import { keepListening } from './followAnalysis';
import { changeShown, handFlow, shownHand } from './handFlow';
import { openHand } from './openHand';
import { answerQuestion, confirmCheck, resetHand, returnToInput, submitHand, submitText } from './tellHand';
import { bodyOf } from './toldHand';

const ASK = 'POST /v1/hands/analyze-text';
const HAND_7 = 'GET /v1/hands/7?isVirtual=true';
const LISTED_3 = 'GET /v1/hands/3?public=true';
const snapshots = [{ street: 'FLOP' }];
/**
 * An empty studySummary is still truthy, so the hand counts as studied. As it has no narration
 * status, the channel stays open after the result, which the test of late events needs.
 */
const hand = (_id: string, headline: string) => ({
  status: 'success',
  data: { _id, analysis: { headline, handScore: 80, snapshots, mistakes: [], studySummary: {} } },
});
const check = (title: string) => ({
  status: 'confirmation_pending',
  data: { virtualHand: { header: { title } }, stacks: {}, parsedHand: { description: title }, isDecisionPoint: false },
});

const service = shareScriptedService();
let stopListening: () => void;
beforeAll(() => {
  // Failures are provoked on purpose here, and the code under test logs them.
  for (const name of ['log', 'info', 'warn', 'error'] as const) vi.spyOn(console, name).mockReturnValue();
  stopListening = keepListening();
});
afterAll(() => stopListening());
beforeEach(() => {
  resetHand();
  authStore.setState({ isAuthenticated: true });
  service.says({ [ASK]: answerAsked, [HAND_7]: hand('7', 'Well played'), [LISTED_3]: hand('3', 'An old one') });
});

type Asked = { parseOnly?: boolean; description: string; requestId: string };
/**
 * The same path serves both steps: parseOnly asks for the check, and without it the analysis
 * itself is accepted.
 */
const answerAsked = ({ parseOnly, description }: Asked) => (parseOnly ? check(description) : { status: 'accepted' });

const shown = () => shownHand(handFlow.getState());
/**
 * Reads the told hand even while a listed one covers it, unlike shown().
 */
const phase = () => handFlow.getState().told.phase;
const reaches = (wanted: string) => vi.waitFor(() => expect(phase()).toBe(wanted));

async function tellHand(text: string) {
  void submitText(text);
  await reaches('confirm');
}
/** Answers what tells on the channel of the analysis that was asked for last. */
async function analyze() {
  const asked = () => (service.bodiesOf(ASK) as Asked[]).filter(({ parseOnly }) => !parseOnly);
  // Counted before the check is confirmed, so that an analysis asked for earlier can't pass for
  // this one.
  const before = asked().length;
  void confirmCheck(null);
  await vi.waitFor(() => expect(asked().length).toBe(before + 1));
  // The request id is looked up at each call. Once another analysis has been asked for, an older
  // tell function speaks on the new channel, too.
  return (event: string, data: Record<string, unknown> = {}) =>
    service.tell(`analysis-${asked().at(-1)!.requestId}`, event, data);
}

test('a checked hand goes to its analysis as it was read and mended', async () => {
  await tellHand('I jam aces');
  void confirmCheck({ heroCards: ['Ah', 'Ac'] });
  // The corrections travel as a JSON string beside the hand as it was read, and are not merged
  // into it.
  await vi.waitFor(() =>
    expect(service.bodiesOf(ASK).at(-1)).toMatchObject({
      fullHand: { description: 'I jam aces' },
      corrections: '{"heroCards":["Ah","Ac"]}',
    }),
  );
});

test('a hand that was surely read right is analysed without a check', async () => {
  const skipped = { status: 'skip_confirmation' };
  service.says({ [ASK]: ({ parseOnly }: Asked) => (parseOnly ? skipped : { status: 'accepted' }) });
  changeShown({ text: 'I jam aces' });
  void submitHand();
  await vi.waitFor(() =>
    expect(service.bodiesOf(ASK).at(-1)).toMatchObject({ description: 'I jam aces', stream: true }),
  );
  expect(phase()).not.toBe('confirm');
});

test('a hand that is given up leaves the next one free, and nothing of it comes back', async () => {
  await tellHand('first');
  const tell = await analyze();
  resetHand();
  await tellHand('second');
  // Must come before the second analyze(), while this still speaks on the channel of the first
  // hand.
  tell('analysis_complete', { handId: '7' });
  const tellSecond = await analyze();
  tellSecond('analysis_complete', { handId: '7' });
  await reaches('success');

  // Holds the answer to the third hand back until that hand has been reset.
  let answer = (_check: object) => {};
  service.says({ [ASK]: () => new Promise(resolve => (answer = resolve)) });
  changeShown({ text: 'third' });
  void submitHand();
  await vi.waitFor(() => expect(service.bodiesOf(ASK).at(-1)).toMatchObject({ description: 'third' }));
  resetHand();
  answer(check('third'));
  // Nothing is expected to happen, so there is nothing to wait for but some time in which a late
  // answer could still show up.
  await new Promise(resolve => setTimeout(resolve, 50));
  expect(shown()).toMatchObject({ phase: 'idle', text: '', hand: null });
});

test('a listed hand stays on screen while another one is analysed, whose row leads back to it', async () => {
  await tellHand('running');
  const tell = await analyze();
  // Gives the told hand its id, by which openHand('7') later knows it as the running one and
  // uncovers it instead of reading it.
  tell('hand_built', { study: true, hand: { _id: '7' } });
  await vi.waitFor(() => expect(shown().hand?._id).toBe('7'));
  await openHand('3');
  tell('analysis_complete', { handId: '7' });
  // The told hand succeeds behind the listed one, whose headline must still be on screen.
  await reaches('success');
  expect(shown()).toMatchObject({ phase: 'success', analysis: { headline: 'An old one' } });
  await openHand('7');
  expect(shown()).toMatchObject({ phase: 'success', analysis: { headline: 'Well played' } });
  expect(handFlow.getState().opened).toBeNull();
});

test('a click opens a listed hand again after a new one was begun', async () => {
  // The second round shows that the reset also forgets which hand was opened last.
  for (let click = 0; click < 2; click += 1) {
    await openHand('3');
    expect(bodyOf(shown())).toBe('workspace');
    resetHand();
    expect(bodyOf(shown())).toBe('input');
  }
});

test('a listed hand that is still analysed is waited for, and not told anew', async () => {
  service.says({ [LISTED_3]: { data: { _id: '3', analysis: null, isUnderWay: true } } });
  // Not awaited, because openHand keeps reading for as long as the service says isUnderWay.
  void openHand('3');
  await vi.waitFor(() => expect(shown().hand?._id).toBe('3'));
  expect(bodyOf(shown())).toBe('workspace');
});

test('events that were lost and come late take no result away', async () => {
  await tellHand('late');
  const tell = await analyze();
  tell('analysis_complete', { handId: '7' });
  await reaches('success');
  // The phase is 'success' by now, so advanceTo gives no changes for this event, and the hand of
  // the next one is ignored because an analysis is there.
  tell('parsing_complete');
  tell('hand_built', { study: true, hand: { _id: '7', analysis: null } });
  tell('study_started', { handId: '7' });
  // Without a hand id the '7' of the event before must survive, as the last line expects.
  tell('study_started'); // says no more than that
  tell('study_comment', { handId: '7', snapshotIndex: 0, streetComment: 'A fine bet.' });
  await vi.waitFor(() => expect(shown().analysis?.snapshots).toMatchObject([{ streetComment: 'A fine bet.' }]));
  expect(shown()).toMatchObject({ phase: 'success', analysis: { headline: 'Well played' }, study: { handId: '7' } });
});

test('a question after an answer is asked too', async () => {
  await tellHand('I called');
  const tell = await analyze();
  tell('clarification_needed', { question: 'Which cards?' });
  await reaches('clarification');
  void answerQuestion('Two aces');
  const last = () => service.bodiesOf(ASK).at(-1) as Asked;
  await vi.waitFor(() => expect(last().description).toBe('I called\n\nAdditional info: Two aces'));
  // The answer started a new request with an id of its own, so the next question has to come on
  // that channel.
  service.tell(`analysis-${last().requestId}`, 'clarification_needed', { question: 'Which seat?' });
  await vi.waitFor(() => expect(shown().question?.question).toBe('Which seat?'));
});

// The message of the 503 is shown as it is, while the one of the 500 gives way to a general line,
// and an unknown status asks for more detail.
test.each<[string, unknown, string]>([
  ['is down', new Refused(503, { code: 'SERVICE_UNAVAILABLE', message: 'Back at noon' }), 'Back at noon'],
  ['breaks', new Refused(500, { message: 'NullPointer' }), 'Failed to parse hand. Please try again.'],
  ['says nothing', { status: 'odd' }, 'Could not parse hand description. Try adding more detail.'],
])('a service that %s is told of, and the text is kept for another try', async (_name, answer, error) => {
  service.says({ [ASK]: answer });
  changeShown({ text: 'my hand' });
  await submitHand();
  expect(shown()).toMatchObject({ phase: 'error', error });
  returnToInput();
  expect(shown()).toMatchObject({ phase: 'idle', error: null, text: 'my hand' });
});

test('who is signed out is asked to sign in, and nothing is sent', async () => {
  // Requests of earlier tests are counted as well, so the test compares with this number and not
  // with zero.
  const sent = service.bodiesOf(ASK).length;
  authStore.setState({ isAuthenticated: false });
  changeShown({ text: 'my hand' });
  await submitHand();
  expect([handFlow.getState().isSignInAsked, phase(), service.bodiesOf(ASK).length]).toEqual([true, 'idle', sent]);
});
