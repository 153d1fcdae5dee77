import type { Suit } from '../../../poker/cards';
import type { ToldCard, ToldTexture } from '../../../reading/cardsOf';
import { COLOURS, cardsOf, suitOf } from '../../../reading/cardsOf';
import { amountAt, type FigureUnit } from '../../../reading/figures';
import type { Sign } from '../../../reading/signs';
import type { BettingStreet } from '../../handRecord';
import type { LineDeed, LinePlayer, LineSize, ToldHolding, ToldLine, ToldSeat } from '../line';
import { blindsOf } from '../toldTable';
import { LINE_WORDS, type LineWord } from './lineWords';

/** Puts what the model has said into the form of a line of play, with cards and figures from where it pointed. */
export function lineOf(codes: readonly number[], signs: readonly Sign[]): ToldLine {
  const line: ToldLine = {
    table: { isTournament: null, players: null, blinds: null, hasAnte: null },
    hero: { seat: null, cards: null },
    stacks: [],
    streets: {},
    question: null,
  };
  let at = 0;
  const word = (): LineWord | undefined => LINE_WORDS[codes[at]!];
  const take = () => LINE_WORDS[codes[at++]!]!;
  const point = () => codes[at++]! - LINE_WORDS.length;
  const isPointing = () => at < codes.length && codes[at]! >= LINE_WORDS.length;
  const amount = (unit: FigureUnit) => amountAt(signs, point(), unit) ?? 0;
  const size = (): LineSize => {
    const unit = take() as FigureUnit;
    return sizeOf(unit, amount(unit), line);
  };
  const pointed = () => {
    const out: number[] = [];
    while (isPointing()) out.push(point());
    // "The six of hearts" is one, though only the six is pointed at.
    const suitOfCard = (card: number) =>
      signs[card + 1]?.text === 'of' && !out.includes(card + 2) && signs[card + 2] && suitOf(signs[card + 2]!)
        ? [card + 2]
        : [];
    return out.flatMap(card => [card, ...suitOfCard(card)]).map(sign => signs[sign]!);
  };

  line.table.isTournament = take() === 'tournament';
  let street: BettingStreet = 'preflop';
  while (at < codes.length) {
    const next = take();
    if (next.startsWith('players')) line.table.players = Number(next.slice('players'.length));
    else if (next === 'stake') line.table.blinds = blindsOf(amount('money') / 100);
    else if (next === 'bigBlind') line.table.blinds = blindsOf(amount(take() as FigureUnit));
    else if (next === 'blinds') {
      const unit = take() as FigureUnit;
      line.table.blinds = { sb: amount(unit), bb: amount(unit) };
    } else if (next === 'seat') line.hero.seat = take() as ToldSeat;
    else if (next === 'cards') line.hero.cards = holdingOf(pointed());
    else if (next === 'suited' || next === 'offsuit') {
      const suit = pointed().map(suitOf)[0] ?? null;
      if (line.hero.cards) line.hero.cards.isSuited = next === 'suited';
      if (suit) for (const card of line.hero.cards?.cards ?? []) card.suit ??= suit;
    } else if (next === 'stack') {
      const of = take() as LinePlayer | 'all';
      const isLeft = word() === 'left' && take() === 'left';
      line.stacks.push({ of, size: size(), ...(isLeft && { isLeft }) });
    } else if (next === 'preflop' || next === 'flop' || next === 'turn' || next === 'river') {
      street = next;
      line.streets[street] = { ...boardOf(pointed()), deeds: [] };
    } else if (next === 'asks') line.question = street;
    else if (next !== 'over' && next !== 'end') {
      const deed: LineDeed = { player: next as LinePlayer, action: take() as LineDeed['action'], size: null };
      if (word() && UNITS.includes(word()!)) {
        const told = size();
        deed.size = asMeant(told, deed, street, signs.slice(codes[at - 1]! - LINE_WORDS.length));
      }
      line.streets[street]!.deeds.push(deed);
    }
  }
  return line;
}

/** What a line points at: the place of each sign, and the word of the line for which it does. */
export type Pointed = ReadonlyMap<number, LineWord>;

