import { sumOf } from '../../figures/sums';
import type { SittingFigures, SittingHand } from './queries/sittings';

export const SITTING_GAP_MS = 30 * 60_000;

/** On CoinPoker half the pause ends a sitting. */
export const sittingGapFor = (room: string) => (/coinpoker/i.test(room) ? SITTING_GAP_MS / 2 : SITTING_GAP_MS);

/** Cuts hands in order of time wherever a longer pause lies between two. A hand whose time can't be read is left out. */
export function clusterByTimeGap<Hand extends { timestamp: string }>(hands: Hand[], gapMs: number): Hand[][] {
  const clusters: Hand[][] = [];
  let lastPlayedAtMs = -Infinity;
  for (const hand of hands) {
    const playedAtMs = Date.parse(hand.timestamp);
    if (Number.isNaN(playedAtMs)) continue;
    if (playedAtMs - lastPlayedAtMs > gapMs) clusters.push([]);
    clusters.at(-1)!.push(hand);
    lastPlayedAtMs = playedAtMs;
  }
  return clusters;
}

/** What the row of a sitting says about its hands. */
export function sittingFigures(hands: SittingHand[]): SittingFigures {
  const startMs = Date.parse(hands[0]!.timestamp);
  const endMs = Date.parse(hands.at(-1)!.timestamp);
  const total = (column: 'hero_winning_bb' | 'is_vpip' | 'is_pfr' | 'is_watched' | 'three_bet_pct' | 'aggression') =>
    sumOf(hands, hand => hand[column]);
  const played = hands.length - total('is_watched');
  const playedPct = (count: number) => (played === 0 ? 0 : (count / played) * 100);
  return {
    day_key: localDayKey(startMs),
    session_start: new Date(startMs).toISOString(),
    session_end: new Date(endMs).toISOString(),
    hand_count: hands.length,
    watched_count: hands.length - played,
    hero_win_loss_bb: total('hero_winning_bb'),
    table_count: new Set(hands.map(hand => hand.session_id)).size,
    active_ms: endMs - startMs,
    vpip_hands: total('is_vpip'),
    vpip_pct: playedPct(total('is_vpip')),
    pfr_pct: playedPct(total('is_pfr')),
    three_bet_pct: total('three_bet_pct') / hands.length,
    aggression: total('aggression') / hands.length,
  };
}

/** The day on the player's calendar. Months count from 0: the 5th of January is "2026-0-5". */
function localDayKey(timeMs: number): string {
  const day = new Date(timeMs);
  return `${day.getFullYear()}-${day.getMonth()}-${day.getDate()}`;
}
