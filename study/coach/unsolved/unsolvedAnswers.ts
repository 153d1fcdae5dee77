import type { HandRecord } from '../../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../../poker/actionCodes';
import { remainingDeck } from '../../../poker/cards';
import { handArchetypeOf, isDrawArchetype } from '../../archetype';
import { inBb } from '../../commentRules';
import { heldWords } from '../../holdingWords';
import { rangeBefore, strongHandsOf } from '../../price/priceAnswer';
import { comparedWith } from '../../strengths';
import { strongestOf } from '../../strongest';
import { cardForHandWords, cardForRangesWords } from '../cards/cardThatCame';
import type { AskedDecision, DecisionSpot } from '../decisionSpot';
import { weigh } from '../makeUp';
import { percent } from '../mix';
import { unpairedWords } from '../opponent/opponentAnswers';
import { isBetweenTwo } from '../priceAnswers';
import { isCardNamed, type NamedCard } from '../question/cardNamed';
import type { AskedSubject, CoachQuestion } from '../question/coachQuestion';
import { isHolding, isKind } from '../question/holdings';
import { STREET_WORDS } from '../question/questionInWords';
import { bluffsWanted, callAmounts, callResults } from '../rareAnswers';
import { combosOf } from '../strangeHand';
import { hisPlayJudged } from './hisPlayJudged';
import { potBeforeBb, withSupposedBet } from './supposedBet';
import {
  type Answer,
  hisHands,
  hisRange,
  listed,
  ofHisHand,
  ofOpponent,
  ownCards,
  ownHands,
  ownValue,
  rangeAdvantage,
  reply,
  standing,
} from './unsolvedHands';
import { isAmong, isRight, nameOf, playUnsolved, raiseInstead, type UnsolvedPlay } from './unsolvedPlay';
import { unsolvedSpot, withChipsLeft } from './unsolvedSpot';

const BASIS = 'No solve knows this pot, so this goes by what most players hold who play so.';

/**
 * What a strong player would say of a pot between two that no solve knows: "Was the call bad?", "What can he bluff with?" It rests on the
 * price, on the cards and on what people mostly hold who play so, and says so.
 */
export function unsolvedAnswer(asked: CoachQuestion, hand: HandRecord, played: AskedDecision): string | null {
  const decision = withChipsLeft(hand, played);
  const answer = ANSWERS[asked.subject];
  const isAfterFlop = decision.street !== 'preflop' && !decision.ref && isBetweenTwo(hand, decision);
  if (!answer || !isAfterFlop || asked.folded.length > 0) return null;
  const ofDepth = asked.depthBb === null ? null : depthWords(hand, decision, asked.depthBb);
  if (ofDepth) return ofDepth;
  const isOfStreet = decision.street === 'river' || asked.streets.includes(decision.street);
  const card = OF_OWN_CARDS.includes(asked.subject) ? null : asked.card;
  const other = card && isOfStreet && atCard(hand, decision, card);
  const at = card && !other ? null : withSupposedBet(hand, other || decision, asked);
  const spot = at && unsolvedSpot(hand, at.decision);
  const told = spot && answer(spot, asked, hand);
  const ifOther = other ? `If the ${decision.street} is the ${other.input.board.at(-1)}: ` : '';
  const ifBet = at?.words ? `${at.words}: ` : '';
  return told && `${ifOther}${ifBet}${told}\n\n${BASIS}`;
}

/** "I have no spade, is that good?" names no card that comes. */
const OF_OWN_CARDS: readonly AskedSubject[] = ['ownCards', 'blockers'];

/** "River was an ace instead, still call?" Null where no such card can lie there, and on the flop, which has three. */
function atCard(
  { preflopSummary }: HandRecord,
  { row, input, ...decision }: AskedDecision,
  card: NamedCard,
): AskedDecision | null {
  const { card1, card2 } = preflopSummary.cards!;
  const before = input.board.slice(0, -1);
  const next =
    before.length < 3
      ? null
      : remainingDeck([card1, card2, ...input.board]).find(one => isCardNamed(one, card, before));
  return next ? { ...decision, row: { ...row, played: '' }, input: { ...input, board: [...before, next] } } : null;
}

/**
 * "Does it matter that we were so deep?" What is left beside the pot tells how good a hand has to be for all the chips. Null for the stacks
 * of the hand.
 */
export function depthWords(hand: HandRecord, { input }: AskedDecision, depthBb: number): string | null {
  const { potOdds, stack_bb: leftBb } = input;
  const ofHandBb = hand.info.effStack;
  const potBb = potBeforeBb(potOdds);
  const nowBb = leftBb + potOdds.betAmountBB;
  const otherBb = nowBb + depthBb - ofHandBb;
  if ([ofHandBb, nowBb, leftBb].some(bb => Math.abs(depthBb - bb) < 1)) return null;
  const left =
    otherBb <= 0
      ? `With ${inBb(depthBb)} all the chips would have been in by now.`
      : `With ${inBb(depthBb)} you would have ${inBb(otherBb)} left here beside a pot of ${inBb(potBb)}, and not ${inBb(nowBb)}.`;
  return `**Yes, that matters.** ${left} With no more than the pot left, top pair or better can mostly go all-in. With three times the pot or more even two pair rather keeps the pot small, since little that is worse pays so much.`;
}

