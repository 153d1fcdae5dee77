/*
 * Ties a coach chat to whichever hand a replay shows. From `start` on, `follow` hears each change
 * of the replay: it empties the chat when the hand changes and reads the stored history once a
 * chat id is there. `ask` builds a question from the present state of the replay, and `keepChat`
 * writes the id that comes back to the replay, the list of hands and the database.
 * `isHistoryWanted` links these paths, so that a history is not read over a conversation already
 * under way.
 */
import type { FocusSnapshot } from '../../bridge/service';
import { analytics } from '../analytics';
import { type CoachChatMessage, createCoachChat } from '../chat/coachChat';
import { progressStore } from '../progress/progressStore';
import { type HandAnalysisRecord, isStudyAnalysis, type Replay, type ReplayHand } from '../replay';
import { getSnapshotAt } from '../replay/hand/handAnalysis';
import { isBeforePlay } from '../replay/stepping';
import { studyHandKey } from '../solves';
import COACH_QUICK_SUGGESTIONS from './data/coachQuickSuggestions.json';

export type HandChat = ReturnType<typeof createHandChat>;
export type QuestionOptions = {
  source?: 'typed' | 'suggestion_dropdown' | 'quick_suggestion' | 'hand_controls';
  isRetry?: boolean;
};

const NOT_ANALYZED =
  "This hand needs to be analyzed first. Click 'Analyze Hand' to get started, then you can chat with the coach.";
const NO_HAND = 'No hand selected. Please select a hand to start coaching.';

/** The conversation about the hand of a replay. With another hand it is another one, and a hand keeps its own. */
export function createHandChat(replay: Replay) {
  const chat = createCoachChat({
    streams: { idPrefix: 'coach', channelPrefix: 'coach-hand-' },
    texts: {
      unfinished: "I couldn't finish that answer.",
      unsent: 'Sorry, I encountered an error processing your message. Please try again.',
    },
  });
  // Taken at creation, so that a hand which is already open doesn't count as a change on `start`.
  let shownHand = replay.getState().hand?._id;
  /** The stored analysis, which knows the chat, comes later than its hand. */
  let isHistoryWanted = true;

  function follow() {
    const { hand, analysisData } = replay.getState();
    if (hand?._id !== shownHand) {
      shownHand = hand?._id;
      isHistoryWanted = true;
      chat.reset();
    }
    if (!isHistoryWanted || !hand || !analysisData?.chatId) return;
    // Lowered before the read, because `follow` runs on every change of the replay and would
    // otherwise read the same history again and again.
    isHistoryWanted = false;
    void chat.readHistory(analysisData.chatId);
  }

  function ask(text: string, { source = 'typed', isRetry = false }: QuestionOptions = {}) {
    const state = replay.getState();
    const { hand, analysisData } = state;
    // The id held by the chat wins over the stored one, which may lag behind it. With either id a
    // question can be asked even if the hand has no decisions.
    const chatId = chat.store.getState().chatId ?? analysisData?.chatId ?? undefined;
    const handId = hasDecisions(hand, analysisData) ? studyHandKey(hand) : null;
    if (!hand || (!chatId && handId === null)) {
      console.warn('No chat ID or remote hand ID available. Hand may not be analyzed/synced yet.');
      return chat.addNote(hand ? NOT_ANALYZED : NO_HAND);
    }

    // Counted before the question is added. After two questions a new one gets index 3, while a
    // retry of the second stays 2, since its question is still in the list.
    const askedBefore = chat.store.getState().messages.filter(({ isUser }) => isUser).length;
    analytics.coachChatMessage({
      surface: location.hash.split(/[/?]/)[1] || 'home',
      source: isRetry ? 'retry' : source,
      quick_suggestion: COACH_QUICK_SUGGESTIONS.includes(text) ? text : null,
      message_length: text.length,
      message_index: askedBefore + (isRetry ? 0 : 1),
      hand_id: chatId ? null : handId,
      is_study_hand: isStudyAnalysis(hand.analysis ?? analysisData),
    });
    void progressStore.getState().completeTask('askCoach');
    // `keepChat` will put the new id into the analysis, which wakes `follow`. With the flag still
    // up, that would read the history into the running reply.
    isHistoryWanted = false;
    chat.ask({
      message: text,
      chatId,
      about: handId === null ? {} : { handId: String(handId) },
      focusSnapshot: focusOf(state),
      isRetry,
      // Holds on to the hand of this moment, because the id may arrive after another hand is
      // shown.
      onChat: id => keepChat(replay, hand, id),
    });
  }

  return {
    store: chat.store,
    ask,
    retry({ id, retryText }: CoachChatMessage) {
      if (!retryText) return;
      chat.remove(id);
      ask(retryText, { isRetry: true });
    },
    /** Answers what ends the conversation. */
    start() {
      chat.prepare();
      // Raised again so that a chat started anew reads its history. `follow` is called once by
      // hand, as the subscription tells only later changes.
      isHistoryWanted = true;
      follow();
      const unfollow = replay.subscribe(follow);
      return () => {
        unfollow();
        chat.close();
      };
    },
  };
}

/**
 * Either source will do, the analysis in the replay or the one on the hand. An empty list of
 * snapshots counts as none.
 */
export const hasDecisions = (hand: ReplayHand | null, analysisData: HandAnalysisRecord | null) =>
  [analysisData, hand?.analysis].some(analysis => Boolean(analysis?.snapshots?.length));

function focusOf(state: ReturnType<Replay['getState']>): FocusSnapshot {
  const { snapshots, decisionPointIndices } = state.analysisData ?? {};
  const index = state.getCurrentSnapshotIndex();
  const point = decisionPointIndices?.find(({ snapshotIndex }) => snapshotIndex === index);
  return {
    index,
    street: getSnapshotAt(snapshots, index)?.street,
    actionIndex: point?.actionIndex,
    ...(isBeforePlay(state) && { isAtStart: true }),
  };
}

/** The chat belongs to the hand that was asked about, whichever is shown by now. */
function keepChat(replay: Replay, asked: ReplayHand, chatId: string | null) {
  // Works on one reading of the state, and null and undefined ids count as equal, so an unchanged
  // id causes no update.
  const { hand, hands, analysisData } = replay.getState();
  const isAsked = ({ _id }: ReplayHand) => _id === asked._id;
  const place = hands.findIndex(isAsked);
  const listed = hands[place]?.analysis;
  if (hand && isAsked(hand) && (analysisData?.chatId ?? null) !== chatId) {
    replay.setState({ analysisData: { ...analysisData, chatId } });
  }
  // An unlisted hand has place -1, and `with(-1, …)` would overwrite the last hand. `listed` is
  // undefined then, which keeps it out of here.
  if (listed && (listed.chatId ?? null) !== chatId) {
    replay.setState({ hands: hands.with(place, { ...hands[place], analysis: { ...listed, chatId } }) });
  }
  // A hand without a local id has no row to update, so its chat is kept in memory only.
  if (asked.id === undefined) return;
  window.ostelvan.db
    .updateAnalysis(asked.id, { chat_id: chatId })
    .catch(error => console.error('Failed to keep the chat of a hand:', error));
}
