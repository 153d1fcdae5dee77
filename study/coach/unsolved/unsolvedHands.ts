/*
 * Answers questions about one decision by filtering the ranges that both sides are likely to hold,
 * weighing what is left and putting the shares or lists into words. An Answer gets the spot, the
 * question and the hand, and may give null to leave the question open. hisHands and reply tell
 * what the opponent does, and reply hands over to hisHands where no holding is named. ownHands
 * tries the bluffs first and may end in ownValue. Ranges are matched by their combo strings, and
 * no state is kept between calls.
 */
import type { HandRecord } from '../../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../../poker/actionCodes';
import { type Card, SUITS } from '../../../poker/cards';
import { rangeVsRangeEquity } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import { orderedCombo } from '../../../solver/hands';
import { allOf, eitherOf } from '../../../words/forms';
import { handArchetypeOf, isValueArchetype } from '../../archetype';
import { inBb } from '../../commentRules';
import { heldWords } from '../../holdingWords';
import { rangeBefore, strongHandsOf } from '../../price/priceAnswer';
import { comparedWith } from '../../strengths';
import { strongestOf } from '../../strongest';
import { blockersOfRareBet, suitWords } from '../blockerAnswers';
import { cardForRangesWords } from '../cards/cardThatCame';
import type { AskedDecision, DecisionSpot } from '../decisionSpot';
import { BEFORE } from '../decisionsAsked';
import { beside, classesWords, listKinds, type WeighedHand, weigh } from '../makeUp';
import { percent } from '../mix';
import { unpairedWords } from '../opponent/opponentAnswers';
import { betMade } from '../ownBet';
import type { CoachQuestion } from '../question/coachQuestion';
import { type Holding, isHolding, isKind } from '../question/holdings';
import { ownPlay } from '../question/inTalk';
import { combosOf } from '../strangeHand';
import { raisedOver } from './supposedBet';
import { nameOf, payersOf } from './unsolvedPlay';

/** Null where that can't be told either. */
export type Answer = (spot: DecisionSpot, question: CoachQuestion, hand: HandRecord) => string | null;

/**
 * Goes through beside with the player's combo, because cards that he holds himself can't be in the
 * opponent's hand.
 */
export const hisRange = ({ node, combo }: DecisionSpot) => beside(combo, rangeBefore(node, otherSide(node.actor)));

export const listed = (words: string, hands: readonly WeighedHand[], board: readonly Card[]) =>
  [words, '', ...listKinds(hands, board)].join('\n');

