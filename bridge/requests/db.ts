import type {
  HandAnalysisRow,
  HandRow,
  LibraryHandRow,
  ListedHandRow,
  RoomConfigRow,
  SessionRow,
  SittingRow,
} from '../rows';
import { request } from './request';

/** The stored hands, and what the player has set. */
export const dbRequests = {
  'db:getSessions': request<(filter?: SessionFilter) => SessionRow[]>(),
  'db:getSittings': request<(filter?: Pick<SessionFilter, 'withoutMilestones'>) => SittingRow[]>(),
  'db:getTournamentBuyIns': request<(sessionIds: number[]) => Record<string, string>>(),
  'db:getTournamentEnds': request<(sessionIds: number[]) => Record<string, TournamentEnd>>(),
  'db:getSessionSittingLinks': request<() => SessionSittingLink[]>(),
  'db:getSitting': request<(sittingId: number) => SittingRow | null>(),
  'db:getSession': request<(sessionId: number) => SessionRow | null>(),
  'db:insertSession': request<(session: Partial<SessionRow>) => number>(),
  'db:updateSession': request<(sessionId: number, changes: Partial<SessionRow>) => Done>(),
  'db:deleteSession': request<(sessionId: number) => Done>(),
  'db:deleteSessions': request<(sessionIds: number[]) => Done>(),
  'db:setSessionCollection': request<(sessionId: number, isCollection: boolean) => Done>(),
  'db:getHands': request<(filter?: HandLibraryFilter) => HandRow[]>(),
  'db:getListedHands': request<(filter?: HandLibraryFilter) => ListedHandRow[]>(),
  /** The hand library. Unlike the lists above it fails when the hands can't be read. */
  'db:getLibraryHands': request<(filter?: HandLibraryFilter) => LibraryHandRow[]>(),
  'db:getHandResults': request<(container: HandContainer) => number[]>(),
  'db:getHand': request<(handId: number) => HandRow | null>(),
  'db:insertHand': request<(hand: Partial<HandRow>) => number>(),
  'db:insertHandsBatch': request<(hands: Partial<HandRow>[]) => DoneCount>(),
  'db:updateHand': request<(handId: number, changes: Partial<HandRow>) => Done>(),
  'db:deleteHand': request<(handId: number) => Done>(),
  'db:deleteHands': request<(handIds: number[]) => DoneCount>(),
  'db:getHandNotes': request<(handId: number) => { success: true; notes: string | null }>(),
  'db:updateHandNotes': request<(handId: number, notes: string) => Done>(),
  'db:getPerformanceData': request<(filter?: PerformanceFilter) => PerformanceHandRow[]>(),
  'db:getSessionPerformanceData': request<(filter?: PerformanceFilter) => SessionPerformanceRow[]>(),
  'db:getDashboardStats': request<() => DashboardStats>(),
  'db:getCashoutHeroes': request<() => string[]>(),
  'db:getAnalysis': request<(handId: number) => HandAnalysisRow | null>(),
  'db:insertAnalysis': request<(analysis: Partial<HandAnalysisRow>) => number>(),
  'db:updateAnalysis': request<(handId: number, changes: Partial<HandAnalysisRow>) => Done>(),
  'db:getRoomConfigs': request<() => RoomConfigRow[]>(),
  'db:getRoomConfig': request<(roomName: string) => RoomConfigRow | null>(),
  'db:upsertRoomConfig': request<(config: Partial<RoomConfigRow> & { room_name: string }) => Done>(),
  'db:getPreference': request<(key: string) => string | null>(),
  'db:setPreference': request<(key: string, value: unknown) => Done>(),
  'db:getAllPreferences': request<() => Record<string, unknown>>(),
  'db:updateSettings': request<(settings: Record<string, unknown>) => Done>(),
  'db:clearAllData': request<() => Done>(),
  'db:resetDatabase': request<() => Done>(),
};

/** What the page asks of lists. A text, number or list that is empty or 0 sets no condition. */

export type SessionFilter = {
  room?: string;
  sync_status?: string;
  startDate?: string;
  endDate?: string;
  analysis_complete?: boolean;
  limit?: number;
  offset?: number;
  /** Milestones are long, and a list of thousands of rows is much quicker without them. */
  withoutMilestones?: boolean;
};

