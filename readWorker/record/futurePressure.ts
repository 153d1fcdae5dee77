import type { Card } from '../../poker/cards';

/** How hard the villain presses on the next street after a call. */
export type FuturePressure = {
  branch: 'call';
  branch_freq: number;
  to_street: 'turn' | 'river';
  n_cards: number;
  /** Who acts first there. */
  shape: 'hero_first' | 'villain_first';
  /** The hero practically never calls. */
  counterfactual?: true;
  hero_checks_next_freq: number | null;
  villain_bets_again_freq: number | null;
  hero_folds_to_next_barrel: number | null;
  worst_case_cards: PressureCard[];
  note: string;
};

export type PressureCard = {
  card: Card;
  hero_checks: number | null;
  villain_bets_again: number | null;
  /** His answer to the size that is bet most. */
  hero_vs_barrel?: { size: string; fold: number; call: number; raise: number };
};
