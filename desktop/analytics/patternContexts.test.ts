/*
 * Counts the patterns a second time, straight from the classified decisions, and expects the
 * contexts of the library to agree. Three sessions are played while the module loads, and both
 * tests share the decisions that come out of them. `expectSpots` and `expectLines` serve the hero
 * and the opponent alike, with the least numbers of decisions that hold for each. Most lists go
 * through `alike` on both sides before they are compared, and the order of the spots is checked on
 * its own.
 */
import { expect, test, vi } from 'vitest';
import { positionId } from '../../classification/dimensions';
import { mean } from '../../figures/sums';
import type { HandRecord } from '../../handHistory/handRecord';
import type { PatternsContext } from '../../insights/patternsContext';
import { alike, count, type Decision, decisionsIn, groupsOf, openLibrary, pct } from '../../testing/analytics';

vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 60_000 }); // thousands of hands, on a machine that may be busy

const { vov, play, classifyAgain, database } = openLibrary();
await play({ seed: 1, hands: 2500, isNasty: true });
await play({ seed: 2, hands: 500, seats: 2 });
await play({ seed: 40, hands: 500, seats: 9 });
/**
 * Has to follow the three awaited sessions, since the tests compare these decisions with what the
 * library tells about the same hands.
 */
const decisions = decisionsIn(classifyAgain());
const heroes = decisions.filter(decision => decision.actor_is_hero);

/**
 * Each result is held within 5000 hundredths, or 50 big blinds, before the mean is taken: 12000
 * and 0 give 25 big blinds, not 60.
 */
const winsorizedBb = (group: Decision[]) =>
  mean(group.map(({ result_bb_x100 }) => Math.max(-5000, Math.min(5000, result_bb_x100)))) / 100;
/**
 * Actions 5 and 6 both count as raises, and `betRaisePct` adds the bets to them, so it overlaps
 * with the two shares before it.
 */
const shares = (group: Decision[]) => ({
  opps: group.length,
  foldPct: pct(group, 1),
  checkPct: pct(group, 2),
  callPct: pct(group, 3),
  betPct: pct(group, 4),
  raisePct: pct(group, 5, 6),
  betRaisePct: pct(group, 4, 5, 6),
});
const sliced = (group: Decision[]) => ({
  ...shares(group),
  avgResultBbX100: mean(group.map(({ result_bb_x100 }) => result_bb_x100)),
});

/** The last of these acts first after the flop. In a hand of two the small blind acts last. */
const ORDER = ['SB', 'BB', 'UTG', 'UTG+1', 'UTG+2', 'MP', 'LJ', 'HJ', 'CO', 'BTN'].map(positionId);
/**
 * Null if there is nobody to compare with. The button (9) against the big blind (1) is in
 * position; the small blind (0) against the big blind is not, except in a hand of two, where it
 * stands behind him in the order.
 */
function isInPosition({ actor_pos_id, vs_pos_id, hand }: Decision): string | null {
  if (vs_pos_id === null) return null;
  const order = hand.is_hu ? ['BB', 'SB', 'BTN'].map(positionId) : ORDER;
  return order.indexOf(actor_pos_id) > order.indexOf(vs_pos_id) ? 'IP' : 'OOP';
}

/**
 * Three classes in a row make a family: 1 to 3 give 1, and 7 gives 3. Null stays null.
 */
const boardFamily = (id: number | null) => id && Math.ceil(id / 3);
/**
 * The ids stand here as numbers and do not go through `spotTypeId`, so a spot that got another id
 * there would be noticed.
 */
const HEADS_UP = [20, 22, 24, 26, 28, 50, 52, 54, 58, 62, 66, 68, 80, 82, 84, 86, 88, 92, 94];
const inSpots = (rows: Decision[], spots: number[]) => rows.filter(row => spots.includes(row.spot_type_id));

