import { sumOf } from '../../figures/sums';
import type { PreflopPlayer, PreflopTable } from '../preflop/table';
import type { HeldRange, JamGame } from './jamOrFold';

/** The game of a player who goes all-in. `ranges` is what each of them can hold by then: everything where null. */
export function jamGameOf(
  { potBb, players }: PreflopTable,
  jammer: number,
  ranges: readonly HeldRange[],
): JamGame | null {
  const own = players[jammer]!;
  const inTurn = players.map((_, i) => (jammer + 1 + i) % players.length).slice(0, -1);
  const others = inTurn.filter(place => players[place]!.did !== 'fold');
  if (others.length === 0) return null;
  const deadBb = potBb - sumOf(players, ({ inFrontBb }) => inFrontBb);
  const totalBb = ({ inFrontBb, leftBb }: PreflopPlayer) => Math.min(own.inFrontBb + own.leftBb, inFrontBb + leftBb);
  // What is won from the first who calls counts whole, so that is the one who costs most, and of equal ones who has raised.
  others.sort(
    (a, b) =>
      totalBb(players[b]!) - totalBb(players[a]!) ||
      Number(players[b]!.did === 'raise') - Number(players[a]!.did === 'raise'),
  );
  return {
    potBb,
    range: ranges[jammer] ?? null,
    ...(others.every(place => players[place]!.inFrontBb <= own.inFrontBb) && { canCheck: true }),
    callers: others.map(place => {
      const player = players[place]!;
      const matchedBb = totalBb(player);
      return {
        riskBb: Math.max(0, matchedBb - own.inFrontBb),
        callBb: Math.max(0, matchedBb - player.inFrontBb),
        potBb: deadBb + sumOf(players, other => Math.min(other.inFrontBb, matchedBb)),
        sideBb: sumOf(players, other => (other === player ? 0 : Math.max(0, other.inFrontBb - matchedBb))),
        range: ranges[place] ?? null,
      };
    }),
  };
}
