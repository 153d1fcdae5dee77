import { groupBy } from '../../../figures/groupBy';
import { type ActionKind, isSizedAggression } from '../../../poker/actionCodes';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import { swapComboCards } from '../../../poker/startingHands';
import type { WeightedCombo } from '../../../poker/weightedCombos';
import { orderedCombo } from '../../../solver/hands';
import { allOf } from '../../../words/forms';
import { handArchetypeOf, isDrawArchetype, isValueArchetype } from '../../archetype';
import { exampleClasses } from '../../blockerImpact';
import { inBb } from '../../commentRules';
import { openCallOf, wantedWords } from '../../price/openCall';
import { answerByPrice, rangeBefore, strongHandsOf } from '../../price/priceAnswer';
import { comparedWith } from '../../strengths';
import { strongestOf, withoutCards } from '../../strongest';
import { kindOf, percent } from '../hands/kinds';
import { drawPriceWords, missingWhenHit, shortOutsWords } from '../hands/outs';
import { partOf } from '../spot/ranges';
import type { StudiedPlay } from '../spot/studiedPlays';
import type { LikelyHands } from './likelyHands';

export type LikelyAnswer = {
  /** What is right there. Several where they are about as good. */
  best: ActionKind[];
  /** "Bet for value" */
  headline: string;
  reason: string;
  /** How much to bet. */
  size?: string;
};

/** What to do with a hand where no solve knows the pot: by the price of a bet, and else by what is likely to pay one. */
export const likelyAnswerAt = (spot: LikelyHands): LikelyAnswer =>
  spot.input.potOdds.isFacingBet ? answerToBet(spot) : ownBet(spot);

/** Who wins so often against strong hands raises before the river, too. */
const RAISE_FROM = 0.6;
/** In equity. What one wants beyond the price while more can be bet. */
const FOR_LATER = 0.05;

function answerToBet({ node, combo, input }: LikelyHands): LikelyAnswer {
  const { potOdds, stack_bb: leftBb } = input;
  const { board } = node;
  const priced = answerByPrice(node, combo, input, []);
  if (priced) {
    const isEither = priced.headline.startsWith('Call or raise');
    const best =
      priced.best === null ? (['call', 'fold'] as const) : isEither ? (['call', 'raise'] as const) : [priced.best];
    return { best: [...best], headline: priced.headline, reason: priced.sentence };
  }
  if (!potOdds.isFacingBet) throw new Error('answerToBet: nobody has bet');
  const draw = isDrawArchetype(handArchetypeOf(combo, board)) && missingWhenHit(combo, board, potOdds, leftBb);
  const ofDraw = draw && drawPriceWords(combo, board, potOdds, leftBb);
  if (draw && ofDraw) {
    // Two streets can bring as much as the pot after the call, and one a little less.
    const mostBb = board.length === 3 ? potOdds.potBB + potOdds.betAmountBB : potOdds.potBB;
    const isCall = draw.missingBb <= Math.min(leftBb, mostBb);
    return {
      best: [isCall ? 'call' : 'fold'],
      headline: isCall ? 'Call' : 'Fold',
      reason: ofDraw.replaceAll('**', ''),
    };
  }
  const all = withoutCards(rangeBefore(node, otherSide(node.actor)), combo);
  const strong = strongHandsOf(node, combo, potOdds);
  const [most, least] = [all, strong].map(range => equityOf(combo, range, board)) as [number, number];
  const name = nameOf(combo);
  const wanted = potOdds.requiredEquity + (leftBb > 0 ? FOR_LATER : 0);
  const figures = `A call needs ${potOdds.impliedOddsPercentage}% equity. ${name} has ${percent(most)} against all that he is likely to have, and ${percent(least)} against strong hands alone.`;
  if (least >= RAISE_FROM && leftBb > 0)
    return {
      best: ['raise'],
      headline: 'Raise',
      reason: `${figures} So worse hands pay a raise, and draws don't get the next card cheaply.`,
    };
  if (least >= wanted) return { best: ['call'], headline: 'Call', reason: figures };
  if (most < wanted) return { best: ['fold'], headline: 'Fold', reason: figures };
  const open = openCallOf(combo, board, potOdds, { all, strong, solved: [] });
  const lean = open ? open.lean : least > potOdds.requiredEquity ? 'call' : 'fold';
  return {
    best: lean ? [lean] : ['call', 'fold'],
    headline: lean ? `Rather ${lean}` : "It's close",
    reason: open ? `${figures} ${wantedWords(open)} ${open.reason}` : figures,
  };
}

