-- 008_vov_tables.sql
-- The facts about every decision, the players' statistics made of them, and the dictionaries that give the facts' small
-- numbers their words. The numbers are fixed: stored facts and the program's own tables use them.
CREATE TABLE IF NOT EXISTS dim_position (id INTEGER PRIMARY KEY, label TEXT NOT NULL UNIQUE);
INSERT OR IGNORE INTO dim_position (id, label) VALUES
  (1, 'BTN'), (2, 'CO'), (3, 'HJ'), (4, 'MP'), (5, 'LJ'), (6, 'UTG'), (7, 'UTG+1'), (8, 'UTG+2'), (9, 'SB'), (10, 'BB');

CREATE TABLE IF NOT EXISTS dim_street (id INTEGER PRIMARY KEY, label TEXT NOT NULL UNIQUE);
INSERT OR IGNORE INTO dim_street (id, label) VALUES (1, 'PREFLOP'), (2, 'FLOP'), (3, 'TURN'), (4, 'RIVER');

-- Rising with commitment: 3 and more put money in, 4 and more are aggressive.
CREATE TABLE IF NOT EXISTS dim_action (id INTEGER PRIMARY KEY, label TEXT NOT NULL UNIQUE);
INSERT OR IGNORE INTO dim_action (id, label) VALUES
  (0, 'NONE'), (1, 'FOLD'), (2, 'CHECK'), (3, 'CALL'), (4, 'BET'), (5, 'RAISE'), (6, 'JAM');

CREATE TABLE IF NOT EXISTS dim_pot_family (id INTEGER PRIMARY KEY, label TEXT NOT NULL UNIQUE);
INSERT OR IGNORE INTO dim_pot_family (id, label) VALUES
  (1, 'SRP'), (2, '3BP'), (3, '4BP'), (4, '5BP+'), (5, 'LIMPED'), (6, 'WALK'), (7, 'AIPF');

CREATE TABLE IF NOT EXISTS dim_stack_bucket (
  id INTEGER PRIMARY KEY,
  min_bb_x10 INTEGER NOT NULL,
  max_bb_x10 INTEGER NOT NULL,
  label TEXT NOT NULL UNIQUE
);
INSERT OR IGNORE INTO dim_stack_bucket (id, min_bb_x10, max_bb_x10, label) VALUES
  (1, 0, 150, 'Ultra Short'),
  (2, 150, 250, 'Short'),
  (3, 250, 400, 'Mid-Short'),
  (4, 400, 600, 'Mid'),
  (5, 600, 800, 'Mid-Deep'),
  (6, 800, 1200, 'Deep'),
  (7, 1200, 99999, 'Ultra Deep');

CREATE TABLE IF NOT EXISTS dim_size_bucket (
  id INTEGER PRIMARY KEY,
  min_pct INTEGER NOT NULL,
  max_pct INTEGER NOT NULL,
  label TEXT NOT NULL UNIQUE
);
INSERT OR IGNORE INTO dim_size_bucket (id, min_pct, max_pct, label) VALUES
  (1, 0, 33, 'Small'),
  (2, 34, 66, 'Medium'),
  (3, 67, 100, 'Large'),
  (4, 101, 150, 'Overbet'),
  (5, 151, 999, 'Big Overbet'),
  (6, -1, -1, 'All-In');

-- Every flop belongs to one of 72 classes: highest card, suits, pair and how the ranks connect.
CREATE TABLE IF NOT EXISTS dim_board_class (
  id INTEGER PRIMARY KEY,
  high_card_tier TEXT NOT NULL,
  texture TEXT NOT NULL,
  paired INTEGER NOT NULL,
  connectivity TEXT NOT NULL,
  archetype TEXT,
  label TEXT NOT NULL
);
WITH
  tiers (place, tier) AS (VALUES (0, 'A'), (1, 'K'), (2, 'QJT'), (3, 'low')),
  textures (place, texture) AS (VALUES (0, 'rainbow'), (1, 'twotone'), (2, 'monotone')),
  pairs (paired, word) AS (VALUES (0, 'unpaired'), (1, 'paired')),
  connectivities (place, connectivity) AS (VALUES (0, 'disconnected'), (1, 'semi'), (2, 'connected'))
