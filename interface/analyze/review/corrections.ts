import type { HandCorrections, ParsedHandCheck } from '../../../bridge/service';
import { cardsOn } from '../../../handHistory/board';
import type { Card, HoleCards } from '../../../handHistory/parsedHand';

/** What the player changed in a check so far, on top of what was read. */
export type CheckEdits = {
  /** In big blinds, by seat. */
  stacks: Record<string, number>;
  cards: Partial<HoleCards>;
  /** In the order in which they came. */
  board: Card[];
  /** Assumptions, by their field. */
  assumptions: Record<string, number | string>;
};

export const unedited = ({ stacks, heroCards, board }: ParsedHandCheck): CheckEdits => ({
  stacks: { ...stacks },
  cards: { ...heroCards },
  board: cardsOn(board ?? {}),
  assumptions: {},
});

/**
 * All that the player has changed by hand, also before he had the hand read again. Only what differs from the check, except that a
 * corrected assumption counts even when it came out the same. Null for nothing.
 */
export function correctionsOf(check: ParsedHandCheck, edits: CheckEdits): HandCorrections | null {
  const earlier = check.parsedHand.corrections;
  const read = new Map(Object.entries(check.stacks ?? {}));
  const stacks = Object.entries(edits.stacks).filter(([position, stack]) => stack !== read.get(position));
  const { card1, card2 } = edits.cards;
  const hasOtherCards = card1 !== check.heroCards?.card1 || card2 !== check.heroCards?.card2;
  const hasOtherBoard = edits.board.join() !== cardsOn(check.board ?? {}).join();
  const corrections: HandCorrections = {
    ...earlier,
    ...(stacks.length > 0 && { stacks: { ...earlier?.stacks, ...Object.fromEntries(stacks) } }),
    ...(hasOtherCards && { heroCards: [card1, card2] }),
    ...(hasOtherBoard && { board: edits.board }),
    ...edits.assumptions,
  };
  return Object.keys(corrections).length > 0 ? corrections : null;
}

/** What the next click makes of an assumption with a few options. */
export const nextOption = (assumed: number | string, options: readonly string[]) =>
  options[(options.indexOf(String(assumed)) + 1) % options.length];
