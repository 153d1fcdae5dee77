/*
 * Counts the given decisions by spot and by further dimensions, and gives the groups names, shares
 * and average results. The functions read the decision columns and the dictionaries and return new
 * objects. The detailed view builds on the plain summary and hangs finer slices on its spots.
 * Groups with too few decisions are left out at several places, with a threshold for each purpose.
 * Results are averages in big blinds, except where a field name ends in X100 and holds hundredths.
 */
import type { ActionConditionalStats, DashboardHeadlines, SpotActionSummary, SpotDetails } from '../../bridge/requests';
import { VOV_ACTION } from '../../classification/dimensions';
import { isPostflopSpot } from '../../classification/spotIds';
import { sumOf } from '../../figures/sums';
import { shortBoardLabel } from '../../insights/boardWords';
import {
  type Decisions,
  type Dimension,
  type Group,
  groupDecisions,
  inOrderOf,
  selectDecisions,
  type Where,
} from './decisions';
import type { Dictionaries } from './queries/dictionaries';
import { AGGRESSIVE, avgResultBb, avgResultBbX100, countOf, pctOf, type Tally } from './tally';

/** What the hero did in each spot, counted from whichever of his decisions are given: those of a session, or of a period. */

/** The spots by the names of their streets, on each street by their most frequent action. With a limit only so many actions count. */
export function summarizeSpots(
  decisions: Decisions,
  { spotTypes, actions }: Dictionaries,
  mostActions?: number | null,
): SpotActionSummary[] {
  // An unknown spot is dropped, while an unknown action is kept with an empty label so that its
  // count isn't lost.
  const taken = groupDecisions(decisions, { by: ['spotType', 'action'] }).flatMap(group => {
    const spot = spotTypes.get(group.spotType);
    return spot
      ? { spot, label: actions.get(group.action) ?? '', count: group.opps, resultBbX100: avgResultBbX100(group) }
      : [];
  });
  // The count is negated to put the largest first within a street. A limit that is null, missing
  // or 0 turns into undefined, and slice then keeps everything. The cut falls on the street order,
  // so it takes whole later streets away before it touches the first.
  const counted = inOrderOf(taken, ({ spot, count }) => [spot.street, -count]).slice(0, mostActions || undefined);
  // A set keeps the order of first appearance, so a spot stands where its most frequent action
  // stood. Comparing spots by identity works because the dictionary hands out the same object for
  // the same id.
  return [...new Set(counted.map(({ spot }) => spot))].map(spot => {
    const own = counted.filter(action => action.spot === spot);
    // Adds up just the actions that passed the limit, so the shares of a spot's listed actions
    // come to 100 %.
    const opps = sumOf(own, ({ count }) => count);
    // The average is weighted by count: 3 decisions at 200 and 1 at -100 give (600 - 100) / 4 =
    // 125, where a plain mean of the two would give 50.
    return {
      spotTypeId: spot.id,
      spotDisplayName: spot.display_name,
      street: spot.street,
      opps,
      actions: own.map(({ label, count }) => ({ actionLabel: label, count, pct: (count / opps) * 100 })),
      avgResultBbX100: sumOf(own, ({ count, resultBbX100 }) => count * resultBbX100) / opps,
    };
  });
}

/**
 * The fewest decisions for a spot to be detailed, for a slice of it to be listed, and for a spot
 * to stand as the biggest win.
 */
const LEAST = { spot: 5, slice: 2, headline: 10 };

