/*
 * Answers two questions about a spot: a full report and a shorter breakdown. Each takes one
 * grouped read, whose cells are tallies for the combinations of position, stack, board and so on.
 * The tables regroup these same cells in memory through mergeBy, which adds up tallies and drops
 * groups with too few decisions. Dictionaries then turn the ids into words. A report also carries
 * that of its counterpart, the spot that answers it or the one it answers.
 */
import type { SpotInsights, SpotType, TendencyReport } from '../../bridge/requests';
import { BOARD_GROUPS } from '../../classification/boardClass';
import { VOV_ACTION } from '../../classification/dimensions';
import { OPPORTUNITY_TO_FACING_SPOT } from '../../classification/spotIds';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { boardArchetype } from '../../insights/boardWords';
import { sizeBucketMidpoint } from '../../insights/spots/foldRates';
import type { Connection } from '../database/connection';
import type { Group } from './decisions';
import { type Dictionaries, prepareDictionaries } from './queries/dictionaries';
import { prepareGroups } from './queries/groups';
import type { Read } from './reads';
import { kindOf, playersOf } from './spotScope';
import {
  ACTIVE,
  AGGRESSIVE,
  actionShares,
  avgPotBb,
  avgResultBb,
  countOf,
  pctOf,
  sumOfTallies,
  type Tally,
} from './tally';

/** How many decisions a figure needs before it says something. */
const LEAST = { size: 20, sizeAndPosition: 10, board: 15, boardAndPosition: 8, position: 20, stack: 20 };
/**
 * A position with 19 decisions is left out, and so is an action taken 9 times.
 */
const LEAST_OF_INSIGHT = { group: 20, action: 10 };
const BUSIEST_POSITIONS = 3;

/**
 * The read splits the decisions by each of these. A table by something else needs its side added
 * here; the sums of the other tables stay the same, as finer cells add up to the same tallies.
 */
const SIDES = ['position', 'vsPosition', 'stack', 'boardClass', 'facingSize', 'takenSize'] as const;
type Cell = Group<(typeof SIDES)[number]>;

/**
 * The same pairs the other way round. If two spots shared a facing spot, the later pair would win.
 */
const FACING_TO_OPPORTUNITY_SPOT = new Map([...OPPORTUNITY_TO_FACING_SPOT].map(([spot, facing]) => [facing, spot]));

