import type { SolveSide } from '../../poker/solverNode';
import type { StudyStreet } from '../../study/solves';
import type { SpotFacts } from '../spotFacts';
import type { Tier } from './regionTable';

/** What the villain's actions have done to each class of his hands on the way to a decision. Reaches, not combos, are counted. */
export type LineFilter = {
  /** Told against the hero's hand, or for the range alone. */
  basis: 'showdown_vs_hero' | 'range_only';
  spot: SpotFacts | null;
  hero_class: string | null;
  /** How far the reaches of the solve are from what its frequencies say, at most. */
  consistency: number;
  /** Threats first, then customers. */
  classes: LineFilterClass[];
  /** Counted before the list was cut. */
  totals: { threat_share: number; customer_share: number; unassigned_share: number };
  note: string;
};

export type LineFilterClass = {
  key: string;
  /** For a reader: "better sets". */
  word: string;
  role: LineFilterRole;
  base_key: string;
  made_tier: Tier;
  /** The last card has made it much stronger. */
  newly_strong: boolean;
  /** The last card, where the class pairs it. */
  scare_card: string | null;
  beats_hero: 0 | 1 | null;
  board_percentile: number | null;
  /** Its part of the range when it was first there, and now. */
  could_have: number;
  arrives: number;
  could_have_mass: number;
  arrives_mass: number;
  survival: number;
  /** 1 where the line has thinned it as much as the whole range. */
  relative_survival: number | null;
  /** One rung for each decision, the first one first. */
  ladder: LadderRung[];
  combos_arriving: string[];
  combos_filtered: string[];
  /** Places in the ladder, -1 for none. */
  biggest_filter: number;
  biggest_relative_filter: number;
  response: ClassResponse | null;
  refs_arriving: string[];
};

/** Those that beat the hero, that pay him, and that he beats all the same; without a hero the top, and who answers a bet. */
export type LineFilterRole = 'threat' | 'customer' | 'made_worse' | 'top' | 'responder';

export type LadderRung = {
  node_id: string;
  street: StudyStreet;
  actor: SolveSide;
  actor_is_villain: boolean;
  faced: string | null;
  took: string | null;
  was: Tier | null;
  was_class: string | null;
  was_class_share: number | null;
  class_top_kind: string | null;
  class_top_kind_share: number | null;
  class_top_action: string | null;
  class_top_share: number | null;
  mass_before: number;
  /** The part that took the line's action, and the part that took one of its kind, whatever the size. */
  kept: number;
  kind_kept: number;
  /** What the line's action is worth to the class, less its best other one. */
  ev_gap: number | null;
  pot: number | null;
  ev_known: number;
  range_kind_kept: number;
  mass_removed: number;
  range_mass_before: number;
  range_kept: number;
  refs_filtered: string[];
  combos_filtered: string[];
};

/** What a class answers to the hero's most played bet. */
export type ClassResponse = {
  action: string;
  fold: number;
  call: number;
  raise: number;
  worse_share_of_calls: number | null;
};
