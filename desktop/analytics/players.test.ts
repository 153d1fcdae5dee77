/*
 * Checks the answers about players against figures counted a second way, from the classified hands
 * or from the rows themselves. Three sessions are played once into one library, and all tests but
 * the one with its own library read from it. Two tests also write to its tables directly, so their
 * place in the order matters: what follows them sees the changed rows.
 */
import { expect, test, vi } from 'vitest';
import { decisionsIn, groupsOf, openLibrary } from '../../testing/analytics';
import { generateSession } from '../../testing/hands/sessions';

const log = vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 60_000 }); // thousands of hands, on a machine that may be busy

const { vov, play, classifyAgain, database } = openLibrary();
// The hero plays 900 and 600 hands as Hero and 700 as Second me, which makes the 2200 expected of
// him below.
await play({ seed: 1, hands: 900 });
await play({ seed: 2, hands: 600, room: 'ggpoker' });
await play({ seed: 3, hands: 700, heroName: 'Second me' });
const hands = classifyAgain();
const run = (sql: string, ...values: unknown[]) =>
  database
    .getDb()
    .prepare(sql)
    .run(...values);

test('the hero is one player under all his names, and never among the others', async () => {
  expect(vov.getHeroPlayerNames()).toEqual(['Hero', 'Second me']);
  expect(await vov.getHeroPlayerStats()).toMatchObject({
    player_name: 'Hero',
    room_id: null,
    total_hands: 2200,
    screen_names: expect.arrayContaining(['Second me']),
  });
  const others = vov.getAllPlayerStats({ minHands: 20, limit: 10 });
  expect(others.length).toBe(7); // three of the ten belong to the hero
  expect(others.every(row => !['Hero', 'Second me'].includes(row.player_name) && row.total_hands >= 20)).toBe(true);
  expect(log).toHaveBeenCalledWith(expect.stringMatching(/^\[VOV\] getAllPlayerStats: 7 rows in \d+ms$/));
  expect(vov.getPlayerStats('Hero', others[0]!.room_id!)?.total_hands).toBeGreaterThan(0);
  expect(vov.getPlayerStats('Hero', 1)).toBe(null);
});

test('over a period that holds every hand his statistics are those of all time', async () => {
  // These four fields are taken out before comparing; the rest must match for any start that lies
  // before the first hand.
  const { first_seen, last_seen, updated_at, sessions_seen, ...ofAllTime } = (await vov.getHeroPlayerStats())!;
  expect(await vov.getHeroStatsSince('2015-01-01')).toMatchObject(ofAllTime);
  expect(await vov.getHeroStatsSince('2000-01-01')).toMatchObject(ofAllTime);
  expect(await vov.getHeroStatsSince('2099-01-01')).toBe(null);
});

test('whoever bears his name in another room is not the hero', async () => {
  const library = openLibrary();
  await library.play({ seed: 4, hands: 50, heroName: 'anna' });
  // Here an opponent is renamed to the name the hero bears in the other session. The hero has 50
  // hands there and 40 here, so 90 in all; matching by name alone would add the opponent's hands
  // to his.
  const others = generateSession({ seed: 5, hands: 40, room: 'winamax' });
  const [villain] = others.hands[0]!.players.filter(({ name }) => name !== 'Hero');
  await library.importText(others.text.replaceAll(villain!.name, 'anna'));
  const own = library.vov.getPlayerStatsBatch(['Hero', 'anna']);
  // More than 90 proves that the renamed opponent was really stored, without which the next check
  // would show nothing.
  expect(own.reduce((sum, { total_hands }) => sum + total_hands, 0)).toBeGreaterThan(90);
  expect(await library.vov.getHeroPlayerStats()).toMatchObject({ total_hands: 90, screen_names: ['Hero', 'anna'] });
});

test('the mean of every statistic, and how far players differ', () => {
  // The list of all players leaves the hero out, but the population counts him, so his rows are
  // added under each of his names.
  const rows = vov.getAllPlayerStats({ minHands: 30 }).concat(vov.getPlayerStatsBatch(vov.getHeroPlayerNames()));
  const { avg, stddev, sampleSize } = vov.getPopulationStats(30)!;
  const vpips = rows.map(row => row.vpip_pct!);
  const mean = vpips.reduce((sum, vpip) => sum + vpip, 0) / vpips.length;
  // The squares are divided by the number of players, not by one less.
  const spread = Math.sqrt(vpips.reduce((sum, vpip) => sum + (vpip - mean) ** 2, 0) / vpips.length);
  expect([sampleSize, avg.vpip_pct, stddev.vpip_pct]).toEqual([
    rows.length,
    expect.closeTo(mean),
    expect.closeTo(spread),
  ]);
  expect(vov.getPopulationStats(5000)).toBe(null);
  // With no value left in any row, the statistic has to be missing from the means, not present as
  // null. The column stays empty for the tests below.
  run('UPDATE player_stats_v1 SET wsd_pct = NULL');
  expect(vov.getPopulationStats()!.avg).not.toHaveProperty('wsd_pct');
});

