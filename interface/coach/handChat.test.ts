/*
 * Drives the chat of a replayed hand from question to stored chat id against a scripted service. A
 * test scripts answers with `says`, asks, waits for the store to settle, then checks the messages,
 * the request bodies and the calls of the database stub. Replay and chat are built anew before
 * each test, but the service is created once for the file. Requests are therefore looked up from
 * the newest backwards, or from a length taken beforehand.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CoachChatRequest } from '../../bridge/service';
import { Refused } from '../../testing/scriptedService';
import { shareScriptedService } from '../../testing/sharedScriptedService';
import { createReplay, type ReplayHand } from '../replay';
import { createHandChat, type HandChat } from './handChat';

const ASK = 'POST /v1/coach/chat';
const NOT_FINISHED = "I couldn't finish that answer.";
/**
 * It must return a promise, because the code that keeps a chat id chains `.catch` to the result.
 */
const updateAnalysis = vi.fn(async () => ({ success: true as const }));

const service = shareScriptedService({ updateAnalysis });

let replay: ReturnType<typeof createReplay>;
let chat: HandChat;
let stop: () => void;
// The order counts: the chat starts before a hand is opened, so hand 1 reaches it through its
// subscription to the replay. `location` is stubbed because asking reads the hash to name the
// surface for analytics.
beforeEach(() => {
  updateAnalysis.mockClear();
  vi.stubGlobal('location', { hash: '#/hands' });
  for (const method of ['warn', 'error', 'debug'] as const) vi.spyOn(console, method).mockImplementation(() => {});
  replay = createReplay();
  chat = createHandChat(replay);
  stop = chat.start();
  open(1);
});
// Reads `stop` only when it runs, so a test that replaces the chat must also reassign `stop`, or
// its new chat stays subscribed.
afterEach(() => stop());

/** A stored hand whose id at the service is another one. */
function open(id: number, chatId: string | null = null) {
  // Hand 1 is '91' at the service. Requests must carry '91' and the database 1, so a mix-up of the
  // two ids fails a test.
  const hand: ReplayHand = { _id: String(id), id, remote_id: `9${id}` };
  replay.getState().initializeWithHand(hand, [hand], { snapshots: [{ index: 0, street: 'FLOP' }], chatId });
}
const messages = () => chat.store.getState().messages;
const shown = () => messages().map(({ text }) => text);
const last = () => messages().at(-1)!;
const requests = () => service.bodiesOf(ASK) as CoachChatRequest[];
/**
 * Gives back the first truthy value found, so a test can wait for a request and then use it.
 */
const until = <Found>(find: () => Found | Promise<Found>) => vi.waitUntil(find, { timeout: 30_000 });
/**
 * Looks at the last message alone, so a question with no reply after it would count as ended too.
 * The length is checked first because `last()` is undefined in an empty chat.
 */
const ended = () => until(() => messages().length > 0 && !last().isStreaming);

/** Accepts a question, and tells its events as soon as it is there. */
const accepting =
  (chatId: string, ...events: [event: string, data: Record<string, unknown>][]) =>
  ({ streamChannel }: CoachChatRequest) => {
    // The events go out before the acceptance is returned, so a channel opened only after the
    // answer would miss them.
    for (const [event, data] of events) service.tell(streamChannel!, event, data);
    return { status: 'accepted', data: { chatId, turnId: '1', turn: { status: 'running' } } };
  };

test('a reply comes by its channel, which is open before the service is asked', async () => {
  const step = { id: 'a', tool: 'odds_calculator', status: 'processing' };
  service.says({
    [ASK]: accepting(
      '5',
      ['coach_tool', step],
      ['coach_chunk', { delta: 'Ca', seq: 0 }],
      ['coach_complete', { content: 'Call.' }],
    ),
  });
  chat.ask('What now?');
  await ended();
  // The content of the completing event replaces the chunk 'Ca' instead of being added to it, and
  // the tool that was still processing is closed along with the reply.
  expect(shown()).toEqual(['What now?', 'Call.']);
  expect(last().tools).toEqual([{ id: 'a', type: 'odds_calculator', label: undefined, status: 'completed' }]);
  // The channel has a changing part, so it is matched by pattern and taken out, which lets the
  // rest be compared as a whole.
  const { streamChannel, ...request } = requests().at(-1)!;
  expect(streamChannel).toMatch(/^coach-hand-coach_\d+_[a-z\d]+$/);
  expect(request).toEqual({
    handId: '91',
    message: 'What now?',
    focusSnapshot: { index: 0, street: 'FLOP' },
    stream: true,
    streamDeltas: true,
    detach: true,
  });
  // `ended` watches only the messages, so the write of the chat id is awaited by itself.
  await until(() => updateAnalysis.mock.calls.length > 0);
  expect(updateAnalysis).toHaveBeenCalledExactlyOnceWith(1, { chat_id: '5' });

  service.says({ [ASK]: accepting('5', ['coach_complete', { content: 'Fold.' }]) });
  chat.ask('And now?');
  await ended();
  expect(requests().at(-1)).toMatchObject({ chatId: '5', message: 'And now?' });
  // The hand is still passed along with the second question, so this pins that the underlying chat
  // leaves it out once a chat id is known.
  expect(requests().at(-1)).not.toHaveProperty('handId');
});

