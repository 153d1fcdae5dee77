import type { ToldSeat } from '../line';

/**
 * Where somebody may sit whom players call so, likeliest first: places in the order in which they act after the flop. Rooms and
 * players count some seats from the blinds and others from the button, so one seat has several names.
 */
export function placesOf(seat: ToldSeat, players: number): number[] {
  const button = players - 1;
  if (players === 2) return seat === 'BB' ? [0] : seat === 'SB' || seat === 'BU' ? [1] : [];
  const blind = ['SB', 'BB'].indexOf(seat);
  if (blind >= 0) return [blind];
  if (seat === 'EP') return within([2, 3, 4], Math.max(2, players - 3));
  if (seat === 'MP') {
    const middle = Math.max(3, button - 3);
    return players <= 5 ? [2] : within([middle, middle - 1, middle + 1, middle - 2, middle - 3], button - 2, 3);
  }
  const beforeButton = ['BU', 'CO', 'HJ', 'LJ'].indexOf(seat);
  const place = beforeButton >= 0 ? button - beforeButton : placeFromBlinds(seat, players);
  return place >= 2 && place <= button ? [place] : [];
}

function placeFromBlinds(seat: ToldSeat, players: number): number {
  const behindBlinds = ['UTG', 'UTG+1', 'UTG+2', 'UTG+3'].indexOf(seat);
  if (behindBlinds >= 0) return 2 + behindBlinds;
  // MP1 to MP3 lie before the cutoff. Fewer players have fewer of them.
  const middleSeats = players >= 9 ? 3 : players >= 7 ? 2 : 1;
  const middle = ['MP1', 'MP2', 'MP3'].indexOf(seat);
  return middle < middleSeats ? players - 2 - middleSeats + middle : -1;
}

/** What the player there posts, in big blinds. */
export function blindAt(place: number, players: number, sbBb: number): number {
  const smallBlind = players === 2 ? 1 : 0;
  return place > 1 ? 0 : place === smallBlind ? sbBb : 1;
}

const within = (places: number[], last: number, first = 2) => places.filter(place => place >= first && place <= last);
