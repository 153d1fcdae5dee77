/*
 * Checks the answers of the analytics queries against the same figures worked out by hand. The
 * first test imports forty equal hands into a library of its own and knows the result beforehand.
 * The others share one library of played hands, opened by whichever test asks first, and recount
 * its stored decisions with plain array code. The list of decisions is read once, right after
 * classification, so it does not follow later changes to the database. The last test deletes a
 * hand there and has to stay last.
 */
import { expect, test, vi } from 'vitest';
import { lineBetOf } from '../../insights/spots/hotSpotLines';
import { type Decision, decisionsIn, openLibrary } from '../../testing/analytics';
import { inOrderOf } from './decisions';
import { type LineScope, prepareLines } from './queries/lines';

vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 60_000 }); // thousands of hands, on a machine that may be busy

test('an opponent who gives up to each second barrel is found, with the price of the bet', async () => {
  const { vov, importText } = openLibrary();
  // Each index gives another hand number and minute, 5000 at 20:10 up to 5039 at 20:49. More than
  // fifty hands would run past minute 59.
  await importText(Array.from({ length: 40 }, (_, index) => secondBarrel(index)).join('\n\n\n'));
  const [line] = await vov.mineHotSpotLines();
  // The pot is $1.55 before the turn bet and $2.30 with it, which is the 23.0bb of the detail. The
  // exact price would be 0.75 / 2.30 = 32.6%. The expected 33.333% is that of a bet of half the
  // pot, so the price does not come from the exact amount.
  expect(line).toMatchObject({
    lineKey: '1:5>20:4>50:4',
    totalOccurrences: 40,
    terminalTrials: 40,
    terminalFoldRate: 100,
    breakEvenPct: expect.closeTo(33.333, 3),
    headline: 'bet at cbet opp -> bet at barrel opp: 100% fold (33% BE)',
    detail: expect.stringMatching(/\(n=40\)\. Avg pot: 23\.0bb\.$/),
  });
  expect((await vov.mineHotSpotLines('all_players', 'Quitter')).length).toBe(0); // nobody barrels at the hero
  expect((await vov.mineHotSpotLines('hero')).length).toBe(0);
});

/** The hero acts first after the flop, so his opponent faces each bet without having checked. */
const secondBarrel = (
  index: number,
) => `PokerStars Hand #${5000 + index}:  Hold'em No Limit ($0.05/$0.10 USD) - 2024/05/01 20:${10 + index}:00 ET
Table 'Ariel' 6-max Seat #1 is the button
Seat 1: Quitter ($10 in chips)
Seat 2: anna ($10 in chips)
Seat 3: bert ($10 in chips)
Seat 4: Hero ($10 in chips)
anna: posts small blind $0.05
bert: posts big blind $0.10
*** HOLE CARDS ***
Dealt to Hero [Ah Kd]
Hero: raises $0.20 to $0.30
Quitter: calls $0.30
anna: folds
bert: folds
*** FLOP *** [Qs 7h 2c]
Hero: bets $0.40
Quitter: calls $0.40
*** TURN *** [Qs 7h 2c] [4d]
Hero: bets $0.75
Quitter: folds
Uncalled bet ($0.75) returned to Hero
Hero collected $1.48 from pot
*** SUMMARY ***
Total pot $1.55 | Rake $0.07
Board [Qs 7h 2c 4d]`;

