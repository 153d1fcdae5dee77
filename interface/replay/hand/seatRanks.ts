import { isAction, isDecision, type ReplayHand } from './replayHand';

/** Names of players, and when each acts after the flop: 0 is the first. */
export type SeatRanks = { rank: ReadonlyMap<string, number>; dealtIn: ReadonlySet<string> };

/** Reads the order of the seats from the play before the flop. Null when it doesn't tell. */
export function inferSeatRanks({ playerChips, posts, actionScript }: ReplayHand): SeatRanks | null {
  if (!playerChips || !posts || !actionScript) return null;
  const [smallBlind, secondSmallBlind] = posts.filter(({ type }) => type === 'sb');
  if (!smallBlind || secondSmallBlind) return null;

  const actions = actionScript.filter(isAction);
  const nameOf = ({ playerIndex }: { playerIndex: number }) => playerChips[playerIndex]?.name;
  const inTurn = new Set(actions.filter(entry => entry.street === 'preflop' && isDecision(entry)).map(nameOf));
  if (inTurn.has(undefined) || !inTurn.has(smallBlind.name)) return null;

  const dealtIn = new Set([...posts.map(({ name }) => name), ...actions.flatMap(entry => nameOf(entry) ?? [])]);
  const anted = [...new Set(posts.filter(({ type }) => type === 'ante').map(({ name }) => name))];
  const order = withSilentPlayers([...inTurn] as string[], anted, dealtIn);

  // Between two players the small blind acts last.
  const first = order.indexOf(smallBlind.name) + (dealtIn.size === 2 ? 1 : 0);
  const rank = new Map(order.map((name, place) => [name, (place - first + order.length) % order.length]));
  return { rank, dealtIn };
}

/**
 * Who is all-in by posting never acts. Where everybody posts an ante, the antes tell his place, provided that they name the
 * others in the order in which they act.
 */
function withSilentPlayers(order: string[], anted: string[], dealtIn: ReadonlySet<string>): string[] {
  if (order.length < 3 || [...dealtIn].every(name => order.includes(name))) return order;
  if (![...dealtIn].every(name => anted.includes(name))) return order;
  const antedInTurn = anted.filter(name => order.includes(name));
  const start = antedInTurn.indexOf(order[0]!);
  const isSameOrder = order.every((name, place) => name === antedInTurn[(place + start) % antedInTurn.length]);
  return isSameOrder ? anted.filter(name => dealtIn.has(name)) : order;
}
