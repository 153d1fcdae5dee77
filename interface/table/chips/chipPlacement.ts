import { sumOf } from '../../../figures/sums';
import {
  centreOf,
  coveredArea,
  gapBetween,
  grown,
  heightOf,
  isInside,
  isWithin,
  moved,
  type Rect,
  widthOf,
} from './rect';

export type Offset = { dx: number; dy: number };
/** A player's chips: where they would lie by themselves, how far they were moved last time, and his seat. */
export type PlacedChips = { rect: Rect; offset: Offset; seat: Rect | null };
/** `seats` are all of them, `centre` holds the pot and the cards. */
type TableRects = { grid: Rect; felt: Rect; seats: Rect[]; centre: Rect[] };
type Candidate = Offset & { rect: Rect; distance: number };

const MARGIN_PX = 6;
const STEP_PX = 6;
const FELT_TOLERANCE_PX = 12;
/** How far chips may go, in relation to the table's longer side. */
const REACH = 0.35;
/** Towards the middle first, then ever further to the sides, and back towards the seat at last. */
const DIRECTIONS = [0, 25, -25, 50, -50, 75, -75, 100, -100, 135, -135, 180].map(degrees => (degrees * Math.PI) / 180);

/**
 * Finds for the chips of each player the nearest place on the felt where they cover nothing, near their own seat. Chips stay
 * where they are while that place is free, so that they don't jump from step to step.
 */
export function findChipOffsets(chips: PlacedChips[], table: TableRects): Offset[] {
  if (areAllClear(chips, table)) return chips.map(({ offset }) => offset);
  const { seats, centre } = table;
  const taken = [...seats, ...centre];
  const candidates = chips.map(({ rect }) => candidatesOf(rect, table));
  const rooms = candidates.map(list => list.filter(candidate => isFree(candidate, taken)).length);

  const offsets = chips.map(({ offset }) => offset);
  const leastRoomFirst = chips.map((_chips, i) => i).sort((a, b) => rooms[a]! - rooms[b]!);
  for (const i of leastRoomFirst) {
    const place = choosePlace(chips[i]!, candidates[i]!, taken, seats);
    if (!place) continue;
    taken.push(place.rect);
    offsets[i] = { dx: place.dx, dy: place.dy };
  }
  return offsets;
}

/** Whether no chips cover anything. So it is after most steps, and then there is nothing to search for. */
function areAllClear(chips: PlacedChips[], { felt, seats, centre }: TableRects): boolean {
  const allowed = grown(felt, FELT_TOLERANCE_PX);
  const taken = [...seats, ...centre];
  return chips.every(({ rect, offset }) => {
    const place = moved(rect, offset.dx, offset.dy);
    const isClear = isInside(place, allowed) && !taken.some(other => isWithin(place, other, MARGIN_PX));
    taken.push(place);
    return isClear;
  });
}

function candidatesOf(rect: Rect, { grid, felt }: TableRects): Candidate[] {
  const [from, to] = [centreOf(rect), centreOf(grid)];
  const inward = Math.atan2(to.y - from.y, to.x - from.x);
  const allowed = grown(felt, FELT_TOLERANCE_PX);
  const reach = REACH * Math.max(widthOf(grid), heightOf(grid));
  const candidates: Candidate[] = [];
  for (let distance = 0; distance <= reach; distance += STEP_PX) {
    for (const direction of distance === 0 ? [0] : DIRECTIONS) {
      // Adding 0 turns -0 into 0.
      const dx = Math.round(distance * Math.cos(inward + direction)) + 0;
      const dy = Math.round(distance * Math.sin(inward + direction)) + 0;
      const place = moved(rect, dx, dy);
      if (isInside(place, allowed)) candidates.push({ dx, dy, rect: place, distance });
    }
  }
  return candidates;
}

const isFree = ({ rect }: Candidate, taken: Rect[]) => !taken.some(other => isWithin(rect, other, MARGIN_PX));

/** Without a free place, the one that covers least. */
function choosePlace(
  { offset, seat }: PlacedChips,
  candidates: Candidate[],
  taken: Rect[],
  seats: Rect[],
): Candidate | undefined {
  const free = candidates.filter(candidate => isFree(candidate, taken));
  const isMoved = offset.dx !== 0 || offset.dy !== 0;
  const kept = isMoved && free.find(({ dx, dy }) => dx === offset.dx && dy === offset.dy);
  if (kept) return kept;
  if (free[0]?.distance === 0) return free[0];
  if (free.length === 0) {
    return lowest(candidates, ({ rect }) => sumOf(taken, other => coveredArea(rect, other)));
  }
  return lowest(free, ({ rect, dx, dy, distance }) => {
    const ownGap = seat ? gapBetween(rect, seat) : 0;
    const otherGap = Math.min(...seats.filter(other => other !== seat).map(other => gapBetween(rect, other)));
    const move = Math.hypot(dx - offset.dx, dy - offset.dy);
    return ownGap + 0.25 * distance + 3 * Math.max(0, ownGap - otherGap) + 0.5 * move;
  });
}

/** The first of those with the lowest score. */
function lowest(candidates: Candidate[], scoreOf: (candidate: Candidate) => number): Candidate | undefined {
  let [best, bestScore]: [Candidate | undefined, number] = [undefined, Number.POSITIVE_INFINITY];
  for (const candidate of candidates) {
    const score = scoreOf(candidate);
    if (score < bestScore) [best, bestScore] = [candidate, score];
  }
  return best;
}
