import type { HandLibraryFilter, HandOrder, HandPlace, ScoreOrder } from '../../../bridge/requests/db';
import type { HandRow, LibraryHandRow, ListedHandRow } from '../../../bridge/rows';
import type { Connection } from '../connection';
import { anyLabel, type Condition, type Conditions, conditionsOf, isIn } from './conditions';
import { REMOTE_ID } from './remoteIds';
import { ANALYSIS_INDEX, HAS_NOTES, IS_MARKED, LIBRARY_STEPS } from './schemaPatches';

/** One index leads through the hands in either direction. Hands with equal values follow each other by their ids. */
type SortColumn = keyof typeof LIBRARY_STEPS;
type Order = { column: SortColumn; isDescending: boolean };

const ORDERS = new Map<string, Order>(
  Object.entries({
    oldest: { column: 'timestamp', isDescending: false },
    profit: { column: 'hero_winning_bb', isDescending: true },
    loss: { column: 'hero_winning_bb', isDescending: false },
    stack_high: { column: 'effective_stack', isDescending: true },
    stack_low: { column: 'effective_stack', isDescending: false },
    recent: { column: 'timestamp', isDescending: true },
  } satisfies Record<Exclude<HandOrder, 'session_order' | ScoreOrder>, Order>),
);
const SESSION_ORDER = 'index_in_session, timestamp, id';
const SCORE_ORDERS = new Map<string, 'ASC' | 'DESC'>(
  Object.entries({ score_high: 'DESC', score_low: 'ASC' } satisfies Record<ScoreOrder, 'ASC' | 'DESC'>),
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

const HERO_RANKS = 'SUBSTR(hero_cards, 1, 1) || SUBSTR(hero_cards, 3, 1)';
const IS_SUITED = 'SUBSTR(hero_cards, 2, 1) = SUBSTR(hero_cards, 4, 1)';

const CONDITIONS: Conditions<HandLibraryFilter> = {
  session_id: id => ['session_id = ?', id],
  sitting_id: id => ['sitting_id = ?', id],
  room: room => ['room = ?', room],
  analysis_status: status => ['analysis_status = ?', status],
  // What is compared most quickly comes first: a rare match is looked for among all hands.
  result: result => anyLabel(RESULTS, [result]),
  pot_sizes: labels => anyLabel(POT_SIZES, labels),
  stack_depths: labels => anyLabel(STACK_DEPTHS, labels),
  textures: labels => anyLabel(TEXTURES, labels),
  is_vpip: isVpip => ['is_vpip = ?', Number(isVpip)],
  is_favorite: isFavorite => ['is_favorite = ?', Number(isFavorite)],
  is_analyzed: isAnalyzed => ["(analysis_status IS 'complete') = ?", Number(isAnalyzed)],
  has_notes: hasNotes => [`${HAS_NOTES} = ?`, Number(hasNotes)],
  has_tags: hasTags => (hasTags ? ["tags NOT IN ('[]', '')"] : null),
  hero_position: position => isIn('hero_position COLLATE NOCASE', positionNames([position])),
  hero_positions: positions => isIn('hero_position COLLATE NOCASE', positionNames(positions)),
  pot_type: potType => isIn('pot_type COLLATE NOCASE', [potType]),
  pot_types: potTypes => isIn('pot_type COLLATE NOCASE', potTypes),
  highest_cards: ranks => isIn('highest_card', ranks),
  tags: tags => [
    'EXISTS (SELECT 1 FROM json_each(?) AS tag WHERE INSTR(LOWER(tags), LOWER(tag.value)))',
    JSON.stringify(tags.map(tag => JSON.stringify(tag))),
  ],
  hero_combo: ({ rank1, rank2, suited }) => [
    `${HERO_RANKS} IN (?, ?) AND COALESCE((${IS_SUITED}) = ?, 1)`,
    rank1 + rank2,
    rank2 + rank1,
    suited == null ? null : Number(suited),
  ],
  hero_ranks: ranks => [[...ranks].map(() => 'INSTR(hero_cards, ?)').join(' AND '), ...ranks],
  is_pocket_pair: isPair => ['(SUBSTR(hero_cards, 1, 1) = SUBSTR(hero_cards, 3, 1)) = ?', Number(isPair)],
  is_suited: isSuited => [`(${IS_SUITED}) = ?`, Number(isSuited)],
  has_score: hasScore => [
    'EXISTS (SELECT 1 FROM hand_analysis WHERE hand_analysis.hand_id = hands.id AND hand_score > 0) = ?',
    Number(hasScore),
  ],
  search: (text, { hero_combo }) =>
    hero_combo ? null : ['INSTR(LOWER(hero_cards), LOWER(?)) OR INSTR(LOWER(hero_position), LOWER(?))', text, text],
  startDate: date => ['timestamp >= ?', date],
  endDate: date => ['timestamp <= ?', date],
};

/** Only the record knows the board. It takes a hundred times as long to read as all else that is asked for. */
const RECORD_CONDITIONS: Conditions<HandLibraryFilter> = {
  board_cards: cards => [
    `NOT EXISTS (
      SELECT 1 FROM json_each(?) AS card
      WHERE NOT INSTR(COALESCE(IIF(json_valid(raw_data), raw_data, NULL) -> '$.board', ''), card.value)
    )`,
    JSON.stringify(cards.map(card => JSON.stringify(card))),
  ],
};

const LISTED_COLUMNS = `
  id, ${REMOTE_ID}, session_id, index_in_session, hand_id, hero_position, hero_cards, hero_winning_bb, total_pot_bb,
  effective_stack, is_vpip, is_showdown, tags, notes, analysis_status,
  record ->> '$.info.heroWinning' AS hero_winning,
  record ->> '$.info.sawFlop' AS saw_flop,
  record ->> '$.info.sawTurn' AS saw_turn,
  record ->> '$.info.sawRiver' AS saw_river,
  record ->> '$.header.gametype' AS game_type,
  record ->> '$.header.sb' AS small_blind,
  record ->> '$.header.bb' AS big_blind
`;
/** A whole analysis can be megabytes, so this is read from an index that has no more of it. */
const analysisInShort = (indexedBy: string) => `(
  SELECT json_object('headline', headline, 'hand_score', hand_score, 'mistakes', mistakes, 'study', study)
  FROM hand_analysis ${indexedBy}
  WHERE hand_id = hand.id AND hand.analysis_status = 'complete'
) AS analysis`;
const LIBRARY_COLUMNS = `
  ${LISTED_COLUMNS},
  room, timestamp, is_pfr, pot_type,
  record -> '$.board' AS board,
  record ->> '$.header.maxseats' AS seats,
  record ->> '$.info.isHero3B' AS is_three_bet,
  record ->> '$.info.isHero4B' AS is_four_bet,
  record ->> '$.info.isHeroAllIn' AS is_all_in,
  hand_score, headline,
  (
    SELECT COUNT(*) FROM json_each(IIF(json_valid(snapshots), snapshots, '[]'))
    WHERE json_each.value ->> '$.mistake' IS NOT NULL
  ) AS mistakes,
  json_object('mistakes', missteps, 'study', study) AS analysis
`;
/** One broken record must not keep the others from the list. */
const HANDS_WITH_RECORDS = "(SELECT *, IIF(json_valid(raw_data), raw_data, '{}') AS record FROM hands) AS hand";

const HANDS_WITH_ANALYSES = `(
  SELECT hands.*, IIF(json_valid(raw_data), raw_data, '{}') AS record, hand_score, headline, snapshots, study,
    hand_analysis.mistakes AS missteps
  FROM hands LEFT JOIN hand_analysis ON hand_analysis.hand_id = hands.id
)`;

/** The hand library: any choice of hands, in any order, page by page. */
export function prepareHandLibrary(db: Connection) {
  const findIndex = db.prepare<[name: string]>("SELECT 1 FROM sqlite_schema WHERE type = 'index' AND name = ?");
  const indexedBy = (index: string) => (findIndex.get(index) ? `INDEXED BY ${index}` : '');

  /**
   * The ids of the page come from an index that begins with the sorted column and holds all that is filtered by: it is
   * walked only until the page is full. Then the rows of the page are read: each carries its whole record, and a million of
   * them are gigabytes. The index is named, since SQLite by itself takes the one on some flag, which is hundreds of times
   * slower.
   */
  function* readPage<Row>(columns: string, source: string, filter: HandLibraryFilter): Iterable<Row> {
    const asked = conditionsOf(filter, CONDITIONS);
    const askedOfRecord = conditionsOf(filter, RECORD_CONDITIONS);
    const order = orderOf(filter);
    const sortedBy = order ? sqlOf(order) : SESSION_ORDER;
    const index = indexedBy(indexFor(filter, order));
    const marked = isMarked(filter) ? `AND ${IS_MARKED}` : '';
    let left = filter.limit || Number.POSITIVE_INFINITY;

    for (const [place, ...placeValues] of order && filter.after ? placesBehind(filter.after, order) : [['1']]) {
      const found = `SELECT id FROM hands ${index} WHERE ${asked.sql} AND ${place} ${marked} ORDER BY ${sortedBy}`;
      // With a limit of its own, the search inside is sorted first, and records are read only until the page is full.
      const chosen =
        askedOfRecord.values.length > 0
          ? `SELECT found.id FROM (${found} LIMIT -1) AS found CROSS JOIN hands USING (id) WHERE ${askedOfRecord.sql}`
          : found;
      const read = db.prepare<unknown[], Row>(`
        SELECT ${columns} FROM ${source} WHERE id IN (${chosen} LIMIT ? OFFSET ?) ORDER BY ${sortedBy}
      `);
      const limit = Number.isFinite(left) ? left : -1;
      const values = [...asked.values, ...placeValues, ...askedOfRecord.values];
      for (const row of read.iterate(...values, limit, filter.offset || 0)) {
        left -= 1;
        yield row;
      }
      if (left <= 0) return;
    }
  }

  /** Few hands have a score, so these lead the way, and what is asked for is looked up for each of them. */
  function* readByScore(filter: HandLibraryFilter, direction: 'ASC' | 'DESC'): Iterable<LibraryHandRow> {
    const { after } = filter;
    let left = filter.limit || Number.POSITIVE_INFINITY;
    if (!after || after.hand_score) {
      const asked = conditionsOf(filter, { ...CONDITIONS, ...RECORD_CONDITIONS });
      const isBehind = after ? `(hand_score, hand_id) ${direction === 'ASC' ? '>' : '<'} (?, ?)` : '1';
      const read = db.prepare<unknown[], LibraryHandRow>(`
        SELECT ${LIBRARY_COLUMNS} FROM ${HANDS_WITH_ANALYSES} WHERE id IN (
          SELECT hand_id FROM hand_analysis
          WHERE hand_score > 0 AND ${isBehind}
            AND EXISTS (SELECT 1 FROM hands WHERE hands.id = hand_analysis.hand_id AND ${asked.sql})
          ORDER BY hand_score ${direction}, hand_id ${direction} LIMIT ?
        )
        ORDER BY hand_score ${direction}, id ${direction}
      `);
      const place = after ? [after.hand_score, after.id] : [];
      for (const row of read.iterate(...place, ...asked.values, Number.isFinite(left) ? left : -1)) {
        left -= 1;
        yield row;
      }
      if (left <= 0) return;
    }
    const others = { ...filter, has_score: false, sortBy: 'recent', after: after?.hand_score ? undefined : after };
    yield* readPage(LIBRARY_COLUMNS, HANDS_WITH_ANALYSES, {
      ...others,
      limit: Number.isFinite(left) ? left : undefined,
    });
  }

  return {
    getHands: (filter: HandLibraryFilter = {}) => listWhole(readPage<HandRow>(`*, ${REMOTE_ID}`, 'hands', filter)),
    /** Answers a tenth of the text. */
    getListedHands: (filter: HandLibraryFilter = {}) => [
      ...readPage<ListedHandRow>(
        `${LISTED_COLUMNS}, ${analysisInShort(indexedBy(ANALYSIS_INDEX[0]))}`,
        HANDS_WITH_RECORDS,
        filter,
      ),
    ],
    getLibraryHands: (filter: HandLibraryFilter = {}) => {
      const byScore = SCORE_ORDERS.get(filter.sortBy ?? '');
      if (byScore) return [...readByScore(filter, byScore)];
      return [...readPage<LibraryHandRow>(LIBRARY_COLUMNS, HANDS_WITH_ANALYSES, filter)];
    },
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

/** Null for the order of a session. */
function orderOf({ sortBy, session_id }: HandLibraryFilter): Order | null {
  const name = sortBy || (session_id ? 'session_order' : 'recent');
  return name === 'session_order' ? null : (ORDERS.get(name) ?? ORDERS.get('recent')!);
}

function sqlOf({ column, isDescending }: Order) {
  return [...new Set([LIBRARY_STEPS[column](column), column, 'id'])]
    .map(sorted => `${sorted} ${isDescending ? 'DESC' : 'ASC'}`)
    .join(', ');
}

/**
 * What lies behind a row, in order. Hands without a value are the lowest, and a condition of their own: joined with "or",
 * the two would be looked for from the first row on.
 */
function placesBehind(row: HandPlace, { column, isDescending }: Order): Condition[] {
  const value = row[column];
  const isBehind = isDescending ? '<' : '>';
  const stepOf = LIBRARY_STEPS[column];
  const step = stepOf(column);
  if (value !== null) {
    const others: Condition = [
      `${step} ${isBehind}= ${stepOf('?')} AND (${column}, id) ${isBehind} (?, ?)`,
      value,
      value,
      row.id,
    ];
    return isDescending ? [others, [`${step} IS NULL`]] : [others];
  }
  const withoutValue: Condition = [`${step} IS NULL AND id ${isBehind} ?`, row.id];
  return isDescending ? [withoutValue] : [withoutValue, [`${step} IS NOT NULL`]];
}

/** The index that leads to the page with the fewest steps. */
function indexFor(filter: HandLibraryFilter, order: Order | null): string {
  if (filter.session_id) return 'idx_hands_session_index';
  if (filter.sitting_id) return 'idx_hands_sitting_id';
  return isMarked(filter) ? 'idx_hands_by_mark' : INDEXES_BY_ORDER[order?.column ?? 'timestamp'];
}

const INDEXES_BY_ORDER: Record<SortColumn, string> = {
  timestamp: 'idx_hands_by_time',
  hero_winning_bb: 'idx_hands_by_result',
  effective_stack: 'idx_hands_by_stack',
};

/** Every hand that is asked for is one that the player has worked on. */
const isMarked = ({ has_notes, is_analyzed, tags }: HandLibraryFilter) =>
  Boolean(has_notes || is_analyzed || tags?.length);

/** The button has two names: hands say "BU", the screens say "BTN". */
function positionNames(positions: string[]): string[] {
  return positions.some(position => /^(btn|bu)$/i.test(position)) ? [...positions, 'BTN', 'BU'] : positions;
}
