import type { ReplayHand } from '../../replay/hand/replayHand';

/** The places around the table, and who takes which. Place 0 is the hero's when the table's size is known. */
export type SeatLayout = {
  slotCount: number;
  /** For each player the number of his place. Places go clockwise. */
  slots: number[];
  anchored: boolean;
};

export function computeSeatLayout(hand: ReplayHand, { anchorHero = true } = {}): SeatLayout {
  const players = hand.playerChips ?? [];
  const count = players.length;
  const size = Number(hand.header?.maxseats);
  if (count < 2 || !Number.isInteger(size) || size < Math.max(3, count) || size > 10) {
    return { slotCount: count, slots: players.map((_player, index) => index), anchored: false };
  }
  const hero = anchorHero ? players.findIndex(player => player.hero) : 0;
  const anchor = Math.max(0, hero);
  const inARow = players.map((_player, index) => (index - anchor + count) % count);
  return { slotCount: size, slots: realPlaces(hand, anchor, size) ?? inARow, anchored: true };
}

/** By the seat numbers, so that empty seats stay empty. Null when they contradict the order of the players. */
function realPlaces({ playerChips = [], raw }: ReplayHand, anchor: number, size: number): number[] | null {
  const seatByName = new Map(raw?.seats?.map(({ player, seatno }) => [player, seatno]));
  const seats = playerChips.map(({ name }) => seatByName.get(name) ?? 0);
  if (seats.some(seat => !Number.isInteger(seat) || seat < 1 || seat > size)) return null;
  const places = seats.map(seat => (seat - seats[anchor]! + size) % size);
  const fromAnchor = [...places.slice(anchor), ...places.slice(0, anchor)];
  return fromAnchor.every((place, i) => i === 0 || place > fromAnchor[i - 1]!) ? places : null;
}
