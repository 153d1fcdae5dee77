import { type Card, RANKS } from './cards';

/** What a player asks for when he types "AKs", "pocket sevens", "cowboys" or "Ah on board". */
export type HandSearchQuery = {
  /** Cards that lie on the board. */
  boardCards: Card[];
  pocketPair: boolean;
  /** Null when it doesn't matter. */
  suited: boolean | null;
  /** The ranks of the two hole cards, in either order. */
  combo?: { rank1: string; rank2: string };
  /** Each of these letters is the rank of a hole card. */
  textSearch?: string;
  /** Nothing was recognised but the letters of ranks. */
  loose?: boolean;
};

/** The cards of a record or of a list, some of which may be missing. */
type BoardInput = readonly (Card | undefined)[] | Record<string, Card | undefined>;

const RANK_WORDS = new Map(
  Object.entries({
    A: 'ace aces',
    K: 'king kings',
    Q: 'queen queens',
    J: 'jack jacks',
    T: 'ten tens',
    9: 'nine nines',
    8: 'eight eights',
    7: 'seven sevens',
    6: 'six sixes',
    5: 'five fives',
    4: 'four fours',
    3: 'three threes',
    2: 'two twos deuce deuces',
  }).flatMap(([rank, words]) => words.split(' ').map(word => [word, rank] as const)),
);

const PAIR_NICKNAMES = [
  ['rockets', 'A'],
  ['bullets', 'A'],
  ['american airlines', 'A'],
  ['cowboys', 'K'],
  ['ladies', 'Q'],
  ['hooks', 'J'],
  ['fishhooks', 'J'],
  ['dimes', 'T'],
  ['snowmen', '8'],
  ['ducks', '2'],
] as const;

/** These words say how the cards go together. Their letters name no ranks. */
const WORDS_WITHOUT_RANK = /^(suited|offsuit|connectors?)$/;

/** Any text gives a query. The first rule that recognises it decides. */
export function parseHandSearch(typed: string): HandSearchQuery {
  const text = typed.trim().toLowerCase();
  const query: HandSearchQuery = { boardCards: [], pocketPair: false, suited: suitedIn(text) };
  if (!text) return query;

  const nicknamed = PAIR_NICKNAMES.find(([nickname]) => text.includes(nickname));
  if (nicknamed) return { ...query, ...ranksOf(nicknamed[1], nicknamed[1]) };

  const pocket = /\bpocket\s+(\w+)/.exec(text)?.[1];
  if (pocket && /^pairs?$/.test(pocket)) return { ...query, pocketPair: true };
  const pocketRank = pocket && (RANK_WORDS.get(pocket) ?? rankLetter(pocket));
  if (pocketRank) return { ...query, ...ranksOf(pocketRank, pocketRank) };

  if (/suited\s*connectors?/.test(text)) return { ...query, suited: true };

  const compact = text.replace(/\s+/g, '');
  const [, first, second, kind] = /^([akqjt2-9])([akqjt2-9])([so]?)$/.exec(compact) ?? [];
  if (first && second) return { ...query, ...ranksOf(first, second), suited: kind ? kind === 's' : query.suited };
  const rank = RANK_WORDS.get(compact);
  if (rank) return { ...query, textSearch: rank };

  const [, boardRank, boardSuit] = /([akqjt2-9])([shdc])\s*(?:on\s*)?board/.exec(text) ?? [];
  if (boardRank && boardSuit) return { ...query, boardCards: [boardRank.toUpperCase() + boardSuit] };

  const ranks = text.split(/\s+/).map(ranksInWord).join('');
  if (ranks.length === 2) return { ...query, ...ranksOf(ranks[0]!, ranks[1]!), loose: true };
  return ranks ? { ...query, textSearch: ranks, loose: true } : { ...query, loose: true };
}

/** A query that asks for nothing matches no hand. */
export function matchesHandSearch(
  query: HandSearchQuery,
  holeCards: { card1?: Card; card2?: Card } | null | undefined,
  board: BoardInput | null | undefined,
): boolean {
  const { combo, pocketPair, suited, textSearch, boardCards } = query;
  if (combo || pocketPair || suited !== null || textSearch) {
    const { card1, card2 } = holeCards ?? {};
    if (!card1 || !card2) return false;
    const ranks = card1[0]! + card2[0]!;
    if (combo && !matchesCombo(card1 + card2, combo.rank1, combo.rank2)) return false;
    if (pocketPair && ranks[0] !== ranks[1]) return false;
    if (suited !== null && suited !== (card1[1] === card2[1])) return false;
    if (textSearch && !combo && ![...textSearch].every(rank => ranks.includes(rank))) return false;
  } else if (boardCards.length === 0) {
    return false;
  }
  const dealt = Object.values(board ?? []);
  return boardCards.every(card => dealt.includes(card));
}

/** `cards` are the two hole cards in one text, "AhKs". */
export function matchesCombo(
  cards: string | null | undefined,
  rank1: string,
  rank2: string,
  suited: boolean | null = null,
): boolean {
  if (!cards || cards.length < 4) return false;
  const ranks = cards[0]! + cards[2]!;
  if (ranks !== rank1 + rank2 && ranks !== rank2 + rank1) return false;
  return suited === null || suited === (cards[1] === cards[3]);
}

/** "offsuit" says more than "suited", and so does an "o" at the end. */
function suitedIn(text: string): boolean | null {
  if (/\boffsuit\b|(^|\s)o$/.test(text)) return false;
  return /\bsuited\b|(^|\s)s$/.test(text) ? true : null;
}

function ranksOf(first: string, second: string) {
  const combo = { rank1: first.toUpperCase(), rank2: second.toUpperCase() };
  return { combo, pocketPair: combo.rank1 === combo.rank2 };
}

const rankLetter = (word: string) =>
  word.length === 1 && RANKS.includes(word.toUpperCase()) ? word.toUpperCase() : undefined;

function ranksInWord(word: string): string {
  if (WORDS_WITHOUT_RANK.test(word)) return '';
  return RANK_WORDS.get(word) ?? word.replace(/[^akqjt2-9]/g, '').toUpperCase();
}