/** How a group of players acts in a spot, and what depends on what. */
export function createTendencies(db: Connection) {
  const { groupStored } = prepareGroups(db);
  const { readDictionaries } = prepareDictionaries(db);

  /** The spot and its counterpart come from one read: each costs a pass through all decisions. */
  const getTendencyReport: Read<'getTendencyReport'> = question => {
    const { spotTypeId, stackBucketId, boardClassId } = question;
    const dictionaries = readDictionaries();
    const spot = dictionaries.spotTypes.get(spotTypeId);
    if (!spot) return null;
    // A spot without a counterpart looks up 0, which gives undefined as long as no spot type has
    // that id.
    const facing = dictionaries.spotTypes.get(OPPORTUNITY_TO_FACING_SPOT.get(spotTypeId) ?? 0);
    const opportunity = dictionaries.spotTypes.get(FACING_TO_OPPORTUNITY_SPOT.get(spotTypeId) ?? 0);

    // Missing counterparts drop out, so the read asks for one spot or more and the cells are told
    // apart by spotType afterwards.
    const spots = [spot, facing, opportunity].flatMap(other => other?.id ?? []);
    const where = { spotType: spots, stack: stackBucketId, boardClass: boardClassId };
    const cells = groupStored(['spotType', ...SIDES], where, playersOf(question));
    // Goes to tendencyReport and not back to getTendencyReport, so a counterpart never carries a
    // counterpart of its own.
    const reportOf = (wanted: SpotType | undefined) =>
      wanted
        ? tendencyReport(
            wanted,
            cells.filter(({ spotType }) => spotType === wanted.id),
            dictionaries,
          )
        : null;

    const report = reportOf(spot);
    const [responseReport, initiatorReport] = [reportOf(facing), reportOf(opportunity)];
    // Null when the spot itself has no decisions, even if its counterpart has some. A missing
    // counterpart leaves its key out instead of setting it to null.
    return (
      report && { ...report, ...(responseReport && { responseReport }), ...(initiatorReport && { initiatorReport }) }
    );
  };

  const getSpotInsights: Read<'getSpotInsights'> = ({ spotTypeId, cohort }) => {
    const cells = groupStored(['position', 'stack', 'boardClass'], { spotType: spotTypeId }, playersOf({ cohort }));
    const { spotTypes, positions, stacks, actions, boardTiers } = readDictionaries();
    // An id without a label loses its row, however many decisions it has.
    const rowsBy = (keyOf: (cell: (typeof cells)[number]) => number, labels: Map<number, string>) =>
      mergeBy(cells, keyOf, LEAST_OF_INSIGHT.group).flatMap(({ key, tally }) => {
        const label = labels.get(key);
        return label === undefined ? [] : insightRow(label, key, tally);
      });
    // A tier row gets the lowest board class among its cells as id: with classes 20 and 25 that is
    // 20. It is asked only for tiers that have cells, since the minimum of nothing would be
    // Infinity.
    const lowestBoardOf = (tier: number) =>
      Math.min(...cells.filter(cell => tierOf(cell) === tier).map(({ boardClass }) => boardClass));
    // Summed from all cells, so the actions also count decisions whose position or stack is too
    // rare for a row.
    const all = sumOfTallies(cells);
    return {
      positionBreakdown: rowsBy(({ position }) => position, positions),
      stackBreakdown: rowsBy(({ stack }) => stack, stacks),
      boardTierBreakdown:
        spotTypes.get(spotTypeId)?.street === 'PREFLOP'
          ? null
          : rowsBy(tierOf, boardTiers).map(row => ({ ...row, id: lowestBoardOf(row.id) })),
      actionBreakdown: all.taken.flatMap((count, action) =>
        count >= LEAST_OF_INSIGHT.action
          ? {
              label: actions.get(action) ?? '',
              id: action,
              opps: count,
              activePct: 100,
              avgResult: avgResultBb(all, [action]),
            }
          : [],
      ),
    };
  };

  return { getTendencyReport, getSpotInsights };
}

/**
 * Calls are active too: 30 calls and 20 raises among 200 decisions give 25 percent.
 */
const insightRow = (label: string, id: number, tally: Tally): SpotInsights['positionBreakdown'][number] => ({
  label,
  id,
  opps: tally.opps,
  activePct: pctOf(tally, ACTIVE),
  avgResult: avgResultBb(tally),
});

/**
 * Serves both as the key of the tier rows and to find their cells again for the lowest class, so
 * the two agree.
 */
const tierOf = ({ boardClass }: { boardClass: number }) => BOARD_GROUPS.boardTier(boardClass);
const familyOf = ({ boardClass }: { boardClass: number }) => BOARD_GROUPS.boardFamily(boardClass);

/** One tally for each key, in the order of the keys. Key 0 stands for none and is left out. */
function mergeBy<Part extends Tally>(cells: Part[], keyOf: (cell: Part) => number, least: number) {
  // The limit applies to the sum and not to single cells: cells of 7, 8 and 6 decisions make 21
  // and pass a limit of 20. With a limit of at least 1, no tally that comes out has zero
  // decisions.
  return [...groupBy(cells, keyOf)]
    .filter(([key]) => key !== 0)
    .map(([key, parts]) => ({ key, tally: sumOfTallies(parts) }))
    .filter(({ tally }) => tally.opps >= least)
    .sort((a, b) => a.key - b.key);
}

const largestFirst = (a: { opps: number }, b: { opps: number }) => b.opps - a.opps;

/**
 * Ranks only the cells it is given, so callers filter first. The sort is stable, so of equally
 * busy positions the lower id comes first.
 */
