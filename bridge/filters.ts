/** What the page asks of lists. A text, number or list that is empty or 0 sets no condition. */

export type SessionFilter = {
  room?: string;
  sync_status?: string;
  startDate?: string;
  endDate?: string;
  /**
   * `false` is a condition of its own here, since the rule above lets just texts, numbers and
   * lists be empty; leave the field out to get both kinds.
   */
  analysis_complete?: boolean;
  limit?: number;
  offset?: number;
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
  /** Ignored beside `hero_combo`. */
  search?: string;
  startDate?: string;
  endDate?: string;
  /**
   * The `string & {}` accepts other texts while editors still suggest the names in `HandOrder`; a
   * plain `string` would swallow them.
   */
  sortBy?: HandOrder | (string & {});
  limit?: number;
  offset?: number;
};

export type HandOrder = 'session_order' | 'oldest' | 'profit' | 'loss' | 'stack_high' | 'stack_low' | 'recent';

export type PerformanceFilter = {
  gameType?: 'cash' | 'mtt' | (string & {});
  /**
   * Both ends are required, so a range open on one side can't be expressed.
   */
  dateRange?: { start: string; end: string };
  limit?: number;
};
