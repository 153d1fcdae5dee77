import { sum } from '../../figures/sums';

const LONGEST_PAUSE_MS = 30 * 60_000;

/** Time at the tables: the pauses between hands, in order, without the long ones. Times that can't be read don't count. */
export function activePlayTime(times: string[], longestPauseMs = LONGEST_PAUSE_MS): number {
  const playedAtMs = times.map(time => Date.parse(time)).filter(ms => !Number.isNaN(ms));
  const pausesMs = playedAtMs.slice(1).map((ms, index) => ms - playedAtMs[index]!);
  return sum(pausesMs.filter(pauseMs => pauseMs > 0 && pauseMs <= longestPauseMs));
}