const busiestPositions = (cells: Cell[]) =>
  mergeBy(cells, ({ position }) => position, 1)
    .sort((a, b) => largestFirst(a.tally, b.tally))
    .slice(0, BUSIEST_POSITIONS)
    .map(({ key }) => key);

function tendencyReport(spot: SpotType, cells: Cell[], dictionaries: Dictionaries): TendencyReport | null {
  const all = sumOfTallies(cells);
  // From here on there is at least one decision. A table that is null does not suit this kind of
  // spot, or had no position to rank; an empty one had no group large enough.
  if (all.opps === 0) return null;
  const kind = kindOf(spot);
  const { foldPct, callPct, raisePct, betPct, checkPct } = actionShares(all);
  return {
    spotTypeId: spot.id,
    spotLabel: spot.label,
    displayName: spot.display_name,
    street: spot.street,
    totalOpps: all.opps,
    ...kind,
    responseProfile: {
      foldPct,
      callPct,
      raisePct,
      betPct,
      checkPct,
      avgPotBb: avgPotBb(all),
      avgFacingSizePctMidpoint: avgFacingSize(cells),
    },
    foldByFacingSizing: kind.isFacingSpot ? byFacingSize(cells, dictionaries) : null,
    foldBySizingByPosition: kind.isFacingSpot ? byFacingSizeAndPosition(cells, dictionaries) : null,
    sizingEfficiency: bySizeOfBet(cells, dictionaries),
    boardSensitivity: kind.isPostflop ? byBoard(cells, dictionaries) : null,
    boardByPosition: kind.isPostflop ? byBoardAndPosition(cells, dictionaries) : null,
    positionMatchups: byPosition(cells, dictionaries),
    stackSensitivity: byStack(cells, dictionaries),
  };
}

/** All-ins have no size. */
function avgFacingSize(cells: Cell[]): number | null {
  // A mean weighted by decisions: 30 at 50 percent and 10 at 83.5 give 2335 / 40 = 58.375. Cells
  // without a midpoint count on neither side.
  let [decisions, sizes] = [0, 0];
  for (const { facingSize, opps } of cells) {
    const size = sizeBucketMidpoint(facingSize);
    if (size === null) continue;
    decisions += opps;
    sizes += opps * size;
  }
  return decisions === 0 ? null : sizes / decisions;
}

/**
 * All-ins keep their row here, with 0 in place of the midpoint.
 */
const byFacingSize = (cells: Cell[], { sizes }: Dictionaries) =>
  mergeBy(cells, ({ facingSize }) => facingSize, LEAST.size).map(({ key, tally }) => {
    const { foldPct, callPct, raisePct } = actionShares(tally);
    return {
      sizeBucketId: key,
      sizeBucketLabel: sizes.get(key)?.label ?? '',
      sizeBucketMidpointPct: sizeBucketMidpoint(key) ?? 0,
      opps: tally.opps,
      foldPct,
      callPct,
      raisePct,
      avgResultBb: avgResultBb(tally),
    };
  });

function byFacingSizeAndPosition(cells: Cell[], { positions }: Dictionaries) {
  // Needed because mergeBy drops only key 0: size 0 with position 9 would make key 9 and stay in.
  const faced = cells.filter(({ facingSize }) => facingSize > 0);
  const busiest = busiestPositions(faced);
  if (busiest.length === 0) return null;
  const wanted = faced.filter(({ position }) => busiest.includes(position));
  // Size and position share one number: size 3 and position 9 make 309, taken apart again below.
  // This holds while position ids stay under 100, and it orders the rows by size, then position.
  return mergeBy(wanted, ({ facingSize, position }) => facingSize * 100 + position, LEAST.sizeAndPosition).map(
    ({ key, tally }) => ({
      sizeBucketId: Math.floor(key / 100),
      actorPosLabel: positions.get(key % 100) ?? '',
      opps: tally.opps,
      foldPct: pctOf(tally, [VOV_ACTION.FOLD]),
    }),
  );
}

