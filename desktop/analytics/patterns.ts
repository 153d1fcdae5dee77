/*
 * Turns columns of decisions into the rows of a pattern context. Most counts take the same path:
 * decisions are grouped by one or more ids, groups that are too small are dropped, the rest are
 * sorted, and the dictionaries put words in place of the ids. Where different hands matter and not
 * decisions, the code walks through single rows and gathers hand ids in sets. No result is kept
 * from call to call, except that `countPlayerRows` returns an object that remembers each part once
 * it has been asked for.
 */
import type { VillainBoardRow, VillainRangeRow } from '../../bridge/requests';
import { VOV_ACTION, VOV_STREET } from '../../classification/dimensions';
import { isPostflopSpot, spotTypeId, THREE_BET_SPOTS } from '../../classification/spotIds';
import { archetypeLabel } from '../../insights/boardWords';
import type { OpponentRows } from '../../insights/opponents/opponentRows';
import type {
  BoardSlice,
  HandCategory,
  LineBreakdown,
  PositionRow,
  ShowdownCategory,
  ShowdownExample,
  ShowdownLine,
  SpotRow,
  StreetRow,
} from '../../insights/patternsContext';
import { type Decisions, type Dimension, type Group, groupDecisions, selectDecisions, type Where } from './decisions';
import type { Dictionaries } from './queries/dictionaries';
import {
  ACTIVE,
  AGGRESSIVE,
  actionShares,
  avgResultBb,
  avgResultBbX100,
  avgWinsorizedBb,
  countOf,
  pctOf,
} from './tally';

/**
 * The parts of a pattern context. Each counts whatever decisions it is given: the hero's, an opponent's, or those of a period.
 */

const HEADS_UP_SPOTS = [
  'FLOP_CBET_OPP_HU',
  'FLOP_FACING_CBET_HU',
  'FLOP_CHECKRAISE_OPP_HU',
  'FLOP_FACING_CHECKRAISE_HU',
  'FLOP_DONK_OPP_HU',
  'TURN_BARREL_OPP_HU',
  'TURN_FACING_BARREL_HU',
  'TURN_DELAYED_CBET_OPP_HU',
  'TURN_PROBE_OPP_HU',
  'TURN_CHECKRAISE_OPP_HU',
  'TURN_DONK_OPP_HU',
  'TURN_FACING_CHECKRAISE_HU',
  'RIVER_BARREL_OPP_HU',
  'RIVER_FACING_BET_HU',
  'RIVER_DELAYED_BET_OPP_HU',
  'RIVER_PROBE_OPP_HU',
  'RIVER_CHECKRAISE_OPP_HU',
  'RIVER_DONK_OPP_HU',
  'RIVER_FACING_CHECKRAISE_HU',
];
/**
 * Also the base of the `potFamily` list below, which adds the limps. A spot added here is sliced
 * by stack and by pot family, one added to the heads-up spots by board as well. Slices by size
 * have a list of their own.
 */
const STACK_SPOTS = [
  'PREFLOP_RFI_OPP',
  'PREFLOP_3BET_OPP',
  'PREFLOP_FACE_3BET',
  'PREFLOP_4BET_OPP',
  'PREFLOP_FACE_4BET',
  'PREFLOP_BLIND_DEFENSE',
  ...HEADS_UP_SPOTS,
];
/** In which spots each kind of slice tells something. */
const SLICED_SPOTS = {
  boardFamily: [...HEADS_UP_SPOTS, 'FLOP_FACING_CBET_MW', 'TURN_FACING_BARREL_MW'].map(spotTypeId),
  facingSize: [
    'FLOP_FACING_CBET_HU',
    'FLOP_FACING_CBET_MW',
    'FLOP_FACING_CHECKRAISE_HU',
    'FLOP_FACING_DONK_HU',
    'TURN_FACING_BARREL_HU',
    'TURN_FACING_BARREL_MW',
    'TURN_FACING_PROBE_HU',
    'TURN_FACING_CHECKRAISE_HU',
    'RIVER_FACING_BET_HU',
    'RIVER_FACING_CHECKRAISE_HU',
  ].map(spotTypeId),
  stack: STACK_SPOTS.map(spotTypeId),
  potFamily: [...STACK_SPOTS, 'PREFLOP_LIMP_OPP'].map(spotTypeId),
};

