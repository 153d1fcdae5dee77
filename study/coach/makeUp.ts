import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { type Card, rankName, rankOf, SUITS } from '../../poker/cards';
import { chipsToBb } from '../../poker/numberFormats';
import { handClassOfCombo } from '../../poker/startingHands';
import type { StreetNode } from '../../solver/street';
import { allOf, capitalized, countOf } from '../../words/forms';
import { cardsOf, type HandArchetype, handArchetypeOf, isDrawArchetype, isValueArchetype } from '../archetype';
import { exampleClasses } from '../blockerImpact';
import { SUIT_WORDS } from '../commentRules';
import { leastLossBb } from '../grading';
import { codeWords, nounWords } from '../playWords';
import { mixOf, PRACTICALLY_NEVER, percent, resultWords } from './mix';
import { type Holding, isHolding } from './question/holdings';

/** Hands that somebody plays in one way, each by how often. */
export type WeighedHand = { combo: string; weight: number };

export const NO_RANGES = 'The solve has too few hands left here to tell.';
const MOST_LISTED = 6;

const PARTS: { name: string; has: (archetype: HandArchetype) => boolean }[] = [
  { name: 'top pair or better', has: isValueArchetype },
  { name: 'a weaker pair', has: one => one.madeTier === 'Pair' && !isValueArchetype(one) },
  { name: 'a draw', has: isDrawArchetype },
  { name: 'a hand with nothing', has: one => one.madeTier === 'HighCard' && !isDrawArchetype(one) },
];

/** "72% is top pair or better, 28% a hand with nothing" */
export function partsWords(hands: readonly WeighedHand[], board: readonly Card[]): string {
  const total = weigh(hands);
  const shares = PARTS.flatMap(({ name, has }) => {
    const share = weigh(hands.filter(({ combo }) => has(handArchetypeOf(combo, board)))) / total;
    return share < PRACTICALLY_NEVER ? [] : `${percent(share)} ${name}`;
  });
  return shares.join(', ').replace('%', '% is');
}

/** "- Overpairs: 11% (AA, KK, QQ)", the most frequent kind first: a rare one that always bets says less. */
export function listKinds(hands: readonly WeighedHand[], board: readonly Card[]): string[] {
  const total = weigh(hands);
  return kindsOf(hands, ({ combo }) => nameOf(combo, board))
    .filter(({ weight }) => weight / total >= 0.01)
    .slice(0, MOST_LISTED)
    .map(({ name, some, weight }) => `- ${name}: ${percent(weight / total)} (${mostPlayedClasses(some).join(', ')})`);
}

/** Those that he really plays so, however often. */
function reallyPlayed(hands: readonly WeighedHand[], range: readonly WeighedHand[]): WeighedHand[] {
  const most = Math.max(...range.map(({ weight }) => weight));
  return hands.filter(({ weight }) => weight >= most * REALLY_PLAYED);
}
const REALLY_PLAYED = 0.05;

/** "6 combos", as players count them. Of those that he has less often than others there are fewer, so that they add up with the shares. */
export function combosWords(hands: readonly WeighedHand[], range: readonly WeighedHand[]): string {
  const most = Math.max(...range.map(({ weight }) => weight));
  return countOf(Math.max(1, Math.round(weigh(hands) / most)), 'combo');
}

/** "- Overpairs: 12 combos (AA, KK, QQ)" */
export const countKinds = (hands: readonly WeighedHand[], range: readonly WeighedHand[], board: readonly Card[]) =>
  kindsOf(hands, ({ combo }) => nameOf(combo, board))
    .filter(({ weight }) => weight / Math.max(...range.map(one => one.weight)) >= 0.5)
    .slice(0, MOST_LISTED)
    .map(({ name, some }) => `- ${name}: ${combosWords(some, range)} (${mostPlayedClasses(some).join(', ')})`);

/** "6 combos: 77, 22", or the most frequent of many: "12 combos, above all AQs, AJs and KQs" */
export function classesWords(hands: readonly WeighedHand[], range: readonly WeighedHand[]): string {
  const played = reallyPlayed(hands, range);
  const classes = kindsOf(played, ({ combo }) => handClassOfCombo(combo)).map(({ name }) => name);
  const told = classes.length > MOST_CLASSES ? `, above all ${allOf(classes.slice(0, MOST_CLASSES))}` : '';
  const count = combosWords(hands, range);
  return classes.length > 0 ? `${count}${told || `: ${classes.join(', ')}`}` : count;
}
const MOST_CLASSES = 5;

/** The largest first. */
export const kindsOf = <Hand extends WeighedHand>(hands: readonly Hand[], kindOf: (hand: Hand) => string) =>
  [...groupBy(hands, kindOf)]
    .map(([name, some]) => ({ name, some, weight: weigh(some) }))
    .sort((a, b) => b.weight - a.weight);

/** As it stands: what somebody draws to beside it beats nobody yet. */
export const madeWords = (combo: string, board: readonly Card[]) => nameOf(combo, board).toLowerCase().split(' + ')[0]!;

/** Beside a pair on the board, too, what has none is "ace high". */
const nameOf = (combo: string, board: readonly Card[]) =>
  handArchetypeOf(combo, board).displayName.replace(
    /^Unpaired hands/,
    capitalized(`${rankName(Math.max(...cardsOf(combo).map(rankOf)))} high`),
  );

