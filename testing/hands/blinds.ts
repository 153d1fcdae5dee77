/** The seats whose turn it is. Who had the button or the small blind coming may have left: then his seat is empty. */
export type Blinds = { button: number; smallBlind: number; bigBlind: number };

type Seated = { seat: number };

export function firstBlinds(button: number, playing: Seated[]): Blinds {
  const [first, second] = clockwiseAfter(button, playing).map(({ seat }) => seat) as [number, number];
  return playing.length === 2
    ? { button, smallBlind: button, bigBlind: first }
    : { button, smallBlind: first, bigBlind: second };
}

/** The big blind moves on to the next player; the small blind and the button follow where it was. */
export function nextBlinds(last: Blinds, playing: Seated[]): Blinds {
  const [bigBlind, other] = clockwiseAfter(last.bigBlind, playing).map(({ seat }) => seat) as [number, number];
  if (playing.length === 2) return { button: other, smallBlind: other, bigBlind };
  const wereTwo = last.button === last.smallBlind;
  if (wereTwo || last.smallBlind === bigBlind) return firstBlinds(playing.at(-1)!.seat, playing);
  return { button: last.smallBlind, smallBlind: last.bigBlind, bigBlind };
}

/** Who comes while others play may enter anywhere but between the button and the big blind. */
export function canEnter(seat: number, { button, bigBlind }: Blinds): boolean {
  return clockwiseAfter(bigBlind, [{ seat }, { seat: button }])[0]!.seat === seat;
}

/** Everybody once round the table, first the seat after this one. */
export function clockwiseAfter<Seated extends { seat: number }>(seat: number, seated: readonly Seated[]): Seated[] {
  const inOrder = [...seated].sort((a, b) => a.seat - b.seat);
  return [...inOrder.filter(other => other.seat > seat), ...inOrder.filter(other => other.seat <= seat)];
}
