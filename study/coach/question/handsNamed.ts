/*
 * Turns a text into the hands it names, each with the words to show and the ranks to match, or
 * null ranks for a kind such as a flush draw. handsNamed first drops denied kinds, then collects
 * several readings and returns the first that found something: exact kinds, draws or pairs in
 * general, typed hands with single cards, and last the spoken ranks. classesNamed does that last
 * reading sign by sign, and relies on positions to tell which words belong together.
 */
import { cardsOf as cardsIn, suitOf } from '../../../reading/cardsOf';
import { RANK_WORDS } from '../../../reading/cardWords';
import { readSigns, type Sign } from '../../../reading/signs';
import { HAND_KINDS, type HandKind } from '../hands/kinds';
import { A_DRAW, A_PAIR, type NamedHands, OR_BETTER, OWN_RANKS } from '../hands/namedHands';

/** How players call each kind of hand. */
const SAID: Record<HandKind, RegExp> = {
  'a straight flush': /\bstraight flush(?:es)?\b(?![- ]draw)/i,
  'four of a kind': /\bquads?\b|four of a kind/i,
  'a full house': /full house|\bboats?\b/i,
  'a flush': /\bflush(?:es)?\b(?![- ]draw)/i,
  'a straight': /\bstraights?\b(?![- ]draw)/i,
  'three of a kind': /\bsets?\b|\btrips\b|three of a kind/i,
  'two pair': /\b(?:two|2) ?pairs?\b/i,
  'an overpair': /\bover ?pairs?\b/i,
  'top pair': /\btop pairs?\b|\btp\b/i,
  'a lower pair': /\b(?:middle|second|2nd|bottom|third|low\w*|small\w*) pairs?\b/i,
  'a flush draw':
    /flush[- ]?draws?|\bfds?\b|\b(?:missed|busted) (?:heart|spade|club|diamond)s?\b|\b(?:heart|spade|club|diamond)s? draws?\b/i,
  'a straight draw': /straight[- ]draws?|gut ?shots?|open[- ]end\w*|\boesds?\b/i,
  'ace high': /\bace[- ]high\b/i,
  nothing: /\b(?:air|nothing|bluff\w*|garbage|rubbish|trash|junk)\b/i,
};

/** "How often has he a 5?", "How many 9s?", "Tx or only Qx?" are about any hand with one. */
const ONE_CARD = /\b(?:an?|the|any|no) ([2-9])\b(?![.%])|\b([2-9])s\b|\b([2-9TJQKA])x\b/gi;
/** "AKs", "J4 off", "99". "AT" is a word in small letters. */
const TYPED =
  /\b((?=.?[TJQKA])[2-9TJQKA]{2}[so]?|[2-9]{2}[so]|22|33|44|55|66|77|88|99)\b(?! ?(?:%|percent|bb|blinds))(?: (off|suited))?/g;

/** "With no flush draw, like 76 of spades": that kind isn't meant. */
const DENIED = /\b(?:no|without an?|not an?) (?:\w+[- ]?(?:draws?|pairs?)|pair|straight|flush|set|trips)\b/gi;

/** The hands that a text names beside its sizes and cards to come. */
export function handsNamed(said: string): NamedHands[] {
  const text = said.replace(DENIED, ' ');
  const suits = /^\W*(?:\w+ ){0,6}(off[- ]?suit\w*|suited)\b/i.exec(text)?.[1];
  // "If it was suited" leaves no ranks behind, so the suits apply to the player's own ranks. Where
  // ranks remain, the word describes those and the reading goes on.
  if (suits && !/[2-9TJQKAtjqka]{2}|ace|king|queen|jack/.test(text.replace(suits, '')))
    return [{ words: suits, ranks: OWN_RANKS + (suits.startsWith('o') ? 'o' : 's') }];
  const orBetter = /\bor better\b|\bplus\b|\+|\bat least\b/i.test(text) ? OR_BETTER : '';
  // Kinds come in the order of HAND_KINDS, not of the text, and one "or better" is added to each
  // of them.
  const kinds = HAND_KINDS.filter(kind => SAID[kind].test(text)).map(kind => kind + orBetter);
  const any = /\bdraws?\b/i.test(text) ? [A_DRAW] : /\b(?:a|one|any) pair\b(?! of)/i.test(text) ? [A_PAIR] : [];
  const ofKind = (some: readonly string[]) => some.map((words): NamedHands => ({ words, ranks: null }));
  // Just one of the three groups is filled per match: "a 5", "9s" or "Tx". The pattern ignores
  // case, so the rank is raised here.
  const withOne = [...text.matchAll(ONE_CARD)].map(([, one, many, any]) =>
    oneCard((one ?? many ?? any)!.toUpperCase(), null),
  );
  // "J4 off" becomes "J4o": only the first letter of the suit word is kept.
  const typed = [...text.matchAll(TYPED)].map(([, held, suits]) => {
    const ranks = `${held}${suits ? suits[0] : ''}`;
    return { words: ranks, ranks };
  });
  // "That bluff" names no hand where another one is named.
  const ways = [
    ofKind(kinds.filter(words => words !== 'nothing')),
    ofKind(any),
    [...typed, ...withOne],
    classesNamed(readSigns(text.replace(/\bas\b/g, ' '))),
  ];
  // Readings aren't mixed: "top pair or AK" yields top pair alone. When all are empty, kinds can
  // hold nothing but "nothing".
  return ways.find(named => named.length > 0) ?? ofKind(kinds);
}

