import type { HandCorrections, ParsedHandCheck } from '../../../bridge/service';
import type { HoleCards } from '../../../handHistory/parsedHand';

/** What the player changed in a check so far, on top of what was read. */
export type CheckEdits = {
  /** In big blinds, by seat. */
  stacks: Record<string, number>;
  cards: Partial<HoleCards>;
  /** Assumptions, by their field. */
  assumptions: Record<string, number | string>;
};

export const unedited = ({ stacks, heroCards }: ParsedHandCheck): CheckEdits => ({
  stacks: { ...stacks },
  cards: { ...heroCards },
  assumptions: {},
});

/** Only what differs from the check, except that a corrected assumption counts even when it came out the same. Null for nothing. */
export function correctionsOf(check: ParsedHandCheck, edits: CheckEdits): HandCorrections | null {
  const read = new Map(Object.entries(check.stacks ?? {}));
  const stacks = Object.entries(edits.stacks).filter(([position, stack]) => stack !== read.get(position));
  const { card1, card2 } = edits.cards;
  const hasOtherCards = card1 !== check.heroCards?.card1 || card2 !== check.heroCards?.card2;
  const corrections: HandCorrections = {
    ...(stacks.length > 0 && { stacks: Object.fromEntries(stacks) }),
    ...(hasOtherCards && { heroCards: [card1, card2] }),
    ...edits.assumptions,
  };
  return Object.keys(corrections).length > 0 ? corrections : null;
}

/** What the next click makes of an assumption with a few options. */
export const nextOption = (assumed: number | string, options: readonly string[]) =>
  options[(options.indexOf(String(assumed)) + 1) % options.length];
