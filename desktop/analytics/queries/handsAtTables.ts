import { HANDS_AT, tablesWith } from '../../../classification/tables';

const PLAYERS = Array.from({ length: 15 }, (_, place) => place + 1);

/** What says whether a hand was played at each kind of table, by the column that counts such hands. */
export const handsAtTables = (playersColumn: string) =>
  Object.entries(HANDS_AT).map(([tables, column]) => ({
    column,
    holds: `${playersColumn} IN (${PLAYERS.filter(players => tablesWith(players) === tables)})`,
  }));
