import { beforeAll, expect, test, vi } from 'vitest';
import type {
  CoachChatHistory,
  CoachChatRequest,
  CoachChatResponse,
  EventLog,
  FocusSnapshot,
  Refusal,
  ServiceHand,
} from '../../bridge/service';
import type { StreetArtifact } from '../../solver/street';
import { listenTo } from '../../testing/listenTo';
import { CHECKED_ACES } from '../../testing/quickHands';
import { shareService } from '../../testing/sharedService';
import { type ShortHand, writeShortHand } from '../../testing/shortHand';
import { askCoach } from '../../testing/tellHands';

const { service, ask } = shareService();
let handId: string;

const until = <Found>(find: () => Found | Promise<Found>) => vi.waitUntil(find, { timeout: 100_000 });

beforeAll(async () => {
  handId = await send('solved', CHECKED_ACES);
});

/** Answers the id of the hand as soon as it has one. */
async function send(requestId: string, hand: ShortHand): Promise<string> {
  await ask('POST', '/v1/hands/analyze-text', { description: writeShortHand(hand), requestId });
  const built = await until(async () => {
    const { body } = await ask<{ data: EventLog }>('GET', `/v1/analysis-requests/${requestId}/events?from=0`);
    return body.data.events.find(({ event }) => event === 'hand_built');
  });
  return (built.data.hand as ServiceHand)._id;
}

const say = (request: CoachChatRequest) => ask<CoachChatResponse & Refusal>('POST', '/v1/coach/chat', request);
const hand = async () => (await ask<{ data: ServiceHand }>('GET', `/v1/hands/${handId}`)).body.data;

const replyTo = (request: CoachChatRequest) => askCoach(ask, request);

async function shareOf(handClass: string, street: string, code: string): Promise<string> {
  const { solveKey, nodeIndex } = (await hand()).analysis!.snapshots.findLast(one => one.street === street)!.solverRef!;
  const { body } = await ask<StreetArtifact>('GET', `/v1/artifacts/${solveKey}`);
  const { classes, menu } = body.viewer.nodes[nodeIndex]!;
  const pct = classes[handClass]![menu.indexOf(code)]! * 100;
  return `${pct >= 0.05 && pct < 1 ? pct.toFixed(1) : Math.round(pct)}%`;
}

test('the coach waits for the score of a hand', async () => {
  const { status, body } = await say({ handId, message: 'What should I do?' });
  expect([status, body.code]).toEqual([409, 'STUDY_NOT_READY']);
  await until(async () => (await hand()).analysis?.studySummary);
});

test('one question about two decisions gets the figures of each, as in the solve', async () => {
  const reply = await replyTo({ handId, message: 'How often do I check with KK on the flop and on the turn?' });
  const shares = await Promise.all(['FLOP', 'TURN'].map(street => shareOf('KK', street, 'X')));
  expect([...reply.matchAll(/check ([\d.]+%)/g)].map(([, share]) => share)).toEqual(shares);
});

test('a reply is told on the channel of its question, and so is what has to be solved for it', async () => {
  const { ofKind, leave } = await listenTo(service.url, 'coach-hand-test');
  const message = 'If I check and a king comes on the turn, do I bet?';
  const focusSnapshot = { index: 2 };
  const reply = await replyTo({ handId, message, focusSnapshot, streamChannel: 'coach-hand-test' });
  await until(() => ofKind('coach_complete').length);
  leave();

  expect(reply).toMatch(/^\*Turn, with the K[cdhs]/);
  expect(ofKind('coach_tool').map(({ status }) => status)).toEqual(['processing', 'completed']);
  expect(ofKind('coach_chunk')).toMatchObject([{ delta: reply, seq: 0, reset: true }]);
  expect(ofKind('coach_complete')).toMatchObject([{ content: reply }]);
});

test('a hand keeps its one chat, also over a restart that cuts an answer off', async () => {
  const { chatId } = (await hand()).analysis!;
  const { body } = await say({ handId, message: 'How often do I check with QQ on the flop?' });
  expect(body.data!.chatId).toBe(chatId);
  await service.killAndStartAgain();
  const { data } = await until(async () => {
    const history = await ask<CoachChatHistory>('GET', `/v1/coach/chat/${chatId}`);
    return history.body.data.messages.length === 8 && history.body;
  });
  expect(data.messages.map(({ role }) => role).join(' ')).toBe('user assistant '.repeat(4).trim());
  expect(data.messages[1]!.metadata).toEqual({ isInitialAnalysis: true });
  expect(data.messages.at(-1)!.content).toContain('*Flop*');
});

test('who asks the same again hears what matters most in it', async () => {
  const answer = await replyTo({ handId, message: 'Do I bet the flop?' });
  const again = await replyTo({ handId, message: 'Do I bet the flop?' });
  expect(answer).toContain(again);
  expect(again).toMatch(/^\*Flop\*\n\n\*\*.*\.$/);
});

test('what is taken up again and again is still the first question', async () => {
  await replyTo({ handId, message: 'How often do I check with KK on the flop?' });
  await replyTo({ handId, message: 'And with AA?' });
  expect(await replyTo({ handId, message: 'And with QQ?' })).toContain(`check ${await shareOf('QQ', 'FLOP', 'X')}`);
});

test('a hand that nobody has replayed yet is judged as a whole', async () => {
  const judge = (focusSnapshot: FocusSnapshot) => replyTo({ handId, message: 'Was that ok?', focusSnapshot });
  expect(await judge({ index: 0 })).toContain('*Before the flop*');
  expect(await judge({ index: 0, isAtStart: true })).toMatch(/^\*(?:Flop|Turn|River)/);
});

test('a chat is for its own player, and tells nothing on the channels of others', async () => {
  const { chatId } = (await hand()).analysis!;
  const askAsBob = await service.as('bob');
  expect((await askAsBob('GET', `/v1/coach/chat/${chatId}`)).status).toBe(404);
  expect((await askAsBob('POST', '/v1/coach/chat', { chatId, message: 'Hello' })).status).toBe(404);
  expect((await say({ chatId, message: 'Hello', streamChannel: 'analysis-solved' })).status).toBe(400);
  expect((await ask('POST', `/v1/coach/chats/${chatId}/feedback`, { rating: 'up', messageText: '' })).status).toBe(200);
});
