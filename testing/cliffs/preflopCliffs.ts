import { groupBy } from '../../figures/groupBy';
import { roundTo } from '../../figures/rounding';
import type { ActionKind } from '../../poker/actionCodes';
import { GRID_RANKS, handGridNames } from '../../poker/startingHands';
import { type PreflopSpot, playedWords } from './preflopSpot';
import { type PreflopTold, tellPreflop } from './preflopTold';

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
type Change = { handClass: string; points: Point[]; loss: Loss | null };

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
      const loss = lossBetween([a.told, handClass], [b.told, handClass]);
      return isTooMuch(loss) ? [{ handClass, points: [a, b], loss }] : [];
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
      const playAt = ({ told }: Point) => {
        const play = playWords(told, handClass);
        // From more chips on, a hand that was too weak for all of them may be raised again.
        const isAllIn = (play === 'call' && told.isForAll) || (play === 'raise' && along !== 'stackBb');
        return isAllIn ? 'all-in' : play;
      };
      const clear = fromCheap.filter(({ told }) => told.plays[handClass]!.length === 1);
      const turns = clear.filter((point, place) => place === 0 || playAt(point) !== playAt(clear[place - 1]!));
      return turns.slice(1).flatMap((turn, place): Change[] => {
        const last = turns[place]!;
        const before = turns.slice(0, place).findLast(point => playAt(point) === playAt(turn));
        const isCheaperFold =
          along !== 'stackBb' && playAt(last) === 'fold' && playWords(turn.told, handClass) === 'call';
        if (!(before || isCheaperFold) || !isOpen(lossBetween([last.told, handClass], [turn.told, handClass])))
          return [];
        return [{ handClass, points: [...(before ? [before] : []), last, turn], loss: null }];
      });
    });
    const same = groupBy(changes, ({ handClass, points }) => stepWords(points, handClass));
    return [...same.values()].flatMap(worstOf);
  }

  function worstOf(changes: Change[]): Cliff[] {
    const [worst] = changes.toSorted((a, b) => (b.loss?.sureBb ?? 0) - (a.loss?.sureBb ?? 0));
    if (!worst) return [];
    const { handClass, points, loss } = worst;
    const others = changes.length > 1 ? ` (and ${changes.length - 1} more hands)` : '';
    const words = `${spotWords(spot, along)}, ${handClass} in the ${spot.hero}: ${stepWords(points, handClass)}`;
    return [cliffOf(words, loss, points.at(-1)!.told, others)];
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
      const loss = lossBetween([told, better], [told, worse]);
      const isWrongWay = playWords(told, better) === 'fold' && playWords(told, worse) === 'call';
      if (!isTooMuch(loss) && !(isWrongWay && isOpen(loss))) return [];
      const sides = [better, worse].map(handClass => `${handClass} ${playWords(told, handClass)}`);
      const words = `${spotWords(spot, null)}, in the ${spot.hero}: ${sides.join(', ')}`;
      return [cliffOf(words, isTooMuch(loss) ? loss : null, told)];
    }),
  );
}

function cliffOf(words: string, loss: Loss | null, { potBb }: PreflopTold, others = ''): Cliff {
  const worth = loss ? `${roundTo(loss.sureBb, 1)}bb lost by the ${loss.play}` : `pot ${roundTo(potBb, 1)}bb`;
  return { words: `${words}, ${worth}${others}`, lostBb: loss?.sureBb ?? null, potBb };
}

type Side = [told: PreflopTold, handClass: string];
/** What a play wins less than another one: what is sure, and what may be, since nobody knows the worth of all plays exactly. */
type Loss = { play: ActionKind; sureBb: number; mostBb: number };

/** Where the play changes, both have to be worth nearly the same on both sides. This is the play of the two that loses most. */
function lossBetween(a: Side, b: Side): Loss | null {
  const [playsA, playsB] = [a, b].map(([told, handClass]) => told.plays[handClass]!) as [ActionKind[], ActionKind[]];
  if (playsA.join() === playsB.join()) return null;
  // Who is given a choice takes each of the plays as often.
  const losses = playsA.flatMap(playA =>
    playsB.flatMap(playB => [
      partOf(lossOf(a, playA, playB), playsA.length),
      partOf(lossOf(b, playB, playA), playsB.length),
    ]),
  );
  return losses.sort((one, other) => other.sureBb - one.sureBb || other.mostBb - one.mostBb)[0] ?? null;
}

const partOf = ({ play, sureBb, mostBb }: Loss, plays: number): Loss => ({
  play,
  sureBb: sureBb / plays,
  mostBb: mostBb / plays,
});
const isTooMuch = (loss: Loss | null): loss is Loss => loss !== null && loss.sureBb > MOST_LOST_BB;
/** It may cost too much, but needn't. */
const isOpen = (loss: Loss | null) => loss !== null && loss.sureBb <= MOST_LOST_BB && loss.mostBb > MOST_LOST_BB;

function lossOf([told, handClass]: Side, play: ActionKind, other: ActionKind): Loss {
  if (play === other) return { play, sureBb: 0, mostBb: 0 };
  const [own, better] = [told.worthOf(handClass, play), told.worthOf(handClass, other)];
  if (!own || !better) return { play, sureBb: 0, mostBb: Number.POSITIVE_INFINITY };
  return { play, sureBb: better[0] - own[1], mostBb: better[1] - own[0] };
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
