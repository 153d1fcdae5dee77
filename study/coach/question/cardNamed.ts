/*
 * Turns the words for a coming card into a rank, a suit, both, several of these joined by slashes,
 * or a kind such as "blank". Negations and vague alternatives are settled first, then cards that
 * can be read from the words, and the table of kinds comes last. What fits nothing becomes "some".
 */
import { cardsOf, suitOf as suitIn } from '../../../reading/cardsOf';
import { readSigns } from '../../../reading/signs';
import type { CardKind, NamedCard } from '../hands/namedCards';

/**
 * The first match wins, so the order matters: "doesn't hit" is a blank before "hit" can make it
 * helping, and "low flush card" is a flush.
 */
const KINDS: [said: RegExp, kind: CardKind][] = [
  [/^(?:it|that|this|those|these|them|one|one of \w+|(?:that|this) one)(?: comes?)?$/, 'same'],
  [
    /\b(?:blanks?|bricks?|bricked|rags?|duds?|nothing|harmless|no|miss(?:es|ed)?|whiff(?:s|ed)?|unimproved)\b|n['’]?t\b/,
    'blank',
  ],
  [/\b(?:hit(?:s|ting)?|improves?|gets? there|getting there|make it|spikes?)\b/, 'helping'],
  [/\bpair(?:s|ed|ing)?\b/, 'pairing'],
  [/\b(?:flush|same colou?r)\b/, 'flush'],
  [/\b(?:overcards?|high|big|paint|pictures?|face|broadway)\b/, 'high'],
  [/\b(?:low|small|little|tiny|baby)\b/, 'low'],
];

const COLOURS: [said: RegExp, suits: string[]][] = [
  [/\bblack\b/i, ['s', 'c']],
  [/\bred\b/i, ['h', 'd']],
];

export function cardNamed(text: string): NamedCard {
  // "Not a king but a ten"
  const [, instead] = /^(?:not|no) .*\bbut (.+)/i.exec(text) ?? [];
  // Only what follows "but" is read again, so the king that was ruled out never counts.
  if (instead) return cardNamed(instead);
  if (/^(?:no|not|without)\b(?! help)/i.test(text)) return 'blank';
  // "A heart or a blank" is nearly any card.
  if (/\bor\b/i.test(text) && /\b(?:blanks?|bricks?|nothing)\b/i.test(text)) return 'some';
  // Articles and counting words go, at the start and after "or" or "and": "the third king or a
  // queen" leaves "king or queen".
  const signs = readSigns(
    text.replace(/(^|\b(?:or|and) )(?:(?:an?|the|another|third|fourth|[34](?:rd|th)) )+/gi, '$1'),
  );
  const [rank, ...others] = signs.flatMap(sign => cardsOf(sign)?.cards ?? []);
  // "On a K72 flop" names no card that comes, "a jack or queen" does.
  if (others.some(other => other.rank !== rank!.rank) && !/\b(?:or|and)\b/i.test(text)) return 'some';
  // "A black ace", "something red"
  const colour = COLOURS.find(([said]) => said.test(text));
  // A suit that was read outright outweighs the colour. Without a rank the suits stand alone, as
  // "h/d" for red.
  if (colour && others.length === 0 && !rank?.suit)
    return colour[1].map(suit => `${rank?.rank ?? ''}${suit}`).join('/');
  // "A jack or queen" is either.
  if (rank && others.length > 0)
    return [...new Set([rank, ...others].map(one => `${one.rank}${one.suit ?? ''}`))].join('/');
  const suit = rank?.suit ?? signs.map(suitIn).find(Boolean) ?? '';
  // The kinds are tried only when neither rank nor suit was found. Their patterns know small
  // letters only, hence the lowering.
  return `${rank?.rank ?? ''}${suit}` || (KINDS.find(([said]) => said.test(text.toLowerCase()))?.[1] ?? 'some');
}
