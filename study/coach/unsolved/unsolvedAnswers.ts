import type { HandRecord } from '../../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../../poker/actionCodes';
import { type Card, remainingDeck } from '../../../poker/cards';
import { rangeVsRangeEquity } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import { allOf, eitherOf } from '../../../words/forms';
import { handArchetypeOf } from '../../archetype';
import { inBb } from '../../commentRules';
import { heldWords } from '../../holdingWords';
import { type PotOdds, potOddsOf } from '../../price/potOdds';
import { rangeBefore, strongHandsOf } from '../../price/priceAnswer';
import { comparedWith } from '../../strengths';
import { strongestOf } from '../../strongest';
import type { AskedDecision, DecisionSpot } from '../decisionSpot';
import { BEFORE } from '../decisionsAsked';
import { beside, classesWords, listKinds, type WeighedHand, weigh } from '../makeUp';
import { percent } from '../mix';
import { unpairedWords } from '../opponent/opponentAnswers';
import { isBetweenTwo } from '../priceAnswers';
import { isCardNamed, type NamedCard } from '../question/cardNamed';
import type { AskedSubject, CoachQuestion } from '../question/coachQuestion';
import { isHolding, isKind } from '../question/holdings';
import { STREET_WORDS } from '../question/questionInWords';
import { bluffsWanted } from '../rareAnswers';
import { combosOf } from '../strangeHand';
import { nameOf, payersOf, playUnsolved, type UnsolvedPlay } from './unsolvedPlay';
import { unsolvedSpot, withChipsLeft } from './unsolvedSpot';

/** Null where that can't be told either. */
type Answer = (spot: DecisionSpot, question: CoachQuestion) => string | null;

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
  const other = asked.card && isOfStreet && atCard(hand, decision, asked.card);
  const at = asked.card && !other ? null : atBet(other || decision, asked);
  const spot = at && unsolvedSpot(hand, at);
  const told = spot && answer(spot, asked);
  const ifOther = other ? `If the ${decision.street} is the ${other.input.board.at(-1)}: ` : '';
  return told && `${ifOther}${told}\n\n${BASIS}`;
}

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
function depthWords(hand: HandRecord, { input }: AskedDecision, depthBb: number): string | null {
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
    return isAmong(told.best, playedIn(spot))
      ? []
      : `**${betterWords(spot, told)} ${STREET_WORDS[spot.decision.street]}.** ${told.reason}`;
  });
  return [...(wrong.length > 0 ? wrong : ['**After the flop you made no clear mistake.**']), BASIS].join('\n\n');
}

/** The decision, with the bet that is supposed. Null where it is another one altogether. */
function atBet(decision: AskedDecision, { condition, isAboutOpponent }: CoachQuestion): AskedDecision | null {
  const { input, street } = decision;
  const { potOdds, stack_bb: leftBb } = input;
  // "Do I bet the river after he bets the turn?" So he did.
  if (!condition || (condition.street && condition.street === BEFORE[street])) return decision;
  const { by, action, size, after } = condition;
  // "If I check, what does he bet?"
  if (by === 'player' && action === 'check')
    return isAboutOpponent
      ? { ...decision, input: { ...input, potOdds: potOddsOf(potBeforeBb(potOdds), null) } }
      : null;
  if (by === 'player') return isSizedAggression(action) && (isAboutOpponent || !potOdds.isFacingBet) ? decision : null;
  if (after || !isSizedAggression(action)) return action === 'call' && !after ? decision : null;
  if (potOdds.isFacingBet && ((!size && action !== 'all-in') || potOdds.isFacingRaise))
    return size || action === 'all-in' ? null : decision;
  const potBb = potBeforeBb(potOdds);
  const mostBb = leftBb + potOdds.betAmountBB;
  const sizeBb = !size ? potBb / 2 : 'bb' in size ? size.bb : 'potShare' in size ? size.potShare * potBb : null;
  const betBb = action === 'all-in' ? mostBb : sizeBb && Math.min(mostBb, sizeBb);
  if (!betBb) return null;
  const faced = potOddsOf(potBb + betBb, { toCallBb: betBb, addedBb: betBb, raiseToBb: null });
  return {
    ...decision,
    row: { ...decision.row, played: '' },
    input: { ...input, stack_bb: mostBb - betBb, potOdds: faced },
  };
}

const potBeforeBb = (potOdds: PotOdds) => (potOdds.isFacingBet ? potOdds.potBeforeBetBB : potOdds.potBB);

const written = ({ headline, reason }: Omit<UnsolvedPlay, 'best'>) => `**${headline}.** ${reason}`;

