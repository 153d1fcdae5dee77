import { sumOf } from '../../figures/sums';
import type { ClassWeights } from '../../poker/rangeText';
import type { PreflopPlayer, PreflopTable } from '../preflop/table';
import type { JamGame } from './jamOrFold';

/**
 * The game of a player who goes all-in before anybody has called. `range` is what he has raised with before, and
 * `raiserRange` that of the only other one who may have. Null where nobody knows what somebody holds.
 */
export function jamGameOf(
  { potBb, players }: PreflopTable,
  jammer: number,
  range: ClassWeights | null,
  raiserRange: ClassWeights | null,
): JamGame | null {
  const own = players[jammer]!;
  const inTurn = players.map((_, i) => players[(jammer + 1 + i) % players.length]!).slice(0, -1);
  const others = inTurn.filter(({ did }) => did !== 'fold');
  const isKnown = ({ did }: PreflopPlayer, known: ClassWeights | null) =>
    did === null || (did === 'raise' && known !== null);
  if (!isKnown(own, range) || others.length === 0 || !others.every(other => isKnown(other, raiserRange))) return null;

  const deadBb = potBb - sumOf(players, ({ inFrontBb }) => inFrontBb);
  const totalBb = ({ inFrontBb, leftBb }: PreflopPlayer) => Math.min(own.inFrontBb + own.leftBb, inFrontBb + leftBb);
  // One caller is reckoned with. That is the one who costs most, and of equal ones who has raised: he folds least.
  others.sort((a, b) => totalBb(b) - totalBb(a) || Number(b.did === 'raise') - Number(a.did === 'raise'));
  return {
    potBb,
    range,
    callers: others.map(player => {
      const { inFrontBb, did } = player;
      const matchedBb = totalBb(player);
      return {
        riskBb: Math.max(0, matchedBb - own.inFrontBb),
        callBb: Math.max(0, matchedBb - inFrontBb),
        potBb: deadBb + sumOf(players, other => Math.min(other.inFrontBb, matchedBb)),
        sideBb: sumOf(players, other => (other === player ? 0 : Math.max(0, other.inFrontBb - matchedBb))),
        range: did === 'raise' ? raiserRange : null,
      };
    }),
  };
}
