import { actionKindOf, isSizedAggression } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { otherSide } from '../../poker/solverNode';
import { capitalized } from '../../words/forms';
import { inBb } from '../commentRules';
import { leastLossBb } from '../grading';
import { codeWords, nounWords } from '../playWords';
import { outcomeOf } from './betReason';
import type { DecisionSpot } from './decisionSpot';
import { leadWords, mixOfCombo, mostPlayed, type Play, percent } from './mix';
import { codesMeant } from './otherLines';

/** Whether an all-in of the player's would be more than the solve has. */
export const isAllInBeyond = ({ node }: DecisionSpot): boolean =>
  codesMeant(node.menu, 'all-in').length === 0 && node.menu.some(isSizedAggression);

/** What an all-in puts in, as far as the other one can call it. */
export function allInRiskBb({ node, decision }: DecisionSpot): number {
  const hisBb = chipsToBb(node[`stack_${otherSide(node.actor)}`]);
  return Math.min(chipsToBb(node[`stack_${node.actor}`]), hisBb + decision.input.potOdds.betAmountBB);
}

/**
 * What the solve's largest bet tells of an all-in: who goes on against it, and how the player's hand does when these call all of it. The
 * other one can do no worse than that, so an all-in wins no more. Null where nobody has learned to answer such a bet.
 */
function allInBy(spot: DecisionSpot) {
  const { node, decision } = spot;
  const { potBB: potBb, betAmountBB: callBb } = decision.input.potOdds;
  const answered = node.menu
    .filter(isSizedAggression)
    .flatMap(code => {
      const outcome = outcomeOf(spot, code);
      return outcome ? { code, ...outcome } : [];
    })
    .at(-1);
  if (!answered) return null;
  const riskBb = allInRiskBb(spot);
  const calledBb = answered.equity * (potBb + 2 * riskBb - callBb) - riskBb;
  /** How often he must fold for the all-in to win so much. */
  const foldsFor = (wonBb: number) => (wonBb - calledBb) / (potBb - calledBb);
  return { ...answered, calledBb, foldsFor };
}

/** "Why not just shove?", "What about jamming instead of my bet?" It is measured by what he did, or else by what he should do. */
export function allInBeyondWords(spot: DecisionSpot, measured?: Play): string {
  const { node, combo, opponent, decision } = spot;
  const { potBB: potBb } = decision.input.potOdds;
  const riskBb = allInRiskBb(spot);
  const mix = mixOfCombo(node, combo) ?? [];
  const own = mix.find(({ code, type }) => code === decision.row.playedActionId && type !== 'fold');
  const best = mostPlayed(mix);
  // "Raise to 20, or jam?" beside a call that was a mistake is no question of that call.
  const isMistake = own?.evBb != null && (best.evBb ?? 0) - own.evBb > leastLossBb('mistake', potBb);
  const other = measured ?? (own && !isMistake ? own : best);
  const largest = mix.findLast(({ code }) => isSizedAggression(code));
  const missing = `The solve has no all-in here: it would risk ${inBb(riskBb)} for a pot of ${inBb(potBb)}.`;
  const known = allInBy(spot);
  if (other.evBb === null || largest?.evBb == null)
    return `${missing} The solver's choice is ${noun(mostPlayed(mix))}.`;
  const needed = known?.foldsFor(other.evBb) ?? riskBb / (riskBb + potBb);
  const isForValue = known !== null && known.calledBb > potBb;
  // What folds often enough to a small raise already does so to an all-in, whatever that raise wins.
  const isEnough = known !== null && !isForValue && needed <= known.leftShare + AS_EXACT;
  const isLess = other.evBb - largest.evBb >= 0.05 && !isEnough;
  const already = isLess && `Already ${noun(largest)}, its largest one, wins ${leadWords(largest, other)}.`;
  // The other one folds more to an all-in than to any bet of the solve, and who goes on is stronger.
  const isBehind = isLess || (known !== null && (isForValue ? needed < known.leftShare : !isEnough));
  const lead = isBehind
    ? `**${capitalized(noun(other))} is better.**`
    : isForValue
      ? '**You can, if he still calls often enough.**'
      : '**It may be as good.**';
  const told = [lead, missing, already];
  if (!known) return [...told, `A bluff must work ${percent(needed)} of the time.`].filter(Boolean).join(' ');
  const { code, foldedShare, left, goingLeft, equity } = known;
  const bet = noun({ code });
  // Only a hand that beats nearly all of them needn't fear that the better ones alone call so much.
  if (isForValue && (equity < NEARLY_SURE || riskBb > FAR_TOO_MUCH * potBb))
    return `**${capitalized(noun(other))} is better.** ${missing} Few worse hands would pay so much, and to ${bet} ${opponent} folds ${percent(foldedShare)} already.`;
  const figures = isForValue
    ? `To win as much as ${noun(other)} it must be called at least **${percent(Math.max(0, 1 - needed))}** of the time, and ${opponent} goes on with ${percent(1 - foldedShare)}${goingLeft} against ${bet}.`
    : needed > 0 && needed < 1
      ? `To win as much as ${noun(other)} it must make him fold at least **${percent(needed)}** of the time, and to ${bet} ${opponent} folds ${percent(foldedShare)}${left}. Against those that go on ${combo} has ${percent(equity)} equity.`
      : `To ${bet} ${opponent} folds ${percent(foldedShare)}, and against those that go on ${combo} has ${percent(equity)} equity. Who calls all of it is stronger.`;
  return [...told, figures].filter(Boolean).join(' ');
}

