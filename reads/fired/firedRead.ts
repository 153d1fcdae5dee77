import type { Card } from '../../poker/cards';
import type { StepType } from '../../readWorker/steps/evidenceStep';

/** A reason in a few words, with a sentence that says more. */
export type FiredRead = {
  type: StepType;
  icon: ReadIcon;
  label: string;
  /** Good or bad for the player. Null for neither. */
  dir: 'up' | 'down' | null;
  /** May have emphasis between asterisks, and marked words. */
  gist: string;
  /** Stands in the place of the icon. */
  card?: Card;
};

export type ReadIcon =
  | 'free_call'
  | 'knife_edge'
  | 'behind_price'
  | 'raises_live'
  | 'customers'
  | 'takes_it_down'
  | 'one_class'
  | 'arrives_weak'
  | 'high_behind'
  | 'top_range'
  | 'bottom_range'
  | 'range_edge'
  | 'blockers'
  | 'intact'
  | 'still_bluffs'
  | 'other_line'
  | 'pressure'
  | 'card_hit';
