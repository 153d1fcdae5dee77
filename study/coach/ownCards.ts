import { groupBy } from '../../figures/groupBy';
import { type ActionKind, inThirdPerson } from '../../poker/actionCodes';
import { type Card, countBySuit, rankOf, SUITS, type Suit } from '../../poker/cards';
import { chipsToBb } from '../../poker/numberFormats';
import { handClassOfCombo, liveCombosOfClass, swapComboCards } from '../../poker/startingHands';
import { orderedCombo } from '../../solver/hands';
import { capitalized, eitherOf } from '../../words/forms';
import { cardsOf, handArchetypeOf } from '../archetype';
import { CLEAR_SHARE } from '../bestPlay';
import { SUIT_WORDS } from '../commentRules';
import { type GradeLabel, labelOf } from '../grading';
import { heldWords } from '../holdingWords';
import { codeWords, infinitiveWords, nounWords } from '../playWords';
import { blockerWords, type Side, suitWords } from './blockerAnswers';
import type { DecisionSpot } from './decisionSpot';
import { madeWords } from './makeUp';
import { mixOf, mixOfCombo, mostPlayed, percent, resultWords, shareOfType } from './mix';
import { ANY_SUIT, isCardNamed } from './question/cardNamed';
import type { CoachQuestion } from './question/coachQuestion';
import { type Holding, isHolding } from './question/holdings';
import { sideBySide } from './sideBySide';
import { combosOf, usualFirst } from './strangeHand';
import { turningWords } from './turningPoint';

/**
 * "Do I want a club in my hand?", "Is AT any different from A5?", "Does my kicker matter?" The player's hand beside the same one with other
 * cards, by what is right with each.
 */
export function ownCardsWords(spot: DecisionSpot, question: CoachQuestion): string {
  const { card, holdings, actions } = question;
  const { node, combo } = spot;
  const others = holdings
    .filter(holding => !isHolding(holding, combo, node.board))
    .flatMap((holding): Side[] => {
      const combos = combosNamed(spot, holding);
      // "AsQx"
      const name = holding.replace(
        /^(.)(.) with the ((.).)$/,
        (_, one, other, own, rank) => `${own}${rank === one ? other : one}x`,
      );
      return combos.length > 0 ? [{ words: `with ${name}`, combos }] : [];
    });
  if (others.length > 0) return sideBySide(spot, [...others, { words: `with ${combo}`, combos: [combo] }]);
  const suit = card === ANY_SUIT ? suitThatCounts(node.board) : null;
  if (card === ANY_SUIT && !suit) return NO_FLUSH;
  if (card) {
    const named = suit ?? card;
    const sides = withAndWithout(spot, named) ?? withOtherRank(spot, card);
    const ofSuit = isSuit(named) ? suitWords(spot, named) : null;
    const isFacingBet = node.menu.includes('F');
    if (sides)
      return [sideBySide(spot, sides, isFacingBet ? ofSuit : null), !isFacingBet && ofSuit]
        .filter(Boolean)
        .join('\n\n');
    if (ofSuit) return ofSuit;
    return [neverHeld(spot, named), blockerWords(spot, { ...question, card: null })].filter(Boolean).join(' ');
  }
  const kickers = kickerWords(spot, actions);
  // "What would make you fold it, the kicker?"
  const isOfFold = actions.includes('fold') && node.menu.includes('F');
  return isOfFold ? `${kickers}\n\n${turningWords(spot, { ...question, actions: [] })}` : kickers;
}

const isSuit = (card: string): card is Suit => SUITS.some(suit => suit === card);

/** All with which the solver comes here, or else some that can be held. */
function combosNamed({ node }: DecisionSpot, holding: Holding): string[] {
  const held = Object.values(node.combos)
    .flat()
    .filter(one => one.input_weight > 0 && isHolding(holding, one.combo, node.board));
  const combos = held.map(({ combo }) => combo);
  return combos.length > 0 ? usualFirst(combos, node.board) : combosOf(holding, node);
}

/** The suit of which a flush can still be made. Null where one of the player's cards is as good as another. */
function suitThatCounts(board: readonly Card[]): string | null {
  const [suit, count] = Object.entries(countBySuit(board)).toSorted(([, a], [, b]) => b - a)[0]!;
  return count >= (board.length === 5 ? 3 : 2) ? suit : null;
}
const NO_FLUSH = "**No.** The board has too few cards of one suit for a flush, so your own suits don't matter here.";

/** Null where his ranks never come with such a card, or always. */
function withAndWithout({ node, combo }: DecisionSpot, card: string): Side[] | null {
  const hasIt = (one: string) => cardsOf(one).some(held => isCardNamed(held, card, []));
  const own = handClassOfCombo(combo);
  const ofSuits = (suits: string) =>
    liveCombosOfClass(own.length === 2 ? own : own.slice(0, 2) + suits, node.board).map(orderedCombo);
  const ofClass = ofSuits(own.slice(2));
  // The player's own one stands for the others.
  const all = [
    combo,
    ...(own.endsWith('s') && !hasIt(combo)
      ? // Who has two hearts and asks for a club means one of them.
        ofSuits('o').filter(hasIt)
      : ofClass.some(one => hasIt(one) !== hasIt(combo))
        ? ofClass
        : [...ofSuits('s'), ...ofSuits('o')]),
  ];
  const [having, lacking] = [all.filter(hasIt), all.filter(one => !hasIt(one))];
  const name = eitherOf(card.split('/').map(one => (isSuit(one) ? `a ${SUIT_WORDS[one]}` : `the ${one}`)));
  return having.length > 0 && lacking.length > 0
    ? [
        { words: `with ${name}`, combos: having },
        { words: `without ${name}`, combos: lacking },
      ]
    : null;
}