INSERT OR IGNORE INTO dim_board_class (id, high_card_tier, texture, paired, connectivity, label)
SELECT
  tiers.place * 18 + textures.place * 6 + paired * 3 + connectivities.place + 1,
  tier, texture, paired, connectivity,
  tier || '-high ' || texture || ' ' || word || ' ' || connectivity
FROM tiers, textures, pairs, connectivities;

-- The 169 starting hands as a grid of ranks: suited hands above the diagonal, offsuit hands below it.
CREATE TABLE IF NOT EXISTS dim_hand_class (
  id INTEGER PRIMARY KEY,
  label TEXT NOT NULL UNIQUE,
  rank1 INTEGER NOT NULL,
  rank2 INTEGER NOT NULL,
  suited INTEGER NOT NULL,
  category TEXT NOT NULL
);
WITH
  ranks (place, letter) AS (
    SELECT value, SUBSTR('AKQJT98765432', value + 1, 1) FROM json_each('[0,1,2,3,4,5,6,7,8,9,10,11,12]')
  ),
  grid (r, c, high, low, letters) AS (
    SELECT
      a.place, b.place, MIN(a.place, b.place), MAX(a.place, b.place),
      CASE WHEN a.place < b.place THEN a.letter || b.letter ELSE b.letter || a.letter END
    FROM ranks AS a, ranks AS b
  )
INSERT OR IGNORE INTO dim_hand_class (id, label, rank1, rank2, suited, category)
SELECT
  r * 13 + c + 1,
  letters || CASE WHEN c > r THEN 's' WHEN c < r THEN 'o' ELSE '' END,
  14 - high, 14 - low, c > r,
  CASE
    WHEN r = c THEN 'pocket_pair'
    WHEN c > r AND low <= 4 THEN 'suited_broadway'
    WHEN c < r AND low <= 4 THEN 'offsuit_broadway'
    WHEN c > r AND high = 0 THEN 'suited_ace'
    WHEN c < r AND high = 0 THEN 'offsuit_ace'
    WHEN c > r AND c - r = 1 THEN 'suited_connector'
    WHEN c > r AND c - r = 2 THEN 'suited_gapper'
    WHEN c > r THEN 'suited_other'
    ELSE 'offsuit_other'
  END
FROM grid;

CREATE TABLE IF NOT EXISTS dim_spot_type (
  id INTEGER PRIMARY KEY,
  label TEXT NOT NULL UNIQUE,
  display_name TEXT NOT NULL,
  street TEXT NOT NULL,
  topology TEXT NOT NULL,
  description TEXT,
  denominator_def TEXT,
  valid_actions TEXT,
  curate_concept TEXT
);
WITH spots (id, label, display_name, description, denominator_def) AS (
  VALUES
    (
      1, 'PREFLOP_RFI_OPP', 'Raise First In Opportunity',
      'First voluntary action with no raise or limp before',
      '{"street":"PREFLOP","raises_before":0,"limps_before":0,"actor_not_blind_post":true}'
    ),
    (
      2, 'PREFLOP_FACE_OPEN', 'Facing an Open Raise',
      'Facing a single raise (the open), actor has not yet raised',
      '{"street":"PREFLOP","raises_before":1,"callers_before":0,"actor_has_not_raised":true}'
    ),
    (
      3, 'PREFLOP_3BET_OPP', '3-Bet Opportunity',
      'Same decision node as FACE_OPEN; 3-bet is the RAISE action',
      '{"street":"PREFLOP","raises_before":1,"actor_has_not_raised":true}'
    ),
    (
      4, 'PREFLOP_FACE_3BET', 'Facing a 3-Bet',
      'Original raiser facing a 3-bet',
      '{"street":"PREFLOP","raises_before":2,"actor_was_original_raiser":true}'
    ),
    (
      5, 'PREFLOP_4BET_OPP', '4-Bet Opportunity',
      'Same decision node as FACE_3BET; 4-bet is the RAISE action',
      '{"street":"PREFLOP","raises_before":2,"actor_was_original_raiser":true}'
    ),
    (
      6, 'PREFLOP_FACE_4BET', 'Facing a 4-Bet',
      '3-bettor facing a 4-bet',
      '{"street":"PREFLOP","raises_before":3,"actor_was_3bettor":true}'
    ),
    (
      7, 'PREFLOP_SQUEEZE_OPP', 'Squeeze Opportunity',
      'Facing a raise with one or more callers after the raise',
      '{"street":"PREFLOP","raises_before":1,"callers_after_raise":">=1","actor_has_not_raised":true}'
    ),
    (
      8, 'PREFLOP_FACE_SQUEEZE', 'Facing a Squeeze',
      'Original raiser or caller facing a squeeze re-raise',
      '{"street":"PREFLOP","raises_before":2,"actor_was_original_raiser_or_caller":true,"squeeze_detected":true}'
    ),
    (
      9, 'PREFLOP_BLIND_DEFENSE', 'Blind Defense Opportunity',
      'Blind player facing a single raise',
      '{"street":"PREFLOP","raises_before":1,"actor_pos":["SB","BB"],"actor_has_not_raised":true}'
    ),
    (
      10, 'PREFLOP_LIMP_OPP', 'Limp / Over-Limp Opportunity',
      'No raises before but one or more limps',
      '{"street":"PREFLOP","raises_before":0,"limps_before":">=1","actor_not_blind_post":true}'
    ),
    (
      19, 'PREFLOP_OTHER', 'Preflop Other',
      'Preflop decision that does not match any defined spot type',
      '{"street":"PREFLOP","no_other_spot_matched":true}'
    )
)
INSERT OR IGNORE INTO dim_spot_type (
  id, label, display_name, street, topology, description, denominator_def, valid_actions
)
SELECT id, label, display_name, 'PREFLOP', 'ANY', description, denominator_def, '["FOLD","CALL","RAISE","JAM"]'
FROM spots;

