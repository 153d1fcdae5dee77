import type {
  CoachChatHistory,
  CoachChatRequest,
  CoachFeedback,
  CoachHistoryMessage,
  CoachTurn,
} from '../../bridge/service';
import { Answer, type Endpoints, forUser, refuse, type UserCall } from '../ground/http';
import type { State } from '../ground/state';
import { areNamedIds } from '../hands/handEndpoints';
import type { StoredHand } from '../hands/handStorage';
import { type CoachParts, startAnswering } from './answerTurns';
import { openCoachStorage, type StoredChat, type StoredTurn } from './coachStorage';

const NO_CHAT = refuse(404, 'There is no such chat');
const NO_HAND = refuse(404, 'There is no such hand');
const NO_SPOT = refuse(404, 'There is no such spot');
const NOT_READY = refuse(
  409,
  'This hand is still being solved. Coach opens once its score is ready.',
  'STUDY_NOT_READY',
);

/** Whoever asks may name the channel of his answer, but none on which others are told something. */
const COACH_CHANNEL = /^coach-\w+-[\w-]+$/;
const LONGEST_QUESTION = 4000;

/**
 * The coach about solved hands and drilled spots. A question that the end of the service interrupts is answered after the next
 * start.
 */
export function startCoach({ state, ...parts }: Omit<CoachParts, 'coach'> & { state: State }) {
  const { hands, spots } = parts;
  const coach = openCoachStorage(state);
  const { answer, stop } = startAnswering({ ...parts, coach });

  /** An endpoint for one of the user's own chats. */
  const forChat = <Value>(endpoint: (chat: StoredChat, call: UserCall) => Value) =>
    forUser(call => {
      const chat = coach.chatOf(call.user.id, call.params.chatId!);
      return chat ? endpoint(chat, call) : NO_CHAT;
    });

  /** The chat in which something is asked, or why it can't be asked. */
  function chatFor(
    userId: string,
    known: StoredChat | null,
    { handId, drillSpotId }: Pick<CoachChatRequest, 'handId' | 'drillSpotId'>,
  ) {
    const spotId = known ? known.spot_id : drillSpotId;
    if (spotId != null) {
      return spots.has(userId, String(spotId)) ? coach.chatAbout(userId, { spotId: String(spotId) }) : NO_SPOT;
    }
    const hand = hands.handOf(userId, String(known?.hand_id ?? handId));
    if (!hand) return known ? NO_CHAT : NO_HAND;
    if (!isStudied(hand)) return NOT_READY;
    const chat = known ?? coach.chatAbout(userId, { handId: hand.id });
    if (!known) hands.linkChat(hand.id, String(chat.id));
    return chat;
  }

  const endpoints: Endpoints = {
    'POST /v1/coach/chat': forUser(({ user, body }) => {
      const { message, chatId, handId, drillSpotId, focusSnapshot, streamChannel } = body as Partial<CoachChatRequest>;
      if (typeof message !== 'string' || !message.trim()) return refuse(400, 'There is no question');
      if (message.length > LONGEST_QUESTION) return refuse(400, 'The question is too long');
      if (streamChannel !== undefined && !COACH_CHANNEL.test(String(streamChannel))) {
        return refuse(400, 'A reply is told on a channel of the coach');
      }
      const known = chatId === undefined ? null : coach.chatOf(user.id, String(chatId));
      if (chatId !== undefined && !known) return NO_CHAT;
      const chat = chatFor(user.id, known, { handId, drillSpotId });
      if (chat instanceof Answer) return chat;

      const focusIndex = Number(focusSnapshot?.isAtStart ? Number.NaN : (focusSnapshot?.index ?? Number.NaN));
      const turn = coach.addTurn({
        chat_id: chat.id,
        question: message.trim(),
        focus_index: Number.isInteger(focusIndex) ? focusIndex : null,
        channel: streamChannel ?? null,
      });
      void answer(turn);
      return {
        status: 'accepted',
        data: { chatId: String(chat.id), turnId: String(turn.id), turn: { status: turn.status } },
      };
    }),

    'GET /v1/coach/chat/:chatId': forChat(
      ({ id, hand_id }, { user }): CoachChatHistory => ({
        status: 'success',
        data: {
          _id: String(id),
          messages: [
            ...(hand_id === null ? [] : openingOf(String(hand_id), hands.handOf(user.id, String(hand_id)))),
            ...coach.turnsOf(id).flatMap(messagesOf),
          ],
        },
      }),
    ),
    'GET /v1/coach/chat/:chatId/turns/:turnId': forChat(({ id }, { params }) => {
      const turn = coach.turn(params.turnId!);
      return turn?.chat_id === id
        ? { status: 'success', data: turnOf(turn) }
        : refuse(404, 'There is no such question');
    }),

    'POST /v1/coach/chats/known': forUser(({ user, body: { named } }) => {
      if (!areNamedIds(named)) return refuse(400, 'Each of the named has an id and a playedHand');
      const handOf = (chatId: string) => String(coach.chatOf(user.id, chatId)?.hand_id);
      return { data: named.map(({ id, playedHand }) => hands.isOf(user.id, { id: handOf(id), playedHand })) };
    }),
    'POST /v1/coach/chats/:chatId/feedback': forChat(({ id }, { body }) => {
      const { rating, comment, messageText } = body as Partial<CoachFeedback>;
      if (rating !== 'up' && rating !== 'down') return refuse(400, 'A rating is "up" or "down"');
      coach.addFeedback(id, {
        rating,
        comment: typeof comment === 'string' ? comment : undefined,
        messageText: String(messageText ?? ''),
        platform: '',
      });
      return { status: 'success' };
    }),
  };

  for (const turn of coach.unfinishedTurns()) void answer(turn);
  return { endpoints, stop };
}

/** Solved, or known to have no solve. */
const isStudied = ({ analysis }: StoredHand) =>
  Boolean(analysis?.studySummary || analysis?.studyUnsupported || analysis?.studyFailed);

/** A chat begins with the hand and what was said about it at first. */
const openingOf = (handId: string, hand: StoredHand | null): CoachHistoryMessage[] => [
  { role: 'user', content: { handId } },
  {
    role: 'assistant',
    content: [hand?.analysis?.headline, hand?.analysis?.tlDr].filter(Boolean).join('\n\n'),
    metadata: { isInitialAnalysis: true },
  },
];

function messagesOf({ question, status, reply, asked_at: timestamp }: StoredTurn): CoachHistoryMessage[] {
  const asked: CoachHistoryMessage = { role: 'user', content: question, timestamp };
  if (status === 'running') return [asked];
  return [asked, { role: 'assistant', content: reply ?? { failed: true }, timestamp }];
}

const turnOf = ({ status, reply }: StoredTurn): CoachTurn => ({ status, ...(reply !== null && { content: reply }) });
