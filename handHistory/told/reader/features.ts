import { cardsOf } from './cardsOf';
import { numberAt } from './figures';
import type { Sign } from './signs';

/** How many rows the table has in which the model looks up what it knows of a sign. */
export const FEATURE_ROWS = 8192;

/**
 * What the model sees of a sign: its word and pieces of it, so that a slip of the pen costs little; of cards and figures only the
 * form and the size, since any card and any figure may stand there.
 */
export function featuresOf(signs: readonly Sign[], at: number): number[] {
  const sign = signs[at]!;
  const { text, kind, isGlued } = sign;
  const out: string[] = [isGlued ? 'glued' : 'free'];
  if (kind === 'figure') {
    const amount = numberAt(signs, at) ?? 0;
    out.push(`f:${text.replace(/[\d.,'’]+/g, '#')}`, `m:${Math.round(2 * Math.log2(amount + 0.01))}`, 'figure');
    if (amount <= 12 || amount === 100) out.push(`v:${amount}`);
    if (cardsOf(sign)) out.push(`c:${formOf(text)}`);
  } else if (kind === 'cards') {
    out.push(`c:${formOf(text)}`, 'cards');
    if (text.length < 3) out.push(`w:${text}`);
  } else {
    out.push(`w:${text}`);
    if (kind === 'word') {
      if (cardsOf(sign)) out.push('rank');
      const padded = `<${text}>`;
      if (text.length > 2)
        for (let i = 0; i + 3 <= padded.length && i < 12; i++) out.push(`p:${padded.slice(i, i + 3)}`);
    }
  }
  return [...new Set(out.map(rowOf))];
}

/** "Kd5c3h" is "RSRSRS", "AKo" is "RRo". */
const formOf = (text: string) =>
  text
    .replace(/10|[2-9tjqka]/gi, 'R')
    .replace(/R([cdhs])(?=R|$)/g, 'RS')
    .replace(/[cdhs]{2,3}$/, 'SS');

function rowOf(text: string): number {
  let hash = 2166136261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  hash ^= hash >>> 15;
  return (hash >>> 0) % FEATURE_ROWS;
}
