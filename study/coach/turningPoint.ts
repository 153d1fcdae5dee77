import { sumOf } from '../../figures/sums';
import { inThirdPerson } from '../../poker/actionCodes';
import { handClassOfCombo } from '../../poker/startingHands';
import { allOf, countOf } from '../../words/forms';
import { handArchetypeOf } from '../archetype';
import { INACCURACY_FROM_PCT } from '../grading';
import { OWN_CHOICE_FROM } from '../knownValues';
import { neededEquity, type PotOdds } from '../price/potOdds';
import type { DecisionSpot } from './decisionSpot';
import { beside, kindsOf, NO_RANGES } from './makeUp';
import { mixOfCombo, mostPlayed, percent, shareOfType } from './mix';
import type { CoachQuestion } from './question/coachQuestion';
import { comparedWith } from './strengths';

type FacedOdds = Extract<PotOdds, { isFacingBet: true }>;

const BY_PLAYER = 'Call against who bluffs a lot, and fold against who only bets strong hands.';

/** "What does it depend on?" Against a bet, on how many worse hands he makes it with. "Which bluffs is he missing?" is about the other one. */
export function turningWords(spot: DecisionSpot, { isAboutOpponent }: CoachQuestion): string {
  const { node, combo, opponent, decision, block } = spot;
  const { potOdds, stack_bb: leftBb } = decision.input;
  const equityPct = block().handFeatures?.equityVsRange;
  const mix = mixOfCombo(node, combo);
  if (!potOdds.isFacingBet || equityPct == null || !mix) return NO_RANGES;
  const neededPct = potOdds.impliedOddsPercentage;
  if (node.board.length < 5) {
    const best = mostPlayed(mix);
    const price = `${neededEquity(potOdds)} ${combo} has ${equityPct}% against the hands with which ${opponent} bets here.`;
    if (best.share > 1 - OWN_CHOICE_FROM)
      return `**On little.** The solver ${inThirdPerson(best.type)} ${percent(best.share)} of the time. ${price}`;
    const isDrawing = handArchetypeOf(combo, node.board).madeTier === 'HighCard';
    return isDrawing && leftBb > 0
      ? `**On what you win when you hit.** ${price} Call against who pays you then, and fold against who doesn't.`
      : `**On how often he bluffs${leftBb > 0 ? ', and on the bets to come' : ''}.** ${price} ${BY_PLAYER}`;
  }
  if (isAboutOpponent) return bluffsMissing(spot, equityPct);
  const lead = `**On how often he bluffs.** A call pays as soon as you beat **${neededPct}%** of the hands with which ${opponent} bets. In the solve you beat ${equityPct}%`;
  const leadPct = (Math.abs(equityPct - neededPct) * (potOdds.potBB + potOdds.betAmountBB)) / potOdds.potBB;
  const isFold = equityPct < neededPct;
  const folds = shareOfType(mix, 'fold')!;
  const isClear = leadPct >= INACCURACY_FROM_PCT && (isFold ? folds : 1 - folds) > 1 - OWN_CHOICE_FROM;
  return isClear ? `${lead}, so it is ${isFold ? 'a fold' : 'no fold'}.` : `${lead}, which is close. ${BY_PLAYER}`;
}

/** How many it would take for a call, and which hands without a pair he checks instead. */
function bluffsMissing({ combo, opponent, before, decision }: DecisionSpot, equityPct: number): string {
  const { requiredEquity, impliedOddsPercentage: neededPct } = decision.input.potOdds as FacedOdds;
  const beaten = `You beat ${equityPct}% of the hands with which ${opponent} bets, and a call needs ${neededPct}%.`;
  if (equityPct >= neededPct) return `**None.** ${beaten}`;
  if (!before?.node.menu.includes('X')) return beaten;
  const { menu, combos, board } = before.node;
  const differenceOf = comparedWith(combo, board);
  const all = beside(combo, Object.values(combos).flat());
  const bet = menu.indexOf(before.code);
  const betting = sumOf(all, one => one.input_weight * one.frequencies[bet]!);
  const missing = (betting * (requiredEquity - equityPct / 100)) / (1 - requiredEquity);
  const count = Math.max(1, Math.round(missing / Math.max(...all.map(one => one.input_weight))));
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
