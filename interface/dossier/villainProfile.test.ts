/*
 * Checks the two-step loading of an opponent's file against a faked page bridge. The helper keeps
 * a profile and merges each reported change into it, as the hook does with its state. Its
 * head-to-head read fails in both tests, so each also runs with that part missing.
 */
import { expect, test, vi } from 'vitest';
import { EMPTY_CONTEXT } from '../../insights/patternsContext';
import { givePageBridge } from '../../testing/pageBridge';
import { EMPTY_PROFILE, loadVillainProfile, type VillainProfileData } from './villainProfile';

const player = { player_name: 'Ann', total_hands: 80 } as VillainProfileData['player'];
const patterns = {
  ...EMPTY_CONTEXT,
  streetAggression: [],
  positionProfile: [],
  spots: [{ spotTypeId: 4, displayName: 'Facing c-bet', street: 'FLOP' }],
  boardSlices: [{ spotTypeId: 4, callPct: 30, betRaisePct: 12, avgResultBbX100: -250 }, { spotTypeId: 9 }],
};

function load(getVillainPatternsContext: () => Promise<unknown>) {
  let profile = { ...EMPTY_PROFILE, loading: true };
  givePageBridge({
    vov: {
      getVillainProfileSummary: async () => player,
      getHeadToHeadResults: async () => Promise.reject(new Error('no such table')),
      getVillainPatternsContext: getVillainPatternsContext as never,
    },
  });
  const stop = loadVillainProfile('Ann', changes => {
    profile = { ...profile, ...changes };
  });
  return { stop, profile: () => profile };
}

test('the statistics are shown before the patterns, whose boards take the names of their spots', async () => {
  // Replaced with the promise's resolve once the patterns are asked for, which happens in the same
  // run that tells the statistics, so it is in place when the first wait ends.
  let answer: (context: unknown) => void = () => {};
  const { profile } = load(
    () =>
      new Promise(resolve => {
        answer = resolve;
      }),
  );
  await vi.waitFor(() => expect(profile()).toMatchObject({ player, headToHead: null, loading: false }));
  expect(profile().boardBreakdown).toEqual([]);
  // The first slice gives 30 + 12 = 42 active and -250 / 100 = -2.5 bb. The second has spot 9,
  // which is not among the spots, so its names stay empty.
  answer(patterns);
  await vi.waitFor(() => expect(profile().boardBreakdown.length).toBe(2));
  expect(profile().boardBreakdown).toMatchObject([
    { displayName: 'Facing c-bet', street: 'FLOP', activePct: 42, avgResultBb: -2.5 },
    { displayName: '', street: '' },
  ]);
});

test('patterns that fail leave the statistics, and nothing comes for a file that was closed', async () => {
  // Keeps the expected error out of the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  const failed = load(() => Promise.reject(new Error('gone')));
  await vi.waitFor(() => expect(failed.profile()).toMatchObject({ player, error: true }));
  const closed = load(async () => patterns);
  closed.stop();
  // Long enough for the faked reads, which settle at once, to have reported if stopping did not
  // hold them back.
  await new Promise(resolve => setTimeout(resolve, 20));
  expect(closed.profile().player).toBeNull();
});
