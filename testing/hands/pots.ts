import type { PlayedPot, PlayedTable } from './playedHand';

export type Stake = {
  seat: number;
  /** Chips that count against the others' stakes; `dead` money only swells the main pot. */
  staked: number;
  dead: number;
  hasFolded: boolean;
};

/** The main pot and a side pot above each player who is all-in for less. Uncalled chips are already back. */
export function makePots(stakes: Stake[]): Pick<PlayedPot, 'amount' | 'contenders'>[] {
  const live = stakes.filter(({ hasFolded }) => !hasFolded);
  const levels = [...new Set(live.map(({ staked }) => staked))].sort((a, b) => a - b);
  return levels.map((level, i) => {
    const below = levels[i - 1] ?? 0;
    const slices = stakes.map(({ staked }) => Math.max(0, Math.min(staked, level) - below));
    const dead = i === 0 ? sum(stakes.map(stake => stake.dead)) : 0;
    return {
      amount: sum(slices) + dead,
      contenders: live.filter(({ staked }) => staked >= level).map(({ seat }) => seat),
    };
  });
}

/** A twentieth of the pot up to a limit. Tournaments and hands without a flop cost nothing. */
export function rakeOf(pot: number, table: PlayedTable, sawFlop: boolean): number {
  if (table.tournament || !sawFlop) return 0;
  return Math.min(Math.floor(pot / 20), 30 + 2 * table.bigBlind, 300);
}

/**
 * Pays every pot after its part of the rake. `scores` holds each seat's hand on each board. Odd cents go to the first board
 * and to the first winner left of the button, the order in which the contenders stand.
 */
export function payPots(
  pots: Pick<PlayedPot, 'amount' | 'contenders'>[],
  rake: number,
  scores: Map<number, number>[],
): PlayedPot[] {
  const total = sum(pots.map(({ amount }) => amount));
  const rakes = pots.map(({ amount }) => Math.floor((rake * amount) / total));
  rakes[rakes.indexOf(Math.max(...rakes))]! += rake - sum(rakes);
  return pots.map((pot, i) => {
    const perBoard = splitEvenly(pot.amount - rakes[i]!, scores.length);
    const shares = scores.flatMap((score, board) => {
      const best = Math.max(...pot.contenders.map(seat => score.get(seat)!));
      const winners = pot.contenders.filter(seat => score.get(seat) === best);
      return splitEvenly(perBoard[board]!, winners.length).map((amount, w) => ({ seat: winners[w]!, board, amount }));
    });
    return { ...pot, rake: rakes[i]!, shares: shares.filter(({ amount }) => amount > 0) };
  });
}

const splitEvenly = (amount: number, parts: number) =>
  Array.from({ length: parts }, (_, i) => Math.floor(amount / parts) + (i < amount % parts ? 1 : 0));

export const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0);
