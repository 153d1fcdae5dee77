/*
 * Answers questions about how the hero plays chosen spots: figures, ranges, boards, what followed
 * a bet, and the hands themselves. Each answer gets the hero's decisions anew, turns the filter
 * into a `Where`, and groups or selects the rows that match. Shares and averages are computed from
 * the resulting tallies, and dictionaries turn ids into labels. The decisions are shared and may
 * change at a later wait, so what an answer needs from them is worked out before the next one.
 */
import type { HeroSpotFilter } from '../../bridge/requests';
import { VOV_ACTION } from '../../classification/dimensions';
import { archetypeLabel } from '../../insights/boardWords';
import { weightedMean } from '../../insights/findings/byOpps';
import type { Connection } from '../database/connection';
import { type Decisions, groupDecisions, inOrderOf, selectDecisions, type Where } from './decisions';
import { afterBets, afterRaises } from './followUps';
import type { HeroDecisions } from './heroDecisions';
import type { createHeroPeriods } from './heroPeriods';
import { prepareDictionaries } from './queries/dictionaries';
import { prepareHeroSpots } from './queries/heroSpots';
import type { AsyncRead } from './reads';
import { AGGRESSIVE, avgResultBb, countOf, pctOf, sumOfTallies, type Tally, totalResultBb } from './tally';

const { FOLD, CHECK, CALL, BET, RAISE, JAM } = VOV_ACTION;

