import { handClassLabel } from '../../poker/handClassWords';
import { formatPct } from '../../poker/numberFormats';
import type { SolverTag } from '../../readWorker/tags/solverTag';
import { fillText } from '../../words/fillText';
import tagPhrases from '../data/tagPhrases.json';

/** "traps with the top", "BTN has the range edge". Null for a tag that says nothing. */
export function solverTagPhrase(tag: SolverTag, seat: string, villainSeat: string): string | null {
  const parts = tagParts(tag);
  const [, phrase] = PHRASES.find(([key]) => fits(key, parts)) ?? [];
  const [, sub = '', value = '', extra = ''] = parts;
  const isFigure = parts[0] === 'ACTION' && /^(\d+%)?$/.test(value);
  if (!phrase || isFigure) return null;
  return fillText(phrase, {
    seat,
    villainSeat,
    percent: formatPct(Number(value)),
    className: classWords(value),
    names: value.split(',').map(classWords).join(' and '),
    composition: inWords(extra.replace('_HEAVY', '')),
    goal: inWords(value),
    action: inWords(sub),
    purpose: inWords(value),
  });
}

/** "[EXACT:MDF:OVER:0.52:0.71]" */
export const tagParts = (tag: SolverTag) => tag.slice(1, -1).split(':');

/** In a sentence: "top pair with gutshot". */
export const classWords = (key: string) => handClassLabel(key).toLowerCase().replaceAll(' + ', ' with ');

const inWords = (code: string) => code.toLowerCase().replaceAll('_', ' ');

const PHRASES = Object.entries(tagPhrases);

/** A star stands for any value, or for the end of one. */
const fits = (key: string, parts: readonly string[]) =>
  key.split(':').every((wanted, place) => {
    const part = parts[place] ?? '';
    return wanted.endsWith('*') ? part.startsWith(wanted.slice(0, -1)) : part === wanted;
  });