export function pointedIn(codes: readonly number[]): Pointed {
  const pointed = new Map<number, LineWord>();
  let last: LineWord = 'end';
  for (const code of codes) {
    const word = LINE_WORDS[code];
    if (!word) pointed.set(code - LINE_WORDS.length, last);
    else if (!UNITS.includes(word) && word !== 'left') last = word;
  }
  return pointed;
}
const UNITS: readonly LineWord[] = ['money', 'cents', 'thousands', 'bb', 'pot', 'times', 'more'];

function sizeOf(unit: FigureUnit, amount: number, { table }: ToldLine): LineSize {
  if (unit === 'more') return { unit: table.blinds ? 'money' : 'bb', amount, isMore: true };
  return { unit: unit === 'cents' || unit === 'thousands' ? 'money' : unit, amount };
}

/** Small letters and words at a figure change what it counts. */
function asMeant(
  size: LineSize,
  { action }: LineDeed,
  street: BettingStreet,
  [figure, ...behind]: readonly Sign[],
): LineSize {
  if (size.unit === 'times' && /^min/.test(figure!.text)) return { ...size, isLeast: true };
  if (size.unit !== 'money' && size.unit !== 'bb') return size;
  // "He jams for 50bb more"
  const isMore = action !== 'call' && behind.slice(0, 2).some(({ text }) => text === 'more');
  if (isMore) return { ...size, isMore };
  if (namesUnit(figure!, behind)) return { ...size, isPlain: true };
  // "He raises 3x": only before the flop, and in a bet, are these big blinds.
  const isTimes = size.unit === 'bb' && street !== 'preflop' && action !== 'bet' && figure!.text.endsWith('x');
  return isTimes ? { unit: 'times', amount: size.amount } : size;
}

/** "17bb", "$40", "one big blind", but not "I raise 25, bb calls" */
const namesUnit = ({ text }: Sign, [next, behind]: readonly Sign[]) =>
  /\dbbs?$|[$€£]/.test(text) ||
  /^(?:bbs|bigs?|blinds?|dollars?|bucks?|euros?)$/.test(next?.text ?? '') ||
  (next?.text === 'bb' && (!behind || behind.kind === 'mark' || behind.text === 'into'));

type PointedCards = { cards: ToldCard[]; isSuited: boolean | null; texture: ToldTexture | null };

/**
 * A suit that is named by itself holds for the cards before it that have none yet; several in a row, as in "two sevens, diamond and
 * spade", take one card each.
 */
function cardsAt(signs: Sign[]): PointedCards {
  const out: PointedCards = { cards: [], isSuited: null, texture: null };
  let suits: Suit[] = [];
  const giveSuits = () => {
    const open = out.cards.filter(({ suit }) => !suit);
    for (const [i, card] of open.entries()) card.suit = suits[suits.length === 1 ? 0 : i] ?? null;
    suits = [];
  };
  for (const sign of signs) {
    const colour = COLOURS[sign.text];
    if (colour) {
      suits.push(...colour);
      continue;
    }
    const suit = out.cards.length > 0 ? suitOf(sign) : null;
    if (suit) suits.push(suit);
    else {
      if (suits.length > 0 && out.cards.length > 0) giveSuits();
      // "Two red 7s" are no spades.
      const isPair = suits.length === 2 && out.cards.length === 0;
      const here = cardsOf(isPair ? { ...sign, text: sign.text.replace(/^(10|[2-9tjqka])s$/, '$1$1') } : sign);
      out.cards.push(...(here?.cards ?? []));
      out.isSuited = here?.isSuited ?? out.isSuited;
      out.texture = here?.texture ?? out.texture;
    }
  }
  if (suits.length > 0) giveSuits();
  return out;
}

function holdingOf(signs: Sign[]): ToldHolding | null {
  const { cards, isSuited } = cardsAt(signs);
  // "Pocket 8s" and "a pair of 8's"
  const [first, second = first && { rank: first.rank, suit: null }] = cards;
  if (first && cards.length === 1) first.suit = null;
  return first && second ? { cards: [first, second], isSuited } : null;
}

export function boardOf(signs: Sign[]) {
  const { cards, texture } = cardsAt(signs);
  return { cards, ...(texture && { texture }) };
}