/** The other one's answers are known no better than that. */
const AS_EXACT = 0.01;
/** In pots. */
const FAR_TOO_MUCH = 6;
const NEARLY_SURE = 0.9;

/** "How often would he have to fold for the shove to be profitable?" A hand that wins some of the calls needs fewer folds. */
export function foldsForAllInWords(spot: DecisionSpot): string {
  const { node, combo, opponent, decision } = spot;
  const { potBB: potBb } = decision.input.potOdds;
  const riskBb = allInRiskBb(spot);
  const bluff = percent(riskBb / (riskBb + potBb));
  const risk = `You risk ${inBb(riskBb)} for a pot of ${inBb(potBb)}`;
  const known = allInBy(spot);
  if (!known)
    return `**${bluff}** of the time, as a bluff. ${risk}. A hand that still wins some of the calls needs fewer folds.`;
  const { code, equity, calledBb, foldsFor, foldedShare } = known;
  if (equity < HARDLY_ANY) return `**${bluff}** of the time. ${risk}, and hardly ever win when you are called.`;
  const bet = noun({ code });
  const callers = actionKindOf(code) === 'all-in' ? 'call it' : `go on against ${bet}`;
  const passive = mixOfCombo(node, combo)?.find(({ type }) => type === 'call' || type === 'check');
  // A hand that wins more when it is called needs no folds.
  const toMatch = passive?.evBb != null && passive.evBb > 0 && calledBb < potBb ? foldsFor(passive.evBb) : 0;
  const lead =
    calledBb >= 0 ? '**Not at all:** it wins even if he always calls.' : `**${percent(foldsFor(0))}** of the time.`;
  return [
    `${lead} ${risk}, and ${combo} has ${percent(equity)} equity against the hands that ${callers}.`,
    toMatch > 0 && toMatch < 1 && `To win as much as ${noun(passive!)} it takes **${percent(toMatch)}**.`,
    decision.input.potOdds.isFacingBet && `In the solve ${opponent} folds ${percent(foldedShare)} to ${bet}.`,
  ]
    .filter(Boolean)
    .join(' ');
}
const HARDLY_ANY = 0.02;

const noun = ({ code }: Pick<Play, 'code'>) => nounWords(codeWords(code));
