import { type Card, FULL_DECK } from '../../poker/cards';
import { type ComboEquity, equityTable, sumEquities } from '../../poker/rangeEquity';
import { holdsAny, type NodeCombo, type ReadNode, rangeAt } from '../nodes/readNode';

/** What the next card does to a hand's equity, in percentage points and not rounded. */
export type NextStreetEquity = {
  startingEquity: number;
  /** In the order of the deck. */
  cardImpacts: { card: Card; equityDelta: number }[];
};

/** What the hero's hand wins against each hand that the villain can still hold, worked out once for all that ask. */
export type HeroEquity = {
  /** By key, as everywhere. */
  live: NodeCombo[];
  against: (combo: string) => number;
  /** Against all of them. Null where he can hold none. */
  whole: ComboEquity | null;
};

export function heroEquityAt(node: ReadNode, hero: NodeCombo): HeroEquity {
  const live = rangeAt(node, node.villain).filter(({ cards }) => !holdsAny(cards, hero.cards));
  const combos = live.map(({ combo }) => combo);
  const table = equityTable(hero.combo, combos, node.board);
  const places = new Map(combos.map((combo, place) => [combo, place]));
  return {
    live,
    against: combo => table.equities[places.get(combo)!]!,
    whole: sumEquities(
      table,
      live.map(({ reach }) => reach[node.villain]),
    ),
  };
}

/** Null on the river. */
export function nextStreetEquity({ whole }: HeroEquity): NextStreetEquity | null {
  if (!whole || whole.byNextCard.size === 0) return null;
  return {
    startingEquity: whole.equity * 100,
    cardImpacts: [...whole.byNextCard].map(([code, equity]) => ({
      card: FULL_DECK[code]!,
      equityDelta: (equity - whole.equity) * 100,
    })),
  };
}
