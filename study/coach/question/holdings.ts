import { type Card, countBySuit, rankName, rankOf } from '../../../poker/cards';
import { GRID_RANKS, handClassOfCombo } from '../../../poker/startingHands';
import { RANK_WORDS } from '../../../reading/cardWords';
import { orderedCombo } from '../../../solver/hands';
import { eitherOf, withoutArticle } from '../../../words/forms';
import { cardsOf, type HandArchetype, handArchetypeOf, isDrawArchetype, isValueArchetype } from '../../archetype';
import { oneOfRank } from '../cards/flopChances';
import { cardHeld } from './bareRank';
import { betterApart, betterThanMine, isBetter, isBetterStart, isSaidBetter } from './betterHands';

/** Hands that somebody speaks of: "JJ", "AKs", "AK", "KdAh", or a kind of hand such as "a flush draw". */
export type Holding = string;

type Kind = {
  name: Holding;
  said: RegExp;
  has: (archetype: HandArchetype, combo: string, board: readonly Card[]) => boolean;
};

/** "a king", "which kings", "every 9", "Kx". "3x" is a size. */
function rankSaid(rank: string, place: number): RegExp {
  const short = RANK_WORDS[rank] === 'T' ? '(?:t|10)' : RANK_WORDS[rank]!.toLowerCase();
  const many = place < 4 ? 's?' : 'e?s';
  const any = rank === 'two' ? '' : '|any'; // "any two" is every hand
  const ways = [
    `ha(?:s|ve|d) ${rank}\\b(?![- ]high)`,
    `an? (?:suited |offsuit |naked |bare |lone |single )?${rank}\\b(?![- ](?:high|bet|pair|of|bb))`,
    `(?:which|what|other|many${any}|worst|weakest|lowest|best|how (?:low|bad|weak)) (?:of (?:my|his|your|the|these|those) )?(?:off)?(?:suit(?:ed)? )?${rank}${many}\\b(?![- ]high)`,
    `(?:worst|weakest|lowest) (?:${short}|${rank})\\b(?! (?:cards|hands|turns|rivers|flops|combos|of)\\b)`,
    `(?<=(?:better|bigger|higher|stronger) )${rank}${many}\\b(?![- ]high)`,
    // "How many 9s does he have?"
    `(?:which|what|many|more) ${short}['’]?s\\b`,
    `(?:an?|every${any}) ${short}\\b(?!\\.\\d|[- ](?:high|bet|bb|out|way|max|to|card|or))`,
    ...(place < 9 ? [`${short}x\\b`] : [`(?:which|what|many|more|any|his) ${short}x\\b`]),
  ];
  return new RegExp(`\\b(?:${ways.join('|')})`);
}

/** "Has he a king?", "Does he raise Kx?", "Do I call with ace high?" */
const RANK_KINDS = 'ace king queen jack ten nine eight seven six five four three two'
  .split(' ')
  .flatMap((rank, place): Kind[] => [
    {
      name: `${rank} high`,
      said: new RegExp(`\\b${rank}[- ]high\\b(?! (?:flop|turn|river|board)s?\\b)`),
      has: ({ madeTier }, combo) =>
        madeTier === 'HighCard' &&
        combo.includes(RANK_WORDS[rank]!) &&
        !GRID_RANKS.slice(0, place).some(higher => combo.includes(higher)),
    },
    {
      name: `${/^[ae]/.test(rank) ? 'an' : 'a'} ${rank}`,
      said: rankSaid(rank, place),
      has: (_, combo) => combo.includes(RANK_WORDS[rank]!),
    },
  ]);
/** "An ace", "a king", from the highest on. */
const ONE_OF_RANK = RANK_KINDS.map(({ name }) => name).filter(name => !name.endsWith(' high'));

/** "A king" or "a pair", before the flop. */
export type StartingKind = {
  name: Holding;
  has: (handClass: string) => boolean;
  /** AK has a king, but nobody calls it one. */
  isCalledSo: (handClass: string) => boolean;
};

