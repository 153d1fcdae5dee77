/*
 * Turns the figures and the graded hands of a session into its review. The hands are flattened
 * into spots once, and the decisions, losses, strengths and improvements are drawn from that list,
 * while the score and the unsolved hands are read from the hands themselves. The summary joins
 * four parts, and those that come out empty are dropped.
 */
import type { SessionReview } from '../../bridge/service';
import { roundTo } from '../../figures/rounding';
import { mean, sum } from '../../figures/sums';
import { countOf } from '../../words/forms';
import { costliest, improvementsOf, lossOf, type Spot, spotsOf, strengthsOf } from '../hands/findings';
import type { ReviewedHand } from '../hands/reviewedHand';
import { counted, inBb } from '../hands/words';
import type { SessionFigures } from './readSession';

/** What a session was worth. Every sentence follows from its own hands. */
export function reviewOf(figures: SessionFigures, hands: readonly ReviewedHand[]): SessionReview {
  // Leaves out the hands without a score but keeps a score of 0, since ?? catches only null and
  // undefined. If none is left, sessionScore is missing from the review, so that no mean is taken
  // of nothing.
  const scores = hands.flatMap(({ score }) => score ?? []);
  const spots = spotsOf(hands);
  return {
    ...(scores.length > 0 && { sessionScore: Math.round(mean(scores)) }),
    gradedHands: scores.length,
    studiedHands: hands.length,
    gradedDecisions: spots.length,
    lossBb: roundTo(lossOf(spots.filter(isMisstep)), 2),
    summary: [resultOf(figures), gradesOf(spots, scores.length), costliestOf(spots), leftOut(hands)]
      .filter(Boolean)
      .join(' '),
    strengths: strengthsOf(spots).map(({ text }) => text),
    improvements: improvementsOf(spots).map(({ text }) => text),
  };
}

const isMisstep = ({ label }: Spot) => label !== 'correct';

function resultOf({ heroWonBb, noHands }: SessionFigures): string {
  if (heroWonBb === null) return '';
  // Rounded before it is compared, so a result of 0.04 is told as even and not as a win of 0bb.
  const bb = roundTo(heroWonBb, 1);
  const hands = countOf(noHands, 'hand');
  if (bb === 0) return `You came out even over ${hands}.`;
  return `You ${bb > 0 ? 'won' : 'lost'} ${inBb(Math.abs(bb))} over ${hands}.`;
}

function gradesOf(spots: readonly Spot[], gradedHands: number): string {
  if (spots.length === 0) return 'None of your decisions could be set against the solver.';
  const graded = `The solver graded ${countOf(spots.length, 'decision')} in ${countOf(gradedHands, 'hand')}`;
  const missteps = spots.filter(isMisstep);
  if (missteps.length === 0) return `${graded} and found nothing to correct.`;
  // A label that doesn't occur is left out, so two mistakes alone read "2 mistakes" without "and 0
  // inaccuracies".
  const faults = [
    { count: missteps.filter(({ label }) => label === 'mistake').length, one: 'mistake', many: 'mistakes' },
    { count: missteps.filter(({ label }) => label === 'inaccuracy').length, one: 'inaccuracy', many: 'inaccuracies' },
  ].filter(({ count }) => count > 0);
  const found = faults.map(({ count, one, many }) => countOf(count, one, many)).join(' and ');
  return `${graded}: ${found} gave up ${inBb(lossOf(missteps))}.`;
}

function costliestOf(spots: readonly Spot[]): string {
  const missteps = spots.filter(isMisstep);
  // The loss of a single misstep has just been told by gradesOf, and "of them" needs at least two.
  if (missteps.length < 2) return '';
  const { name, street, lossBb, hand } = costliest(missteps);
  return `The costliest of them was the ${name} on the ${street} with ${hand.cards}, ${inBb(lossBb)}.`;
}

const SKIP_WORDS: Partial<Record<string, string>> = {
  multi_way_pot: 'more than two players saw the flop',
  limped_pot: 'somebody had limped before the flop',
  all_in_preflop: 'the chips were in before the flop',
  no_chart: 'there is no chart for how the pot was made',
  straddled_pot: 'there was a straddle',
  hero_folded: 'you folded before the flop',
  no_flop: 'the play ended before the flop',
};

/** Which hands the solver doesn't know, and why most of them. */
function leftOut(hands: readonly ReviewedHand[]): string {
  const reasons = new Map<string, number>();
  for (const { skipReason } of hands) {
    if (skipReason) reasons.set(skipReason, (reasons.get(skipReason) ?? 0) + 1);
  }
  // The sort is stable, so of two equally frequent reasons the one met first wins. Without any
  // reason, most is undefined.
  const [most] = [...reasons].sort(([, a], [, b]) => b - a);
  const why = most && SKIP_WORDS[most[0]];
  // Either no hand was left out or the most frequent reason has no entry in SKIP_WORDS; in both
  // cases the whole sentence is dropped.
  if (!why) return '';
  const [, often] = most;
  const count = sum([...reasons.values()]);
  // If all hands share the reason, nothing is added. Three of five give "mostly", since 6 > 5.
  // Exactly half isn't enough: two of four give "two of them".
  const share =
    often === count ? '' : often * 2 > count ? 'mostly ' : `${counted(often, 'of them', 'of them').toLowerCase()} `;
  return `${counted(count, 'hand was', 'hands were')} left unsolved, ${share}because ${why}.`;
}
