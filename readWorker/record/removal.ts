import type { Card } from '../../poker/cards';

/** What the hero's cards take out of a range that has bet. Better hands are "value", worse ones "bluffs". */
export type RemovalByStrength = {
  beat_share_vs_bet_range: number | null;
  removed_value: number;
  removed_bluff: number;
  cards: {
    card: Card;
    removes_value: number;
    removes_bluff: number;
    value_refs: string[];
    bluff_refs: string[];
    value_classes: RemovedClass[];
    bluff_classes: RemovedClass[];
  }[];
};

/** The same for a range that answers his bet. */
export type RemovalByResponse = {
  live_call: number;
  live_fold: number;
  live_raise: number;
  removed_call: number;
  removed_raise: number;
  cards: {
    card: Card;
    removes_call: number;
    removes_fold: number;
    removes_raise: number;
    call_refs: string[];
    raise_refs: string[];
    call_classes: RemovedClass[];
    raise_classes: RemovedClass[];
  }[];
};

export type RemovedClass = { key: string; word: string; mass: number; beats_hero: number; refs: string[] };
