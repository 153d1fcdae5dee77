/**
 * The rows in which a classified hand is stored, named as the tables have them. Only `id` and `created_at` are missing:
 * the database fills them. Names ending in `_x10` and `_x100` are tenths and hundredths; flags are 0 or 1.
 */

/** A row of `hand_fact_v1`: the whole hand as the hero saw it. A hand is classified when it has one. */
export type HandFact = {
  hand_id: number;
  session_id: number;
  /** Seconds. */
  ts: number;
  room_id: number;
  table_size: number;
  is_hu: number;
  players_dealt: number;
  hero_pos_id: number;
  hero_cards_id: number | null;
  pot_family_id: number;
  preflop_line_id: null;
  eff_stack_bb_x10: number;
  stack_bucket_id: number;
  flop_board_class_id: number | null;
  turn_dynamic_id: null;
  river_dynamic_id: null;
  saw_flop: number;
  saw_turn: number;
  saw_river: number;
  saw_showdown: number;
  hero_result_bb_x100: number;
  classifier_version: number;
};

/** A row of `spot_fact_v1`: one decision of any player. */
export type SpotFact = {
  hand_id: number;
  session_id: number;
  ts: number;
  actor_player_idx: number;
  actor_name: string;
  actor_is_hero: number;
  actor_pos_id: number;
  vs_pos_id: number | null;
  street_id: number;
  spot_type_id: number;
  /** 0 between two players, 1 among more. */
  topology: number;
  players_active: number;
  players_behind: number;
  checks_before_actor: number;
  has_initiative: number;
  is_blind_vs_blind: number;
  facing_allin: number;
  facing_action_id: number;
  /** The bet he faces, measured against the pot at the start of the street. */
  facing_size_bucket_id: number | null;
  board_class_id: number | null;
  eff_stack_bb_x10: number;
  stack_bucket_id: number;
  pot_bb_x10: number;
  spr_x10: number | null;
  taken_action_id: number;
  taken_size_bucket_id: number | null;
  taken_size_pct_x100: number | null;
  known_cards: number;
  hand_class_id: number | null;
  went_to_showdown: number;
  /** What the whole hand brought him. */
  result_bb_x100: number;
  classifier_version: number;
  /** His decisions on earlier streets: spot type and action of each, as in "1:5>20:4". */
  line_prefix: string | null;
};

/** A row of `no_action_fact_v1`: somebody who was dealt in and never had a decision, such as the big blind in a walk. */
export type NoActionFact = {
  hand_id: number;
  session_id: number;
  ts: number;
  actor_name: string;
  actor_is_hero: number;
  result_bb_x100: number;
};
