/*
 * Gathers the flags of a played hand from its actions, the chips of its players and the flop. The
 * pot type is found first, because the hero's preflop flags need it too. A hand without a hero
 * still gets flags, with 0 for his winnings and -1 for his seat.
 */
import { toBb } from '../figures/rounding';
import { boardFlags } from './boardFlags';
import type { HandFlags, PlayerChipsEntry, ScriptAction } from './handRecord';
import { heroPreflopFlags } from './heroFacts';
import type { Card, ParsedHand } from './parsedHand';
import type { PlayedHand } from './playThrough';
import { classifyPotType } from './potType';

/** What is true of the hand and of its hero. */
export function handFlags(
  { info, showdown }: ParsedHand,
  played: PlayedHand,
  chips: PlayerChipsEntry[],
  flopCards: Card[] | undefined,
): HandFlags {
  const { hero, actions } = played;
  const { preflop, flop, turn, river } = actions;
  const potType = classifyPotType(preflop, hero?.index);
  // The entries of chips must stand in the order of the players' indexes, or the hero gets the
  // result of somebody else.
  const heroChips = hero && chips[hero.index];
  const isHeroOn = (street: ScriptAction[]) => street.some(({ playerIndex }) => playerIndex === hero?.index);

  return {
    potType,
    effStack: effectiveStackBb(played, info.bb),
    ...heroPreflopFlags(played, potType),
    ...boardFlags(flopCards),
    sawFlop: isHeroOn(flop),
    sawTurn: isHeroOn(turn),
    sawRiver: isHeroOn(river),
    sawShowdown: hasShowdown(played),
    heroWinning: heroChips?.winLoss ?? 0,
    heroWinningBB: heroChips?.winLossBB ?? 0,
    heroCashedOut: showdown.some(({ cashout, player }) => cashout && player === hero?.name),
    heroSeatIndex: hero?.index ?? -1,
  };
}

/** A pot won by a fold has no showdown, and a hero who folded saw none. */
function hasShowdown({ players, hero, actions, folded }: PlayedHand): boolean {
  // Of three players with two folds one is left, which is no showdown whatever the actions hold.
  const isHeroOut = hero !== undefined && folded.has(hero.index);
  return actions.showdown.length > 0 && players.length - folded.size >= 2 && !isHeroOut;
}

/** What the hero can win from the largest other stack. */
function effectiveStackBb({ players, hero }: PlayedHand, bigBlind: number): number {
  if (!hero) return 0.01;
  // The hero is left out by identity, so he must be the very object that stands in players.
  const others = players.filter(player => player !== hero).map(({ seat }) => toBb(seat.chips, bigBlind));
  // With 100bb against 40bb and 60bb he can win 60bb; against 250bb his own 100bb are the limit.
  // The 0 keeps the maximum of no others from being -Infinity.
  return Math.min(toBb(hero.seat.chips, bigBlind), Math.max(0, ...others));
}
