import type { HandLibraryFilter, HandOrder } from '../../../bridge/requests/db';
import type { HandRow, ListedHandRow } from '../../../bridge/rows';
import type { Connection } from '../connection';
import { anyLabel, type Conditions, conditionsOf, isIn } from './conditions';

const ORDERS = new Map<string, string>(
  Object.entries({
    session_order: 'index_in_session, timestamp, id',
    oldest: 'timestamp, id',
    profit: 'hero_winning_bb DESC, id DESC',
    loss: 'hero_winning_bb, id DESC',
    stack_high: 'effective_stack DESC, id DESC',
    stack_low: 'effective_stack, id DESC',
    recent: 'timestamp DESC, id DESC',
  } satisfies Record<HandOrder, string>),
);

const POT_SIZES = new Map([
  ['0-10bb', 'total_pot_bb <= 10'],
  ['10-20bb', 'total_pot_bb > 10 AND total_pot_bb <= 20'],
  ['20-50bb', 'total_pot_bb > 20 AND total_pot_bb <= 50'],
  ['50-100bb', 'total_pot_bb > 50 AND total_pot_bb <= 100'],
  ['100+bb', 'total_pot_bb > 100'],
]);

const STACK_DEPTHS = new Map([
  ['0-20', 'effective_stack <= 20'],
  ['20-50', 'effective_stack > 20 AND effective_stack <= 50'],
  ['50-100', 'effective_stack > 50 AND effective_stack <= 100'],
  ['100-200', 'effective_stack > 100 AND effective_stack <= 200'],
  ['200+', 'effective_stack > 200'],
]);

const TEXTURES = new Map([
  ['rainbow', 'is_rainbow = 1'],
  ['twotone', 'is_two_tone = 1'],
  ['monotone', 'is_monotone = 1'],
  ['paired', 'is_paired = 1'],
  ['broadway', 'is_broadway = 1'],
]);

const RESULTS = new Map([
  ['winners', 'hero_winning_bb > 0'],
  ['losers', 'hero_winning_bb < 0'],
]);

const CONDITIONS: Conditions<HandLibraryFilter> = {
  session_id: id => ['session_id = ?', id],
  sitting_id: id => ['sitting_id = ?', id],
  room: room => ['room = ?', room],
  analysis_status: status => ['analysis_status = ?', status],
  is_vpip: isVpip => ['is_vpip = ?', Number(isVpip)],
  is_favorite: isFavorite => ['is_favorite = ?', Number(isFavorite)],
  is_analyzed: isAnalyzed => ["(analysis_status IS 'complete') = ?", Number(isAnalyzed)],
  has_notes: hasNotes => ["(notes IS NOT NULL AND notes NOT IN ('', '{}', 'null')) = ?", Number(hasNotes)],
  has_tags: hasTags => (hasTags ? ["tags NOT IN ('[]', '')"] : null),
  hero_position: position => isIn('hero_position COLLATE NOCASE', positionNames([position])),
  hero_positions: positions => isIn('hero_position COLLATE NOCASE', positionNames(positions)),
  pot_type: potType => isIn('pot_type COLLATE NOCASE', [potType]),
  pot_types: potTypes => isIn('pot_type COLLATE NOCASE', potTypes),
  pot_sizes: labels => anyLabel(POT_SIZES, labels),
  stack_depths: labels => anyLabel(STACK_DEPTHS, labels),
  textures: labels => anyLabel(TEXTURES, labels),
  highest_cards: ranks => isIn('highest_card', ranks),
  result: result => anyLabel(RESULTS, [result]),
  tags: tags => [
    'EXISTS (SELECT 1 FROM json_each(?) AS tag WHERE INSTR(LOWER(tags), LOWER(tag.value)))',
    JSON.stringify(tags.map(tag => JSON.stringify(tag))),
  ],
  hero_combo: ({ rank1, rank2, suited }) => [
    `LENGTH(hero_cards) >= 4
      AND SUBSTR(hero_cards, 1, 1) || SUBSTR(hero_cards, 3, 1) IN (?, ?)
      AND COALESCE((SUBSTR(hero_cards, 2, 1) = SUBSTR(hero_cards, 4, 1)) = ?, 1)`,
    rank1 + rank2,
    rank2 + rank1,
    suited == null ? null : Number(suited),
  ],
  search: (text, { hero_combo }) =>
    hero_combo ? null : ['INSTR(LOWER(hero_cards), LOWER(?)) OR INSTR(LOWER(hero_position), LOWER(?))', text, text],
  startDate: date => ['timestamp >= ?', date],
  endDate: date => ['timestamp <= ?', date],
};

