import { meanOf, sumOf } from '../../../figures/sums';
import type { PlayedStyle, StyleBaseline } from './aGameDrift';
import type { FormatBucket } from './sessionStory';

/** Whether a session's `game_type` is that of tournaments. A session without one is a cash game. */
export const formatBucketOf = (gameType: string | null): FormatBucket =>
  /mtt|tournament|sit|spin/i.test(gameType ?? '') ? 'mtt' : 'cash';

const LEAST_ROWS = 3;

/** What is usual over several sessions or sittings. Null for too few. */
export function averageStyle(rows: PlayedStyle[]): StyleBaseline | null {
  if (rows.length < LEAST_ROWS) return null;
  const spreadOf = (column: keyof PlayedStyle) => {
    const mean = meanOf(rows, row => row[column] ?? 0);
    const squares = sumOf(rows, row => ((row[column] ?? 0) - mean) ** 2);
    // Where the style never changed, a difference counts as it stands.
    return { mean, std: Math.sqrt(squares / (rows.length - 1)) || 1 };
  };
  const vpip = spreadOf('vpip_pct');
  const pfr = spreadOf('pfr_pct');
  const threeBet = spreadOf('three_bet_pct');
  const aggression = spreadOf('aggression');
  return {
    vpip: vpip.mean,
    pfr: pfr.mean,
    threeBet: threeBet.mean,
    aggression: aggression.mean,
    std: { vpip: vpip.std, pfr: pfr.std, threeBet: threeBet.std, aggression: aggression.std },
  };
}
