import { type Card, rankName, rankOf } from '../../poker/cards';
import type { MadeClass } from '../../poker/handAnalysis';
import { HAND_CLASS_SHORT_PHRASES } from '../../poker/handClassWords';
import { rangeBucketOf } from '../../poker/rangeBuckets';
import type { Tier } from '../../readWorker/ranges/regionTable';
import { capitalized } from '../../words/forms';

type NamedClass = Exclude<MadeClass, `${string}_high`>;

/** How a list calls the hands of a class. */
const FAMILY_NAMES: Record<NamedClass, string> = {
  straight_flush: 'Straight flushes',
  quads: 'Quads',
  full_house: 'Full houses',
  flush: 'Flushes',
  straight: 'Straights',
  set: 'Sets',
  trips: 'Trips',
  board_trips: 'Unpaired hands',
  two_board_ranks_paired: 'Two pair',
  board_two_pair: 'Unpaired hands',
  board_pair: 'Unpaired hands',
  overpair: 'Overpairs',
  underpair: 'Underpairs',
  pocket_pair_between_board_ranks: 'Pocket pairs',
  top_pair: 'Top pair',
  second_pair: 'Middle pair',
  third_pair: 'Third pair',
  '4th_pair': 'Fourth pair',
  bottom_pair: 'Bottom pair',
};

/** What the player himself holds, which is one hand. A class that is missing is called as usual. */
const OWN_HANDS: Partial<Record<string, string>> = {
  quads: 'four of a kind',
  set: 'set',
  trips: 'three of a kind',
  board_trips: 'unpaired hand',
  board_two_pair: 'unpaired hand',
  board_pair: 'unpaired hand',
  straight: 'straight',
  flush: 'flush',
};

const FLUSH_DRAWS: Partial<Record<string, string>> = {
  nut_flush_draw: 'nut flush draw',
  second_nut_flush_draw: 'second-nut flush draw',
  third_nut_flush_draw: 'third-nut flush draw',
  lower_flush_draw: 'small flush draw',
};
const STRAIGHT_DRAWS: Partial<Record<string, string>> = {
  gutshot: 'gutshot',
  open_ended: 'open-ender',
  double_gutter: 'double gutter',
  multi_straight_draw: 'straight draw',
};

/** "top_pair+gutshot" has a made hand and what it draws to. */
const partsOf = (family: string) => family.split('+') as [made: string, ...draws: string[]];

/** In a list: "Top pair + gutshot", "Bare nut flush draws". */
export function handFamilyName(family: string): string {
  const [made, ...draws] = partsOf(family);
  const flushDraw = draws.map(draw => FLUSH_DRAWS[draw]).find(Boolean);
  const straightDraw = draws.map(draw => STRAIGHT_DRAWS[draw]).find(Boolean);
  if (flushDraw && isHighCard(made)) return `Bare ${flushDraw}s${straightDraw ? ' + gutshot' : ''}`;
  const draw = flushDraw && straightDraw ? `${flushDraw} & gutshot` : (flushDraw ?? straightDraw);
  return madeName(made) + (draw ? ` + ${draw}` : '');
}

/** The same in short: "Top pair", "A-high". Without a pair a hand is called by what it draws to: "Gutshots". */
export function shortFamilyName(family: string): string {
  const [made, ...draws] = partsOf(family);
  if (!isHighCard(made) || draws.length === 0) return madeName(made);
  const straightDraw = STRAIGHT_DRAWS[draws[0]!];
  return straightDraw ? capitalized(`${straightDraw}s`) : handFamilyName(family).split(' + ')[0]!;
}

const isHighCard = (made: string) => made.endsWith('_high');
function madeName(made: string): string {
  if (!isHighCard(made)) return FAMILY_NAMES[made as NamedClass] ?? capitalized(made.replaceAll('_', ' '));
  const rank = made.slice(0, -'_high'.length);
  return `${RANK_SIGNS[rank] ?? capitalized(rank)}-high`;
}
const RANK_SIGNS: Partial<Record<string, string>> = { ace: 'A', king: 'K', queen: 'Q', jack: 'J', ten: 'T' };

