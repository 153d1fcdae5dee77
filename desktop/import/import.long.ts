/*
 * Runs killImports with a seed from the clock, 0 to 999, and fails if nothing was asserted.
 */
import { expect, test, vi } from 'vitest';
import { killImports } from '../../testing/killedImport';

vi.spyOn(console, 'info').mockReturnValue();

test('an import process that is killed twenty times loses no hand and doubles none', async () => {
  await killImports({ kills: 20, hands: 40_000, seed: Date.now() % 1000 });
  expect.hasAssertions();
});