/**
 * The defaults where a caller names no limit. The limits for lines and boards are missing on
 * purpose: `countLines` has to be given them, since they differ between the hero and his
 * opponents.
 */
const LEAST = { spot: 5, slice: 3, position: 10, showdownLine: 2 };
/** How many decisions a row needs at least. */
type Least = { spot?: number; slice?: number; line: number; board: number };
/**
 * Rows are sorted by their number of decisions before they are cut, so the rarest fall away.
 */
const MOST_LINE_BOARDS = 500;
const MOST_SHOWDOWN_LINES = 300;

const STREETS = ['PREFLOP', 'FLOP', 'TURN', 'RIVER'];

export function countSpots(
  decisions: Decisions,
  { spotTypes, actions }: Dictionaries,
  { spot: leastOfSpot, slice: leastOfSlice } = LEAST,
): SpotRow[] {
  // The spot is kept beside the slice, not in it: it is needed to find the slices of a spot below,
  // but does not belong in the row. Place 2 alone counts as in position, and any other place is
  // told as false.
  const slices = groupDecisions(decisions, { by: ['spotType', 'hasInitiative', 'place'] })
    .filter(({ opps }) => opps >= leastOfSlice)
    .map(group => ({
      spotType: group.spotType,
      slice: {
        hasInitiative: group.hasInitiative === 1,
        isIP: group.place === 2,
        opps: group.opps,
        ...actionShares(group),
      },
    }));

  const spots = groupDecisions(decisions, { by: ['spotType'] }).flatMap(group => {
    const spot = spotTypes.get(group.spotType);
    // A spot that the dictionary does not know is left out, like one with too few decisions.
    if (!spot || group.opps < leastOfSpot) return [];
    // A spot may pass its limit while none of its slices does: with six decisions split into three
    // groups of two, it is told without `positionSlices`.
    const positionSlices = slices.filter(({ spotType }) => spotType === spot.id).map(({ slice }) => slice);
    // `taken` is indexed by action id, so the place in the list is the id. Actions that never
    // happened get no entry.
    return {
      spotTypeId: spot.id,
      displayName: spot.display_name,
      street: spot.street,
      opps: group.opps,
      avgResultBbX100: avgResultBbX100(group),
      actions: group.taken.flatMap((count, actionId) =>
        count > 0 ? { actionLabel: actions.get(actionId) ?? '', actionId, count, pct: pctOf(group, [actionId]) } : [],
      ),
      ...(positionSlices.length > 0 && { positionSlices }),
    };
  });
  // In the order of play, and within a street the most frequent first. A street name that is not
  // in `STREETS` would get -1 and come before the flop and even before preflop.
  return spots.sort((a, b) => STREETS.indexOf(a.street) - STREETS.indexOf(b.street) || b.opps - a.opps);
}

/** The decisions of some spots by one more thing. */
function slicesOf<Key extends keyof typeof SLICED_SPOTS>(decisions: Decisions, key: Key, least = LEAST.slice) {
  // The spots are narrowed down before the grouping. The id of the slice is returned beside the
  // row as `value`, because each caller looks it up in another dictionary.
  return groupDecisions(decisions, { by: ['spotType', key], where: { spotType: SLICED_SPOTS[key] } })
    .filter(({ opps }) => opps >= least)
    .sort((a, b) => a.spotType - b.spotType || b.opps - a.opps)
    .map(group => ({
      value: group[key],
      slice: {
        spotTypeId: group.spotType,
        opps: group.opps,
        ...actionShares(group),
        avgResultBbX100: avgResultBbX100(group),
      },
    }));
}

/**
 * A slice without a known spot or board is dropped here, as most of its fields would be missing.
 * The slices by size, stack and pot family below stay in and only get an empty label.
 */