function expectSpots(spots: PatternsContext['spots'], rows: Decision[]) {
  // Three decisions make a slice and five a spot, the same limits as the defaults of the counting
  // code. A spot may therefore be told without a single slice.
  const slices = groupsOf(rows, 3, row => [row.spot_type_id, row.has_initiative, isInPosition(row)]);
  const counted = groupsOf(rows, 5, row => [row.spot_type_id]).map(({ key: [spot], group }) => ({
    spot,
    opps: group.length,
    result: sliced(group).avgResultBbX100,
    actions: [1, 2, 3, 4, 5, 6].flatMap(id => (count(group, id) ? [[id, count(group, id), pct(group, id)]] : [])),
    slices: alike(
      slices
        .filter(({ key }) => key[0] === spot)
        .map(slice => ({ hasInitiative: slice.key[1] === 1, isIP: slice.key[2] === 'IP', ...shares(slice.group) })),
    ),
  }));
  // A spot without slices lacks the property altogether. It is read as an empty list here, and the
  // check further down makes sure that an empty list is never told.
  const told = spots.map(({ spotTypeId, opps, avgResultBbX100, actions, positionSlices }) => ({
    spot: spotTypeId,
    opps,
    result: avgResultBbX100,
    actions: actions.map(action => [action.actionId, action.count, action.pct]),
    slices: alike(positionSlices ?? []),
  }));
  expect(alike(told)).toEqual(alike(counted));
  expect(spots.every(({ positionSlices }) => positionSlices === undefined || positionSlices.length > 0)).toBe(true);
  const streets = ['PREFLOP', 'FLOP', 'TURN', 'RIVER'];
  // One number for two sort keys: a flop spot with 300 decisions gives 999700 and one with 200
  // gives 999800, both behind any preflop spot, which is never above 0. This holds while a spot
  // has fewer than a million decisions.
  const places = spots.map(({ street, opps }) => streets.indexOf(street) * 1e6 - opps);
  expect(places).toEqual(places.toSorted((a, b) => a - b));
}

function expectLines(
  { lines, lineBoardCross }: PatternsContext['lineData'],
  rows: Decision[],
  least: [number, number],
) {
  // `least` holds the limit for a line first and the limit for a line on one kind of board second.
  const ends = groupsOf(rows, least[0], row => [row.line_prefix, row.spot_type_id]);
  expect(alike(lines.map(({ termSpotLabel, termStreet, ...line }) => line))).toEqual(
    alike(
      ends.map(({ key: [linePrefix, termSpotTypeId], group }) => ({
        linePrefix,
        termSpotTypeId,
        opps: group.length,
        foldCount: count(group, 1),
        checkCount: count(group, 2),
        betRaiseCount: count(group, 4, 5, 6),
        avgResultBbWinsorized: winsorizedBb(group),
        callCount: count(group, 3),
        lineDepth: linePrefix.split('>').length,
      })),
    ),
  );
  // Eighteen classes in a row share a tier: 18 is still 'A', 19 is 'K' and 37 is 'QJT'.
  const tierOf = (id: number | null) => id && ['A', 'K', 'QJT', 'low'][Math.floor((id - 1) / 18)]!;
  const boards = groupsOf(rows, least[1], row => [row.line_prefix, row.spot_type_id, tierOf(row.board_class_id)]);
  expect(alike(lineBoardCross)).toEqual(
    alike(
      boards.map(({ key: [linePrefix, termSpotTypeId, boardTier], group }) => ({
        linePrefix,
        termSpotTypeId,
        opps: group.length,
        foldCount: count(group, 1),
        checkCount: count(group, 2),
        betRaiseCount: count(group, 4, 5, 6),
        avgResultBbWinsorized: winsorizedBb(group),
        boardTier,
      })),
    ),
  );
}

test.each([undefined, '2009-12-31', 'ever', '2024-01-09'])('the hero since %s', async since => {
  const from = since === '2024-01-09' ? Date.parse(since) / 1000 : 0;
  const rows = heroes.filter(({ ts }) => ts >= from);
  // Makes sure that the last date really cuts something off, and that the other three values leave
  // all decisions in.
  expect(rows.length === heroes.length).toBe(from === 0);
  const context = await vov.getHeroPatternsContext(since);
  expectSpots(context.spots, rows);
  expectLines(context.lineData, rows, [8, 5]);

  const boards = groupsOf(inSpots(rows, [...HEADS_UP, 23, 53]), 3, row => [
    row.spot_type_id,
    boardFamily(row.board_class_id),
  ]);
  // Guards against two empty lists that would agree without proving anything.
  expect(boards.length).toBeGreaterThan(20);
  // The words for spot and board are left out, as they are not worked out a second time here.
  const known = context.boardSlices.map(
    ({ displayName, street, tier, texture, paired, archetypeLabel, ...slice }) => slice,
  );
  expect(alike(known)).toEqual(alike(boards.map(({ key, group }) => ({ spotTypeId: key[0], ...sliced(group) }))));

  const pots = groupsOf(inSpots(rows, [1, 3, 4, 5, 6, 9, 10, ...HEADS_UP]), 3, row => [
    row.spot_type_id,
    row.hand.pot_family_id,
  ]);
  // Ids start at 1, so the first place is only a filler.
  const families = ['', 'SRP', '3BP', '4BP', '5BP+', 'LIMPED', 'WALK', 'AIPF'];
  expect(alike(context.potFamilySlices)).toEqual(
    alike(
      pots.map(({ key: [spotTypeId, family], group }) => ({
        spotTypeId,
        ...sliced(group),
        potFamilyLabel: families[family],
      })),
    ),
  );
  // These parts are not counted for the hero and stay as they are in the empty context.
  expect([context.sizeSlices, context.stackSlices, context.showdownProfile]).toEqual([[], [], []]);
});