export const mostPlayedClasses = (hands: readonly WeighedHand[]) =>
  exampleClasses(hands.toSorted((a, b) => b.weight - a.weight).map(({ combo }) => combo));

export const weigh = (hands: readonly WeighedHand[]) => sumOf(hands, ({ weight }) => weight);

/** What nobody can hold beside the player's own cards is left out. */
export const beside = <Hand extends { combo: string }>(combo: string, hands: readonly Hand[]): Hand[] =>
  hands.filter(other => !cardsOf(other.combo).some(card => combo.includes(card)));

/** "Besides a nine": all others. */
export const withoutHands = <Hand extends { combo: string }>(
  hands: readonly Hand[],
  besides: readonly Holding[],
  board: readonly Card[],
): Hand[] => hands.filter(({ combo }) => !besides.some(holding => isHolding(holding, combo, board)));

/** "KTs 98%, AKo 88%": how often each of the named hands is played so, the most often first. */
export function playedByHand(
  { combos, menu, board }: StreetNode,
  codes: readonly string[],
  holdings: readonly Holding[],
): string {
  return Object.entries(combos)
    .flatMap(([name, all]) => {
      const hands = all.filter(
        ({ combo, input_weight }) => input_weight > 0 && holdings.some(one => isHolding(one, combo, board)),
      );
      const played = sumOf(hands, one => one.input_weight * sumOf(codes, code => one.frequencies[menu.indexOf(code)]!));
      const share = hands.length > 0 ? played / sumOf(hands, one => one.input_weight) : 0;
      return share >= SELDOM ? { name, share } : [];
    })
    .sort((a, b) => b.share - a.share)
    .slice(0, MOST_HANDS)
    .map(({ name, share }) => `${name} ${percent(share)}`)
    .join(', ');
}
const SELDOM = 0.05;
const MOST_HANDS = 10;

/**
 * "Which 87 raises?" The suit or card that tells best which combos are played so: "97% with a spade, and 61% without". Null where the suits
 * change little. `taken`: cards that he can't have.
 */
export function playedBySuits(
  { combos, menu, board }: StreetNode,
  codes: readonly string[],
  holding: Holding,
  taken = '',
): string | null {
  const hands = beside(taken, Object.values(combos).flat())
    .filter(({ combo, input_weight }) => input_weight > 0 && isHolding(holding, combo, board))
    .map(({ combo, input_weight, frequencies }) => ({
      combo,
      weight: input_weight,
      played: input_weight * sumOf(codes, code => frequencies[menu.indexOf(code)]!),
    }));
  const shareOf = (some: typeof hands) => sumOf(some, ({ played }) => played) / weigh(some);
  const [best] = signsOf(holding)
    .map(({ words, has }) => {
      const [having, others] = [hands.filter(({ combo }) => has(combo)), hands.filter(({ combo }) => !has(combo))];
      const [share, other] = [shareOf(having), shareOf(others)];
      const spread = (weigh(having) * weigh(others) * (share - other) ** 2) / weigh(hands) ** 2;
      return { told: `${percent(share)} ${words[0]}, and ${percent(other)} ${words[1]}`, share, other, spread };
    })
    .filter(({ share, other }) => Math.abs(share - other) >= CLEARLY_OTHER)
    .toSorted((a, b) => b.spread - a.spread);
  return best?.told ?? null;
}
const CLEARLY_OTHER = 0.15;

/** "Which KK combos are the better calls?" Where the solver makes none, what such a play is worth with each. */
export function worthBySuits(node: StreetNode, code: string, holding: Holding): string | null {
  const playWith = (has: (combo: string) => boolean) =>
    mixOf(node, combo => isHolding(holding, combo, node.board) && has(combo))?.find(play => play.code === code);
  const [best] = signsOf(holding)
    .flatMap(({ words, has }) => {
      const [having, lacking] = [playWith(has), playWith(combo => !has(combo))];
      if (having?.evBb == null || lacking?.evBb == null) return [];
      const told = `${capitalized(nounWords(codeWords(code)))} ${resultWords(having)} ${words[0]}, and ${resultWords(lacking)} ${words[1]}.`;
      return { told, leadBb: Math.abs(having.evBb - lacking.evBb) };
    })
    .toSorted((a, b) => b.leadBb - a.leadBb);
  if (!best) return null;
  const isAlike = best.leadBb < leastLossBb('inaccuracy', chipsToBb(node.pot));
  return isAlike ? `The suits hardly matter. ${best.told}` : best.told;
}

/** What sets the combos of a hand apart, the simplest first. */
const signsOf = (holding: Holding): { words: [having: string, lacking: string]; has: (combo: string) => boolean }[] => [
  { words: ['suited', 'offsuit'], has: combo => combo[1] === combo[3] },
  ...SUITS.map(suit => ({
    words: [`with a ${SUIT_WORDS[suit]}`, 'without'] satisfies [string, string],
    has: (combo: string) => combo[1] === suit || combo[3] === suit,
  })),
  ...SUITS.flatMap(suit => [...new Set(holding.slice(0, 2))].map(rank => rank + suit)).map(card => ({
    words: [`with the ${card}`, 'without'] satisfies [string, string],
    has: (combo: string) => combo.includes(card),
  })),
];
