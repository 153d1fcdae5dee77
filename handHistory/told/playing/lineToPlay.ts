import type { BettingStreet } from '../../handRecord';
import type { LineDeed, LinePlayer, ToldSeat } from '../line';
import { placesOf } from './seatPlaces';

/** "anybody" is whoever is still in later, the hero too. */
export type PlayerToFind = LinePlayer | 'anybody';
export type DeedToPlay = Omit<LineDeed, 'player'> & { player: PlayerToFind };

/** A line of play with all that the search has to know. Players are known by their place in the order after the flop. */
export type LineToPlay = {
  streets: { street: BettingStreet; deeds: readonly DeedToPlay[] }[];
  question: BettingStreet | null;
  /** How the table may look, likeliest first. */
  tables: TableToTry[];
  sbBb: number;
  /** In money or chips. */
  bigBlind: number;
  /** Null for a player whose stack nobody told. */
  stackBbOf: (place: number, players: number, hero: number | null) => number | null;
  defaultStackBb: number;
  /** Who can call an all-in has as much behind his ante. */
  isDepthBehindAnte: boolean;
  /** What the player has corrected, by the name of the assumption. */
  fixes: ReadonlyMap<string, number | string>;
};

export type TableToTry = {
  players: number;
  hero: ToldSeat | null;
  /** `bb` with the blind of who straddles. At some tables the blinds answer a straddle on the button when all others have. */
  straddle: { place: number; bb: number; addedBb: number; doBlindsWait: boolean } | null;
  anteBb: number;
  cost: number;
};

export type DeedEvent = { type: 'deed'; street: BettingStreet; place: number; deed: DeedToPlay };
export type LineEvent = DeedEvent | { type: 'street'; street: BettingStreet } | { type: 'end' };

export function eventsOf({ streets }: LineToPlay): LineEvent[] {
  return [
    ...streets.flatMap(({ street, deeds }): LineEvent[] => [
      ...(street === 'preflop' ? [] : [{ type: 'street' as const, street }]),
      ...deeds.map((deed, place): LineEvent => ({ type: 'deed', street, place, deed })),
    ]),
    { type: 'end' },
  ];
}

/** A line of play at one of its tables. */
export type Setting = {
  line: LineToPlay;
  events: readonly LineEvent[];
  table: TableToTry;
  /** Up to which event he must still be in the hand, since the line goes on to name him by his seat. -1 for who has no such deed. */
  neededUntil: readonly number[];
  heroUntil: number;
  /** No deed is the hero's by name, so any may be. */
  isHeroUnnamed: boolean;
};

export function settingOf(line: LineToPlay, events: readonly LineEvent[], table: TableToTry): Setting {
  const neededUntil = Array.from({ length: table.players }, () => -1);
  let heroUntil = line.question ? events.length : -1;
  let isHeroUnnamed = true;
  let streetBegan = -1;
  for (const [at, event] of events.entries()) {
    if (event.type === 'street') streetBegan = at;
    if (event.type !== 'deed') continue;
    const { player, action } = event.deed;
    // Who folds may have done it earlier on that street.
    const until = action === 'fold' ? streetBegan : at;
    if (player === 'hero') {
      heroUntil = Math.max(heroUntil, until);
      isHeroUnnamed = false;
    } else if (isSeat(player)) {
      for (const place of placesOf(player, table.players)) neededUntil[place] = Math.max(neededUntil[place]!, until);
    }
  }
  return { line, events, table, neededUntil, heroUntil, isHeroUnnamed };
}

/** Whether only one player can be called so. */
export const isSeat = (name: PlayerToFind): name is Exclude<ToldSeat, 'EP' | 'MP'> =>
  !['hero', 'somebody', 'anybody', 'EP', 'MP'].includes(name);

/** Where the player has put somebody whom the line doesn't seat. */
export function fixedSeat(fixes: LineToPlay['fixes'], field: 'heroPos' | 'villainPos'): ToldSeat | null {
  const seat = fixes.get(field);
  return seat === 'BTN' ? 'BU' : ((seat as ToldSeat | undefined) ?? null);
}
