import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import type { ReplayHand } from '../replay';
import { buildStreetActionsHistory } from '../replay/analysis/streetActions';
import { BETTING_STREETS } from '../replay/hand/replayHand';
import { streetOfDecision } from './cockpitDecision';
import { streetLabel } from './streets';

type Shown = { decision: DecisionSnapshot; hand: ReplayHand | null; actionIndex: number; activeStreet: string };

/** What was done on each street up to the active one. An action that an arrow marks is the one to look at. */
export function actionLineOf({ decision, hand, actionIndex, activeStreet }: Shown) {
  const listed = BETTING_STREETS.map(street => street.toUpperCase())
    .map(street => ({ street, actions: actionsOn(street, { decision, hand, actionIndex }) }))
    .filter(({ actions }) => actions.length > 0);
  const last = listed.findIndex(({ street }) => street === (activeStreet || streetOfDecision(decision)).toUpperCase());
  return (last === -1 ? listed : listed.slice(0, last + 1)).map(({ street, actions }) => ({
    label: streetLabel(street),
    items: actions.map(action => {
      const text = action.trim();
      const isMarked = text.startsWith('←');
      return { text: isMarked ? text.replace('←', '↳') : text, isMarked };
    }),
  }));
}

/** In the words of the decision, but only as far as the table shows them. */
function actionsOn(street: string, { decision, hand, actionIndex }: Omit<Shown, 'activeStreet'>): readonly string[] {
  const told = (decision.snapshotInput?.streetActionsHistory as Partial<Record<string, string[]>>)?.[street] ?? [];
  if (!hand?.actionScript?.length) return told;
  const shown = buildStreetActionsHistory(hand, actionIndex)[street] ?? [];
  return shown.map((action, place) => told[place] ?? action);
}