/** "And kings?" behind a question about aces asks for all hands with one. Null where no rank was asked about. */
export function ranksLike(before: readonly Holding[], named: readonly Holding[]): Holding[] | null {
  const isOfRank = ONE_OF_RANK.includes(before[0] ?? '');
  const pairs = named.map(asPocketPair).filter(holding => holding.length === 2 && holding[0] === holding[1]);
  return isOfRank && pairs.length > 0 ? pairs.map(([rank]) => oneOfRank(rank!)) : null;
}

/** Null for any other hand. */
export function startingKindOf(holding: Holding): StartingKind | null {
  const { kind: any, own } = betterApart(holding);
  if (own) {
    const kind = startingKindOf(any);
    const beats = (handClass: string) => kind!.has(handClass) && isBetterStart(handClass, handClassOfCombo(own));
    return kind && { name: holding, has: beats, isCalledSo: beats };
  }
  const card = cardHeld(holding);
  if (card) return startingKindOf(oneOfRank(card.charAt(0)));
  const isPair = (handClass: string) => handClass.length === 2;
  if (holding === PAIR || holding === POCKET_PAIR) return { name: holding, has: isPair, isCalledSo: isPair };
  if (holding === SUITED || holding === OFFSUIT) {
    const has = (handClass: string) => handClass.endsWith(holding === SUITED ? 's' : 'o');
    return { name: holding, has, isCalledSo: has };
  }
  const name = RANK_KINDS.some(kind => kind.name === holding) && holding.replace(/^an? | high$/g, '');
  return name ? kindOfRank(RANK_WORDS[name]!, holding) : null;
}
export const anyOf = (kinds: readonly StartingKind[]): StartingKind => ({
  name: eitherOf(kinds.map(({ name }) => name)),
  has: handClass => kinds.some(kind => kind.has(handClass)),
  isCalledSo: handClass => kinds.some(kind => kind.isCalledSo(handClass)),
});
export const kindOfRank = (rank: string, name: string): StartingKind => ({
  name,
  has: handClass => handClass.includes(rank),
  isCalledSo: handClass => handClass.startsWith(rank),
});
const PAIR = 'a pair';
const POCKET_PAIR = 'a pocket pair';
const NOTHING = 'nothing';

/** "Why does he call with that?" */
export const SHOWN = 'the hand that he showed';
/** "Is that a bluff?" */
export const OWN_HAND = 'the hand that I have';

/** "And with the ace of hearts?" The card takes the place of one of his own: of the one that is named, or of the one that fits. */
export const ofCard = (card: Card, insteadOf: string | undefined): Holding =>
  insteadOf ? `the ${card} for ${insteadOf}` : `the ${card}`;
export function ofCardMeant(holding: Holding): { card: Card; insteadOf: string | undefined } | null {
  const [, card, insteadOf] = /^the ([2-9TJQKA][cdhs]?)(?: for (.))?$/.exec(holding) ?? [];
  return card ? { card, insteadOf } : null;
}

/** "And if mine were diamonds?" */
export const ownIn = (suit: string): Holding => `mine in ${suit}`;
export const suitMeant = (holding: Holding): string | null => /^mine in (.)$/.exec(holding)?.[1] ?? null;

/** "And if it was suited?" is about the ranks that the player holds. */
export const SUITED = 'a suited hand';
export const OFFSUIT = 'an offsuit hand';

const PAIR_WORDS: Record<string, string> = {
  aces: 'A',
  kings: 'K',
  queens: 'Q',
  jacks: 'J',
  tens: 'T',
  nines: '9',
  eights: '8',
  sevens: '7',
  sixes: '6',
  fives: '5',
  fours: '4',
  threes: '3',
  deuces: '2',
};

const PAIR_NAMES = Object.fromEntries(Object.entries(PAIR_WORDS).map(([word, rank]) => [rank, word]));

