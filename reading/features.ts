import { cardsOf } from './cardsOf';
import { numberAt } from './figures';
import type { Sign } from './signs';

/** The words and pieces of words that the model knows, by their rows in its table of signs. Behind them lie its rows for forms and parts. */
export type WordPieces = ReadonlyMap<string, number>;

const FORM_ROWS = 1024;
const PART_ROWS = 3072;
const UNKNOWN = 1;

/**
 * What the model sees of a sign: its word, and parts of it, so that a slip of the pen costs little; of cards and figures only the
 * form and the size, since any card and any figure may stand there.
 */
export function featuresOf(signs: readonly Sign[], at: number, known: WordPieces): number[] {
  const sign = signs[at]!;
  const { text, kind, isGlued, said } = sign;
  const forms: string[] = [...(isGlued ? ['glued'] : []), ...(said ? [said] : [])];
  const parts: string[] = [];
  let pieces: number[] = [];
  if (kind === 'figure') {
    const amount = numberAt(signs, at) ?? 0;
    forms.push(`f:${text.replace(/[\d.,'’]+/g, '#')}`, `m:${Math.round(2 * Math.log2(amount + 0.01))}`);
    if (amount <= 12 || amount === 100) forms.push(`v:${amount}`);
    if (cardsOf(sign)) forms.push(`c:${formOf(text)}`);
  } else if (kind === 'cards') {
    forms.push(`c:${formOf(text)}`);
    if (text.length < 3) forms.push(`w:${text}`);
  } else {
    pieces = piecesOf(text === '\n' ? '.' : text, known);
    if (text === '\n') forms.push('line');
    if (kind === 'word') {
      if (cardsOf(sign)) forms.push('rank');
      const padded = `<${text}>`;
      if (text.length > 2)
        for (let i = 0; i + 3 <= padded.length && i < 12; i++) parts.push(`p:${padded.slice(i, i + 3)}`);
    }
  }
  const rows = [
    ...forms.map(form => known.size + rowOf(form, FORM_ROWS)),
    ...parts.map(part => known.size + FORM_ROWS + rowOf(part, PART_ROWS)),
  ];
  return [...pieces, ...new Set(rows)];
}

/** The longest known pieces, from the beginning on: "overbet" is "over" and "##bet". */
function piecesOf(text: string, known: WordPieces): number[] {
  const word = text.normalize('NFD').replace(/[\p{M}'’]/gu, '');
  const rows: number[] = [];
  for (let at = 0; at < word.length; ) {
    let end = Math.min(word.length, at + 20);
    const rowOfPiece = () => known.get((at ? '##' : '') + word.slice(at, end));
    while (end > at && rowOfPiece() === undefined) end -= 1;
    if (end > at) rows.push(rowOfPiece()!);
    at = Math.max(end, at + 1);
  }
  return rows.length > 0 ? rows : [UNKNOWN];
}

/** "Kd5c3h" is "RSRSRS", "AKo" is "RRo". */
const formOf = (text: string) =>
  text
    .replace(/10|[2-9tjqka]/gi, 'R')
    .replace(/R([cdhs])(?=R|$)/g, 'RS')
    .replace(/[cdhs]{2,3}$/, 'SS');

function rowOf(text: string, rows: number): number {
  let hash = 2166136261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  hash ^= hash >>> 15;
  return (hash >>> 0) % rows;
}
