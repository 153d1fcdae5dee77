/*
 * Answers at what point a decision would turn: how often the other player must fold, how many
 * bluffs a call needs, or which hands alone make a call wrong. The actions named in the question
 * choose the path: a bet or raise leads to the sums on folds, a fold before the river to the range
 * that would force it, and the rest to what the call depends on. The helpers for folds and for
 * ranges give null when the solve lacks what they need, and the caller then takes another answer.
 * Equities come both as fractions and as percentages here, so each comparison has to keep to one
 * of them.
 */
import { sumOf } from '../../figures/sums';
import { type ActionKind, inThirdPerson, isSizedAggression } from '../../poker/actionCodes';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { otherSide } from '../../poker/solverNode';
import { handClassOfCombo } from '../../poker/startingHands';
import { allOf, capitalized, countOf } from '../../words/forms';
import { handArchetypeOf } from '../archetype';
import { inBb } from '../commentRules';
import { leastLossBb } from '../grading';
import { OWN_CHOICE_FROM } from '../knownValues';
import { codeWords, nounWords } from '../playWords';
import { neededEquity, type PotOdds } from '../price/potOdds';
import { rangeBefore } from '../price/priceAnswer';
import { comparedWith } from '../strengths';
import type { DecisionSpot } from './decisionSpot';
import { beside, kindsOf, madeWords, NO_RANGES, weigh } from './makeUp';
import { mixOfCombo, mostPlayed, percent, resultWords, shareOfType } from './mix';
import { codesMeant } from './otherLines';
import { foldsForAllInWords, isAllInBeyond } from './ownAllIn';
import type { CoachQuestion } from './question/coachQuestion';
import { answerTo, foldsTo } from './source/playSums';

type FacedOdds = Extract<PotOdds, { isFacingBet: true }>;

export const BY_PLAYER = 'Call against who bluffs a lot, and fold against who only bets strong hands.';

/**
 * "What would he have to be shoving for a fold?" asks with `fold` among the actions, and "How often must he fold for the all-in to be as
 * good as the call?" with both plays.
 */
export function turningWords(spot: DecisionSpot, question: CoachQuestion): string {
  const { actions } = question;
  if (actions.some(isSizedAggression)) {
    // An all-in named alone asks about its folds as such. Named beside another play it is treated
    // so only if `isAllInBeyond` holds; otherwise the two plays are compared by what they win.
    const isOfAllIn = actions.includes('all-in') && (actions.length === 1 || isAllInBeyond(spot));
    return isOfAllIn ? foldsForAllInWords(spot) : (foldsToMatch(spot, actions) ?? NO_FOLDS);
  }
  // On the river the hand beats the others or doesn't, and the bluffs decide.
  const isOfFold = actions.includes('fold') && spot.node.board.length < 5;
  // `foldedAgainst` gives null where no bet is faced or no hands are left to the other player, and
  // the question then falls through to the general answer.
  return (isOfFold && foldedAgainst(spot)) || dependsOn(spot, question);
}

/** "What does it depend on?" Against a bet, on how many worse hands he makes it with. "Which bluffs is he missing?" is about the other one. */
function dependsOn(spot: DecisionSpot, { isAboutOpponent, actions }: CoachQuestion): string {
  const { node, combo, opponent, decision, block } = spot;
  const { potOdds, stack_bb: leftBb } = decision.input;
  const equityPct = block().handFeatures?.equityVsRange;
  const mix = mixOfCombo(node, combo);
  // The loose comparison with null lets an equity of 0% through, which is a real value and no
  // missing one.
  if (!potOdds.isFacingBet || equityPct == null || !mix) return NO_RANGES;
  const neededPct = potOdds.impliedOddsPercentage;
  if (node.board.length < 5) {
    const best = mostPlayed(mix);
    const price = `${neededEquity(potOdds)} ${combo} has ${equityPct}% against the hands with which ${opponent} bets here.`;
    // One play takes nearly the whole mix, so neither bluffs nor later bets would be worth naming
    // as the turning point.
    if (best.share > 1 - OWN_CHOICE_FROM)
      return `**On little.** The solver ${inThirdPerson(best.type)} ${percent(best.share)} of the time. ${price}`;
    // Without a made pair the hand lives on improving, but only money left behind can still be won
    // after a hit. With no stack left even such a hand depends on the bluffs.
    const isDrawing = handArchetypeOf(combo, node.board).madeTier === 'HighCard';
    return isDrawing && leftBb > 0
      ? `**On what you win when you hit.** ${price} Call against who pays you then, and fold against who doesn't.`
      : `**On how often he bluffs${leftBb > 0 ? ', and on the bets to come' : ''}.** ${price} ${BY_PLAYER}`;
  }
  if (isAboutOpponent) return bluffsMissing(spot, equityPct);
  const point = actions.includes('fold') ? 'When he bluffs too little' : 'On how often he bluffs';
  const lead = `**${point}.** A call pays as soon as you beat **${neededPct}%** of the hands with which ${opponent} bets. In the solve you beat ${equityPct}%`;
  // What a call wins or loses on average: the distance from the needed equity times the pot after
  // the call. With 30bb in the pot, 10bb to call and 30% against the needed 25%, that is 0.05 × 40
  // = 2bb.
  const leadBb = (Math.abs(equityPct - neededPct) / 100) * (potOdds.potBB + potOdds.betAmountBB);
  const isFold = equityPct < neededPct;
  const folds = shareOfType(mix, 'fold')!;
  // Clear takes both: a lead that is large enough for the pot, and a solver that nearly always
  // plays to the same side. If either fails, the answer calls it close.
  const isClear =
    leadBb >= leastLossBb('inaccuracy', potOdds.potBB) && (isFold ? folds : 1 - folds) > 1 - OWN_CHOICE_FROM;
  return isClear ? `${lead}, so it is ${isFold ? 'a fold' : 'no fold'}.` : `${lead}, which is close. ${BY_PLAYER}`;
}

