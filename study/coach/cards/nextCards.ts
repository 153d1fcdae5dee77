import { groupBy } from '../../../figures/groupBy';
import { roundTo } from '../../../figures/rounding';
import { meanOf } from '../../../figures/sums';
import { type Card, SUITS, suitOf } from '../../../poker/cards';
import { otherSide } from '../../../poker/solverNode';
import { allOf, capitalized, eitherOf } from '../../../words/forms';
import { handArchetypeOf, isDrawArchetype } from '../../archetype';
import { heldWords } from '../../holdingWords';
import { reachOf } from '../../nodePolicy';
import { comparedWith } from '../../strengths';
import { type DecisionSpot, hisHandsWords } from '../decisionSpot';
import { beside, kindsOf, madeWords, mostPlayedClasses, type WeighedHand, weigh } from '../makeUp';
import { percent } from '../mix';
import { betterApart } from '../question/betterHands';
import type { NamedCard } from '../question/cardNamed';
import type { CoachQuestion } from '../question/coachQuestion';
import { type Holding, isHolding } from '../question/holdings';
import { oneOfRank } from './flopChances';
import { onceMadeWords } from './onceMade';
import { cardsInWords, chancesOf, isCardMeant, missingWhenHit, outsOf, outsWords } from './outs';

const NEXT_SOLVE = 'What is played then, the solve of the next street tells.';
const MOST_CARDS_LISTED = 4;
const MOST_KINDS = 3;
/** In points of equity: what changes less changes little, and what takes more hurts. */
const LITTLE = 3;
const MUCH = 10;
const EVEN = 50;
const FEW = 0.04;
const FEWEST = 0.01;

type Compared = (other: string) => number;
type Impact = { card: Card; equityAfter: number; equityDelta: number };

/** What the next card does to the player's hand: "Which rivers are bad for me?", "What if it's an eight?" Null on the river. */
export function nextCardsWords(spot: DecisionSpot, question: CoachQuestion): string | null {
  const { block, combo, node } = spot;
  const { card: named, actions, holdings } = question;
  const outlook = block().handFeatures?.nextStreetAnalysis;
  if (!outlook) return null;
  const all = outlook.cardImpacts.toSorted((a, b) => b.equityDelta - a.equityDelta);
  const [meant, except] = named?.split('-') ?? [];
  const cards = named && except ? all.filter(({ card }) => isCardMeant(`-${except}`, combo, node.board)(card)) : all;
  if (meant === 'harmful') return harmfulWords(spot, cards, outlook.startingEquity, !except);
  // "Some of those hearts are no good if he has a bigger flush draw, right?"
  const isOfBetter = holdings.some(holding => betterApart(holding).own);
  const onceMade = isOfBetter && onceMadeWords(spot, named ? isCardMeant(named, combo, node.board) : undefined);
  if (onceMade) return onceMade;
  const came = question.isPast && all.find(({ card }) => card === named);
  if (came) return cameWords(spot, came, outlook.startingEquity);
  if (named && meant && meant !== 'some') return namedWords(spot, cards, outlook.startingEquity, named);
  const first =
    actions.length > 0 // "Which turns do I barrel?"
      ? `On which cards you ${eitherOf(actions)} then, this solve can't tell: it ends before they come. `
      : '';
  const [best, worst] = [listed(cards.slice(0, 3)), listed(cards.slice(-3).reverse())];
  const street = streetAfter(spot);
  if (except)
    return `Apart from those that you name, the best cards on the ${street} are ${best}, the worst ${worst}. ${combo} has ${outlook.startingEquity}% equity now.`;
  const now = `Against ${hisHandsWords(spot)} it has ${outlook.startingEquity}% equity now`;
  const outs = all.filter(({ card }) => isCardMeant('helping', combo, node.board)(card));
  // Who draws likes his outs alone, and some may not be enough.
  const after =
    outs.length > 0 && isDrawArchetype(handArchetypeOf(combo, node.board))
      ? `, and after one of these cards **${meanAfter(outs)}%** on average, from ${listed(outs.slice(-1))} to ${listed(outs.slice(0, 1))}.`
      : `. On the ${street} the best cards for it are ${best}, the worst ${worst}.`;
  return `${first}${outsBefore(combo, node.board, holdings) ?? outsWords(combo, node.board, holdings)}${missingAfter(spot)} ${now}${after}`;
}

