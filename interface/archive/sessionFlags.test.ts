/*
 * Plays through two presses on marks while older ones are still unread in the store.
 */
import { expect, test, vi } from 'vitest';
import { givePageBridge } from '../../testing/pageBridge';

test('a mark that is given before the stored ones are known wipes out none of them', async () => {
  const setPreference = vi.fn(async () => ({ success: true as const }));
  const stored = { 1: { favorite: true, tilt: true }, 'sitting-2': { flagged: true } };
  givePageBridge({ db: { getPreference: async () => JSON.stringify(stored), setPreference } });
  const { toggleFlag } = await import('./sessionFlags');
  await toggleFlag(['1', '3'], 'flagged');
  // The stored marks are in by now, so session 1 loses its tilt, while 4 has none and gains it.
  await toggleFlag(['1', '4'], 'tilt');
  // Compared as text, so order matters: whole-number keys come first, rising, then the sitting.
  expect(setPreference).toHaveBeenLastCalledWith(
    'session_flags',
    JSON.stringify({
      1: { favorite: true, tilt: false, flagged: true },
      3: { flagged: true },
      4: { tilt: true },
      'sitting-2': { flagged: true },
    }),
  );
});