test('what comes after a change of hand is dropped, and the id of the chat goes to the hand that was asked about', async () => {
  // Replaced by the resolver of the pending answer, so that the test decides when the service
  // accepts.
  let accept = (_answer: unknown) => {};
  const { length } = requests();
  service.says({ [ASK]: () => new Promise(resolve => (accept = resolve)) });
  chat.ask('What now?');
  const request = await until(() => requests()[length]);
  // The hand changes while the question is open. Both the finished reply and the acceptance arrive
  // after that, and neither may show up under hand 2.
  open(2);
  expect(messages()).toEqual([]);
  service.tell(request.streamChannel!, 'coach_complete', { content: 'Call.', chatId: '6' });
  accept({ status: 'accepted', data: { chatId: '6', turnId: '1' } });
  await until(() => updateAnalysis.mock.calls.length > 0);
  // The id goes to hand 1, which asked, while the analysis of hand 2 keeps its null.
  expect(updateAnalysis).toHaveBeenCalledExactlyOnceWith(1, { chat_id: '6' });
  expect(messages()).toEqual([]);
  expect(replay.getState().analysisData!.chatId).toBeNull();

  service.says({ [ASK]: accepting('7', ['coach_complete', { content: 'Fold.' }]) });
  chat.ask('What now?');
  await ended();
  // Asking by '92' shows that chat '6' didn't leak into the conversation about hand 2.
  expect(requests().at(-1)).toMatchObject({ handId: '92' });
});

test('a reply that the next question cuts off ends there, and an empty one goes', async () => {
  service.says({ [ASK]: accepting('5', ['coach_chunk', { delta: 'Call, since', seq: 0 }]) });
  chat.ask('First?');
  // Without this wait the next question could come before the chunk, and the first reply would be
  // empty and vanish as well.
  await until(() => last().text === 'Call, since');
  // Accepted without any event, so the second reply is still empty when the third question cuts it
  // off. That is why nothing stands between 'Second?' and 'Third?' below.
  service.says({ [ASK]: accepting('5') });
  chat.ask('Second?');
  service.says({ [ASK]: accepting('5', ['coach_complete', { content: 'Fold.' }]) });
  chat.ask('Third?');
  await ended();
  expect(shown()).toEqual(['First?', 'Call, since', 'Second?', 'Third?', 'Fold.']);
  expect(messages().filter(({ isStreaming }) => isStreaming)).toEqual([]);
});

// Each case has a name, a scripted answer and the part of the last message that matters. The
// answer may be a body, a function of the request or a refusal. `retryText` decides whether "Try
// again" does anything.
test.each<[string, unknown, object]>([
  ['the whole reply at once', { status: 'success', data: { content: { text: 'Call.' } } }, { text: 'Call.' }],
  [
    'a turn that is done already',
    { status: 'accepted', data: { turn: { status: 'done', content: 'Call.' } } },
    { text: 'Call.' },
  ],
  [
    'a question about something else',
    accepting('5', ['coach_complete', { content: '{"type": "off_topic", "message": "Ask about poker."}' }]),
    { text: 'Ask about poker.', isNotice: true },
  ],
  [
    'an error of the coach',
    accepting('5', ['coach_error', { message: 'Secret' }]),
    { text: NOT_FINISHED, retryText: 'What now?' },
  ],
  [
    'one that stays',
    accepting('5', ['coach_error', { retryable: false }]),
    { text: NOT_FINISHED, retryText: undefined },
  ],
  [
    'a hand that is still being solved',
    new Refused(409, { code: 'STUDY_NOT_READY', message: 'Wait for the score.' }),
    { text: 'Wait for the score.', isStreaming: false },
  ],
  [
    'a refusal',
    new Refused(500, { message: 'No' }),
    { text: expect.stringContaining('Sorry'), retryText: 'What now?' },
  ],
  ['an empty reply', { status: 'success', data: {} }, { text: expect.stringContaining('Sorry'), isError: true }],
])('%s', async (_name, answer, expected) => {
  service.says({ [ASK]: answer });
  chat.ask('What now?');
  await ended();
  expect(last()).toMatchObject(expected);
  // However a reply ends, waiting must end with it, since the thinking line is drawn from this
  // flag.
  expect(chat.store.getState().isWaiting).toBe(false);
});