/** "AQ suited", "ace queen", "queens", "a queen" */
function classesNamed(signs: readonly Sign[]): NamedHands[] {
  // `at` is the place of the sign where the hand began, which later signs use to see whether they
  // stand right behind it. `isSuited` stays null until the text tells.
  const named: { ranks: string; isSuited: boolean | null; at: number; suit?: string }[] = [];
  for (const [at, sign] of signs.entries()) {
    const isRank = (one: Sign | undefined) => /^[2-9]$/.test(one?.text ?? '');
    // A lone digit counts as a card only beside another one, as in "7 6". Alone it may be any
    // number.
    const isTwo = isRank(sign) && (isRank(signs[at - 1]) || isRank(signs[at + 1]));
    const isCards = isTwo || sign.kind === 'cards' || /^[2-9]{2}$/.test(sign.text) || /^\w{3,}$/.test(sign.text);
    const { cards, isSuited } = (isCards && cardsIn(sign)) || { cards: [], isSuited: null };
    const before = signs[at - 1]?.text ?? '';
    // "How many jacks has he?" is about any hand with one.
    const held =
      before === 'pocket'
        ? [cards[0], cards[0]]
        : /^(?:many|any|all|which|what)$/.test(before)
          ? cards.slice(0, 1)
          : cards;
    const ranks = held.map(card => card?.rank ?? '').join('');
    // "He had two nines."
    if (ranks.length === 2 && COUNTED.test(before) && named.at(-1)?.at === at - 1) named.pop();
    // Has to be read after the pop above: in "two nines" the "two" may have been taken for a rank
    // of its own, and the pair must not be compared with it.
    const last = named.at(-1);
    // "Ace ten" grows from "A" to "AT". A third rank starts a new hand, since the last one then
    // has two.
    if (ranks.length === 1 && last?.ranks.length === 1 && last.at === at - 1) last.ranks += ranks;
    else if (ranks.length === 1 || ranks.length === 2) named.push({ ranks, isSuited, at, suit: held[0]?.suit ?? '' });
    const suits = /^(off)?(?:-?suit(?:ed)?)?$/.exec(sign.text);
    // Suit words change the hand named last, however far back it stands: "suited" sets true, "off"
    // or "offsuit" false.
    if (suits && named.length > 0) named.at(-1)!.isSuited = !suits[1];
  }
  // "Aces, that was in 84"
  const isFigure = ({ ranks }: { ranks: string }) => /^\d+$/.test(ranks);
  // Figures count only when no hand with a letter was named: "75 and 53" gives both.
  const meant = named.some(one => !isFigure(one)) ? named.filter(one => !isFigure(one)) : named;
  const hands = meant.map(({ ranks, isSuited, at, suit }) => {
    if (ranks.length === 1) return oneCard(ranks, suit || suitBehind(signs.slice(at + 1, at + 3)));
    // A pair can't be suited, so it never gets a suffix.
    const suffix = isSuited === null || ranks[0] === ranks[1] ? '' : isSuited ? 's' : 'o';
    // Puts the higher rank first, so "ten ace" and "ace ten" both give "AT" and the second is
    // dropped below as a duplicate.
    const [high, low] = [...ranks].sort((a, b) => ORDER.indexOf(a) - ORDER.indexOf(b));
    const words = `${high}${low}${suffix}`;
    return { words, ranks: words };
  });
  return hands.filter(({ words }, place) => hands.findIndex(other => other.words === words) === place);
}
const COUNTED = /^(?:two|three|2|3)$/;
const ORDER = 'AKQJT98765432';

/** "A king", or "the king of hearts" */
function oneCard(rank: string, suit: string | null): NamedHands {
  return suit ? { words: `the ${rank}${suit}`, ranks: `${rank}${suit}` } : { words: rankWords(rank), ranks: rank };
}

/**
 * Needs both signs, "of" and a suit behind it; otherwise null, and the card stands for its rank in
 * any suit.
 */
const suitBehind = ([of, suited]: readonly Sign[]) => (of?.text === 'of' && suited ? suitOf(suited) : null);

const rankWords = (rank: string) => {
  // RANK_WORDS leads from word to rank, so it is searched backwards. The rank must be one of its
  // values.
  const name = Object.keys(RANK_WORDS).find(word => RANK_WORDS[word] === rank)!;
  return `${/^[ae]/.test(name) ? 'an' : 'a'} ${name}`;
};
