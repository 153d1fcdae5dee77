/*
 * Turns the numeric ids of a spot and an action into the short words shown for one decision. An
 * entry word wins over everything else; otherwise the spot's label decides whether the action is
 * named by itself, by the spot, or by what it answers.
 */
import { VOV_ACTION } from '../../classification/dimensions';
import { streetOfSpot } from '../../classification/spotIds';
import { entryWord } from '../../insights/findings/spotNames';
import { capitalized } from '../../words/forms';
import spotLabels from './dossierSpotLabels.json';

const SPOT_LABELS = new Map(Object.entries(spotLabels));
/**
 * The position is the action id, so the order matters. The empty first entry ends up as "?".
 */
const ACTION_LABELS = ['', 'Fold', 'Check', 'Call', 'Bet', 'Raise', 'Jam'];
const STREETS = { PREFLOP: 'Pre', FLOP: 'Flop', TURN: 'Turn', RIVER: 'River' };

/** One decision in short: "Fold to C-Bet", "Barrel", "Check". */
export function spotActionLabel(spotTypeId: number, actionId: number): string {
  const entry = entryWord({ spotTypeId, actionId });
  if (entry) return capitalized(entry);
  const spot = SPOT_LABELS.get(String(spotTypeId)) ?? `Spot ${spotTypeId}`;
  const action = ACTION_LABELS[actionId] || '?';
  // "Vs C-Bet" leaves "C-Bet", so a raise there reads "Raise vs C-Bet".
  const [, faced] = /^Vs\s+(.*)/.exec(spot) ?? [];
  if (!faced) return actionId >= VOV_ACTION.BET ? spot : action;
  if (actionId === VOV_ACTION.FOLD) return `Fold to ${faced}`;
  return actionId === VOV_ACTION.CALL ? `Call ${faced}` : `${action} vs ${faced}`;
}

/**
 * A spot without a known street is tagged "Pre".
 */
export const streetTagOfSpot = (spotTypeId: number) => STREETS[streetOfSpot(spotTypeId) ?? 'PREFLOP'];
