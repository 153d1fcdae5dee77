import { firstSigns } from '../../words/firstSigns';

const TONES = ['#3b82f6', '#8b5cf6', '#ec4899', '#ef4444', '#f97316', '#eab308', '#22c55e', '#14b8a6'];

/** "river rat" is RR, "anna" is AN. */
export function initialsOf(name: string): string {
  const words = name.trim().split(/\s+/);
  const [first = '', last] = [words[0], words.length > 1 ? words.at(-1) : undefined];
  return (last ? firstSigns(first) + firstSigns(last) : firstSigns(first, 2)).toUpperCase() || '?';
}

/** The same name always has the same colour. Without a name it is grey. */
export function initialsTone(name: string): string {
  if (!name) return 'linear-gradient(135deg, #707277, #5a5d62)';
  let sum = 0;
  for (let index = 0; index < name.length; index++) sum += name.charCodeAt(index);
  const tone = TONES[sum % TONES.length]!;
  return `linear-gradient(135deg, ${tone}, color-mix(in srgb, ${tone} 65%, black))`;
}