/** Who wins half of the time when called is paid by worse hands as often as by better ones. */
const VALUE_FROM = 0.5;
const CLEAR_VALUE_FROM = 0.6;
/** So much a hand wins at a showdown that it needs no bluff. */
const SHOWDOWN_FROM = 0.4;
/** A bluff of half the pot pays when it works so often. */
const BLUFF_WORKS_FROM = 1 / 3;

/**
 * With which hands he is likely to call a bet of such a share of the pot: those that win the most. Two of three hands go on against half the
 * pot, and every other one against the whole.
 */
export const payersOf = ({ node, combo }: Pick<LikelyHands, 'node' | 'combo'>, potShare: number): WeightedCombo[] =>
  strongestOf(
    withoutCards(rangeBefore(node, otherSide(node.actor)), combo),
    rangeBefore(node, node.actor),
    node.board,
    1 / (1 + potShare),
  );

export const isAmong = (best: readonly ActionKind[], played: ActionKind) =>
  best.some(one => one === played || (isSizedAggression(one) && isSizedAggression(played)));

/** Whether nothing was better than what was played there. */
export function isRight(spot: LikelyHands, { best }: LikelyAnswer, { action }: StudiedPlay): boolean {
  const { type, allin } = action;
  if (isAmong(best, type as ActionKind)) return true;
  return type === 'raise' && raiseInstead(spot, best, [allin ? 'all-in' : type])?.isFine === true;
}

/** What speaks against a raise, or for it, where something else is at least as good. Null where it can't be made. */
export function raiseInstead(
  { combo, node, input }: Omit<LikelyHands, 'opponent'>,
  best: readonly ActionKind[],
  actions: readonly ActionKind[],
): { isFine: boolean; text: string } | null {
  const { potOdds, stack_bb: leftBb } = input;
  if (!potOdds.isFacingBet || leftBb <= 0) return null;
  const facedBb = potOdds.raiseToBB ?? potOdds.betAmountBB;
  const toBb = actions.includes('all-in') ? facedBb + leftBb : Math.min(facedBb + leftBb, 3 * facedBb);
  const riskBb = toBb - facedBb + potOdds.betAmountBB;
  const wanted = riskBb / (riskBb + potOdds.potBB);
  const works = percent(wanted);
  const archetype = handArchetypeOf(combo, node.board);
  const isDrawing =
    node.board.length < 5 && archetype.drawFlags.some(one => one !== 'BACKDOOR_FD' && one !== 'GUTSHOT');
  if (isDrawing && wanted <= MOST_FOLDS)
    return {
      isFine: true,
      text: `**A raise is fine, too, as a bluff with outs.** To ${inBb(toBb)} it has to work ${works} of the time, and less since it can still win when called. ${shortOutsWords(combo, node.board)} Without a raise:`,
    };
  const calledBb = potOdds.potBB + potOdds.betAmountBB;
  const isShallow = node.board.length < 5 && !potOdds.isFacingRaise && leftBb <= SHALLOW * calledBb;
  if (isShallow && isValueArchetype(archetype) && best.includes('call'))
    return {
      isFine: true,
      text: `**A raise is fine, too.** After a call ${inBb(leftBb)} would be left beside a pot of ${inBb(calledBb)}, and with so little top pair or better can go all-in.`,
    };
  const callers = strongestOf(strongHandsOf(node, combo, potOdds), rangeBefore(node, node.actor), node.board, 1 / 2);
  const paid = equityOf(combo, callers, node.board);
  const figure = `Against the strong hands that would pay it ${nameOf(combo)} has ${percent(paid)}`;
  return paid >= VALUE_FROM
    ? { isFine: true, text: `**A raise is as good.** ${figure}.` }
    : {
        isFine: false,
        text: `**Don't raise.** ${figure}, and as a bluff a raise to ${inBb(toBb)} has to work ${works} of the time.`,
      };
}

