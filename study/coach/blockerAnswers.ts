import { roundTo } from '../../figures/rounding';
import { meanOf } from '../../figures/sums';
import { isSizedAggression } from '../../poker/actionCodes';
import { otherSide } from '../../poker/solverNode';
import { cardsOf, type HandArchetype, handArchetypeOf, isDrawArchetype, isValueArchetype } from '../archetype';
import { reachOf } from '../nodePolicy';
import { codeWords, nounWords } from '../playWords';
import { rangeBefore, strongHandsOf } from '../price/priceAnswer';
import { comparedWith } from '../strengths';
import { isImpossible } from './cards/boardDraws';
import type { DecisionSpot } from './decisionSpot';
import { beside, kindsOf, madeWords, mostPlayedClasses, NO_RANGES, type WeighedHand, weigh } from './makeUp';
import { mixOfCombo, mostPlayed, percent } from './mix';
import type { CoachQuestion } from './question/coachQuestion';
import { holdingOn, isHolding } from './question/holdings';
import { isRareSpot } from './rareSpot';
import { answerTo, foldsTo } from './source/playSums';

/** "Do I block his flushes?" What the player's cards take away from the other one, and whether that is good. */
export function blockerWords(spot: DecisionSpot, question: CoachQuestion): string {
  const { combo, node, opponent } = spot;
  // "I have two hearts, so he can't have the flush?" Where none can lie, its draws are meant.
  const holdings = question.holdings.map(holding =>
    holding === 'a flush' && isImpossible(holding, node.board) ? holdingOn('a flush draw', node.board) : holding,
  );
  const hands = reachOf(node, otherSide(node.actor));
  if (holdings.length > 0)
    return holdings
      .map(holding => {
        const his = hands.filter(one => isHolding(holding, one.combo, node.board));
        return his.length === 0
          ? `${opponent} never gets here with ${holding}.`
          : `${combo} takes away **${percent(takenOf(his, combo))}** of his hands with ${holding}.`;
      })
      .concat(blockersWorth(spot) ?? [])
      .join(' ');
  const left = beside(combo, hands);
  if (left.length === 0) return NO_RANGES;
  const [most] = kindsOf(
    hands.filter(hand => !left.includes(hand)),
    hand => madeWords(hand.combo, node.board),
  );
  // On the river nobody draws, and what has no pair is a bluff.
  const isRiver = node.board.length === 5;
  const weak = isRiver ? 'hands without a pair' : 'draws';
  const isWeak = isRiver ? ({ madeTier }: HandArchetype) => madeTier === 'HighCard' : isDrawArchetype;
  const blocked = (cards: string, fits?: (archetype: HandArchetype) => boolean) =>
    `${roundTo(blockedShare(node, cards, fits) * 100, 1)}%`;
  // "Does my ten matter?" One card may help and the other one hurt.
  const alone = cardsOf(combo).map(
    card => `the ${card} ${blocked(card + card, isValueArchetype)} and ${blocked(card + card, isWeak)}`,
  );
  return [
    blockersWorth(spot),
    missedWords(spot),
    `${combo} takes away ${blocked(combo)} of all that ${opponent} can hold: ${blocked(combo, isValueArchetype)} of his hands from top pair upwards, and ${blocked(combo, isWeak)} of his ${weak}.`,
    `Of these, ${alone.toReversed().join(', and ')}.`,
    most && `Most of all it blocks ${most.name} (${mostPlayedClasses(most.some).join(', ')}).`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** Where the solver practically never bets so: what the cards take away of his strong hands, and of his bluffs. Null without such a bet. */
export const blockersOfRareBet = (spot: DecisionSpot): string | null =>
  spot.node.menu.includes('F') ? [blockersWorth(spot), missedWords(spot)].filter(Boolean).join(' ') || null : null;

/** "Does it matter that I hold two of the hearts that he could have missed with?" Null where it takes none of these away. */
function missedWords(spot: DecisionSpot): string | null {
  const { node, combo } = spot;
  if (node.board.length < 5) return null;
  const missed = handsFaced(spot).filter(one => isHolding(MISSED, one.combo, node.board));
  const taken = missed.length > 0 ? takenOf(missed, combo) : 0;
  const folding = node.menu.includes('F') ? '' : ', which would fold,';
  return taken < HARDLY ? null : `Of his missed flush draws${folding} it takes away ${percent(taken)}.`;
}
const MISSED = 'a missed flush draw';

/** All with which he bets, or what he came with where the solver wouldn't bet. */
const handsFaced = (spot: DecisionSpot) =>
  (isRareSpot(spot) ? rangeBefore : reachOf)(spot.node, otherSide(spot.node.actor));

/** How much of what beats the player, and of the rest, such cards make impossible. */
function takenFrom(spot: DecisionSpot, combo: string): Record<'better' | 'worse', number> {
  const { node, decision } = spot;
  const { potOdds } = decision.input;
  const differenceOf = comparedWith(combo, node.board);
  const hands = handsFaced(spot);
  const better = isRareSpot(spot) && potOdds.isFacingBet ? strongHandsOf(node, '', potOdds) : hands;
  return {
    better: takenOf(
      better.filter(one => differenceOf(one.combo) > 0),
      combo,
    ),
    worse: takenOf(
      hands.filter(one => differenceOf(one.combo) <= 0),
      combo,
    ),
  };
}
const takenOf = (hands: readonly WeighedHand[], combo: string) =>
  hands.length > 0 ? 1 - weigh(beside(combo, hands)) / weigh(hands) : 0;

/** One of the hands that are compared: "with AsQc", "without a heart". */
export type Side = { words: string; combos: readonly string[] };

/** "Would KhKd be a better call than KsKc?" What the better one takes away, or leaves him. Null where that isn't the reason. */
export function blockedBeside(spot: DecisionSpot, more: Side, less: Side): string | null {
  const { node } = spot;
  const isAlike = comparedWith(more.combos[0]!, node.board)(less.combos[0]!) === 0;
  if (!node.menu.includes('F') || node.board.length < 5 || !isAlike) return null;
  const [better, worse] = (['better', 'worse'] as const).map(kind => {
    const [one, other] = [more, less].map(({ combos }) => meanOf(combos, combo => takenFrom(spot, combo)[kind]));
    return { lead: (one! - other!) * (kind === 'better' ? 1 : -1), one, other };
  });
  const { lead, one, other } = better!.lead > worse!.lead ? better! : worse!;
  return lead < HARDLY
    ? null
    : `Of the hands that ${lead === better!.lead ? 'beat you' : 'you beat'}, your cards take away ${percent(one!)} ${more.words}, and ${percent(other!)} ${less.words}.`;
}

/** Whether the player's cards speak for a call or bet of his: by the hands that they take away, or by the folds that they leave. */
function blockersWorth(spot: DecisionSpot): string | null {
  const { combo, node, opponent } = spot;
  if (node.menu.includes('F')) {
    // Before the river what is behind now can win all the same.
    if (node.board.length < 5) return null;
    const { better, worse } = takenFrom(spot, combo);
    const counted = `It takes away ${percent(better)} of what beats it now, and ${percent(worse)} of what doesn't.`;
    return `${sideWords(combo, better - worse, 'a call')} ${counted}`;
  }
  const bet = mostPlayed((mixOfCombo(node, combo) ?? []).filter(({ code }) => isSizedAggression(code)));
  const his = bet && answerTo(spot, bet);
  if (!his) return null;
  const [all, left] = foldsTo(his, combo);
  return `${sideWords(combo, left - all, 'a bluff')} To ${nounWords(codeWords(bet.code))} ${opponent} folds ${percent(all)} of his hands, and ${percent(left)} of those that these cards leave him.`;
}
const sideWords = (combo: string, lead: number, play: string) =>
  Math.abs(lead) < HARDLY
    ? `**What ${combo} blocks changes little.**`
    : `**What ${combo} blocks speaks ${lead > 0 ? 'for' : 'against'} ${play}.**`;
const HARDLY = 0.01;

/** How much of such hands of the other one the player's cards make impossible, each by how often he gets here with it. */
function blockedShare(
  node: DecisionSpot['node'],
  cards: string,
  fits: (archetype: HandArchetype) => boolean = () => true,
): number {
  const hands = reachOf(node, otherSide(node.actor)).filter(({ combo }) => fits(handArchetypeOf(combo, node.board)));
  return hands.length > 0 ? 1 - weigh(beside(cards, hands)) / weigh(hands) : 0;
}
