import type { PlayedHand } from '../playedHand';
import type { Customs } from '../sitting';
import { write888poker } from './888poker';
import { writeAcr } from './acr';
import { writeCoinpoker } from './coinpoker';
import { writeGgpoker } from './ggpoker';
import { writePokerstars } from './pokerstars';
import { writeWinamax } from './winamax';

type Room = { write: (hands: PlayedHand[]) => string; customs: Customs };

const ROOMS = {
  pokerstars: {
    write: writePokerstars,
    customs: { lateBlinds: ['big blind', 'both blinds'], straddles: true, runsTwice: true, tournaments: true },
  },
  ggpoker: {
    write: writeGgpoker,
    customs: { lateBlinds: [], straddles: true, runsTwice: true, tournaments: true },
  },
  coinpoker: {
    write: writeCoinpoker,
    customs: { lateBlinds: ['big blind'], straddles: false, runsTwice: true, tournaments: false },
  },
  acr: {
    write: writeAcr,
    customs: { lateBlinds: ['both blinds'], straddles: false, runsTwice: false, tournaments: true },
  },
  winamax: {
    write: writeWinamax,
    customs: { lateBlinds: ['big blind'], straddles: false, runsTwice: false, tournaments: true },
  },
  '888poker': {
    write: write888poker,
    customs: { lateBlinds: ['big blind', 'both blinds'], straddles: false, runsTwice: false, tournaments: true },
  },
} satisfies Record<string, Room>;

export type WrittenRoom = keyof typeof ROOMS;

export const WRITTEN_ROOMS = Object.keys(ROOMS) as WrittenRoom[];

export const customsOf = (room: WrittenRoom): Customs => ROOMS[room].customs;

/** One sitting as the file that the room would write. The hands are given from the first to the last. */
export const writeFile = (hands: PlayedHand[], room: WrittenRoom): string => ROOMS[room].write(hands);

export const writeHand = (hand: PlayedHand, room: WrittenRoom): string => writeFile([hand], room);
