import { roundTo } from '../../../figures/rounding';
import { isSizedAggression } from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import { otherSide, type SolveSide } from '../../../poker/solverNode';
import { swapComboCards } from '../../../poker/startingHands';
import { type BetSizes, BIG_BLIND_CHIPS, type StreetArtifact, type StreetProblem } from '../../../solver/street';
import { renameSuits, reverseSuits } from '../../../solver/suits';
import { inBb } from '../../commentRules';
import { BET_SIZES } from '../../flopProblem';
import { withHeroHand } from '../../heroHand';
import { nextStreet } from '../../nextStreet';
import { comboInSuits } from '../../nodeSuits';
import { playedSizes } from '../../playedSizes';
import { codeWords, nounWords } from '../../playWords';
import { nextCardsWords } from '../cards/nextCards';
import type { AskedDecision, DecisionSpot } from '../decisionSpot';
import { mixOfCombo, mostPlayed, resultWords } from '../mix';
import type { Condition } from '../question/coachQuestion';
import { ALL_IN_CALLED, cautionWords, closingOf } from './closingLine';
import type { NextStreetAsked } from './nextStreetAsked';
import { type TypicalCard, typicalCards } from './typicalCards';

/** What is to be solved for an answer about the next street, at most three cards of it. */
export type NextStreetPlan = {
  /** "after your bet of 3bb and BB's call" */
  line: string;
  /** What can be said without the next street: which cards are bad, or what a check costs now. */
  lead: string | null;
  /** Where the solver doesn't play this line. */
  caution: string | null;
  cards: PlannedCard[];
};
export type PlannedCard = TypicalCard & { problem: StreetProblem };

/** Or why there is nothing to solve, in words. */
export function planNextStreet(
  artifact: StreetArtifact,
  spot: DecisionSpot,
  asked: NextStreetAsked,
): NextStreetPlan | string {
  const closing = closingOf(spot, asked);
  if (typeof closing === 'string') return closing;
  const { node, code, line } = closing;
  // What he bluffs with takes long to tell, and one card is enough for that.
  const cards = typicalCards(spot, asked.card).slice(0, asked.question.subject === 'bluffs' ? 1 : undefined);
  if (cards.length === 0) return 'No such card is left.';
  const { ref } = spot.decision;
  const toSolve = reverseSuits(ref!.suitMap);
  const held = { side: ref!.heroSeat, combo: comboInSuits(spot.combo, toSolve) };
  const planned = cards.flatMap(({ card, words }): PlannedCard[] => {
    const actionIndex = node.menu.indexOf(code);
    const reached = nextStreet(artifact, {
      nodeIndex: node.node_index,
      actionIndex,
      card: renameSuits(card, toSolve),
      isPlayed: true,
    });
    if (!reached) return [];
    const isBetOfTable = node.node_index === spot.node.node_index && code === 'C';
    const table = { ...reached, betSizes: BET_SIZES, ...(isBetOfTable && tableAfterCall(spot.decision)) };
    const problem = { ...table, betSizes: sizesAgainst(table, held.side, asked.faced) };
    return [{ card, words, problem: withHeroHand(problem, held)?.problem ?? problem }];
  });
  return planned.length > 0
    ? { line, lead: leadWords(spot, asked), caution: cautionWords(spot, closing), cards: planned }
    : ALL_IN_CALLED;
}

/** "Which turn cards should make me slow down?" "If I check back and a spade comes, do I lose much?" */
function leadWords(spot: DecisionSpot, { question, own }: NextStreetAsked): string | null {
  const { subject, actions } = question;
  const isOfBad = subject === 'nextCards' && !question.card?.match(IS_NAMED) && !actions.some(isSizedAggression);
  const bad = isOfBad && nextCardsWords(spot, { ...question, card: 'harmful', actions: [], condition: null });
  if (bad) return bad.replaceAll(spot.combo, swapComboCards(spot.combo));
  const isOfCheck = subject === 'comparison' && own?.action === 'check' && question.card && !question.condition?.after;
  const mix = (isOfCheck && mixOfCombo(spot.node, spot.combo)) || [];
  const check = mix.find(({ type }) => type === 'check');
  const best = mix.find(play => play === mostPlayed(mix));
  if (check?.evBb == null || best?.evBb == null) return null;
  const lossBb = roundTo(best.evBb - check.evBb, 1);
  return lossBb > 0
    ? `**A check gives up ${inBb(lossBb)}**, measured over all cards that may come: it ${resultWords(check)}, and ${nounWords(codeWords(best.code))} ${resultWords(best)}.`
    : `**A check gives nothing up**, measured over all cards that may come: it ${resultWords(check)}.`;
}
const IS_NAMED = /^(?!some$|harmful)/;

/** Of the pot, where a question names no size, and where it speaks of a large or a small one. */
const USUAL = 0.6;
const NAMED = { larger: 1, smaller: 1 / 3 };

/** The other one bets as people do, in the size that is asked about. Beside his best one the solver would leave odd hands in it. */
function sizesAgainst(problem: StreetProblem, hero: SolveSide, faced: Condition | null): BetSizes {
  const size = faced?.action === 'bet' ? faced.size : null;
  const potBb = chipsToBb(problem.potChips);
  const betBb = !size
    ? USUAL * potBb
    : 'than' in size
      ? NAMED[size.than] * potBb
      : 'bb' in size
        ? size.bb
        : size.potShare * potBb;
  const totalBb = faced?.action === 'all-in' ? chipsToBb(problem.stackChips) : betBb;
  const street = problem.board.length === 4 ? 'turn' : 'river';
  const bet = { side: otherSide(hero), type: 'bet' as const, totalBb };
  return playedSizes(problem, street, [bet], { judged: hero }) ?? problem.betSizes;
}

/** Where the solve has only a size near the bet that was made, the next street is played for the pot on the table. */
function tableAfterCall({ input, ref }: AskedDecision): Pick<StreetProblem, 'potChips' | 'stackChips'> | null {
  const { potOdds } = input;
  const isNear = ref!.assumptions.some(({ code }) => code === 'CUSTOM_SIZING_UNAVAILABLE');
  if (!isNear || !potOdds.isFacingBet) return null;
  const { potBb, stackOopBb } = ref!.actual;
  const tableBb = potOdds.potBB + potOdds.betAmountBB;
  const leftBb = roundTo(stackOopBb - (tableBb - potBb) / 2, 2);
  return { potChips: Math.round(tableBb * BIG_BLIND_CHIPS), stackChips: Math.round(leftBb * BIG_BLIND_CHIPS) };
}
