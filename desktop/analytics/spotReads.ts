/*
 * Answers questions about single spots for the hero, for others or for winning players. Most reads
 * turn the request into a condition and a choice of players, have the stored decisions grouped
 * into tallies, and then put dictionary words and averages to the groups. Percentages are worked
 * out last, from the cells or groups that are left after filtering. The hero's summary differs: it
 * awaits his decisions and groups those, which is why it alone is asynchronous.
 */
import type { SpotFilter, SpotFrequency } from '../../bridge/requests';
import { VOV_ACTION } from '../../classification/dimensions';
import type { Connection } from '../database/connection';
import { type Group, groupDecisions } from './decisions';
import type { HeroDecisions } from './heroDecisions';
import { type Dictionaries, prepareDictionaries } from './queries/dictionaries';
import { prepareGroups, type StoredDimension } from './queries/groups';
import type { AsyncRead, Read } from './reads';
import { playersOf } from './spotScope';
import { ACTIVE, AGGRESSIVE, avgResultBb, countOf, pctOf, sumOfTallies, type Tally } from './tally';

/** What a matrix can have in its rows and columns. */
const MATRIX_DIMENSIONS = new Map<string, { dimension: StoredDimension; words: keyof Dictionaries; keepsNone?: true }>([
  ['actor_pos', { dimension: 'position', words: 'positions' }],
  ['hero_pos', { dimension: 'position', words: 'positions' }],
  ['vs_pos', { dimension: 'vsPosition', words: 'positions', keepsNone: true }],
  ['stack_bucket', { dimension: 'stack', words: 'stacks' }],
  ['board_class', { dimension: 'boardClass', words: 'boardClasses', keepsNone: true }],
  ['taken_action', { dimension: 'action', words: 'actions' }],
  ['street', { dimension: 'street', words: 'streets' }],
  ['pot_family', { dimension: 'potFamily', words: 'potFamilies' }],
  ['size_bucket', { dimension: 'takenSize', words: 'sizes', keepsNone: true }],
]);
const NONE = 'N/A';
/**
 * The matrix and the hand classes accept both words for the winners. The other reads here leave
 * the default in place, which knows just the first.
 */
const WINNERS = ['winning_players', 'winning'];
const SAMPLE_HANDS = 10;

