import { sumOf } from '../figures/sums';
import { isSizedAggression } from '../poker/actionCodes';
import { classifyCombo } from '../poker/comboClass';
import type { StreetArtifact } from '../solver/street';
import { cardsOf } from './archetype';
import { type Grade, gradeAction, type PlayGrade, playIn, pricesSizes, solveErrorChips } from './grading';
import { gradedCode, type SolvedMove } from './handLine';
import type { HeroDecision } from './heroDecisions';
import { type HeroHand, isExpected } from './heroHand';
import { findCombo } from './nodePolicy';
import { type NoGrade, unansweredReason } from './noGrade';
import { isAnswerOfPrice } from './price/facedPrice';
import { isDearBet } from './price/potOdds';
import { answerByPrice, gradeByPrice, isDear } from './price/priceAnswer';
import { isRareLine } from './rareLine';

/**
 * Counted up with each change of what is said of a play, be it a rule here, a chart or a sentence of the study. It is stored with the
 * grades: after an update the service judges older ones anew (`localService/judgedAnew/`), and the application takes over what changed.
 */
export const JUDGEMENT_VERSION = 20;

/** How a decision stands, from which everything is told. `noGrade` says why it isn't the solve that judges it. */
export type Judgement = { grade: Grade | null; noGrade: null } | { grade: PlayGrade | null; noGrade: NoGrade };

/** `faced` is what the opponent did just before on this street. */
export function judgeMove(
  artifact: StreetArtifact,
  decision: HeroDecision,
  move: SolvedMove,
  faced: SolvedMove | undefined,
  held: HeroHand,
): Judgement {
  const { input, isAutoPlayed } = decision;
  if (isAutoPlayed) return { grade: null, noGrade: 'drill' };
  const judged = isDear(input) ? 'line' : judgeBySolve(artifact, move, faced, held);
  if (typeof judged !== 'string') return { grade: judged, noGrade: null };
  const answer = unansweredReason(judged, input) && answerByPrice(move.node, held.combo, input);
  return answer ? { grade: gradeByPrice(answer, decision), noGrade: 'allIn' } : { grade: null, noGrade: judged };
}

function judgeBySolve(
  artifact: StreetArtifact,
  move: SolvedMove,
  faced: SolvedMove | undefined,
  held: HeroHand,
): Grade | NoGrade {
  const { node, isNearest } = move;
  if (isRareLine(node)) return 'rare';
  if (!isExpected(node, held)) return faced && isSeldomPlayed(faced) ? 'rare' : 'hand';
  const solved = findCombo(node, held.combo);
  if (!solved) return 'line';
  if (isAnswerOfPrice(faced, node, solved)) return 'price';
  const told = pricesSizes(artifact) ? gradedCode(move) : move.code;
  if (!told) return 'play';
  const play = playIn(artifact, told, isNearest ? { chips: move.chips, totalBb: move.move.totalBb } : null);
  const grade = gradeAction(node, solved, play, solveErrorChips(artifact));
  if (grade?.played.isSlowPlay) return isSizedAggression(told) ? 'raising' : 'waiting';
  if (grade && isAloneWithBet(grade, move, held)) return 'alone';
  return grade && isPraisedBluff(grade, move, held) ? 'folds' : (grade ?? 'line');
}

/** The solver's own opponents fold to so large a bet as they should. What is wrong even against them is wrong. */
const isPraisedBluff = ({ playedCode, label }: Grade, { node, chips }: SolvedMove, { combo }: HeroHand) =>
  label === 'correct' &&
  isSizedAggression(playedCode) &&
  isDearBet(node, chips) &&
  classifyCombo(cardsOf(combo), node.board).tier !== 'strong';

/** A single hand that was put into a range can win by a bet that nobody expects of this range. */
const isAloneWithBet = ({ playedCode, label }: Grade, { node }: SolvedMove, { isAdded = false }: HeroHand) =>
  isAdded &&
  label === 'correct' &&
  isSizedAggression(playedCode) &&
  sumOf(node.menu.filter(isSizedAggression), code => node.aggregate[node.menu.indexOf(code)]!) < SELDOM_BET;
const SELDOM_BET = 0.05;

/** What its player does less often is learned for the hands that are expected then, and for no others. */
const SELDOM_PLAYED = 0.01;
const isSeldomPlayed = ({ node, code }: SolvedMove) =>
  code !== null && node.aggregate[node.menu.indexOf(code)]! < SELDOM_PLAYED;
