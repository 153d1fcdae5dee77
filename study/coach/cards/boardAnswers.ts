import type { HandRecord } from '../../../handHistory/handRecord';
import { inThirdPerson, isSizedAggression } from '../../../poker/actionCodes';
import { type Card, countBySuit, rankOf, remainingDeck, suitOf } from '../../../poker/cards';
import { capitalized } from '../../../words/forms';
import { cardsOf, handArchetypeOf, isDrawArchetype } from '../../archetype';
import { exampleClasses } from '../../blockerImpact';
import { boardSummaryOf } from '../../boardSummary';
import { inBb } from '../../commentRules';
import type { SnapshotInput } from '../../heroDecisions';
import { heldWords } from '../../holdingWords';
import { normalizePositionName } from '../../seatLabels';
import { comparedWith } from '../../strengths';
import { type BroughtRange, rangesBrought, sharesWords } from '../broughtRanges';
import { type AskedDecision, opponentIn } from '../decisionSpot';
import { beside, kindsOf, listKinds, madeWords, type WeighedHand, weigh } from '../makeUp';
import { percent } from '../mix';
import { isFlushDrawPossible } from '../opponent/priceForHim';
import { sizeWords } from '../priceAnswers';
import type { AskedSubject, CoachQuestion, Condition } from '../question/coachQuestion';
import { type Holding, isHolding } from '../question/holdings';
import { boardDrawsWords, lastCardWords, possibleWords } from './boardDraws';
import { worseWords } from './nextCards';
import { chancesOf, drawPriceWords, isCardMeant, outsWords, threatsWords } from './outs';

const MOST_LISTED = 6;
const MOST_BEATEN = 0.2;

type Answer = (spot: UnsolvedSpot, question: CoachQuestion) => string | null;
type UnsolvedSpot = Pick<SnapshotInput, 'board' | 'potOdds' | 'stack_bb'> & {
  combo: string;
  opponent: string;
  /** What the player has bet here. */
  betBb: number | null;
  /** Of the seat that is named, or else of all who are still in. */
  ranges: (seat?: string) => BroughtRange[];
};

/**
 * What the cards and the charts before the flop tell, where no solve knows the pot: "Am I ahead?" with a set, "Who is more likely to
 * have one?", "Do I have the odds for my draw?" Null for what hangs on how the others play after it.
 */
export function boardAnswer(question: CoachQuestion, hand: HandRecord, decision: AskedDecision): string | null {
  // What he is told to have done is another hand than this one.
  if (question.condition?.isTold) return null;
  const { card1, card2 } = hand.preflopSummary.cards!;
  const named = question.seat ?? question.condition?.seat ?? null;
  const spot = {
    ...decision.input,
    combo: card1 + card2,
    opponent: normalizePositionName(opponentIn(decision.input)),
    betBb: isSizedAggression(decision.action.type) ? decision.action.amountBB : null,
    ranges: (seat?: string) => rangesBrought(hand, decision, named ?? seat ?? null),
  };
  return BOARD_ANSWERS[question.subject]?.(spot, question) ?? null;
}

/** "Can I call?", "Do I have the odds for it?" */
const callByPrice: Answer = ({ combo, board, potOdds, stack_bb }, { holdings, condition }) =>
  condition === null && holdings.every(holding => isHolding(holding, combo, board))
    ? drawPriceWords(combo, board, potOdds, stack_bb)
    : null;

/** "Did the queen change anything?" */
const cardWords: Answer = ({ board, combo, ranges }) =>
  [lastCardWords(board), standingOn(board, combo, ranges())].join(' ');

/** "Is 30 too much? I wanted to charge the draws." Beside the pot a bet is large or small, and a flush draw has its price. */
function sizeByPrice(
  { board, potOdds, stack_bb: leftBb, betBb: ownBb }: UnsolvedSpot,
  { size }: CoachQuestion,
): string | null {
  const betBb = size && 'bb' in size ? size.bb : ownBb;
  if (!size || !betBb || potOdds.isFacingBet) return null;
  const { potBB: potBb } = potOdds;
  const needed = betBb / (potBb + 2 * betBb);
  // Who calls an all-in sees all the cards that are to come.
  const isAllIn = betBb >= leftBb;
  const { next, byRiver } = chancesOf(9, board);
  const hit = isAllIn ? byRiver : next;
  const draw = isFlushDrawPossible(board)
    ? ` A flush draw needs ${percent(needed)} equity to call it and hits ${isAllIn ? 'by the river' : 'the next card'} ${percent(hit)} of the time, so ${needed > hit ? 'it pays more than that is worth' : 'that is cheap for it'}.`
    : '';
  return `**${sizeWords(betBb / potBb)}.** ${inBb(betBb)} is ${percent(betBb / potBb)} of the pot.${draw} Whether another size wins more, only a solve could tell.`;
}

