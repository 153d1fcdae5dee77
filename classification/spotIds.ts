import opportunityToFacingSpot from './data/opportunityToFacingSpot.json';
import spotTypes from './data/spotTypes.json';

/**
 * Every kind of spot has a number, with which facts are stored. Code names a spot by its label in `data/spotTypes.json`: a label
 * that is none throws as soon as its file is imported.
 */

export type SpotStreet = 'PREFLOP' | 'FLOP' | 'TURN' | 'RIVER';

const IDS = new Map(spotTypes.map(({ label, id }) => [label, id]));
const LABELS = new Map(spotTypes.map(({ label, id }) => [id, label]));
const STREETS = new Map(spotTypes.map(({ id, street }) => [id, street as SpotStreet]));

export function spotTypeId(label: string): number {
  const id = IDS.get(label);
  if (id === undefined) throw new Error(`spotTypeId: there is no spot type "${label}"`);
  return id;
}

/** Undefined for what is no single spot. */
export const labelOfSpot = (spotTypeId: number) => LABELS.get(spotTypeId);

/** After the flop every kind of spot has two numbers: "FLOP_CBET_OPP" is 20 against one opponent and 21 against several. */
export const spotTypeIds = (...kinds: string[]): ReadonlySet<number> =>
  new Set(kinds.flatMap(kind => [spotTypeId(`${kind}_HU`), spotTypeId(`${kind}_MW`)]));

/** Null for what is no single spot: findings about several have the number 0, those about a line -1. */
export const streetOfSpot = (spotTypeId: number): SpotStreet | null => STREETS.get(spotTypeId) ?? null;

export function isPostflopSpot(spotTypeId: number): boolean {
  const street = streetOfSpot(spotTypeId);
  return street !== null && street !== 'PREFLOP';
}

/** Where a raise is a 3-bet. */
export const THREE_BET_SPOTS = ['PREFLOP_FACE_OPEN', 'PREFLOP_SQUEEZE_OPP', 'PREFLOP_BLIND_DEFENSE'].map(spotTypeId);

/** For the spot of a bettor, the spot in which his opponents answer the bet. */
export const OPPORTUNITY_TO_FACING_SPOT = new Map(
  Object.entries(opportunityToFacingSpot).map(([opportunity, facing]) => [Number(opportunity), facing]),
);
