import { roundTo } from '../../figures/rounding';
import { isSizedAggression } from '../../poker/actionCodes';
import { otherSide } from '../../poker/solverNode';
import { cardsOf, type HandArchetype, handArchetypeOf, isDrawArchetype, isValueArchetype } from '../archetype';
import { reachOf } from '../nodePolicy';
import { codeWords, nounWords } from '../playWords';
import type { DecisionSpot } from './decisionSpot';
import { beside, kindsOf, madeWords, mostPlayedClasses, NO_RANGES, weigh } from './makeUp';
import { mixOfCombo, mostPlayed, percent } from './mix';
import type { CoachQuestion } from './question/coachQuestion';
import { isHolding, isKind } from './question/holdings';
import { answerTo, foldsTo } from './source/playSums';
import { comparedWith } from './strengths';

/** "Do I block his flushes?" What the player's cards take away from the other one, and whether that is good. */
export function blockerWords(spot: DecisionSpot, question: CoachQuestion): string {
  const { combo, node, opponent } = spot;
  const { holdings } = question;
  const hands = reachOf(node, otherSide(node.actor));
  // "Would AsKs be better, with the spade?" "Do my queens block his QJ?"
  const [other] = holdings.filter(holding => holding.length === 4 && !isKind(holding));
  if (other) return blockerWords({ ...spot, combo: other }, { ...question, holdings: [] });
  if (holdings.length > 0)
    return holdings
      .map(holding => {
        const his = hands.filter(one => isHolding(holding, one.combo, node.board));
        const taken = his.length > 0 ? 1 - weigh(beside(combo, his)) / weigh(his) : null;
        return taken === null
          ? `${opponent} never gets here with ${holding}.`
          : `${combo} takes away **${percent(taken)}** of his hands with ${holding}.`;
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
    `${combo} takes away ${blocked(combo)} of all that ${opponent} can hold: ${blocked(combo, isValueArchetype)} of his hands from top pair upwards, and ${blocked(combo, isWeak)} of his ${weak}.`,
    `Of these, ${alone.toReversed().join(', and ')}.`,
    most && `Most of all it blocks ${most.name} (${mostPlayedClasses(most.some).join(', ')}).`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** Whether the player's cards speak for a call or bet of his: by the hands that they take away, or by the folds that they leave. */
function blockersWorth(spot: DecisionSpot): string | null {
  const { combo, node, opponent } = spot;
  if (node.menu.includes('F')) {
    // Before the river what is behind now can win all the same.
    if (node.board.length < 5) return null;
    const hands = reachOf(node, otherSide(node.actor));
    const differenceOf = comparedWith(combo, node.board);
    const takenOf = (some: typeof hands) => (some.length > 0 ? 1 - weigh(beside(combo, some)) / weigh(some) : 0);
    const [better, worse] = [
      takenOf(hands.filter(hand => differenceOf(hand.combo) > 0)),
      takenOf(hands.filter(hand => differenceOf(hand.combo) <= 0)),
    ];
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
