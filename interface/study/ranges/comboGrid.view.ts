/*
 * Prepares what the combo grid shows, without any rendering: solver combos are reshaped, merged
 * into the full list that the board leaves, and put into words for the label of each tile.
 */
import { formatActionCode, orderActionMenu } from '../../../poker/actionCodes';
import type { Card } from '../../../poker/cards';
import { canonicalComboKey, suitPairOrder } from '../../../poker/comboClass';
import { formatPctShort, formatSolverBb } from '../../../poker/numberFormats';
import type { SolveCombo } from '../../../poker/solverNode';
import { liveCombosOfClass } from '../../../poker/startingHands';

/** A combo of a starting hand as its card shows it. */
export type ShownCombo = { combo: string; weight: number; frequencies?: number[]; action_ev?: number[] };

/**
 * A missing list gives an empty one. `action_ev` becomes a field only where the solve has a value
 * for it.
 */
export const toPopoverCombos = (combos: readonly SolveCombo[] = []): ShownCombo[] =>
  combos.map(({ combo, input_weight, frequencies, action_ev }) => ({
    combo,
    weight: input_weight,
    frequencies,
    ...(action_ev && { action_ev }),
  }));

/** Every combo that the board leaves of a starting hand, with what is known of it. */
export function comboCells(handClass: string, combos: readonly ShownCombo[], board: readonly Card[]) {
  // Of two entries with the same key the later one wins. Entries are only looked up here while the
  // live combos are walked, so one that the board rules out drops away.
  const known = new Map(combos.map(entry => [canonicalComboKey(entry.combo), entry]));
  return liveCombosOfClass(handClass, board)
    .sort((a, b) => suitPairOrder(a) - suitPairOrder(b))
    .map((combo): ShownCombo => known.get(canonicalComboKey(combo)) ?? { combo, weight: 0 });
}

/**
 * Frequencies and EVs are read by the action's place in `menu`, while the text follows the order
 * of orderActionMenu. A missing frequency reads as 0, and a missing EV leaves out its bracket.
 */
export function comboLabel({ combo, weight, frequencies, action_ev }: ShownCombo, menu?: readonly string[]): string {
  if (weight <= 0) return `${combo} · not in range`;
  if (!frequencies || !menu) return `${combo} · ${formatPctShort(weight)}`;
  const actions = orderActionMenu(menu).map(place => {
    const ev = action_ev?.[place];
    const worth = ev === undefined || ev === null ? '' : ` (${formatSolverBb(ev)} EV)`;
    return `${formatActionCode(menu[place]!)} ${formatPctShort(frequencies[place] ?? 0)}${worth}`;
  });
  return `${combo} · ${actions.join(', ')}`;
}
