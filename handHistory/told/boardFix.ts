import type { Card, Suit } from '../../poker/cards';
import { suitOf, type ToldTexture } from '../../reading/cardsOf';
import { readSigns, type Sign } from '../../reading/signs';
import { cardCount } from './firstHand';
import type { ToldBoard } from './line';
import { splitFix } from './playersFix';
import { boardOf } from './reader/lineOf';

const STREETS = ['flop', 'turn', 'river'] as const;
type Street = (typeof STREETS)[number];

/** Takes out of a description what only mends the board, and answers what lies there then. The last word counts. */
export function takeBoardFixes(description: string): { text: string; board: ToldBoard } {
  const { text, fix } = splitFix(description);
  if (!fix) return { text: description, board: {} };
  const earlier = takeBoardFixes(text);
  const clauses = readBoardFix(fix) ? [fix] : fix.split(CLAUSE_ENDS);
  const boards = clauses.map(readBoardFix);
  const others = clauses.filter((_, place) => !boards[place]);
  const rest = others.length < clauses.length ? others.join('. ') : fix;
  return {
    text: rest ? `${earlier.text}\n\nCorrection: ${rest}` : earlier.text,
    board: Object.assign({}, earlier.board, ...boards),
  };
}

const CLAUSE_ENDS = /[.;]\s+|,?\s+(?:and|but)\s+/;

/** "The flop was K72", "9h on the turn, not 9s". Null for words that tell of something else, too. */
function readBoardFix(fix: string): ToldBoard | null {
  const signs = withoutDenied(readSigns(fix));
  if (signs.some(({ text }) => OF_PLAY.test(text))) return null;
  const named = STREETS.filter(street => placeOf(street, signs) >= 0);
  // "K72r" by itself can only be a flop.
  const isFlop = named.length === 0 && signs.some(isWholeFlop);
  const streets = isFlop ? (['flop'] as const) : named;
  const board = streets.map(street => [street, cardsOn(street, signs)] as const);
  return board.length > 0 && board.every(([, cards]) => cards) ? Object.fromEntries(board) : null;
}

/** "He made it 9 on the turn" is no card. */
const OF_PLAY =
  /^(?:(?:rais|call|fold|bet|check|limp|shov|jam|open|fire|hold|held|show|stack|seat|blind|size)\w*|ha[ds]|have|ma[dk]es?|leads?|led|puts?|pot|deep|.*\dbbs?|utg.*|co|btn|[sb]b|button)$/;
const isWholeFlop = (sign: Sign) => cardCount(sign) === 3;
const TEXTURES: readonly string[] = ['rainbow', 'two-tone', 'monotone'] satisfies ToldTexture[];

const placeOf = (street: Street, signs: readonly Sign[]) => signs.findIndex(({ text }) => text === street);

/** "K72, not Q72" */
function withoutDenied(signs: readonly Sign[]): Sign[] {
  let isDenied = false;
  return signs.filter(({ text }) => {
    if (/^(?:not|instead|(?:is|was)n['’]?t)$/.test(text)) isDenied = true;
    else if (/^(?:but|it|[,.;\n])$/.test(text)) isDenied = false;
    return !isDenied;
  });
}

/** Behind the name of a street, or else before it, up to the next one. */
function cardsOn(street: Street, signs: readonly Sign[]) {
  const at = placeOf(street, signs);
  const others = STREETS.filter(other => other !== street).map(other => placeOf(other, signs));
  const next = Math.min(signs.length, ...others.filter(place => place > at));
  const last = Math.max(-1, ...others.filter(place => place >= 0 && place < at));
  const count = street === 'flop' ? 3 : 1;
  const cards =
    firstCards(signs.slice(at + 1, next), count) ?? firstCards(signs.slice(last + 1, Math.max(at, 0)), count);
  const texture = street === 'flop' && signs.find(({ text }) => TEXTURES.includes(text))?.text;
  return cards && { ...cards, ...(texture && { texture: texture as ToldTexture }) };
}

/** The first cards among signs, with their suits. Null where there are too few. */
function firstCards(all: readonly Sign[], count: number) {
  // "King high: K72"
  const signs = all.slice(count === 3 ? Math.max(0, all.findIndex(isWholeFlop)) : 0);
  const told: Sign[] = [];
  let found = 0;
  for (const sign of signs) {
    const isSuit = suitOf(sign) !== null;
    if (found >= count && !isSuit && sign.text !== 'of') break;
    if (isSuit || cardCount(sign) > 0) told.push(sign);
    if (!isSuit) found += cardCount(sign);
  }
  return found === count ? boardOf(told) : null;
}

/** "The queen was a king": of two cards one lies there, and the other takes its place. Null for other words. */
export function exchangeCard(fix: string, lying: readonly Card[]): Card[] | null {
  const { cards } = boardOf(readSigns(fix).filter(sign => cardCount(sign) === 1 || suitOf(sign)));
  const places = cards.map(({ rank }) => lying.findIndex(card => card[0] === rank));
  const [place] = places.filter(at => at >= 0);
  const next = cards[places.indexOf(-1)];
  if (cards.length !== 2 || place === undefined || !next) return null;
  return lying.with(place, next.rank! + (next.suit ?? lying[place]![1]!));
}

/** The cards that he has set by hand, in the order in which they lie. */
export function toldBoardOf(lying: readonly Card[]): ToldBoard {
  const cards = lying.map(card => ({ rank: card[0]!, suit: card[1] as Suit }));
  const streets = { flop: cards.slice(0, 3), turn: cards.slice(3, 4), river: cards.slice(4, 5) };
  const dealt = Object.entries(streets).filter(([, { length }]) => length > 0);
  return Object.fromEntries(dealt.map(([street, cards]) => [street, { cards }]));
}
