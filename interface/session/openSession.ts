import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { HandRow, SessionRow, SittingRow } from '../../bridge/rows';
import { countOf } from '../../words/forms';
import type { SessionHand } from './sessionHand';

export type SessionContainer = { kind: 'session' | 'sitting'; id: number };

/** What the page shows of a session or a sitting. */
export type ShownSession = Pick<
  SessionRow,
  | 'id'
  | 'title'
  | 'filename'
  | 'room'
  | 'game_type'
  | 'stakes'
  | 'hand_count'
  | 'watched_count'
  | 'hero_win_loss_bb'
  | 'vpip_pct'
  | 'pfr_pct'
  | 'three_bet_pct'
  | 'session_start'
  | 'session_end'
  | 'created_at'
  | 'active_ms'
  | 'is_collection'
  | 'collection_stakes'
  | 'remote_id'
  | 'uploaded_hand_count'
  | 'milestones'
  | 'analysis_summary'
  | 'analysis_complete'
>;

export type HandEntries = Partial<Pick<HandRow, 'tags' | 'notes'>> & {
  /** The newest notes could not be stored. */
  hasUnsavedNotes?: boolean;
};

type OpenSession = {
  state: 'loading' | 'missing' | 'failed' | 'open';
  session: ShownSession | null;
  /** In the order in which they were played. They come in slices. */
  hands: SessionHand[];
  hasAllHands: boolean;
  /** What the hero won in each of all hands, in big blinds. It is there long before they are. */
  results: number[] | null;
  /** The hand on the table, or the last that was there. */
  hand: HandRow | null;
  /** The hand that was chosen but can't be read. */
  brokenHandId: number | null;
  /** What the player has entered since the hands were read, by hand. */
  entries: ReadonlyMap<number, HandEntries>;
  /** The player wants something that needs an account. */
  isSignInAsked: boolean;
};

export const NOTHING_OPEN: OpenSession = {
  state: 'loading',
  session: null,
  hands: [],
  hasAllHands: false,
  results: null,
  hand: null,
  brokenHandId: null,
  entries: new Map(),
  isSignInAsked: false,
};

/** The session or sitting on the session page. Which hand is chosen, and how the list is sorted, the replay knows. */
export const openSession = createStore<OpenSession>(() => NOTHING_OPEN);

export const useOpenSession = <T>(select: (state: OpenSession) => T) => useStore(openSession, select);

export const sittingAsSession = (sitting: SittingRow): ShownSession => ({
  ...sitting,
  title: sitting.title || countOf(sitting.table_count, 'table'),
  filename: '',
  game_type: 'cashgame',
  is_collection: 0,
  collection_stakes: null,
});