const LISTED_COLUMNS = `
  id, remote_id, session_id, index_in_session, hand_id, hero_position, hero_cards, hero_winning_bb, total_pot_bb,
  effective_stack, is_vpip, is_showdown, tags, notes, analysis_status,
  record ->> '$.info.heroWinning' AS hero_winning,
  record ->> '$.info.sawFlop' AS saw_flop,
  record ->> '$.info.sawTurn' AS saw_turn,
  record ->> '$.info.sawRiver' AS saw_river,
  record ->> '$.header.gametype' AS game_type,
  record ->> '$.header.sb' AS small_blind,
  record ->> '$.header.bb' AS big_blind
`;
/** One broken record must not keep the others from the list. */
const HANDS_WITH_RECORDS = "(SELECT *, IIF(json_valid(raw_data), raw_data, '{}') AS record FROM hands)";

/** The hand library: any choice of hands, in any order, page by page. */
export function prepareHandLibrary(db: Connection) {
  const findIndex = db.prepare<[name: string]>("SELECT 1 FROM sqlite_schema WHERE type = 'index' AND name = ?");

  /**
   * The ids of the page come from an index that holds all that is filtered and sorted by, and only the rows of the page
   * are read: each carries its whole record, and a million of them are gigabytes. The index is named, since SQLite by
   * itself takes the one on some flag, which is hundreds of times slower.
   */
  function readPage<Row>(columns: string, source: string, filter: HandLibraryFilter): Iterable<Row> {
    const { sql, values } = conditionsOf(filter, CONDITIONS);
    const order = ORDERS.get(filter.sortBy || (filter.session_id ? 'session_order' : 'recent')) ?? ORDERS.get('recent');
    const index = indexFor(filter);
    const read = db.prepare<unknown[], Row>(`
      SELECT ${columns} FROM ${source}
      WHERE id IN (
        SELECT id FROM hands ${findIndex.get(index) ? `INDEXED BY ${index}` : ''}
        WHERE ${sql}
        ORDER BY ${order}
        LIMIT ? OFFSET ?
      )
      ORDER BY ${order}
    `);
    return read.iterate(...values, filter.limit || -1, filter.offset || 0);
  }

  return {
    getHands: (filter: HandLibraryFilter = {}) => listWhole(readPage<HandRow>('*', 'hands', filter)),
    /** Answers a tenth of the text. */
    getListedHands: (filter: HandLibraryFilter = {}) => [
      ...readPage<ListedHandRow>(LISTED_COLUMNS, HANDS_WITH_RECORDS, filter),
    ],
  };
}

/** Characters of records. A message holds hardly more, and a process that went on would run out of memory. */
const LARGEST_ANSWER = 400_000_000;

function listWhole(rows: Iterable<HandRow>): HandRow[] {
  const hands: HandRow[] = [];
  let size = 0;
  for (const hand of rows) {
    size += hand.raw_data.length;
    if (size > LARGEST_ANSWER)
      throw new Error(`getHands: one answer holds no more than ${hands.length} of these hands`);
    hands.push(hand);
  }
  return hands;
}

function indexFor(filter: HandLibraryFilter): string {
  if (filter.session_id) return 'idx_hands_session_index';
  return filter.sitting_id ? 'idx_hands_sitting_id' : 'idx_hands_library';
}

/** The button has two names: hands say "BU", the screens say "BTN". */
function positionNames(positions: string[]): string[] {
  return positions.some(position => /^(btn|bu)$/i.test(position)) ? [...positions, 'BTN', 'BU'] : positions;
}