export const countBoardSlices = (decisions: Decisions, { spotTypes, boardFamilies }: Dictionaries): BoardSlice[] =>
  slicesOf(decisions, 'boardFamily').flatMap(({ value, slice }) => {
    const [spot, board] = [spotTypes.get(slice.spotTypeId), boardFamilies.get(value)];
    if (!spot || !board) return [];
    return {
      ...slice,
      displayName: spot.display_name,
      street: spot.street,
      tier: board.high_card_tier,
      archetypeLabel: archetypeLabel(board),
      texture: board.texture,
      paired: board.paired,
    };
  });

/** The same for every spot after the flop, as the breakdown of one opponent shows it. */
export const countBoards = (
  decisions: Decisions,
  { spotTypes, boardFamilies }: Dictionaries,
  least = LEAST.slice,
): VillainBoardRow[] =>
  groupDecisions(decisions, { by: ['spotType', 'boardFamily'] })
    .filter(({ spotType, opps }) => isPostflopSpot(spotType) && opps >= least)
    .sort((a, b) => a.spotType - b.spotType || b.opps - a.opps)
    .flatMap(group => {
      const [spot, board] = [spotTypes.get(group.spotType), boardFamilies.get(group.boardFamily)];
      if (!spot || !board) return [];
      // Checks and bets get no share of their own in this row; `activePct` covers calls, bets and
      // raises together.
      const { foldPct, callPct, raisePct } = actionShares(group);
      return {
        spotTypeId: spot.id,
        displayName: spot.display_name,
        street: spot.street,
        boardTier: board.high_card_tier,
        texture: board.texture,
        paired: board.paired,
        opps: group.opps,
        foldPct,
        callPct,
        raisePct,
        activePct: pctOf(group, ACTIVE),
        avgResultBb: avgResultBb(group),
      };
    });

export const countSizeSlices = (decisions: Decisions, { sizes }: Dictionaries) =>
  slicesOf(decisions, 'facingSize').map(({ value, slice }) => ({ ...slice, sizeLabel: sizes.get(value)?.label ?? '' }));

export const countStackSlices = (decisions: Decisions, { stacks }: Dictionaries) =>
  slicesOf(decisions, 'stack').map(({ value, slice }) => ({ ...slice, stackLabel: stacks.get(value) ?? '' }));

/**
 * The limit can be lowered, since a count over many players takes in even single decisions.
 */
export const countPotFamilySlices = (decisions: Decisions, { potFamilies }: Dictionaries, least = LEAST.slice) =>
  slicesOf(decisions, 'potFamily', least).map(({ value, slice }) => ({
    ...slice,
    potFamilyLabel: potFamilies.get(value) ?? '',
  }));

/** What is done at the end of each line, and on which flops, with the least number of decisions that a row of either needs. */
export function countLines(
  decisions: Decisions,
  { spotTypes, boardTiers }: Dictionaries,
  { least, mostLines = 250 }: { least: Pick<Least, 'line' | 'board'>; mostLines?: number },
): LineBreakdown {
  // Filtering makes a new list, so the sorting leaves the given groups in their order. Cutting
  // comes last and keeps the largest groups.
  const most = <By extends Dimension>(groups: Group<By>[], leastOpps: number, rows: number) =>
    groups
      .filter(({ opps }) => opps >= leastOpps)
      .sort((a, b) => b.opps - a.opps)
      .slice(0, rows);
  // The part that both kinds of rows share. `group.line` is an index into the texts in
  // `decisions.lines`, so it means something only together with the decisions it was grouped from.
  const endOf = (group: Group<'line' | 'spotType'>) => ({
    linePrefix: decisions.lines[group.line]!,
    termSpotTypeId: group.spotType,
    opps: group.opps,
    foldCount: countOf(group, [VOV_ACTION.FOLD]),
    checkCount: countOf(group, [VOV_ACTION.CHECK]),
    betRaiseCount: countOf(group, AGGRESSIVE),
    avgResultBbWinsorized: avgWinsorizedBb(group),
  });

  const lines = groupDecisions(decisions, { by: ['line', 'spotType'] });
  // Judged by its own limit, apart from the lines above. With limits of 5 and 3, a line with four
  // decisions on one tier appears here but not among `lines`.
  const lineBoards = groupDecisions(decisions, { by: ['line', 'spotType', 'boardTier'] });
  // A spot without an entry keeps its row, with an empty label and 'FLOP' as its street. The depth
  // is the number of parts between the '>' signs: `a>b>c` gives 3.
  return {
    lines: most(lines, least.line, mostLines).map(group => ({
      ...endOf(group),
      termSpotLabel: spotTypes.get(group.spotType)?.display_name ?? '',
      termStreet: spotTypes.get(group.spotType)?.street ?? 'FLOP',
      callCount: countOf(group, [VOV_ACTION.CALL]),
      lineDepth: decisions.lines[group.line]!.split('>').length,
    })),
    lineBoardCross: most(lineBoards, least.board, MOST_LINE_BOARDS).map(group => ({
      ...endOf(group),
      boardTier: boardTiers.get(group.boardTier)!,
    })),
  };
}