/** "What were the chances to hit the straight?" Who has it since the turn asks how likely it was on the flop. Null for any other hand. */
function outsBefore(combo: string, board: readonly Card[], named: readonly Holding[]): string | null {
  const flop = board.slice(0, 3);
  const hit = ['a straight', 'a flush'].find(
    kind => isHolding(kind, combo, board) && !isHolding(kind, combo, flop) && outsOf(combo, flop).made.length > 0,
  );
  // A straight may still draw to a flush.
  const isMeant = named.length > 0 ? named.some(kind => kind === hit) : outsOf(combo, board).made.length === 0;
  return hit && isMeant
    ? `You have ${hit} already. ${outsWords(combo, flop, [hit]).replace('You have', 'On the flop you had').replace('brings one', 'brought one')}`
    : null;
}

const listed = (some: readonly Impact[]) => some.map(({ card, equityAfter }) => `${card} (${equityAfter}%)`).join(', ');
const streetAfter = ({ node }: DecisionSpot) => (node.board.length === 3 ? 'turn' : 'river');
const meanAfter = (some: readonly Impact[]) =>
  roundTo(
    meanOf(some, ({ equityAfter }) => equityAfter),
    1,
  );

/** "How many rivers are bad for me?" Those that cost much, and whether he is behind then. */
function harmfulWords(spot: DecisionSpot, cards: readonly Impact[], now: number, isOfAll: boolean): string {
  const { combo } = spot;
  const bad = cards.filter(({ equityDelta }) => equityDelta <= -MUCH);
  const behind = bad.filter(({ equityAfter }) => equityAfter < EVEN);
  const worst = cards.at(-1)!;
  const some = `${isOfAll ? '' : 'other '}card${bad.length === 0 ? '' : 's'} on the ${streetAfter(spot)}`;
  const after = `${worst.equityAfter}% after the worst${isOfAll ? '' : ' of these'}, the ${worst.card}`;
  const equity = `${combo} has ${now}% equity against ${hisHandsWords(spot)} now, and ${after}.`;
  if (bad.length === 0) return `**No** ${some} costs you much. ${equity}`;
  const isBehind =
    behind.length === bad.length
      ? 'They put'
      : behind.length > 0
        ? `${capitalized(groupedWords(behind, cards))} put${behind.length === 1 ? 's' : ''}`
        : 'None puts';
  return [
    `**${bad.length} of ${cards.length}** ${some} cost you ${MUCH}% equity or more: ${groupedWords(bad, cards)}.`,
    now >= EVEN && `${isBehind} you behind.`,
    equity,
  ]
    .filter(Boolean)
    .join(' ');
}

/** "10 spades, 3 eights and 3 jacks": a suit that is bad but for a pair on the board stands for itself. */
export function groupedWords(some: readonly { card: Card }[], all: readonly { card: Card }[]): string {
  const ofSuit = (cards: readonly { card: Card }[], suit: string) => cards.filter(({ card }) => suitOf(card) === suit);
  const isMostOf = (suit: string) => ofSuit(some, suit).length > MOST_OF_SUIT * ofSuit(all, suit).length;
  const suits = SUITS.filter(isMostOf);
  const whole = suits.length < SUITS.length ? suits : [];
  const rest = some.filter(({ card }) => !whole.some(suit => suit === suitOf(card)));
  const ranks = [...groupBy(rest, ({ card }) => card[0]!).values()].toSorted((a, b) => b.length - a.length);
  const groups = [...whole.map(suit => ofSuit(some, suit)), ...ranks].map(group => group.map(({ card }) => card));
  return allOf(groups.map(cards => (cards.length === 1 ? `the ${cards[0]}` : cardsInWords(cards))));
}
const MOST_OF_SUIT = 0.7;

/** "Was the turn card good for me?" */
function cameWords({ combo, node, opponent }: DecisionSpot, { card, ...then }: Impact, before: number): string {
  const isLittle = Math.abs(then.equityDelta) < LITTLE;
  const did = isLittle ? 'changed little for you' : then.equityDelta > 0 ? 'helped you' : 'hurt you';
  const range = reachOf(node, otherSide(node.actor));
  return [
    `**The ${card} ${did}.** ${combo} had ${before}% equity before it, and **${then.equityAfter}%** after it.`,
    then.equityDelta <= -LITTLE && overtakenWords(combo, opponent, range, [...node.board, card]),
  ]
    .filter(Boolean)
    .join(' ');
}

