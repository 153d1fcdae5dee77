import type { HandRecord } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import { remember } from '../../poker/remember';
import { decisionsBefore, preflopTable, raisesBefore } from '../preflop/table';
import { type AllInAnswer, answerAllIn } from './allInAnswer';
import { jamGameAt } from './heldHands';
import { type JamGame, type JamSolution, solveJamOrFold } from './jamOrFold';

const solved = new Map<string, JamSolution>();
const MOST_KEPT = 20;

/** A game that nobody has asked for but the player, in a question. */
const solvedJam = (game: JamGame, equities: ArrayLike<number>): JamSolution =>
  remember(solved, MOST_KEPT, JSON.stringify(game), () =>
    solveJamOrFold(game, equities, one => solvedJam(one, equities)),
  );

/**
 * What an all-in over a 3-bet or a 4-bet is worth with many chips. A smaller raise or a call is mostly better, so only who asks for the
 * all-in is told. Null where more than one other player is in, or his raise has taken all the chips.
 */
export function deepJamAt(hand: HandRecord, actionIndex: number, equities: ArrayLike<number>): AllInAnswer | null {
  const entry = hand.actionScript[actionIndex];
  if (!entry || entry.isNewStreet || hand.header.limit !== 'nolimit') return null;
  const { playerIndex } = entry;
  const { players } = preflopTable(hand, actionIndex);
  const raises = raisesBefore(hand, actionIndex);
  const raiser = raises.at(-1)?.playerIndex;
  const others = new Set(raises.flatMap(one => (one.playerIndex === playerIndex ? [] : one.playerIndex)));
  const isCalled = decisionsBefore(hand, actionIndex).some(({ action }) => action.type === 'call');
  if (raises.length < 2 || raiser === undefined || others.size > 1 || isCalled) return null;
  const game = players[raiser]!.leftBb > 0 && jamGameAt(hand, actionIndex, Number.POSITIVE_INFINITY);
  if (!game) return null;
  const spot = {
    play: 'all-in' as const,
    seat: seatName(hand.playerChips[playerIndex]!.pos),
    versus: seatName(hand.playerChips[raiser]!.pos),
    isTournament: hand.header.gametype !== 'cashgame',
    isOnlyChoice: false,
    canCall: true,
    opens: null,
    game,
    call: null,
  };
  const answer = answerAllIn(spot, one => solvedJam(one, equities), equities);
  return answer && { ...answer, hands: inWholeBb(answer.hands) };
}

/** With so many chips nobody knows the hands of others well enough for more. */
const inWholeBb = (hands: AllInAnswer['hands']): AllInAnswer['hands'] =>
  Object.fromEntries(Object.entries(hands).map(([name, one]) => [name, { ...one, evBb: Math.round(one.evBb ?? 0) }]));
