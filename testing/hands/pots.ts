import { type Pot, sharePot, splitEvenly } from '../../betting/pots';
import { sum, sumOf } from '../../figures/sums';
import type { PlayedPot, PlayedTable } from './playedHand';

/** A twentieth of the pot up to a limit. Tournaments and hands without a flop cost nothing. */
export function rakeOf(pot: number, table: PlayedTable, sawFlop: boolean): number {
  if (table.tournament || !sawFlop) return 0;
  return Math.min(Math.floor(pot / 20), 30 + 2 * table.bigBlind, 300);
}

/** Pays every pot after its part of the rake. `strengths` holds each player's hand on each board; the first gets odd chips. */
export function payPots(pots: Pot[], rake: number, strengths: number[][], seats: number[]): PlayedPot[] {
  const total = sumOf(pots, ({ amount }) => amount);
  const rakes = pots.map(({ amount }) => Math.floor((rake * amount) / total));
  rakes[rakes.indexOf(Math.max(...rakes))]! += rake - sum(rakes);
  return pots.map(({ amount, contenders }, i) => {
    const perBoard = splitEvenly(amount - rakes[i]!, strengths.length);
    const shares = perBoard.flatMap((part, board) =>
      sharePot({ amount: part, contenders }, strengths[board]!).map(share => ({
        seat: seats[share.player]!,
        board,
        amount: share.amount,
      })),
    );
    return { amount, contenders: contenders.map(player => seats[player]!), rake: rakes[i]!, shares };
  });
}