/** "Where did I go wrong?" Each play after the flop that was worse than another one. Null where no solve is missing. */
export function unsolvedMistakes(hand: HandRecord, decisions: readonly AskedDecision[]): string | null {
  const after = decisions.filter(({ street, row, ref }) => street !== 'preflop' && row.played !== '' && !ref);
  const spots = after.flatMap(one =>
    isBetweenTwo(hand, one) ? (unsolvedSpot(hand, withChipsLeft(hand, one)) ?? []) : [],
  );
  if (spots.length === 0) return null;
  const wrong = spots.flatMap(spot => {
    const told = playUnsolved(spot);
    return isRight(spot, told)
      ? []
      : `**${betterWords(spot, told)} ${STREET_WORDS[spot.decision.street]}.** ${told.reason}`;
  });
  return [...(wrong.length > 0 ? wrong : ['**After the flop you made no clear mistake.**']), BASIS].join('\n\n');
}

const written = ({ headline, reason }: Omit<UnsolvedPlay, 'best'>) => `**${headline}.** ${reason}`;

/** "With QT, is it a call?" One of its combos stands for each. */
const play: Answer = (spot, { holdings, size, actions }) => {
  const others = holdings.filter(one => !isKind(one) && !isHolding(one, spot.combo, spot.node.board));
  const combos = others.flatMap(one => combosOf(one, spot.node).slice(0, 1));
  if (combos.length > 0) return combos.map(combo => withName(combo, playUnsolved({ ...spot, combo }))).join('\n\n');
  if (others.length > 0) return null;
  const told = playUnsolved(spot);
  const sized = size && 'bb' in size ? sizeWords(spot, size.bb) : null;
  // "Raise him instead?" "Call, shove or fold?" asks for the best of them.
  const isRaise = actions.length > 0 && actions.every(isSizedAggression);
  const raise = !isRaise
    ? null
    : told.best.includes('raise')
      ? raiseWords(spot)
      : raiseInstead(spot, told.best, actions)?.text;
  return (told.best.includes('raise') ? [written(told), sized, raise] : [raise, written(told), sized])
    .filter(Boolean)
    .join(' ');
};

const withName = (combo: string, { headline, reason }: UnsolvedPlay) =>
  written({ headline: headline.includes(nameOf(combo)) ? headline : `${headline} with ${nameOf(combo)}`, reason });

const playedIn = ({ decision: { action } }: DecisionSpot) => action.type as ActionKind;
/** "A fold was better than your call" */
const betterWords = (spot: DecisionSpot, { best, headline }: UnsolvedPlay) =>
  `A ${best[0]} was ${headline.startsWith('Rather') ? 'probably ' : ''}better than your ${playedIn(spot)}`;

/** "So the call at the end was the bad one?" */
const verdict: Answer = (spot, question, hand) => {
  const { row, action } = spot.decision;
  if (row.played === '' || question.holdings.length > 0) return play(spot, question, hand);
  const told = playUnsolved(spot);
  const type = playedIn(spot);
  const isOneOfMore = told.best.length > 1 || told.headline.startsWith('Rather') || !isAmong(told.best, type);
  const lead = isRight(spot, told) ? `Your ${type} was ${isOneOfMore ? 'fine' : 'right'}` : betterWords(spot, told);
  const sized = isSizedAggression(type) && question.size && action.amountBB ? sizeWords(spot, action.amountBB) : null;
  // "How bad was that in big blinds?"
  const amounts =
    question.subject === 'mistakes' && type === 'call' && isOfOwnCall(spot, question) && callResults(spot);
  return [`**${lead}.**`, sized, told.reason, amounts].filter(Boolean).join(' ');
};

/** "1bb on the flop, too small?" */
function sizeWords({ decision: { input } }: DecisionSpot, bb: number): string | null {
  if (input.potOdds.isFacingBet) return null;
  const share = bb / input.potOdds.potBB;
  const [, name] = SIZES.find(([below]) => share < below)!;
  return `${inBb(bb)} is ${percent(share)} of the pot, ${name}.`;
}
const SIZES: [below: number, name: string][] = [
  [0.3, 'a small size'],
  [0.8, 'a usual size'],
  [1.1, 'a big size'],
  [Number.POSITIVE_INFINITY, 'a very big size'],
];

/** "If I bluff, how big?" Half the pot, as everywhere else. Null against a bet, and where he names a size. */
function bluffSize({ decision: { input } }: DecisionSpot, { size }: CoachQuestion): string | null {
  const { potOdds, stack_bb: leftBb } = input;
  if (potOdds.isFacingBet || (size && !('than' in size))) return null;
  const isLarge = size?.than === 'larger';
  const sizeBb = isLarge ? potOdds.potBB : potOdds.potBB / 2;
  const betBb = Math.min(leftBb, sizeBb);
  if (betBb === sizeBb && !isLarge) return `**If you bluff, bet half the pot: ${inBb(betBb)}.**`;
  const deed = betBb < sizeBb ? 'go all-in' : 'bet the pot';
  return `**If you bluff, ${deed}: ${inBb(betBb)}.** That has to work ${percent(betBb / (betBb + potOdds.potBB))} of the time.`;
}

