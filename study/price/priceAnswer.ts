import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { actionKindOf } from '../../poker/actionCodes';
import { type Card, cardCode } from '../../poker/cards';
import { chipsToBb } from '../../poker/numberFormats';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { rankCodes } from '../../poker/ranking';
import { otherSide, type SolveSide } from '../../poker/solverNode';
import { handClassOfCombo, handGridNames, liveCombosOfClass, swapComboCards } from '../../poker/startingHands';
import type { WeightedCombo } from '../../poker/weightedCombos';
import { orderedCombo } from '../../solver/hands';
import type { StreetNode, StreetReach } from '../../solver/street';
import { callAgainst } from '../allIn/allInAnswer';
import { allInHeadline, allInSentence } from '../allIn/allInWords';
import { cardsOf, handArchetypeOf, isValueArchetype } from '../archetype';
import { labelOf, lossPctOf, type PlayGrade } from '../grading';
import type { HeroDecision, SnapshotInput } from '../heroDecisions';
import { reachOf } from '../nodePolicy';
import { callWorthOf } from '../preflop/callWorth';
import { isRareLine, shareThatComes } from '../rareLine';
import { theSeat } from '../seatLabels';
import { firstPartOf, withoutCards } from '../strongest';
import { bluffsWantedIn, type OpenCall, openCallOf } from './openCall';
import { DEAR_FROM, type PotOdds } from './potOdds';

/** In equity against the hands that call a raise. Who wins two of three times can bear that some of them raise again. */
const RAISE_BETTER_FROM = 2 / 3;
/** Whether a bet is answered by its price alone, whatever a solve says. */
export const isDear = ({ potOdds }: Pick<SnapshotInput, 'potOdds'>) => potOdds.requiredEquity > DEAR_FROM;

/** What follows from the price of a call, and from what the opponent came to the street with. */
export type PriceAnswer = {
  headline: string;
  sentence: string;
  /** Null where it is close. */
  best: 'call' | 'fold' | 'raise' | null;
  /** What `best` goes by where it depends on what he bets with. */
  open: OpenCall | null;
  /** What a fold and a call give up at least. Null where nobody knows. */
  lossBb: Record<'call' | 'fold', number | null>;
};

/**
 * What to answer to a bet after the flop of which the solve knows nothing. Before the river that can be said of an all-in alone, and of
 * bets that are as dear: what comes later counts for little there. Null for any other decision. `solved` are the hands with which the
 * solver makes the bet, if any.
 */
