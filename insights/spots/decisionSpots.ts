import { VOV_ACTION } from '../../classification/dimensions';
import spots from './data/decisionSpots.json';

/** A question about the hero's own play, such as how often he 3-bets. */
export type DecisionSpot = {
  slug: string;
  label: string;
  shortLabel: string;
  description: string;
  icon: string;
  group: 'preflop' | 'postflop';
  /** What else is told about it. */
  analyticsKind: 'preflop' | 'aggressor' | 'defender_action';
  /** The kinds of spot in which he has the choice. */
  spotTypeIds: number[];
  /** What counts as a yes. */
  primaryActions: number[];
  /** Only from these positions. */
  positionFilter?: number[];
};

/** In the order in which they are shown. */
export const DECISION_SPOTS = spots as DecisionSpot[];
export const DECISION_SPOT_GROUPS = [
  { id: 'preflop', label: 'PREFLOP' },
  { id: 'postflop', label: 'POSTFLOP' },
].map(group => ({ ...group, spots: DECISION_SPOTS.filter(spot => spot.group === group.id) }));

/** With fewer decisions a share says little. */
export const SPOT_MIN_OPPORTUNITIES = 20;

/** `key` names the count of a starting hand. */
export const SPOT_ACTION_FILTERS = [
  { key: 'fold', label: 'Fold', actionId: VOV_ACTION.FOLD },
  { key: 'check', label: 'Check', actionId: VOV_ACTION.CHECK },
  { key: 'call', label: 'Call', actionId: VOV_ACTION.CALL },
  { key: 'bet', label: 'Bet', actionId: VOV_ACTION.BET },
  { key: 'raise', label: 'Raise', actionId: VOV_ACTION.RAISE },
  { key: 'jam', label: 'All-In', actionId: VOV_ACTION.JAM },
] as const;
export type SpotActionKey = (typeof SPOT_ACTION_FILTERS)[number]['key'];

/** What a spot is looked at by at first: its strongest action that is no all-in. */
export function defaultSpotActionFilter(actionIds: readonly number[]): SpotActionKey {
  const order: SpotActionKey[] = ['bet', 'raise', 'jam', 'call', 'check', 'fold'];
  const isWanted = (key: SpotActionKey) =>
    actionIds.includes(SPOT_ACTION_FILTERS.find(filter => filter.key === key)!.actionId);
  return order.find(isWanted) ?? 'raise';
}

const POSITION_LABELS_BY_ID = ['', 'BTN', 'CO', 'HJ', 'MP', 'LJ', 'UTG', 'UTG+1', 'UTG+2', 'SB', 'BB'];
export const positionLabel = (posId: number) => POSITION_LABELS_BY_ID[posId] || `pos ${posId}`;

export const SPOT_POSITION_FILTERS = [
  { id: null, label: 'All Positions' },
  ...[1, 2, 3, 4, 5, 6, 9, 10].map(id => ({ id, label: positionLabel(id) })),
];

export const STACK_DEPTH_FILTERS = [
  { id: 'all', label: 'All Stacks', hint: '', bucketIds: null },
  { id: 'short', label: 'Short', hint: '≤25 bb', bucketIds: [1, 2] },
  { id: 'mid', label: 'Mid', hint: '25-60 bb', bucketIds: [3, 4] },
  { id: 'deep', label: 'Deep', hint: '60+ bb', bucketIds: [5, 6, 7] },
] as const;
