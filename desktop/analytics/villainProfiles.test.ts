/*
 * Plays short hands into a new library and checks what buildVillainProfiles and
 * gatherVillainSessionEvidence say about the player on the button. play writes each hand as text,
 * gives it a number of its own, renames the button to VILLAIN and imports it; profileOf then asks
 * for his profile. As the hands go through the importer, the expected percentages follow from how
 * many of each kind were played. The library and the recorded calls of log start anew before each
 * test, while handNumber runs on.
 */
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
const play = (...hands: PlayedHand[]) =>
  library.importText(
    hands
      .map(({ shown = text => text, ...hand }) => {
        // The fields of the hand come last, so they replace these defaults. Cards are shown while
        // the seat is still called BTN, before the new name is put in, so a shown function can use
        // the seat names.
        const text = writeShortHand({ hero: 'CO', cards: 'AhKd', board: 'Ks7d2c', preflop: 'CO r2.5, BTN c', ...hand });
        return shown(text)
          .replace('#24000000001', `#${24000000001 + handNumber++}`)
          .replaceAll(/\bBTN\b/g, VILLAIN);
      })
      .join('\n\n\n'),
  );
type PlayedHand = Partial<ShortHand> & { shown?: (text: string) => string };
const times = (count: number, hand: Partial<ShortHand>) => Array.from({ length: count }, () => hand);
const FOLDS = { flop: 'CO b3, BTN f' };
const CALLS = { flop: 'CO b3, BTN c' };

async function profileOf() {
  const profiles = await library.vov.buildVillainProfiles([VILLAIN], { [VILLAIN]: 'BTN' }, null, null);
  // Only own entries get into the map. Reading profiles['constructor'] directly would find the
  // constructor of Object when there is no profile, so a missing one would not be undefined.
  return new Map(Object.entries(profiles)).get(VILLAIN);
}

test('an opponent is told by what he did, and told anew when he does otherwise', async () => {
  await library.play({ seed: 1, hands: 600 }); // with whom he is compared
  await play(...times(75, FOLDS), ...times(25, CALLS));
  const profile = await profileOf();
  expect(profile).toMatchObject({
    name: VILLAIN,
    position: 'BTN',
    confidence: 'moderate',
    sessionNotes: null,
    stats: { hands: 100, vpip: 100, pfr: 0, foldToCbet: 75, threeBet: 0 },
  });
  expect(profile!.tendencies).toContainEqual(
    'They fold to flop c-bets 75% — auto c-bet against them, ' +
      "they're not defending enough to make your bluffs unprofitable",
  );

  const onFlop = profile!.hints!.find(({ text }) => text.startsWith('They fold to flop c-bets'));
  expect(onFlop).toMatchObject({ at: ['FLOP_FACING_CBET_HU/answers'], advises: ['bluff'] });

  // Now 75 folds stand against 525 calls, a fold rate of 12.5%, so the hint about folding has to
  // give way to its opposite.
  await play(...times(500, CALLS));
  const { tendencies } = (await profileOf())!;
  expect(tendencies).toContainEqual(expect.stringMatching(/^Calls too wide/));
  expect(tendencies.join()).not.toMatch(/fold to flop c-bets/);
});