export type HandLibraryFilter = {
  session_id?: number;
  sitting_id?: number;
  room?: string;
  analysis_status?: string;
  is_vpip?: boolean;
  hero_position?: string;
  hero_positions?: string[];
  pot_type?: string;
  pot_types?: string[];
  pot_sizes?: string[];
  is_favorite?: boolean;
  is_analyzed?: boolean;
  has_notes?: boolean;
  stack_depths?: string[];
  result?: string;
  tags?: string[];
  textures?: string[];
  highest_cards?: string[];
  has_tags?: boolean;
  hero_combo?: { rank1: string; rank2: string; suited?: boolean };
  /** Each of these letters is the rank of one of the hero's cards. */
  hero_ranks?: string;
  is_pocket_pair?: boolean;
  is_suited?: boolean;
  /** Whether the player's decisions in it have a score. */
  has_score?: boolean;
  /** All of them lie on the board, such as ["Ah"]. */
  board_cards?: string[];
  /** Ignored beside `hero_combo`. */
  search?: string;
  startDate?: string;
  endDate?: string;
  sortBy?: HandOrder | (string & {});
  limit?: number;
  offset?: number;
  /** The last row that is known: the page begins behind it, whatever was stored or deleted meanwhile. Not for "session_order". */
  after?: HandPlace;
};

/** Where a hand stands in the orders by time, result and stack, for which any row of a hand will do, and in that by score. */
export type HandPlace = Pick<HandRow, 'id' | 'timestamp' | 'hero_winning_bb' | 'effective_stack'> &
  Partial<Pick<LibraryHandRow, 'hand_score'>>;

/** The session or the sitting that hands belong to. */
export type HandContainer = { session_id: number } | { sitting_id: number };

export type HandOrder =
  'session_order' | 'oldest' | 'profit' | 'loss' | 'stack_high' | 'stack_low' | 'recent' | ScoreOrder;

/** Only of the hand library. Hands without a score follow behind the others, the newest first. */
export type ScoreOrder = 'score_high' | 'score_low';

export type PerformanceFilter = {
  gameType?: 'cash' | 'mtt' | (string & {});
  dateRange?: { start: string; end: string };
  limit?: number;
};

export type Done = { success: true };

export type DoneCount = { success: true; count: number };

/** The part of a session that fell into one sitting: its hands, their result, and when the first and last were played. */
export type SessionSittingLink = { session_id: number; sitting_id: number } & Pick<
  SittingRow,
  'hand_count' | 'watched_count' | 'hero_win_loss_bb' | 'session_start' | 'session_end'
>;

export type PerformanceHandRow = Pick<
  HandRow,
  'id' | 'local_id' | 'session_id' | 'hero_winning_bb' | 'total_pot_bb' | 'hero_cards' | 'timestamp' | 'is_showdown'
> &
  Pick<SessionRow, 'game_type'>;

export type SessionPerformanceRow = Pick<
  SessionRow,
  'id' | 'session_start' | 'game_type' | 'hand_count' | 'hero_win_loss_bb' | 'red_line_bb' | 'showdown_count'
>;

/** Each hand counts once, however often it is stored. Only the four figures are there when the database is not. */
export type DashboardStats = {
  totalHands: number;
  totalSessions: number;
  /** Won in cash games, or in tournaments when that is all there is. */
  totalProfitBB: number;
  bb100: number;
  /** So many more are stored again with other files. */
  repeatedHands?: number;
  /** So many more were played without him. */
  watchedHands?: number;
  basis?: 'cash' | 'mtt';
  cashHands?: number;
  cashoutHands?: number;
  /** Null unless all of it is in one currency. */
  totalProfitMoney?: number | null;
  currency?: string;
  /** The currency of the most hands first. */
  profitByCurrency?: { currency: string; amount: number }[];
  tournaments?: TournamentStats | null;
};

/** How a tournament ended for the hero. What no hand tells is null. */
export type TournamentEnd = {
  place: number | null;
  /** Prizes and bounties less the price. */
  net: { amount: number; currency: string } | null;
  /** He is out, or has won. */
  isOver: boolean;
};

/** About the tournaments of one currency, the one that most were bought into with. Rooms with more of them stand first. */
export type TournamentStats = {
  currency: string;
  /** The average buy-in. */
  abi: number;
  abiTournaments: number;
  abiRooms: string[];
  /** Return on investment in percent, over the finished tournaments. */
  roi: number | null;
  roiTournaments: number;
  roiRooms: string[];
  roiBuyins: number;
  roiWon: number;
  otherCurrencyTournaments: number;
};
