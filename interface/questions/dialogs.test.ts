/*
 * Checks the confirmation question and the deletion of a session that is built on it, without
 * drawing a dialog. The tests take the provider's part: they register as host before each test and
 * call `confirmation.answer` where a user would click. The bridge to the database is replaced by
 * mocks, so what would be deleted can be read from their calls.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { SessionSittingLink } from '../../bridge/requests';
import type { SessionRow } from '../../bridge/rows';
import { givePageBridge } from '../../testing/pageBridge';
import { confirmDeleteSession } from '../sessions/confirmDeleteSession';
import { confirmation, confirmDialog } from './confirmDialog';

let unmount: () => void;
beforeEach(() => {
  unmount = confirmation.host();
});
// Also runs after the test that has already called `unmount`. A second call does no harm, as no
// question is waiting any more.
afterEach(() => unmount());

test('a second question answers the first with no, and so does a host that goes', async () => {
  const first = confirmDialog({ title: 'First', message: '' });
  const second = confirmDialog({ title: 'Second', message: '' });
  // Asking the second question has already settled the first with false, so this yes reaches the
  // second alone.
  confirmation.answer(true);
  expect([await first, await second]).toEqual([false, true]);

  const third = confirmDialog({ title: 'Third', message: '' });
  unmount();
  expect(await third).toBe(false);
});

describe('deleting a session', () => {
  const link = (session_id: number, sitting_id: number) => ({ session_id, sitting_id }) as SessionSittingLink;
  const name = 'Friday night';
  const deleteSessions = vi.fn(async () => ({ success: true as const }));
  // The spy still calls the real `ask`, so a deletion stays pending until the test answers.
  const ask = vi.spyOn(confirmation, 'ask');
  const isAsked = () => vi.waitFor(() => expect(ask).toHaveBeenCalled());
  beforeEach(() => {
    // Without this, calls from an earlier case would satisfy `isAsked` at once, before the new
    // question is open.
    ask.mockClear();
    deleteSessions.mockClear();
    givePageBridge({ db: { deleteSessions, getSession: async () => ({ hand_count: 143 }) as SessionRow } });
  });

  // A link pairs an imported file with a sitting, and sitting 7 is the one to delete. In the first
  // case file 1 holds sittings 7, 8 and 9, so 8 and 9 go too, while file 2 lacks sitting 7 and
  // stays.
  test.each<[SessionSittingLink[], string, number[]]>([
    [
      [link(1, 7), link(1, 8), link(1, 9), link(2, 9)],
      'Delete this session and its imported file with all hands? That file also covers 2 other sessions, which will be deleted too. This cannot be undone.',
      [1],
    ],
    [
      [link(1, 7), link(2, 7), link(3, 7), link(4, 8)],
      'Delete this session and its 3 imported files with all hands? This cannot be undone.',
      [1, 2, 3],
    ],
    [
      [link(1, 7), link(2, 7), link(2, 8)],
      'Delete this session and its 2 imported files with all hands? Those files also cover 1 other session, which will be deleted too. This cannot be undone.',
      [1, 2],
    ],
  ])('says what goes with it %#', async (links, message, deleted) => {
    const deletion = confirmDeleteSession(7, { name, links });
    await isAsked();
    // Each file reports 143 hands, so the three cases show 143, 429 and 286.
    expect(ask.mock.lastCall![0]).toMatchObject({ message, subject: { name, size: `${143 * deleted.length} hands` } });
    expect(deleteSessions).not.toHaveBeenCalled();
    confirmation.answer(true);
    expect(await deletion).toBe(true);
    expect(deleteSessions).toHaveBeenCalledWith(deleted);
  });

  test('nothing is deleted after a no, nor asked about a session without files', async () => {
    const deletion = confirmDeleteSession(7, { name, links: [link(1, 7)] });
    await isAsked();
    confirmation.answer(false);
    // The second call has no file for sitting 7. Had it asked, nobody would answer and the test
    // would hang.
    expect([await deletion, await confirmDeleteSession(7, { name, links: [link(1, 8)] })]).toEqual([false, false]);
    expect(deleteSessions).not.toHaveBeenCalled();
  });
});
