import { processHands } from '../../handHistory/processHands';
import { generateSession } from '../hands/sessions';

/** For each number of players the generated hand in which most happens, down to the showdown. */
export function livelyHand(seats: number) {
  const { text } = generateSession({ seed: 3, hands: 60, seats, isTournament: seats > 6 });
  const full = processHands(text).filter(({ playerChips }) => playerChips.length === seats);
  return full.reduce((best, hand) => (livelinessOf(hand) > livelinessOf(best) ? hand : best));
}

const livelinessOf = ({ actionScript }: ReturnType<typeof processHands>[number]) =>
  actionScript.filter(entry => entry.isNewStreet || entry.action.type !== 'fold').length;