test('what he did in the hands that are judged', async () => {
  // The showdown goes in before the line that says who collected the pot, and that line is
  // rewritten to name the wanted winner.
  const shown = (cards: string, winner: 'CO' | 'BTN') => (text: string) =>
    text.replace(/^CO collected/m, `*** SHOW DOWN ***\nBTN: shows [${cards}] (a hand)\n${winner} collected`);
  const threeBet = { preflop: 'CO r2.5, BTN r8, CO c', board: 'Qh7d2c9h3s', flop: 'CO x, BTN b6, CO c' };
  // A 3-bet without a showdown: it raises the count of 3-bets but adds no shown hand.
  const other = await play({ ...threeBet, flop: 'CO x, BTN b6, CO f' });
  const session = await play(
    {
      preflop: 'CO r2.5, BTN c',
      board: 'Qh7d2c9h3s',
      flop: 'CO x, BTN x',
      turn: 'CO x, BTN x',
      shown: shown('9c 8c', 'CO'),
    },
    { ...threeBet, turn: 'CO x, BTN b15, CO c', river: 'CO x, BTN x', shown: shown('Qs Qc', 'BTN') },
    ...times(20, FOLDS),
  );
  const { vov, database } = library;
  const gather = (sessionIds: number[], beforeHandId?: number) =>
    vov.gatherVillainSessionEvidence([VILLAIN, 'CO'], { sessionIds, beforeHandId }).get(VILLAIN);
  const small = '[BTN] 9c8c (middlePair) on [Qh 7d 2c 9h 3s] via call → x, 7BB lost';
  // 17.5 before the flop, 12 on it and 30 on the turn make 59.5BB, rounded to 60. This hand is
  // expected first although it was played second.
  const large = '[BTN] QsQc (set) on [Qh 7d 2c 9h 3s] via 3-bet → c-bet → barrel, 60BB won';
  expect(gather([session])).toEqual({ threeBetHeroCount: 1, showdownHands: [large, small] });
  expect(gather([session, other])!.threeBetHeroCount).toBe(2);
  expect(gather([])).toBe(undefined);
  // The limit itself is left out: with the 3-bet hand as beforeHandId, just the hand before it
  // counts.
  const [, second] = database.getDb().prepare('SELECT id FROM hands WHERE session_id = ?').pluck().all(session);
  expect(gather([session], second as number)).toEqual({ threeBetHeroCount: 0, showdownHands: [small] });

  const profiles = await vov.buildVillainProfiles([VILLAIN], {}, null, { sessionIds: [session] });
  expect(profiles[VILLAIN]).toMatchObject({ position: '', sessionNotes: { showdownHands: [large, small] } });
});

test('who is hardly known has no profile, and his hands of all rooms count', async () => {
  await play(...times(19, FOLDS));
  expect(await profileOf()).toBe(undefined);
  expect(log).toHaveBeenCalledWith(`[VillainProfileBuilder] ${VILLAIN}: only 19 hands (min 20), skipping`);
  await play(...times(81, FOLDS));
  const { vov, database } = library;
  const add = database
    .getDb()
    .prepare('INSERT INTO player_stats_v1 (player_name, room_id, total_hands) VALUES (?, ?, 3)');
  // Three hands in a second room: 19 + 81 + 3 = 103 when the rooms are added up, but too few when
  // this room is asked for alone.
  add.run(VILLAIN, 2 ** 31 - 1);
  expect(await profileOf()).toMatchObject({ stats: { hands: 103 }, confidence: 'moderate', archetype: 'Fish' });
  expect(await vov.buildVillainProfiles(['nobody', VILLAIN], {}, 2 ** 31 - 1, null)).toEqual({});
});

test('without insights the statistics still say something', async () => {
  await play(...times(100, FOLDS));
  // The rejection is caught in findHints, so the tendencies come from fillTendenciesFromStats
  // alone.
  const getVillainInsights = () => Promise.reject(new Error('no such table'));
  const { buildVillainProfiles } = createVillainProfiles(library.database.connection, {
    ...library.vov,
    getVillainInsights,
  });
  const profiles = await buildVillainProfiles([VILLAIN], {}, null, null);
  expect(profiles[VILLAIN]!.tendencies).toEqual([
    'Enters many pots but folds to aggression — isolate and c-bet relentlessly.',
    'Passive preflop fish — isolate with position and bet for value.',
    'Folds to c-bets at a high rate — profitable to c-bet bluff against.',
  ]);
  expect(warn).toHaveBeenCalledWith(expect.stringMatching(/constructor: insight generation failed/), 'no such table');
});
