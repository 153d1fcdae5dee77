import { countOf } from '../../words/forms';
/** "1 file", "1,200 files". */
export const countedFiles = (count: number) => countOf(count, 'file');

/** "PokerStars", "PokerStars and Winamax", "PokerStars, GG Poker and Winamax". */
export function joinRoomNames(names: string[]): string {
  const last = names.at(-1) ?? '';
  return names.length < 2 ? last : `${names.slice(0, -1).join(', ')} and ${last}`;
}