/** How many it would take for a call, and which hands without a pair he checks instead. */
function bluffsMissing({ combo, opponent, before, decision }: DecisionSpot, equityPct: number): string {
  // The cast rests on `dependsOn`, which has already returned where no bet is faced.
  // `requiredEquity` is a fraction, while `equityPct` and `neededPct` are percentages.
  const { requiredEquity, impliedOddsPercentage: neededPct } = decision.input.potOdds as FacedOdds;
  const beaten = `You beat ${equityPct}% of the hands with which ${opponent} bets, and a call needs ${neededPct}%.`;
  if (equityPct >= neededPct) return `**None.** ${beaten}`;
  // The hands he could have bluffed with are read from his own decision before this one. Without
  // that node, or without a check in its menu, only the equities can be told.
  if (!before?.node.menu.includes('X')) return beaten;
  const { menu, combos, board } = before.node;
  const differenceOf = comparedWith(combo, board);
  const all = beside(combo, Object.values(combos).flat());
  const bet = menu.indexOf(before.code);
  const betting = sumOf(all, one => one.input_weight * one.frequencies[bet]!);
  // Added bluffs, all of them beaten, raise both the beaten hands and the total, so x solves
  // (equity × betting + x) / (betting + x) = required. With a betting weight of 40, 20% equity and
  // 25% needed, x = 40 × 0.05 / 0.75 ≈ 2.7.
  const missing = (betting * (requiredEquity - equityPct / 100)) / (1 - requiredEquity);
  // The weight is turned into whole combos by the largest weight that one hand has: 2.7 at a
  // weight of 1 gives 3. At least one is named, since the equity does fall short here.
  const count = Math.max(1, Math.round(missing / Math.max(...all.map(one => one.input_weight))));
  // A negative difference means a hand weaker than the player's. Only such hands raise his equity
  // when they are bet, so stronger ones without a pair stay out.
  const checked = all
    .filter(one => differenceOf(one.combo) < 0 && handArchetypeOf(one.combo, board).madeTier === 'HighCard')
    .map(one => ({ combo: one.combo, weight: one.input_weight * one.frequencies[menu.indexOf('X')]! }))
    .filter(({ weight }) => weight > 0);
  const most = kindsOf(checked, one => handClassOfCombo(one.combo)).slice(0, MOST_NAMED);
  const instead =
    most.length > 0
      ? ` Without a pair he checks above all ${allOf(most.map(({ name }) => name))}, and could bluff with them.`
      : '';
  return `**${countOf(count, 'combo')} more.** ${beaten}${instead}`;
}
const MOST_NAMED = 5;

/** Fewer hands than that change nothing. */
const FEW = 0.01;