/** How the hero plays one spot or a family of spots. */
export function createHeroSpots(
  db: Connection,
  { getHeroDecisions, getHeroPlayerStats }: HeroDecisions & ReturnType<typeof createHeroPeriods>,
) {
  const { readDictionaries } = prepareDictionaries(db);
  const { getSpotHands } = prepareHeroSpots(db);

  const getHeroSpotSummary: AsyncRead<'getHeroSpotSummary'> = async (spotType, actions, position) => {
    const isAsked = actions.length > 0;
    // Without actions the list of spot types is empty, which matches nothing and leaves a tally of
    // zeros. The tally is made before the statistics are awaited, since the decisions may change
    // during that wait.
    const tally = tallyOf(await getHeroDecisions(), { spotType: isAsked ? spotType : [], position });
    const stats = isAsked ? await getHeroPlayerStats() : null;
    // The average after the spread replaces the one from figuresOf: it covers every decision in
    // the spot, not only those with the given actions.
    return {
      ...figuresOf(tally, actions),
      avgResultBb: avgResultBb(tally),
      totalResultBb: totalResultBb(tally),
      vpipPct: stats?.vpip_pct ?? 0,
      pfrPct: stats?.pfr_pct ?? 0,
      threeBetPct: stats?.three_bet_pct ?? 0,
      foldToCbetPct: stats?.fold_to_cbet_pct ?? 0,
      cbetFlopPct: stats?.cbet_flop_pct ?? 0,
      wtsdPct: stats?.wtsd_pct ?? 0,
      wsdPct: stats?.wsd_pct ?? 0,
      aggressionFactor: stats?.aggression_factor ?? 0,
      bbPer100: stats?.bb_per_100 ?? 0,
    };
  };

  /** The decisions are counted once, however many spots are asked about. */
  const getHeroSpotCounts: AsyncRead<'getHeroSpotCounts'> = async (spots, positionId, stackBucketIds) => {
    // The groups are split by the fields in which the spots differ. The position and the stacks
    // asked about are the same for all spots, so they narrow the decisions already here.
    const groups = groupDecisions(await getHeroDecisions(), {
      by: ['spotType', 'position', 'topology'],
      where: { position: positionId, handStack: orAny(stackBucketIds) },
      keepsNone: true,
    });
    return spots.map(spot => {
      // The single position was applied to the groups above, so only the two lists of the spot are
      // left to check.
      const positions = positionsOf(null, spot.spotPositionFilter, spot.spotExcludePositions);
      // Without a topology filter the group is compared with itself and passes. A filter of 0
      // still counts, because `??` replaces only null and undefined. A spot without spot types
      // matches no group.
      const meant = groups.filter(
        ({ spotType, position, topology }) =>
          spot.spotTypeIds?.includes(spotType) &&
          positions.includes(position) &&
          (spot.topologyFilter ?? topology) === topology,
      );
      return figuresOf(sumOfTallies(meant), spot.primaryActions ?? []);
    });
  };

  const getHeroSpotRange: AsyncRead<'getHeroSpotRange'> = async (...filter) => {
    // Hand classes that the dictionary does not know are left out below, so the totals may add up
    // to less than the decisions in the spot.
    const { handClasses } = readDictionaries();
    return groupDecisions(await getHeroDecisions(), { by: ['handClass'], where: decisionsOf(filter) })
      .filter(({ handClass }) => handClasses.has(handClass))
      .sort((a, b) => b.opps - a.opps)
      .map(({ handClass, opps, taken }) => ({
        handLabel: handClasses.get(handClass)!.label,
        total: opps,
        fold: taken[FOLD]!,
        check: taken[CHECK]!,
        call: taken[CALL]!,
        bet: taken[BET]!,
        raise: taken[RAISE]!,
        jam: taken[JAM]!,
      }));
  };

  const getHeroSpotBoardBreakdown: AsyncRead<'getHeroSpotBoardBreakdown'> = async (...filter) => {
    const { boardFamilies } = readDictionaries();
    return groupDecisions(await getHeroDecisions(), { by: ['boardFamily'], where: decisionsOf(filter) })
      .filter(({ boardFamily, opps }) => boardFamilies.has(boardFamily) && opps >= MIN_BOARD_DECISIONS)
      .sort((a, b) => b.opps - a.opps)
      .map(group => {
        // Cannot be missing, as the filter above has kept only families that the dictionary knows.
        const board = boardFamilies.get(group.boardFamily)!;
        return {
          tier: board.high_card_tier,
          texture: board.texture,
          paired: board.paired,
          archetypeLabel: archetypeLabel(board),
          opps: group.opps,
          foldCount: countOf(group, [FOLD]),
          checkCount: countOf(group, [CHECK]),
          callCount: countOf(group, [CALL]),
          aggressCount: countOf(group, AGGRESSIVE),
          avgResultBb: avgResultBb(group),
        };
      });
  };

  const getHeroSpotAnalytics: AsyncRead<'getHeroSpotAnalytics'> = async (spotTypeIds, actions, kind, ...filter) => {
    const decisions = await getHeroDecisions();
    const where = decisionsOf([spotTypeIds, ...filter]);
    const tally = tallyOf(decisions, where);
    const groups = groupDecisions(decisions, { by: ['players'], where, keepsNone: true });
    // Groups weigh by their decisions: 10 with two players and 30 with four give a mean of 3.5,
    // not 3.
    const players = weightedMean(groups, group => group.players);
    // The total is limited to the given actions here, whereas the summary counts the whole spot.
    const figures = { ...figuresOf(tally, actions), totalResultBb: totalResultBb(tally, actions), players };
    const { sizes } = readDictionaries();
    // A size the dictionary lacks still gets a readable label, such as `Bucket 9`.
    const sizeOf = (bucketId: number) => ({ bucketId, label: sizes.get(bucketId)?.label ?? `Bucket ${bucketId}` });

    // Sizes and follow-ups concern only the decisions in which the hero took these actions, while
    // the figures above keep the whole spot as their base.
    const taken = { ...where, action: actions };
    if (kind === 'preflop') {
      return { ...figures, kind, ...afterRaises(decisions, selectDecisions(decisions, taken)) };
    }
    if (kind === 'aggressor') {
      const groups = inOrderOf(groupDecisions(decisions, { by: ['takenSize'], where: taken }), group => [
        group.takenSize,
      ]);
      // The shares are taken from the decisions in these size groups and so add up to 100. Without
      // groups nothing is mapped, and there is no division by zero.
      const sized = sumOfTallies(groups).opps;
      const sizeDistribution = groups.map(({ takenSize, opps }) => ({
        ...sizeOf(takenSize),
        count: opps,
        pct: (opps / sized) * 100,
      }));
      return { ...figures, kind, sizeDistribution, ...afterBets(decisions, selectDecisions(decisions, taken)) };
    }
    const bySize = inOrderOf(groupDecisions(decisions, { by: ['facingSize'], where }), group => [group.facingSize]);
    const byPosition = inOrderOf(groupDecisions(decisions, { by: ['position'], where, keepsNone: true }), group => [
      group.position,
    ]);
    // The share is that of the given actions, whatever they are: asked about raises, foldPct tells
    // how often he raised.
    const answersOf = (group: Tally) => ({ opps: group.opps, foldPct: pctOf(group, actions) });
    return {
      ...figures,
      kind: 'defender_action',
      byFacingSize: bySize.map(group => ({ ...sizeOf(group.facingSize), ...answersOf(group) })),
      byPosition: byPosition.map(group => ({ posId: group.position, ...answersOf(group) })),
    };
  };

  const getHeroSpotHands: AsyncRead<'getHeroSpotHands'> = async (
    ...[spotTypeIds, actions, positionId, positionsIn, positionsOut, handLabel, limit, offset, topology, stackBucketIds]
  ) => {
    // No wait follows this one, so the row numbers in `rows` and `page` keep pointing at the same
    // decisions until the answer is complete.
    const decisions = await getHeroDecisions();
    const { handClasses } = readDictionaries();
    // An empty list of actions sets no limit, but an empty list of spot types finds nothing. A
    // label that no hand class bears gives an empty list of classes, and so no rows either.
    const rows = selectDecisions(decisions, {
      ...decisionsOf([spotTypeIds, positionId, positionsIn, positionsOut, topology, stackBucketIds]),
      action: orAny(actions),
      handClass: handLabel
        ? [...handClasses.values()].filter(({ label }) => label === handLabel).map(({ id }) => id)
        : null,
    });
    const page = newestFirst(decisions, rows, offset ?? 0, limit ?? 50);
    // Details are read for the page alone, not for every match. Two decisions of one hand share
    // its entry.
    const hands = new Map(getSpotHands(page.map(row => decisions.handId[row]!)).map(hand => [hand.handId, hand]));
    return {
      rows: page.flatMap(row => {
        const hand = hands.get(decisions.handId[row]!);
        // A page can therefore be shorter than its limit, while the totals still count the row.
        if (!hand) return [];
        const takenAction = ACTION_WORDS[decisions.action[row]!] ?? 'Unknown';
        return { ...hand, takenAction, resultBb: decisions.resultBbX100[row]! / 100 };
      }),
      // A hand's decisions leave with the hand.
      spotFactTotal: rows.length,
      rowsTotal: rows.length,
    };
  };

  return {
    getHeroSpotSummary,
    getHeroSpotCounts,
    getHeroSpotRange,
    getHeroSpotBoardBreakdown,
    getHeroSpotAnalytics,
    getHeroSpotHands,
  };
}

