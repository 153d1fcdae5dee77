/*
 * Retells the script up to a chosen entry as short phrases in big blinds, grouped by street in the
 * order they were played.
 */
import { roundTo } from '../../../figures/rounding';
import type { ScriptAction } from '../../../handHistory/handRecord';
import { bigBlindOf, isAction, type ReplayHand } from '../hand/replayHand';

/** What was done up to an entry of the script, by street and in words: `{ FLOP: ['check', 'bet 3.3'] }`. */
export function buildStreetActionsHistory(hand: ReplayHand, actionIndex = -1): Record<string, string[]> {
  const history: Record<string, string[]> = {};
  // The end is exclusive, hence the 1. The default of -1 gives an empty history, and the floor of
  // 0 keeps lower values from counting back from the end.
  for (const entry of hand.actionScript?.slice(0, Math.max(0, actionIndex + 1)) ?? []) {
    if (!isAction(entry) || !entry.action?.type) continue;
    const street = (entry.street || 'preflop').toUpperCase();
    history[street] = [...(history[street] ?? []), inWords(entry, bigBlindOf(hand))];
  }
  return history;
}

function inWords({ action }: ScriptAction, bigBlind: number): string {
  const { type, amount, chipsInFront } = action;
  if (!['call', 'bet', 'raise'].includes(type)) return type;
  // A raise is told by the whole bet in front of the player.
  const chips = (type === 'raise' && chipsInFront) || amount;
  return `${type} ${chips ? roundTo(chips / bigBlind, 1).toFixed(1) : ''}`;
}