-- After the flop every spot exists twice: against one opponent (HU) and against several (MW).
WITH
  spots (hu_id, mw_id, street, stem, display_name, description, condition, valid_actions, hu_concept) AS (
    VALUES
      (
        20, 21, 'FLOP', 'CBET_OPP', 'C-Bet Opportunity',
        'Preflop aggressor first to bet on flop',
        '"has_initiative":true,"facing_action":"NONE","bets_this_street":0',
        '["CHECK","BET"]', 'cbet-ip'
      ),
      (
        22, 23, 'FLOP', 'FACING_CBET', 'Facing C-Bet',
        'Non-aggressor facing first bet from aggressor',
        '"has_initiative":false,"facing_action":"BET","actor_not_checked_this_street":true',
        '["FOLD","CALL","RAISE"]', 'facing-cbet'
      ),
      (
        24, 25, 'FLOP', 'CHECKRAISE_OPP', 'Check-Raise Opportunity',
        'Actor already checked, now facing a bet',
        '"actor_checked_this_street":true,"facing_action":"BET"',
        '["FOLD","CALL","RAISE"]', 'check-raise-flop'
      ),
      (
        26, 27, 'FLOP', 'FACING_CHECKRAISE', 'Facing Check-Raise',
        'Actor bet this street, now facing a raise',
        '"actor_bet_this_street":true,"facing_action":"RAISE"',
        '["FOLD","CALL","RAISE"]', 'facing-check-raise'
      ),
      (
        28, 29, 'FLOP', 'DONK_OPP', 'Donk Bet Opportunity',
        'Non-aggressor first to act with no prior bet',
        '"has_initiative":false,"facing_action":"NONE","bets_this_street":0,"first_to_act_on_street":true',
        '["CHECK","BET"]', NULL
      ),
      (
        30, 31, 'FLOP', 'FACING_DONK', 'Facing Donk Bet',
        'Aggressor facing a bet from non-aggressor',
        '"has_initiative":true,"facing_action":"BET","bet_came_from_non_aggressor":true',
        '["FOLD","CALL","RAISE"]', NULL
      ),
      (
        32, 33, 'FLOP', 'FACING_RAISE', 'Facing Flop Raise',
        'Facing a raise on the flop (non-check-raise)',
        '"facing_action":"RAISE","actor_not_the_checker":true',
        '["FOLD","CALL","RAISE"]', NULL
      ),
      (
        49, 48, 'FLOP', 'OTHER', 'Flop Other',
        'Flop decision that does not match any defined flop spot type',
        '"no_other_flop_spot_matched":true',
        '[]', NULL
      ),
      (
        50, 51, 'TURN', 'BARREL_OPP', 'Double Barrel Opportunity',
        'Aggressor who bet flop, no bet yet this street',
        '"has_initiative":true,"bet_prev_street":true,"facing_action":"NONE","bets_this_street":0',
        '["CHECK","BET"]', 'double-barrel'
      ),
      (
        52, 53, 'TURN', 'FACING_BARREL', 'Facing Double Barrel',
        'Non-aggressor who called flop bet, now facing turn bet',
        '"has_initiative":false,"called_prev_street_bet":true,"facing_action":"BET","actor_not_checked_this_street":true',
        '["FOLD","CALL","RAISE"]', 'facing-double-barrel'
      ),
      (
        54, 55, 'TURN', 'DELAYED_CBET_OPP', 'Delayed C-Bet Opportunity',
        'Aggressor who checked flop, no bet yet this street',
        '"has_initiative":true,"bet_prev_street":false,"facing_action":"NONE","bets_this_street":0',
        '["CHECK","BET"]', 'delayed-cbet'
      ),
      (
        56, 57, 'TURN', 'FACING_DELAYED_CBET', 'Facing Delayed C-Bet',
        'Non-aggressor after flop checked through, now facing turn bet',
        '"has_initiative":false,"flop_checked_through":true,"facing_action":"BET","actor_not_checked_this_street":true',
        '["FOLD","CALL","RAISE"]', 'facing-delayed-cbet'
      ),
      (
        58, 59, 'TURN', 'PROBE_OPP', 'Probe Bet Opportunity',
        'Non-aggressor after flop checked through, first to act on turn',
        '"has_initiative":false,"flop_checked_through":true,"facing_action":"NONE","bets_this_street":0,"first_to_act_on_street":true',
        '["CHECK","BET"]', 'turn-after-flop-check-through'
      ),
      (
        60, 61, 'TURN', 'FACING_PROBE', 'Facing Probe Bet',
        'Aggressor after flop checked through, facing turn bet from non-aggressor',
        '"has_initiative":true,"flop_checked_through":true,"facing_action":"BET","bet_came_from_non_aggressor":true',
        '["FOLD","CALL","RAISE"]', NULL
      ),
      (
        62, 63, 'TURN', 'CHECKRAISE_OPP', 'Turn Check-Raise Opportunity',
        'Actor already checked this street, now facing a bet',
        '"actor_checked_this_street":true,"facing_action":"BET"',
        '["FOLD","CALL","RAISE"]', 'turn-after-xr-called'
      ),
      (
        64, 65, 'TURN', 'FACING_RAISE', 'Facing Turn Raise',
        'Facing a raise on the turn',
        '"facing_action":"RAISE"',
        '["FOLD","CALL","RAISE"]', NULL
      ),
      (
        66, 67, 'TURN', 'DONK_OPP', 'Turn Donk Bet Opportunity',
        'Non-aggressor who called flop bet, first to act on turn',
        '"has_initiative":false,"called_prev_street_bet":true,"facing_action":"NONE","bets_this_street":0,"first_to_act_on_street":true',
        '["CHECK","BET"]', 'turn-after-cbet-called'
      ),
      (
        68, 69, 'TURN', 'FACING_CHECKRAISE', 'Facing Turn Check-Raise',
        'Actor bet, now facing a check-raise on turn',
        '"actor_bet_this_street":true,"facing_action":"RAISE","check_raise_detected":true',
        '["FOLD","CALL","RAISE"]', NULL
      ),
      (
        70, 71, 'TURN', 'FACING_DONK', 'Facing Turn Donk Bet',
        'Aggressor facing a donk bet on the turn',
        '"has_initiative":true,"facing_action":"BET","bet_came_from_non_aggressor":true',
        '["FOLD","CALL","RAISE"]', NULL
      ),
      (
        79, 78, 'TURN', 'OTHER', 'Turn Other',
        'Turn decision that does not match any defined turn spot type',
        '"no_other_turn_spot_matched":true',
        '[]', NULL
      ),
      (
        80, 81, 'RIVER', 'BARREL_OPP', 'Triple Barrel Opportunity',
        'Aggressor who bet flop and turn, no bet yet on river',
        '"has_initiative":true,"bet_prev_street":true,"bet_two_streets_ago":true,"facing_action":"NONE","bets_this_street":0',
        '["CHECK","BET"]', 'triple-barrel'
      ),
      (
        82, 83, 'RIVER', 'FACING_BET', 'Facing River Bet',
        'Facing a bet on the river',
        '"facing_action":"BET","actor_not_checked_this_street":true',
        '["FOLD","CALL","RAISE"]', 'facing-river-bet'
      ),
      (
        84, 85, 'RIVER', 'DELAYED_BET_OPP', 'Delayed River Bet Opportunity',
        'Aggressor who did not bet turn, no bet yet on river',
        '"has_initiative":true,"bet_prev_street":false,"facing_action":"NONE","bets_this_street":0',
        '["CHECK","BET"]', NULL
      ),
      (
        86, 87, 'RIVER', 'PROBE_OPP', 'River Probe Opportunity',
        'Non-aggressor after turn checked through, first to act on river',
        '"has_initiative":false,"turn_checked_through":true,"facing_action":"NONE","bets_this_street":0,"first_to_act_on_street":true',
        '["CHECK","BET"]', NULL
      ),
      (
        88, 89, 'RIVER', 'CHECKRAISE_OPP', 'River Check-Raise Opportunity',
        'Actor already checked this street, now facing a bet',
        '"actor_checked_this_street":true,"facing_action":"BET"',
        '["FOLD","CALL","RAISE"]', NULL
      ),
      (
        90, 91, 'RIVER', 'FACING_RAISE', 'Facing River Raise',
        'Facing a raise on the river',
        '"facing_action":"RAISE"',
        '["FOLD","CALL","RAISE"]', NULL
      ),
      (
        92, 93, 'RIVER', 'DONK_OPP', 'River Donk Bet Opportunity',
        'Non-aggressor who called turn bet, first to act on river',
        '"has_initiative":false,"called_prev_street_bet":true,"facing_action":"NONE","bets_this_street":0,"first_to_act_on_street":true',
        '["CHECK","BET"]', NULL
      ),
      (
        94, 95, 'RIVER', 'FACING_CHECKRAISE', 'Facing River Check-Raise',
        'Actor bet, now facing a check-raise on river',
        '"actor_bet_this_street":true,"facing_action":"RAISE","check_raise_detected":true',
        '["FOLD","CALL","RAISE"]', NULL
      ),
      (
        96, 97, 'RIVER', 'FACING_DONK', 'Facing River Donk Bet',
        'Aggressor facing a donk bet on the river',
        '"has_initiative":true,"facing_action":"BET","bet_came_from_non_aggressor":true',
        '["FOLD","CALL","RAISE"]', NULL
      ),
      (
        109, 108, 'RIVER', 'OTHER', 'River Other',
        'River decision that does not match any defined river spot type',
        '"no_other_river_spot_matched":true',
        '[]', NULL
      )
  ),
  topologies (topology, opponents, active_players) AS (VALUES ('HU', 'heads-up', '2'), ('MW', 'multiway', '">=3"'))