/** "Does it matter that I have no diamond?" beside 88 where the 8d lies on the board. Null where he could have one. */
function neverHeld({ node, combo }: DecisionSpot, suit: string): string | null {
  const [own] = cardsOf(combo);
  const lying = node.board.find(card => card === `${own![0]}${suit}`);
  return lying && handClassOfCombo(combo).length === 2
    ? `**No.** The ${lying} lies on the board, so ${handClassOfCombo(combo)} never has a ${SUIT_WORDS[suit as keyof typeof SUIT_WORDS]}.`
    : null;
}

/** "Would it matter if I had the ace of clubs?" beside kings is about ace king. */
function withOtherRank({ node, combo }: DecisionSpot, card: string): Side[] | null {
  if (card.length !== 2 || combo.includes(card) || node.board.includes(card as Card)) return null;
  const hands = cardsOf(combo).map(own => orderedCombo(own + card));
  const other = hands.find(one => mixOfCombo(node, one)) ?? hands[0]!;
  return [
    { words: `with ${swapComboCards(other)}`, combos: [other] },
    { words: `with ${combo}`, combos: [combo] },
  ];
}

/** Beside a pair, a set has no kicker. */
const WITH_KICKER = ['HighCard', 'Pair', 'TwoPair', 'Trips'];

function kickerWords(spot: DecisionSpot, actions: readonly ActionKind[]): string {
  const { node, combo } = spot;
  const { board } = node;
  const ranks = board.map(rankOf);
  const [low, high] = cardsOf(combo).toSorted((a, b) => rankOf(a) - rankOf(b)) as [string, string];
  const paired = [low, high].filter(card => ranks.includes(rankOf(card)));
  const made = madeWords(combo, board);
  const isOfOne = rankOf(low) !== rankOf(high) && paired.length < 2;
  const mix = mixOfCombo(node, combo);
  if (!mix || !isOfOne || !WITH_KICKER.includes(handArchetypeOf(combo, board).madeTier))
    return `**No kicker counts here.** You have ${heldWords(combo, board)}.`;
  const main = paired[0] ?? high;
  const kicker = main === high ? low : high;
  // A fold is worth the same with any of them.
  const plays = mix.filter(({ type }) => type !== 'fold');
  const asked = plays.filter(({ type }) => actions.includes(type));
  const best = mostPlayed(asked.length > 0 ? asked : plays);
  const kickerIn = (one: string) => cardsOf(one).find(card => rankOf(card) !== rankOf(main));
  const others = Object.values(node.combos)
    .flat()
    .filter(one => {
      const other = kickerIn(one.combo);
      const isSuch = other && one.combo.includes(main[0]!) && !ranks.includes(rankOf(other));
      return one.input_weight > 0 && isSuch && madeWords(one.combo, board) === made;
    });
  const kickers = [...groupBy(others, one => kickerIn(one.combo)![0]!)]
    .toSorted(([one], [other]) => rankOf(`${other}s`) - rankOf(`${one}s`))
    .map(([rank, some]) => {
      const played = mixOf(node, one => some.some(({ combo }) => combo === one))!;
      const { evBb } = played.find(({ code }) => code === best.code)!;
      return { name: ranksOf(main, rank), share: shareOfType(played, best.type)!, evBb: evBb ?? 0, isRough: false };
    });
  if (kickers.length < 2) return `The solver comes here with no other kicker than the ${kicker[0]}.`;
  // His own one is measured by the best, and the best by the worst.
  const byWorth = kickers.toSorted((a, b) => a.evBb - b.evBb);
  const most = byWorth.at(-1)!;
  const own = kickers.find(({ name }) => name === ranksOf(main, kicker[0]!));
  const least = own && own !== most ? own : byWorth[0]!;
  const label = labelOf(most.evBb - least.evBb, chipsToBb(node.pot));
  const shares = kickers.map(({ name, share }) => `${name} ${percent(share)}`).join(', ');
  // "Does my kicker matter?" Where all of them are played alike, it doesn't for the decision.
  const isSamePlay = kickers.every(({ share }) => share >= CLEAR_SHARE);
  const lead = isSamePlay ? `${capitalized(infinitiveWords(best.type))} with any kicker` : MATTERS[label];
  return `**${lead}.** With ${most.name} ${nounWords(codeWords(best.code))} ${resultWords(most)}, and with ${least.name} it ${resultWords(least)}. How often the solver ${inThirdPerson(best.type)} with ${made}: ${shares}.`;
}

/** "QJ" */
const ranksOf = (main: string, kicker: string) =>
  rankOf(main) > rankOf(`${kicker}s`) ? `${main[0]}${kicker}` : `${kicker}${main[0]}`;

const MATTERS: Record<GradeLabel, string> = {
  correct: 'The kicker hardly matters',
  inaccuracy: 'The kicker matters a little',
  mistake: 'The kicker matters',
};
