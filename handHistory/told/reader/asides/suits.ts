import type { Suit } from '../../../../poker/cards';
import type { ToldTexture } from '../../../../reading/cardsOf';
import type { Sign } from '../../../../reading/signs';
import type { ToldStreet } from '../../line';
import type { Pointed } from '../lineOf';
import { SUPPOSED } from './sentences';

/** Adds to the cards of a street how their suits lie, where the text only describes it. */
export function streetWithSuits<Street extends ToldStreet>(
  name: 'flop' | 'turn' | 'river',
  street: Street,
  signs: readonly Sign[],
  pointed: Pointed,
): Street {
  if (name === 'flop') return street.texture ? street : { ...street, ...textureIn(signs, pointed) };
  const at = [...pointed].findLast(([, word]) => word === name)?.[0];
  const isFlushCard = at !== undefined && COMPLETES.test(textOf(signs.slice(at + 1, at + 9)));
  return isFlushCard ? { ...street, isFlushCard } : street;
}

/** "Completes the flush", but not "doesn't complete one", "no flush possible" or "scared of the flush" */
const COMPLETES = /\b(?:complet(?:es|ed|ing)|br(?:ings|inging|ought))(?: in)? (?:the|a|my|his) flush\b(?! draw)/;

/** Where the flop is over. */
const turnIn = (pointed: Pointed) => [...pointed].find(([, word]) => word === 'turn')?.[0];

const SUIT = '(spade|heart|diamond|club)s?\\b';
/** "Two hearts", "every one of them a club", "nothing but spades", but not "all in, hearts everywhere" */
const TEXTURES: readonly [RegExp, ToldTexture][] = [
  [/\b(?:rainbow|rb)\b/, 'rainbow'],
  [new RegExp(`\\b(?:two|2|(?:two-)?tone[ds]?) ${SUIT}`), 'two-tone'],
  [
    new RegExp(`\\b(?:three|3|mono(?:tone)?|all(?: of \\w+)?|nothing but|(?:every|each)(?: \\w+){0,4}) ${SUIT}`),
    'monotone',
  ],
  [/\b(?:two-)?tone[ds]?\b/, 'two-tone'],
  [/\bmono(?:tone)?\b/, 'monotone'],
];

function textureIn(signs: readonly Sign[], pointed: Pointed): Pick<ToldStreet, 'texture' | 'suit'> {
  for (const remark of remarksOn(signs, pointed)) {
    for (const [words, texture] of TEXTURES) {
      const found = findTold(remark, words);
      if (found) return { texture, ...(found[1] && { suit: found[1][0] as Suit }) };
    }
  }
  return {};
}

export const textOf = (signs: readonly Sign[]) => signs.map(({ text }) => text).join(' ');

/** "With the nut flush draw" before the turn. */
export const hasFlushDraw = (signs: readonly Sign[], pointed: Pointed) =>
  remarksOn(signs, pointed).some(remark => findTold(remark, OWN_DRAW));

/** No backdoor one, and none that only lies there: "K72 with a flush draw", "I have to charge the flush draw". */
const OWN_DRAW =
  /\b(?:have|had|got|flop|flopped|with(?! an?\b)|me)(?: (?!(?:back|bd|no|any|missed)|to\b)\w+){0,5} (?:flush draw|n?fd)\b(?! (?:is|was|out|there|possible)\b)/;

/** What is said before the turn: its sentences, of which cards begin a new one. */
const remarksOn = (signs: readonly Sign[], pointed: Pointed) =>
  signs
    .slice(0, turnIn(pointed))
    .map(({ text }, at) =>
      /^(?:cards|suited|flop)$/.test(pointed.get(at) ?? '') || /^[.!?]+$/.test(text) ? '\n' : text,
    )
    .join(' ')
    .split('\n');

/** Finds words, unless their remark has come to somebody else by then, or to what may be or isn't. */
function findTold(remark: string, words: RegExp): RegExpExecArray | null {
  const found = words.exec(remark);
  const before = remark.slice(0, found ? found.index + found[0].length : 0);
  return SUPPOSED.test(before) || OTHER_LAST.test(before) ? null : found;
}
const OTHER_LAST =
  /\b(?:he|him|his|she|her|they|who|villain|opponent|utg|lj|hj|co|btn|bu|button|sb|bb|blind|not|never|\w+n['’]t)\b(?!.*\b(?:i|we|you|me|my|hero)\b)/;
