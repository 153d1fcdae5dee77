import type { Card } from '../poker/cards';
import type { Board } from './board';
import type { RoomKey } from './pokerRooms';

export type { Card };

/**
 * One hand as its text tells it, before anything is worked out. The parser of every room answers this form, so nothing
 * behind it knows a room's layout. Amounts are in the units of the file, cards are rank and suit ("Ah", "Td").
 */
export type ParsedHand = {
  /** The hand's own text. It parses again alone: it is stored with the hand and read again after an update. */
  rawText: string;
  info: ParsedInfo;
  table: ParsedTable;
  /** Everybody with a seat, also who sits out. A player who acts without a seat line has a seat made from that line. */
  seats: ParsedSeat[];
  /** Each blind, ante and straddle once. */
  posts: ParsedPost[];
  preflop: ParsedAction[];
  flop: ParsedAction[];
  turn: ParsedAction[];
  river: ParsedAction[];
  /** Cards shown or mucked, and every collect of the hand: also of a pot that nobody else wanted. */
  showdown: ParsedShowdownEntry[];
  board: Board;
  /** Absent when the file shows nobody's cards as the reader's own. */
  hero?: string;
  holecards?: HoleCards;
  summary: ParsedSummaryEntry[];
};

export type HoleCards = { card1: Card; card2: Card };

export type GameType = 'cashgame' | 'tournament';

/** The currency of cash games for play chips. It counts in no sum of real money. */
export const PLAY_MONEY = 'play';

export type ParsedInfo = {
  handid: string;
  /** The tournament's number; a cash hand may have none. */
  gameno?: string;
  /** The site that ran the hand. One that we don't know has its name in lower case without blanks. */
  room: RoomKey | (string & {});
  /** "holdem" is the game that is analysed; every other game has another word ("omaha", "omahahilo", "shortdeck" ...). */
  pokertype: string;
  gametype: GameType;
  /** "nolimit", "potlimit" or "fixedlimit". */
  limit: string;
  /** A sign such as "$", or the code of a currency without one. Absent where a tournament names no price in money. */
  currency?: string;
  /** The full price of a tournament, fee and bounty included. */
  buyin?: number;
  donation?: number;
  /** All that the house kept, jackpot fees included. Absent where the text names none. */
  rake?: number;
  sb: number;
  bb: number;
  ante?: number;
  level?: string;
  // As written, the first time that the text names.
  year?: string;
  month?: string;
  day?: string;
  hour?: string;
  min?: string;
  sec?: string;
};

/** The line that something was read from, counted from 0 in `rawText` without its carriage returns. */
export type SourceLine = { lineno: number; raw: string };

export type ParsedTable = {
  name?: string;
  /** Seat number of the dealer button. */
  button?: number;
  maxseats: number;
  /** The lines that describe the table. */
  metadata: SourceLine | SourceLine[];
};

export type ParsedSeat = {
  player: string;
  seatno: number;
  chips: number;
  metadata: SourceLine;
};

export type PostType = 'sb' | 'bb' | 'ante' | 'straddle' | 'dead';
export type ParsedPost = {
  player: string;
  type: PostType;
  amount: number;
  allin?: boolean;
  metadata: SourceLine;
};

export type BettingActionType = 'fold' | 'check' | 'call' | 'bet' | 'raise' | 'bet-returned';
export type ParsedAction = {
  player: string;
  type: BettingActionType;
  /** Chips added by a call, bet or raise; chips handed back by "bet-returned", also where the room is silent about it. */
  amount?: number;
  /** A raise only: what the player has in front afterwards. Always there, computed where the room writes only `amount`. */
  raiseTo?: number;
  allin?: boolean;
  metadata: SourceLine;
};

export type ParsedShowdownEntry = {
  player: string;
  type: 'show' | 'muck' | 'collect';
  amount?: number;
  /** A collect that the room paid instead of the pot. Its price, paid back after a won pot, is a negative amount. */
  cashout?: boolean;
  card1?: Card;
  card2?: Card;
  metadata: SourceLine;
};

export type ParsedSummaryEntry = {
  player: string;
  type: 'collected' | 'showed' | 'show' | 'muck';
  amount?: number;
  won?: boolean;
  card1?: Card;
  card2?: Card;
};
