/** What a file may lack although its migrations are recorded. */
export type LaterColumn = [table: string, column: string, type: string];
export type IndexPatch = [name: string, table: string, columns: string, onlyWhere?: string];

/** Columns of the base tables that early versions made without. */
export const BASE_COLUMNS: LaterColumn[] = [
  ['hands', 'is_showdown', 'INTEGER DEFAULT 0'],
  ['hands', 'is_favorite', 'INTEGER DEFAULT 0'],
  ['hands', 'tags', "TEXT DEFAULT '[]'"],
  ['hands', 'notes', 'TEXT'],
  ['hands', 'is_rainbow', 'INTEGER DEFAULT 0'],
  ['hands', 'is_two_tone', 'INTEGER DEFAULT 0'],
  ['hands', 'is_monotone', 'INTEGER DEFAULT 0'],
  ['hands', 'is_broadway', 'INTEGER DEFAULT 0'],
  ['hands', 'is_paired', 'INTEGER DEFAULT 0'],
  ['hands', 'is_three_of_a_kind', 'INTEGER DEFAULT 0'],
  ['hands', 'highest_card', 'TEXT'],
  ['sessions', 'milestones', 'TEXT'],
  ['sessions', 'analysis_summary', 'TEXT'],
  ['sessions', 'analysis_complete', 'INTEGER DEFAULT 0'],
  ['sessions', 'red_line_bb', 'REAL DEFAULT 0'],
  ['sessions', 'showdown_count', 'INTEGER DEFAULT 0'],
  ['hand_analysis', 'analysis_source', "TEXT DEFAULT 'synced'"],
  ['hand_analysis', 'chat_id', 'TEXT'],
  ['hand_analysis', 'study', 'TEXT'],
];

/** Columns that migrations of early versions may have left out, and the two that no migration makes. */
export const MIGRATED_COLUMNS: LaterColumn[] = [
  ['sessions', 'source_file_path', 'TEXT'],
  ['sessions', 'play_start', 'TEXT'],
  ['sessions', 'play_end', 'TEXT'],
  ['sessions', 'active_ms', 'INTEGER'],
  ['sessions', 'is_collection', 'INTEGER NOT NULL DEFAULT 0'],
  ['sessions', 'collection_stakes', 'TEXT'],
  ['sessions', 'uploaded_hand_count', 'INTEGER'],
  ['sittings', 'vpip_hands', 'INTEGER DEFAULT 0'],
  ['sittings', 'vpip_pct', 'REAL DEFAULT 0'],
  ['sittings', 'pfr_pct', 'REAL DEFAULT 0'],
  ['sittings', 'three_bet_pct', 'REAL DEFAULT 0'],
  ['sittings', 'aggression', 'REAL DEFAULT 0'],
  ['sittings', 'uploaded_hand_count', 'INTEGER'],
];

export const HAND_INDEXES: IndexPatch[] = [
  ['idx_hands_is_showdown', 'hands', 'is_showdown'],
  ['idx_sessions_source_file_path', 'sessions', 'source_file_path'],
  ['idx_hands_highest_card', 'hands', 'highest_card'],
  ['idx_hands_board_texture', 'hands', 'is_rainbow, is_two_tone, is_monotone'],
  ['idx_hands_board_struct', 'hands', 'is_broadway, is_paired'],
];

/** What lists show of an analysis. Its other columns are hundreds of times as long. */
export const ANALYSIS_INDEX: IndexPatch = [
  'idx_hand_analysis_in_short',
  'hand_analysis',
  'hand_id, headline, hand_score, mistakes, study',
];

/** An index holds the answer, not the notes: each letter of a long one would be written into every index. */
export const HAS_NOTES = "(notes IS NOT NULL AND notes NOT IN ('', '{}', 'null'))";

/** All that the hand library filters by, besides the time. */
const FILTERED_COLUMNS = `hero_winning_bb, effective_stack, hero_cards, hero_position, pot_type, total_pot_bb,
  room, is_vpip, is_favorite, analysis_status, is_rainbow, is_two_tone, is_monotone, is_paired, is_broadway, highest_card, tags,
  ${HAS_NOTES}`;
const libraryIndex = (name: string, columns: string, onlyWhere?: string): IndexPatch => [
  `idx_hands_by_${name}`,
  'hands',
  `${columns}, ${FILTERED_COLUMNS}`,
  onlyWhere,
];

/** What the player has worked on: a small part of his hands. */
export const IS_MARKED = `(${HAS_NOTES} OR tags <> '[]' OR analysis_status = 'complete')`;

/**
 * The hand library's indexes sort by these, each a column or a coarser step of it. Sorted by its exact stack, nearly every new
 * hand would change a page of the file of its own, and a large import would take half as long again. In steps, a hundred new
 * hands share a few pages; what lies in a step is sorted when it is read.
 */
export const LIBRARY_STEPS = {
  timestamp: (time: string) => time,
  hero_winning_bb: (resultBb: string) => `ROUND(${resultBb})`,
  effective_stack: (stackBb: string) => `CAST(${stackBb} / 5 AS INTEGER)`,
};

/**
 * One for each column that the hand library sorts by, since a page is found by walking from its first row, and one for what is
 * so rare that the walk would be long.
 */
export const LIBRARY_INDEXES: IndexPatch[] = [
  libraryIndex('time', 'timestamp, id'),
  libraryIndex('result', `${LIBRARY_STEPS.hero_winning_bb('hero_winning_bb')}, id, timestamp`),
  libraryIndex('stack', `${LIBRARY_STEPS.effective_stack('effective_stack')}, id, timestamp`),
  libraryIndex('mark', 'timestamp, id', IS_MARKED),
];

/** Rebuilds the sittings without reading a single record. */
export const SITTING_INDEX: IndexPatch = [
  'idx_hands_sitting_recompute',
  'hands',
  'session_id, timestamp, id, sitting_id, hero_winning_bb, is_vpip, is_pfr',
];

/** The big blind of hands in no sitting, such as those of collections. Their records take a hundred times as long to read. */
export const LOOSE_BLINDS_INDEX: IndexPatch = [
  'idx_hands_loose_blinds',
  'hands',
  "session_id, hero_position, hero_winning_bb, IIF(json_valid(raw_data), raw_data, NULL) ->> '$.header.bb'",
  'sitting_id IS NULL AND tournament_id IS NULL',
];

export const FACT_INDEXES: IndexPatch[] = [
  ['idx_sf_hero_ts', 'spot_fact_v1', 'actor_is_hero, ts'],
  ['idx_sf_session_hero', 'spot_fact_v1', 'session_id, actor_is_hero, spot_type_id'],
];
export const LINE_INDEX: IndexPatch = ['idx_sf_line_prefix', 'spot_fact_v1', 'line_prefix, taken_action_id'];