/** In pots. With less behind, top pair is good enough for all the chips. */
const SHALLOW = 2;
/** Nobody who has bet folds more often than that. */
const MOST_FOLDS = 2 / 3;

function ownBet(spot: LikelyHands): LikelyAnswer {
  const { node, combo, opponent, input } = spot;
  const { board } = node;
  const name = nameOf(combo);
  const archetypeOf = (one: string) => handArchetypeOf(one, board);
  const his = withoutCards(rangeBefore(node, otherSide(node.actor)), combo);
  const payers = payersOf(spot, 1 / 2);
  const [paid, all] = [payers, his].map(range => equityOf(combo, range, board)) as [number, number];
  const against = `${name} has ${percent(paid)} against the hands with which ${opponent} is likely to call half the pot`;
  const isMade = archetypeOf(combo).madeTier !== 'HighCard';
  if (paid >= VALUE_FROM && isMade) {
    const differenceOf = comparedWith(combo, board);
    const worse = payers.filter(one => differenceOf(one.combo) < 0 && archetypeOf(one.combo).madeTier !== 'HighCard');
    const paying = [...groupBy(worse, one => kindOf(one.combo, board))]
      .toSorted(([, a], [, b]) => partOf(b, worse) - partOf(a, worse))
      .slice(0, MOST_TOLD)
      .map(([kind, some]) => `${kind} like ${exampleClasses(some.map(({ combo }) => combo))[0]}`);
    const isLarge =
      isValueArchetype(archetypeOf(combo)) && equityOf(combo, payersOf(spot, 1), board) >= CLEAR_VALUE_FROM;
    const { potOdds, stack_bb: leftBb } = input;
    const sizeBb = potOdds.potBB * (isLarge ? 2 / 3 : 1 / 2);
    const size =
      sizeBb >= leftBb
        ? `With so little left, go all-in: ${inBb(leftBb)}.`
        : `${isLarge ? 'Some two thirds of the pot is a good size' : 'Half the pot is enough'}: ${inBb(sizeBb)}.`;
    const paidBy = paying.length > 0 ? ` Worse hands that pay are ${allOf(paying)}.` : '';
    return { best: ['bet'], headline: 'Bet for value', reason: `${against}.${paidBy} ${size}`, size };
  }
  if (all >= SHOWDOWN_FROM && (isMade || board.length === 5))
    return {
      best: ['check'],
      headline: 'Check',
      reason: `${against}, and ${percent(all)} against all that he is likely to have. So mostly better hands pay a bet, and a cheap showdown suits yours.`,
    };
  const unpaired = his.filter(one => archetypeOf(one.combo).madeTier === 'HighCard');
  const share = partOf(unpaired, his);
  const isBluff = share >= BLUFF_WORKS_FROM;
  return {
    best: isBluff ? ['bet', 'check'] : ['check'],
    headline: isBluff ? 'Bet half the pot as a bluff, or check' : 'Check',
    reason:
      `A bluff of half the pot has to work ${percent(BLUFF_WORKS_FROM)} of the time, and ${opponent} has no pair in ${percent(share)} of the hands that he is likely to hold. ${shortOutsWords(combo, board)}`.trim(),
  };
}
const MOST_TOLD = 3;

/** "AcKd", as everywhere else. */
export const nameOf = (combo: string) => swapComboCards(orderedCombo(combo));

const equityOf = (combo: string, range: readonly WeightedCombo[], board: readonly string[]) =>
  comboEquityVsRange(combo, range, board)?.equity ?? 1;
