import { beforeEach, expect, test, vi } from 'vitest';
import { openLibrary } from '../../testing/analytics';
import { type ShortHand, writeShortHand } from '../../testing/shortHand';
import { createVillainProfiles } from './villainProfiles';

const log = vi.spyOn(console, 'info').mockReturnValue();
const warn = vi.spyOn(console, 'warn').mockReturnValue();

let library = openLibrary();
let handNumber = 0;
beforeEach(() => {
  library = openLibrary();
  log.mockClear();
});

/** A name that every plain object has already. */
const VILLAIN = 'constructor';

/** The button is the opponent. */
const play = (...hands: Partial<ShortHand>[]) =>
  library.importText(
    hands
      .map(hand => {
        const text = writeShortHand({ hero: 'CO', cards: 'AhKd', board: 'Ks7d2c', preflop: 'CO r2.5, BTN c', ...hand });
        return text.replace('#24000000001', `#${24000000001 + handNumber++}`).replaceAll(/\bBTN\b/g, VILLAIN);
      })
      .join('\n\n\n'),
  );
const times = (count: number, hand: Partial<ShortHand>) => Array.from({ length: count }, () => hand);
const FOLDS = { flop: 'CO b3, BTN f' };
const CALLS = { flop: 'CO b3, BTN c' };

const profileOf = async () =>
  (await library.vov.buildVillainProfiles([VILLAIN], { [VILLAIN]: 'BTN' }, null, null))[VILLAIN];

test('an opponent is told by what he did, and told anew when he does otherwise', async () => {
  await play(...times(30, FOLDS), ...times(10, CALLS));
  const profile = await profileOf();
  expect(profile).toMatchObject({
    ...{ name: VILLAIN, position: 'BTN', confidence: 'low', sessionNotes: null },
    stats: { hands: 40, vpip: 100, pfr: 0, foldToCbet: 75, threeBet: 0 },
  });
  expect(profile!.tendencies).toContainEqual(
    'They fold to flop c-bets 75%, especially on king-high boards (75%) — auto c-bet against them, ' +
      "they're not defending enough to make your bluffs unprofitable",
  );

  await play(...times(40, CALLS));
  const { tendencies } = (await profileOf())!;
  expect(tendencies).toContainEqual(expect.stringMatching(/^They call flop c-bets 63%/));
  expect(tendencies.join()).not.toMatch(/fold to flop c-bets/);
});
