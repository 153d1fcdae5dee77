import { fillText, type Words } from '../../words/fillText';
import { COPY_DECKS, type CopyKey, type NamingClause } from './decks';

/** A run of text. With a claim it is marked, and the evidence of that name stands behind it. */
export type CopyPart = { s: string; claim?: string };
/** The same seed and salt always choose the same wording, and another salt chooses by itself. */
export type Choice = { seed?: number; salt?: number };

declare global {
  // Whoever writes texts tries wordings in the running page, and sees what each text is given. Nobody else sets these.
  var __copyOverrides: Partial<Record<string, string[]>> | undefined;
  var __copySlotRecorder: ((key: string, slots: Words) => void) | undefined;
}

export function copyText(key: CopyKey, slots: Words = {}, { seed = 0, salt = 0 }: Choice = {}): string {
  globalThis.__copySlotRecorder?.(key, slots);
  const tried = globalThis.__copyOverrides?.[key];
  const text = fillText(pickVariant(seed, salt, tried?.length ? tried : COPY_DECKS[key]), slots);
  return text.replace(/ {2,}/g, ' ').replace(/ +(?=[,.!?])/g, '');
}

export const copyParts = (key: CopyKey, slots?: Words, choice?: Choice) =>
  splitClaimLinks(copyText(key, slots, choice));

/** `slot` is what the clause calls the name. Without a name it speaks in general. */
export const namingClause = (clause: NamingClause, slot: string, name: string | null) =>
  name ? copyText(`${clause}.named`, { [slot]: name }) : copyText(`${clause}.generic`);

/** Marks words for `splitClaimLinks`. Without a claim they stay as they are. */
export const claimLink = (words: string, claim: string | null) => (claim ? `[${words}](${claim})` : words);

/** "He bets [often](stab)" is plain text and a marked word. */
export function splitClaimLinks(text: string): CopyPart[] {
  const parts: CopyPart[] = [];
  let end = 0;
  for (const link of text.matchAll(/\[([^\]]+)\]\(([^)]+)\)/g)) {
    parts.push({ s: text.slice(end, link.index) }, { s: link[1]!, claim: link[2]! });
    end = link.index + link[0].length;
  }
  return [...parts, { s: text.slice(end) }].filter(({ s }) => s !== '');
}

export function pickVariant(seed: number, salt: number, variants: readonly string[]): string {
  const place = (seed ^ Math.imul(salt + 1, 2654435761)) >>> 0; // or half of all places would be below zero
  return variants[place % variants.length]!;
}
