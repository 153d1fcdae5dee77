import { roundTo } from '../../figures/rounding';
import { sum } from '../../figures/sums';
import { type ActionKind, actionKindOf, actionSizeOf, inThirdPerson, isSizedAggression } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { allOf, capitalized } from '../../words/forms';
import { ADVISED_FROM, bestPlayOf, shareInAnySize } from '../bestPlay';
import { inBb } from '../commentRules';
import type { GradeLabel, SolvedAction } from '../grading';
import type { SnapshotInput } from '../heroDecisions';
import { NO_GRADE_REASONS } from '../noGrade';
import { codeWords, infinitiveWords, nounWords, pastWords, yourWords } from '../playWords';
import type { AskedDecision } from './decisionSpot';
import { isWholeHand } from './decisionsAsked';
import { PRACTICALLY_NEVER, percent } from './mix';
import type { Outcome } from './opponent/shownHand';
import type { CoachQuestion } from './question/coachQuestion';

/**
 * "Was my bet right?", "Should I have bet instead of checking?", "Perhaps I should not have bet?", "Did he push me off it?" The verdict names
 * the play, so that it says the same however he asks.
 */
export const verdictOn = (decision: AskedDecision, question: CoachQuestion): string =>
  question.actions.length > 1
    ? gradeWords(decision)
    : withSizes(
        // "Was the first bet of 7 a good idea?" asks for the bet, and "Is 26 right, or bigger?" for its size.
        (question.size && ('than' in question.size || question.otherSize) && sizeVerdict(question, decision)) ||
          gradeWords(decision),
        question,
        decision,
      );

/** "Was my bet too big?" asks for the other sizes, too. */
function withSizes(verdict: string, { size }: CoachQuestion, { row }: AskedDecision): string {
  const { playedActionId = '', actions = [] } = row;
  const sizes =
    size && isSizedAggression(playedActionId) ? actions.filter(({ actionId }) => isSizedAggression(actionId)) : [];
  return sizes.length > 1 ? [verdict, '', ...sizes.map(sizeLine)].join('\n') : verdict;
}

type Size = Pick<SolvedAction, 'actionId' | 'frequency' | 'lossBb'>;
const sizeLine = ({ actionId, frequency, lossBb }: Size) =>
  `- ${capitalized(codeWords(actionId))}: ${percent(frequency)} of the time${roundTo(lossBb, 1) > 0 ? `, gives up ${inBb(roundTo(lossBb, 1))}` : ''}`;

/** Whether a decision was a mistake, by its grade, and where else the hand has one. */
export function mistakesIn(
  question: CoachQuestion,
  decision: AskedDecision,
  decisions: readonly AskedDecision[],
): string {
  const isOfOnePlay = question.actions.length > 0 && !isWholeHand(question);
  const others = decisions.filter(other => other !== decision && isMisstep(other.row));
  const elsewhere = others.map(
    ({ street, row }) => `on the ${street} you ${pastWords(row.played)} and gave up ${inBb(row.evLossBb!)}`,
  );
  // "Where did I go wrong?" beside a decision that has no grade
  const isElsewhereRight =
    question.streets.length !== 1 &&
    !decision.row.graded &&
    others.length === 0 &&
    decisions.some(({ row }) => row.graded && row.label);
  const verdict = [
    isElsewhereRight && '**No mistake** in the plays that have a grade.',
    // Before the flop nothing is graded.
    decision.street !== 'preflop' && (sizeVerdict(question, decision) ?? gradeWords(decision)),
    isWholeHand(question) &&
      others.length === 0 &&
      decision.row.graded &&
      decisions.filter(({ row }) => row.graded && row.label).length > 1 &&
      (isMisstep(decision.row)
        ? 'Your other plays after the flop were fine.'
        : 'Your other plays after the flop were fine, too.'),
    isWholeHand(question) && allGivenUp(decision, decisions),
    // "Was my flop bet bad?" asks for nothing else.
    !isOfOnePlay && elsewhere.length > 0 && `Elsewhere in this hand: ${elsewhere.join('; ')}.`,
  ]
    .filter(Boolean)
    .join(' ');
  return withSizes(verdict, question, decision);
}

/** As it is printed, so that the parts make the whole. */
export const lossOf = ({ row }: AskedDecision) => (row.graded && row.label ? roundTo(row.evLossBb ?? 0, 1) : 0);

/** What all plays gave up together, where that is more than the one that is spoken of. */
function allGivenUp(decision: AskedDecision, decisions: readonly AskedDecision[]): string | null {
  const totalBb = sum(decisions.map(lossOf));
  return totalBb > lossOf(decision) ? `All your plays after the flop gave up ${inBb(totalBb)} together.` : null;
}

