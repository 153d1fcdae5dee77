/*
 * Writes a line key as words, taking the name for the exact spot and action first and a general
 * one for the action otherwise.
 */
import { streetOfSpot } from '../../classification/spotIds';
import { parseLineKey } from '../findings/spotNames';
import lineStepNames from './data/lineStepNames.json';

const LINE_STEP_NAMES = new Map(
  Object.entries(lineStepNames).flatMap(([spot, actions]) =>
    Object.entries(actions).map(([action, name]) => [`${spot}:${action}`, name] as const),
  ),
);
/**
 * The place in the list is the action's id. The empty name at 0 makes such a step drop out.
 */
const ACTION_NAMES = ['', 'fold', 'x', 'call', 'bet', 'raise', 'jam'];

/** "1:5>20:4>50:4" is "open → c-bet → barrel". A slash joins what was done on one street. Null for a single step. */
export function readableVillainLine(linePrefix: string): string | null {
  const steps = parseLineKey(linePrefix).flatMap(({ spotTypeId, actionId }) => {
    const name = LINE_STEP_NAMES.get(`${spotTypeId}:${actionId}`) ?? ACTION_NAMES[actionId];
    return name ? { name, street: streetOfSpot(spotTypeId) } : [];
  });
  // Counted after nameless steps are gone, so two steps with one name between them give null.
  if (steps.length < 2) return null;
  return steps
    .map(({ name, street }, place) => {
      const previous = steps[place - 1];
      if (!previous) return name;
      return `${street !== previous.street ? ' → ' : '/'}${name}`;
    })
    .join('');
}
