import type { ParsedHand, ParsedInfo } from '../parsedHand';

/**
 * How one room writes its hands. Each room has a file in this folder and a line in `index.ts`. A file may hold hands of
 * several rooms one after the other, as trackers archive them, so the room is recognised hand by hand.
 */
export type RoomFormat = {
  /**
   * How a hand begins, wherever that stands in a file: archives glue hands together without a line break. Whole files are
   * searched for it, so it starts with fixed characters, every repetition has a bound, and nothing is captured.
   */
  handStart: RegExp;
  /** The id, room, game and time of a hand, read from as little of its text as possible. */
  readInfo: (text: string) => ParsedInfo;
  /** Reads one hand from its own text. Raises an error with the reason when the text is no whole hand. */
  parseHand: (text: string) => ParsedHand;
  /** Only for files that begin with something that each of their hands needs, such as the session of an XML file. */
  session?: {
    /** How that part begins; it ends where its first hand begins. Same rules as for `handStart`. */
    start: RegExp;
    /** Finds what the hands need when that is not all said before the first one. `text` goes on to the end of the file. */
    read?: (text: string) => string;
    /** The hand's text as it can be read alone. Joining a text that was joined before changes nothing. */
    join: (session: string, hand: string) => string;
  };
};
