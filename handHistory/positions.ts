import type { PositionLabel } from './handRecord';

/** `firstTurn` is the place of his first action among all actions before the flop, absent when he had none. */
type DealtPlayer = { seatno: number; postedSb: number; postedBb: number; firstTurn?: number };

/** By the number of players, from the first to act after the flop to the last. */
export const POSITIONS: Record<number, PositionLabel[]> = {
  2: ['BB', 'SB'],
  3: ['SB', 'BB', 'BU'],
  4: ['SB', 'BB', 'CO', 'BU'],
  5: ['SB', 'BB', 'UTG', 'CO', 'BU'],
  6: ['SB', 'BB', 'UTG', 'UTG+1', 'CO', 'BU'],
  7: ['SB', 'BB', 'UTG', 'UTG+1', 'HJ', 'CO', 'BU'],
  8: ['SB', 'BB', 'UTG', 'UTG+1', 'LJ', 'HJ', 'CO', 'BU'],
  9: ['SB', 'BB', 'UTG', 'UTG+1', 'UTG+2', 'LJ', 'HJ', 'CO', 'BU'],
  10: ['SB', 'BB', 'UTG', 'UTG+1', 'UTG+2', 'MP', 'LJ', 'HJ', 'CO', 'BU'],
};

/** Charts, solves and players call the button "BTN". */
export const seatName = (position: string) => (position === 'BU' ? 'BTN' : position);

type Placed<Player> = { player: Player; pos: PositionLabel };

/**
 * The players in the order in which they act after the flop, each with his position. Counting seats from the button also
 * holds when somebody posts late or has no turn; the order of play decides when seats and blinds contradict each other.
 */
export const inPosition = <Player extends DealtPlayer>(players: Player[], button: number | undefined) =>
  placeBySeat(players, button) ?? placeByTurn(players);

function placeBySeat<Player extends DealtPlayer>(players: Player[], button?: number): Placed<Player>[] | null {
  const [smallBlind, secondSmallBlind] = players.filter(player => player.postedSb > 0);
  if (players.length < 2 || secondSmallBlind) return null;

  const firstSeat = smallBlind ? firstSeatToAct(players, smallBlind) : button && button + 1;
  if (firstSeat === undefined) return null;

  const seats = players.toSorted((a, b) => a.seatno - b.seatno);
  const order = [
    ...seats.filter(({ seatno }) => seatno >= firstSeat),
    ...seats.filter(({ seatno }) => seatno < firstSeat),
  ];
  const labels = labelsInOrder(order);
  return labels && order.map((player, index) => ({ player, pos: labels[index]! }));
}

/** The small blind tells more than the button, which may lie on an empty seat. Between two players he acts last. */
const firstSeatToAct = (players: DealtPlayer[], smallBlind: DealtPlayer) =>
  players.length === 2 ? players.find(player => player !== smallBlind)!.seatno : smallBlind.seatno;

/** Null when the big blind was not posted by who sits in its place. */
function labelsInOrder(order: DealtPlayer[]): PositionLabel[] | null {
  const [first, second] = order as [DealtPlayer, DealtPlayer];
  const labels = labelsFor(order.length);
  // Sometimes everybody pays the same ante instead, and the button alone tells who acts first.
  if (!order.some(player => player.postedSb || player.postedBb)) return labels;
  if (order.length === 2) return first.postedBb ? labels : null;
  // The player who owed the small blind has left: the big blind acts first, and the others keep their positions.
  if (first.postedBb && !first.postedSb) return labelsFor(order.length + 1).slice(1);
  const isBigBlindSecond = second.postedBb || (first.postedSb && !order.some(player => player.postedBb));
  return isBigBlindSecond ? labels : null;
}

/** Who acts first before the flop sits behind the blinds. Who had no turn was a blind himself. */
function placeByTurn<Player extends DealtPlayer>(players: Player[]): Placed<Player>[] {
  const inTurn = players.toSorted((a, b) => turnOf(a) - turnOf(b));
  const order = inTurn.length === 2 ? inTurn.reverse() : [...inTurn.slice(-2), ...inTurn.slice(0, -2)];
  const labels = labelsFor(order.length);
  return order.map((player, index) => ({ player, pos: labels[index]! }));
}

const turnOf = ({ firstTurn, postedBb }: DealtPlayer) => firstTurn ?? (postedBb ? 1001 : 1000);

function labelsFor(playerCount: number): PositionLabel[] {
  const labels = POSITIONS[playerCount];
  if (!labels) throw new Error(`No positions for ${playerCount} players`);
  return labels;
}
