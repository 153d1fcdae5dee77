/*
 * Checks the way from a hand to points on the table: first which place each player takes, then
 * where the places lie on the lying and the upright table, and at last both together through
 * seatPositionsView. The hands are built from short texts, and the expected points are percentages
 * rounded to a tenth.
 */
import { expect, test } from 'vitest';
import type { ReplayHand } from '../../replay/hand/replayHand';
import { computeSeatLayout } from './seatLayout';
import { seatPositionsView } from './seatPositions.view';
import { betSlotPosition, horizontalSeatSlots, type LyingTable, verticalSeatSlots } from './seatSlots';

/**
 * At 1280 with the minimal style the widest radii apply and the seats are lifted; tests that need
 * another look override single fields.
 */
const table: LyingTable = { heroSeatPosition: 'bottom-right', windowWidth: 1280, playerStackStyle: 'minimal' };
const rounded = (slots: { left: number; top: number }[]) =>
  slots.map(({ left, top }) => [left, top].map(value => Math.round(value * 10) / 10));

/** Players in the order of the record, each with his seat at the table. The hero is marked by a star. */
const seated = (maxseats: number, ...players: string[]) => {
  // "UTG 4*" gives position UTG, seat 4 and the hero's star. The name is made from the seat
  // number, so two players in one seat also share a name.
  const parts = players.map(player => /^(\S+) (\d+)(\*?)$/.exec(player)!);
  return {
    header: { maxseats },
    playerChips: parts.map(([, pos, seat, star]) => ({ pos, name: `in seat ${seat}`, hero: star === '*' })),
    raw: { seats: parts.map(([, , seat]) => ({ player: `in seat ${seat}`, seatno: Number(seat) })) },
  } as unknown as ReplayHand;
};

// In the first row the hero in seat 4 is the anchor: seat 1 gets (1 - 4 + 6) % 6 = 3, and place 5
// stays free for seat 3. In the next two rows the places don't rise from the hero on, so the
// players are numbered in a row from him.
test.each<[string, ReplayHand, number, number[]]>([
  ['an empty seat stays empty', seated(6, 'SB 1', 'BB 2', 'UTG 4*', 'CO 5', 'BU 6'), 6, [3, 4, 0, 1, 2]],
  ['seats against the order of play are not believed', seated(6, 'SB 2', 'BB 1', 'BU 4*'), 6, [1, 2, 0]],
  ['nor are two players in one seat', seated(6, 'SB 1', 'BB 1', 'BU 4*'), 6, [1, 2, 0]],
  ['without a known size they sit in a row', seated(11, 'SB 1', 'BB 2', 'BU 4*'), 3, [0, 1, 2]],
])('%s', (_name, hand, slotCount, slots) => {
  expect(computeSeatLayout(hand)).toMatchObject({ slotCount, slots });
});

test('the lying table', () => {
  // The hero starts at 0.35π: left is 50 + 46 * cos = 70.9, and top is 50 + 38 * sin + 2 = 85.9,
  // which the lift brings to 85.3.
  expect(rounded(horizontalSeatSlots(6, table))).toEqual([
    [70.9, 85.3],
    [24.9, 83.9],
    [10, 48],
    [29.1, 13.7],
    [75.1, 14.9],
    [90, 54],
  ]);
  expect(rounded(horizontalSeatSlots(2, { ...table, playerStackStyle: 'pill' }))).toEqual([
    [10, 52],
    [90, 50],
  ]);
  // A seat straight below the middle sends its chips 12 to the left; the one at the side is far
  // out, so they go 0.45 of the way and 2 further left: 90 - 18 - 2 = 70.
  expect(
    rounded(
      [
        { left: 50, top: 84 },
        { left: 90, top: 50 },
      ].map(seat => betSlotPosition(seat, false, 6)),
    ),
  ).toEqual([
    [38, 68.7],
    [70, 50],
  ]);
});

test('the upright table is turned until the hero sits where he likes', () => {
  // The hero's place is the first of the list, so one point shows how far the table was turned.
  const heroOf = (count: number, hero: LyingTable['heroSeatPosition']) => rounded(verticalSeatSlots(count, hero))[0];
  expect([heroOf(6, 'bottom'), heroOf(6, 'bottom-left'), heroOf(6, 'bottom-right'), heroOf(6, 'auto')]).toEqual([
    [84, 84],
    [16, 84],
    [93, 50],
    [72, 16],
  ]);
  // With three places the two lower ones are equally low and the first counts, [90, 54]; one step
  // back from it is the top.
  expect([heroOf(3, 'bottom-right'), heroOf(9, 'bottom-left'), heroOf(10, 'bottom')]).toEqual([
    [50, 12],
    [22, 84],
    [82, 84],
  ]);
});

test('the hero has the first place, but two players keep their sides', () => {
  const seatsOf = (hand: ReplayHand, look = table) => seatPositionsView(hand, false, look).map(({ seat }) => seat);
  const three = horizontalSeatSlots(3, table);
  // Size 11 leaves the layout unanchored, so the turn is made in the view: 3 - 1 = 2 puts SB at
  // place 2, the hero at 0 and BU at 1.
  expect(seatsOf(seated(11, 'SB 1', 'BB 2*', 'BU 4'))).toEqual([three[2], three[0], three[1]]);
  const [left, right] = horizontalSeatSlots(2, table);
  // SB ranks before BB and takes the left side, whichever of the two is the hero.
  expect(seatsOf(seated(2, 'BB 1', 'SB 2*'))).toEqual([right, left]);
  expect(seatsOf(seated(2, 'BB 1*', 'SB 2'))).toEqual([right, left]);
});