INSERT OR IGNORE INTO dim_spot_type (
  id, label, display_name, street, topology, description, denominator_def, valid_actions, curate_concept
)
SELECT
  IIF(topology = 'HU', hu_id, mw_id),
  street || '_' || stem || '_' || topology,
  display_name || ' (' || topology || ')',
  street,
  topology,
  description || ', ' || opponents,
  '{"street":"' || street || '",' || condition || ',"active_players":' || active_players || '}',
  valid_actions,
  IIF(topology = 'HU', hu_concept, NULL)
FROM spots, topologies;

-- One row for each classified hand, seen from the hero's side.
CREATE TABLE IF NOT EXISTS hand_fact_v1 (
  hand_id INTEGER PRIMARY KEY,
  session_id INTEGER NOT NULL,
  ts INTEGER NOT NULL,
  room_id INTEGER NOT NULL,
  table_size INTEGER NOT NULL,
  is_hu INTEGER NOT NULL,
  players_dealt INTEGER NOT NULL,
  hero_pos_id INTEGER NOT NULL,
  hero_cards_id INTEGER,
  pot_family_id INTEGER NOT NULL,
  preflop_line_id INTEGER,
  eff_stack_bb_x10 INTEGER NOT NULL,
  stack_bucket_id INTEGER NOT NULL,
  flop_board_class_id INTEGER,
  turn_dynamic_id INTEGER,
  river_dynamic_id INTEGER,
  saw_flop INTEGER NOT NULL DEFAULT 0,
  saw_turn INTEGER NOT NULL DEFAULT 0,
  saw_river INTEGER NOT NULL DEFAULT 0,
  saw_showdown INTEGER NOT NULL DEFAULT 0,
  hero_result_bb_x100 INTEGER NOT NULL DEFAULT 0,
  classifier_version INTEGER NOT NULL DEFAULT 1,
  created_at TEXT DEFAULT CURRENT_TIMESTAMP
);