/** Which kinds of starting hands were shown, and how they did. */
export function countShowdowns(decisions: Decisions, { handClasses }: Dictionaries): ShowdownCategory[] {
  // A hand holds several decisions but was shown once, hence the sets of ids. `opps` and the sum
  // of results count decisions, as they are needed for the average.
  const categories = new Map<
    HandCategory,
    { hands: Set<number>; wins: Set<number>; opps: number; resultBbX100: number }
  >();
  for (const row of selectDecisions(decisions, { wentToShowdown: 1 })) {
    const category = handClasses.get(decisions.handClass[row]!)?.category;
    // Decisions whose starting hand is not known, or has no category, tell nothing here.
    if (!category) continue;
    const shown = categories.get(category) ?? { hands: new Set(), wins: new Set(), opps: 0, resultBbX100: 0 };
    categories.set(category, shown);
    const [handId, result] = [decisions.handId[row]!, decisions.resultBbX100[row]!];
    shown.hands.add(handId);
    if (result > 0) shown.wins.add(handId);
    shown.opps++;
    shown.resultBbX100 += result;
  }
  // The average weighs a hand by its decisions: three rows of +1000 from one hand and one row of
  // -1000 from another give 2000 / 4 / 100 = 5 big blinds, with two showdowns and one win. A
  // category exists only once a row was found, so `opps` is never 0.
  return [...categories]
    .map(([category, { hands, wins, opps, resultBbX100 }]) => ({
      category,
      showdowns: hands.size,
      wins: wins.size,
      avgResultBb: resultBbX100 / opps / 100,
    }))
    .sort((a, b) => b.showdowns - a.showdowns);
}

/** Which starting hands were shown at the end of each line. `termSpotTypeId` is one of the spots in which the line ended. */
export function countShownLines(
  decisions: Decisions,
  { handClasses }: Dictionaries,
): (ShowdownLine & { termSpotTypeId: number })[] {
  // Used for the rows and for the groups alike. Only so does each group below find its key in both
  // maps.
  const where = { wentToShowdown: 1 };
  const lastSpots = new Map<string, number>();
  const shownHands = new Map<string, Set<number>>();
  const keyOf = (line: number, handClass: number) => `${line} ${handClass}`;
  for (const row of selectDecisions(decisions, where)) {
    const key = keyOf(decisions.line[row]!, decisions.handClass[row]!);
    // Later rows overwrite earlier ones, so the spot of the last row remains.
    lastSpots.set(key, decisions.spotType[row]!);
    shownHands.set(key, (shownHands.get(key) ?? new Set()).add(decisions.handId[row]!));
  }
  // The limit and `showdowns` count decisions, while `hands` counts different hands and can be
  // smaller.
  return groupDecisions(decisions, { by: ['line', 'handClass'], where })
    .filter(({ opps }) => opps >= LEAST.showdownLine)
    .sort((a, b) => b.opps - a.opps)
    .slice(0, MOST_SHOWDOWN_LINES)
    .flatMap(group => {
      const hand = handClasses.get(group.handClass);
      // Unknown hands are dropped after the cut, so fewer than the most rows may be returned even
      // if more groups were there.
      if (!hand) return [];
      return {
        linePrefix: decisions.lines[group.line]!,
        termSpotTypeId: lastSpots.get(keyOf(group.line, group.handClass))!,
        handLabel: hand.label,
        rank1: hand.rank1,
        rank2: hand.rank2,
        suited: hand.suited,
        handCategory: hand.category,
        showdowns: group.opps,
        hands: shownHands.get(keyOf(group.line, group.handClass))!.size,
        wins: group.wins,
        avgResultBb: avgResultBb(group),
      };
    });
}

