/** The code that a room shows in place of a player's name: the same text always gives the same eight digits. */
export const hiddenName = (text: string): string => hashOf(text).toString(16).padStart(8, '0');

/** For rooms that number their tables. */
export const tableNumber = (name: string): string => (/^\d+$/.test(name) ? name : String(hashOf(name) % 100_000_000));

function hashOf(text: string): number {
  let hash = 0x811c9dc5;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 0x01000193);
  return (hash ^ (hash >>> 15)) >>> 0;
}