/** What was done in one spot, by the hero or by others, from every side. */
export function createSpotReads(db: Connection, { getHeroDecisions }: HeroDecisions) {
  const { groupStored, findLargestResults } = prepareGroups(db);
  const { readDictionaries } = prepareDictionaries(db);

  // With no dimension to group by, the decisions are counted together, and the split by action
  // comes from the counts inside the tally.
  const getSpotFrequencies: Read<'getSpotFrequencies'> = spot =>
    frequenciesOf(groupStored([], whereOf(spot), playersOf(spot)), readDictionaries());

  // The columns are the actor's positions and the rows those he plays against. A cell whose actor
  // position is unknown is dropped, which the later lookup relies on, while an unknown opposing
  // position is kept as N/A. As the totals come after the filter, dropped cells don't weigh in the
  // percentages.
  const getPositionMatrix: Read<'getPositionMatrix'> = ({ spotTypeId, takenActionId, actorIsHero }) => {
    const where = { spotType: spotTypeId, action: takenActionId };
    const cells = groupStored(['vsPosition', 'position'], where, playersOf({ actorIsHero }));
    const { positions } = readDictionaries();
    return withTotals(
      cells
        .filter(({ position }) => positions.has(position))
        .sort((a, b) => a.position - b.position || a.vsPosition - b.vsPosition)
        .map(cell => ({
          rowKey: positions.get(cell.vsPosition) ?? NONE,
          colKey: positions.get(cell.position)!,
          rowKeyId: cell.vsPosition,
          colKeyId: cell.position,
          ...figuresOf(cell),
        })),
    );
  };

  const getMatrixData: Read<'getMatrixData'> = ({ spotTypeId, rowDimension, colDimension, cohort, filters }) => {
    const [row, column] = [MATRIX_DIMENSIONS.get(rowDimension), MATRIX_DIMENSIONS.get(colDimension)];
    // An unknown dimension name gives a warning and an empty matrix, not an error, so the caller
    // can't tell it from a matrix without data except by the log.
    if (!row || !column) {
      console.warn(`[VovRepository] Unknown dimension key: row=${rowDimension}, col=${colDimension}`);
      return [];
    }
    const dictionaries = readDictionaries();
    // Finds the label and id of a cell along one side. A null result means that the cell has to
    // go: its id has no word and the dimension doesn't keep such cells. Where they are kept, the
    // label becomes N/A, and an id of 0 is given out as null.
    const keyOf = (cell: Tally, { dimension, words, keepsNone }: typeof row) => {
      // The cast holds because the cells are grouped by both requested dimensions, so the field is
      // there even though the tally type doesn't show it.
      const id = (cell as Group<StoredDimension>)[dimension];
      const word = dictionaries[words].get(id);
      // Some dictionaries hold plain words and others hold records with a label.
      const label = typeof word === 'object' ? word.label : word;
      return label === undefined && !keepsNone ? null : { id: id || null, label: label ?? NONE };
    };
    // Two names can mean the same dimension, as actor_pos and hero_pos both mean position. The set
    // then groups by it once, and each cell has the same key for its row and column.
    const by = [...new Set([row.dimension, column.dimension])];
    const players = playersOf({ cohort, actorIsHero: filters?.actorIsHero }, WINNERS);
    // The spot is set after the filters are spread, so it wins over a spot type that they might
    // carry.
    const cells = groupStored(by, whereOf({ ...filters, spotTypeId }), players).flatMap(cell => {
      const [rowKey, colKey] = [keyOf(cell, row), keyOf(cell, column)];
      if (!rowKey || !colKey) return [];
      return {
        rowKey: rowKey.label,
        colKey: colKey.label,
        rowKeyId: rowKey.id,
        colKeyId: colKey.id,
        ...figuresOf(cell),
      };
    });
    // Turns the null ids back into 0, which places the N/A rows and columns before those with
    // positive ids.
    const placeOf = (id: number | null) => id ?? 0;
    return withTotals(
      cells.sort((a, b) => placeOf(a.rowKeyId) - placeOf(b.rowKeyId) || placeOf(a.colKeyId) - placeOf(b.colKeyId)),
    );
  };

  // Gathers the details of one spot. A single grouping by taken size feeds the action breakdown,
  // the sizes and the averages, so these agree with each other; the sample hands come from a
  // second read with the same condition and players.
  const getDrillDownData: Read<'getDrillDownData'> = spot => {
    // A position of 0 is turned into null before it reaches the condition.
    const where = whereOf({ ...spot, actorPosId: spot.actorPosId || null });
    const players = playersOf(spot);
    const dictionaries = readDictionaries();
    const { actions, sizes } = dictionaries;
    const groups = groupStored(['takenSize'], where, players);
    const all = sumOfTallies(groups);
    // The divisor for the shares of the sizes: 3 bets of one size among 12 give 25 %. Sizes
    // without a bet are filtered out before the division, so with no bets at all the list is empty
    // and nothing is divided by zero.
    const bets = countOf(all, AGGRESSIVE);
    return {
      actionBreakdown: frequenciesOf(groups, dictionaries),
      sizingDistribution: groups
        .map(group => ({ takenSize: group.takenSize, count: countOf(group, AGGRESSIVE) }))
        .filter(({ count }) => count > 0)
        .sort((a, b) => a.takenSize - b.takenSize)
        .map(({ takenSize, count }) => ({
          sizeBucketLabel: sizes.get(takenSize)?.label ?? 'Unknown',
          count,
          pct: (count / bets) * 100,
        })),
      resultSummary: {
        avgResult: avgResultBb(all),
        avgResultWhenBet: avgResultBb(all, AGGRESSIVE),
        avgResultWhenCheck: avgResultBb(all, [VOV_ACTION.CHECK]),
      },
      sampleHands: findLargestResults(where, players, SAMPLE_HANDS).map(
        ({ handId, sessionId, heroCards, action, sizePctX100, resultBbX100 }) => ({
          handId,
          heroCards,
          action: actions.get(action) ?? '',
          sizePct: sizePctX100 === null ? null : sizePctX100 / 100,
          resultBb: resultBbX100 / 100,
          sessionId,
        }),
      ),
    };
  };

  const getHandClassDistribution: Read<'getHandClassDistribution'> = spot => {
    const where = whereOf({ ...spot, actorPosId: spot.actorPosId || null });
    const groups = groupStored(['handClass'], where, playersOf({ cohort: spot.cohort }, WINNERS));
    const { handClasses } = readDictionaries();
    // Decisions without a known hand class can't be listed, but they still count in the wider
    // total below.
    const known = groups.filter(({ handClass }) => handClasses.has(handClass)).sort((a, b) => b.opps - a.opps);
    // Both totals are repeated on each row, so a reader can see how much of the spot the known
    // cards cover: 40 known among 200 decisions means a fifth.
    const knownCardTotal = sumOfTallies(known).opps;
    const totalOpportunities = sumOfTallies(groups).opps;
    return known.map(group => {
      const { id, label, category } = handClasses.get(group.handClass)!;
      return {
        handLabel: label,
        handClassId: id,
        category,
        total: group.opps,
        actionCount: countOf(group, ACTIVE),
        frequency: pctOf(group, ACTIVE),
        avgResultBb: avgResultBb(group),
        knownCardTotal,
        totalOpportunities,
      };
    });
  };

  const getAvailableSpots: Read<'getAvailableSpots'> = actorIsHero => {
    const groups = groupStored(['spotType'], {}, playersOf({ actorIsHero }));
    const counts = new Map(groups.map(({ spotType, opps }) => [spotType, opps]));
    // Goes through the dictionary and not through the groups, so the spots come in dictionary
    // order, and those without a decision are left out.
    return [...readDictionaries().spotTypes.values()].flatMap(spot => {
      const count = counts.get(spot.id);
      return count ? { ...spot, count } : [];
    });
  };

  // The result is an object keyed by spot label, so labels must be unique: with two equal ones the
  // later spot would replace the earlier. Groups whose spot has no label are skipped.
  const getHeroStatsSummary: AsyncRead<'getHeroStatsSummary'> = async () => {
    const groups = groupDecisions(await getHeroDecisions(), { by: ['spotType'] });
    const { spotTypes } = readDictionaries();
    const entries = groups
      .sort((a, b) => a.spotType - b.spotType)
      .flatMap(group => {
        const label = spotTypes.get(group.spotType)?.label;
        const stats = { opps: group.opps, frequency: pctOf(group, ACTIVE), avgResult: avgResultBb(group) };
        return label ? [[label, stats] as const] : [];
      });
    return Object.fromEntries(entries);
  };

  return {
    getSpotFrequencies,
    getPositionMatrix,
    getMatrixData,
    getDrillDownData,
    getHandClassDistribution,
    getAvailableSpots,
    getHeroStatsSummary,
  };
}