test('an opponent', async () => {
  // Whoever has most often faced a bet of known size after the flop is chosen, so that there are
  // enough slices by size to compare.
  const opponents = decisions.filter(row => !row.actor_is_hero && row.facing_size_bucket_id && row.street_id > 1);
  const met = groupsOf(opponents, 1, row => [row.actor_name]).sort((a, b) => b.group.length - a.group.length);
  const name = met[0]!.key[0] as string;
  const rows = decisions.filter(({ actor_name }) => actor_name === name);
  const context = await vov.getVillainPatternsContext(name);
  expectSpots(context.spots, rows);
  expectLines(context.lineData, rows, [5, 3]);
  expect(await vov.getVillainSpotBreakdown(name)).toEqual(context.spots);

  const sizes = groupsOf(inSpots(rows, [22, 23, 26, 30, 52, 53, 60, 68, 82, 94]), 3, row => [
    row.spot_type_id,
    row.facing_size_bucket_id,
  ]);
  expect(sizes.length).toBeGreaterThan(2);
  const sizeLabels = ['', 'Small', 'Medium', 'Large', 'Overbet', 'Big Overbet', 'All-In'];
  expect(alike(context.sizeSlices)).toEqual(
    alike(
      sizes.map(({ key: [spotTypeId, size], group }) => ({
        spotTypeId,
        ...sliced(group),
        sizeLabel: sizeLabels[size],
      })),
    ),
  );

  const shown = rows.filter(row => row.went_to_showdown && row.hand_class_id);
  const hands = new Set(shown.map(({ hand_id }) => hand_id));
  // The hands of a category are counted once however many decisions they hold, and a hand belongs
  // to one category, so the sum is the number of different hands.
  expect(context.showdownProfile.reduce((sum, { showdowns }) => sum + showdowns, 0)).toBe(hands.size);
  const lines = groupsOf(shown, 2, row => [row.line_prefix, row.hand_class_id]);
  // `sort` compares numbers as text here, which is enough because both sides are sorted in the
  // same way.
  expect(context.showdownByLine.aggregated.map(({ showdowns }) => showdowns).sort()).toEqual(
    lines.map(({ group }) => group.length).sort(),
  );
  const { examples } = context.showdownByLine;
  expect(examples.length).toBe(Math.min(50, shown.filter(({ line_prefix }) => line_prefix).length));
  const readRecord = database.getDb().prepare('SELECT raw_data FROM hands WHERE id = ?').pluck();
  // The cards are checked against the stored record of the hand, not against another count.
  for (const { handId, villainCards, boardCards } of examples) {
    const { board, players }: HandRecord = JSON.parse(readRecord.get(handId) as string);
    const cards = players.find(player => player.name === name)!.cards!;
    expect([villainCards, boardCards]).toEqual([
      [cards.card1, cards.card2],
      Object.values(board).slice(0, 5).filter(Boolean),
    ]);
  }

  expect(
    context.streetAggression.map(street => [street.totalActions, street.betsAndRaises, street.aggressionFactor]),
  ).toEqual(
    [1, 2, 3, 4].map(street => {
      const group = rows.filter(({ street_id }) => street_id === street);
      const [bets, calls] = [count(group, 4, 5, 6), count(group, 3)];
      // Without a call there is nothing to divide by, and null is expected instead of Infinity.
      return [group.length, bets, calls ? bets / calls : null];
    }),
  );
  expect(alike(context.positionProfile.map(({ posLabel, ...position }) => position))).toEqual(
    alike(
      groupsOf(rows, 10, row => [row.actor_pos_id]).map(({ key: [posId], group }) => {
        const preflop = group.filter(({ street_id }) => street_id === 1);
        const threeBets = inSpots(group, [2, 7, 9]);
        // A position without a preflop decision or a chance to 3-bet is expected to show 0, not a
        // missing value.
        return {
          posId,
          totalSpots: group.length,
          hands: new Set(group.map(({ hand_id }) => hand_id)).size,
          vpipPct: pct(group, 3, 4, 5, 6),
          pfrPct: preflop.length && pct(preflop, 4, 5, 6),
          threeBetPct: threeBets.length && pct(threeBets, 5, 6),
          avgResultBb: sliced(group).avgResultBbX100 / 100,
        };
      }),
    ),
  );

  // A summary is kept under a key of its own, so the full context asked for before must not leak
  // into it.
  const summary = await vov.getVillainPatternsContext(name, 'summary');
  expect(summary.spots).toEqual(context.spots);
  expect([summary.boardSlices, summary.lineData.lines]).toEqual([[], []]);
});
