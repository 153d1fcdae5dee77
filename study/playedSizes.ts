import { roundTo } from '../figures/rounding';
import {
  type BetSizes,
  BIG_BLIND_CHIPS,
  type SolvedStreet,
  type StreetBetSizes,
  type StreetProblem,
} from '../solver/street';
import { MOST_ABOVE } from './facedPrice';
import { ALL_IN_FROM, MOST_APART, type StreetMove } from './handLine';

/** Closer sizes are one to the solver: what is right against one of them is right against the other. */
const SAME_WITHIN = 0.1;
/** Many hands share the solve of a flop, so only what is far from its sizes gets one of its own. */
const isSame = (street: SolvedStreet, size: number, solved: number) =>
  street === 'flop'
    ? size <= MOST_ABOVE * solved && size * MOST_APART >= solved
    : Math.abs(size / solved - 1) <= SAME_WITHIN;

/**
 * The sizes for the solve of a played street: each in which was bet takes the place of the nearest one that its player had, so the
 * solve takes no longer. Null where the solver has them all. Who bets or raises all-in can do so anyway.
 */
export function playedSizes(
  { potChips, stackChips, betSizes }: Pick<StreetProblem, 'potChips' | 'stackChips' | 'betSizes'>,
  street: SolvedStreet,
  moves: readonly StreetMove[],
): BetSizes | null {
  const sizes = { ...betSizes[street] };
  let hasOwn = false;
  /** What the next size is counted in: a bet in percent of the pot, a raise in bets. */
  let unit: { kind: keyof StreetBetSizes; chips: number } = { kind: 'bets', chips: potChips / 100 };
  for (const { side, type, totalBb } of moves) {
    if (type !== 'bet' && type !== 'raise') continue;
    const chips = Math.round(totalBb * BIG_BLIND_CHIPS);
    if (chips >= ALL_IN_FROM * stackChips) break;
    const { kind } = unit;
    const known = sizes[side][kind];
    const size = roundTo(chips / unit.chips, 4);
    const timesApart = (other: number) => Math.exp(Math.abs(Math.log(other / size)));
    const nearest = known.toSorted((a, b) => timesApart(a) - timesApart(b))[0]!;
    const isKnown = isSame(street, size, nearest);
    if (!isKnown) {
      sizes[side] = { ...sizes[side], [kind]: known.map(one => (one === nearest ? size : one)) };
      hasOwn = true;
    }
    if (kind === 'raises') break; // whoever raises again can only go all-in there
    unit = { kind: 'raises', chips: isKnown ? Math.round(nearest * unit.chips) : chips };
  }
  return hasOwn ? { ...betSizes, [street]: sizes } : null;
}
