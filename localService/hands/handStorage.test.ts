/*
 * Checks which stored rows count as the same played hand. It fills a database in memory with
 * copies of one record and with hands that differ in user, room, kind of game or telling, then
 * asks `copiesOf` for each id.
 */
import Database from 'better-sqlite3';
import { expect, test } from 'vitest';
import type { HandRecord } from '../../handHistory/handRecord';
import { readToldHand } from '../../handHistory/told';
import { readShortHand } from '../../testing/shortHand';
import { updateTables } from '../tables/updateTables';
import { openHandStorage } from './handStorage';
import { readTelling } from './told/readTelling';

const RECORD = readShortHand({ hero: 'BTN', cards: 'AhKh', preflop: 'BTN r2.5, BB f' });
const withHeader = (header: Partial<HandRecord['header']>) => ({ ...RECORD, header: { ...RECORD.header, ...header } });

test('a hand that is stored several times is one played hand, and each telling is one of its own', async () => {
  const state = new Database(':memory:');
  updateTables(state);
  state.exec("INSERT INTO users VALUES ('anna', 'Anna', ''), ('bob', 'Bob', '')");
  const hands = openHandStorage(state);
  // The same record comes alone once and in two sessions, which must not make it three played
  // hands.
  const copies = [null, '1', '2'].map(sessionId => hands.addHand('anna', RECORD, sessionId));
  const description = 'I raise AKs from the BTN, BB calls. Flop K72 rainbow, he checks, I bet half pot.';
  const telling = await readTelling({ description }, readToldHand);
  if (!telling.isHand) throw new Error(telling.event);
  const { record, parsedHand, openStreet } = telling;
  const others = [
    hands.addHand('bob', RECORD),
    hands.addHand('anna', withHeader({ room: 'ggpoker' })),
    hands.addHand('anna', withHeader({ gametype: 'tournament', gameno: '34' })),
    hands.addHand('anna', withHeader({ gametype: 'tournament', gameno: '35' })),
    hands.addTold('anna', record, { parsedHand, openStreet, isBrief: false }),
    hands.addTold('anna', record, { parsedHand, openStreet, isBrief: false }),
  ];
  // Each copy names all three, itself included, in the order of their ids.
  for (const id of copies) expect(hands.copiesOf(id)).toEqual(copies);
  // Each of these stands alone, even the two tellings with the same words and record.
  expect(others.map(hands.copiesOf)).toEqual(others.map(id => [id]));
});