const STREET_NAMES = new Map<number, string>([
  [VOV_STREET.preflop, 'Preflop'],
  [VOV_STREET.flop, 'Flop'],
  [VOV_STREET.turn, 'Turn'],
  [VOV_STREET.river, 'River'],
]);

/**
 * Unlike most counts here this one has no least number: a street with a single decision gets its
 * row. An id that is not among the names is told as 'Unknown'.
 */
export const countStreets = (decisions: Decisions): StreetRow[] =>
  groupDecisions(decisions, { by: ['street'], keepsNone: true })
    .sort((a, b) => a.street - b.street)
    .map(group => {
      // Twelve bets and raises beside eight calls give a factor of 1.5. Without calls it is null,
      // not Infinity; folds and checks do not enter into it.
      const [betsAndRaises, calls] = [countOf(group, AGGRESSIVE), countOf(group, [VOV_ACTION.CALL])];
      return {
        street: STREET_NAMES.get(group.street) ?? 'Unknown',
        streetId: group.street,
        totalActions: group.opps,
        betsAndRaises,
        calls,
        folds: countOf(group, [VOV_ACTION.FOLD]),
        checks: countOf(group, [VOV_ACTION.CHECK]),
        aggressionFactor: calls === 0 ? null : betsAndRaises / calls,
      };
    });

/**
 * Without the plain bet that `AGGRESSIVE` includes.
 */
const RAISES = [VOV_ACTION.RAISE, VOV_ACTION.JAM];
const OPEN_SPOT = spotTypeId('PREFLOP_RFI_OPP');

export function countPositions(decisions: Decisions, { positions }: Dictionaries): PositionRow[] {
  // The base of the percentage is the decisions that match `where`, not all at the position. Ten
  // 3-bets in 50 such chances give 20, however many other decisions he had there.
  const pctByPosition = (where: Where, actions: readonly number[]) => {
    const groups = groupDecisions(decisions, { by: ['position'], where });
    return new Map(groups.map(group => [group.position, pctOf(group, actions)]));
  };
  const pfr = pctByPosition({ street: VOV_STREET.preflop }, AGGRESSIVE);
  const threeBet = pctByPosition({ spotType: THREE_BET_SPOTS }, RAISES);
  // Different hands for each position, which the groups cannot tell, as they count decisions.
  const handsAt = new Map<number, Set<number>>();
  for (let row = 0; row < decisions.count; row++) {
    const position = decisions.position[row]!;
    handsAt.set(position, (handsAt.get(position) ?? new Set()).add(decisions.handId[row]!));
  }
  // A position without a matching preflop decision shows 0 in the two shares taken from the maps.
  // Its set of hands is sure to exist, because the loop above went over the same decisions.
  return groupDecisions(decisions, { by: ['position'] })
    .filter(({ opps, position }) => opps >= LEAST.position && positions.has(position))
    .sort((a, b) => a.position - b.position)
    .map(group => ({
      posLabel: positions.get(group.position)!,
      posId: group.position,
      totalSpots: group.opps,
      hands: handsAt.get(group.position)!.size,
      vpipPct: pctOf(group, ACTIVE),
      pfrPct: pfr.get(group.position) ?? 0,
      threeBetPct: threeBet.get(group.position) ?? 0,
      avgResultBb: avgResultBb(group),
    }));
}

