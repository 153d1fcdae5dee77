import { sumOf } from '../../figures/sums';
import { LEAST_DECISIONS } from '../../insights/findings/chance';
import type { Play } from '../../poker/actionCodes';
import { capitalized } from '../../words/forms';
import type { ReviewedDecision, ReviewedHand } from './reviewedHand';
import { counted, inBb } from './words';

/** A decision with its hand. */
export type Spot = ReviewedDecision & { hand: ReviewedHand };

/** "Topic: sentence", and the decisions that show it. */
export type Finding = { text: string; spots: Spot[] };

export const spotsOf = (hands: readonly ReviewedHand[]): Spot[] =>
  hands.flatMap(hand => hand.decisions.map(decision => ({ ...decision, hand })));

/** So many strengths, and so many things to improve. */
export const MOST_POINTS = 3;

/** What a player does well shows where he decided often and made no mistake. */
export function strengthsOf(spots: readonly Spot[]): Finding[] {
  return ['flop', 'turn', 'river']
    .flatMap(street => [true, false].map(isFacingBet => ({ street, isFacingBet })))
    .map(group => ({
      ...group,
      spots: spots.filter(spot => spot.street === group.street && spot.isFacingBet === group.isFacingBet),
    }))
    .filter(group => group.spots.length >= LEAST_DECISIONS && group.spots.every(({ label }) => label === 'correct'))
    .sort((a, b) => b.spots.length - a.spots.length)
    .slice(0, MOST_POINTS)
    .map(({ street, isFacingBet, spots }) => ({
      text: isFacingBet
        ? `Facing ${street} bets: You answered ${spots.length} times and made no mistake.`
        : `Betting and checking on the ${street}: You decided ${spots.length} times and made no mistake.`,
      spots,
    }));
}

export type Fault = {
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
  { topic: 'Choosing bet sizes', fits: (played, best) => played === best, one: 'bet', many: 'bets' },
];

/** A few folds are named as what they are, and many as a habit. */
export const improvementsOf = (spots: readonly Spot[]): Finding[] =>
  faultsIn(spots)
    .slice(0, MOST_POINTS)
    .map(({ fault, spots }) => {
      const isHabit = spots.length >= LEAST_DECISIONS;
      const topic = isHabit ? fault.topic : capitalized(fault.many);
      return { text: `${topic}: ${costOf(fault, spots, isHabit && fault.namesBest)}`, spots };
    });

/** What went wrong in the same way, the costliest first. */
export const faultsIn = (spots: readonly Spot[]): { fault: Fault; spots: Spot[] }[] =>
  FAULTS.map(fault => ({
    fault,
    spots: spots.filter(({ label, played, best }) => label !== 'correct' && fault.fits(played, best)),
  }))
    .filter(({ spots }) => spots.length > 0)
    .sort((a, b) => lossOf(b.spots) - lossOf(a.spots));

/** "Two folds gave up 8.5bb, 6bb of it with AhKd on the river, where a call was better." */
export function costOf({ one, many }: Fault, spots: readonly Spot[], isBestNamed = false): string {
  const { hand, street, lossBb, played, best } = costliest(spots);
  const better = `, where ${played === best ? 'another size' : `a ${best}`} was better`;
  const where = `with ${hand.cards} on the ${street}${isBestNamed ? '' : better}`;
  return spots.length === 1
    ? `One ${one} gave up ${inBb(lossBb)}, ${where}.`
    : `${counted(spots.length, one, many)} gave up ${inBb(lossOf(spots))}, ${inBb(lossBb)} of it ${where}.`;
}

export const lossOf = (spots: readonly Spot[]) => sumOf(spots, ({ lossBb }) => lossBb);
export const costliest = (spots: readonly Spot[]) =>
  spots.reduce((worst, spot) => (spot.lossBb > worst.lossBb ? spot : worst));