/** "How many sets can he have?", "What does he raise there?" */
export const hisHands: Answer = (spot, question, hand) => {
  const { holdings, condition, actions } = question;
  const { node, combo, opponent, decision } = spot;
  const { potOdds } = decision.input;
  const all = hisRange(spot);
  if (holdings.length > 0) {
    // A hand that fits two of the named holdings still counts once, so the share can't pass 100%.
    const such = all.filter(one => holdings.some(holding => isHolding(holding, one.combo, node.board)));
    const named = eitherOf(holdings);
    // An empty range ends here too, so the division below always has hands to divide by.
    return such.length === 0
      ? `**Hardly ever.** ${opponent} rarely gets here with ${named}.`
      : `**${percent(weigh(such) / weigh(all))}** of the hands that ${opponent} is likely to hold here are ${named}: ${classesWords(such, all)}.`;
  }
  // Has to come before the branches on bets, since here the player checks and the opponent is the
  // one who bets.
  if (condition?.action === 'check') {
    return `${listed(`After a check ${opponent} is likely to bet these for value:`, betAfterCheck(spot), node.board)}\n\n${unpairedWords(spot)} With some of these he bluffs.`;
  }
  // "Does he bet again after I bet the flop?" That bet was answered there.
  const isOfOwnBet = condition?.by === 'player' && condition.street !== BEFORE[decision.street];
  // The test on length is needed: every() is true for an empty list, and a question without an
  // action would pass for one about a raise.
  const isOfRaise = isOfOwnBet && actions.length > 0 && actions.every(isSizedAggression);
  // Null sends the question on to the next branch, which tells who calls or folds instead of who
  // raises.
  const raised = isOfRaise && !potOdds.isFacingBet ? raisedOdds(hand, decision) : null;
  if (raised?.isFacingBet) {
    const raising = strongHandsOf(node, combo, raised);
    return listed(
      `Without a bluff ${opponent} raises a bet here with these, the most frequent first:`,
      raising,
      node.board,
    );
  }
  // Without a bet of the player's in the question, call and fold count only while he faces no bet.
  // Where he does face one, such a question goes on to the hands that bet or raised.
  if (isOfOwnBet || (!potOdds.isFacingBet && actions.some(type => type === 'call' || type === 'fold'))) {
    const { potShare, words } = betAsked(spot, question);
    const callers = payersOf(spot, potShare);
    if (!actions.includes('fold'))
      return listed(`${opponent} is likely to call ${words} with these, the most frequent first:`, callers, node.board);
    // The part of the range that gives up, the rest of the 1 / (1 + potShare) that goes on: half
    // the pot gives 0.5 / 1.5 = 33%, a full pot 1 / 2 = 50%.
    const share = percent(potShare / (1 + potShare));
    // Folding is whatever is not among the callers. The inner combo is the caller's and hides the
    // player's own of the same name.
    const folding = all.filter(one => !callers.some(({ combo }) => combo === one.combo));
    return listed(
      `${opponent} is likely to fold some **${share}** of his hands to ${words}, the most frequent first:`,
      folding,
      node.board,
    );
  }
  if (!potOdds.isFacingBet)
    return listed(`${opponent} is likely to hold these, the most frequent first:`, all, node.board);
  // From here on the player faces a bet or a raise, and the price of it decides which hands count
  // as strong.
  const strong = strongHandsOf(node, combo, potOdds);
  const differenceOf = comparedWith(combo, node.board);
  // Hands that tie with the player's are not counted as better, as the difference has to be above
  // zero.
  const better = weigh(strong.filter(one => differenceOf(one.combo) > 0)) / weigh(strong);
  const deed = potOdds.isFacingRaise ? 'raises' : 'bets';
  const bluffs = unpairedWords(spot);
  return `${listed(`Without a bluff ${opponent} ${deed} here with strong hands, of which **${percent(better)}** beat ${nameOf(combo)}:`, strong, node.board)}${bluffs ? `\n\n${bluffs}` : ''}`;
};

/** The player's bet that is asked about, or that he made, and else half the pot. */
function betAsked({ decision }: DecisionSpot, { condition, size: named, actions }: CoachQuestion) {
  const { input, action, row } = decision;
  const { potBB: potBb, isFacingBet } = input.potOdds;
  // A size inside the condition goes before one named elsewhere in the question.
  const size = condition?.size ?? named;
  const isAllIn = condition?.action === 'all-in' || actions.includes('all-in');
  const isPlayed = row.played !== '' && action.type === 'bet' && !size;
  // All-in takes the whole stack, then comes the bet that was really made, then a size named in
  // big blinds. A size named as a share of the pot leaves null here and is handled further down.
  const betBb = isAllIn ? input.stack_bb : isPlayed ? action.amountBB : size && 'bb' in size ? size.bb : null;
  // Any raise is reckoned as one pot, whatever size was named, so half of the range is taken to go
  // on.
  if (isFacingBet) return { potShare: 1, words: 'a raise' };
  // A bet of 6 into a pot of 8 gives a share of 0.75.
  if (betBb) return { potShare: betBb / potBb, words: `a bet of ${inBb(betBb)}` };
  const potShare = size && 'potShare' in size ? size.potShare : 1 / 2;
  return { potShare, words: potShare === 1 / 2 ? 'half the pot' : `${percent(potShare)} of the pot` };
}

/** Most players bet so much of their hands for value after a check. */
const BET_WITH = 1 / 3;
const betAfterCheck = (spot: DecisionSpot) =>
  strongestOf(hisRange(spot), rangeBefore(spot.node, spot.node.actor), spot.node.board, BET_WITH);

/** "Am I ahead of his bet?", "What beats me?" */
export const standing: Answer = (spot, { holdings, actions, isAboutOpponent }) => {
  const { node, combo, opponent } = spot;
  // Only the bare question about the player's own hand is answered here; null leaves the others
  // open.
  if (holdings.length > 0 || actions.length > 0 || isAboutOpponent) return null;
  const all = hisRange(spot);
  const differenceOf = comparedWith(combo, node.board);
  const better = all.filter(one => differenceOf(one.combo) > 0);
  const held = `You have ${heldWords(combo, node.board)}.`;
  if (better.length === 0) return `${held} ${opponent} is unlikely to have anything that beats it.`;
  const share = `**${percent(weigh(better) / weigh(all))}** of the hands that ${opponent} is likely to hold here beat it as it stands:`;
  return listed(`${held} ${share}`, better, node.board);
};