/** "Which street was the worst one?", "Where did I lose the most?" */
export function dearestWords(decisions: readonly AskedDecision[]): string | null {
  const graded = decisions.filter(({ row }) => row.graded && row.label);
  if (graded.length === 0) return null;
  const [most, ...others] = graded.filter(one => lossOf(one) > 0).toSorted((a, b) => lossOf(b) - lossOf(a));
  const open = decisions.filter(one => one.street !== 'preflop' && !graded.includes(one)).map(whenOf);
  const ungraded = open.length > 0 ? ` What you gave up ${allOf(open)} nobody can tell.` : '';
  if (!most) return `**None of them.** No play of yours after the flop that has a grade gave anything up.${ungraded}`;
  const rest = others.map(one => `${inBb(lossOf(one))} ${whenOf(one)}`);
  return `**The ${most.street}.** You ${pastWords(most.row.played)} there and gave up ${inBb(lossOf(most))}${isMisstep(most.row) ? '' : ', which is too little for a mistake'}. The solver would ${infinitiveWords(codeWords(most.row.bestActionId!))}. ${rest.length > 0 ? `You gave up ${allOf(rest)}.` : 'Nothing else after the flop gave anything up.'}${ungraded}`;
}

export const whenOf = ({ row, street }: AskedDecision) => `when you ${pastWords(row.played)} on the ${street}`;

/** "What did all my mistakes cost me?" */
export function givenUpWords(decisions: readonly AskedDecision[]): string | null {
  if (!decisions.some(({ row }) => row.graded && row.label)) return null;
  const losses = decisions.filter(one => lossOf(one) > 0);
  if (losses.length === 0) return '**Nothing.** None of your plays after the flop gave anything up.';
  const totalBb = inBb(sum(losses.map(lossOf)));
  if (losses.length === 1) return `**${totalBb}**, all of it ${whenOf(losses[0]!)}.`;
  const parts = losses.map(one => `${inBb(lossOf(one))} ${whenOf(one)}`);
  return `**${totalBb}** is what your plays after the flop gave up together: ${allOf(parts)}.`;
}

const WITHOUT_FAULT = {
  won: 'You played it well',
  outdrawn: 'Bad luck',
  beaten: 'No mistake, only the worse hand',
} satisfies Record<NonNullable<Outcome>, string>;

/** "Bad luck, or did I play it badly?" Null where no play has a grade. */
export function faultWords(
  decisions: readonly AskedDecision[],
  isWrongBefore: boolean,
  outcome: Outcome,
): string | null {
  const wrong = decisions.filter(({ row }) => isMisstep(row));
  if (!decisions.some(({ row }) => row.graded && row.label)) return null;
  const isSmall = !isWrongBefore && wrong.every(({ row }) => row.label === 'inaccuracy');
  const isJudged = decisions.every(({ row, street }) => street === 'preflop' || (row.graded && row.label));
  const told = `None of your plays ${isJudged ? 'after the flop' : 'that have a grade'} was wrong.`;
  if (wrong.length === 0 && !isWrongBefore) return `**${outcome ? WITHOUT_FAULT[outcome] : 'No mistake'}.** ${told}`;
  const lead =
    outcome === 'won'
      ? 'Not without a mistake'
      : isSmall && outcome === 'outdrawn'
        ? 'Mostly bad luck'
        : outcome
          ? 'Not luck alone'
          : 'Your own play';
  const faults = wrong.map(
    ({ street, row }) =>
      `On the ${street} you ${pastWords(row.played)} and gave up ${inBb(row.evLossBb!)}: ${nounWords(codeWords(row.bestActionId!))} was better.`,
  );
  return [`**${lead}.**`, ...faults].join(' ');
}

/** "Where must I raise?" The street on which the solver does so most with this hand, and how often on the others. */
export function streetWords(decisions: readonly AskedDecision[], asked: readonly ActionKind[]): string | null {
  const isRaise = !asked.includes('bet');
  const told = decisions.flatMap(({ street, row: { actions = [] }, input }) => {
    const sizes = actions.filter(({ actionId }) => isSizedAggression(actionId));
    if (sizes.length === 0 || input.potOdds.isFacingBet !== isRaise) return [];
    const most = sizes.toSorted((a, b) => b.frequency - a.frequency)[0]!;
    return { street, share: sum(sizes.map(({ frequency }) => frequency)), size: nounWords(codeWords(most.actionId)) };
  });
  const [best, ...others] = told.toSorted((a, b) => b.share - a.share);
  if (!best) return null;
  const deed = isRaise ? 'raises' : 'bets';
  const lead = `On the ${best.street}${best.share < 0.5 ? ', if anywhere' : ''}`;
  const rest = others.map(({ street, share }) => `${percent(share)} on the ${street}`);
  return `**${lead}.** There the solver ${deed} with your hand ${percent(best.share)} of the time, mostly with ${best.size}${rest.length > 0 ? `, and ${allOf(rest)}` : ''}.`;
}

