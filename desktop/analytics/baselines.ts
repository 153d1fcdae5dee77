/*
 * Turns tallies of stored decisions into shares and average results, as one row for each postflop
 * spot or as a breakdown of a single spot. The queries deliver groups, and `slicesBy` merges those
 * with the same id, drops the thin ones and works out the figures. The factory prepares its
 * queries once for a connection, and the readers it returns share them and keep no results between
 * calls.
 */
import type { SpotBaseline } from '../../bridge/requests';
import { BOARD_GROUPS } from '../../classification/boardClass';
import { VOV_ACTION } from '../../classification/dimensions';
import { isPostflopSpot } from '../../classification/spotIds';
import { shortBoardLabel } from '../../insights/boardWords';
import type { Connection } from '../database/connection';
import { type Group, inOrderOf } from './decisions';
import { prepareDictionaries } from './queries/dictionaries';
import { type Players, prepareGroups } from './queries/groups';
import { preparePlayers } from './queries/players';
import type { Read } from './reads';
import { AGGRESSIVE, avgResultBb, pctOf, sumOfTallies, type Tally } from './tally';

/** How many decisions a figure needs before it says something about a group of players. */
const LEAST = { spot: 50, winningSpot: 30, profile: 20, slice: 20, position: 10 };

/** How everybody plays each spot, to be set beside the hero. */
export function createBaselines(db: Connection) {
  const { groupStored } = prepareGroups(db);
  const { readDictionaries } = prepareDictionaries(db);
  const { getWinningPlayerNames } = preparePlayers(db);

  function countAfterFlop(players: Players) {
    const spotType = [...readDictionaries().spotTypes.keys()].filter(isPostflopSpot);
    return groupStored(['spotType'], { spotType }, players);
  }
  // Groups of the same spot are summed before `least` is applied, so the caller may pass several
  // groups for one spot.
  const baselinesOf = (groups: Group<'spotType'>[], least: number): SpotBaseline[] =>
    slicesBy(groups, ({ spotType }) => spotType, least).map(({ key, ...shares }) => ({ spotTypeId: key, ...shares }));

  const getPopulationBaselines: Read<'getPopulationBaselines'> = () => baselinesOf(countAfterFlop({}), LEAST.spot);
  // Each name brings its own groups. Two players with 20 and 15 decisions in a spot give 35
  // together, which passes the 30 that neither reaches alone.
  const getWinningPlayerBaselines: Read<'getWinningPlayerBaselines'> = () =>
    baselinesOf(
      getWinningPlayerNames().flatMap(name => countAfterFlop({ name })),
      LEAST.winningSpot,
    );

  const getPopulationSpotProfile: Read<'getPopulationSpotProfile'> = spotType => {
    // One grouping by all three serves the total and every breakdown below, so they rest on the
    // same decisions.
    const groups = groupStored(['position', 'boardClass', 'facingSize'], { spotType });
    const all = sumOfTallies(groups);
    if (all.opps < LEAST.profile) return null;
    const { actions, positions, sizes, boardFamilies } = readDictionaries();
    // The place in `taken` is the action's id. An empty list makes `flatMap` drop actions that
    // nobody took.
    const taken = all.taken.flatMap((count, action) =>
      count > 0 ? { actionLabel: actions.get(action)!, count, pct: pctOf(all, [action]) } : [],
    );
    // Several board classes can fall into one family: 12 and 9 decisions make 21 and pass the 20.
    // The board itself is kept until the sorting below, which needs its fields rather than its
    // label.
    const byBoard = slicesBy(groups, ({ boardClass }) => BOARD_GROUPS.boardFamily(boardClass), LEAST.slice).map(
      ({ key, ...shares }) => ({ board: boardFamilies.get(key)!, shares }),
    );
    // Actions run from the most frequent down, while sizes and positions keep the ascending ids of
    // `slicesBy`.
    return {
      spotTypeId: spotType,
      totalOpps: all.opps,
      avgActivePct: pctOf(all, AGGRESSIVE),
      avgResultBb: avgResultBb(all),
      actions: inOrderOf(taken, ({ count }) => [-count]),
      byBoardArchetype: inOrderOf(byBoard, ({ board }) => [board.high_card_tier, board.texture, board.paired]).map(
        ({ board, shares }) => ({ label: shortBoardLabel(board), ...shares }),
      ),
      byFacingSize: slicesBy(groups, ({ facingSize }) => facingSize, LEAST.slice).map(({ key, ...shares }) => ({
        sizeLabel: sizes.get(key)!.label,
        ...shares,
      })),
      byPosition: slicesBy(groups, ({ position }) => position, LEAST.position).map(({ key, ...shares }) => ({
        posLabel: positions.get(key)!,
        ...shares,
      })),
    };
  };

  return { getPopulationSpotProfile, getPopulationBaselines, getWinningPlayerBaselines };
}

/** By the ids of one thing, in their order. Decisions without it are left out. */
function slicesBy<Tallied extends Tally>(groups: Tallied[], keyOf: (group: Tallied) => number, least: number) {
  // Without the comparison, `sort` would order the ids as text, with 10 before 2.
  const keys = [...new Set(groups.map(keyOf))].filter(key => key !== 0).sort((a, b) => a - b);
  return keys
    .map(key => ({ key, slice: sumOfTallies(groups.filter(group => keyOf(group) === key)) }))
    .filter(({ slice }) => slice.opps >= least)
    .map(({ key, slice }) => ({
      key,
      opps: slice.opps,
      avgResultBb: avgResultBb(slice),
      foldPct: pctOf(slice, [VOV_ACTION.FOLD]),
      activePct: pctOf(slice, AGGRESSIVE),
    }));
}