/**
 * Without a second answer, a question that isn't about the opponent gets null.
 */
export const ofOpponent =
  (his: Answer, own: Answer = () => null): Answer =>
  (spot, question, hand) =>
    (question.isAboutOpponent ? his : own)(spot, question, hand);

/** "Which hands do I bet for value?" Those that win half of the time when half the pot is called. */
export const ownValue: Answer = spot => {
  const { node } = spot;
  if (spot.decision.input.potOdds.isFacingBet) return null;
  // Equity is measured against the hands that pay half the pot, not against his whole range, so a
  // hand that is ahead of most of it can still fall short.
  const equities = rangeVsRangeEquity(rangeBefore(node, node.actor), payersOf(spot, 1 / 2), node.board)?.hero;
  // A hand without an equity counts as zero and drops out. If there is no result at all, nothing
  // is left and the answer is null.
  const value = rangeBefore(node, node.actor).filter(({ combo }) => (equities?.get(combo) ?? 0) >= 0.5);
  return value.length === 0
    ? null
    : listed('Those that still win half of the time when half the pot is called:', value, node.board);
};

/** "Which AK would rather check there?" Of hands without a pair, those bet that can still become a flush. Null for any other hand. */
const bluffsOf: Answer = ({ node, decision }, { holdings }) => {
  // Only the first holding counts. Without one the filter keeps nothing, which ends in null.
  const [named] = holdings;
  const such = rangeBefore(node, node.actor).filter(({ combo }) => named && isHolding(named, combo, node.board));
  const isMade = ({ combo }: WeighedHand) => handArchetypeOf(combo, node.board).madeTier !== 'HighCard';
  // One made hand among them is enough to give up, and with five cards on the board no flush can
  // still come.
  if (such.length === 0 || such.some(isMade) || node.board.length === 5 || decision.input.potOdds.isFacingBet)
    return null;
  const drawing = such.filter(({ combo }) =>
    handArchetypeOf(combo, node.board).drawFlags.some(flag => flag === 'FLUSH_DRAW' || flag === 'BACKDOOR_FD'),
  );
  const names = drawing.slice(0, MOST_NAMED).map(({ combo }) => nameOf(combo));
  // If all of them or none can become a flush, this tells the hands apart in no way, so there is
  // no advice.
  return drawing.length === 0 || drawing.length === such.length
    ? null
    : `**Bet those that can still become a flush, like ${allOf(names)}, and rather check the others.** When a bluff is called, it wants something to hope for.`;
};
const MOST_NAMED = 3;