/** "He has a pair of nines" is one with the board, too. */
const PAIRS_OF_RANK = Object.entries(PAIR_WORDS).map(
  ([word, rank]): Kind => ({
    name: `a pair of ${word}`,
    // "A pair of nine"
    said: new RegExp(
      `\\bpair of (?:${word.replace(/e?s$/, '')}e?s?|${rank === 'T' ? '10' : rank.toLowerCase()}['’]?s)\\b`,
    ),
    has: ({ madeTier }, combo, board) =>
      madeTier === 'Pair' && combo.includes(rank) && (combo + board.join('')).split(rank).length === 3,
  }),
);
/** "How many of his hands have a queen or better?" Such a pair, or whatever beats it. */
const FROM_RANK = Object.entries(RANK_WORDS).map(
  ([word, rank]): Kind => ({
    name: `${/^[ae]/.test(word) ? 'an' : 'a'} ${word} or better`,
    said: new RegExp(`\\ban? ${word} (?:or|and) (?:better|higher|up|more)\\b`),
    has: ({ madeTier }, combo, board) => {
      const ranks = [...cardsOf(combo), ...board].map(rankOf);
      const isPaired = (held: number) => held >= rankOf(`${rank}s`) && ranks.filter(one => one === held).length > 1;
      return madeTier === 'Pair' ? ranks.some(isPaired) : madeTier !== 'HighCard';
    },
  }),
);
/** Where no such card lies there it is the pocket pair. */
export const asPocketPair = (holding: Holding): Holding =>
  PAIR_WORDS[/^(?:a|one) pair of (\w+)$/.exec(holding)?.[1] ?? '']?.repeat(2) ?? holding;

/** "Why are queens better to bluff than jacks?" These are hands without a pair. Null for any others. */
export const asHighCard = (holding: Holding): Holding | null => {
  const rank = PAIR_WORDS[/^a pair of (\w+)$/.exec(holding)?.[1] ?? ''];
  return rank ? `${rankName(rankOf(`${rank}s`))} high` : null;
};

/** "King high flush draw, the same?" */
const DRAWS_OF_RANK = Object.entries(RANK_WORDS).map(
  ([word, rank]): Kind => ({
    name: `${/^[ae]/.test(word) ? 'an' : 'a'} ${word} high flush draw`,
    said: new RegExp(`\\b${word}[- ]high (?:flush|heart|spade|club|diamond)s?[- ]?draws?\\b`),
    has: ({ drawFlags }, combo) =>
      drawFlags.includes('FLUSH_DRAW') &&
      combo[1] === combo[3] &&
      rankOf(`${rank}s`) === Math.max(...cardsOf(combo).map(rankOf)),
  }),
);

