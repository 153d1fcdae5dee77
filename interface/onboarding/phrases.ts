import { countOf } from '../../words/forms';

/** "1 file", "1,200 files". */
export const countedFiles = (count: number) => countOf(count, 'file');

/** The next figure of a count that runs up to its total, fast at first. */
export const countOn = (count: number, total: number) =>
  Math.min(total, count + Math.max(1, Math.round((total - count) / 12)));

/** "PokerStars", "PokerStars and Winamax", "PokerStars, GG Poker and Winamax". */
export function joinRoomNames(names: string[]): string {
  const last = names.at(-1) ?? '';
  return names.length < 2 ? last : `${names.slice(0, -1).join(', ')} and ${last}`;
}