export function answerByPrice(
  node: StreetNode,
  combo: string,
  { potOdds, positions, next_to_act, stack_bb }: SnapshotInput,
  solved = solvedBettors(node),
): PriceAnswer | null {
  const { actor, board, history } = node;
  if (!potOdds.isFacingBet) return null;
  // The solve may read a bet so that leaves half of a stack behind.
  const isSolvedAllIn = actionKindOf(history.at(-1) ?? '') === 'all-in';
  const isAllIn = isSolvedAllIn && stack_bb <= potOdds.betAmountBB;
  if (!isAllIn && !isDear({ potOdds }) && board.length < 5) return null;
  const opponent = positions[otherSide(next_to_act)];
  const all = rangeBefore(node, otherSide(actor));
  const strong = strongHandsOf(node, combo, potOdds);
  const against = [
    { words: `all hands with which ${theSeat(opponent)} came here`, range: all },
    { words: 'strong hands alone', range: strong },
  ];
  const equityAgainst = (range: WeightedCombo[]) => comboEquityVsRange(combo, range, board)?.equity;
  const equities = against.flatMap(({ range }) => equityAgainst(range) ?? []);
  if (equities.length < against.length) return null;
  const name = swapComboCards(orderedCombo(combo));
  const { betAmountBB: callBb, potBB: potBb, requiredEquity, impliedOddsPercentage: neededPct } = potOdds;
  const own = callAgainst(equities, requiredEquity);
  // He gets back half of the pot at least, and has paid less than that.
  const isUnbeaten = board.length === 5 && strong.every(held => equityAgainst([held])! >= 0.5);
  if (isUnbeaten) own.best = 'call';
  const bluffShare = bluffsWantedIn(equities[1]!, requiredEquity);
  // People bluff more or less than the solver. Where that changes nothing, its own bets tell what to do.
  const isUsualBet = own.best === null && !isAllIn && !isDear({ potOdds });
  const bettors = isUsualBet ? solved.map(held => ({ ...held, isBeaten: equityAgainst([held]) === 1 })) : [];
  const equityIf = (bluffing: number) =>
    equityAgainst(
      bettors.map(({ isBeaten, ...held }) => ({ ...held, weight: held.weight * (isBeaten ? bluffing : 1) })),
    );
  const [fewer, usual, more] = [1 / 2, 1, 2].map(equityIf);
  const isClear = usual !== undefined && (fewer! > requiredEquity || more! < requiredEquity);
  if (isClear) own.best = usual > requiredEquity ? 'call' : 'fold';
  const isFullHouse = handArchetypeOf(combo, board).madeTier === 'FullHouse';
  const fewBluffs = isFullHouse ? FEW_WORSE : potOdds.isFacingRaise ? 0 : FEW_BLUFFS;
  const isSolvedFold = usual !== undefined && usual < requiredEquity;
  const isNearlySafe = own.best === null && board.length === 5 && bluffShare <= fewBluffs && !isSolvedFold;
  if (isNearlySafe) own.best = 'call';
  const open = own.best === null ? openCallAt(node, combo, potOdds, solved) : null;

  const worthOf = (equity: number) => equity * (potBb + callBb) - callBb;
  const [least, most] = [Math.min(...equities), Math.max(...equities)];
  // Where nobody can win more than half, a raise wins nothing.
  const canRaise = !isSolvedAllIn && stack_bb > 0 && own.best === 'call' && most > 0.5;
  // A raise is called by the better half of what he bets with.
  const raisedEquity = canRaise ? equityAgainst(firstPartOf(strong, 1 / 2))! : 0;
  const raise = raiseBesideCall(raisedEquity, board);
  const answer = {
    play: 'call' as const,
    versus: opponent,
    isOnlyChoice: true,
    isTournament: false,
    hands: { [name]: own },
    neededPct,
    against,
    opponents: 1,
    bets: isAllIn ? 'goes all-in' : 'bets',
    raise,
    bluffShare: isNearlySafe && bluffShare > 0 ? bluffShare : null,
    solvedPct: isClear ? usual * 100 : null,
    open,
  };
  // With the smallest raise he wins as much again from half of what is bet, which is called.
  const raisedBb = Math.min(callBb, stack_bb, chipsToBb(node[`stack_${otherSide(actor)}`]));
  const leastRaiseBb = (raisedBb * (2 * raisedEquity - 1)) / 2;
  return {
    headline: allInHeadline(answer, name),
    sentence: allInSentence(answer, name),
    best: raise === 'better' ? 'raise' : own.best === 'all-in' ? null : (own.best ?? open?.lean ?? null),
    open,
    lossBb: {
      fold: open || isNearlySafe || (isClear && own.best === 'call') ? null : own.best === 'call' ? worthOf(least) : 0,
      call:
        open || (isClear && own.best === 'fold')
          ? null
          : own.best === 'fold'
            ? -worthOf(most)
            : raise !== 'better'
              ? 0
              : isUnbeaten
                ? leastRaiseBb
                : null,
    },
  };
}

/** Who bets less often has learned it for few hands. */
const SELDOM_BET = 0.02;

/** The hands with which the solver makes the bet that is faced. None where it hardly ever does so. */
function solvedBettors(node: StreetNode): WeightedCombo[] {
  const side = otherSide(node.actor);
  return isRareLine(node) || shareThatComes(node[`range_${side}`]) < SELDOM_BET ? [] : reachOf(node, side);
}

/** What to do where that depends on how much he bluffs. */
const openCallAt = (
  node: StreetNode,
  combo: string,
  potOdds: FacedOdds,
  solved = solvedBettors(node),
): OpenCall | null =>
  openCallOf(combo, node.board, potOdds, {
    all: withoutCards(rangeBefore(node, otherSide(node.actor)), combo),
    strong: strongHandsOf(node, combo, potOdds),
    // People don't bluff with so much as the solver does.
    solved: isDear({ potOdds }) ? [] : solved,
  });

/** Hardly anybody who bets the river bluffs less. */
const FEW_BLUFFS = 1 / 10;
/** Trips and flushes are no better than bluffs against a full house, and everybody bets so many of them. */
const FEW_WORSE = 1 / 3;

/**
 * So many of all hands may beat the one with which people bet without a bluff, divided by how many times as large the bet makes the pot:
 * they go all-in with top pair for one pot, with overpairs for four, and with two pair or better for ten. Nobody draws that line sharply.
 * After a raise fewer hands are about that could beat it.
 */
