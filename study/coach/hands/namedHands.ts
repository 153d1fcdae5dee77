import type { Card } from '../../../poker/cards';
import { handClassOfCombo, handGridNames, liveCombosOfClass } from '../../../poker/startingHands';
import { HAND_KINDS, type HandKind, handKindOf } from './kinds';

/** Hands that somebody speaks of: "AQs", "a king", "a flush draw". `ranks` is null for a kind of hand. */
export type NamedHands = { words: string; ranks: string | null };

/** "And offsuit?" is about the ranks that the player holds. */
export const OWN_RANKS = '*';
export const OR_BETTER = ' or better';
export const A_DRAW = 'a draw';
export const A_PAIR = 'a pair';

/** Whether a combo is one of the hands that are named. */
export function isAmong(combo: string, { words, ranks }: NamedHands, board: readonly Card[]): boolean {
  if (ranks !== null)
    return /^.[cdhs]?$/.test(ranks) ? combo.includes(ranks) : handClassOfCombo(combo).startsWith(ranks);
  const kind = handKindOf(combo, board);
  const placeOf = (words: string) => HAND_KINDS.indexOf(words as HandKind);
  if (words.endsWith(OR_BETTER)) return placeOf(kind) >= 0 && placeOf(kind) <= placeOf(words.replace(OR_BETTER, ''));
  return (
    kind.replace('missed ', '') === words ||
    (words === A_DRAW && / draw$/.test(kind)) ||
    (words === A_PAIR && /pair$/.test(kind) && kind !== 'two pair')
  );
}

export const withOwnRanks = (hands: readonly NamedHands[], ownClass: string): NamedHands[] =>
  hands.map(({ words, ranks }) => ({ words, ranks: ranks?.replace(OWN_RANKS, ownClass.slice(0, 2)) ?? null }));

/** "If he jams, do I call with tens?" One such hand that the board leaves. Undefined where no other starting hand than the player's is named. */
export const comboNamed = (hands: readonly NamedHands[], own: string, board: readonly Card[]): string | undefined =>
  hands
    .filter(named => !isAmong(own, named, board))
    .flatMap(({ ranks }) => (ranks && ranks.length > 1 ? handGridNames.filter(name => name.startsWith(ranks)) : []))
    .flatMap(name => liveCombosOfClass(name, board))[0];