CREATE INDEX IF NOT EXISTS idx_hf_session ON hand_fact_v1 (session_id);
CREATE INDEX IF NOT EXISTS idx_hf_hero_pos ON hand_fact_v1 (hero_pos_id, pot_family_id);
CREATE INDEX IF NOT EXISTS idx_hf_stack ON hand_fact_v1 (stack_bucket_id);
CREATE INDEX IF NOT EXISTS idx_hf_board ON hand_fact_v1 (flop_board_class_id);
CREATE INDEX IF NOT EXISTS idx_hf_ts ON hand_fact_v1 (ts);

-- One row for each decision of any player.
CREATE TABLE IF NOT EXISTS spot_fact_v1 (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  hand_id INTEGER NOT NULL,
  session_id INTEGER NOT NULL,
  ts INTEGER NOT NULL,
  actor_player_idx INTEGER NOT NULL,
  actor_name TEXT NOT NULL,
  actor_is_hero INTEGER NOT NULL,
  actor_pos_id INTEGER NOT NULL,
  vs_pos_id INTEGER,
  street_id INTEGER NOT NULL,
  spot_type_id INTEGER NOT NULL,
  topology INTEGER NOT NULL,
  players_active INTEGER NOT NULL,
  players_behind INTEGER NOT NULL,
  checks_before_actor INTEGER NOT NULL DEFAULT 0,
  has_initiative INTEGER NOT NULL,
  is_blind_vs_blind INTEGER NOT NULL DEFAULT 0,
  facing_allin INTEGER NOT NULL DEFAULT 0,
  facing_action_id INTEGER NOT NULL,
  facing_size_bucket_id INTEGER,
  board_class_id INTEGER,
  eff_stack_bb_x10 INTEGER NOT NULL,
  stack_bucket_id INTEGER NOT NULL,
  pot_bb_x10 INTEGER NOT NULL,
  spr_x10 INTEGER,
  taken_action_id INTEGER NOT NULL,
  taken_size_bucket_id INTEGER,
  taken_size_pct_x100 INTEGER,
  known_cards INTEGER NOT NULL DEFAULT 0,
  hand_class_id INTEGER,
  went_to_showdown INTEGER NOT NULL DEFAULT 0,
  result_bb_x100 INTEGER NOT NULL DEFAULT 0,
  classifier_version INTEGER NOT NULL DEFAULT 1,
  created_at TEXT DEFAULT CURRENT_TIMESTAMP
);

