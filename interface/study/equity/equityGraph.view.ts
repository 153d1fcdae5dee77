/*
 * Prepares the numbers, words and SVG paths of the equity graph, without drawing anything. A
 * priced read becomes one view with names, curves and formatted shares, while the scale functions
 * turn ranks and equities into places in a fixed drawing. The path builders use the same scales,
 * so a rank found under the pointer matches the curve drawn there. Curves are expected from the
 * best hand to the worst.
 */
import { handClassLabel } from '../../../poker/handClassWords';
import { formatPctShort } from '../../../poker/numberFormats';
import type { EquityPoint } from '../../../poker/rangeTextEquity';
import { otherSide } from '../../../poker/solverNode';
import type { NodeRead } from '../../../readWorker/ranges/nodeRead';
import type { CompositionGroup } from '../../../study/nodePolicy';
import type { SolveSpot } from '../../../study/solves';

export const HERO_COLOR = '#C4604E';
export const VILLAIN_COLOR = 'rgba(236,238,239,0.72)';

/**
 * The margins leave a plot of 900 by 388 units, with room for the percentages at the left and the
 * rank labels below.
 */
export const GRAPH = { width: 960, height: 440, left: 44, right: 16, top: 18, bottom: 34 };
const PLOT_WIDTH = GRAPH.width - GRAPH.left - GRAPH.right;
const PLOT_HEIGHT = GRAPH.height - GRAPH.top - GRAPH.bottom;

/**
 * A rank stands in the middle of its slot, hence the half: rank 0 of 10 is at 44 + 0.05 * 900 =
 * 89. `rankAt` takes the same half off again.
 */
export const xOf = (rank: number, count: number) => GRAPH.left + ((rank + 0.5) / count) * PLOT_WIDTH;
/**
 * SVG counts downwards, so equity is turned over: 1 is at 18, 0.5 at 212 and 0 at 406.
 */
export const yOf = (equity: number) => GRAPH.top + (1 - equity) * PLOT_HEIGHT;
/** The rank at a place of the drawing, counted in its own units. */
export const rankAt = (x: number, count: number) =>
  Math.min(count - 1, Math.max(0, Math.round(((x - GRAPH.left) / PLOT_WIDTH) * count - 0.5)));

type ReadEquity = Pick<NodeRead, 'actor' | 'board' | 'rangeEquity' | 'equityCurves'> & {
  fineComp: Record<'hero' | 'villain', readonly ClassCombos[]>;
};
type ClassCombos = Pick<CompositionGroup, 'desc' | 'combos'>;

export type EquityGraphView = NonNullable<ReturnType<typeof equityGraphView>>;

/** Both ranges, sorted from their best hand to their worst. Null before they are priced. */
export function equityGraphView(read: ReadEquity | null, { positions }: Pick<SolveSpot, 'positions'>) {
  const { hero = [], villain = [] } = read?.equityCurves ?? {};
  if (!read || hero.length === 0 || villain.length === 0) return null;
  const equity = read.rangeEquity ?? 0.5;
  // "Hero" here is the side that acts at the node, whoever the player is.
  const names = {
    hero: positions[read.actor].toUpperCase(),
    villain: positions[otherSide(read.actor)].toUpperCase(),
  };
  // Finds the first hand under 50%, which marks a lasting turn only because the curve falls. It is
  // -1 if there is none and 0 if even the best hand is behind; neither gives a mark, as the range
  // then has no point at which it turns.
  const underdogFrom = hero.findIndex(({ eq }) => eq < 0.5);
  const shareFrom = (curve: EquityPoint[], isStrong: (eq: number) => boolean) =>
    formatPctShort(curve.filter(({ eq }) => isStrong(eq)).length / curve.length);
  const favourite = (eq: number) => eq > 0.5;
  const nuts = (eq: number) => eq >= 0.75;
  return {
    names,
    board: read.board.join(' '),
    count: hero.length,
    curves: { hero, villain },
    equity: { hero: formatPctShort(equity), villain: formatPctShort(1 - equity) },
    favourites: { hero: shareFrom(hero, favourite), villain: shareFrom(villain, favourite) },
    nutShare: `${shareFrom(hero, nuts)} · ${shareFrom(villain, nuts)}`,
    underdog: underdogFrom > 0 ? { rank: underdogFrom, at: formatPctShort(underdogFrom / hero.length) } : null,
    classOf: { hero: classNames(read.fineComp.hero), villain: classNames(read.fineComp.villain) },
  };
}

/**
 * Builds the lookup once, so that moving over the graph doesn't search the groups again. A combo
 * in two groups keeps the later label, and an unknown one gets an empty text.
 */
const classNames = (parts: readonly ClassCombos[]) => {
  const labels = new Map(
    parts.flatMap(({ desc, combos }) => combos.map(combo => [combo, handClassLabel(desc)] as const)),
  );
  return (combo: string) => labels.get(combo) ?? '';
};

const point = (rank: number, curve: readonly EquityPoint[]) =>
  `${xOf(rank, curve.length).toFixed(1)} ${yOf(curve[rank]!.eq).toFixed(1)}`;

export const curvePath = (curve: readonly EquityPoint[]) => `M${curve.map((_, rank) => point(rank, curve)).join('L')}`;

/** The areas in which one curve lies above the other. */
export function betweenCurvesPath(curve: readonly EquityPoint[], other: readonly EquityPoint[]): string {
  const areas: string[] = [];
  const count = Math.min(curve.length, other.length);
  let start: number | null = null;
  // Runs one step past the last rank, where `isAbove` is false, so that an area still open at the
  // end gets closed.
  for (let rank = 0; rank <= count; rank++) {
    const isAbove = rank < count && curve[rank]!.eq > other[rank]!.eq;
    if (isAbove) start ??= rank;
    if (isAbove || start === null) continue;
    const ranks = Array.from({ length: rank - start }, (_, i) => start! + i);
    const [there, back] = [ranks.map(i => point(i, curve)), ranks.toReversed().map(i => point(i, other))];
    // Goes along the upper curve and back along the lower one. If ranks 1 and 2 are above, the
    // path is other 1, curve 1, curve 2, other 2, other 1.
    areas.push(`M${point(start, other)}L${[...there, ...back].join('L')}Z`);
    start = null;
  }
  return areas.join('');
}
