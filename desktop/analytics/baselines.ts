import type { ExampleHand } from '../../bridge/requests';
import { VOV_ACTION } from '../../classification/dimensions';
import { shortBoardLabel } from '../../insights/boardWords';
import type { Connection } from '../database/connection';
import { inOrderOf } from './decisions';
import { prepareBaselines, type SpotCell, type SpotCounts } from './queries/baselines';
import { prepareDictionaries } from './queries/dictionaries';
import type { Read } from './reads';

/** How many decisions a figure needs before it says something about a group of players. */
const LEAST = { spot: 50, winningSpot: 30, profile: 20, slice: 20, position: 10 };

/** How everybody plays each spot, to be set beside the hero. */
export function createBaselines(db: Connection) {
  const queries = prepareBaselines(db);
  const { readDictionaries } = prepareDictionaries(db);

  const getPopulationBaselines: Read<'getPopulationBaselines'> = () =>
    queries.countSpotsAfterFlop(LEAST.spot).map(({ spotTypeId, ...counts }) => ({ spotTypeId, ...sharesOf(counts) }));
  const getWinningPlayerBaselines: Read<'getWinningPlayerBaselines'> = () =>
    queries
      .countSpotsOfWinners(LEAST.winningSpot)
      .map(({ spotTypeId, ...counts }) => ({ spotTypeId, ...sharesOf(counts) }));

  const getPopulationSpotProfile: Read<'getPopulationSpotProfile'> = spotTypeId => {
    const cells = queries.countSpotCells(spotTypeId);
    const { opps: totalOpps, activePct, avgResultBb } = sharesOf(sumOf(cells));
    if (totalOpps < LEAST.profile) return null;
    const { actions, positions, sizes, boardFamilies } = readDictionaries();
    const boardOf = (boardFamily: number) => boardFamilies.get(boardFamily)!;
    const byBoard = slicesBy(cells, ({ boardClass }) => Math.ceil(boardClass / 3), LEAST.slice);
    return {
      ...{ spotTypeId, totalOpps, avgActivePct: activePct, avgResultBb },
      actions: inOrderOf(
        slicesBy(cells, ({ action }) => action, 1),
        ({ opps }) => [-opps],
      ).map(({ key, opps }) => ({
        ...{ actionLabel: actions.get(key)!, count: opps, pct: (opps / totalOpps) * 100 },
      })),
      byBoardArchetype: inOrderOf(byBoard, ({ key }) => {
        const { high_card_tier, texture, paired } = boardOf(key);
        return [high_card_tier, texture, paired];
      }).map(({ key, ...shares }) => ({ label: shortBoardLabel(boardOf(key)), ...shares })),
      byFacingSize: slicesBy(cells, ({ facingSize }) => facingSize, LEAST.slice).map(({ key, ...shares }) => ({
        ...{ sizeLabel: sizes.get(key)!.label, ...shares },
      })),
      byPosition: slicesBy(cells, ({ position }) => position, LEAST.position).map(({ key, ...shares }) => ({
        ...{ posLabel: positions.get(key)!, ...shares },
      })),
    };
  };

  const getExampleHandsForInsight: Read<'getExampleHandsForInsight'> = insight => {
    const boards = [...readDictionaries().boardClasses.values()].filter(
      ({ high_card_tier }) => high_card_tier === insight.boardTier,
    );
    if (insight.boardTier && boards.length === 0) return [];
    const filter = {
      isHero: (insight.actorIsHero ?? true) ? 1 : 0,
      spotTypeId: insight.spotTypeId,
      actionId: insight.takenActionId ?? null,
      firstBoard: boards[0]?.id ?? null,
      lastBoard: boards.at(-1)?.id ?? null,
    } as const;
    const limit = insight.limit ?? 3;

    // A hand may hold the decision twice, or be gone: then the next ones count.
    const examples = new Map<string, ExampleHand>();
    for (let offset = 0; examples.size < limit; offset += EXAMPLES_PER_STEP) {
      const factIds = queries.findLargestResults(filter, offset, EXAMPLES_PER_STEP);
      if (factIds.length === 0) break;
      for (const example of queries.readExampleHands(factIds)) {
        examples.set(`${example.handId} ${example.actionLabel}`, example);
      }
    }
    return [...examples.values()].slice(0, limit);
  };

  return { getPopulationSpotProfile, getPopulationBaselines, getWinningPlayerBaselines, getExampleHandsForInsight };
}

const EXAMPLES_PER_STEP = 100;

const sharesOf = ({ opps, folds, bets, resultBbX100 }: SpotCounts) => ({
  opps,
  foldPct: opps && (folds / opps) * 100,
  activePct: opps && (bets / opps) * 100,
  avgResultBb: opps && resultBbX100 / opps / 100,
});

const sumOf = (cells: SpotCell[]): SpotCounts => {
  const sum = { opps: 0, folds: 0, bets: 0, resultBbX100: 0 };
  for (const { action, opps, resultBbX100 } of cells) {
    sum.opps += opps;
    sum.resultBbX100 += resultBbX100;
    if (action === VOV_ACTION.FOLD) sum.folds += opps;
    if (action >= VOV_ACTION.BET) sum.bets += opps;
  }
  return sum;
};

/** By the ids of one thing, those without it left out. */
function slicesBy(cells: SpotCell[], keyOf: (cell: SpotCell) => number, least: number) {
  const keys = [...new Set(cells.map(keyOf))].filter(key => key !== 0).sort((a, b) => a - b);
  return keys
    .map(key => ({ key, ...sharesOf(sumOf(cells.filter(cell => keyOf(cell) === key))) }))
    .filter(({ opps }) => opps >= least);
}