CREATE INDEX IF NOT EXISTS idx_sf_spot_hero ON spot_fact_v1 (actor_is_hero, spot_type_id, actor_pos_id, vs_pos_id);
CREATE INDEX IF NOT EXISTS idx_sf_spot_grid ON spot_fact_v1 (
  spot_type_id, actor_pos_id, board_class_id, stack_bucket_id, taken_action_id
);
CREATE INDEX IF NOT EXISTS idx_sf_ts ON spot_fact_v1 (ts);
CREATE INDEX IF NOT EXISTS idx_sf_player ON spot_fact_v1 (actor_name, spot_type_id);
CREATE INDEX IF NOT EXISTS idx_sf_session ON spot_fact_v1 (session_id);
CREATE INDEX IF NOT EXISTS idx_sf_hand ON spot_fact_v1 (hand_id);

-- What the facts say about a player in one room.
CREATE TABLE IF NOT EXISTS player_stats_v1 (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  player_name TEXT NOT NULL,
  room_id INTEGER NOT NULL,
  total_hands INTEGER NOT NULL DEFAULT 0,
  sessions_seen INTEGER NOT NULL DEFAULT 0,
  total_result_bb_x100 INTEGER NOT NULL DEFAULT 0,
  bb_per_100 REAL,
  vpip_opps INTEGER NOT NULL DEFAULT 0,
  vpip_actions INTEGER NOT NULL DEFAULT 0,
  pfr_opps INTEGER NOT NULL DEFAULT 0,
  pfr_actions INTEGER NOT NULL DEFAULT 0,
  three_bet_opps INTEGER NOT NULL DEFAULT 0,
  three_bet_actions INTEGER NOT NULL DEFAULT 0,
  cbet_flop_opps INTEGER NOT NULL DEFAULT 0,
  cbet_flop_actions INTEGER NOT NULL DEFAULT 0,
  fold_to_cbet_opps INTEGER NOT NULL DEFAULT 0,
  fold_to_cbet_actions INTEGER NOT NULL DEFAULT 0,
  wtsd_opps INTEGER NOT NULL DEFAULT 0,
  wtsd_actions INTEGER NOT NULL DEFAULT 0,
  bets_and_raises INTEGER NOT NULL DEFAULT 0,
  calls INTEGER NOT NULL DEFAULT 0,
  fold_to_3bet_opps INTEGER NOT NULL DEFAULT 0,
  fold_to_3bet_actions INTEGER NOT NULL DEFAULT 0,
  fold_to_3bet_pct REAL,
  steal_opps INTEGER NOT NULL DEFAULT 0,
  steal_actions INTEGER NOT NULL DEFAULT 0,
  steal_pct REAL,
  fold_to_steal_opps INTEGER NOT NULL DEFAULT 0,
  fold_to_steal_actions INTEGER NOT NULL DEFAULT 0,
  fold_to_steal_pct REAL,
  wwsf_opps INTEGER NOT NULL DEFAULT 0,
  wwsf_actions INTEGER NOT NULL DEFAULT 0,
  wwsf_pct REAL,
  wsd_opps INTEGER NOT NULL DEFAULT 0,
  wsd_actions INTEGER NOT NULL DEFAULT 0,
  wsd_pct REAL,
  vpip_pct REAL,
  pfr_pct REAL,
  three_bet_pct REAL,
  cbet_flop_pct REAL,
  fold_to_cbet_pct REAL,
  wtsd_pct REAL,
  aggression_factor REAL,
  first_seen TEXT,
  last_seen TEXT,
  updated_at TEXT DEFAULT CURRENT_TIMESTAMP,
  UNIQUE (player_name, room_id)
);

