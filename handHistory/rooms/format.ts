import type { ParsedHand } from '../parsedHand';

/**
 * How one room writes its hands. Each room has a file in this folder and a line in its list. Most rooms write plain lines,
 * and their files may hold several rooms' hands one after the other, as trackers archive them.
 */
export type TextFormat = {
  name: string;
  /** Whether this line is the first of a hand. Asked for every line of a file: look at the first characters first. */
  startsHand: (line: string) => boolean;
  /** Reads one hand from its own text. Raises an error with the reason when the text is no whole hand. */
  parseHand: (text: string) => ParsedHand;
};

/** A format whose file is one document (XML, JSON, a log): its hands are cut out so that each can be read alone. */
export type DocumentFormat = {
  name: string;
  /** Looks at the first characters of a file. */
  canRead: (start: string) => boolean;
  extractHands: (text: string) => string[];
  parseHand: (text: string) => ParsedHand;
};
