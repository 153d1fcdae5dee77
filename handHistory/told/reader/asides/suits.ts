import type { ToldTexture } from '../../../../reading/cardsOf';
import { suitOf } from '../../../../reading/cardsOf';
import type { Sign } from '../../../../reading/signs';
import type { ToldStreet } from '../../line';
import type { Pointed } from '../lineOf';

/** Adds to the cards of a street how their suits lie, where the text only describes it. */
export function streetWithSuits<Street extends ToldStreet>(
  name: 'flop' | 'turn' | 'river',
  street: Street,
  signs: readonly Sign[],
  pointed: Pointed,
): Street {
  if (name === 'flop') return street.texture ? street : { ...street, ...textureIn(signs.slice(0, turnIn(pointed))) };
  const at = [...pointed].findLast(([, word]) => word === name)?.[0];
  const behind = at === undefined ? [] : signs.slice(at + 1, at + 9);
  const flush = behind.findIndex(({ text }) => text === 'flush');
  const isFlushCard = flush >= 0 && behind[flush + 1]?.text !== 'draw';
  return isFlushCard ? { ...street, isFlushCard } : street;
}

/** Where the flop is over. */
const turnIn = (pointed: Pointed) => [...pointed].find(([, word]) => word === 'turn')?.[0];

type Textures = readonly [word: RegExp, texture: ToldTexture][];
const TEXTURES: Textures = [
  [/^(?:rainbow|rb)$/, 'rainbow'],
  [/^(?:two-)?tone[ds]?$/, 'two-tone'],
  [/^mono(?:tone)?$/, 'monotone'],
];
/** "Two hearts", "every one of them a club", "nothing but spades" */
const COUNTS: Textures = [
  [/^(?:two|2)$/, 'two-tone'],
  [/^(?:three|3|all|every|each|nothing)$/, 'monotone'],
];

function textureIn(signs: readonly Sign[]): Pick<ToldStreet, 'texture' | 'suit'> {
  for (const [at, { text }] of signs.entries()) {
    const suitBehind = signs.slice(at + 1, at + reachOf(text, signs[at + 1])).find(sign => SUITS.test(sign.text));
    const [, texture] = [...TEXTURES, ...(suitBehind ? COUNTS : [])].find(([word]) => word.test(text)) ?? [];
    if (texture) return { texture, ...(suitBehind && { suit: suitOf(suitBehind)! }) };
  }
  return {};
}
/** "All of them spades", but not "all in, hearts everywhere" */
function reachOf(text: string, next: Sign | undefined): number {
  if (/^(?:every|each)$/.test(text)) return 6;
  if (text === 'nothing') return next?.text === 'but' ? 3 : 0;
  return text === 'all' && next?.text === 'of' ? 4 : 2;
}
const SUITS = /^(?:spade|heart|diamond|club)s?$/;

export const textOf = (signs: readonly Sign[]) => signs.map(({ text }) => text).join(' ');

/** "With the nut flush draw" before the turn. */
export const hasFlushDraw = (signs: readonly Sign[], pointed: Pointed) =>
  OWN_DRAW.test(textOf(signs.slice(0, turnIn(pointed))));

/** Nobody else's, no backdoor one, and none that only lies there: "I bet to charge the flush draw". */
const OWN_DRAW =
  /(?<!\b(?:he|she|they|villain|who|opponent|btn|bb|sb|co|utg|may|might|could|must|can|to|will) )\b(?:with|have|had|['’]ve|got|flop|flopped|hero has|(?:gives?|gave|giving) me)(?: (?!back|bd|no|any|missed)\w+){0,3} (?:flush draw|n?fd)\b(?! (?:is|was|on|out|there|possible))/;
