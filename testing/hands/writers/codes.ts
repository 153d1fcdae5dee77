import { fnv1a } from '../../../words/fnv1a';

/** The code that a room shows in place of a player's name: the same text always gives the same eight digits. */
export const hiddenName = (text: string): string => hashOf(text).toString(16).padStart(8, '0');

/** For rooms that number their tables. */
export const tableNumber = (name: string): string => (/^\d+$/.test(name) ? name : String(hashOf(name) % 100_000_000));

function hashOf(text: string): number {
  const hash = fnv1a(text);
  return (hash ^ (hash >>> 15)) >>> 0;
}
