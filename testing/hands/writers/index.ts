/*
 * Ties each room to its writer, its file ending and what its hands may contain, all in one table.
 * The functions at the end look a room up there, so that a caller needs only the room's key.
 * Customs and writer have to agree, because a writer doesn't check that a hand suits its room.
 */
import type { RoomKey } from '../../../handHistory/pokerRooms';
import type { PlayedHand } from '../playedHand';
import type { Customs } from '../sitting';
import { write888poker } from './888poker';
import { writeAcr } from './acr';
import { writeCoinpoker } from './coinpoker';
import { writeGgpoker } from './ggpoker';
import { writeBovada, writeIgnition } from './ignition';
import { writeIpoker } from './ipoker';
import { writeOpenHandHistory } from './openHandHistory';
import { writePartypoker } from './partypoker';
import { writePokernow } from './pokernow';
import { writePokerstars } from './pokerstars';
import { writeWinamax } from './winamax';

/**
 * What has to be known of a room to make up hands for it and write them down.
 */
type Room = {
  write: (hands: PlayedHand[]) => string;
  /** Of its files, if it isn't ".txt". */
  ending?: string;
  /**
   * False where the writer has no words for tournaments, as in CoinPoker's.
   */
  hasTournaments: boolean;
  /**
   * Change these together with the writer: Ignition's, for one, reads only the first board for the
   * kinds of hands, which holds while runsTwice is false.
   */
  customs: Customs;
};

/**
 * Open Hand History is a format and not a room, so it is added to the keys here.
 */
export type WrittenRoom = RoomKey | 'openHandHistory';

/**
 * The Record type demands an entry for every key, so a new room without one doesn't compile.
 */
const ROOMS: Record<WrittenRoom, Room> = {
  pokerstars: {
    write: writePokerstars,
    hasTournaments: true,
    customs: {
      lateBlinds: ['small blind', 'big blind', 'both blinds'],
      straddles: true,
      runsTwice: true,
      mucks: true,
    },
  },
  ggpoker: {
    write: writeGgpoker,
    hasTournaments: true,
    customs: { lateBlinds: [], straddles: true, runsTwice: true, mucks: false },
  },
  coinpoker: {
    write: writeCoinpoker,
    hasTournaments: false,
    customs: { lateBlinds: ['big blind'], straddles: false, runsTwice: true, mucks: true },
  },
  acr: {
    write: writeAcr,
    hasTournaments: true,
    customs: { lateBlinds: ['both blinds'], straddles: false, runsTwice: false, mucks: false },
  },
  winamax: {
    write: writeWinamax,
    hasTournaments: true,
    customs: { lateBlinds: ['big blind'], straddles: false, runsTwice: false, mucks: false },
  },
  '888poker': {
    write: write888poker,
    hasTournaments: true,
    customs: { lateBlinds: ['big blind', 'both blinds'], straddles: false, runsTwice: false, mucks: true },
  },
  partypoker: {
    write: writePartypoker,
    hasTournaments: true,
    customs: { lateBlinds: ['big blind', 'both blinds'], straddles: false, runsTwice: false, mucks: true },
  },
  ignition: {
    write: writeIgnition,
    hasTournaments: true,
    customs: { lateBlinds: ['big blind', 'both blinds'], straddles: false, runsTwice: false, mucks: true },
  },
  bovada: {
    write: writeBovada,
    hasTournaments: true,
    customs: { lateBlinds: ['big blind', 'both blinds'], straddles: false, runsTwice: false, mucks: true },
  },
  ipoker: {
    write: writeIpoker,
    ending: '.xml',
    hasTournaments: true,
    customs: { lateBlinds: ['big blind', 'both blinds'], straddles: false, runsTwice: false, mucks: true },
  },
  pokernow: {
    write: writePokernow,
    ending: '.csv',
    hasTournaments: false,
    customs: { lateBlinds: ['big blind', 'both blinds'], straddles: true, runsTwice: false, mucks: true },
  },
  openHandHistory: {
    write: writeOpenHandHistory,
    ending: '.ohh',
    hasTournaments: true,
    customs: { lateBlinds: ['big blind', 'both blinds'], straddles: true, runsTwice: false, mucks: true },
  },
};

/**
 * In the order of the table above. Object.keys gives plain strings, hence the cast.
 */
export const WRITTEN_ROOMS = Object.keys(ROOMS) as WrittenRoom[];

export const customsOf = (room: WrittenRoom): Customs => ROOMS[room].customs;
export const hasTournaments = (room: WrittenRoom): boolean => ROOMS[room].hasTournaments;

/** One sitting as the file that the room would write. The hands are given from the first to the last. */
export const writeFile = (hands: PlayedHand[], room: WrittenRoom): string => ROOMS[room].write(hands);

/**
 * The dot is part of the ending, so it can be put straight behind a file's name.
 */
export const fileEnding = (room: WrittenRoom): string => ROOMS[room].ending ?? '.txt';
