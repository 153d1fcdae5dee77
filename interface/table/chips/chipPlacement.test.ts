/*
 * Tests how findChipOffsets shifts chips so that they cover neither seats, nor the middle of the
 * table, nor each other. One test builds whole tables from the real seat positions, for two to
 * nine players; the others use a few boxes made by hand to pin down single rules. Results are
 * judged by the area that the shifted chips share with other boxes.
 */
import { expect, test } from 'vitest';
import type { ReplayHand } from '../../replay/hand/replayHand';
import { seatPositionsView } from '../seats/seatPositions.view';
import { findChipOffsets, type PlacedChips } from './chipPlacement';
import { coveredArea, moved, type Rect } from './rect';

const box = (x: number, y: number, width: number, height: number): Rect => ({
  left: x - width / 2,
  top: y - height / 2,
  right: x + width / 2,
  bottom: y + height / 2,
});

/** Seats and chips of a real size on a table of this width. */
function tableOf(players: number, width: number, isVertical: boolean) {
  const height = width * (isVertical ? 1.38 : 0.55);
  // Seats and chips shrink with the table, down to 0.62 of their size, and are full size from 640
  // pixels across or 380 upright.
  const scale = Math.min(1, Math.max(0.62, width / (isVertical ? 380 : 640)));
  const hand = {
    header: { maxseats: players },
    playerChips: Array.from({ length: players }, (_, i) => ({ name: `${i}`, pos: i ? 'BB' : 'SB', hero: i === 0 })),
  } as unknown as ReplayHand;
  const look = { heroSeatPosition: 'bottom-right', windowWidth: width, playerStackStyle: 'minimal' } as const;
  // Positions are percentages of the table and mark the centre of a box: left 50 on a width of 640
  // is 320.
  const at = ({ left, top }: { left: number; top: number }, w: number, h: number) =>
    box((left / 100) * width, (top / 100) * height, w * scale, h * scale);
  const positions = seatPositionsView(hand, isVertical, look);
  const seats = positions.map(({ seat }) => at(seat, 100, 84));
  const chips = positions.map(({ bet }, i): PlacedChips => {
    return { rect: at(bet, 52, 40), offset: { dx: 0, dy: 0 }, seat: seats[i]! };
  });
  const grid = { left: 0, top: 0, right: width, bottom: height };
  const middle = { left: 50, top: 50 };
  const centre = [at(middle, 250, 64), at({ left: 50, top: isVertical ? 40 : 64 }, 110, 26)];
  return { chips, table: { grid, felt: grid, seats, centre } };
}

test.each([
  [640, false],
  [1024, false],
  [1920, false],
  [380, true],
])('on a table %d pixels wide chips cover nothing, and stay there', (width, isVertical) => {
  for (let players = 2; players <= 9; players++) {
    const { chips, table } = tableOf(players, width, isVertical);
    const offsets = findChipOffsets(chips, table);
    const placed = chips.map(({ rect }, i) => moved(rect, offsets[i]!.dx, offsets[i]!.dy));
    const solid = [...table.seats, ...table.centre];
    placed.forEach((rect, i) => {
      // Looks only at chips placed earlier in the list, so that no box meets itself and each pair
      // is compared once.
      const covered = [...solid, ...placed.slice(0, i)].filter(other => coveredArea(rect, other) > 0);
      // The player count and index are there so that a failure tells which table and seat it
      // concerns.
      expect({ players, i, covered }).toEqual({ players, i, covered: [] });
    });
    // Feeding the offsets back in must give the same ones, or chips would wander each time they
    // are placed anew.
    const again = chips.map((placedChips, i) => ({ ...placedChips, offset: offsets[i]! }));
    expect(findChipOffsets(again, table)).toEqual(offsets);
  }
});

const still = { dx: 0, dy: 0 };
const grid = { left: 0, top: 0, right: 600, bottom: 400 };

test('chips keep their place while it is free, and the fullest corner is served first', () => {
  const seat = box(300, 360, 80, 60);
  const free = { rect: box(300, 280, 40, 30), offset: still, seat };
  const table = { grid, felt: grid, seats: [seat], centre: [] };
  expect(findChipOffsets([free], table)).toEqual([still]);
  // The spot without an offset is free too, yet the chips stay 24 pixels up: a free place is kept,
  // not traded for the original one.
  expect(findChipOffsets([{ ...free, offset: { dx: 0, dy: -24 } }], table)).toEqual([{ dx: 0, dy: -24 }]);

  // Both lie in the middle of a small felt. Few places are wide enough for the large one.
  const [small, large] = [box(300, 200, 12, 12), box(300, 200, 80, 40)];
  // The small box comes first in the list but is the one to give way. The offsets still come back
  // in the order of the input.
  const chips = [small, large].map(rect => ({ rect, offset: still, seat: null }));
  const [ofSmall, ofLarge] = findChipOffsets(chips, { grid, felt: box(300, 200, 60, 60), seats: [], centre: [] });
  expect(ofLarge).toEqual(still);
  expect(coveredArea(moved(small, ofSmall!.dx, ofSmall!.dy), large)).toBe(0);
});

test('without a free place chips lie where they cover least, however near that is to others', () => {
  const chips = { rect: box(300, 200, 56, 20), offset: still, seat: null };
  const cover = box(300, 188, 90, 10); // over the upper 3 pixels of the chips
  const felt = box(300, 200, 40, 6); // lets them move 5 pixels
  const [offset] = findChipOffsets([chips], { grid, felt, seats: [], centre: [cover] });
  // Moving down by 3 brings the top of the chips from 190 to 193, the lower edge of the cover.
  // They then touch but share no area, which is enough here.
  expect(coveredArea(moved(chips.rect, offset!.dx, offset!.dy), cover)).toBe(0);
});
