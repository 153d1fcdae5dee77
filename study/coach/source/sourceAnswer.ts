import { roundTo } from '../../../figures/rounding';
import { actionKindOf, actionSizeOf, isSizedAggression } from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import type { StreetNode } from '../../../solver/street';
import { capitalized } from '../../../words/forms';
import { inBb } from '../../commentRules';
import { isOwnChoice, leastLossBb } from '../../grading';
import { NO_GRADE_REASONS } from '../../noGrade';
import { codeWords, nounWords } from '../../playWords';
import { answerByPrice } from '../../price/priceAnswer';
import type { StudyDecision } from '../../studyRecords';
import { missingWhenHit, outsOf, outsWords } from '../cards/outs';
import { type DecisionSpot, hisHandsWords } from '../decisionSpot';
import { mixOfCombo, mixWords, mostPlayed, type Play, percent, resultWords } from '../mix';
import { OPPONENT_ANSWERS } from '../opponent/opponentAnswers';
import { codeFor, codesMeant } from '../otherLines';
import type { AskedSubject, CoachQuestion } from '../question/coachQuestion';
import { bluffsSum, bluffsWanted, equitiesAgainstBet } from '../rareAnswers';
import { isRareSpot } from '../rareSpot';
import { composedWords } from './composedRange';
import { chanceSum, equityWords, foldsNeededSum, missingSum, namedFigure } from './knownFigures';
import { heldBy, playSum, priceSum } from './playSums';

/** These answers count the hands of the other one, without those that the player's own cards rule out. */
const OF_HELD_HANDS: readonly AskedSubject[] = ['opponentRange', 'standing', 'replyHands', 'bluffs', 'valueBets'];
/** These count whole ranges. */
const OF_RANGES: readonly AskedSubject[] = [
  ...(['reply', 'hisReason', 'rangeDuel', 'rangeAdvantage', 'board', 'bettingRange', 'defence', 'frequency'] as const),
];
/** These tell how much better one play is than another. */
const OF_DIFFERENCE: readonly AskedSubject[] = [
  ...(['choice', 'comparison', 'options', 'sizing', 'verdict', 'mistakes', 'review'] as const),
];

const ROUNDED = 'Each figure is rounded by itself, so a sum can be off by 0.1.';
const HOW_SOLVED =
  'The solver lets both sides play against each other until neither could win more by playing otherwise.';

/** How the figures of the answer before come about: "Where does that 25% come from?" */
export function sourceWords(spot: DecisionSpot, question: CoachQuestion): string {
  const { explained, figures, holdings } = question;
  // The sums are those of the player's own hand.
  if (holdings.length > 0) return `${HOW_SOLVED} ${countedWords(spot)}`;
  const mix = mixOfCombo(spot.node, spot.combo) ?? [];
  const measured = explained === 'asGood' && measureWords(spot, playMeant(spot, question, mix), mix);
  if (measured) return measured;
  // Who names several finds that they don't fit, and that the whole sum tells.
  const isUnfit = figures.length > 1;
  const told = !isUnfit && (namedFigure(spot, mix, figures) ?? (explained && ofSubject(spot, explained)));
  if (told) return told;
  if (mix.length === 0) return `${HOW_SOLVED} ${countedWords(spot)}`;
  const play = playMeant(spot, question, mix);
  const bluff = playSum(spot, play) ? null : bluffSum(spot, play);
  if (bluff) return bluff;
  const isOfPrice = isUnfit && play.type === 'call';
  const other = explained && !isOfPrice && OF_DIFFERENCE.includes(explained) ? rivalOf(play, mix) : undefined;
  const sums = [play, ...(other ? [other] : [])].flatMap(one => playSum(spot, one) ?? []);
  if (sums.length === 0) return [priceSum(spot.decision.input.potOdds), HOW_SOLVED].filter(Boolean).join(' ');
  // "Only 2% bluffs, and I have 55%?" Worse hands bet, too.
  const isOfHands = isUnfit && explained && OF_HELD_HANDS.includes(explained) && spot.node.menu.includes('F');
  const standing = isOfHands && OPPONENT_ANSWERS.standing(spot, { ...question, actions: [], condition: null });
  return [isOfPrice && besidePrice(spot, play), standing, ...sums, mixedWords(mix, play), isUnfit && ROUNDED]
    .filter(Boolean)
    .join('\n\n');
}

