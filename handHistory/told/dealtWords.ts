/*
 * Reads cards and street names at one place of a text and gives back a token with the place where
 * it ends, or null if nothing of the kind stands there. Streets may have their cards behind the
 * name or before it, a board lists three to five cards at once, and a holding is two cards. Much
 * of the code tells cards from bet sizes, since "99" or "45k" can look like either. The sticky
 * patterns are shared, and each needs its `lastIndex` set right before use.
 */
import type { BettingStreet } from '../handRecord';
import { readCard, readFlop, readHolding } from './cardWords';
import type { Token } from './tokens';
import type { ToldStreet } from './toldHand';

/**
 * `end` is the index just after the last character that belongs to the token.
 */
type Found = { token: Token; end: number };

/**
 * The first group holds words such as "see the" and the second the street. The lookaheads refuse
 * longer words and phrases like "turn over" or "flop raiser".
 */
const STREET =
  /(?:((?:to|see|sees|saw|seeing|hit|hits|hitting|make|made) (?:a |the )?)?(pre-?flop|flop|turn|river)(?:s|ed|ped|ing|ping)?)(?![a-z\d])(?! (?:over|up|around|out to|raiser))/iy;
/**
 * Skips a pot size and small words, as in "flop (6bb) comes K92". It also matches nothing at all,
 * so its result is not null.
 */
