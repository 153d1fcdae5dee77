import type { Card } from '../../poker/cards';

/** How the next card moves a hand among all hands of the board. Shares of the cards that can come. */
export type RunoutProfile = {
  pct_now: number;
  n_cards: number;
  improve_share: number;
  degrade_share: number;
  stable_share: number;
  best_cards: Card[];
  worst_cards: Card[];
  /** The same by equity against the villain's range. */
  equity?: {
    now: number;
    n_cards: number;
    improve_share: number;
    degrade_share: number;
    /** Of the cards that make the hand stronger, those that hardly help it win. */
    dirty_improver_share: number | null;
    best_cards: Card[];
    worst_cards: Card[];
  };
};