export function detailSpots(decisions: Decisions, words: Dictionaries): SpotDetails[] {
  const { positions, stacks, sizes, potFamilies, boardTiers, boardFamilies } = words;
  /** The decisions of one spot by something more. */
  function slicesBy<By extends Dimension>(by: By[], orderOf: (group: Group<By>) => (number | string)[]) {
    // The spot is part of the grouping, so the threshold applies to a slice within one spot and
    // not to the slice across spots.
    const groups = groupDecisions(decisions, { by: ['spotType', ...by] }).filter(({ opps }) => opps >= LEAST.slice);
    const ordered = inOrderOf(groups, orderOf);
    // The grouping and ordering are done once; the returned function just picks one spot's groups,
    // still in order.
    return (spotId: number) => ordered.filter(({ spotType }) => spotType === spotId);
  }
  const boardOf = ({ boardFamily }: { boardFamily: number }) => boardFamilies.get(boardFamily)!;
  // Sorts boards by their properties, because the order of the family ids needn't say anything
  // about the boards. The family must be in the dictionary, or reading its fields throws.
  const boardOrder = (group: { boardFamily: number }) => {
    const { high_card_tier, texture, paired } = boardOf(group);
    return [high_card_tier, texture, paired];
  };
  // The slices are prepared here, before the loop over the spots, so the decisions aren't grouped
  // anew for each spot.
  const byPosition = slicesBy(['position'], group => [group.position]);
  const byVsPosition = slicesBy(['vsPosition'], group => [group.vsPosition]);
  const byBoardTier = slicesBy(['boardTier'], group => [group.boardTier]);
  const byBoard = slicesBy(['boardFamily'], boardOrder);
  const byStack = slicesBy(['stack'], group => [group.stack]);
  const byFacingSize = slicesBy(['facingSize'], group => [group.facingSize]);
  const byPotFamily = slicesBy(['potFamily'], group => [group.potFamily]);
  const byPositionBoard = slicesBy(['position', 'boardFamily'], group => [group.position, ...boardOrder(group)]);

  // These three build on each other: count and average, then the share of folds, then the share of
  // aggressive actions. A slice takes the one with as much as it has to show.
  const result = (group: Tally) => ({ opps: group.opps, avgResultBb: avgResultBb(group) });
  const folds = (group: Tally) => ({ ...result(group), foldPct: pctOf(group, [VOV_ACTION.FOLD]) });
  const answers = (group: Tally) => ({ ...folds(group), activePct: pctOf(group, AGGRESSIVE) });
  return summarizeSpots(decisions, words)
    .filter(({ opps }) => opps >= LEAST.spot)
    .map(spot => {
      const id = spot.spotTypeId;
      // The two board lists become null when they have no slice, whereas the others stay empty
      // arrays. A reader has to expect both.
      return {
        ...spot,
        byPosition: byPosition(id).map(group => ({ posLabel: positions.get(group.position)!, ...folds(group) })),
        byVsPosition: byVsPosition(id).map(group => ({
          vsPosLabel: positions.get(group.vsPosition) ?? 'N/A',
          ...folds(group),
        })),
        byBoardTier: orNone(
          byBoardTier(id).map(group => ({ tier: boardTiers.get(group.boardTier)!, ...folds(group) })),
        ),
        byBoardArchetype: orNone(
          byBoard(id).map(group => ({ label: shortBoardLabel(boardOf(group)), ...answers(group) })),
        ),
        byStackBucket: byStack(id).map(group => ({ label: stacks.get(group.stack)!, ...result(group) })),
        byFacingSize: byFacingSize(id).map(group => ({
          sizeLabel: sizes.get(group.facingSize)!.label,
          ...answers(group),
        })),
        byPotFamily: byPotFamily(id).map(group => ({
          potFamilyLabel: potFamilies.get(group.potFamily)!,
          ...result(group),
        })),
        byPositionBoard: byPositionBoard(id).map(group => ({
          posLabel: positions.get(group.position)!,
          boardLabel: shortBoardLabel(boardOf(group)),
          ...folds(group),
        })),
      };
    });
}

const orNone = <Row>(rows: Row[]) => (rows.length > 0 ? rows : null);

/**
 * The condition is applied twice, for the spots and for the played hands. A spot without a name is
 * left out of the headlines, but its decisions still count towards hands and sessions.
 */
