import type { SessionRow } from '../../bridge/rows';
import { toEpochMs } from '../sessions/sessionFormats';
import { isTournament } from '../sessions/sessionLabels';
import { readReview } from '../sessions/sessionReview';
import type { TournamentEnds } from '../sessions/tournamentEnds';

/** The columns that sort the list, and how a first press on their heading sorts it. */
export const SESSION_SORT_COLUMNS = {
  session: { label: 'Session', first: 'asc' },
  date: { label: 'Date', first: 'desc' },
  stakes: { label: 'Stakes', first: 'desc' },
  hands: { label: 'Hands', first: 'desc' },
  status: { label: 'Status', first: 'asc' },
  score: { label: 'Score', first: 'desc' },
  profit: { label: 'Result', first: 'desc' },
} as const;

export type SortColumn = keyof typeof SESSION_SORT_COLUMNS;
export type SortKey = `${SortColumn}_${'asc' | 'desc'}`;

const SORT_CHOICES: { value: SortKey; label: string }[] = [
  { value: 'date_desc', label: 'Newest' },
  { value: 'date_asc', label: 'Oldest' },
  { value: 'profit_desc', label: 'Best' },
  { value: 'profit_asc', label: 'Worst' },
];

/** The usual orders, and the present one when it was chosen in the table's head. */
export function sortChoices(sortBy: SortKey) {
  if (SORT_CHOICES.some(choice => choice.value === sortBy)) return SORT_CHOICES;
  const { column, isAscending } = readSortKey(sortBy);
  return [
    ...SORT_CHOICES,
    { value: sortBy, label: `${SESSION_SORT_COLUMNS[column].label} ${isAscending ? '↑' : '↓'}` },
  ];
}

export function readSortKey(sortBy: SortKey) {
  const [column, direction] = sortBy.split('_') as [SortColumn, 'asc' | 'desc'];
  return { column, isAscending: direction === 'asc' };
}

/** What a press on a heading leads to: the other direction, or another column. */
export function nextSortKey(sortBy: SortKey, pressed: SortColumn): SortKey {
  const { column, isAscending } = readSortKey(sortBy);
  if (column !== pressed) return `${pressed}_${SESSION_SORT_COLUMNS[pressed].first}`;
  return `${pressed}_${isAscending ? 'desc' : 'asc'}`;
}

type Value = string | number | null;

/** What is known of sessions beside their rows. */
export type SortFacts = {
  buyIns: ReadonlyMap<number, string>;
  ends: TournamentEnds;
  /** The place of a session's status among all. */
  statusRankOf: (session: SessionRow) => number;
};

const VALUES: Record<SortColumn, (session: SessionRow, facts: SortFacts) => Value> = {
  session: ({ title, filename }) => (title || filename).replace(/^[^\p{L}\p{N}]+/u, '').toLowerCase(),
  date: startedMs,
  stakes: ({ id, stakes }, { buyIns }) => stakesSortValue(buyIns.get(id) ?? stakes),
  hands: ({ hand_count }) => hand_count,
  status: (session, { statusRankOf }) => statusRankOf(session),
  score: session => readReview(session)?.score ?? null,
  // Money is not compared with big blinds: tournaments come last, in an order of their own.
  profit: session => (isTournament(session) ? null : session.hero_win_loss_bb),
};

const texts = new Intl.Collator(undefined, { numeric: true });

/** Sessions without a value stand last in both directions. Equal ones follow each other from the newest on. */
export function sortSessions(sessions: SessionRow[], sortBy: SortKey, facts: SortFacts) {
  const { column, isAscending } = readSortKey(sortBy);
  function compare(a: Value, b: Value): number {
    if (a === null || b === null) return Number(a === null) - Number(b === null);
    const order = typeof a === 'string' ? texts.compare(a, String(b)) : a - Number(b);
    return isAscending ? order : -order;
  }
  return sessions
    .map(session => ({
      session,
      value: VALUES[column](session, facts),
      netMoney: (column === 'profit' && facts.ends.get(session.id)?.net?.amount) || null,
      startedMs: startedMs(session),
    }))
    .sort((a, b) => compare(a.value, b.value) || compare(a.netMoney, b.netMoney) || b.startedMs - a.startedMs)
    .map(({ session }) => session);
}

/** "0.25/0.5" counts as 0.5 and "$11" as 11. What costs nothing has no value. */
export function stakesSortValue(stakes: string | null): number | null {
  const figure = Number(
    stakes
      ?.split('/')
      .at(-1)
      ?.replace(/[^\d.]/g, ''),
  );
  return figure > 0 ? figure : null;
}

/** 0 when nobody knows. */
export function startedMs(session: Pick<SessionRow, 'session_start' | 'created_at'>): number {
  return toEpochMs(session.session_start || session.created_at) ?? 0;
}
