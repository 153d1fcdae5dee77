/** What a player has put into the pot. Players are known by their place in the order in which they act after the flop. */
export type Stake = {
  /** What the others have to match. */
  staked: number;
  /** What only swells the main pot. */
  dead: number;
  hasFolded: boolean;
};

export type Pot = { amount: number; contenders: number[] };
export type Share = { player: number; amount: number };

/** All that lies on the table, with bets that nobody has called yet. */
export const potSize = (stakes: readonly Stake[]): number =>
  stakes.reduce((total, { staked, dead }) => total + staked + dead, 0);

/** What goes back because nobody matched it: also a part of the ante, when all others were all-in for less. */
export function uncalledBet(stakes: readonly Stake[]): Share | null {
  const most = Math.max(...stakes.map(({ staked }) => staked));
  const player = stakes.findIndex(({ staked }) => staked === most);
  const next = Math.max(...stakes.map(({ staked }, place) => (place === player ? 0 : staked)));
  return most > next && !stakes[player]!.hasFolded ? { player, amount: most - next } : null;
}

/** The main pot and a side pot above each player who is all-in for less, once the uncalled bet is back. */
export function makePots(stakes: readonly Stake[]): Pot[] {
  const live = stakes.filter(({ hasFolded }) => !hasFolded);
  const levels = [...new Set(live.map(({ staked }) => staked))].sort((a, b) => a - b);
  return levels.map((level, i) => {
    const below = levels[i - 1] ?? 0;
    // Who folded without a bet to answer may have put in more than anybody who stayed.
    const top = i === levels.length - 1 ? Number.POSITIVE_INFINITY : level;
    const slices = stakes.map(({ staked }) => Math.max(0, Math.min(staked, top) - below));
    const dead = i === 0 ? stakes.map(stake => stake.dead) : [];
    return {
      amount: [...slices, ...dead].reduce((total, amount) => total + amount, 0),
      contenders: stakes.flatMap(({ hasFolded, staked }, place) => (!hasFolded && staked >= level ? place : [])),
    };
  });
}

/** Pays the best hands that may win the pot. Odd chips go to the first of them left of the button. */
export function sharePot({ amount, contenders }: Pot, strengths: readonly number[]): Share[] {
  const best = Math.max(...contenders.map(player => strengths[player]!));
  const winners = contenders.filter(player => strengths[player] === best);
  const shares = splitEvenly(amount, winners.length).map((share, i) => ({ player: winners[i]!, amount: share }));
  return shares.filter(share => share.amount > 0);
}

/** In whole chips. The first parts get the odd ones. */
export const splitEvenly = (amount: number, parts: number): number[] =>
  Array.from({ length: parts }, (_, i) => Math.floor(amount / parts) + (i < amount % parts ? 1 : 0));
