import type { ActionKind } from '../../../poker/actionCodes';
import { handArchetypeOf, isDrawArchetype } from '../../archetype';
import { missingWhenHit } from '../hands/outs';
import type { LikelyAnswer } from '../spot/spot';
import { type Results, resultsOf } from './againstAll';
import type { LikelyHands } from './likelyHands';
import {
  answerWords,
  betWords,
  bluffWords,
  checkWords,
  closeWords,
  foldWords,
  raiseWords,
  sizeWords,
  valueWords,
} from './likelyWords';
import { RAISE_FROM, SHALLOW } from './raiseInstead';

export type Facts = Results & {
  isFacingBet: boolean;
  /** Something is left to raise with. One pair raises only where that is little, since else worse hands fold and better ones don't. */
  canRaise: boolean;
  /** What `equity` has to be for a call. */
  wanted: number;
  isMade: boolean;
  /** Whether a draw gets its price, with what it wins when it comes. Null for any other hand. */
  isPaidDraw: boolean | null;
};

/** Those who fold pay for a bet, too, so it may lose a little more often than it wins when it is called. */
const BET_FROM = 0.47;
/** More often than its price asks: nobody knows exactly how much people fold. */
const BLUFF_FROM = 0.5;
/** In equity. So much more one pair or less has to have while more can be bet: later bets cost it more than they bring. */
const FOR_LATER = 0.14;
/** In equity. With so little too little, a call is worth as much as a fold. */
const EVEN = 0.02;

type Rule = {
  best: ActionKind[];
  headline: string;
  when: (facts: Facts) => boolean;
  because: (spot: LikelyHands, facts: Facts) => string;
};

const AFTER_CHECKS: Rule[] = [
  { best: ['bet'], headline: 'Bet for value', when: it => it.isMade && it.called >= BET_FROM, because: valueWords },
  { best: ['bet'], headline: 'Bet', when: it => it.called >= BET_FROM, because: betWords },
  {
    best: ['bet', 'check'],
    headline: 'Bet half the pot as a bluff',
    when: it => !it.isMade && it.folds >= BLUFF_FROM,
    because: bluffWords,
  },
  { best: ['check'], headline: 'Check', when: () => true, because: checkWords },
];

const AGAINST_BET: Rule[] = [
  { best: ['raise'], headline: 'Raise', when: it => it.canRaise && it.called >= RAISE_FROM, because: raiseWords },
  { best: ['call'], headline: 'Call', when: it => it.isPaidDraw ?? it.equity >= it.wanted, because: answerWords },
  {
    best: ['call', 'fold'],
    headline: "It's close",
    when: it => it.isPaidDraw === null && it.equity >= it.wanted - EVEN,
    because: closeWords,
  },
  { best: ['fold'], headline: 'Fold', when: () => true, because: foldWords },
];

/** What to do where no solve can tell it, by what everybody is likely to hold. The first rule that holds decides. */
export function likelyAnswerAt(spot: LikelyHands): LikelyAnswer {
  const facts = factsOf(spot);
  const rules = facts.isFacingBet ? AGAINST_BET : AFTER_CHECKS;
  const { best, headline, because } = rules.find(({ when }) => when(facts))!;
  const size = facts.called >= BET_FROM && ['bet', 'raise'].includes(best[0]!) ? sizeWords(spot, facts) : undefined;
  const reason = [because(spot, facts), size].filter(Boolean).join(' ');
  return { best, headline, reason, called: facts.called, ...(size && { size }) };
}

function factsOf(spot: LikelyHands): Facts {
  const { node, combo, input } = spot;
  const { potOdds, stack_bb: leftBb } = input;
  const { isFacingBet, betAmountBB: callBb, requiredEquity: needed } = potOdds;
  const archetype = handArchetypeOf(combo, node.board);
  const { madeTier } = archetype;
  const isWeak = madeTier === 'Pair' || madeTier === 'HighCard';
  const isRiver = node.board.length === 5;
  const calledBb = potOdds.potBB + callBb;
  // Half the pot for a bet, and all of it for a raise.
  const ownBb = Math.min(leftBb, isFacingBet ? calledBb : calledBb / 2);
  const draw = isDrawArchetype(archetype) ? missingWhenHit(combo, node.board, potOdds, leftBb) : null;
  // Two streets can bring as much as the pot after the call, and one a little less.
  const mostBb = node.board.length === 3 ? calledBb : potOdds.potBB;
  return {
    ...resultsOf(spot, ownBb / calledBb),
    isFacingBet,
    canRaise: leftBb > 0 && (!isWeak || draw !== null || (!isRiver && leftBb <= SHALLOW * calledBb)),
    wanted: needed + (leftBb > 0 && !isRiver && isWeak ? FOR_LATER : 0),
    isMade: madeTier !== 'HighCard',
    isPaidDraw: draw && draw.missingBb <= Math.min(leftBb, mostBb),
  };
}