test.each<[string, LineScope]>([
  ['everybody', { isHero: false, playerName: null }],
  ['the hero', { isHero: true, playerName: null }],
  ['one player', { isHero: false, playerName: 'Mr.Umber198' }],
])('lines and the answers to them are counted as they were played: %s', async (_name, scope) => {
  const { database, decisions } = await library();
  const { getLineSteps, getBetAnswers } = prepareLines(database.connection);
  // Without `isHero` the comparison is with 0, which lets the hero through as well as his
  // opponents. Without a name the actor is compared with himself.
  const isMeant = (row: Decision) =>
    row.actor_is_hero >= Number(scope.isHero) && row.actor_name === (scope.playerName ?? row.actor_name);
  // Steps that were played only once are left out, hence the same limit on the recount below.
  const steps = getLineSteps(scope, 2);
  const counted = countBy(
    decisions.filter(row => row.line_prefix !== null && isMeant(row)),
    lineOf,
  );
  // Compared as maps, since the order of the steps does not matter here.
  expect(new Map(steps.map(step => [`${step.parentPrefix}>${step.spotTypeId}:${step.actionId}`, step.count]))).toEqual(
    new Map([...counted].filter(([, count]) => count >= 2)),
  );

  // The most frequent steps come first. Those for which `lineBetOf` has no bet drop out before the
  // thirty are taken.
  const bets = inOrderOf(steps, step => [-step.count])
    .flatMap(step => lineBetOf(step) ?? [])
    .slice(0, 30);
  const answers = getBetAnswers(scope, bets);
  // Without this the loop could pass with hardly an answer looked at, as a bet without trials
  // expects none.
  expect(answers.length).toBeGreaterThan(1);
  for (const bet of bets) {
    // The action of the step itself is not compared: every action from 4 on counts, so an answer
    // belongs to a prefix and a spot.
    const isBet = (row: Decision) =>
      row.line_prefix === bet.parentPrefix && row.spot_type_id === bet.spotTypeId && row.taken_action_id >= 4;
    // Whoever made the bet, its hand counts. The scope only limits who answers it.
    const hands = new Set(decisions.filter(isBet).map(row => row.hand_id));
    const faced = decisions.filter(row => hands.has(row.hand_id) && row.spot_type_id === bet.facingSpotTypeId);
    const trials = faced.filter(isMeant);
    const answer = answers.find(
      found => found.parentPrefix === bet.parentPrefix && found.spotTypeId === bet.spotTypeId,
    );
    // A bet that nobody in the scope faced has no row at all, rather than one with zeros.
    if (trials.length === 0) expect(answer).toBeUndefined();
    else {
      expect(answer).toMatchObject({
        trials: trials.length,
        folds: trials.filter(row => row.taken_action_id === 1).length,
        avgPotBb: expect.closeTo(trials.reduce((sum, row) => sum + row.pot_bb_x10, 0) / trials.length / 10, 9),
      });
      // The most common size is taken from everybody who faced the bet, not only from those in the
      // scope. When sizes tie, either is accepted.
      const sizes = countBy(faced, row => row.facing_size_bucket_id);
      expect(sizes.get(answer!.modalSizeBucketId)).toBe(Math.max(...sizes.values()));
    }
  }
});

test('how everybody plays the spots', async () => {
  const { vov, decisions } = await library();
  const rowsOf = (spot: number) => decisions.filter(row => row.spot_type_id === spot);
  const baselines = await vov.getPopulationBaselines();
  // Baselines cover the spots from 20 on, and only those with at least 50 decisions.
  const frequent = [...countBy(decisions, row => row.spot_type_id)].filter(
    ([spot, count]) => spot >= 20 && count >= 50,
  );
  expect(new Map(baselines.map(({ spotTypeId, opps }) => [spotTypeId, opps]))).toEqual(new Map(frequent));
  expect(await vov.getWinningPlayerBaselines()).toEqual([]);

  const faced = rowsOf(22);
  // Results are stored in hundredths of a big blind, so a sum of 600 over 4 rows is an average of
  // 1.5.
  const figuresOf = (rows: Decision[]) => ({
    opps: rows.length,
    foldPct: expect.closeTo((rows.filter(row => row.taken_action_id === 1).length / rows.length) * 100, 9),
    activePct: expect.closeTo((rows.filter(row => row.taken_action_id >= 4).length / rows.length) * 100, 9),
    avgResultBb: expect.closeTo(rows.reduce((sum, row) => sum + row.result_bb_x100, 0) / rows.length / 100, 9),
  });
  expect(baselines.find(({ spotTypeId }) => spotTypeId === 22)).toEqual({ spotTypeId: 22, ...figuresOf(faced) });
  const profile = (await vov.getPopulationSpotProfile(22))!;
  expect(profile).toMatchObject({ spotTypeId: 22, totalOpps: faced.length, avgActivePct: figuresOf(faced).activePct });
  expect(profile.byPosition[0]).toEqual({ posLabel: 'BTN', ...figuresOf(faced.filter(row => row.actor_pos_id === 1)) });
  expect(profile.byFacingSize).toContainEqual({
    sizeLabel: 'Medium',
    ...figuresOf(faced.filter(row => row.facing_size_bucket_id === 2)),
  });
  // Three board classes in a row make one archetype: ids 1 to 3 give 1, ids 4 to 6 give 2.
  // Archetypes with fewer than 20 decisions are not listed.
  const boards = countBy(faced, row => Math.ceil(row.board_class_id! / 3));
  expect(profile.byBoardArchetype.length).toBe([...boards.values()].filter(count => count >= 20).length);
  const [rareSpot] = [...countBy(decisions, row => row.spot_type_id)].find(([, count]) => count < 20)!;
  expect(await vov.getPopulationSpotProfile(rareSpot)).toBe(null);
});

