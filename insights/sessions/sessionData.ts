import type { SpotStreet } from '../../classification/spotIds';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import type { BoardTexture } from '../patternsContext';

/** What a session is judged by. */
export type SessionInsightData = {
  spotActions: SpotActionRow[];
  handResults: HandResultRow[];
  streetPnl: StreetResultRow[];
};

/** How often the hero took an action in a spot. */
export type SpotActionRow = {
  spotTypeId: number;
  displayName: string;
  street: SpotStreet;
  actionLabel: string;
  actionCount: number;
  handIds: number[];
  /** Bets above the pot. */
  overbetCount: number;
};

export type HandResultRow = {
  handId: number;
  heroResultBbX100: number;
  posLabel: string;
  potFamilyLabel: string;
  sawShowdown: 0 | 1;
  sawFlop: 0 | 1;
  effStackBbX10: number;
  /** Null before the flop. */
  boardTexture: BoardTexture | null;
};

/** What the hands brought in which the hero decided on this street. */
export type StreetResultRow = { street: SpotStreet; decisions: number; netResultBb: number };

export type SpotGroup = {
  displayName: string;
  street: SpotStreet;
  totalOpps: number;
  actions: { label: string; count: number; pct: number }[];
  handIds: number[];
  overbets: number;
};

/** The hero's decisions of each spot, in the order of the rows. */
export function groupSpotActions(rows: SpotActionRow[]): SpotGroup[] {
  return Array.from(groupBy(rows, ({ spotTypeId }) => spotTypeId).values(), actions => {
    const { displayName, street } = actions[0]!;
    const totalOpps = sumOf(actions, ({ actionCount }) => actionCount);
    return {
      displayName,
      street,
      totalOpps,
      actions: actions.map(({ actionLabel, actionCount }) => ({
        label: actionLabel,
        count: actionCount,
        pct: (actionCount / totalOpps) * 100,
      })),
      handIds: [...new Set(actions.flatMap(({ handIds }) => handIds))],
      overbets: sumOf(actions, ({ overbetCount }) => overbetCount),
    };
  });
}

export type ResultGroup = { label: string; hands: number; netBb: number; handIds: number[] };

/** What the hands with the same label brought together. */
export const groupResults = (hands: HandResultRow[], labelOf: (hand: HandResultRow) => string): ResultGroup[] =>
  Array.from(groupBy(hands, labelOf), ([label, group]) => ({
    label,
    hands: group.length,
    netBb: sumOf(group, ({ heroResultBbX100 }) => heroResultBbX100) / 100,
    handIds: group.map(({ handId }) => handId),
  }));
