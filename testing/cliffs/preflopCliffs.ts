import { groupBy } from '../../figures/groupBy';
import { roundTo } from '../../figures/rounding';
import { GRID_RANKS, handGridNames } from '../../poker/startingHands';
import { type PreflopSpot, playedWords } from './preflopSpot';
import { type Play, type PreflopTold, tellPreflop } from './preflopTold';

/** Steps along a road between which the advice changes as it must not. */
export type Cliff = {
  words: string;
  /** What the wrong play is sure to lose. Null where nobody knows that, but a rule is broken. */
  lostBb: number | null;
  potBb: number;
};

/** What changes along a road, and from where to where. */
type Road = { along: 'raiseBb' | 'stackBb' | 'anteBb' | 'players'; from: number; to: number };
type Point = { at: number; told: PreflopTold };
/** The same change with several hands is told once. */
type Change = { handClass: string; points: Point[]; lostBb: number | null };

const MOST_LOST_BB = 0.5;
/** The first steps are so large. Where a play loses too much they are halved, until they are small. */
const FIRST_STEP = 1.3;
const LAST_STEP = 1.04;
const ANTE_STEP_BB = 0.5;
const LAST_ANTE_STEP_BB = 0.2;

export function cliffsAlong(spot: PreflopSpot, road: Road): Cliff[] {
  const { along } = road;
  const points = valuesOf(road).map(pointAt);
  return [...points.slice(1).flatMap((point, place) => between(points[place]!, point)), ...brokenRules()];

  function pointAt(at: number): Point {
    return { at, told: tellPreflop({ ...spot, [along]: at }) };
  }

  function between(a: Point, b: Point): Cliff[] {
    const changes = handGridNames.flatMap((handClass): Change[] => {
      const { sureBb } = lostBetween([a.told, handClass], [b.told, handClass]);
      return sureBb > MOST_LOST_BB ? [{ handClass, points: [a, b], lostBb: sureBb }] : [];
    });
    const middle = changes.length > 0 ? middleOf(a.at, b.at, along) : null;
    if (middle === null) return worstOf(changes);
    const point = pointAt(middle);
    return [...between(a, point), ...between(point, b)];
  }

  /** No play comes back, and who calls doesn't fold at a better price. */
  function brokenRules(): Cliff[] {
    const fromCheap = along === 'anteBb' ? points.toReversed() : points;
    const changes = handGridNames.flatMap(handClass => {
      const playAt = ({ told }: Point) => playWords(told, handClass).replace('call', told.isForAll ? 'all-in' : 'call');
      const clear = fromCheap.filter(({ told }) => told.plays[handClass]!.length === 1);
      const turns = clear.filter((point, place) => place === 0 || playAt(point) !== playAt(clear[place - 1]!));
      return turns.slice(1).flatMap((turn, place): Change[] => {
        const last = turns[place]!;
        const before = turns.slice(0, place).findLast(point => playAt(point) === playAt(turn));
        const isCheaperFold =
          along !== 'stackBb' && playAt(last) === 'fold' && playWords(turn.told, handClass) === 'call';
        if (!(before || isCheaperFold) || !isOpen([last.told, handClass], [turn.told, handClass])) return [];
        return [{ handClass, points: [...(before ? [before] : []), last, turn], lostBb: null }];
      });
    });
    const same = groupBy(changes, ({ handClass, points }) => stepWords(points, handClass));
    return [...same.values()].flatMap(worstOf);
  }

  function worstOf(changes: Change[]): Cliff[] {
    const [worst] = changes.toSorted((a, b) => (b.lostBb ?? 0) - (a.lostBb ?? 0));
    if (!worst) return [];
    const { handClass, points, lostBb } = worst;
    const others = changes.length > 1 ? ` (and ${changes.length - 1} more hands)` : '';
    const words = `${spotWords(spot, along)}, ${handClass} in the ${spot.hero}: ${stepWords(points, handClass)}`;
    return [cliffOf(words, lostBb, points.at(-1)!.told, others)];
  }

  function stepWords(some: Point[], handClass: string): string {
    const unit = along === 'players' ? ' players' : 'bb';
    return some.map(({ at, told }) => `${at}${unit} ${playWords(told, handClass)}`).join(', ');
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
  return KINDS.flatMap(hands =>
    hands.slice(1).flatMap((worse, place) => {
      const better = hands[place]!;
      const { sureBb } = lostBetween([told, better], [told, worse]);
      const isWrongWay = playWords(told, better) === 'fold' && playWords(told, worse) === 'call';
      const isLost = sureBb > MOST_LOST_BB;
      if (!isLost && !(isWrongWay && isOpen([told, better], [told, worse]))) return [];
      const sides = [better, worse].map(handClass => `${handClass} ${playWords(told, handClass)}`);
      const words = `${spotWords(spot, null)}, in the ${spot.hero}: ${sides.join(', ')}`;
      return [cliffOf(words, isLost ? sureBb : null, told)];
    }),
  );
}

const cliffOf = (words: string, lostBb: number | null, { potBb }: PreflopTold, others = ''): Cliff => ({
  words: `${words}, ${lostBb === null ? `pot ${roundTo(potBb, 1)}bb` : `${roundTo(lostBb, 1)}bb lost`}${others}`,
  lostBb,
  potBb,
});

type Side = [told: PreflopTold, handClass: string];

/**
 * What one side's play wins less than the other's: where the play changes, both have to be worth nearly the same on both sides. Nobody
 * knows the worth of all plays exactly, so there is what is sure to be lost and what may be.
 */
function lostBetween(a: Side, b: Side): { sureBb: number; mostBb: number } {
  const [playsA, playsB] = [a, b].map(([told, handClass]) => told.plays[handClass]!) as [Play[], Play[]];
  if (playsA.join() === playsB.join()) return { sureBb: 0, mostBb: 0 };
  const losses = playsA.flatMap(playA => playsB.flatMap(playB => [lostBy(a, playA, playB), lostBy(b, playB, playA)]));
  return {
    sureBb: Math.max(0, ...losses.map(([least]) => least)),
    mostBb: Math.max(0, ...losses.map(([, most]) => most)),
  };
}

/** It may cost too much, but needn't. */
function isOpen(a: Side, b: Side): boolean {
  const { sureBb, mostBb } = lostBetween(a, b);
  return sureBb <= MOST_LOST_BB && mostBb > MOST_LOST_BB;
}

function lostBy([told, handClass]: Side, play: Play, other: Play): [least: number, most: number] {
  if (play === other) return [0, 0];
  const [own, better] = [told.worthOf(handClass, play), told.worthOf(handClass, other)];
  return own && better ? [better[0] - own[1], better[1] - own[0]] : [0, Number.POSITIVE_INFINITY];
}

function valuesOf({ along, from, to }: Road): number[] {
  const isEven = along === 'players' || along === 'anteBb';
  const step = along === 'anteBb' ? ANTE_STEP_BB : 1;
  const steps = Math.ceil(isEven ? (to - from) / step : Math.log(to / from) / Math.log(FIRST_STEP));
  return Array.from({ length: steps + 1 }, (_, i) =>
    isEven ? from + i * step : roundBb(from * (to / from) ** (i / steps)),
  );
}

function middleOf(a: number, b: number, along: Road['along']): number | null {
  const isSmall = along === 'players' || (along === 'anteBb' ? b - a <= LAST_ANTE_STEP_BB : b / a <= LAST_STEP);
  const middle = roundBb((a + b) / 2);
  return isSmall || middle === a || middle === b ? null : middle;
}

const roundBb = (bb: number) => roundTo(bb, bb < 20 ? 1 : 0);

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