/** "With QT, is it a call?" One of its combos stands for each. */
const play: Answer = (spot, { holdings, size, actions }) => {
  const others = holdings.filter(one => !isKind(one) && !isHolding(one, spot.combo, spot.node.board));
  const combos = others.flatMap(one => combosOf(one, spot.node).slice(0, 1));
  if (combos.length > 0) return combos.map(combo => withName(combo, playUnsolved({ ...spot, combo }))).join('\n\n');
  if (others.length > 0) return null;
  const told = playUnsolved(spot);
  const sized = size && 'bb' in size ? sizeWords(spot, size.bb) : null;
  const isRaise = actions.includes('raise') && told.best.includes('raise');
  return [written(told), sized, isRaise && raiseWords(spot)].filter(Boolean).join(' ');
};

const withName = (combo: string, { headline, reason }: UnsolvedPlay) =>
  written({ headline: headline.includes(nameOf(combo)) ? headline : `${headline} with ${nameOf(combo)}`, reason });

const playedIn = ({ decision: { action } }: DecisionSpot) => action.type as ActionKind;
const isAmong = (best: readonly ActionKind[], played: ActionKind) =>
  best.some(one => one === played || (isSizedAggression(one) && isSizedAggression(played)));
/** "A fold was better than your call" */
const betterWords = (spot: DecisionSpot, { best, headline }: UnsolvedPlay) =>
  `A ${best[0]} was ${headline.startsWith('Rather') ? 'probably ' : ''}better than your ${playedIn(spot)}`;