/** Codes that cost less than a play. */
const LESS_PUT_IN: Partial<Record<string, string>> = { call: 'F', bet: 'X', raise: 'FC' };

/** "Could I have got away from it cheaper?", "So I lost the minimum?" Only with a check or fold in place of what he put in, which has its price, too. */
export function cheaperWords(decisions: readonly AskedDecision[], when = 'After the flop'): string | null {
  const ways = decisions.flatMap(({ street, row, action }) => {
    const { actions = [], evLossBb = 0, bestActionId = '', label } = row;
    if (!label || (action.type !== 'call' && !isSizedAggression(action.type))) return [];
    // An all-in that is judged by its price has no list.
    const others = actions.length > 0 ? actions : [{ actionId: bestActionId, lossBb: 0 }];
    return others
      .filter(({ actionId }) => LESS_PUT_IN[action.type]?.includes(actionId))
      .map(({ actionId, lossBb }) => ({
        street,
        played: pastWords(row.played),
        out: nounWords(codeWords(actionId)),
        wonBb: roundTo(evLossBb - lossBb, 1),
      }));
  });
  // The later, the more was put in.
  const best = ways.toReversed().toSorted((a, b) => b.wonBb - a.wonBb)[0];
  if (!best) return null;
  // "Where should I have got off?" Street by street, what it would have cost to give up.
  const [first, ...others] = ways
    .filter(({ wonBb }) => wonBb < 0)
    .map(({ street, out, wonBb }) => ({ way: `${out} on the ${street}`, lossBb: inBb(-wonBb) }));
  const costs = first
    ? [
        `${capitalized(first.way)} would have given up ${first.lossBb}`,
        ...others.map(one => `${one.way} ${one.lossBb}`),
      ]
    : [];
  const { street, played, out, wonBb } = best;
  if (wonBb < 0) return `**${when} no good play would have lost less.** ${allOf(costs)} on average.`;
  return `**On the ${street} you could have lost less.** You ${played}, and ${out} was ${wonBb > 0 ? `better by ${inBb(wonBb)}` : 'as good'}.${costs.length > 0 ? ` Elsewhere it was right to go on. ${allOf(costs)}.` : ''}`;
}

/**
 * "Was my bet too small?", "40 on the river, too much?" is measured by the size that the solver bets most, or else by the one that gives up
 * least. It says which way the bet was off, so that it fits however he asks. Null where he didn't bet.
 */
function sizeVerdict({ size }: CoachQuestion, { row, action, input }: AskedDecision): string | null {
  const { actions = [], evLossBb = 0, label } = row;
  const ownBb = action.amountBB;
  if (!size || !label || !ownBb || !isSizedAggression(row.playedActionId ?? '')) return null;
  const sizes = actions.filter(({ actionId }) => isSizedAggression(actionId));
  const lossBb = roundTo(evLossBb, 1);
  const [usual] = sizes.filter(one => one.frequency >= ADVISED_FROM).toSorted((a, b) => b.frequency - a.frequency);
  const [cheapest] = sizes.toSorted((a, b) => a.lossBb - b.lossBb);
  const other = usual ?? (cheapest && cheapest.lossBb < lossBb / 2 ? cheapest : undefined);
  const own = `You ${pastWords(row.played)}${input.potOdds.isFacingBet ? '' : ` into a pot of ${inBb(input.potOdds.potBB)}`}`;
  const times = other ? chipsToBb(actionSizeOf(other.actionId)) / ownBb : 1;
  const isOther = other && (times > OTHER_SIZE || times < 1 / OTHER_SIZE);
  const wonBb = other ? roundTo(lossBb - other.lossBb, 1) : 0;
  const solvers = other && infinitiveWords(codeWords(other.actionId));
  if (isOther && wonBb > 0)
    return `**${label === 'correct' ? 'A little too' : 'Too'} ${times > 1 ? 'small' : 'big'}.** ${own}. To ${solvers} wins ${inBb(wonBb)} more${label === 'correct' ? ', so it was no mistake' : ''}.`;
  if (lossBb > 0 && !isSizedAggression(row.bestActionId!))
    return `**It isn't the size.** ${own}, and the solver would rather ${infinitiveWords(codeWords(row.bestActionId!))}, which wins ${inBb(lossBb)} more.`;
  // "Was it silly to raise him to 18?" may ask for the play, too.
  const deed = input.potOdds.isFacingBet ? 'raise' : 'bet';
  return `**${'than' in size ? 'The size was fine' : `Both the ${deed} and its size were fine`}.** ${own}, which gave ${lossBb > 0 ? `up only ${inBb(lossBb)}` : 'nothing up'}.${isOther ? ` The solver would mostly ${solvers}, but that wins no more.` : ''}`;
}
const OTHER_SIZE = 1.2;