/** "33% is more than 27.6%, so why fold?" Null where equity and price say what the solver does. */
function besidePrice({ block, decision, node: { board } }: DecisionSpot, { evBb }: Play): string | null {
  const { potOdds, stack_bb: leftBb } = decision.input;
  const equityPct = block().handFeatures?.equityVsRange;
  if (equityPct == null || evBb === null || !potOdds.isFacingBet) return null;
  const isPaid = equityPct > potOdds.impliedOddsPercentage;
  // "69% beat me, so how is it a call?"
  if (isPaid && evBb > 0 && equityPct < 50)
    return `**A call needn't win most of the time**, only ${potOdds.impliedOddsPercentage}% of it.`;
  if (isPaid === evBb > 0 || leftBb === 0 || board.length === 5) return null;
  return isPaid
    ? '**The equity is enough for the price, but not for the bets still to come.**'
    : '**The equity is too little for the price alone, but later bets bring the rest.**';
}

/** "0%, but it's no mistake?" Null for the solver's choice itself. */
function measureWords({ node }: DecisionSpot, play: Play, mix: readonly Play[]): string | null {
  const best = mostPlayed(mix);
  if (play === best || play.evBb === null || best.evBb === null) return null;
  const [own, other] = [play, best].map(one => `${nounWords(codeWords(one.code))} ${resultWords(one)}`);
  const results = `${capitalized(own!)}, and ${other}`;
  const leadBb = roundTo(best.evBb - play.evBb, 2);
  const [lossBb, potBb] = [best.evBb - play.evBb, chipsToBb(node.pot)];
  const lossPct = (lossBb / potBb) * 100;
  // "I gave nothing up by the fold, and a call wins 1.2bb?"
  if (leadBb <= -0.05)
    return `**Both are true.** ${results}. But the solver plays ${mixWords(mix)}, and it only mixes what it holds for equal. Its results are not exact enough to hold ${inBb(-leadBb)} against anybody, which is ${roundTo(-lossPct, 1)}% of the pot.`;
  const given = roundTo(leadBb, 1) > 0 ? `. That gives up ${inBb(leadBb)}, ${roundTo(lossPct, 1)}% of the pot` : '';
  return lossBb >= leastLossBb('inaccuracy', potBb) && isOwnChoice(play.share, lossBb, potBb)
    ? `${results}${given}. **The solver does so itself ${percent(play.share)} of the time**, and what it mixes is a mistake only from ${inBb(leastLossBb('mistake', potBb))} on.`
    : `**What counts is what a play gives up**, and not how often the solver makes it. ${results}${given || ', so nothing is given up'}.`;
}

/** Of a bet that the solver never makes, so that the folds alone can be told. Null for any other play. */
function bluffSum(spot: DecisionSpot, play: Play): string | null {
  const needed = isSizedAggression(play.code) ? foldsNeededSum(spot, play) : null;
  return needed && `${needed} With ${spot.combo} ${nounWords(codeWords(play.code))} ${resultWords(play)}.`;
}

/** Null where the plays are what it was about. */
function ofSubject(spot: DecisionSpot, explained: AskedSubject): string | null {
  const { node, combo, decision } = spot;
  const { potOdds, stack_bb: leftBb } = decision.input;
  const composed = composedWords(spot);
  if (composed && (OF_HELD_HANDS.includes(explained) || explained === 'hisReason')) return composed;
  if (OF_HELD_HANDS.includes(explained))
    return `${HOW_SOLVED} ${countedWords(spot)} What your own cards rule out is left out, and only the most frequent hands are listed.`;
  if (OF_RANGES.includes(explained)) return `${HOW_SOLVED} ${countedWords(spot)}`;
  if (explained === 'odds' || explained === 'neededBluffs') return priceSum(potOdds);
  const equityPct = spot.block().handFeatures?.equityVsRange;
  if (explained === 'equity' && equityPct != null) return equityWords(spot, equityPct);
  // Whoever has the equity for the price misses nothing.
  const isPaid = (equityPct ?? 0) >= potOdds.requiredEquity * 100;
  const missing = explained === 'impliedOdds' && !isPaid && missingWhenHit(combo, node.board, potOdds, leftBb);
  if (missing) return missingSum(missing, potOdds);
  if (explained !== 'nextCards' || node.board.length === 5) return null;
  const outs = outsOf(combo, node.board).made.length;
  return [
    outs > 0 ? chanceSum(outs, node.board.length) : outsWords(combo, node.board),
    `The equity behind a card is your share of the pot once it lies there, against ${hisHandsWords(spot)}.`,
  ].join(' ');
}