/**
 * All from which a player's habits are judged. Each part is counted when it is asked for: of many players few questions need all of
 * them. The examples are hands that he has shown.
 */
export function countPlayerRows(
  decisions: Decisions,
  words: Dictionaries,
  { least, findExamples }: { least: Least; findExamples: () => ShowdownExample[] },
): OpponentRows {
  // The decisions have to stay unchanged as long as the result is in use: a part asked for later
  // would otherwise rest on other decisions than the parts before it. `LEAST` fills in the limits
  // for spots and slices if the caller gives only those for lines and boards.
  return countedWhenAsked<OpponentRows>({
    spots: () => countSpots(decisions, words, { ...LEAST, ...least }),
    streetAggression: () => countStreets(decisions),
    positionProfile: () => countPositions(decisions, words),
    boardBreakdown: () => countBoards(decisions, words, least.slice),
    potFamilySlices: () => countPotFamilySlices(decisions, words, least.slice),
    lineData: () => countLines(decisions, words, { least }),
    showdownProfile: () => countShowdowns(decisions, words),
    showdownByLine: () => ({ aggregated: countShownLines(decisions, words), examples: findExamples() }),
  });
}

/**
 * Gives an object whose properties are counted at the first access and are plain values from then
 * on. Spreading or serializing it reads all properties and so counts all parts at once.
 */
function countedWhenAsked<Parts extends object>(parts: { [Part in keyof Parts]-?: () => Parts[Part] }): Parts {
  const counted = {} as Parts;
  for (const part of Object.keys(parts) as (keyof Parts)[]) {
    // Has to be configurable, or putting the value in place of the getter would throw. The value
    // is not writable, so a counted part cannot be assigned to.
    const define = (how: PropertyDescriptor) =>
      Object.defineProperty(counted, part, { ...how, enumerable: true, configurable: true });
    define({
      get() {
        // Counted before the getter is replaced: if counting throws, the getter stays and the next
        // access tries again.
        const value = parts[part]();
        define({ value });
        return value;
      },
    });
  }
  return counted;
}

/** Which hands he showed after playing them from a position, and how he had played them before the flop. */
export function countRange(decisions: Decisions, { handClasses }: Dictionaries, positionId: number): VillainRangeRow[] {
  const preflop = { street: VOV_STREET.preflop, position: positionId };
  /** Hands, not decisions: one hand may hold several. */
  function countHands(where: Where) {
    const hands = new Map<number, Set<number>>();
    // The street and the position always apply; `where` adds the spot and the action to them.
    for (const row of selectDecisions(decisions, { ...preflop, ...where })) {
      const handClass = decisions.handClass[row]!;
      hands.set(handClass, (hands.get(handClass) ?? new Set()).add(decisions.handId[row]!));
    }
    // Returns a lookup rather than the map, so that a starting hand he never held in this way
    // gives 0.
    return (handClass: number) => hands.get(handClass)?.size ?? 0;
  }
  // All hands from this position, whatever he did with them. Those he folded are in here but in
  // none of the columns below, so the columns need not add up to the total.
  const total = countHands({});
  const rfi = countHands({ spotType: OPEN_SPOT, action: AGGRESSIVE });
  const threeBet = countHands({ spotType: THREE_BET_SPOTS, action: RAISES });
  // The same spots as for the 3-bets, answered with a call. In the same way a limp is a call where
  // he could have opened.
  const coldCall = countHands({ spotType: THREE_BET_SPOTS, action: VOV_ACTION.CALL });
  const limp = countHands({ spotType: OPEN_SPOT, action: VOV_ACTION.CALL });
  // Starts from the dictionary and not from the decisions, so a class that it does not know never
  // becomes a row. Hands that he did not hold from this position are taken out by their total of
  // 0.
  return [...handClasses.values()]
    .map(({ id, label }) => ({
      handLabel: label,
      total: total(id),
      rfi: rfi(id),
      threeBet: threeBet(id),
      coldCall: coldCall(id),
      limp: limp(id),
    }))
    .filter(row => row.total > 0)
    .sort((a, b) => b.total - a.total);
}