/** "So the call at the end was the bad one?" */
const verdict: Answer = (spot, question) => {
  const { row, action } = spot.decision;
  if (row.played === '' || question.holdings.length > 0) return play(spot, question);
  const told = playUnsolved(spot);
  const type = playedIn(spot);
  const right = told.best.length > 1 || told.headline.startsWith('Rather') ? 'fine' : 'right';
  const lead = isAmong(told.best, type) ? `Your ${type} was ${right}` : betterWords(spot, told);
  const sized = isSizedAggression(type) && question.size && action.amountBB ? sizeWords(spot, action.amountBB) : null;
  return [`**${lead}.**`, sized, told.reason].filter(Boolean).join(' ');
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

const hisRange = ({ node, combo }: DecisionSpot) => beside(combo, rangeBefore(node, otherSide(node.actor)));

const listed = (words: string, hands: readonly WeighedHand[], board: readonly Card[]) =>
  [words, '', ...listKinds(hands, board)].join('\n');

/** "How many sets can he have?", "What does he raise there?" */
const hisHands: Answer = (spot, { holdings, condition, actions }) => {
  const { node, combo, opponent, decision } = spot;
  const { potOdds } = decision.input;
  const all = hisRange(spot);
  if (holdings.length > 0) {
    const such = all.filter(one => holdings.some(holding => isHolding(holding, one.combo, node.board)));
    const named = eitherOf(holdings);
    return such.length === 0
      ? `**Hardly ever.** ${opponent} rarely gets here with ${named}.`
      : `**${percent(weigh(such) / weigh(all))}** of the hands that ${opponent} is likely to hold here are ${named}: ${classesWords(such, all)}.`;
  }
  if (condition?.action === 'check') {
    const strong = strongestOf(all, rangeBefore(node, node.actor), node.board, BET_WITH);
    return `${listed(`After a check ${opponent} is likely to bet these for value:`, strong, node.board)}\n\n${unpairedWords(spot)} With some of these he bluffs.`;
  }
  if (condition?.by === 'player' || (actions.includes('call') && !potOdds.isFacingBet))
    return listed(
      `${opponent} is likely to call half the pot with these, the most frequent first:`,
      payersOf(spot, 'half'),
      node.board,
    );
  if (!potOdds.isFacingBet)
    return listed(`${opponent} is likely to hold these, the most frequent first:`, all, node.board);
  const strong = strongHandsOf(node, combo, potOdds);
  const differenceOf = comparedWith(combo, node.board);
  const better = weigh(strong.filter(one => differenceOf(one.combo) > 0)) / weigh(strong);
  const deed = potOdds.isFacingRaise ? 'raises' : 'bets';
  const bluffs = unpairedWords(spot);
  return `${listed(`Without a bluff ${opponent} ${deed} here with strong hands, of which **${percent(better)}** beat ${nameOf(combo)}:`, strong, node.board)}${bluffs ? `\n\n${bluffs}` : ''}`;
};

/** Most players bet so much of their hands for value after a check. */
const BET_WITH = 1 / 3;

/** "Am I ahead of his bet?", "What beats me?" */
const standing: Answer = (spot, { holdings, actions, isAboutOpponent }) => {
  const { node, combo, opponent } = spot;
  if (holdings.length > 0 || actions.length > 0 || isAboutOpponent) return null;
  const all = hisRange(spot);
  const differenceOf = comparedWith(combo, node.board);
  const better = all.filter(one => differenceOf(one.combo) > 0);
  const held = `You have ${heldWords(combo, node.board)}.`;
  if (better.length === 0) return `${held} ${opponent} is unlikely to have anything that beats it.`;
  const share = `**${percent(weigh(better) / weigh(all))}** of the hands that ${opponent} is likely to hold here beat it as it stands:`;
  return listed(`${held} ${share}`, better, node.board);
};

const ofOpponent =
  (his: Answer, own: Answer = () => null): Answer =>
  (spot, question) =>
    (question.isAboutOpponent ? his : own)(spot, question);

/** "Which hands do I bet for value?" Those that win half of the time when half the pot is called. */
const ownValue: Answer = spot => {
  const { node } = spot;
  if (spot.decision.input.potOdds.isFacingBet) return null;
  const equities = rangeVsRangeEquity(rangeBefore(node, node.actor), payersOf(spot, 'half'), node.board)?.hero;
  const value = rangeBefore(node, node.actor).filter(({ combo }) => (equities?.get(combo) ?? 0) >= 0.5);
  return value.length === 0
    ? null
    : listed('Those that still win half of the time when half the pot is called:', value, node.board);
};

/** "Which AK would rather check there?" Of hands without a pair, those bet that can still become a flush. Null for any other hand. */
const bluffsOf: Answer = ({ node, decision }, { holdings }) => {
  const [named] = holdings;
  const such = rangeBefore(node, node.actor).filter(({ combo }) => named && isHolding(named, combo, node.board));
  const isMade = ({ combo }: WeighedHand) => handArchetypeOf(combo, node.board).madeTier !== 'HighCard';
  if (such.length === 0 || such.some(isMade) || node.board.length === 5 || decision.input.potOdds.isFacingBet)
    return null;
  const drawing = such.filter(({ combo }) =>
    handArchetypeOf(combo, node.board).drawFlags.some(flag => flag === 'FLUSH_DRAW' || flag === 'BACKDOOR_FD'),
  );
  const names = drawing.slice(0, MOST_NAMED).map(({ combo }) => nameOf(combo));
  return drawing.length === 0 || drawing.length === such.length
    ? null
    : `**Bet those that can still become a flush, like ${allOf(names)}, and rather check the others.** When a bluff is called, it wants something to hope for.`;
};
const MOST_NAMED = 3;

/** "Will a jack call that?", "Why would he bet tens there?" */
const ofHisHand =
  (
    tell: (spot: DecisionSpot, such: WeighedHand[], named: string, actions: readonly ActionKind[]) => string | null,
  ): Answer =>
  (spot, { holdings, actions }) => {
    const such = hisRange(spot).filter(one => isHolding(holdings[0] ?? '', one.combo, spot.node.board));
    return such.length > 0 ? tell(spot, such, holdings[0]!, actions) : null;
  };

const ANSWERS: Partial<Record<AskedSubject, Answer>> = {
  choice: play,
  comparison: play,
  callWorth: play,
  options: play,
  asGood: play,
  review: play,
  turningPoint: play,
  mistakes: verdict,
  verdict,
  lesson: verdict,
  sizing: (spot, question) => {
    const told = playUnsolved(spot);
    const raise = told.best.includes('raise') ? raiseWords(spot) : null;
    return raise ? `${raise} ${told.reason}` : play(spot, question);
  },

  equity: (spot, question) => {
    const isOwn = question.holdings.length === 0 && !question.isAboutOpponent;
    if (!isOwn || !spot.decision.input.potOdds.isFacingBet) return standing(spot, question);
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
  bettingRange: ofOpponent(hisHands, bluffsOf),

  reply: ofHisHand((spot, such, named, actions) => {
    const payers = new Set(payersOf(spot, 'whole').map(({ combo }) => combo));
    const share = weigh(such.filter(({ combo }) => payers.has(combo))) / weigh(such);
    const asked = actions.includes('fold') ? 1 - share : share;
    const lead = asked > 0.6 ? 'Mostly yes' : asked > 0.3 ? 'Some of them do' : 'Rather not';
    return `**${lead}.** Against a large bet the better half of ${spot.opponent}'s hands goes on, and **${percent(share)}** of those with ${named} do.`;
  }),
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