/**
 * Translates the field names of a request into those of the stored dimensions. A field that the
 * request lacks stays undefined here.
 */
const whereOf = ({
  spotTypeId,
  actorPosId,
  vsPosId,
  stackBucketId,
  boardClassId,
}: SpotFilter & { spotTypeId: number }) => ({
  spotType: spotTypeId,
  position: actorPosId,
  vsPosition: vsPosId,
  stack: stackBucketId,
  boardClass: boardClassId,
});

const figuresOf = (cell: Tally) => ({ count: cell.opps, avgResultBb: avgResultBb(cell) });

/** Each action by itself, the most frequent first. */
function frequenciesOf(groups: Tally[], { actions }: Dictionaries): SpotFrequency[] {
  // The groups are summed first, so the result is the same however finely they were split. The
  // taken counts are indexed by action id, which is why the index serves as the action: counts of
  // 0, 6 and 2 give rows for actions 1 and 2, and the empty one is filtered out.
  const all = sumOfTallies(groups);
  return all.taken
    .map((count, action) => ({
      action_label: actions.get(action) ?? '',
      count,
      pct: pctOf(all, [action]),
      avg_result_bb: avgResultBb(all, [action]),
    }))
    .filter(({ count }) => count > 0)
    .sort((a, b) => b.count - a.count);
}

/** Sets each cell beside its column. */
function withTotals<Cell extends { colKey: string; count: number }>(cells: Cell[]) {
  // The totals need a pass of their own, because a cell's share depends on cells that come after
  // it. Columns are matched by label and not by id. Counts of 30 and 10 in one column give both
  // cells a total of 40, and shares of 75 % and 25 %.
  const totals = new Map<string, number>();
  for (const { colKey, count } of cells) totals.set(colKey, (totals.get(colKey) ?? 0) + count);
  return cells.map(cell => {
    const total = totals.get(cell.colKey)!;
    return { ...cell, total, pct: (cell.count / total) * 100 };
  });
}