const FILL =
  /(?:\(\$?[\d.,]+ ?(?:bbs?|BBs?)?\)|[\s:=([-]|\b(?:is|was|came|comes|come|the|of|falls|fell|brings|brought|reads|with|a|an|card|board|down|peels|hits|on|runs|goes|off-?suit|black|red|rolls|rolled|off|out)\b)*/y;
/** "River a he checks": elsewhere, a small "a" is an article. */
const ACE = /:? +a(?= *(?:[.,;\n]|$| (?:i|he|she|hero|villain|x|checks?|bets?|sb|bb|btn|co|utg)\b))/iy;
const BLANK = /(?:a )?(?:total )?(?:brick|blank|rag)(?:s|ed)?/iy;
/**
 * Looks up to 40 characters ahead within the same sentence, and "flush draw" doesn't count.
 */
const FLUSH_CARD =
  /[^.;\n]{0,40}?\b(?:flush|third (?:spade|heart|diamond|club)|completes? (?:the|my|his) flush)\b(?! draw)/iy;

/** "Flop K92 rainbow", "turn is the 7h", "a 7 on the turn". */
export function readStreet(text: string, at: number): Found | null {
  // A letter or digit just before means that this place is inside a word or number.
  if (at > 0 && /[\p{L}\d]/u.test(text[at - 1]!)) return null;
  // Must come first: "7h turn" begins with its card, and the street's name stands behind it.
  const before = cardBefore(text, at);
  if (before) return before;
  STREET.lastIndex = at;
  const match = STREET.exec(text);
  if (!match) return null;
  const street = match[2]!.toLowerCase().replace('-', '') as BettingStreet;
  const isAhead = match[1] !== undefined;
  const behind = at + match[0].length;
  FILL.lastIndex = behind;
  const from = behind + FILL.exec(text)![0].length;
  if (street === 'preflop') return { token: { kind: 'street', street, told: { cards: [] }, isAhead }, end: behind };
  if (street === 'flop') {
    // FILL stops at a comma, so "flop, K92" is tried again past the comma and the space.
    const flop = readFlop(text, from) ?? (text[from] === ',' ? readFlop(text, from + 2) : null);
    const told: ToldStreet = flop
      ? { cards: flop.cards, ...(flop.texture && { texture: flop.texture }) }
      : { cards: [] };
    return { token: { kind: 'street', street, told, isAhead }, end: flop?.end ?? behind };
  }
  ACE.lastIndex = behind;
  // ACE starts right behind the street's name, because FILL would already have skipped the "a" as
  // an article.
  const card = ACE.test(text) ? { card: { rank: 'A', suit: null }, end: ACE.lastIndex } : readCard(text, from);
  BLANK.lastIndex = from;
  const blank = card ? null : BLANK.exec(text);
  // Without a card or a blank, the token ends at the street's name, and the skipped words stay in
  // the text for others to read.
  const end = card?.end ?? (blank ? from + blank[0].length : behind);
  FLUSH_CARD.lastIndex = end;
  const isFlushCard = FLUSH_CARD.test(text);
  const told = { cards: card ? [card.card] : [], ...(isFlushCard && { isFlushCard }) };
  return { token: { kind: 'street', street, told, isAhead }, end };
}

const STREET_BEHIND = /\s*(?:on the |on |in the )?(flop|turn|river)(?![a-z])/iy;

/** "on a K92 flop", "the 7h turn". */
function cardBefore(text: string, at: number): Found | null {
  const flop = readFlop(text, at);
  const card = flop ? null : readCard(text, at);
  const end = flop?.end ?? card?.end;
  if (end === undefined) return null;
  STREET_BEHIND.lastIndex = end;
  const match = STREET_BEHIND.exec(text);
  if (!match) return null;
  const street = match[1]!.toLowerCase() as BettingStreet;
  // Three cards go with a flop and one card with a turn or river; "7h flop" is refused.
  if ((street === 'flop') !== Boolean(flop)) return null;
  // "He bets 7 on the turn" is a bet.
  if (
    card &&
    !card.card.suit &&
    /\d/.test(text[at]!) &&
    /(?:bets?|to|for|raises?)\s*$/i.test(text.slice(Math.max(0, at - 10), at))
  )
    return null;
  const told = flop ? { cards: flop.cards, ...(flop.texture && { texture: flop.texture }) } : { cards: [card!.card] };
  return { token: { kind: 'street', street, told, isAhead: true }, end: end + match[0].length };
}

const BOARD = /(?:final |full )?(?:board|runout|run out)(?: is| was|:| reads| of| runs out| ran out)?\s*/iy;

/** "Board K92 7 4", or three cards that stand alone. */
export function readBoard(text: string, at: number): Found | null {
  if (at > 0 && /[\p{L}\d]/u.test(text[at - 1]!)) return null;
  BOARD.lastIndex = at;
  const named = BOARD.exec(text);
  const from = at + (named?.[0].length ?? 0);
  const flop = readFlop(text, from);
  // Without a word like "board", the three cards need a letter from ten to ace, or a suit on each.
  // So "K92" may stand alone and "986" may not.
  const cards = text.slice(from, flop?.end ?? from);
  // "Opens 45k"
  if (!flop || (!named && ((!/[AKQJT]/i.test(cards) && flop.cards.some(({ suit }) => !suit)) || /^\d\dk$/.test(cards))))
    return null;
  const told: ToldStreet[] = [{ cards: flop.cards, ...(flop.texture && { texture: flop.texture }) }];
  let end = flop.end;
  for (let more = 0; more < 2; more++) {
    const gap = /^[\s,/|-]{0,3}/.exec(text.slice(end))![0].length;
    const card = readCard(text, end + gap);
    // Cards that stand alone go on just with suited ones: "K92 7" ends after the flop, "K92 7h"
    // takes the turn too.
    if (!card || (!named && !card.card.suit)) break;
    told.push({ cards: [card.card] });
    // Moves on after a card was accepted, so a separator with no card behind it stays outside the
    // token.
    end = card.end;
  }
  return { token: { kind: 'board', told }, end };
}

/** Two numbers such as "99" may be a bet. They are cards after "I have", or where no bet can stand. */
export function readCards(text: string, at: number, tokens: Token[]): Found | null {
  // A currency sign or a point before the digits marks an amount, as in "$99" or "2.55".
  if (at > 0 && /[\p{L}\d.$€£]/u.test(text[at - 1]!)) return null;
  const found = readHolding(text, at);
  if (!found) return null;
  const written = text.slice(at, found.end);
  // "88bb", "5k"
  if (/^\dk$/.test(written)) return null;
  if (/^\d+$/.test(written) && /^\s?(?:bbs?|bigs?|blinds|x)(?![a-z])/i.test(text.slice(found.end, found.end + 8)))
    return null;
  const before = text.slice(Math.max(0, at - 10), at);
  // Once a holding is known, bare digits count as cards just after words like "with" or "shows".
  const hasHolding =
    tokens.some(({ kind }) => kind === 'holding') && !/\b(?:with|w\/?|ha[sd]|shows?|holding)\s*$/i.test(before);
  // "I open 99" tells a pair, "I open 25" a size.
  const isSize = written[0] !== written[1] && /\b(?:opens?|opened|raises?|raised|bets?)\s*$/i.test(before);
  if (/^\d+$/.test(written) && (hasHolding || isSize || /(?:\bto|\bfor|it)\s*$/i.test(before))) return null;
  return { token: { kind: 'holding', holding: found.holding }, end: found.end };
}