CREATE INDEX IF NOT EXISTS idx_ps_winrate ON player_stats_v1 (bb_per_100, total_hands);
CREATE INDEX IF NOT EXISTS idx_ps_room ON player_stats_v1 (room_id);

CREATE TABLE IF NOT EXISTS cohort_def_v1 (
  id INTEGER PRIMARY KEY,
  name TEXT NOT NULL UNIQUE,
  description TEXT,
  rule_json TEXT NOT NULL,
  auto_update INTEGER DEFAULT 1,
  snapshot_ts TEXT
);
INSERT OR IGNORE INTO cohort_def_v1 (id, name, description, rule_json) VALUES
  (1, 'hero_only', 'Hero hands only', '{"actor_is_hero":1}'),
  (2, 'all_players', 'All players (no filter)', '{}'),
  (3, 'winning_players', 'Players with >= 500 hands and >= 3 bb/100', '{"min_hands":500,"min_bb_per_100":3.0}'),
  (4, 'losing_players', 'Players with >= 500 hands and <= -3 bb/100', '{"min_hands":500,"max_bb_per_100":-3.0}'),
  (5, 'regs', 'Regular players with >= 1000 hands', '{"min_hands":1000}');

CREATE TABLE IF NOT EXISTS player_cohort_v1 (
  cohort_id INTEGER NOT NULL,
  player_name TEXT NOT NULL,
  room_id INTEGER NOT NULL,
  snapshot_ts TEXT NOT NULL,
  PRIMARY KEY (cohort_id, player_name, room_id)
);