export function findHeadlines(decisions: Decisions, where: Where, { spotTypes }: Dictionaries): DashboardHeadlines {
  const spots = groupDecisions(decisions, { by: ['spotType'], where }).flatMap(group => {
    const name = spotTypes.get(group.spotType)?.display_name;
    return name ? { spotDisplayName: name, opps: group.opps, resultBb: avgResultBb(group) } : [];
  });
  // The biggest win is the spot with the highest average, not a single hand, and it needs 10
  // decisions: 4 at 30 big blinds lose to 12 at 2. If no spot did better than lose, the smallest
  // loss is taken.
  const [win] = inOrderOf(
    spots.filter(({ opps }) => opps >= LEAST.headline),
    ({ resultBb }) => [-resultBb],
  );
  // No threshold here, so one decision is enough. Without spots the destructuring gives undefined,
  // which becomes null below.
  const [common] = inOrderOf(spots, ({ opps }) => [-opps]);
  return {
    ...countPlayed(decisions, selectDecisions(decisions, where)),
    biggestWin: win ? { spotDisplayName: win.spotDisplayName, resultBb: win.resultBb } : null,
    mostCommonSpot: common ? { spotDisplayName: common.spotDisplayName, opps: common.opps } : null,
  };
}

/**
 * Counts a hand whenever the id changes from one row to the next: rows of hands 7, 7 and 9 make
 * two. This needs rows in stored order; shuffled rows would count a hand again at each return.
 */
function countPlayed({ handId, sessionId }: Decisions, rows: Uint32Array) {
  const sessions = new Set<number>();
  let totalHands = 0;
  // Starts at a value that must not occur as a hand id, since a first hand with id 0 would be
  // skipped.
  let lastHand = 0;
  for (let i = 0; i < rows.length; i++) {
    const row = rows[i]!;
    // The decisions of a hand stand side by side.
    if (handId[row] === lastHand) continue;
    lastHand = handId[row]!;
    totalHands++;
    // Sessions go into a set, so their rows needn't stand together.
    sessions.add(sessionId[row]!);
  }
  return { totalHands, totalSessions: sessions.size };
}

const LEAST_AFTER_FLOP = { action: 3, size: 5 };

/** The hero's actions after the flop by board and position, and his answers by the size that he faced. */
export function countConditionalStats(decisions: Decisions, words: Dictionaries): ActionConditionalStats {
  const { spotTypes, actions, positions, sizes, boardTiers } = words;
  // The condition lists ids taken from the dictionary, so the spot lookups below can't miss.
  const where = { spotType: [...spotTypes.keys()].filter(isPostflopSpot) };
  const actionOf = (group: Group<'spotType' | 'action'>) => ({
    spotTypeId: group.spotType,
    actionId: group.action,
    actionLabel: actions.get(group.action)!,
    opps: group.opps,
    avgResultBb: avgResultBb(group),
  });
  const byBoard = groupDecisions(decisions, { by: ['spotType', 'action', 'boardTier'], where });
  // Grouped without the action, unlike the other two, because each size needs its folds set
  // against all answers to it. The folds are read from the tally's counts.
  const bySize = groupDecisions(decisions, { by: ['spotType', 'facingSize'], where });
  const byPosition = groupDecisions(decisions, { by: ['spotType', 'action', 'position'], where });
  return {
    byActionBoard: inOrderOf(byBoard, group => [group.spotType, group.action, group.boardTier])
      .filter(({ opps }) => opps >= LEAST_AFTER_FLOP.action)
      .map(group => {
        const { display_name, street } = spotTypes.get(group.spotType)!;
        return {
          ...actionOf(group),
          spotDisplayName: display_name,
          street,
          boardTier: boardTiers.get(group.boardTier)!,
        };
      }),
    byActionSize: inOrderOf(bySize, group => [group.spotType, group.facingSize])
      .filter(({ opps }) => opps >= LEAST_AFTER_FLOP.size)
      .map(group => {
        // The facing size of a group that passes the threshold must be in the dictionary, as its
        // fields are taken without a check.
        const { id, label, min_pct, max_pct } = sizes.get(group.facingSize)!;
        return {
          spotTypeId: group.spotType,
          sizeLabel: label,
          sizeBucketId: id,
          minPct: min_pct,
          maxPct: max_pct,
          opps: group.opps,
          foldCount: countOf(group, [VOV_ACTION.FOLD]),
          avgResultBb: avgResultBb(group),
        };
      }),
    byActionPosition: inOrderOf(byPosition, group => [group.spotType, group.action, group.position])
      .filter(({ opps }) => opps >= LEAST_AFTER_FLOP.action)
      .map(group => ({ ...actionOf(group), posLabel: positions.get(group.position)! })),
  };
}