// The first that fits a text counts, so what says more stands first.
const KINDS: Kind[] = [
  ...DRAWS_OF_RANK,
  ...PAIRS_OF_RANK,
  ...FROM_RANK,
  {
    name: 'the nut flush draw',
    said: /nut flush[- ]?draws?|\bnfds?\b/,
    has: ({ displayName }) => /\bnut flush draw/i.test(displayName),
  },
  {
    name: 'a flush draw',
    // "How many missed hearts are in his all-in?"
    said: /(?:flush|heart|spade|club|diamond)[- ]?draws?|\bfds?\b|\b(?:missed|busted) (?:(?:heart|spade|club|diamond)s?|flush(?:es)?)\b(?![- ]draw)/,
    has: ({ drawFlags }) => drawFlags.includes('FLUSH_DRAW'),
  },
  {
    name: 'a flush draw or a flush',
    said: /(?<=\b(?:better|bigger|higher) )(?:heart|spade|club|diamond)s?\b|\b(?:heart|spade|club|diamond)s(?= (?:that )?(?:are )?(?:better|bigger|higher) than m(?:e|ine|y)\b)/,
    has: ({ drawFlags, madeTier }) => drawFlags.includes('FLUSH_DRAW') || madeTier === 'Flush',
  },
  { name: 'a gutshot', said: /gut ?shots?|\bgutters?\b/, has: ({ drawFlags }) => drawFlags.includes('GUTSHOT') },
  {
    name: 'an open-ended straight draw',
    said: /open[- ]end(?:ed|ers?)|oesds?/,
    has: ({ drawFlags }) => drawFlags.includes('OESD'),
  },
  {
    name: 'a straight draw',
    said: /straight[- ]draws?/,
    has: ({ drawFlags }) => drawFlags.some(flag => ['OESD', 'GUTSHOT', 'DOUBLE_GUT'].includes(flag)),
  },
  { name: 'a draw', said: /\bdraws?\b(?! (?:the|a|your|my) line)|\b(?:missed|busted) stuff\b/, has: isDrawArchetype },
  {
    name: 'two pair or better',
    said: /\b(?:two|2) ?pairs? ?(?:(?:or|and) (?:better|up|above|more)\b|plus\b|\+)/,
    has: ({ madeTier }) => madeTier !== 'HighCard' && madeTier !== 'Pair',
  },
  {
    name: 'top pair or better',
    said: /top pairs? ?(?:(?:or|and) (?:better|up|above|more)\b|plus\b|\+)/,
    has: isValueArchetype,
  },
  { name: 'four of a kind', said: /\bquads?\b|four of a kind/, has: ({ madeTier }) => madeTier === 'Quads' },
  { name: 'a full house', said: /full house|boats?\b/, has: ({ madeTier }) => madeTier === 'FullHouse' },
  { name: 'a flush', said: /\bflush(?:es|ed)?\b/, has: ({ madeTier }) => madeTier === 'Flush' },
  { name: 'a straight', said: /\bstraights?\b/, has: ({ madeTier }) => madeTier === 'Straight' },
  {
    name: 'three of a kind',
    said: /\bsets?\b|\btrips\b|three of a kind|\b(?:three|trip) (?:aces|kings|queens|jacks|tens|nines|eights|sevens|sixes|fives|fours|threes|deuces)\b/,
    has: ({ madeTier }) => madeTier === 'Trips',
  },
  {
    name: 'two pair',
    said: /\b(?:two|2) ?pairs?\b|\b(?:top|bottom) two\b/,
    has: ({ madeTier }) => madeTier === 'TwoPair',
  },
  { name: 'an overpair', said: /over ?pairs?/, has: ({ pairSubtype }) => pairSubtype === 'OverPair' },
  { name: 'top pair', said: /top pairs?|\btp(?:[tgwn]k)?\b/, has: ({ pairSubtype }) => pairSubtype === 'TopPair' },
  {
    name: 'a middle pair',
    said: /(?:middle|second|2nd) pairs?/,
    // A pocket pair goes by its own name.
    has: ({ pairSubtype }, combo) => pairSubtype === 'MiddlePair' && combo[0] !== combo[2],
  },
  {
    name: 'bottom pair',
    said: /(?:bottom|third|3rd|fourth|4th) pairs?/,
    has: ({ pairSubtype }, combo) => pairSubtype === 'BottomPair' && combo[0] !== combo[2],
  },
  {
    name: POCKET_PAIR,
    said: /\bpocket pairs?\b(?! of)/,
    has: (_, combo) => combo[0] === combo[2],
  },
  { name: PAIR, said: /\bpairs?\b(?! of)/, has: ({ madeTier }) => madeTier === 'Pair' },
  {
    name: 'two overcards',
    said: /\bover ?cards\b/,
    has: ({ madeTier }, combo, board) =>
      madeTier === 'HighCard' && cardsOf(combo).every(card => board.every(lying => rankOf(card) > rankOf(lying))),
  },
  ...RANK_KINDS,
  {
    name: SUITED,
    said: /(?<!\bnot |\bnon[- ]|n['’]?t )\bsuited\b(?! (?:connect|ace|king|queen|broadway|gapper))|(?<!\bnot? (?:of )?(?:the )?)\bsame suit/,
    has: (_, combo) => combo[1] === combo[3],
  },
  {
    name: OFFSUIT,
    said: /\b(?:off-?suit(?:ed)?|off suit|unsuited|(?:no[tn]|\w+n['’]?t)[- ]suited|(?:without|no|different|not?(?: of)?(?: the)? same) (?:the |any )?suits?)\b(?! (?:connect|ace|king|queen|jack|broadway|gapper))|^(?:(?:and|but|or|if|its|it's) )*off\W*$/,
    has: (_, combo) => combo[1] !== combo[3],
  },
  {
    name: NOTHING,
    said: /\b(?:air|bluffs|no pair|nothing)\b/,
    has: archetype => archetype.madeTier === 'HighCard' && !isDrawArchetype(archetype),
  },
];

/** "If I only had a pair of nines" is one nine, where another one lies there. */
export const asOnePair = (holding: Holding): Holding => holding.replace(/^a (?=pair of )/, ONE);
const ONE = 'one ';
function kindNamed(holding: Holding): Pick<Kind, 'has'> | undefined {
  const card = cardHeld(holding);
  if (card) return { has: (_, combo) => combo.includes(card) };
  return KINDS.find(({ name }) => name === holding.replace(new RegExp(`^${ONE}(?=pair of )`), 'a '));
}

/** "A flush draw", and no hand such as "AK". */
export const isKind = (holding: Holding) =>
  holding.startsWith(MISSED) || kindNamed(betterApart(holding).kind) !== undefined;

const RANK = '[2-9TJQKA]';
const RANK_SAID = `(?:${Object.keys(RANK_WORDS).join('|')}|10|[2-9tjqka])`;
const SUIT_SAID = '(?:heart|spade|club|diamond)s?';
const rankIn = (said: string) => (said === '10' ? 'T' : (RANK_WORDS[said.toLowerCase()] ?? said.toUpperCase()));
/** "The ace of spades and the king of hearts", "ace of spades king of hearts" */
const TWO_SPOKEN = new RegExp(
  `\\b(${RANK_SAID}) of (${SUIT_SAID})(?:,| and| &| with)?(?: the| my)? (${RANK_SAID}) of (${SUIT_SAID})\\b`,
  'gi',
);
/** "7 6 of hearts", "nine eight suited" */
const TWO_RANKS = new RegExp(
  `\\b(${RANK_SAID})[- ](${RANK_SAID})(?=[- ](?:suited|unsuited|off(?:-?suit(?:ed)?)?|of ${SUIT_SAID})\\b)`,
  'gi',
);

const LOW_RANKS = /\b(nine|eight|seven|six|five|four)-(eight|seven|six|five|four|three|two)\b/gi;

/** "A10", "10-9 suited" */
const inShortRanks = (text: string) =>
  text
    .replace(TWO_SPOKEN, (_, ...[one, suit, other, otherSuit]: string[]) =>
      [rankIn(one!), suit![0]!.toLowerCase(), rankIn(other!), otherSuit![0]!.toLowerCase()].join(''),
    )
    .replace(TWO_RANKS, (_, one: string, other: string) => highestFirst(rankIn(one) + rankIn(other)))
    // "Say nine-eight"
    .replace(LOW_RANKS, (said, one: string, other: string) => {
      const ranks = rankIn(one) + rankIn(other);
      return highestFirst(ranks) === ranks ? ranks : said;
    })
    // "If I had 9 8 instead"
    .replace(/(?<=\b(?:had|have|hold|held) )([2-9TJQKA]) ([2-9TJQKA])\b(?! [2-9TJQKA]\b)/g, '$1$2')
    // "K Q", but not "on K 9 4"
    .replace(/(?<!\b[2-9TJQKA] )\b([TJQK]|A(?= [TJQK])) ([2-9TJQKA])\b(?! [2-9TJQKA]\b|[- ]high)/g, '$1$2')
    // "Flush and straight draws"
    .replace(/\b(flush|straight)(?= (?:and|or|&) (?:flush|straight)[- ]draws?\b)/gi, '$1 draw')
    // "A queen pair", but not "two pair"
    .replace(/\b(ace|king|queen|jack|ten|nine|eight|seven|six|five|four|three)s? pair\b/gi, (_, rank: string) =>
      RANK_WORDS[rank.toLowerCase()]!.repeat(2),
    )
    // "A king with a six"
    .replace(
      new RegExp(
        `\\b(${Object.keys(RANK_WORDS).join('|')}) (?:with|and) an? (${Object.keys(RANK_WORDS).join('|')})\\b`,
        'gi',
      ),
      (_, one: string, other: string) =>
        highestFirst(RANK_WORDS[one.toLowerCase()]! + RANK_WORDS[other.toLowerCase()]!),
    )
    // "T8cc"
    .replace(/\b([2-9TJQKA])([2-9TJQKA])([cdhs])\3\b/gi, '$1$3$2$3')
    .replace(/\b([akqj])10(?=[so]?\b)/gi, (_, high: string) => `${high.toUpperCase()}T`)
    .replace(/\b10[- ]?(?=[2-9](?:s|o| suited| off)\b)/gi, 'T')
    // "Pocket 5s"
    .replace(/\bpocket (10|[2-9tjqka])['’]?s?\b/gi, (_, rank) => (rank === '10' ? 'T' : rank.toUpperCase()).repeat(2))
    // "He calls with 5s" is "fives".
    .replace(
      /(?<!\b(?:the|pair of|which|what|many|more) )\b(10|[2-9])['’]?s\b/gi,
      (_, rank) => PAIR_NAMES[rank === '10' ? 'T' : rank]!,
    )
    // "How many kings and aces?" asks for any of them.
    .replace(/\b(which|what|many|any|all)( \w+s)( and| or)(?= (?:aces|kings|queens|jacks)\b)/gi, '$1$2$3 $1');
const COMBO = new RegExp(`\\b(${RANK}[cdhs]) ?(${RANK}[cdhs])\\b`, 'gi');
const ONE_SUIT = new RegExp(`\\b(${RANK}[cdhs])(${RANK})x\\b`, 'gi');
/** Small letters spell words too, "at" or "a2", and digits sizes: "33%", "bet 66", "$55". But "72" can be a hand. */
const CLASS = new RegExp(
  `(?<![$€£.\\d])\\b(?<!(?:bet|raise|to|for|size) (?=\\d\\d(?![so]\\b)))(?:(${RANK}{2})|((?:[akqjt]{2}|[akqjt][2-9])(?=[so]?\\b)))([so]?)\\b(?![.%]\\d|%| ?(?:bb|percent|pot)\\b)`,
  'g',
);
const WORDS_LIKE_CLASSES = new Set(['at', 'ta']);

/** "AQ suited", "ace-king off" */
const SPOKEN_CLASS = new RegExp(
  `\\b(?:(${RANK}{2})|(ace|king|queen|jack|ten)[- ]?(${Object.keys(RANK_WORDS).join('|')}))(?:[- ](?:(suited|of (?:hearts?|spades?|clubs?|diamonds?)|hearts|spades|clubs|diamonds)|off(?:-?suit(?:ed)?)?))?\\b`,
  'gi',
);
/** "Would an overbet have moved K8 off?" says nothing of its suits. */
const MOVED_OFF =
  /\b((?:mov|push|forc|knock|blow|tak|driv|chas|get|got|scar)\w* (?:\w+ )?[\w-]+) off(?=\W*$|,| (?:his|her|the|it|that)\b)/gi;
const inShort = (text: string) =>
  text.replace(MOVED_OFF, '$1').replace(SPOKEN_CLASS, (said, short, high, low, suited) => {
    const ranks = short ?? RANK_WORDS[high.toLowerCase()]! + RANK_WORDS[low.toLowerCase()]!;
    // "Ace four of spades" are two cards.
    const suit = /^(?:of )?([hscd])(?!uited)/i.exec(suited ?? '')?.[1]?.toLowerCase();
    if (suit && ranks[0] !== ranks[1]) return `${ranks[0]!.toUpperCase()}${suit}${ranks[1]!.toUpperCase()}${suit}`;
    const isKindNamed = /[- ](?:suited|off[\w-]*|of \w+|hearts|spades|clubs|diamonds)$/i.test(said);
    return short && !isKindNamed ? said : `${ranks.toUpperCase()}${suited ? 's' : isKindNamed ? 'o' : ''}`;
  });

/** "My draw" is the hand that the player has, and "my draws" are all of his range. */
const isOwnHand = (text: string, { index, 0: said }: RegExpExecArray) =>
  !said.endsWith('s') &&
  /\bmy (?!(?:worst|weakest|lowest|best) )(?:[\w-]+ )?$/.test(text.slice(0, index + (said.startsWith('my ') ? 3 : 0)));

/** The hands that a text names, in its order. */
export function readHoldings(spoken: string): Holding[] {
  const text = inShort(inShortRanks(spoken));
  const combos = [...text.matchAll(COMBO)].flatMap(([, first, second]) => {
    const [one, other] = [cardIn(first!), cardIn(second!)];
    return one === other ? [] : [orderedCombo(one + other)];
  });
  const classes = [...text.replace(COMBO, ' ').matchAll(CLASS)].flatMap(([word, capital, small, kind]) => {
    const ranks = (capital ?? small)!.toUpperCase();
    const isPair = ranks[0] === ranks[1];
    // "31.7 against 35": nobody names the lower card first.
    if (WORDS_LIKE_CLASSES.has(word) || (/^\d+$/.test(word) && word[0]! < word[1]!)) return [];
    return [isPair ? ranks : highestFirst(ranks) + kind];
  });
  // "AsQx"
  const withCard = [...text.matchAll(ONE_SUIT)].map(
    ([, card, rank]) => `${highestFirst(card![0]!.toUpperCase() + rank!.toUpperCase())} with the ${cardIn(card!)}`,
  );
  const words = text.toLowerCase();
  // "Which aces do I play?" asks for all hands with one.
  const pairs = Object.entries(PAIR_WORDS).flatMap(([word, rank]) =>
    new RegExp(
      `(?<!\\b(?:pair of|which|what|many|any|suited|offsuit|weak|strong|all|better|worse|bigger|smaller|best|worst|weakest|lowest|other|my|three|trips?|four|quad) )\\b${word}\\b`,
    ).test(words)
      ? [new RegExp(`\\b(?:pocket|pair of) ${word}\\b`).test(words) ? rank + rank : `a pair of ${word}`]
      : [],
  );
  const spokenKinds = kindsIn(words);
  const [kind] = spokenKinds;
  if (kind && (kind.name === SUITED || kind.name === OFFSUIT) && classes.length > 0) {
    const all = [...new Set(classes)];
    // "Is AK too small an open, with all the suited junk behind me?"
    if (OTHERS_IN_SUITS.test(words)) return all;
    // "AJ, but suited", "A8 offsuit, too, or only the suited one?"
    const isTold = all.every(([high, low, suits]) => suits || high === low);
    // "Does it matter that A8 is suited, would I raise the offsuit one, too?"
    const suits = spokenKinds.filter(({ name }) => name === SUITED || name === OFFSUIT);
    return [...new Set([...(isTold ? all : []), ...suits.flatMap(({ name }) => inSuits(name, all))])];
  }
  const kinds = spokenKinds.flatMap(({ name, said }) => {
    const found = said.exec(words)!;
    return isOwnHand(words, found) ? [] : name !== NOTHING && isSaidBetter(words, found) ? betterThanMine(name) : name;
  });
  return [...new Set([...combos, ...withCard, ...classes, ...pairs, ...kinds])];
}

const OTHERS_IN_SUITS = /\bsuited (?:\w+ )?(?:junk|trash|garbage|crap|rubbish|stuff)\b/;

/** "A set or two pair" names two of them, and "a flush draw" no flush. */
function kindsIn(words: string): Kind[] {
  const found: Kind[] = [];
  let left = words;
  for (const kind of KINDS) {
    // What is taken away may bring words together.
    if (!kind.said.test(left) || !kind.said.test(words)) continue;
    found.push(kind);
    left = left.replace(new RegExp(kind.said.source, 'g'), ' ');
  }
  return found;
}

/** The same ranks as the one or the other: "A9o" is "A9s" then. */
export const inSuits = (kind: Holding, holdings: readonly Holding[]): Holding[] =>
  holdings.map(holding =>
    holding.length > 3 || holding[0] === holding[1] ? holding : holding.slice(0, 2) + (kind === SUITED ? 's' : 'o'),
  );

/**
 * On the river nobody draws any more: "a flush draw" is one that missed. "How often has he sevens?" Where two lie there, a single one
 * is meant.
 */
export function holdingOn(holding: Holding, board: readonly Card[]): Holding {
  if (board.length === 5 && /(?:draw|gutshot)(?: better than .*)?$/.test(holding))
    return holding.replace(/^an? /, MISSED);
  const [rank] = holding.startsWith('a pair of ') ? asPocketPair(holding) : '';
  return rank && board.filter(card => card.startsWith(rank)).length > 1 ? oneOfRank(rank) : holding;
}
const MISSED = 'a missed ';

/** "How many flushes and straight draws?" "Has he a bigger flush?" Where no flush can lie, its draws are meant. */
export const holdingsOn = (holdings: readonly Holding[], board: readonly Card[]): Holding[] => {
  const isToCome = Math.max(...Object.values(countBySuit(board))) < 3;
  const isOfDraws = holdings.some(holding => holding.endsWith('draw'));
  const isDrawMeant = (holding: Holding) =>
    isToCome && (holding === 'a flush' ? isOfDraws : board.length < 5 && holding.startsWith('a flush better'));
  return holdings.map(holding =>
    holdingOn(isDrawMeant(holding) ? holding.replace('a flush', 'a flush draw') : holding, board),
  );
};

/** Whether a combo is one of the hands that are spoken of. */
export function isHolding(holding: Holding, combo: string, board: readonly Card[]): boolean {
  const { kind: any, own } = betterApart(holding);
  if (own) return isHolding(any, combo, board) && isBetter(any, combo, own, board);
  // "AK with the Kh", "QQ with a heart"
  const [, held, card] = /^(\w+) with (?:the|a) (\w+)$/.exec(holding) ?? [];
  if (held && card) return isHolding(held, combo, board) && combo.includes(card.length === 2 ? card : card[0]!);
  const [ranks, lacking] = holding.split(' without ') as [string, string?];
  if (lacking) {
    const hasIt = isKind(lacking) ? isHolding(lacking, combo, board) : combo.includes(lacking[0]!);
    return isHolding(ranks, combo, board) && !hasIt;
  }
  if (holding.startsWith(MISSED)) {
    const draw = KINDS.find(({ name }) => withoutArticle(name) === holding.slice(MISSED.length))!;
    return handArchetypeOf(combo, board).madeTier === 'HighCard' && isHolding(draw.name, combo, board.slice(0, 4));
  }
  const kind = kindNamed(holding);
  // Before the flop nobody has made anything.
  if (kind) return board.length > 0 && kind.has(handArchetypeOf(combo, board), combo, board);
  return holding.length === 4 ? combo === holding : handClassOfCombo(combo).startsWith(holding);
}

const cardIn = (text: string) => text[0]!.toUpperCase() + text[1]!.toLowerCase();
const highestFirst = (ranks: string) =>
  [...ranks].sort((a, b) => GRID_RANKS.indexOf(a) - GRID_RANKS.indexOf(b)).join('');
