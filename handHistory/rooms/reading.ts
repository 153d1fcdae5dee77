import type { ParsedHand, ParsedInfo, ParsedSeat, ParsedShowdownEntry, SourceLine } from '../parsedHand';
import { followBets } from './betting';

/** A hand while its lines are read. */
export type Reading = {
  hand: ParsedHand;
  /** Known as soon as the seats are: from the first post on. */
  bets: ReturnType<typeof followBets> | null;
  street: 'preflop' | 'flop' | 'turn' | 'river';
  isSummary: boolean;
  /** The line that says that the hand was cancelled. */
  cancelled: SourceLine | null;
  /** Chips that went back without a word of the room. */
  silentlyReturned: number;
  latecomers: ParsedSeat[];
  /** What the summary says that was won. Some rooms say it nowhere else. */
  wins: ParsedShowdownEntry[];
};

export const emptyHand = (rawText: string, info: ParsedInfo): ParsedHand => ({
  rawText,
  info,
  table: { maxseats: 0, metadata: [] },
  seats: [],
  posts: [],
  preflop: [],
  flop: [],
  turn: [],
  river: [],
  showdown: [],
  board: {},
  summary: [],
});

export const startReading = (rawText: string, info: ParsedInfo): Reading => ({
  hand: emptyHand(rawText, info),
  bets: null,
  street: 'preflop',
  isSummary: false,
  cancelled: null,
  silentlyReturned: 0,
  latecomers: [],
  wins: [],
});

export function betsOf(reading: Reading) {
  reading.bets ??= followBets(reading.hand.seats, reading.hand.info.bb);
  return reading.bets;
}

/** The seated player whose name stands at `from`. Names hold blanks and colons themselves, so the longest one counts. */
export function playerAt({ seats }: ParsedHand, line: string, from: number): string | null {
  let longest: string | null = null;
  for (const { player } of seats) {
    if (line.charCodeAt(from) !== player.charCodeAt(0) || !line.startsWith(player, from)) continue;
    const next = line.charCodeAt(from + player.length);
    if ((next === BLANK || next === COLON) && player.length > (longest?.length ?? 0)) longest = player;
  }
  return longest;
}

const BLANK = 32;
const COLON = 58;

/** What nobody called goes back to its owner, whether the room says so or not. */
export function endStreet(reading: Reading) {
  for (const returned of reading.bets?.endStreet() ?? []) {
    reading.hand[reading.street].push(returned);
    reading.silentlyReturned += returned.amount ?? 0;
  }
}