/** A raise is usually some three times the bet, or all that is left. Null without a bet. */
function raiseWords({ decision: { input } }: DecisionSpot): string | null {
  const { potOdds, stack_bb: leftBb } = input;
  if (!potOdds.isFacingBet) return null;
  const facedBb = potOdds.raiseToBB ?? potOdds.betAmountBB;
  const mostBb = facedBb + leftBb;
  return mostBb <= 3 * facedBb
    ? `**Raise all-in: ${inBb(mostBb)}.**`
    : `**Raise to three times his bet: ${inBb(3 * facedBb)}.**`;
}

const isOfCall = (actions: readonly ActionKind[]) => actions.includes('call') && !actions.some(isSizedAggression);

/** A draw has its price whatever he bluffs. */
const isOfOwnCall = ({ combo, node }: DecisionSpot, { holdings }: CoachQuestion) =>
  holdings.length === 0 && (node.board.length === 5 || !isDrawArchetype(handArchetypeOf(combo, node.board)));

const ANSWERS: Partial<Record<AskedSubject, Answer>> = {
  choice: play,
  // "What does calling win me?"
  comparison: (spot, question, hand) =>
    (isOfCall(question.actions) && isOfOwnCall(spot, question) && callAmounts(spot)) || play(spot, question, hand),
  callWorth: (spot, question, hand) => (isOfOwnCall(spot, question) && callAmounts(spot)) || play(spot, question, hand),
  options: play,
  asGood: play,
  review: play,
  turningPoint: play,
  mistakes: verdict,
  verdict,
  lesson: verdict,
  sizing: (spot, question, hand) => {
    const told = playUnsolved(spot);
    const raise = told.best.includes('raise') ? raiseWords(spot) : null;
    if (raise) return `${raise} ${told.reason}`;
    const size = told.best.join() === 'bet' ? null : bluffSize(spot, question);
    return size
      ? `${size} ${told.best.includes('bet') ? 'A check is as good.' : 'But a check is better here.'} ${told.reason}`
      : play(spot, question, hand);
  },

  equity: (spot, question, hand) => {
    const isOwn = question.holdings.length === 0 && !question.isAboutOpponent;
    if (!isOwn || !spot.decision.input.potOdds.isFacingBet) return standing(spot, question, hand);
    const { headline, reason } = playUnsolved(spot);
    return `You have ${heldWords(spot.combo, spot.node.board)}. ${reason} **${headline}.**`;
  },
  standing,

  /** "How do you get to that 72%?" */
  source: spot => {
    const { node, combo, opponent, decision } = spot;
    const { potOdds } = decision.input;
    const all = listed(
      `I reckon with these hands of ${opponent}'s, the most frequent first:`,
      hisRange(spot),
      node.board,
    );
    return potOdds.isFacingBet
      ? `${all}\n\n${listed('Of these, the strong hands are:', strongHandsOf(node, combo, potOdds), node.board)}`
      : all;
  },

  /** "What can he bluff with after all that?" */
  bluffs: ofOpponent(spot => [unpairedWords(spot), bluffsWanted(spot)].filter(Boolean).join(' ') || null),
  opponentRange: hisHands,
  replyHands: ofOpponent(hisHands),
  valueBets: ofOpponent(hisHands, ownValue),
  bettingRange: ofOpponent(hisHands, ownHands),
  rangeAdvantage,
  cardForRanges: (spot, question, hand) =>
    spot.node.board.length > 3 ? cardForRangesWords(spot) : rangeAdvantage(spot, question, hand),
  cardForHand: spot => (spot.node.board.length > 3 ? cardForHandWords(spot) : null),
  blockers: ownCards,
  ownCards,

  reply,
  hisVerdict: (spot, question, hand) => hisPlayJudged(question, hand, spot),
  hisReason: ofHisHand((spot, [{ combo } = { combo: '' }], named, actions) => {
    // Only a bet or raise is for value or a bluff.
    if (!actions.every(isSizedAggression)) return null;
    const { node } = spot;
    const own = rangeBefore(node, node.actor);
    const callers = strongestOf(own, hisRange(spot), node.board, 2 / 3);
    const differenceOf = comparedWith(combo, node.board);
    const worse = weigh(callers.filter(one => differenceOf(one.combo) < 0)) / weigh(callers);
    return worse >= 0.5
      ? `**For value.** **${percent(worse)}** of the hands with which you are likely to call are worse than ${named}.`
      : `**As a bluff, whether he knows it or not.** Of the hands with which you are likely to call, **${percent(worse)}** are worse than ${named}, so it wins only where you fold a better hand.`;
  }),
};
