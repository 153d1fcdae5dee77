/*
 * Plays a drill session on an in-memory database against a fake opponent who stays silent until
 * the test releases him. A bet, the end of the session and a late check are sent without waiting
 * in between, so they queue under the session's id and run in that order.
 */
import Database from 'better-sqlite3';
import { expect, test, vi } from 'vitest';
import type { DrilledHand } from '../../drills/drilledHand';
import { openHandStorage } from '../hands/handStorage';
import { updateTables } from '../tables/updateTables';
import { openDrillPlayStorage } from './drillPlayStorage';
import { createPlay } from './play';

/** The big blind has called the button, and acts first on the flop. */
const HAND: DrilledHand = {
  concept: 'facing-cbet',
  seats: ['SB', 'BB', 'BTN'],
  hero: 1,
  villain: 2,
  autoPlayed: 0,
  dealtAtMs: 0,
  cards: { hero: ['Ah', 'Kd'], villain: ['7c', '7d'] },
  board: ['2c', '9d', 'Th', 'Js', '3s'],
  boardSig: '',
  choices: [{ choice: 25 }, { choice: 'fold' }, { choice: 'call' }],
};

test('a session that is ended while the opponent thinks ends behind him, and takes no further action', async () => {
  const state = new Database(':memory:');
  updateTables(state);
  state.exec("INSERT INTO users VALUES ('anna', 'Anna', '')");
  const storage = openDrillPlayStorage(state);
  let answer = () => {};
  const thinking = new Promise<void>(resolve => {
    answer = resolve;
  });
  const playOn = vi.fn(async (hand: DrilledHand): Promise<DrilledHand> => {
    // With three choices made the player is to act, so the hand comes back unchanged. His bet is
    // the fourth, and only that call holds up the queue.
    if (hand.choices.length !== 4) return hand;
    await thinking;
    return { ...hand, choices: [...hand.choices, { choice: 'fold' }] };
  });
  const play = createPlay({
    state,
    storage,
    hands: openHandStorage(state),
    deal: async () => HAND,
    opponent: { playOn, lookAhead: () => {}, decided: () => {}, forget: () => {}, takeSolved: () => [] },
    studies: { start: () => {} },
    channels: null as never,
  });
  const session = storage.addSession('anna', {});
  await play.nextHand(session, null);

  const acted = play.act(session, { type: 'bet', bbSize: 5 });
  const ended = play.end(session);
  const late = play.act(session, { type: 'check' });
  // One call comes from nextHand and two from act, before and after the bet is added. At the third
  // the opponent is thinking, so the end must still be waiting.
  await vi.waitFor(() => expect(playOn).toHaveBeenCalledTimes(3));
  expect(storage.session(session.id)!.endedAtMs).toBeNull();
  answer();
  expect(await acted).toMatchObject({ terminal: { terminalReason: 'fold' } });
  expect((await ended).endedAtMs).not.toBeNull();
  expect(await late).toMatchObject({ status: 409 });
  // Nobody calls the bet, so the 3 big blinds are what the others had put in before it.
  expect(storage.handsIn(session.id)).toMatchObject([{ status: 'over', result: { evDeltaBB: 3 } }]);
});
