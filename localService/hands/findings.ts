import { groupBy } from '../../figures/groupBy';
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
  fits: (played: Play, best: Play, spot: ReviewedDecision) => boolean;
  many: string;
};

// The first that fits holds.
const FAULTS: Fault[] = [
  { topic: 'Folding too early', fits: played => played === 'fold', many: 'folds' },
  {
    topic: 'Calling too much',
    fits: (played, best) => played === 'call' && best === 'fold',
    many: 'calls',
  },
  {
    topic: 'Calling where a raise wins more',
    namesBest: true,
    fits: (played, best) => played === 'call' && best === 'raise',
    many: 'calls',
  },
  {
    topic: 'Checking where a bet wins more',
    namesBest: true,
    fits: played => played === 'check',
    many: 'checks',
  },
  {
    topic: 'Betting where a check wins more',
    namesBest: true,
    fits: (played, best) => played === 'bet' && best === 'check',
    many: 'bets',
  },
  {
    topic: 'Raising too much',
    fits: (played, best) => played === 'raise' && best !== 'raise',
    many: 'raises',
  },
  {
    topic: 'Moving all-in too often',
    fits: (_played, _best, spot) => isNeedlessAllIn(spot),
    many: 'all-ins',
  },
  { topic: 'Choosing bet sizes', fits: (played, best) => played === best, many: 'bets' },
];

/** Where a smaller bet or raise is right. */
export const isNeedlessAllIn = ({ played, best, allIn }: ReviewedDecision) =>
  played === best && allIn !== undefined && allIn.played && !allIn.best;

/** A few folds are named as what they are, and many as a habit. */
export const improvementsOf = (spots: readonly Spot[]): Finding[] =>
  faultsIn(spots)
    .slice(0, MOST_POINTS)
    .map(({ fault, spots }) => {
      const isHabit = spots.length >= LEAST_DECISIONS;
      const topic = isHabit ? fault.topic : capitalized(spots.length === 1 ? `${spots[0]!.name}s` : fault.many);
      return { text: `${topic}: ${costOf(fault, spots, isHabit && fault.namesBest)}`, spots };
    });

/** What went wrong in the same way, the costliest first. */
export const faultsIn = (spots: readonly Spot[]): { fault: Fault; spots: Spot[] }[] =>
  [
    ...groupBy(
      spots.filter(({ label }) => label !== 'correct'),
      faultOf,
    ),
  ]
    .flatMap(([fault, spots]) => (fault ? { fault, spots } : []))
    .sort((a, b) => lossOf(b.spots) - lossOf(a.spots));

const faultOf = (spot: Spot) => FAULTS.find(({ fits }) => fits(spot.played, spot.best, spot));

/** "Two folds gave up 8.5bb, 6bb of it with AhKd on the river, where a call was better." */
export function costOf({ many }: Fault, spots: readonly Spot[], isBestNamed = false): string {
  const dearest = costliest(spots);
  const { hand, street, lossBb, name, played, best, allIn } = dearest;
  const size = isNeedlessAllIn(dearest) ? `a smaller ${best}` : 'another size';
  const play = allIn?.best && !allIn.played ? 'an all-in' : played === best ? size : `a ${best}`;
  const better = `, where ${play} was better`;
  const where = `with ${hand.cards} on the ${street}${isBestNamed ? '' : better}`;
  return spots.length === 1
    ? `One ${name} gave up ${inBb(lossBb)}, ${where}.`
    : `${counted(spots.length, name, many)} gave up ${inBb(lossOf(spots))}, ${inBb(lossBb)} of it ${where}.`;
}

export const lossOf = (spots: readonly Spot[]) => sumOf(spots, ({ lossBb }) => lossBb);
export const costliest = (spots: readonly Spot[]) =>
  spots.reduce((worst, spot) => (spot.lossBb > worst.lossBb ? spot : worst));
