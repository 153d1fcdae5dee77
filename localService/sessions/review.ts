import type { SessionReview } from '../../bridge/service';
import { roundTo } from '../../study/rounding';
import { countOf } from '../../words/forms';
import type { SessionFigures } from './readSession';
import type { Play, ReviewedDecision, ReviewedHand } from './reviewedHand';
import { counted, inBb } from './words';

/** A decision with its hand. */
type Spot = ReviewedDecision & { hand: ReviewedHand };

/** So many strengths, and so many things to improve. */
const MOST_POINTS = 3;

/** What a session was worth. Every sentence follows from its own hands. */
export function reviewOf(figures: SessionFigures, hands: readonly ReviewedHand[]): SessionReview {
  const scores = hands.flatMap(({ score }) => score ?? []);
  const spots = hands.flatMap(hand => hand.decisions.map((decision): Spot => ({ ...decision, hand })));
  return {
    ...(scores.length > 0 && {
      sessionScore: Math.round(scores.reduce((sum, score) => sum + score, 0) / scores.length),
    }),
    gradedHands: scores.length,
    studiedHands: hands.length,
    summary: [resultOf(figures), gradesOf(spots, scores.length), costliestOf(spots), leftOut(hands)]
      .filter(Boolean)
      .join(' '),
    strengths: strengthsOf(spots),
    improvements: improvementsOf(spots),
  };
}

function resultOf({ heroWonBb, noHands }: SessionFigures): string {
  const bb = roundTo(heroWonBb, 1);
  const hands = countOf(noHands, 'hand');
  if (bb === 0) return `You came out even over ${hands}.`;
  return `You ${bb > 0 ? 'won' : 'lost'} ${inBb(Math.abs(bb))} over ${hands}.`;
}

function gradesOf(spots: readonly Spot[], gradedHands: number): string {
  if (spots.length === 0) return 'None of your decisions could be set against the solver.';
  const graded = `The solver graded ${countOf(spots.length, 'decision')} in ${countOf(gradedHands, 'hand')}`;
  const missteps = spots.filter(({ label }) => label !== 'correct');
  if (missteps.length === 0) return `${graded} and found nothing to correct.`;
  const faults = [
    { count: missteps.filter(({ label }) => label === 'mistake').length, one: 'mistake', many: 'mistakes' },
    { count: missteps.filter(({ label }) => label === 'inaccuracy').length, one: 'inaccuracy', many: 'inaccuracies' },
  ].filter(({ count }) => count > 0);
  const found = faults.map(({ count, one, many }) => countOf(count, one, many)).join(' and ');
  return `${graded}: ${found} gave up ${inBb(lossOf(missteps))}.`;
}

function costliestOf(spots: readonly Spot[]): string {
  const missteps = spots.filter(({ label }) => label !== 'correct');
  if (missteps.length < 2) return '';
  const { played, street, lossBb, hand } = costliest(missteps);
  return `The costliest was the ${played} on the ${street} with ${hand.cards}, ${inBb(lossBb)}.`;
}

const SKIP_WORDS: Partial<Record<string, string>> = {
  multi_way_pot: 'more than two players saw the flop',
  limped_pot: 'somebody had limped before the flop',
  all_in_preflop: 'the chips were in before the flop',
  no_chart: 'there is no chart for how the pot was made',
  straddled_pot: 'there was a straddle',
  hero_folded: 'you folded before the flop',
  no_flop: 'they ended before the flop',
};

/** Which hands the solver doesn't know, and why most of them. */
function leftOut(hands: readonly ReviewedHand[]): string {
  const reasons = new Map<string, number>();
  for (const { skipReason } of hands) {
    if (skipReason) reasons.set(skipReason, (reasons.get(skipReason) ?? 0) + 1);
  }
  const [most] = [...reasons].sort(([, a], [, b]) => b - a);
  const count = hands.filter(({ skipReason }) => skipReason).length;
  const why = most && SKIP_WORDS[most[0]];
  if (!why) return '';
  const often = reasons.size === 1 ? 'because' : 'mostly because';
  return `${counted(count, 'hand was', 'hands were')} left unsolved, ${often} ${why}.`;
}

/** What a player does well shows where he decided often and gave up nothing. */
const LEAST_PROOF = 4;

function strengthsOf(spots: readonly Spot[]): string[] {
  return ['flop', 'turn', 'river']
    .flatMap(street => [true, false].map(isFacingBet => ({ street, isFacingBet })))
    .map(group => ({
      ...group,
      spots: spots.filter(spot => spot.street === group.street && spot.isFacingBet === group.isFacingBet),
    }))
    .filter(group => group.spots.length >= LEAST_PROOF && group.spots.every(({ label }) => label === 'correct'))
    .sort((a, b) => b.spots.length - a.spots.length)
    .slice(0, MOST_POINTS)
    .map(({ street, isFacingBet, spots: { length } }) =>
      isFacingBet
        ? `Facing ${street} bets: All ${length} of your answers were as good as the solver's.`
        : `Betting and checking on the ${street}: You decided ${length} times and gave up nothing.`,
    );
}

type Fault = {
  /** Some name the better play, for others the sentence does. */
  topic: string;
  namesBest?: true;
  fits: (played: Play, best: Play) => boolean;
  one: string;
  many: string;
};

const FAULTS: Fault[] = [
  { topic: 'Folding too early', fits: played => played === 'fold', one: 'fold', many: 'folds' },
  {
    topic: 'Calling too much',
    fits: (played, best) => played === 'call' && best === 'fold',
    one: 'call',
    many: 'calls',
  },
  {
    topic: 'Calling where a raise wins more',
    namesBest: true,
    fits: (played, best) => played === 'call' && best === 'raise',
    one: 'call',
    many: 'calls',
  },
  {
    topic: 'Checking where a bet wins more',
    namesBest: true,
    fits: played => played === 'check',
    one: 'check',
    many: 'checks',
  },
  {
    topic: 'Betting where a check wins more',
    namesBest: true,
    fits: (played, best) => played === 'bet' && best === 'check',
    one: 'bet',
    many: 'bets',
  },
  {
    topic: 'Raising too much',
    fits: (played, best) => played === 'raise' && best !== 'raise',
    one: 'raise',
    many: 'raises',
  },
  { topic: 'Bet sizes', fits: (played, best) => played === best, one: 'bet', many: 'bets' },
];

function improvementsOf(spots: readonly Spot[]): string[] {
  return FAULTS.map(fault => ({
    ...fault,
    spots: spots.filter(({ label, played, best }) => label !== 'correct' && fault.fits(played, best)),
  }))
    .filter(fault => fault.spots.length > 0)
    .sort((a, b) => lossOf(b.spots) - lossOf(a.spots))
    .slice(0, MOST_POINTS)
    .map(fault => {
      const { hand, street, lossBb, played, best } = costliest(fault.spots);
      const better = `, where ${played === best ? 'another size' : `a ${best}`} was better`;
      const where = `with ${hand.cards} on the ${street}${fault.namesBest ? '' : better}`;
      const { length } = fault.spots;
      return length === 1
        ? `${fault.topic}: One ${fault.one} gave up ${inBb(lossBb)}, ${where}.`
        : `${fault.topic}: ${counted(length, fault.one, fault.many)} gave up ${inBb(lossOf(fault.spots))}, ${inBb(lossBb)} of it ${where}.`;
    });
}

const lossOf = (spots: readonly Spot[]) => spots.reduce((sum, { lossBb }) => sum + lossBb, 0);
const costliest = (spots: readonly Spot[]) =>
  spots.reduce((worst, spot) => (spot.lossBb > worst.lossBb ? spot : worst));