test('it is known how many players sat at his tables', () => {
  const row = vov.getAllPlayerStats({ minHands: 30 })[0]!;
  // A hand counts as dealt to him even if he had nothing to decide in it, hence the look into both
  // kinds of facts.
  const dealt = hands.filter(({ spotFacts, noActionFacts }) =>
    [...spotFacts, ...noActionFacts].some(({ actor_name }) => actor_name === row.player_name),
  );
  const threeHanded = dealt.filter(({ handFact }) => handFact.players_dealt === 3).length;
  expect([row.total_hands, row.hands_three_handed, row.hands_full_ring]).toEqual([dealt.length, threeHanded, 0]);
});

test('the hands that the hero shared with an opponent, the dearest first', () => {
  const facts = decisionsIn(hands);
  const isIn = (name: string) =>
    new Set(facts.filter(f => f.actor_name === name && f.taken_action_id >= 3).map(f => f.hand_id));
  const heroHands = new Set(facts.filter(f => f.actor_is_hero && f.taken_action_id >= 3).map(f => f.hand_id));
  // Picks whoever made the most such decisions in hands where the hero made one too, so that there
  // are enough shared hands to compare.
  const [opponent] = groupsOf(
    facts.filter(f => !f.actor_is_hero && heroHands.has(f.hand_id) && f.taken_action_id >= 3),
    1,
    f => [f.actor_name],
  ).sort((a, b) => b.group.length - a.group.length);
  const name = opponent!.key[0] as string;
  const his = isIn(name);
  const shared = hands.filter(({ handFact }) => his.has(handFact.hand_id) && heroHands.has(handFact.hand_id));
  const results = shared.map(({ handFact }) => handFact.hero_result_bb_x100);

  // Losses and wins rank by size alone, so -900 would come before 500. Comparing amounts and not
  // hands keeps ties from upsetting the test.
  expect(vov.getNotableHands(name, 5).map(hand => Math.abs(hand.hero_result_bb_x100))).toEqual(
    results
      .map(Math.abs)
      .sort((a, b) => b - a)
      .slice(0, 5),
  );
  const [first] = vov.getNotableHands(name);
  const streets = facts.filter(f => f.hand_id === first!.hand_id && f.actor_name === name && f.taken_action_id >= 3);
  // The last street is that of the opponent's own last decision, even if the hand went on without
  // him.
  expect(first!.last_street).toBe(Math.max(...streets.map(f => f.street_id)));
  expect(vov.getHeadToHeadResults(name)).toEqual({
    hands_played: results.length,
    hero_result_bb_x100: results.reduce((sum, result) => sum + result, 0),
  });
  expect(vov.getHeadToHeadResults('nobody')).toBe(null);
  // The lists tell the same of him.
  expect(vov.getPlayerIntelligence(100).mostEncountered).toContainEqual({
    actor_name: name,
    hands: vov.getVillainProfileSummary(name)!.total_hands,
    hero_net_bb_x100: results.reduce((sum, result) => sum + result, 0),
  });
});

test('whom the hero should fear: a loss in many hands counts more than a larger one in few', () => {
  run('DELETE FROM hero_vs_villain_stats_v1');
  // Losing 3000 over 90 hands ranks above losing 5000 over 10. The 8 hands of 'never' are too few
  // for any list, whatever the loss, and 'even' with its zero appears only among the most
  // encountered.
  const met: [name: string, hands: number, result: number][] = [
    ...([
      ['few', 10, -5000],
      ['many', 90, -3000],
      ['never', 8, -90000],
      ['even', 40, 0],
    ] as [string, number, number][]),
    ...([['fish', 50, 800]] as [string, number, number][]),
  ];
  for (const values of met) {
    // The number of hands is bound twice, the second time for shared_hands, which becomes one
    // more. Together with the odd 70000 this tells the columns apart: 'many' must come back with
    // 91 hands, yet with -3000 as the result.
    run(
      `INSERT INTO hero_vs_villain_stats_v1 (villain_name, interactive_hands, interactive_hero_net_bb_x100, room_id, shared_hands, hero_net_bb_x100)
       VALUES (?, ?, ?, 1, ? + 1, 70000)`,
      ...values,
      values[1],
    );
  }
  const { topAdversaries, topDonators, mostEncountered } = vov.getPlayerIntelligence();
  const names = [topAdversaries, topDonators, mostEncountered].map(list => list.map(({ actor_name }) => actor_name));
  expect(names).toEqual([['many', 'few'], ['fish'], ['many', 'fish', 'even', 'few']]);
  expect(vov.getPlayerIntelligence(1).mostEncountered).toEqual([
    { actor_name: 'many', hands: 91, hero_net_bb_x100: -3000 },
  ]);
});
