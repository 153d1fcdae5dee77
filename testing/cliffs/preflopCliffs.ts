import { roundTo } from '../../figures/rounding';
import { GRID_RANKS, handGridNames } from '../../poker/startingHands';
import { type PreflopSpot, playedWords } from './preflopSpot';
import { type Play, type PreflopTold, tellPreflop } from './preflopTold';

/** Two neighbouring steps along a road on which the advice changes, and what the wrong one of the two plays loses. */
export type Cliff = { words: string; lostBb: number };

/** What changes along a road, and from where to where. */
type Road = { along: 'raiseBb' | 'stackBb' | 'anteBb' | 'players'; from: number; to: number };
type Point = { at: number; told: PreflopTold };

export const MOST_LOST_BB = 0.5;
/** The first steps are so large. Where a play costs too much they are halved, until they are small. */
const FIRST_STEP = 1.3;
const LAST_STEP = 1.04;
const ANTE_STEP_BB = 0.5;

/** What is wrong along a road, the worst first. */
export function cliffsAlong(spot: PreflopSpot, road: Road): Cliff[] {
  const points = valuesOf(road).map(at => pointAt(at));
  const cliffs = points.slice(1).flatMap((point, place) => between(points[place]!, point));
  return cliffs.sort((a, b) => b.lostBb - a.lostBb);

  function pointAt(at: number): Point {
    return { at, told: tellPreflop({ ...spot, [road.along]: at }) };
  }

  function between(a: Point, b: Point): Cliff[] {
    const steps = handGridNames
      .map(handClass => ({ handClass, lostBb: lostBetween([a.told, handClass], [b.told, handClass]) }))
      .filter(({ lostBb }) => lostBb > MOST_LOST_BB)
      .sort((one, other) => other.lostBb - one.lostBb);
    const [worst] = steps;
    if (!worst) return [];
    const middle = middleOf(a.at, b.at, road.along);
    if (middle !== null) {
      const point = pointAt(middle);
      return [...between(a, point), ...between(point, b)];
    }
    const { handClass, lostBb } = worst;
    const sides = [a, b].map(({ at, told }) => `${valueWords(at, road.along)} ${playWords(told, handClass)}`);
    const also = steps.length > 1 ? ` (and ${steps.length - 1} more hands)` : '';
    const words = `${spotWords(spot, road.along)}, ${handClass} in the ${spot.hero}: ${sides.join(', ')}, ${roundTo(lostBb, 1)}bb lost${also}`;
    return [{ words, lostBb }];
  }
}

/** From hand to hand: each row from the best to the worst. */
const KINDS: string[][] = [
  GRID_RANKS.map(rank => rank + rank),
  ...['s', 'o'].flatMap(suit =>
    GRID_RANKS.slice(0, -2).map((high, place) => GRID_RANKS.slice(place + 1).map(low => high + low + suit)),
  ),
  ...[1, 2].map(gap => GRID_RANKS.slice(0, -gap).map((high, place) => `${high}${GRID_RANKS[place + gap]}s`)),
];

export function cliffsBetweenHands(spot: PreflopSpot): Cliff[] {
  const told = tellPreflop(spot);
  const cliffs = KINDS.flatMap(hands =>
    hands.slice(1).flatMap((worse, place) => {
      const better = hands[place]!;
      const lostBb = lostBetween([told, better], [told, worse]);
      const sides = [better, worse].map(handClass => `${handClass} ${playWords(told, handClass)}`);
      const words = `${spotWords(spot, null)}, in the ${spot.hero}: ${sides.join(', ')}, ${roundTo(lostBb, 1)}bb lost`;
      return lostBb > MOST_LOST_BB ? [{ words, lostBb }] : [];
    }),
  );
  return cliffs.sort((a, b) => b.lostBb - a.lostBb);
}

type Side = [told: PreflopTold, handClass: string];

/** What one side's play is sure to win less than the other's: where the play changes, both are worth nearly the same on both sides. */
function lostBetween(a: Side, b: Side): number {
  const [playsA, playsB] = [a, b].map(([told, handClass]) => told.plays[handClass]!) as [Play[], Play[]];
  if (playsA.join() === playsB.join()) return 0;
  const losses = playsA.flatMap(playA => playsB.flatMap(playB => [lostBy(a, playA, playB), lostBy(b, playB, playA)]));
  return Math.max(0, ...losses);
}

function lostBy([told, handClass]: Side, play: Play, other: Play): number {
  if (play === other) return 0;
  const [own, better] = [told.worthOf(handClass, play), told.worthOf(handClass, other)];
  return own && better ? better[0] - own[1] : 0;
}

function valuesOf({ along, from, to }: Road): number[] {
  if (along === 'players') return Array.from({ length: to - from + 1 }, (_, i) => from + i);
  if (along === 'anteBb')
    return Array.from({ length: (to - from) / ANTE_STEP_BB + 1 }, (_, i) => from + i * ANTE_STEP_BB);
  const steps = Math.ceil(Math.log(to / from) / Math.log(FIRST_STEP));
  return Array.from({ length: steps + 1 }, (_, i) => roundBb(from * (to / from) ** (i / steps)));
}

function middleOf(a: number, b: number, along: Road['along']): number | null {
  if (along === 'players' || (along === 'anteBb' ? b - a < 0.2 : b / a < LAST_STEP)) return null;
  const middle = roundBb((a + b) / 2);
  return middle === a || middle === b ? null : middle;
}

const roundBb = (bb: number) => roundTo(bb, bb < 20 ? 1 : 0);

const valueWords = (at: number, along: Road['along']) => `${at}${along === 'players' ? ' players' : 'bb'}`;

const playWords = ({ plays }: PreflopTold, handClass: string) => plays[handClass]!.join(' or ');

/** "25bb, BTN opens", without what changes along the road. */
function spotWords(spot: PreflopSpot, along: Road['along'] | null): string {
  const { players, stackBb, anteBb } = spot;
  return [
    along !== 'players' && players !== 6 && `${players} players`,
    along !== 'stackBb' && `${stackBb}bb`,
    along === 'anteBb' ? 'by the ante' : anteBb > 0 && `ante ${anteBb}bb`,
    playedWords(spot, along !== 'raiseBb'),
  ]
    .filter(Boolean)
    .join(', ');
}
