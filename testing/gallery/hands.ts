import { processHands } from '../../handHistory/processHands';
import type { PlayedHand } from '../hands/playedHand';
import { generateSession } from '../hands/sessions';

/** Hands that show much of the table: of two and of six players, and one of nine with antes, an all-in and a side pot. */
export const galleryHands = () =>
  [
    findHand(2, hand => hand.showdown.length === 2 && hand.actions.length > 8),
    findHand(6, hand => hand.showdown.length > 1 && hand.actions.length > 12),
    findHand(9, hand => hand.table.ante > 0 && hand.pots.length > 1 && hand.actions.length > 15),
  ].map((hand, index) => ({ ...hand, _id: String(index) }));

function findHand(seats: number, isWanted: (hand: PlayedHand) => boolean) {
  const { text, hands } = generateSession({ seed: 1, hands: 150, seats, isTournament: seats === 9 });
  return processHands(text)[hands.findIndex(hand => hand.players.length === seats && isWanted(hand))]!;
}