const BOARD_ANSWERS: Partial<Record<AskedSubject, Answer>> = {
  cardForRanges: cardWords,
  cardForHand: cardWords,
  board: ({ board }, { holdings }) =>
    [
      possibleWords(board, holdings),
      `The board ${board.join(' ')} is ${boardSummaryOf(board).textureTags.join(', ')}.`,
      lastCardWords(board),
      boardDrawsWords(board),
    ]
      .filter(Boolean)
      .join(' '),

  callWorth: callByPrice,
  /** "How much is half pot?" */
  sizing: (spot, question) => {
    const { size } = question;
    return size && 'potShare' in size
      ? `That is **${inBb(size.potShare * spot.potOdds.potBB)}**.`
      : sizeByPrice(spot, question);
  },
  mistakes: sizeByPrice,
  verdict: sizeByPrice,
  choice: (spot, question) => {
    const { actions } = question;
    const price = actions.some(type => type === 'call' || type === 'fold') && callByPrice(spot, question);
    return price ? `${price}${actions.some(isSizedAggression) ? ' A raise is not compared.' : ''}` : null;
  },

  nextCards: ({ combo, board, ranges }, { card, holdings }) => {
    if (board.length === 5) return 'No card comes after the river.';
    const [kind, except] = card?.split('-') ?? [];
    if (!card || !kind || kind === 'some' || kind === 'harmful') {
      // "Apart from the diamonds"
      const isMeant = isCardMeant(except ? `-${except}` : 'harmful', combo, board);
      const outs = outsWords(combo, board, holdings, isMeant);
      const threats = threatsWords(combo, board);
      return (kind === 'harmful' ? [threats || 'The bad cards are those that miss.', outs] : [outs, threats])
        .join(' ')
        .trim();
    }
    // Who names a rank doesn't mean what pairs the board.
    const countOnBoard = (one: Card) => board.filter(other => other[0] === one[0]).length;
    const left = remainingDeck([...cardsOf(combo), ...board]);
    const meant = left.filter(isCardMeant(card, combo, board)).sort((a, b) => countOnBoard(a) - countOnBoard(b));
    const [next] = meant;
    const his = ranges();
    const beatenOn = (one: Card) => {
      const differenceOf = comparedWith(combo, [...board, one]);
      return shareOf(his, [...board, one], other => differenceOf(other) > 0).most;
    };
    const onNext = next && meant.length === 1 ? beatenOn(next) : null;
    const worse = onNext === null ? null : left.filter(one => beatenOn(one) > onNext).length;
    const place = worse === null ? null : worseWords(worse, left.length);
    const chance = `Such a card comes **${percent(meant.length / left.length)}** of the time: ${meant.length} of ${left.length}.`;
    if (!next) return null;
    const standing = standingOn([...board, next], combo, his);
    return place
      ? `**${place}** ${standing.replace('You have', `On the ${next} you have`)}`
      : `${chance} Say it is the ${next}. ${standing}`;
  },

  opponentRange: ({ combo, board, opponent, ranges }, { holdings: [asked] }) => {
    if (asked) return holdersOf(asked, board, combo, ranges());
    const [his] = ranges(opponent);
    return his?.seat
      ? [
          `What ${his.seat} brings to this flop by the charts, before anybody acts on it, the most frequent first:`,
          '',
          ...listKinds(his.hands, board),
        ].join('\n')
      : null;
  },

  equity: ({ combo, board, ranges }, { holdings, isAboutOpponent, condition }) => {
    if (isAboutOpponent || holdings.length > 0) return null;
    // A draw is behind nearly everything, and yet worth something.
    const isDrawing = board.length < 5 && isDrawArchetype(handArchetypeOf(combo, board));
    const standing = standingOn(board, combo, ranges(), condition);
    return isDrawing ? `${standing} ${outsWords(combo, board)}` : standing;
  },

  standing: ({ combo, board, ranges }, { holdings: [asked], actions, condition }) =>
    actions.length > 0
      ? null
      : asked === FLUSH_DRAW
        ? holdersOf(asked, board, combo, ranges())
        : standingOn(board, combo, ranges(), condition, asked),
};

