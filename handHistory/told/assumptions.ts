import type { ToldBoard } from './line';

/** Something that a description leaves open, and what is taken for it. */
export type ToldAssumption = {
  /** "effStackBB": under this name the player corrects it. */
  field: string;
  label: string;
  reason: string;
  assumed: number | string;
  correctable: 'number' | 'toggle' | 'none';
  /** What a "toggle" offers. */
  options?: string[];
};

/** What the player changed after he saw how his text was read. */
export type ToldFixes = {
  /** In big blinds, by seat ("BTN"). */
  stacks: Map<string, number>;
  cards: [string, string] | null;
  board: ToldBoard;
  /** By the field of the assumption. */
  values: Map<string, number | string>;
};

export const NO_FIXES: ToldFixes = { stacks: new Map(), cards: null, board: {}, values: new Map() };

export type Assume = ReturnType<typeof startAssuming>;

/** Answers what the player has corrected, or else what is assumed, and lists it. */
export function startAssuming(fixes: ToldFixes) {
  const assumptions: ToldAssumption[] = [];
  const add = (assumption: ToldAssumption) => {
    if (!assumptions.some(({ field }) => field === assumption.field)) assumptions.push(assumption);
  };
  return {
    assumptions,
    fixes,
    number(field: string, assumed: number, label: string, reason: string): number {
      const fixed = Number(fixes.values.get(field));
      const value = fixed > 0 ? fixed : assumed;
      add({ field, label, reason, assumed: value, correctable: 'number' });
      return value;
    },
    choice<Option extends string>(
      field: string,
      assumed: Option,
      options: Option[],
      label: string,
      reason: string,
    ): Option {
      const value = options.find(option => option === fixes.values.get(field)) ?? assumed;
      add({ field, label, reason, assumed: value, correctable: 'toggle', options });
      return value;
    },
    fact(field: string, assumed: string, label: string, reason: string) {
      add({ field, label, reason, assumed, correctable: 'none' });
    },
  };
}

/** For a text that has several hands. */
export const firstOf = (count: number): ToldAssumption => ({
  field: 'whichHand',
  label: 'Which hand',
  reason: `Your text has ${count} hands. This is the first.`,
  assumed: `1 of ${count}`,
  correctable: 'none',
});

/** For a text that is longer than is read. */
export const CUT: ToldAssumption = {
  field: 'longText',
  label: 'Read in part',
  reason: 'It is too long to be read whole, so the sentences that tell least of the play were left out.',
  assumed: 'in part',
  correctable: 'none',
};