/** A call can lose no more than it costs. */
const isWholeCall = (lossBb: number, { potOdds }: SnapshotInput) =>
  potOdds.isFacingBet && lossBb >= potOdds.betAmountBB - 0.05;

/** "Your call was right. It gave nothing up." One verdict for every question, by what the play gives up. */
export function gradeWords({ row, action, input }: AskedDecision): string {
  const { graded, noGrade, label, played, playedActionId, bestActionId, evLossBb, actions } = row;
  if (noGrade === 'folds' && action.amountBB)
    return `${NO_GRADE_REASONS.folds} ${foldsNeeded(action.amountBB, input.potOdds.potBB)}`;
  if (!graded || !label) return NO_GRADE_REASONS[noGrade ?? 'line'];
  const own = yourWords(played);
  if (!actions) {
    return label === 'correct'
      ? `**${own} was right.** The price asks for it.`
      : `**${own} was ${FAULTS[label]}.** It gave up ${action.type === 'call' && isWholeCall(evLossBb!, input) ? 'all of its' : 'at least'} ${inBb(evLossBb!)}. The price asks for ${nounWords(codeWords(bestActionId!))}.`;
  }
  const best = infinitiveWords(codeWords(bestActionId!));
  if (label !== 'correct')
    return `**${own} was ${FAULTS[label]}.** It gave up ${inBb(evLossBb!)}. The solver would ${best}.`;
  if (roundTo(evLossBb ?? 0, 1) > 0) {
    // In a large pot "only" needs its measure.
    const pot = evLossBb! >= 1 ? `, in a pot of ${inBb(input.potOdds.potBB)}` : '';
    return `**${own} was no mistake.** The solver would rather ${best}, but that wins only ${inBb(evLossBb!)} more${pot}.`;
  }
  const ownShare = actions.find(({ actionId }) => actionId === playedActionId)?.frequency ?? 0;
  const share = shareInAnySize(actions, playedActionId!);
  const most = actions.toSorted((a, b) => b.frequency - a.frequency)[0]!;
  const ofSolver =
    share > 2 * ownShare && most.actionId !== playedActionId
      ? `The solver ${inThirdPerson(actionKindOf(playedActionId!))} your hand ${percent(share)} of the time, mostly in another size.`
      : `The solver does so with your hand ${percent(ownShare)} of the time.`;
  // Another play may win a little more, which the solve isn't exact enough to hold against him.
  if (share >= 0.5) return `**${own} was right.** It gave nothing up. ${ofSolver}`;
  const deeds = [bestPlayOf(actions).best!.actionId, playedActionId!].map(code => inThirdPerson(actionKindOf(code)));
  const told =
    deeds[0] === deeds[1]
      ? ofSolver
      : `The solver mostly ${deeds[0]} with your hand, ${share < PRACTICALLY_NEVER ? 'but this gave nothing up' : `and ${deeds[1]} ${percent(share)} of the time`}.`;
  return `**${own} was no mistake.** ${told}`;
}
export const FAULTS = { correct: 'right', inaccuracy: 'an inaccuracy', mistake: 'a mistake' } satisfies Record<
  GradeLabel,
  string
>;

const foldsNeeded = (riskBb: number, potBb: number) =>
  `With a hand that never wins a call, it had to work **${percent(riskBb / (riskBb + potBb))}** of the time.`;

/** As good as what the solver does mostly, though it is something else. */
export const isMixedIn = ({ label, evLossBb, playedActionId, actions }: AskedDecision['row']) =>
  actions !== undefined &&
  label === 'correct' &&
  roundTo(evLossBb, 1) === 0 &&
  shareInAnySize(actions, playedActionId) < 0.5;

export const isMisstep = ({ label }: Pick<AskedDecision['row'], 'label'>) =>
  label === 'mistake' || label === 'inaccuracy';
