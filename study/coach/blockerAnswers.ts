import { groupBy } from '../../figures/groupBy';
import { meanOf } from '../../figures/sums';
import { isSizedAggression } from '../../poker/actionCodes';
import { type Card, countBySuit, type Suit, suitOf } from '../../poker/cards';
import { otherSide } from '../../poker/solverNode';
import { handGridNames, liveCombosOfClass } from '../../poker/startingHands';
import { allOf, countOf } from '../../words/forms';
import { cardsOf, type HandArchetype, handArchetypeOf, isDrawArchetype, isValueArchetype } from '../archetype';
import { SUIT_WORDS } from '../commentRules';
import { reachOf } from '../nodePolicy';
import { codeWords, nounWords } from '../playWords';
import { rangeBefore, strongHandsOf } from '../price/priceAnswer';
import { comparedWith } from '../strengths';
import { isImpossible } from './cards/boardDraws';
import { type DecisionSpot, hisHandsWords } from './decisionSpot';
import { beside, kindsOf, madeWords, mostPlayedClasses, NO_RANGES, type WeighedHand, weigh } from './makeUp';
import { mixOfCombo, mostPlayed, percent } from './mix';
import type { CoachQuestion } from './question/coachQuestion';
import { type Holding, holdingOn, isHolding } from './question/holdings';
import { isRareSpot } from './rareSpot';
import { shareBeaten } from './shareBeaten';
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
          ? `${opponent} never gets here with ${holding}${allowedLess(holding, combo, node.board)}.`
          : `${combo} takes away **${percent(takenOf(his, combo))}** of his hands with ${holding}.`;
      })
      .concat(blockersWorth(spot, question) ?? [])
      .join(' ');
  const left = beside(combo, hands);
  if (left.length === 0) return NO_RANGES;
  // On the river nobody draws, and what has no pair is a bluff.
  const isRiver = node.board.length === 5;
  const weak = isRiver ? 'hands without a pair' : 'draws';
  const isWeak = isRiver ? ({ madeTier }: HandArchetype) => madeTier === 'HighCard' : isDrawArchetype;
  // "Does my ten matter?" One card may help and the other one hurt.
  const [lower, higher] = cardsOf(combo);
  const takenBy = (card: Card, fits: (archetype: HandArchetype) => boolean) =>
    `**${percent(blockedShare(node, card + card, fits))}**`;
  const [most] = kindsOf(
    hands.filter(hand => !left.includes(hand)),
    hand => madeWords(hand.combo, node.board),
  );
  return [
    blockersWorth(spot, question),
    missedWords(spot),
    `Of ${opponent}'s hands from top pair upwards the ${higher} takes away ${takenBy(higher, isValueArchetype)} and the ${lower} ${takenBy(lower, isValueArchetype)}, and of his ${weak} ${takenBy(higher, isWeak)} and ${takenBy(lower, isWeak)}.`,
    most && `Most of all you block ${most.name} (${mostPlayedClasses(most.some).join(', ')}).`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** "My ten blocks his full houses, right?" By the cards alone it may, whatever he comes with. Empty where none can be held. */
function allowedLess(holding: Holding, combo: string, board: readonly Card[]): string {
  const allowed = handGridNames
    .flatMap(name => liveCombosOfClass(name, board))
    .filter(one => isHolding(holding, one, board))
    .map(one => ({ combo: one, weight: 1 }));
  return allowed.length > 0
    ? `. The board allows ${countOf(allowed.length, 'combo')}, and ${combo} takes away ${percent(takenOf(allowed, combo))} of that`
    : '';
}

/** Where the solver practically never bets so: what the cards take away of his strong hands, and of his bluffs. Null without such a bet. */
export const blockersOfRareBet = (spot: DecisionSpot): string | null =>
  spot.node.menu.includes('F')
    ? [wordsOf(spot.combo, [callWorth(spot)]), missedWords(spot)].filter(Boolean).join(' ') || null
    : null;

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

/**
 * "Does it help that I have no heart?" "Why are hearts in my hand bad for a bluff?" Flushes beat the player's hand, and those that missed fold or
 * lose. Null where he can't have either, and before the river, where he still draws.
 */
export function suitWords(spot: DecisionSpot, suit: Suit): string | null {
  const { node, combo } = spot;
  const { board } = node;
  const isMade = countBySuit(board)[suit] >= 3;
  const differenceOf = comparedWith(combo, board);
  const isSuch = (other: string) =>
    isMade
      ? isHolding('a flush', other, board) && differenceOf(other) > 0
      : isHolding(MISSED, other, board) && cardsOf(other).every(card => suitOf(card) === suit);
  const hands = handsFaced(spot);
  const his = hands.filter(one => isSuch(one.combo));
  const share = weigh(his) / weigh(hands);
  if (board.length < 5 || his.length === 0 || share < HARDLY) return null;
  const own = cardsOf(combo).filter(card => suitOf(card) === suit);
  const isGood = isMade === own.length > 0;
  const plays = node.menu.includes('F')
    ? node.menu.some(isSizedAggression)
      ? 'a call and a bluff'
      : 'a call'
    : 'a bluff';
  const name = SUIT_WORDS[suit];
  const [held, take] =
    own.length === 0
      ? [`Having no ${name} speaks`, 'You take']
      : own.length === 1
        ? [`Your ${own[0]} speaks`, 'It takes']
        : [`Your ${name}s speak`, 'They take'];
  const taken = own.length === 0 ? 'none' : percent(takenOf(his, combo));
  const kind = isMade ? 'flushes that beat you' : `missed ${name} draws`;
  const why = isMade ? '' : node.menu.includes('F') ? ', which you beat or make fold' : ', which would fold';
  return `**${held} ${isGood ? 'for' : 'against'} ${plays}.** ${take} away ${taken} of his ${kind}${why}. These are ${percent(share)} of ${hisHandsWords(spot)}.`;
}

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

/** Whether the player's cards speak for a play: more than nothing where they do. */
type Worth = { play: string; lead: number; counted: string };

/**
 * "I hold two of the hearts he would be folding, is that the reason?" What is good to hold for a call may be bad for a bluff, so each is told by
 * itself, and first what was spoken of.
 */
function blockersWorth(spot: DecisionSpot, { actions, follows }: CoachQuestion): string | null {
  const { node, combo } = spot;
  if (!node.menu.includes('F')) return wordsOf(combo, [bluffWorth(spot, 'a bluff')]);
  const isBluff = node.board.length === 5 && !isValueArchetype(handArchetypeOf(combo, node.board));
  const bluff = isBluff ? bluffWorth(spot, 'a bluff raise') : null;
  // Who beats hardly anything has no call to think of.
  const call = bluff && shareBeaten(spot) < LEAST_BEATEN ? null : callWorth(spot);
  const spoken = actions.length > 0 ? actions : (follows?.actions ?? []);
  return wordsOf(combo, spoken.some(isSizedAggression) ? [bluff, call] : [call, bluff]);
}
const LEAST_BEATEN = 0.1;

/** By the hands that they take away. Null before the river, where what is behind now can win all the same. */
function callWorth(spot: DecisionSpot): Worth | null {
  if (spot.node.board.length < 5) return null;
  const { better, worse } = takenFrom(spot, spot.combo);
  const counted = `It takes away ${percent(better)} of what beats it now, and ${percent(worse)} of what doesn't.`;
  return { play: 'a call', lead: better - worse, counted };
}

/** By the folds that they leave him. Null where nobody has learned to answer such a bet. */
function bluffWorth(spot: DecisionSpot, play: string): Worth | null {
  const { combo, node, opponent } = spot;
  const bets = (mixOfCombo(node, combo) ?? []).filter(({ code }) => isSizedAggression(code));
  const bet = bets.length > 0 && mostPlayed(bets);
  const his = bet && answerTo(spot, bet);
  if (!his) return null;
  const [all, left] = foldsTo(his, combo);
  const counted = `To ${nounWords(codeWords(bet.code))} ${opponent} folds ${percent(all)} of his hands, and ${percent(left)} of those that these cards leave him.`;
  return { play, lead: left - all, counted };
}

/** "What 8h7h blocks speaks for a call, and against a bluff raise." */
function wordsOf(combo: string, worths: readonly (Worth | null)[]): string | null {
  const told = worths.flatMap(one => one ?? []);
  const sides = [...groupBy(told, ({ lead }) => sideOf(lead))].map(
    ([side, some]) => `${side} ${allOf(some.map(({ play }) => play))}`,
  );
  return told.length === 0
    ? null
    : `**What ${combo} blocks ${sides.join(', and ')}.** ${told.map(({ counted }) => counted).join(' ')}`;
}
const sideOf = (lead: number) =>
  Math.abs(lead) < HARDLY ? 'changes little for' : `speaks ${lead > 0 ? 'for' : 'against'}`;
const HARDLY = 0.01;

/** How much of such hands of the other one the player's cards make impossible, each by how often he gets here with it. */
function blockedShare(node: DecisionSpot['node'], cards: string, fits: (archetype: HandArchetype) => boolean): number {
  const hands = reachOf(node, otherSide(node.actor)).filter(({ combo }) => fits(handArchetypeOf(combo, node.board)));
  return hands.length > 0 ? 1 - weigh(beside(cards, hands)) / weigh(hands) : 0;
}
