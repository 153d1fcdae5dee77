/** Why a hand is not solved: a word for the program and a sentence for the player. */
export type Refusal = { skipReason: SkipReason; reason: string };
export type SkipReason = keyof typeof REASONS;

/**
 * The keys make up SkipReason, so a new entry here widens the type by itself. Each value is a
 * function, even where the sentence is fixed, so that refusalOf can call them all alike.
 */
const REASONS = {
  no_hero: () => "The hand history doesn't show which cards were yours.",
  hero_folded: () => 'You folded before the flop. The solver begins on the flop.',
  open_preflop: () => 'You ask about a decision before the flop. The solver begins on the flop.',
  other_flop: () => "That flop isn't solved, since it didn't come.",
  no_flop: () => 'The hand ended before the flop. The solver begins on the flop.',
  all_in_preflop: () => 'The chips were in before the flop, so nothing was left to decide.',
  multi_way_pot: ({ players }: Details) =>
    `${players} players saw this flop. The solver only knows pots between two players.`,
  limped_pot: () =>
    'This pot was limped. There are no charts for limped pots yet, so there are no ranges to start from.',
  straddled_pot: () => 'There was a straddle. The charts know only the ordinary blinds.',
  other_limit: () => "The solver only knows no-limit hold'em.",
  no_chart: ({ line }: Details) => `There is no chart for this line before the flop: ${line}.`,
};

/**
 * Both are optional to the type, yet multi_way_pot needs players and no_chart needs line: left
 * out, the sentence would say "undefined".
 */
type Details = { players?: number; line?: string };

/**
 * With multi_way_pot and { players: 3 } the reason begins "3 players saw this flop." The empty
 * default lets entries take their details apart when none are given.
 */
export const refusalOf = (skipReason: SkipReason, details: Details = {}): Refusal => ({
  skipReason,
  reason: REASONS[skipReason](details),
});
