/** What a session's `game_type` says, as conditions. A session without one is a cash game. */
export const IS_TOURNAMENT = "(game_type LIKE '%mtt%' OR game_type LIKE '%tournament%')";
export const IS_CASH = `${IS_TOURNAMENT} IS NOT TRUE`;
/** With small tournaments of one table too: they belong to sittings, but pay prizes. */
export const HAS_PRIZES = `(${IS_TOURNAMENT} OR game_type LIKE '%sng%')`;