/** In a sentence: "top pair", "A-high". */
export const familyInText = (name: string) => (/^\w-/.test(name) ? name : name.charAt(0).toLowerCase() + name.slice(1));

/** In a sentence about hands that bet or call: "top pair", "overpairs", "ace-high". */
export function classDisplayName(family: string): string {
  const [made] = partsOf(family);
  return HAND_CLASS_SHORT_PHRASES.get(made) ?? made.replace(/_high$/, '-high').replaceAll('_', ' ');
}

/** "ace-high hands". What names several hands already stays: "sets", "top pair". */
export function withHands(names: string): string {
  if (/(house|underpair)$/.test(names)) return `${names}s`;
  if (names.endsWith('flush')) return `${names}es`;
  return /(s|pair|kind)$/.test(names) ? names : names && `${names} hands`;
}

/** Before the word "bluffs": "ace-high and unpaired". */
export const asBluffs = (name: string) => name.replace(/ hands$/, '').replace(/s$/, '');

/** Without a pair of his own, though he may draw to something. */
export const isUnmade = (family: string) => ['air', 'draws'].includes(rangeBucketOf(family));

export const isPocketPair = (family: string) => /^(overpair|underpair|pocket_pair)/.test(family);

/** The player's hand, which is one: "your pair of sevens", "your top pair". */
export function ownHandName(family: string, [first, second]: readonly Card[]): string {
  const [made] = partsOf(family);
  const isPocketPair = first![0] === second![0] && made.includes('pair');
  return `your ${isPocketPair ? `pair of ${pairName(first!)}` : singleHand(made)}`;
}

/** One hand beside another: "pocket pair with a flush draw". */
export function singleHandName(family: string): string {
  const [made, ...draws] = partsOf(family);
  const name = /pocket|overpair|underpair/.test(made) ? 'pocket pair' : singleHand(made);
  const draw = ownDrawName(family);
  return draw && draws.length > 0 ? `${name} with ${/^[aeiou]/.test(draw) ? 'an' : 'a'} ${draw}` : name;
}
const singleHand = (made: string) => OWN_HANDS[made] ?? classDisplayName(made);
function pairName(card: Card): string {
  const name = rankName(rankOf(card))!;
  return name === 'six' ? 'sixes' : `${name}s`;
}

const DRAW_NAMES: Partial<Record<string, string>> = {
  double_gutter: 'double gutshot',
  gutshot: 'gutshot',
  open_ended: 'open-ended straight draw',
  multi_straight_draw: 'straight draw',
  nut_flush_draw: 'nut flush draw',
  second_nut_flush_draw: 'flush draw',
  third_nut_flush_draw: 'flush draw',
  lower_flush_draw: 'flush draw',
};
/** What the player draws to. Null where he draws to nothing. */
export function ownDrawName(family: string): string | null {
  const [, ...draws] = partsOf(family);
  return draws.length > 1 ? 'combo draw' : (DRAW_NAMES[draws[0] ?? ''] ?? null);
}

// Words of the classes that a line is told in, such as "better top pair" or "Kx".
const ONE_OF_MANY = /(two pair|full house|three of a kind)$/;

/** "ace high" becomes "ace-high hands". */
export function pluralClassWord(word: string): string {
  if (/[sx]$/.test(word) || ONE_OF_MANY.test(word)) return word;
  if (word.endsWith(' high')) return `${word.slice(0, -' high'.length)}-high hands`;
  if (word.endsWith('flush')) return `${word}es`;
  return /(draw|pair|set|straight|card)$/.test(word) ? `${word}s` : word;
}
export const isPluralWord = (word: string) => word.endsWith('s');

/** His hands by how strong they are, where they fold, call or raise: "his pairs", or only "his weaker pairs". */
export const tierHands = (tier: Tier, which = '') => `his ${which && `${which} `}${TIER_HANDS[tier]}`;
const TIER_HANDS: Record<Tier, string> = {
  air: 'empty hands',
  pair: 'pairs',
  draw: 'draws',
  strong: 'strong made hands',
};
