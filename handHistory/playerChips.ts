/*
 * Gives one row per player: his result is the stack after the hand minus the chips he sat down
 * with, and the flags come from the preflop actions.
 */
import { toTwoDecimals } from '../figures/rounding';
import type { PlayerChipsEntry } from './handRecord';
import type { PlayedHand } from './playThrough';

const BOUNTY = /\$[\d.]+(?= bounty)/;

/** Everybody's stack and result. */
export function playerChips({ players, actions, stacks }: PlayedHand, bigBlind: number): PlayerChipsEntry[] {
  const raisers = actions.preflop.filter(({ action }) => action.type === 'raise').map(({ playerIndex }) => playerIndex);
  // A call without an amount, or of 0, is left out and so doesn't count for `isVPIP`.
  const callers = actions.preflop.filter(({ action }) => action.type === 'call' && action.amount);
  return players.map(({ pos, name, seat, isHero }, index) => {
    // Posts count as lost: who posts $2 of $100 and folds ends with 98 and gets -2.
    const won = toTwoDecimals(stacks[index]! - seat.chips);
    const isPFR = raisers.includes(index);
    return {
      pos,
      name,
      chips: toTwoDecimals(seat.chips),
      chipsAfter: toTwoDecimals(seat.chips + won),
      bb: toTwoDecimals(seat.chips / bigBlind),
      bbAfter: toTwoDecimals((seat.chips + won) / bigBlind),
      winLoss: won,
      winLossBB: toTwoDecimals(won / bigBlind),
      hero: isHero,
      bounty: BOUNTY.exec(seat.metadata.raw)?.[0] ?? '',
      isVPIP: isPFR || callers.some(({ playerIndex }) => playerIndex === index),
      isPFR,
      is3B: raisers.indexOf(index) === 1,
    };
  });
}
