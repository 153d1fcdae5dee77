import { PLAY_MONEY } from '../../../handHistory/parsedHand';

/** What a session's `game_type` says, as conditions. A session without one is a cash game. */
export const IS_TOURNAMENT = "(game_type LIKE '%mtt%' OR game_type LIKE '%tournament%')";
export const IS_CASH = `${IS_TOURNAMENT} IS NOT TRUE`;
/**
 * Results in play chips belong in no sum with others. Who plays for nothing else sees them. `currency` is that of a session.
 */
export const COUNTS_IN_RESULTS = `(
  currency IS NOT '${PLAY_MONEY}'
  OR NOT EXISTS (SELECT 1 FROM sessions AS other WHERE hand_count > watched_count AND other.currency IS NOT '${PLAY_MONEY}')
)`;
/** With small tournaments of one table too: they belong to sittings, but pay prizes. */
export const HAS_PRIZES = `(${IS_TOURNAMENT} OR game_type LIKE '%sng%')`;
/** The player was dealt a hand in it himself. */
export const HAS_PLAYED = `EXISTS (
  SELECT 1 FROM hands INDEXED BY idx_hands_dashboard WHERE session_id = sessions.id AND hero_position > ''
)`;