/**
 * Two decisions on a family of boards are too few to show, three are enough.
 */
const MIN_BOARD_DECISIONS = 3;
/**
 * The place in the list is the action id, so the order matters: 4 is Bet and 6 is All-In.
 */
const ACTION_WORDS = ['Unknown', 'Fold', 'Check', 'Call', 'Bet', 'Raise', 'All-In'];

/**
 * The values are told apart by their place alone, and several callers pass their arguments
 * straight on, so the order must stay that of HeroSpotFilter. Missing spot types become an empty
 * list, which finds nothing.
 */
function decisionsOf([
  spotTypeIds,
  positionId,
  positionsIn,
  positionsOut,
  topology,
  stackBucketIds,
]: HeroSpotFilter): Where {
  return {
    spotType: spotTypeIds ?? [],
    position: positionsOf(positionId, positionsIn, positionsOut),
    topology,
    handStack: orAny(stackBucketIds),
  };
}

/** An empty list asks nothing. */
const orAny = (ids: number[] | null | undefined) => (ids?.length ? ids : null);

/** 0 is an unknown position. */
const POSITIONS = Array.from({ length: 11 }, (_, id) => id);
type Positions = number[] | null | undefined;
/**
 * A position must pass all three tests. With 1 as the only one and [9, 10] wanted, nothing is
 * left, and an empty result matches no decision. Without limits 0 to 10 remain, so unknown
 * positions count too.
 */
const positionsOf = (only: number | null | undefined, wanted: Positions, unwanted: Positions) =>
  POSITIONS.filter(id => (only ?? id) === id && (orAny(wanted) ?? POSITIONS).includes(id) && !unwanted?.includes(id));

/**
 * No grouping is asked for, and summing also turns an empty answer into a tally of zeros.
 */
const tallyOf = (decisions: Decisions, where: Where) => sumOfTallies(groupDecisions(decisions, { where }));

/** Results are those of the given actions. */
const figuresOf = (tally: Tally, actions: number[]) => ({
  opps: tally.opps,
  actions: countOf(tally, actions),
  frequency: pctOf(tally, actions),
  avgResultBb: avgResultBb(tally, actions),
});

/** Of decisions at the same time the last one stored comes first. */
function newestFirst({ ts }: Decisions, rows: Uint32Array, first: number, count: number): number[] {
  // Time and place in one number: plain numbers are sorted ten times as quickly as by a comparison.
  const keys = new Float64Array(rows.length);
  // Of 3 rows, the one in place 1 with time 100 gets 301, and 301 % 3 gives back the 1. The place
  // is smaller than the number of rows, so it decides only between equal times. Times must be
  // whole, and the key must stay below 2 ** 53 to be exact: 1,700,000,000 times a million rows is
  // well within that.
  for (let i = 0; i < rows.length; i++) keys[i] = ts[rows[i]!]! * rows.length + i;
  // The newest are at the end of the sorted keys. Of 20 rows, skipping 5 and taking 10 cuts out
  // the places 5 to 14, which are then reversed. Skipping more than there are makes the end
  // negative; it is raised to 0 and the page is empty.
  const end = rows.length - first;
  return Array.from(
    keys.sort().subarray(Math.max(0, end - count), Math.max(0, end)),
    key => rows[key % rows.length]!,
  ).reverse();
}