const BETTER_HANDS = { all: 0.35, played: 0.26 };
const SHARPNESS = 4;
/** In pots. Who raises has the hands with which he would have bet so much more. */
const RAISE_COUNTS = 2;
/** Beside his best hands. What he bets more seldom is no strong hand. */
const HARDLY_BET = 1 / 10;

/** The hands with which somebody makes a bet who doesn't bluff, the best first. */
export function strongHandsOf(node: StreetNode, combo: string, potOdds: FacedOdds): WeightedCombo[] {
  const { board, actor } = node;
  const { potBB: potBb, betAmountBB: callBb, isFacingRaise } = potOdds;
  const times = potBb / (potBb - callBb) + (isFacingRaise ? RAISE_COUNTS : 0);
  const range = withoutCards(rangeBefore(node, otherSide(actor)), combo);
  const most = Math.max(...range.map(({ weight }) => weight));
  // Players do wait with strong hands, so what was strong before counts in full, however seldom the solver would still have it.
  const before = board.slice(0, -1);
  const wasStrong = ({ combo }: WeightedCombo) => before.length > 2 && isValueArchetype(handArchetypeOf(combo, before));
  const isAnyTwo = range.some(({ combo }) => !isPlayed(handClassOfCombo(combo)));
  const beatenByOn = standingOn(board, isAnyTwo ? handGridNames : handGridNames.filter(isPlayed));
  const better = BETTER_HANDS[isAnyTwo ? 'all' : 'played'];
  const hands = range.map(held => {
    const beatenBy = beatenByOn(held.combo);
    return { held, beatenBy, bets: 1 / (1 + ((beatenBy * times) / better) ** SHARPNESS) };
  });
  const surest = Math.max(...hands.map(({ bets }) => bets));
  return hands
    .filter(({ bets }) => bets >= HARDLY_BET * surest)
    .sort((a, b) => a.beatenBy - b.beatenBy)
    .map(({ held, bets }) => ({ ...held, weight: (bets / surest) * (wasStrong(held) ? most : held.weight) }));
}

/** Only who has seen a flop for nothing has other hands. */
const isPlayed = (name: string) => callWorthOf(name) >= 0.25;

/**
 * Which part of every two cards beats a hand on a board. Those with which nobody comes there beat nothing: on a pair of sevens that is
 * seven-deuce after a raise.
 */
function standingOn(board: readonly Card[], played: readonly string[]): (combo: string) => number {
  const strengthOf = (combo: string) => rankCodes([...cardsOf(combo), ...board].map(cardCode));
  const strengths = played.flatMap(name => liveCombosOfClass(name, board)).map(strengthOf);
  const all = sumOf(handGridNames, name => liveCombosOfClass(name, board).length);
  return combo => {
    const own = strengthOf(combo);
    return sumOf(strengths, other => (other > own ? 1 : other === own ? 0.5 : 0)) / all;
  };
}
type FacedOdds = Extract<PotOdds, { isFacingBet: true }>;

/** By what he has against the hands that pay a raise. Before the river nobody knows what the better play is. */
function raiseBesideCall(equity: number, board: readonly Card[]): 'better' | 'as good' | null {
  if (board.length === 5 && equity >= RAISE_BETTER_FROM) return 'better';
  return equity >= 0.5 ? 'as good' : null;
}

/** How a fold or a call stands against such an answer. Null for a raise, and where it depends. */
export function gradeByPrice({ best, lossBb }: PriceAnswer, { action, input }: HeroDecision): PlayGrade | null {
  const { type } = action;
  if (!best || (type !== 'fold' && type !== 'call') || lossBb[type] === null) return null;
  const evLossBb = roundTo(lossBb[type], 2);
  const { potBB: potBb } = input.potOdds;
  return {
    playedCode: CODES[type],
    bestCode: CODES[best],
    label: labelOf(evLossBb, potBb),
    evLossBb,
    lossPct: lossPctOf(evLossBb, potBb),
  };
}
const CODES = { call: 'C', fold: 'F', raise: 'R' };

/** What somebody began the street with. */
export const rangeBefore = (node: StreetNode, side: SolveSide): WeightedCombo[] =>
  node[`range_${side}`].flatMap(({ combo, root_weight }: StreetReach) =>
    root_weight > 0 ? { combo, weight: root_weight } : [],
  );