/** With which hands alone the other one makes a call wrong: the strongest kinds of all that he came with. Null without a bet. */
function foldedAgainst({ node, combo, opponent, decision, block }: DecisionSpot): string | null {
  const { potOdds } = decision.input;
  const hands = beside(combo, rangeBefore(node, otherSide(node.actor)));
  if (!potOdds.isFacingBet || hands.length === 0) return null;
  const total = weigh(hands);
  // The kinds must end up ordered from strongest to weakest, because everything below takes the
  // first so many of them as the strongest range. Each carries its own equity, so no range has to
  // be computed anew.
  const strengthOf = comparedWith(combo, node.board);
  const kinds = kindsOf(hands, one => madeWords(one.combo, node.board))
    .filter(({ weight }) => weight / total >= FEW)
    .map(kind => ({ ...kind, equity: comboEquityVsRange(combo, kind.some, node.board)?.equity ?? 0 }))
    .toSorted((a, b) => strengthOf(b.some[0]!.combo) - strengthOf(a.some[0]!.combo));
  // Kinds count by their weight: weights 3 and 1 with equities 0.1 and 0.5 give 0.2. The count
  // must be at least 1, or the division is 0 by 0.
  const equityOf = (count: number) => {
    const some = kinds.slice(0, count);
    return sumOf(some, ({ weight, equity }) => weight * equity) / sumOf(some, ({ weight }) => weight);
  };
  const needed = `A call needs ${potOdds.impliedOddsPercentage}% equity`;
  // The longest run of strongest kinds that still leaves too little equity. If the runs give 0.10,
  // 0.22 and 0.35 and 0.30 is needed, the last index below is 1, so `folded` is 2 and `next` is
  // the third kind. No match gives -1 + 1 = 0.
  const folded = kinds.findLastIndex((_, place) => equityOf(place + 1) < potOdds.requiredEquity) + 1;
  const [strongest, next] = [kinds[0]!, kinds[folded]];
  if (folded === 0)
    return `**No range is so strong.** ${needed}, and even against ${strongest.name} alone ${combo} has ${percent(strongest.equity)}.`;
  // With no kind left over, even the whole range he came with leaves too little equity. This has
  // to return before `next.name` is read below.
  if (!next)
    return `**Any.** ${needed}, and ${combo} has ${percent(equityOf(folded))} against all hands with which ${opponent} came here.`;
  const names = allOf(kinds.slice(0, folded).map(({ name }) => name));
  const solved = block().handFeatures?.equityVsRange;
  const own = solved == null ? '' : ` Against the hands with which the solver does so it has ${solved}%.`;
  return `**Nothing but ${names}.** ${needed}, and ${combo} has ${percent(equityOf(folded))} against these alone. With ${next.name} among them it has ${percent(equityOf(folded + 1))}.${own}`;
}

const NO_FOLDS = "The solve doesn't know what he does against that, so it can't tell how often he must fold.";

/** The folds at which a bet wins as much as another play: what they win, and what is left when he goes on. */
function foldsToMatch(spot: DecisionSpot, actions: readonly ActionKind[]): string | null {
  const { node, combo, opponent, decision } = spot;
  const mix = mixOfCombo(node, combo) ?? [];
  // Several codes of the menu can fit the actions asked about, such as bets of different sizes.
  // The one that the solver plays most with this hand stands for them, and null means that none
  // fits.
  const playOf = (isAsked: (type: ActionKind) => boolean) => {
    const asked = mix.filter(({ code }) =>
      actions.some(type => isAsked(type) && codesMeant(node.menu, type).includes(code)),
    );
    return asked.length > 0 ? mostPlayed(asked) : null;
  };
  const bet = playOf(isSizedAggression);
  const other = playOf(type => !isSizedAggression(type));
  const his = bet && answerTo(spot, bet);
  // The comparison needs his answer to the bet and the value of both plays. Without any of them
  // the caller says that the solve can't tell.
  if (!his || bet.evBb === null || other?.evBb == null) return null;
  const folds = foldsTo(his, combo)[1];
  const { potBB } = decision.input.potOdds;
  // The bet's value is folds × pot + (1 − folds) × rest, solved for the rest. A bet worth 4bb into
  // a pot of 10bb with 50% folds leaves (4 − 5) / 0.5 = −2bb when he goes on.
  const goneOnBb = (bet.evBb - folds * potBB) / (1 - folds);
  // The same equation solved for the folds, with the other play's value in place of the bet's. If
  // that is 1bb, the folds wanted are (1 + 2) / (10 + 2) = 25%.
  const wanted = (other.evBb - goneOnBb) / (potBB - goneOnBb);
  const [betName, otherName] = [bet, other].map(({ code }) => nounWords(codeWords(code)));
  const sum = `${capitalized(otherName!)} ${resultWords(other)}. ${capitalized(betName!)} wins the ${inBb(potBB)} in the pot when he folds, and ${resultWords({ evBb: goneOnBb, isRough: false })} on average when he doesn't.`;
  // The two checks keep `wanted` a real share: past them the other play is worth more than the
  // rest and less than the pot, so the result lies between 0 and 1.
  if (goneOnBb >= other.evBb) return `**He needn't fold at all.** ${sum}`;
  // What the folds win is the pot alone.
  if (other.evBb >= potBB) return `**No folds are enough.** ${sum}`;
  return `**${percent(wanted)}** of the time. ${sum} In the solve ${opponent} folds ${percent(folds)} of the hands that your cards leave him.`;
}