test('"Try again" asks the same question without writing it down twice', async () => {
  service.says({ [ASK]: new Refused(500, {}) });
  chat.ask('What now?');
  await ended();
  service.says({ [ASK]: accepting('5', ['coach_complete', { content: 'Call.' }]) });
  // The failed reply carries the question in `retryText`. Only that reply is removed, so the
  // question stays in the list once.
  chat.retry(last());
  await ended();
  expect(shown()).toEqual(['What now?', 'Call.']);
});

test('a chat that the service has forgotten begins anew', async () => {
  open(3, '8');
  service.says({
    [ASK]: (request: CoachChatRequest) =>
      request.chatId ? new Refused(404, {}) : accepting('9', ['coach_complete', { content: 'Call.' }])(request),
  });
  chat.ask('What now?');
  await ended();
  // One question makes two requests: the first by the forgotten chat '8', the second by the hand,
  // as if no chat had existed.
  expect(requests().slice(-2)).toMatchObject([{ chatId: '8' }, { handId: '93' }]);
  // The dead id is cleared before the new one is kept, so a failure in between wouldn't leave '8'
  // stored.
  expect(updateAnalysis.mock.calls).toEqual([
    [3, { chat_id: null }],
    [3, { chat_id: '9' }],
  ]);
});

test('a stream that has ended unheard is read from the history of the chat', async () => {
  const history = (content: string) => ({
    status: 'success',
    data: {
      _id: '5',
      messages: [
        { role: 'user', content: 'What now?' },
        { role: 'assistant', content },
      ],
    },
  });
  service.says({ [ASK]: { status: 'streaming', data: { chatId: '5' } }, 'GET /v1/coach/chat/5': history('Call.') });
  chat.ask('What now?');
  await ended();
  expect(last().text).toBe('Call.');
  // A reply that is empty in the history as well counts as unfinished, not as an answer.
  service.says({ 'GET /v1/coach/chat/5': history('') });
  chat.ask('What now?');
  await ended();
  expect(last()).toMatchObject({ text: NOT_FINISHED, isError: true });
});

test('the history of a hand comes with its analysis, without what the chat began with', async () => {
  service.says({
    'GET /v1/coach/chat/4': {
      status: 'success',
      data: {
        _id: '4',
        messages: [
          { role: 'user', content: { handId: '94' } },
          { role: 'assistant', content: 'You played well.', metadata: { isInitialAnalysis: true } },
          { role: 'user', content: 'What now?' },
          { role: 'assistant', content: 'Call.' },
          { role: 'user', content: 'And now?' },
          { role: 'assistant', content: { failed: true } },
        ],
      },
    },
  });
  open(4);
  // The hand was opened without a chat id, so the history can be read only now. This covers an
  // analysis that arrives after its hand.
  replay.getState().setAnalysisData({ snapshots: [{ index: 0 }], chatId: '4' });
  await until(() => messages().length > 0);
  expect(shown()).toEqual(['What now?', 'Call.', 'And now?', NOT_FINISHED]);
  expect(last()).toMatchObject({ isError: true });
});

test('who comes back to a hand finds what was said, and the reply that was still being written', async () => {
  const history = (...replies: object[]) => ({
    status: 'success',
    data: { _id: '6', messages: [{ role: 'user', content: {} }, { role: 'user', content: 'What now?' }, ...replies] },
  });
  // Handed out one per read: the first history lacks the reply, which makes the chat wait, and the
  // second has it.
  const answers = [history(), history({ role: 'assistant', content: 'Call.' })];
  service.says({ 'GET /v1/coach/chat/6': () => answers.shift() });
  // The old chat must be gone before the hand opens, or it would read the history too and use up
  // an answer. The new one finds the hand already there and reads on `start`.
  stop();
  open(6, '6');
  chat = createHandChat(replay);
  stop = chat.start();
  await until(() => chat.store.getState().isWaiting);
  expect(shown()).toEqual(['What now?']);
  await until(() => !chat.store.getState().isWaiting);
  expect(shown()).toEqual(['What now?', 'Call.']);
});

test('without an analysis nobody is asked', () => {
  // With neither snapshots nor a chat id there is nothing to ask about, so a note is added and no
  // request leaves.
  replay.getState().initializeWithHand({ _id: '7', id: 7 });
  const { length } = requests();
  chat.ask('What now?');
  expect(shown()).toEqual([expect.stringContaining('needs to be analyzed first')]);
  expect(requests()).toHaveLength(length);
});
