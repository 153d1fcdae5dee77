/*
 * Builds the tiles for average buy-in and return, each with a note that is kept as data until
 * `tournamentCountNote` puts it into words.
 */
import type { TournamentStats } from '../../bridge/requests';
import { countOf } from '../../words/forms';
import { formatSignedPercent } from '../kit/figures';

type CountNote = { count: number; noun: [one: string, many: string]; rooms: string[]; only?: string };

/** "12 tournaments · PokerStars, GGPoker · $ only" */
export function tournamentCountNote({ count, noun: [one, many], rooms, only }: CountNote): string {
  // Parts that don't apply are false or undefined here and are filtered out before joining.
  const parts = [countOf(count, one, many), rooms.length > 0 && rooms.join(', '), only && `${only}\u00a0only`];
  return parts.filter(Boolean).join(' · ');
}

export function tournamentStatTiles(stats: TournamentStats) {
  const { currency, abi, roi } = stats;
  // The currency is named in the notes only where tournaments in another one exist.
  const only = stats.otherCurrencyTournaments > 0 ? currency : undefined;
  const average = abi.toLocaleString(undefined, { minimumFractionDigits: 2, maximumFractionDigits: 2 });
  const buyIn = {
    label: 'ABI',
    value: `${currency}${average}`,
    note: { count: stats.abiTournaments, noun: ['tournament', 'tournaments'], rooms: stats.abiRooms, only },
  } satisfies Tile;
  // Compared with null, since a return of 0 is a figure too.
  if (roi === null) return [buyIn];
  const returned = {
    label: 'ROI',
    value: formatSignedPercent(roi),
    note: { count: stats.roiTournaments, noun: ['finished', 'finished'], rooms: stats.roiRooms, only },
  } satisfies Tile;
  return [buyIn, returned];
}

type Tile = { label: string; value: string; note: CountNote };