/** "Does the eight help me?", "What if a heart comes?" */
function namedWords(spot: DecisionSpot, cards: readonly Impact[], now: number, named: NamedCard): string {
  const { combo, node, decision, opponent } = spot;
  const isMeant = isCardMeant(named, combo, node.board);
  const asked = cards.filter(({ card }) => isMeant(card));
  if (asked.length === 0) return 'No such card is left.';
  const delta = meanAfter(asked) - now;
  const byRank = [...groupBy(asked, ({ card }) => card[0]!)];
  const isOfRanks = byRank.length > 1 && named.split('-')[0]!.split('/').length === byRank.length;
  const after =
    asked.length <= MOST_CARDS_LISTED
      ? `after the card that you name: ${listed(asked)}`
      : isOfRanks
        ? `after such a card: ${allOf(byRank.map(([rank, some]) => `**${meanAfter(some)}%** with ${oneOfRank(rank)}`))}`
        : `after such a card **${meanAfter(asked)}%** on average, from ${listed(asked.slice(-1))} to ${listed(asked.slice(0, 1))}`;
  const { next, byRiver } = chancesOf(asked.length, node.board);
  // "How big is my chance that the heart comes, two cards still?"
  const onRiver = byRiver > next && named !== 'blank' ? ` on the turn, and **${percent(byRiver)}** by the river` : '';
  const chance = `Such a card comes **${percent(next)}** of the time${onRiver}`;
  const { input, row } = decision;
  const isAllIn = input.potOdds.isFacingBet && input.stack_bb === 0;
  const later = row.played === '' ? 'Ask me what to do on such a card, and I solve it.' : NEXT_SOLVE;
  const then = isAllIn ? '' : later;
  const worse =
    asked.length === 1 ? cards.filter(({ equityAfter }) => equityAfter < asked[0]!.equityAfter).length : null;
  const place = delta <= -LITTLE && worse !== null && worseWords(worse, cards.length);
  return [`**${verdict()}**`, place, `${chance}. ${combo} has ${now}% equity now, and ${after}.`, reason(), then]
    .filter(Boolean)
    .join(' ');

  function verdict(): string {
    if (Math.abs(delta) < LITTLE) return 'It changes little.';
    // Of the threes one may make a flush.
    const others = asked.filter(({ equityDelta }) => equityDelta * delta < 0 && Math.abs(equityDelta) >= LITTLE);
    const except =
      others.length > 0 && others.length <= asked.length / 3
        ? `, except for the ${allOf(others.map(({ card }) => card))}`
        : '';
    return `It ${delta > 0 ? 'helps' : 'hurts'} you${except}.`;
  }

  function reason(): string {
    const { card } = asked[Math.floor(asked.length / 2)]!;
    if (delta >= LITTLE)
      return onceMadeWords(spot, isMeant) ?? `On the ${card} you have ${heldWords(combo, [...node.board, card])}.`;
    return delta <= -LITTLE
      ? overtakenWords(combo, opponent, reachOf(node, otherSide(node.actor)), [...node.board, card])
      : '';
  }
}

/** "The king of hearts, the worst card in the deck, no?" Null for a card among many. */
export function worseWords(worse: number, all: number): string | null {
  if (worse === 0) return 'No card is worse for you.';
  return worse <= all * FEW_WORSE ? `Only ${worse} of ${all} cards ${worse === 1 ? 'is' : 'are'} worse for you.` : null;
}
const FEW_WORSE = 0.15;

/** "Why is the king bad?" Which hands are behind the player's now, and beat it after the card. */
export function overtakenWords(
  combo: string,
  opponent: string,
  his: readonly WeighedHand[],
  board: readonly Card[],
): string {
  const card = board.at(-1)!;
  const hands = beside(combo + card, his);
  const [before, then] = [board.slice(0, -1), board].map(some => comparedWith(combo, some)) as [Compared, Compared];
  const overtaking = hands.filter(one => before(one.combo) <= 0 && then(one.combo) > 0);
  const total = weigh(hands);
  // Who misses a draw was behind before.
  if (weigh(overtaking) < total * FEW) return '';
  const kinds = kindsOf(overtaking, one => madeWords(one.combo, board))
    .filter(({ weight }) => weight >= total * FEWEST)
    .slice(0, MOST_KINDS)
    .map(({ name, some, weight }) => `${name} ${percent(weight / total)} (${mostPlayedClasses(some).join(', ')})`);
  return `On the ${card}, **${percent(weigh(overtaking) / total)}** of ${opponent}'s hands overtake yours: ${kinds.join(', ')}.`;
}

/** What a draw must still win when it gets there. Empty where its price is paid, or can't be. */
export function missingAfter({ combo, node, block, decision: { input } }: DecisionSpot): string {
  // Whoever has the equity for the price needn't hit.
  if ((block().handFeatures?.equityVsRange ?? 0) >= input.potOdds.requiredEquity * 100) return '';
  const missing = missingWhenHit(combo, node.board, input.potOdds, input.stack_bb);
  return missing && missing.missingBb > 0.05 && missing.missingBb < input.stack_bb ? ` ${missing.words}` : '';
}