test('the hands that show an insight best', async () => {
  const { database, vov, decisions } = await library();
  const opens = decisions.filter(row => row.spot_type_id === 1 && row.taken_action_id === 5);
  // Ordered by size whether won or lost, so a loss of 80 stands before a win of 50.
  const largest = (isHero: number) =>
    opens
      .filter(row => row.actor_is_hero === isHero)
      .map(row => Math.abs(row.result_bb_x100) / 100)
      .sort((a, b) => b - a);
  const resultsOf = async (insight: object) =>
    (await vov.getExampleHandsForInsight({ spotTypeId: 1, takenActionId: 5, ...insight })).map(hand =>
      Math.abs(hand.resultBb),
    );
  // With neither actor nor limit given, the answer is three decisions of the hero.
  expect(await resultsOf({})).toEqual(largest(1).slice(0, 3));
  expect(await resultsOf({ actorIsHero: 0, limit: 5 })).toEqual(largest(0).slice(0, 5));

  const [example] = await vov.getExampleHandsForInsight({ spotTypeId: 20, boardTier: 'A' });
  // The first 18 board classes are those of tier A.
  const aceHigh = decisions.filter(row => row.actor_is_hero && row.spot_type_id === 20 && row.board_class_id! <= 18);
  expect(Math.abs(example!.resultBb)).toBe(Math.max(...aceHigh.map(row => Math.abs(row.result_bb_x100))) / 100);
  expect(example).toMatchObject({
    heroCards: expect.stringMatching(/^\w{4}$/),
    potBb: expect.any(Number),
    boardCards: null,
  });

  // The facts were chosen by their own results, so this makes sure that a hand which is gone is
  // not offered again.
  database.getDb().prepare('DELETE FROM hands WHERE id = ?').run(example!.handId);
  const next = await vov.getExampleHandsForInsight({ spotTypeId: 20, boardTier: 'A' });
  expect(next.map(hand => hand.handId)).not.toContain(example!.handId);
});

/**
 * The form of a line key, as in `1:5>20:4`: the prefix, then spot and action of the step.
 */
const lineOf = (row: Decision) => `${row.line_prefix}>${row.spot_type_id}:${row.taken_action_id}`;

function countBy<Key>(rows: Decision[], keyOf: (row: Decision) => Key) {
  const counts = new Map<Key, number>();
  for (const row of rows) counts.set(keyOf(row), (counts.get(keyOf(row)) ?? 0) + 1);
  return counts;
}

let opened: ReturnType<typeof openPlayed> | undefined;
/**
 * The promise is kept, not its result, so the hands are played once even if a second caller comes
 * before they are done. A failure is kept too and reaches every later caller.
 */
const library = () => (opened ??= openPlayed());
async function openPlayed() {
  const { database, vov, play, classifyAgain } = openLibrary();
  await play({ seed: 1, hands: 1500 });
  await play({ seed: 2, hands: 2000, seats: 3 });
  return { database, vov, decisions: decisionsIn(classifyAgain()) };
}
