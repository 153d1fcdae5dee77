/*
 * Picks one hand each for two, six and nine seats out of generated sessions. The seed is fixed, so
 * the same hands return at every load.
 */
import { processHands } from '../../../handHistory/processHands';
import type { PlayedHand } from '../../hands/playedHand';
import { generateSession } from '../../hands/sessions';

// Hands that show much of the table.
export const handOfTwo = findHand(2, hand => hand.showdown.length === 2 && hand.actions.length > 8);
export const handOfSix = findHand(6, hand => hand.showdown.length > 1 && hand.actions.length > 12);
/** With antes, an all-in and a side pot. */
export const handOfNine = findHand(9, hand => hand.table.ante > 0 && hand.pots.length > 1 && hand.actions.length > 15);

function findHand(seats: number, isWanted: (hand: PlayedHand) => boolean) {
  const { text, hands } = generateSession({ seed: 1, hands: 150, seats, isTournament: seats === 9 });
  // The wish is tested on the generated hands, but the parsed one at that index is taken, so both
  // lists must run in the same order.
  const hand = processHands(text)[hands.findIndex(hand => hand.players.length === seats && isWanted(hand))]!;
  return { ...hand, _id: String(seats) };
}