function bySizeOfBet(cells: Cell[], { sizes }: Dictionaries) {
  const bets = mergeBy(cells, ({ takenSize }) => takenSize, 1);
  // Decisions without a bet size are gone by now, so 30 bets of one size among 120 sized ones are
  // 25 percent.
  const total = sumOf(bets, ({ tally }) => countOf(tally, AGGRESSIVE));
  return bets.map(({ key, tally }) => ({
    sizeBucketId: key,
    sizeBucketLabel: sizes.get(key)?.label ?? '',
    opps: tally.opps,
    pctOfBets: (tally.opps / total) * 100,
    avgResultBb: avgResultBb(tally),
    avgSizePctPot: tally.takenSizesPctX100 / tally.opps / 100,
  }));
}

const byBoard = (cells: Cell[], { boardFamilies }: Dictionaries) =>
  mergeBy(cells, familyOf, LEAST.board)
    .map(({ key, tally }) => {
      // Every family found in the cells has to be in the dictionary; a missing one would throw at
      // the next property.
      const board = boardFamilies.get(key)!;
      return {
        boardTier: board.high_card_tier,
        texture: board.texture,
        paired: board.paired,
        archetype: boardArchetype(board),
        ...sharesOf(tally),
      };
    })
    .sort(largestFirst);

function byBoardAndPosition(cells: Cell[], { boardFamilies, positions }: Dictionaries) {
  // Same reason as with the sizes: without a board the combined key would still not be 0.
  const withBoard = cells.filter(({ boardClass }) => boardClass > 0);
  const busiest = busiestPositions(withBoard);
  if (busiest.length === 0) return null;
  const wanted = withBoard.filter(({ position }) => busiest.includes(position));
  // Family 4 and position 2 make 402. The final sort replaces the order of the keys with the
  // number of decisions.
  return mergeBy(wanted, cell => familyOf(cell) * 100 + cell.position, LEAST.boardAndPosition)
    .map(({ key, tally }) => ({
      boardTier: boardArchetype(boardFamilies.get(Math.floor(key / 100))!),
      actorPosLabel: positions.get(key % 100) ?? '',
      opps: tally.opps,
      activePct: pctOf(tally, ACTIVE),
    }))
    .sort(largestFirst);
}

const byPosition = (cells: Cell[], { positions }: Dictionaries) =>
  mergeBy(cells, ({ position }) => position, LEAST.position)
    .map(({ key, tally }) => {
      // The opponent's usual place stands for all of them.
      const own = cells.filter(({ position }) => position === key);
      // Shifted by one so that decisions without an opponent's position, stored as 0, are not
      // dropped as key 0 and can be the usual case too. The shift is undone when the label is
      // looked up. There is always a first entry, as the position has cells.
      const [usual] = mergeBy(own, ({ vsPosition }) => vsPosition + 1, 1).sort((a, b) =>
        largestFirst(a.tally, b.tally),
      );
      return {
        actorPos: positions.get(key) ?? '',
        vsPos: positions.get(usual!.key - 1) ?? null,
        ...sharesOf(tally),
      };
    })
    .sort(largestFirst);

/**
 * Stays in the order of the stack ids, unlike the tables by board and position, which put the
 * largest group first.
 */
const byStack = (cells: Cell[], { stacks }: Dictionaries) =>
  mergeBy(cells, ({ stack }) => stack, LEAST.stack).map(({ key, tally }) => ({
    stackBucketLabel: stacks.get(key) ?? '',
    stackBucketId: key,
    ...sharesOf(tally),
  }));

/**
 * Shared by the tables for boards, positions and stacks, so a new figure here appears in all
 * three.
 */
const sharesOf = (tally: Tally) => ({
  opps: tally.opps,
  activePct: pctOf(tally, ACTIVE),
  foldPct: pctOf(tally, [VOV_ACTION.FOLD]),
  avgResultBb: avgResultBb(tally),
});