/** What the player has, and how much of what the others have beats it, or is one of the named hands that do. */
function standingOn(
  board: readonly Card[],
  combo: string,
  ranges: readonly BroughtRange[],
  condition: Condition | null = null,
  named: Holding = 'a hand',
): string {
  const differenceOf = comparedWith(combo, board);
  const isNamed = (other: string) => named === 'a hand' || isHolding(named, other, board);
  const { hands, words, most } = shareOf(ranges, board, other => differenceOf(other) > 0 && isNamed(other));
  const held = `You have ${heldWords(combo, board)}.`;
  if (hands.length === 0) return `${held} ${nobodyWords(ranges, named)} that beats it.`;
  if (most > MOST_BEATEN) return `${held} ${words} beat it as it stands.`;
  const kinds = kindsOf(hands, one => madeWords(one.combo, board))
    .slice(0, MOST_LISTED)
    .map(({ name, some }) => `${name} (${classesOf(some)})`);
  // "If he raises, am I beaten?" No hand that raises is a chance one.
  const raising =
    condition?.by === 'opponent' && isSizedAggression(condition.action)
      ? ` Who ${inThirdPerson(condition.action)} has one of them far more often than that.`
      : '';
  return `${held} ${words} beat it as it stands: ${kinds.join(', ')}.${raising}`;
}

const FLUSH_DRAW = 'a flush draw';
const isOfMostSuit = (board: readonly Card[]) => {
  const suits = countBySuit(board);
  return (card: Card) => suits[suitOf(card)] >= 2;
};

/** Who can have such a hand, and how often. */
function holdersOf(asked: Holding, board: readonly Card[], combo: string, ranges: readonly BroughtRange[]): string {
  const { hands, words } = shareOf(ranges, board, other => isHolding(asked, other, board));
  if (hands.length === 0) return `${nobodyWords(ranges, asked)}.`;
  if (asked === FLUSH_DRAW && isHolding(asked, combo, board)) {
    const topOf = (one: string) => Math.max(...cardsOf(one).filter(isOfMostSuit(board)).map(rankOf));
    const higher = hands.filter(one => topOf(one.combo) > topOf(combo));
    const told = higher.length > 0 ? `Of these, ${classesOf(higher, MOST_LISTED)} draw` : 'None of these draws';
    return `${capitalized(asked)}: ${words} (${classesOf(hands, MOST_LISTED)}). ${told} to a higher flush than you.`;
  }
  const differenceOf = comparedWith(combo, board);
  const beating = hands.filter(one => differenceOf(one.combo) > 0);
  const beaten =
    beating.length === 0
      ? 'None of these beats you.'
      : beating.length === hands.length
        ? 'All of these beat you.'
        : `Of these, ${classesOf(beating, MOST_LISTED)} beat you.`;
  const classes = classesOf(hands, MOST_LISTED);
  return `${capitalized(asked)}: ${words}${classes === asked ? '' : ` (${classes})`}. ${beaten}`;
}

const nobodyWords = (ranges: readonly BroughtRange[], asked: Holding) =>
  ranges.some(({ seat }) => seat)
    ? `By the charts nobody brings ${asked} to this flop`
    : `Nobody can have ${asked} here`;

/** The hands that fit, and how much of each range they are. */
function shareOf(ranges: readonly BroughtRange[], board: readonly Card[], fits: (combo: string) => boolean) {
  const live = ranges.map(({ hands }) => beside(board.join(''), hands));
  const fitting = live.map(hands => hands.filter(({ combo }) => fits(combo)));
  const shares = live.map((hands, place) => weigh(fitting[place]!) / weigh(hands));
  return { hands: fitting.flat(), words: sharesWords(ranges, shares), most: Math.max(...shares) };
}

const classesOf = (hands: readonly WeighedHand[], count?: number) =>
  exampleClasses(
    hands.map(({ combo }) => combo),
    count,
  ).join(', ');