const countedWords = (spot: DecisionSpot) => `What is counted are ${heldBy(spot)}.`;

/** The play that was asked about, or else the one that was made, or would be. A fold is measured by the call. */
function playMeant(
  { node, decision: { row } }: DecisionSpot,
  { actions, condition }: CoachQuestion,
  mix: readonly Play[],
): Play {
  const asked = condition?.by === 'player' ? [condition.action] : actions;
  const codes = asked.flatMap(type => codesMeant(node.menu, type));
  const meant = mix.filter(({ code }) => codes.includes(code));
  const played = mix.find(({ code }) => code === playedCode(node, row));
  const play =
    meant.find(one => one === played) ?? (meant.length > 0 ? mostPlayed(meant) : (played ?? mostPlayed(mix)));
  return play.type === 'fold' ? mix.find(({ type }) => type === 'call')! : play;
}

/** What was made, or the nearest size that the solve has. */
function playedCode(node: StreetNode, { playedActionId: code = '' }: StudyDecision): string | null {
  if (!isSizedAggression(code) || node.menu.includes(code)) return code;
  return codeFor(node, actionKindOf(code), { bb: chipsToBb(actionSizeOf(code)) });
}

/** What it was compared with. A fold wins nothing, which needs no sum. */
function rivalOf(play: Play, mix: readonly Play[]): Play | undefined {
  const others = mix.filter(one => one !== play && one.type !== 'fold' && !one.isRough);
  const best = mostPlayed(mix);
  const other = others.includes(best) ? best : others.toSorted((a, b) => b.share - a.share)[0];
  return other && Math.abs((other.evBb ?? 0) - (play.evBb ?? 0)) >= 0.05 ? other : undefined;
}

/** "Can't it make up its mind?" */
function mixedWords(mix: readonly Play[], asked: Play): string | null {
  const [most, next] = mix.toSorted((a, b) => b.share - a.share);
  const isMixed = next && next.share >= 0.1 && Math.abs((most!.evBb ?? 0) - (next.evBb ?? 1)) < 0.05;
  return isMixed && (asked === most || asked === next)
    ? `${capitalized(nounWords(codeWords(most!.code)))} and ${nounWords(codeWords(next.code))} are worth the same, so the solver does both: nobody can read your hand from it.`
    : null;
}

/** Where the price alone decides, what he holds is anybody's guess between two cases. */
export function priceSource(spot: DecisionSpot): string {
  const { opponent, node, combo, decision } = spot;
  const { input } = decision;
  if (!input.potOdds.isFacingBet) return NO_GRADE_REASONS.rare;
  const [known, ...others] = (!answerByPrice(node, combo, input) && equitiesAgainstBet(spot)) || [];
  if (known && others.length === 0)
    return `${priceSum(input.potOdds)} ${combo} has **${percent(known.equity)}** equity, its share of the pot on average, against ${known.words}, each as often as he does so.`;
  const reason = isRareSpot(spot)
    ? `The solver practically never bets so, and can't tell what ${opponent} does it with.`
    : `What people make such a bet with no solve can tell.`;
  const cases = `So there are two figures: one against all hands with which ${opponent} came here, and one against the strong ones alone, as if he never bluffed.`;
  return [priceSum(input.potOdds), reason, cases, bluffsWanted(spot), bluffsSum(spot)].filter(Boolean).join(' ');
}
