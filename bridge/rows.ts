/** Rows of the local database as they reach the page: plain records, named and typed exactly as the tables have them. */

export type Flag = 0 | 1;
/** "error": the service has refused the file. */
export type SyncStatus = 'pending' | 'synced' | 'error';

/** One imported hand-history file, or one game of a file that holds several. A file that grows adds to its sessions. */
export type SessionRow = {
  id: number;
  local_id: string;
  /** The session's id on the service: always text, also when it looks like a number. Null while another service is in use. */
  remote_id: string | null;
  filename: string;
  /** The player's own file. Of a file with several games, our slice of it with the hands of this session. */
  file_path: string | null;
  /** Null until the file's hands are all stored. */
  file_hash: string | null;
  title: string | null;
  room: string | null;
  game_type: string | null;
  stakes: string | null;
  hand_count: number;
  /** Those of them that he only watched. */
  watched_count: number;
  vpip_hands: number;
  hero_win_loss_bb: number;
  vpip_pct: number;
  pfr_pct: number;
  three_bet_pct: number;
  aggression: number | null;
  session_start: string | null;
  session_end: string | null;
  milestones: string | null;
  analysis_summary: string | null;
  analysis_complete: Flag;
  red_line_bb: number;
  showdown_count: number;
  sync_status: SyncStatus;
  synced_at: string | null;
  created_at: string;
  /** The player's own file, where the session has only a slice of it. */
  source_file_path: string | null;
  play_start: string | null;
  play_end: string | null;
  sitting_id: number | null;
  active_ms: number | null;
  is_collection: Flag;
  collection_stakes: string | null;
  uploaded_hand_count: number | null;
  /** What is played for, such as "$", "RSD" or "play" for play chips. */
  currency: string | null;
  /** Who gave `remote_id`. */
  remote_source: string | null;
  /** The service has results, or will have them, that are not stored here. */
  results_due: Flag;
};

/** One stored hand. `raw_data` holds its `HandRecord` as JSON. */
export type HandRow = {
  id: number;
  local_id: string;
  remote_id: string | null;
  session_id: number;
  index_in_session: number | null;
  raw_data: string;
  hand_id: string | null;
  room: string | null;
  timestamp: string | null;
  hero_position: string | null;
  hero_cards: string | null;
  hero_winning_bb: number | null;
  total_pot_bb: number | null;
  is_vpip: Flag;
  is_pfr: Flag;
  pot_type: string | null;
  effective_stack: number | null;
  is_showdown: Flag;
  is_favorite: Flag;
  /** JSON list of tag ids. */
  tags: string;
  notes: string | null;
  is_rainbow: Flag;
  is_two_tone: Flag;
  is_monotone: Flag;
  is_broadway: Flag;
  is_paired: Flag;
  is_three_of_a_kind: Flag;
  highest_card: string | null;
  analysis_status: AnalysisStatus | null;
  analyzed_at: string | null;
  created_at: string;
  sitting_id: number | null;
  tournament_id: string | null;
  cashout_hero: string | null;
  hero_tourney_won: number | null;
  hero_finished: Flag | null;
  remote_source: string | null;
};

/** What a long list shows of each hand. The record itself is read when the hand is opened. */
export type ListedHandRow = Pick<
  HandRow,
  | 'id'
  | 'remote_id'
  | 'session_id'
  | 'index_in_session'
  | 'hand_id'
  | 'hero_position'
  | 'hero_cards'
  | 'hero_winning_bb'
  | 'total_pot_bb'
  | 'effective_stack'
  | 'is_vpip'
  | 'is_showdown'
  | 'tags'
  | 'notes'
  | 'analysis_status'
> & {
  /** In chips. Null, like what follows, when the record can't be read. */
  hero_winning: number | null;
  saw_flop: Flag | null;
  saw_turn: Flag | null;
  saw_river: Flag | null;
  game_type: string | null;
  small_blind: number | null;
  big_blind: number | null;
  /** Some columns of its `HandAnalysisRow`, as a JSON record. Null until the hand is analysed. */
  analysis: string | null;
};

/** What the hand library shows of each hand. */
export type LibraryHandRow = ListedHandRow &
  Pick<HandRow, 'room' | 'timestamp' | 'is_pfr' | 'pot_type'> & {
    /** Cards in the order in which they were dealt, as a JSON record. Null when there is no board. */
    board: string | null;
    seats: number | null;
    is_three_bet: Flag | null;
    is_four_bet: Flag | null;
    is_all_in: Flag | null;
    /** From 0 to 100, like what follows only once the hand is analysed. */
    hand_score: number | null;
    headline: string | null;
    /** Those that an analysis without a solve has found. */
    mistakes: number | null;
  };

export type AnalysisStatus = 'pending' | 'analyzing' | 'complete' | 'error';

/** A run of cash hands at one room, stake and currency without a long pause, over any number of tables. */
export type SittingRow = {
  id: number;
  room: string | null;
  stakes: string | null;
  day_key: string | null;
  session_start: string | null;
  session_end: string | null;
  hand_count: number;
  /** Those of them that he only watched. */
  watched_count: number;
  hero_win_loss_bb: number;
  table_count: number;
  active_ms: number;
  vpip_hands: number;
  vpip_pct: number;
  pfr_pct: number;
  three_bet_pct: number;
  aggression: number;
  remote_id: string | null;
  title: string | null;
  analysis_summary: string | null;
  milestones: string | null;
  analysis_complete: Flag;
  sync_status: SyncStatus;
  synced_at: string | null;
  created_at: string;
  uploaded_hand_count: number | null;
  currency: string | null;
  remote_source: string | null;
  results_due: Flag;
};

/** The service's analysis of one hand. */
export type HandAnalysisRow = {
  id: number;
  hand_id: number;
  headline: string | null;
  tldr: string | null;
  hand_score: number | null;
  snapshots: string | null;
  mistakes: string | null;
  decision_point_indices: string | null;
  player_range_refs: string | null;
  analysis_source: 'synced' | 'one_off';
  chat_id: string | null;
  model_used: string | null;
  tokens_used: number | null;
  generated_at: string | null;
  created_at: string;
  study: string | null;
  /** Who gave `chat_id`. */
  remote_source: string | null;
};

/** One poker room's hand-history folder. */
export type RoomConfigRow = {
  id: number;
  room_name: string;
  display_name: string;
  icon_name: string | null;
  folder_path: string | null;
  enabled: Flag;
  auto_watch: Flag;
  last_scanned_at: string | null;
  files_found: number;
  hands_imported: number;
  created_at: string;
};
