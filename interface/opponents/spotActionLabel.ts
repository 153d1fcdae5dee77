import { VOV_ACTION } from '../../classification/dimensions';
import { entryWord } from '../../insights/findings/spotNames';
import { capitalized } from '../../words/forms';
import spotLabels from './dossierSpotLabels.json';

const SPOT_LABELS = new Map(Object.entries(spotLabels));
const ACTION_LABELS = ['', 'Fold', 'Check', 'Call', 'Bet', 'Raise', 'Jam'];
const STREETS = [
  { from: 80, label: 'River' },
  { from: 50, label: 'Turn' },
  { from: 20, label: 'Flop' },
  { from: 0, label: 'Pre' },
];

/** One decision in short: "Fold to C-Bet", "Barrel", "Check". */
export function spotActionLabel(spotTypeId: number, actionId: number): string {
  const entry = entryWord({ spotTypeId, actionId });
  if (entry) return capitalized(entry);
  const spot = SPOT_LABELS.get(String(spotTypeId)) ?? `Spot ${spotTypeId}`;
  const action = ACTION_LABELS[actionId] || '?';
  const [, faced] = /^Vs\s+(.*)/.exec(spot) ?? [];
  if (!faced) return actionId >= VOV_ACTION.BET ? spot : action;
  if (actionId === VOV_ACTION.FOLD) return `Fold to ${faced}`;
  return actionId === VOV_ACTION.CALL ? `Call ${faced}` : `${action} vs ${faced}`;
}

export const streetTagOfSpot = (spotTypeId: number) => STREETS.find(({ from }) => spotTypeId >= from)!.label;
