import { capitalized } from '../../../words/forms';

type Run = { text: string; kind: 'plain' | 'pct' | 'won' | 'lost' };
export type Narrative = { lead: string; detail: string; heroStat: string | null; qualifier: string | null };

const FIGURE = /(\d{1,3}%|[+-]?\d+(?:\.\d+)?\s*BB\b)/i;

/** Cuts a text at its figures, so that they can stand out. */
export const emphasizedRuns = (text: string): Run[] =>
  text
    .split(FIGURE)
    .map((text, place): Run => {
      if (place % 2 === 0) return { text, kind: 'plain' };
      if (text.endsWith('%')) return { text, kind: 'pct' };
      return { text, kind: text.startsWith('-') ? 'lost' : 'won' };
    })
    .filter(({ text }) => text !== '');

const QUALIFIER = /\s*\(([^)]{10,})\)\s*\.?\s*$/;

/** What to read first, and what follows when the card is opened. */
export function parseInsightNarrative(narrative: string, headline: string): Narrative {
  const [, qualifier = null] = QUALIFIER.exec(narrative) ?? [];
  const text = qualifier === null ? narrative : narrative.replace(QUALIFIER, '').trim();
  const parts = headline.length > 5 ? { lead: headline, detail: text } : cutLead(text);
  const [, heroStat = null] = /(\d{1,3})%/.exec(parts.detail) ?? [];
  return { ...parts, heroStat, qualifier };
}

function cutLead(text: string): Pick<Narrative, 'lead' | 'detail'> {
  const dash = text.indexOf('—');
  if (dash >= 1 && dash < 120) return { lead: text.slice(0, dash).trim(), detail: text.slice(dash + 1).trim() };
  const stop = text.indexOf('.');
  if (stop >= 1 && stop < 100) return { lead: text.slice(0, stop + 1), detail: text.slice(stop + 1).trim() };
  return { lead: text, detail: '' };
}

const onlySigns = (text: string) =>
  text
    .toLowerCase()
    .replace(/[^a-z0-9 ]/g, '')
    .trim();

const FIRST_SENTENCE = /^.*?(?:[.!?—](?=\s)|$)/;

/** What the detail says beyond the lead: without the sentence that only says that again, it begins with the advice. */
export function detailAfterLead({ lead, detail }: Narrative): string {
  const start = onlySigns(lead).slice(0, 60);
  if (start === '' || !onlySigns(detail).startsWith(start)) return detail;
  return capitalized(detail.replace(FIRST_SENTENCE, '').trim());
}

/** "62% flop", "55% turn": what he does from street to street. */
export const streetChain = (detail: string) =>
  [...detail.matchAll(/(\d{1,3}%)\s*(preflop|flop|turn|river)/gi)].map(([, pct, street]) => ({
    pct: pct!,
    street: capitalized(street!.toLowerCase()),
  }));
