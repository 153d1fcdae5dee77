import { expect, test, vi } from 'vitest';
import { populationFor } from '../../insights/opponents/population';
import { decisionsIn, groupsOf, openLibrary } from '../../testing/analytics';
import { generateSession } from '../../testing/hands/sessions';

const log = vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 60_000 }); // thousands of hands, on a machine that may be busy

const { vov, play, classifyAgain, database } = openLibrary();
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
  const { first_seen, last_seen, updated_at, sessions_seen, ...ofAllTime } = (await vov.getHeroPlayerStats())!;
  expect(await vov.getHeroStatsSince('2015-01-01')).toMatchObject(ofAllTime);
  expect(await vov.getHeroStatsSince('2000-01-01')).toMatchObject(ofAllTime);
  expect(await vov.getHeroStatsSince('2099-01-01')).toBe(null);
});

test('whoever bears his name in another room is not the hero', async () => {
  const library = openLibrary();
  await library.play({ seed: 4, hands: 50, heroName: 'anna' });
  const others = generateSession({ seed: 5, hands: 40, room: 'winamax' });
  const [villain] = others.hands[0]!.players.filter(({ name }) => name !== 'Hero');
  await library.importText(others.text.replaceAll(villain!.name, 'anna'));
  const own = library.vov.getPlayerStatsBatch(['Hero', 'anna']);
  expect(own.reduce((sum, { total_hands }) => sum + total_hands, 0)).toBeGreaterThan(90);
  const [ofBothRooms] = library.vov.getPlayersOfSeveralRooms(40);
  expect(ofBothRooms).toEqual(library.vov.getVillainProfileSummary('anna'));
  expect(await library.vov.getHeroPlayerStats()).toMatchObject({ total_hands: 90, screen_names: ['Hero', 'anna'] });
});

test('what is usual among players is measured by the others: the hero is none, nor who is judged', () => {
  const rows = vov.getAllPlayerStats({ minHands: 30 });
  const measured = vov.getPopulationStats(30)!;
  const usualAmong = (vpips: number[]) => {
    const mean = vpips.reduce((sum, vpip) => sum + vpip, 0) / vpips.length;
    const spread = Math.sqrt(vpips.reduce((sum, vpip) => sum + (vpip - mean) ** 2, 0) / vpips.length);
    return { avg: expect.closeTo(mean), range: expect.closeTo(2 * spread) };
  };
  const vpips = rows.map(row => row.vpip_pct!);
  const { avg, range } = usualAmong(vpips);
  expect([measured.sampleSize, measured.avg.vpip_pct!, 2 * measured.stddev.vpip_pct!]).toEqual([
    rows.length,
    avg,
    range,
  ]);

  const shares = rows.map(row => 1 / row.vpip_opps);
  const share = shares.reduce((sum, each) => sum + each, 0) / shares.length;
  const { vpip_pct: mean } = measured.avg;
  expect(measured.chance.vpip_pct).toBeCloseTo(Math.sqrt(mean! * (100 - mean!) * share));

  const [hero] = vov.getPlayerStatsBatch(['Hero']);
  const many = { ...measured, chance: {}, sampleSize: 11 };
  expect(populationFor(hero!, many)).toMatchObject({ sampleSize: 11, stats: { vpip_pct: usualAmong(vpips) } });
  expect(populationFor(rows[0]!, many)).toMatchObject({
    sampleSize: 10,
    stats: { vpip_pct: usualAmong(vpips.slice(1)) },
  });
  // Without him there are too few.
  expect(populationFor(rows[0]!, { ...measured, sampleSize: 10 }).sampleSize).toBe(null);

  expect(vov.getPopulationStats(5000)).toBe(null);
  run('UPDATE player_stats_v1 SET wsd_opps = 0');
  expect(vov.getPopulationStats()!.avg).not.toHaveProperty('wsd_pct');
});

test('the hands that the hero shared with an opponent, the dearest first', () => {
  const facts = decisionsIn(hands);
  const isIn = (name: string) =>
    new Set(facts.filter(f => f.actor_name === name && f.taken_action_id >= 3).map(f => f.hand_id));
  const heroHands = new Set(facts.filter(f => f.actor_is_hero && f.taken_action_id >= 3).map(f => f.hand_id));
  const [opponent] = groupsOf(
    facts.filter(f => !f.actor_is_hero && heroHands.has(f.hand_id) && f.taken_action_id >= 3),
    1,
    f => [f.actor_name],
  ).sort((a, b) => b.group.length - a.group.length);
  const name = opponent!.key[0] as string;
  const his = isIn(name);
  const shared = hands.filter(({ handFact }) => his.has(handFact.hand_id) && heroHands.has(handFact.hand_id));
  const results = shared.map(({ handFact }) => handFact.hero_result_bb_x100);

  expect(vov.getNotableHands(name, 5).map(hand => Math.abs(hand.hero_result_bb_x100))).toEqual(
    results
      .map(Math.abs)
      .sort((a, b) => b - a)
      .slice(0, 5),
  );
  const [first] = vov.getNotableHands(name);
  const streets = facts.filter(f => f.hand_id === first!.hand_id && f.actor_name === name && f.taken_action_id >= 3);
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