/** "Will a jack call that?", "Would he raise two pair?", "How often does he fold?" */
export const reply: Answer = (spot, question, hand) => {
  const { holdings, actions, condition } = question;
  const [named] = holdings;
  const { node, opponent, decision } = spot;
  const isOfBet = actions.length > 0 && actions.every(isSizedAggression);
  const { potShare, words } = betAsked(spot, question);
  if (!named) {
    const isOfAnswer = condition?.by === 'player' || actions.some(type => type === 'call' || type === 'fold');
    // The fold makes hisHands list who gives up, with the share. The player's bet is supplied only
    // where the question has no condition of its own.
    const ofFold = { ...question, actions: ['fold' as const], condition: condition ?? ownPlay('bet') };
    return hisHands(spot, isOfAnswer && !isOfBet ? ofFold : question, hand);
  }
  // Adds the named hand to his range if it isn't there, so that an unlikely holding can still be
  // judged.
  const at = withHand(spot, named);
  const such = hisRange(at).filter(one => isHolding(named, one.combo, node.board));
  // Without this, shareIn would divide by the weight of no hands.
  if (such.length === 0) return null;
  // The share is of the named hands alone, not of his range: if 4 of 6 equally likely combos are
  // in the list, it is 67%, and leadOf says "Mostly yes".
  const shareIn = (hands: readonly WeighedHand[]) => {
    const combos = new Set(hands.map(({ combo }) => combo));
    return weigh(such.filter(({ combo }) => combos.has(combo))) / weigh(such);
  };
  const leadOf = (share: number) => (share > 0.6 ? 'Mostly yes' : share > 0.3 ? 'Some of them do' : 'Rather not');
  // "Would he check a set there?" That is every hand that he doesn't bet.
  const isOfCheck = actions.join() === 'check';
  if (isOfBet || isOfCheck) {
    const { potOdds } = decision.input;
    const isAfterCheck =
      !potOdds.isFacingBet && (isOfCheck || condition?.action === 'check' || actions.includes('bet'));
    // A bet already made brings its own price. After a check there is none, and betAfterCheck
    // steps in. Otherwise the price is that of his raise over the player's bet.
    const faced = potOdds.isFacingBet ? potOdds : isAfterCheck ? null : raisedOdds(hand, decision);
    const odds = faced?.isFacingBet ? faced : null;
    if (!odds && !isAfterCheck) return null;
    const share = shareIn(odds ? strongHandsOf(at.node, spot.combo, odds) : betAfterCheck(at));
    const deed = !odds ? 'bet' : odds.isFacingRaise ? 'raise' : 'bet so much';
    // Hands without even a pair would get a share that says little, as the list holds strong hands
    // only, so they are told as bluffs.
    if (!isOfCheck && such.every(({ combo }) => handArchetypeOf(combo, node.board).madeTier === 'HighCard'))
      return `**Now and then, as a bluff.** Most players ${deed} far more often with a strong hand than with ${named}.`;
    // For a check only the lead is turned round: if 25% of the hands bet, 0.75 gives "Mostly yes",
    // while the printed figure remains the 25% that bet.
    return `**${leadOf(isOfCheck ? 1 - share : share)}.** Most players ${deed} with strong hands alone, and **${percent(share)}** of ${opponent}'s hands with ${named} are among these.`;
  }
  const share = shareIn(payersOf(at, potShare));
  const isOfFold = actions.includes('fold');
  // A fold, too, turns only the lead; both figures are still about the hands that go on. Half a
  // pot gives 1 / 1.5 = 67%.
  return `**${leadOf(isOfFold ? 1 - share : share)}.** Against ${words} the best **${percent(1 / (1 + potShare))}** of ${opponent}'s hands are likely to go on, and **${percent(share)}** of those with ${named} are among them.`;
};

/** The price where he raises the player's bet. */
const raisedOdds = (hand: HandRecord, decision: AskedDecision) =>
  raisedOver(hand, decision, { ...ownPlay('raise'), by: 'opponent' }, betMade(decision) ?? ownPlay('bet'))?.decision
    .input.potOdds;

/** With a hand that he is not likely to have, where a question names one. */
function withHand({ node, ...spot }: DecisionSpot, named: Holding): DecisionSpot {
  const side = `range_${otherSide(node.actor)}` as const;
  // A kind of hand is never added, and a holding that his range already has keeps its own weight.
  if (isKind(named) || node[side].some(({ combo }) => isHolding(named, combo, node.board))) return { ...spot, node };
  const others = combosOf(named, node).map(combo => ({ combo: orderedCombo(combo), reach: 0, root_weight: BARELY }));
  // Builds a new node and a new range, so the spot that other answers read stays as it was.
  return { ...spot, node: { ...node, [side]: [...node[side], ...others] } };
}
/**
 * Small enough that added hands hardly move the weight of his whole range, but not zero, since the
 * share of a named hand is divided by the weight of that hand.
 */
const BARELY = 0.001;

/** "Does the ace help him or me?" "Whose range is better?" */
export const rangeAdvantage: Answer = (spot, { card }) => {
  const { node, opponent } = spot;
  // With a fourth or fifth card on the board, the question is about the card that came. On the
  // flop the card is passed over and the whole ranges are compared.
  if (card && node.board.length > 3) return cardForRangesWords(spot);
  const [own, his] = [rangeBefore(node, node.actor), rangeBefore(node, otherSide(node.actor))];
  const equity = rangeVsRangeEquity(own, his, node.board)?.equity;
  if (equity === undefined) return null;
  // The order own, then his, is what strong[0] and strong[1] rely on below.
  const strong = ([own, his] as const).map(hands =>
    percent(weigh(hands.filter(one => isValueArchetype(handArchetypeOf(one.combo, node.board)))) / weigh(hands)),
  );
  // Less than two points from even counts as level: 51.5% is neither's lead, 53% is the player's.
  const lead =
    Math.abs(equity - 0.5) < 0.02
      ? 'Neither range is ahead'
      : `${equity > 0.5 ? 'You have' : `${opponent} has`} the better range`;
  return `**${lead}.** Your hands have ${percent(equity)} equity against ${opponent}'s. Top pair or better makes up ${strong[0]} of yours and ${strong[1]} of his.`;
};

