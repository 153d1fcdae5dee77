import type { Card } from '../../poker/cards';
import type { StudyStreet } from '../../study/solves';
import type { VillainResponse } from './villainResponse';

/** The line that the hero takes most, and the most played one of the other kind. */
export type BranchTraces = { chosen?: BranchTrace; alternative?: BranchTrace };

/** Where one action leads: the next decisions, two at most. */
export type BranchTrace = {
  action: string;
  points: TracePoint[];
  /** The hand never gets there, so every card counts the same. */
  counterfactual_zero_reach?: true;
  note: string;
};

export type TracePoint = HeroPoint | VillainPoint;

type PointPlace = { depth: 1 | 2; street: StudyStreet; n_nodes: number; pot: number };

export type HeroPoint = PointPlace & {
  actor: 'hero';
  hero_action_mix: Record<string, number>;
  per_card: { card: Card; mix: Record<string, number> }[];
};

/** One node has its hand classes; several are merged, and only some cards have theirs. */
export type VillainPoint = PointPlace & { actor: 'villain'; aggregate: Record<string, number> } & (
    | { by_bucket: VillainResponse['by_bucket'] }
    | {
        by_bucket?: undefined;
        representative_cards: ({ card: Card; arrival_w: number } & VillainResponse)[];
        per_card: { card: Card; aggregate: Record<string, number> }[];
        note: string;
      }
  );
