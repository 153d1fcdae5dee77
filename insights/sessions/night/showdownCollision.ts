/*
 * Finds the showdown of a night that is most worth telling. readCollision reads one stored hand,
 * compares the hero with the strongest opponent who showed cards without folding, and answers null
 * unless something notable met. What passes carries a rarity, which pickCollision weighs with the
 * size of the pot to choose one hand, dropping the rarity from the answer. Strengths serve to
 * compare two hands, while their categories supply the words and the rarity.
 */
import type { HandRecord } from '../../../handHistory/handRecord';
import { type Card, rankOf } from '../../../poker/cards';
import { categoryOfStrength } from '../../../poker/ranking';
import { withoutArticle } from '../../../words/forms';
import { largestOf } from './nightHands';
import { actionsOf, boardOf, foldersOf, heroOf, knownHoleCards, strengthOf, withRecord } from './recordedHand';

/** A showdown in which two strong hands met. */
export type ShowdownCollision = {
  handId: number;
  heroCards: Card[];
  villainCards: Card[];
  heroHand: string;
  villainHand: string;
  /** What both had, as in "set over set". */
  clashWord: string | null;
  /** The hero's aces, kings or queens lost without improving: cracked by a hand that caught up, or behind a larger pair. */
  premiumPair: 'cracked' | 'behind' | null;
  lost: boolean;
  /** The hero's result. */
  bb: number;
};

/** A collision, and how seldom one sees it. */
export type RankedCollision = ShowdownCollision & { rarity: number };

const TWO_PAIR = 2;
const THREE_OF_A_KIND = 3;
const PREMIUM_PAIRS = new Map([
  ['A', 'aces'],
  ['K', 'kings'],
  ['Q', 'queens'],
]);

/** From a high card to a straight flush. */
const CATEGORIES = [
  { words: 'high card', rarity: 5 },
  { words: 'a pair', rarity: 10 },
  { words: 'two pair', rarity: 20 },
  { words: 'trips', rarity: 40 },
  { words: 'a straight', rarity: 45 },
  { words: 'a flush', rarity: 50 },
  { words: 'a boat', rarity: 60 },
  { words: 'quads', rarity: 92 },
  { words: 'straight flush', rarity: 100 },
];
/**
 * Stands in for the rarity by category, which would rate a beaten pair of aces by whatever beat
 * it.
 */
const PREMIUM_PAIR_RARITY = 34;
const RARE = 90;

/** Null for a showdown that is nothing to tell. */
export const readCollision = (handId: number, bb: number, rawData: string): RankedCollision | null =>
  withRecord(rawData, record => {
    const met = handsOf(record);
    if (!met) return null;
    const { hero, villain } = met;
    // A split pot is neither lost nor won, and so falls through to null below.
    const lost = hero.strength < villain.strength;
    const [heroPair, villainPair] = [hero, villain].map(premiumPairOf);
    // Up to two pair the hero's own pair has not become a set. Queens that made a set and lost are
    // judged as a strong hand instead.
    const hasPairLost = lost && hero.category <= TWO_PAIR && heroPair !== undefined;
    const isBehind = villainPair !== undefined && rankOf(villain.cards[0]!) > rankOf(hero.cards[0]!);
    const isStrong = hero.category >= THREE_OF_A_KIND;
    const hasWonOverStrong = hero.strength > villain.strength && villain.category >= TWO_PAIR;
    // Apart from a lost premium pair, the hero needs at least three of a kind, and a win counts
    // only against two pair or better.
    if (!hasPairLost && !(isStrong && (lost || hasWonOverStrong))) return null;

    // Same category on both sides. A set beaten by a set has a rarity of 40 + 12 = 52; a flush
    // beaten by a boat has the 60 of the boat.
    const isClash = !hasPairLost && hero.category === villain.category;
    const collision = {
      handId,
      heroCards: hero.cards,
      villainCards: villain.cards,
      premiumPair: hasPairLost ? (isBehind ? ('behind' as const) : ('cracked' as const)) : null,
      lost,
      bb,
      heroHand: hasPairLost ? heroPair : wordsFor(hero),
      villainHand: hasPairLost && isBehind ? villainPair : wordsFor(villain),
      clashWord: isClash ? withoutArticle(wordsFor(hero)) : null,
      rarity: hasPairLost
        ? PREMIUM_PAIR_RARITY
        : CATEGORIES[Math.max(hero.category, villain.category)]!.rarity + (isClash ? 12 : 0),
    };
    return isTelling(collision) ? collision : null;
  });

/** The one to tell. */
export function pickCollision(collisions: RankedCollision[]): ShowdownCollision | null {
  // The pot adds up to 25, reached at 200 BB, and a loss adds 5. A rarity of 52 with 100 BB lost
  // scores 52 + 12.5 + 5 = 69.5.
  const scoreOf = ({ rarity, bb, lost }: RankedCollision) =>
    rarity + (Math.min(Math.abs(bb), 200) / 200) * 25 + (lost ? 5 : 0);
  const best = largestOf(collisions, scoreOf);
  if (!best) return null;
  const { rarity, ...collision } = best;
  return collision;
}

function isTelling({ rarity, premiumPair, lost, clashWord, bb }: RankedCollision): boolean {
  // From quads upwards the size of the pot does not matter.
  if (rarity >= RARE) return true;
  if (Math.abs(bb) < (premiumPair ? 10 : 15)) return false;
  // Losses are told from the smaller limits above, wins only for a clash of at least 40 BB.
  return lost || (clashWord !== null && Math.abs(bb) >= 40);
}

type ShownHand = { cards: Card[]; strength: number; category: number; isPair: boolean };

/** The hero's hand, and the best of those that he met at the showdown. */
function handsOf(record: HandRecord): { hero: ShownHand; villain: ShownHand } | null {
  const board = boardOf(record);
  const heroName = heroOf(record).name;
  const folders = foldersOf(actionsOf(record));
  const shown = [...knownHoleCards(record)]
    .filter(([name]) => !folders.has(name))
    .map(([name, cards]) => ({ name, ...shownHand(cards, board) }));
  const hero = shown.find(({ name }) => name === heroName);
  const villain = largestOf(
    shown.filter(({ name }) => name !== heroName),
    ({ strength }) => strength,
  );
  // Without a full board there was no final comparison. Errors thrown on the way, such as for a
  // record without a hero, end as null in withRecord.
  return board.length === 5 && hero && villain ? { hero, villain } : null;
}

function shownHand(cards: Card[], board: Card[]): ShownHand {
  const strength = strengthOf([...cards, ...board]);
  // The first character of each card is its rank, so this means a pair in the hand, not one made
  // with the board.
  return { cards, strength, category: categoryOfStrength(strength), isPair: cards[0]![0] === cards[1]![0] };
}

const premiumPairOf = ({ cards, isPair }: ShownHand) => (isPair ? PREMIUM_PAIRS.get(cards[0]![0]!) : undefined);

/**
 * Three of a kind is called a set only when two of them were held.
 */
const wordsFor = ({ category, isPair }: ShownHand) =>
  category === THREE_OF_A_KIND && isPair ? 'a set' : CATEGORIES[category]!.words;
