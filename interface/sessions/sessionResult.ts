import type { SessionRow } from '../../bridge/rows';
import { roundTo, shownSign } from '../../figures/rounding';
import { isTournamentGame } from '../../handHistory/countedPlay';
import { formatSignedMoney } from '../kit/figures';
import type { TournamentEnds } from './tournamentEnds';

/** A sitting has no `game_type`: it is always one of cash games. */
type Row = Pick<SessionRow, 'id' | 'hero_win_loss_bb'> &
  Partial<Pick<SessionRow, 'game_type' | 'hand_count' | 'watched_count'>>;

export type SessionResult = { text: string; unit: 'BB' | null; tone: ResultTone };
export type ResultTone = 'good' | 'bad' | 'none';

export const RESULT_COLORS: Record<ResultTone, string> = { good: 'text-good', bad: 'text-bad', none: 'text-text-2' };

/**
 * What a session brought, on every screen. Of a tournament that is money: its big blinds rise, so that their sum may well be
 * above zero for somebody who went broke. Where the money isn't known, that sum stands there without a colour, and nothing
 * until one knows. Who only watched has no result.
 */
export function sessionResult(row: Row, ends: TournamentEnds, formatBb: (resultBb: number) => string): SessionResult {
  const { id, game_type, hero_win_loss_bb: resultBb } = row;
  if (isOnlyWatched(row)) return { text: '—', unit: null, tone: 'none' };
  if (!isTournamentGame(game_type)) return { text: formatBb(resultBb), unit: 'BB', tone: toneOf(resultBb, 1) };
  const end = ends.get(id);
  if (end === undefined) return { text: '', unit: null, tone: 'none' };
  if (!end?.net) return { text: formatBb(resultBb), unit: 'BB', tone: 'none' };
  const { amount, currency } = end.net;
  return { text: formatSignedMoney(amount, currency, { isShort: true }), unit: null, tone: toneOf(amount, 2) };
}

const toneOf = (won: number, decimals: number) => (shownSign(won, decimals) < 0 ? 'bad' : 'good');

export const isOnlyWatched = ({ hand_count, watched_count }: Pick<Row, 'hand_count' | 'watched_count'>) =>
  Boolean(watched_count) && watched_count === hand_count;

/** "12 only watched", or "only watched" where that is all. Null where the player was dealt every hand. */
export function watchedText(row: Pick<SessionRow, 'hand_count' | 'watched_count'>): string | null {
  if (!row.watched_count) return null;
  return isOnlyWatched(row) ? 'only watched' : `${row.watched_count.toLocaleString()} only watched`;
}

/** Above zero when the session was won, below when it was lost. Null when nobody knows, and for who only watched. */
export function outcomeOf(row: Row, ends: TournamentEnds): number | null {
  if (isOnlyWatched(row)) return null;
  return isTournamentGame(row.game_type) ? (ends.get(row.id)?.net?.amount ?? null) : roundTo(row.hero_win_loss_bb, 1);
}

/** A share of won sessions is one of the known: of the others nobody can say that they were not won. */
export function countOutcomes(rows: Row[], ends: TournamentEnds) {
  const known = rows.map(row => outcomeOf(row, ends)).filter(outcome => outcome !== null);
  return {
    won: known.filter(outcome => outcome > 0).length,
    lost: known.filter(outcome => outcome < 0).length,
    known: known.length,
  };
}
