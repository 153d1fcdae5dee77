import type { CoachFeedback } from '../../bridge/service';
import type { State } from '../ground/state';

export type CoachStorage = ReturnType<typeof openCoachStorage>;

/** A question of the player and, once it is written, the reply. */
export type StoredTurn = {
  id: number;
  chat_id: number;
  user_id: string;
  hand_id: number | null;
  spot_id: string | null;
  question: string;
  /** The decision that the player looked at. */
  focus_index: number | null;
  channel: string | null;
  status: 'running' | 'done' | 'failed';
  reply: string | null;
  asked_at: string;
};
/** About a hand or about a drilled spot. */
export type StoredChat = { id: number; hand_id: number | null; spot_id: string | null };
type NewTurn = Pick<StoredTurn, 'chat_id' | 'question' | 'focus_index' | 'channel'>;

/** What players and coach have said to each other. A hand has one chat, and so has a spot. */
export function openCoachStorage(state: State) {
  const insertChat = state.prepare('INSERT OR IGNORE INTO coach_chats (user_id, hand_id, spot_id) VALUES (?, ?, ?)');
  const readChatAbout = state.prepare<[handId: string | null, spotId: string | null], StoredChat>(
    'SELECT * FROM coach_chats WHERE hand_id = ? OR spot_id = ?',
  );
  const readChat = state.prepare<[id: string, userId: string], StoredChat>(
    'SELECT * FROM coach_chats WHERE id = ? AND user_id = ?',
  );
  const insertTurn = state.prepare<[NewTurn & { asked_at: string }]>(`
    INSERT INTO coach_turns (chat_id, question, focus_index, channel, asked_at)
    VALUES (@chat_id, @question, @focus_index, @channel, @asked_at)
  `);
  const turns =
    'SELECT coach_turns.*, user_id, hand_id, spot_id FROM coach_turns JOIN coach_chats ON chat_id = coach_chats.id';
  const readTurn = state.prepare<[id: string | number | bigint], StoredTurn>(`${turns} WHERE coach_turns.id = ?`);
  const readTurns = state.prepare<[chatId: number], StoredTurn>(`${turns} WHERE chat_id = ? ORDER BY coach_turns.id`);
  const readUnfinished = state.prepare<[], StoredTurn>(`${turns} WHERE status = 'running'`);
  const endTurn = state.prepare('UPDATE coach_turns SET status = ?, reply = ? WHERE id = ?');
  const insertFeedback = state.prepare(
    'INSERT INTO coach_feedback (chat_id, rating, comment, reply, sent_at) VALUES (?, ?, ?, ?, ?)',
  );

  return {
    chatOf: (userId: string, id: string) => readChat.get(id, userId) ?? null,
    /** The chat about a hand or a spot, made when there is none yet. */
    chatAbout(userId: string, { handId, spotId }: { handId?: string; spotId?: string }): StoredChat {
      const about = [handId ?? null, spotId ?? null] as const;
      insertChat.run(userId, ...about);
      return readChatAbout.get(...about)!;
    },
    addTurn: (turn: NewTurn): StoredTurn =>
      readTurn.get(insertTurn.run({ ...turn, asked_at: new Date().toISOString() }).lastInsertRowid)!,
    turn: (id: string) => readTurn.get(id) ?? null,
    turnsOf: (chatId: number) => readTurns.all(chatId),
    unfinishedTurns: () => readUnfinished.all(),
    endTurn: (id: number, status: 'done' | 'failed', reply: string | null) => void endTurn.run(status, reply, id),
    addFeedback: (chatId: number, { rating, comment, messageText }: CoachFeedback) =>
      void insertFeedback.run(chatId, rating, comment, messageText, new Date().toISOString()),
  };
}