/** "Is it good that I have no spade?" "Do I block anything?" */
export const ownCards: Answer = (spot, { card, holdings }) => {
  const { node, combo, decision } = spot;
  // A question that rests on a holding the player doesn't have gets no answer.
  if (holdings.some(one => !isHolding(one, combo, node.board))) return null;
  // The card asked about may be no suit at all, and then the answer goes on without one.
  const suit = SUITS.find(one => one === card);
  const ofSuit = suit && suitWords(spot, suit);
  if (ofSuit || decision.input.potOdds.isFacingBet) return ofSuit || blockersOfRareBet(spot);
  const his = rangeBefore(node, otherSide(node.actor));
  // The empty combo keeps in the callers that the player's own cards rule out. With his real combo
  // they would be gone already, and there would be nothing left to measure as blocked.
  const callers = payersOf({ ...spot, combo: '' }, 1 / 2);
  const folding = his.filter(one => !callers.some(other => other.combo === one.combo));
  // The part that the player's cards take away: callers weighing 40, of which 34 remain beside his
  // hand, give 1 - 34 / 40 = 15%.
  const [called, folded] = [callers, folding].map(hands => 1 - weigh(beside(combo, hands)) / weigh(hands)) as [
    number,
    number,
  ];
  // Taking away more callers than folds speaks for a bluff: 15% against 5% does, while a gap under
  // one point changes little.
  const lead =
    Math.abs(called - folded) < 0.01 ? 'changes little for' : `speaks ${called > folded ? 'for' : 'against'}`;
  return `**What ${nameOf(combo)} blocks ${lead} a bluff.** It takes away ${percent(called)} of the hands that call half the pot, and ${percent(folded)} of those that fold.`;
};

/** "Do I have aces there?" "Which hands would you call with?" */
export const ownHands: Answer = (spot, question, hand) => {
  const { node, decision } = spot;
  const { holdings, actions } = question;
  const { potOdds } = decision.input;
  const all = rangeBefore(node, node.actor);
  // Comes first, because a named holding together with an action would otherwise end in null
  // further down.
  const bluffs = bluffsOf(spot, question, hand);
  if (bluffs) return bluffs;
  if (holdings.length > 0 && actions.length === 0) {
    const such = all.filter(one => holdings.some(holding => isHolding(holding, one.combo, node.board)));
    const named = eitherOf(holdings);
    return such.length === 0
      ? `You have ${heldWords(spot.combo, node.board)}. Who plays as you did rarely gets here with ${named}.`
      : `**${percent(weigh(such) / weigh(all))}** of the hands that you are likely to hold here are ${named} (${classesWords(such, all)}).`;
  }
  if (holdings.length > 0) return null;
  if (!potOdds.isFacingBet)
    return actions.length === 0
      ? listed('Who plays as you did has these here, the most frequent first:', all, node.board)
      : ownValue(spot, question, hand);
  // Facing a bet, the hands are ranked against his range and cut at the same share that the text
  // prints.
  const going = strongestOf(all, rangeBefore(node, otherSide(node.actor)), node.board, potOdds.mdf_if_heads_up);
  return listed(
    `Go on with the best **${percent(potOdds.mdf_if_heads_up)}** of what you can hold here, so that he can't win by bluffing. These are, the most frequent first:`,
    going,
    node.board,
  );
};

/** "Why would he bet tens there?" */
export const ofHisHand =
  (
    tell: (spot: DecisionSpot, such: WeighedHand[], named: string, actions: readonly ActionKind[]) => string | null,
  ): Answer =>
  (spot, { holdings: [named], actions }) => {
    const such = named ? hisRange(spot).filter(one => isHolding(named, one.combo, spot.node.board)) : [];
    // Without a named holding the list is empty, so named is certain to be there when tell is
    // called.
    return such.length > 0 ? tell(spot, such, named!, actions) : null;
  };
