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
  const others = players.flatMap((player, place) => (place === jammer || player.did === 'fold' ? [] : [place]));
  if (others.length === 0) return null;
  const turnOf = (place: number) => (place - jammer + players.length) % players.length;
  const deadBb = potBb - sumOf(players, ({ inFrontBb }) => inFrontBb);
  const totalBb = ({ inFrontBb, leftBb }: PreflopPlayer) => Math.min(own.inFrontBb + own.leftBb, inFrontBb + leftBb);
  const isAllIn = ({ did, leftBb }: PreflopPlayer) => did !== 'fold' && leftBb <= 0;
  // One caller is reckoned with. That is the one who costs most, and of equal ones who has raised: he folds least.
  others.sort(
    (a, b) =>
      totalBb(players[b]!) - totalBb(players[a]!) ||
      Number(players[b]!.did === 'raise') - Number(players[a]!.did === 'raise') ||
      turnOf(a) - turnOf(b),
  );
  return {
    potBb,
    range: ranges[jammer] ?? null,
    callers: others.map(place => {
      const player = players[place]!;
      const matchedBb = totalBb(player);
      // Who is all-in can win his chips back himself, so that no two others play for them.
      const played = players.filter(other => other === player || other === own || !isAllIn(other));
      return {
        riskBb: Math.max(0, matchedBb - own.inFrontBb),
        callBb: Math.max(0, matchedBb - player.inFrontBb),
        potBb: deadBb + sumOf(played, other => Math.min(other.inFrontBb, matchedBb)),
        sideBb: sumOf(played, other => (other === player ? 0 : Math.max(0, other.inFrontBb - matchedBb))),
        range: ranges[place] ?? null,
      };
    }),
  };
}
