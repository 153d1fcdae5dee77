import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import { sumOf } from '../../figures/sums';
import { classifyArchetype, type PlayerArchetype, RECREATIONALS, REGULARS } from '../../insights/opponents/archetype';
import type { RoomNames } from '../opponents/roomNames';
import { storedTimeMs } from '../opponents/seenDates';

/** A player in one room, with all that the lists ask of him again and again. */
export type ListedPlayer = {
  key: string;
  stats: PlayerStatsRow;
  /** Elsewhere it may be somebody else of the same name. */
  room: string;
  nameInSmall: string;
  /** What he is in this room. His file adds up all of them. */
  archetype: PlayerArchetype | null;
  /** A result that is not known counts as 0. */
  bbPer100: number;
};

export const listPlayers = (rows: PlayerStatsRow[], rooms: RoomNames): ListedPlayer[] =>
  rows.map(stats => ({
    key: `${stats.room_id} ${stats.player_name}`,
    stats,
    room: rooms.get(stats.room_id) ?? '',
    nameInSmall: stats.player_name.toLowerCase(),
    archetype: classifyArchetype(stats).archetype,
    bbPer100: stats.bb_per_100 ?? 0,
  }));

export const isRegular = ({ archetype }: ListedPlayer) => REGULARS.has(archetype);
export const isRecreational = ({ archetype }: ListedPlayer) => RECREATIONALS.has(archetype);
/** A weak player who wins anyway. */
export const isWantedPlayer = (player: ListedPlayer) => isRecreational(player) && player.bbPer100 > 0;
export const WANTED_NOTE = 'Plays badly and is ahead so far: what he has won can be won back';

export const PLAYER_SORT_OPTIONS = [
  { value: 'hands', label: 'Most Hands' },
  { value: 'vpip', label: 'Highest VPIP' },
  { value: 'winrate', label: 'Highest Winrate' },
  { value: 'name', label: 'Name A-Z' },
] as const;
export type PlayerSort = (typeof PLAYER_SORT_OPTIONS)[number]['value'];

export const MIN_HANDS_OPTIONS = [1, 10, 20, 50, 100, 200, 500].map(hands => ({
  value: String(hands),
  label: `${hands}+ hands`,
}));

export type PlayerFilters = {
  search: string;
  sort: PlayerSort;
  minHands: string;
  /** "all" or an archetype. */
  kind: string;
};
export const FIRST_FILTERS: PlayerFilters = { search: '', sort: 'hands', minHands: '20', kind: 'all' };
/** What "clear filters" leaves. The order stays. */
export const NO_FILTERS = { search: '', minHands: '1', kind: 'all' } satisfies Partial<PlayerFilters>;

const byName = new Intl.Collator();
const ORDERS: Record<PlayerSort, (a: ListedPlayer, b: ListedPlayer) => number> = {
  hands: (a, b) => b.stats.total_hands - a.stats.total_hands,
  vpip: (a, b) => (b.stats.vpip_pct ?? 0) - (a.stats.vpip_pct ?? 0),
  winrate: (a, b) => b.bbPer100 - a.bbPer100,
  name: (a, b) => byName.compare(a.stats.player_name, b.stats.player_name),
};

export function filterPlayers(players: ListedPlayer[], filters: PlayerFilters): ListedPlayer[] {
  const search = filters.search.toLowerCase();
  const minHands = Number(filters.minHands);
  return players
    .filter(
      player =>
        player.nameInSmall.includes(search) &&
        (minHands <= 1 || player.stats.total_hands >= minHands) &&
        (filters.kind === 'all' || player.archetype === filters.kind),
    )
    .sort(ORDERS[filters.sort]);
}

/** Everybody's result over everybody's hands, in big blinds for 100. */
export function poolBbPer100(players: ListedPlayer[]): number {
  const hands = sumOf(players, ({ stats }) => stats.total_hands);
  const result = sumOf(players, ({ stats }) => stats.total_result_bb_x100);
  return hands === 0 ? 0 : result / hands;
}

const NEW_FACE = { days: 14, minHands: 20, count: 6 };

/** Whom the hero has met for the first time lately, the most hands first. */
export function newFaces(players: ListedPlayer[], nowMs: number): ListedPlayer[] {
  const since = new Date(nowMs);
  since.setDate(since.getDate() - NEW_FACE.days);
  const isNew = ({ stats }: ListedPlayer) =>
    stats.first_seen !== null &&
    storedTimeMs(stats.first_seen) >= since.getTime() &&
    stats.total_hands >= NEW_FACE.minHands;
  return players.filter(isNew).slice(0, NEW_FACE.count);
}

export const wholePct = (pct: number | null) => (pct === null ? '—' : String(Math.round(pct)));
