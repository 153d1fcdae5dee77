import type { State } from './state';

/** All ids have sixteen digits, which a JavaScript number still holds exactly. Earlier versions counted from 1. */
const FIRST_ID = 10 ** 15;
const LONGEST_LEAP = 2 ** 36;

/**
 * For each start of the service: new ids begin a random leap behind the last ones, so that none is given twice, also when an older
 * copy of the file was put back, or a new file was begun. The larger id is still the newer one.
 */
export function leapToNewIds(state: State) {
  const leap = state.transaction(() => {
    state.exec(`
      INSERT INTO sqlite_sequence (name, seq) SELECT name, 0 FROM sqlite_schema
      WHERE type = 'table' AND sql LIKE '%AUTOINCREMENT%' AND name NOT IN (SELECT name FROM sqlite_sequence)
    `);
    state.exec(`UPDATE sqlite_sequence SET seq = max(seq, ${FIRST_ID}) + abs(random() % ${LONGEST_LEAP})`);
  });
  leap.immediate();
}
