import type { PlayedHand } from '../playedHand';
import type { Customs } from '../sitting';
import { writePokerstarsFile, writePokerstarsHand } from './pokerstars';

type Writer = { writeHand: (hand: PlayedHand) => string; joinHands: (texts: string[]) => string; customs: Customs };

const WRITERS = {
  pokerstars: {
    writeHand: writePokerstarsHand,
    joinHands: writePokerstarsFile,
    customs: { runsTwice: true, straddles: true },
  },
} satisfies Record<string, Writer>;

export type WrittenRoom = keyof typeof WRITERS;

export const WRITTEN_ROOMS = Object.keys(WRITERS) as WrittenRoom[];

export const customsOf = (room: WrittenRoom): Customs => WRITERS[room].customs;

export const writeHand = (hand: PlayedHand, room: WrittenRoom): string => WRITERS[room].writeHand(hand);

/** One sitting as the file that the room would write. */
export const writeFile = (hands: PlayedHand[], room: WrittenRoom): string =>
  WRITERS[room].joinHands(hands.map(hand => writeHand(hand, room)));
