/*
 * Tells what cards still to come do to the player's chances. After the flop it works out his
 * equity against the opponent's range for each next card, averages the cards that were asked about
 * and ranks all of them into best and worst. Before the flop there is no board to reckon with, so
 * fixed odds by type of hand are given, and one chance is calculated.
 */
import { groupBy } from '../../../figures/groupBy';
import { meanOf } from '../../../figures/sums';
import { type Card, rankOf } from '../../../poker/cards';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { GRID_RANKS } from '../../../poker/startingHands';
import { countOf } from '../../../words/forms';
import { heldWords } from '../../holdingWords';
import { nextStreetOf } from '../../nextCardOutlook';
import { percent } from '../hands/kinds';
import { isCardMeant, outsWords } from '../hands/outs';
import { classesMeant } from '../spot/preflopSpot';
import { hisHandsAt } from '../spot/ranges';
import { againstShown, allNamed, turningNamed } from './hisHands';
import { type Answer, linesOf } from './lines';

/** Which cards help, which hurt, and how likely they come. */
export const nextCardsAnswer: Answer = {
  afterFlop(spot, asked) {
    const { node, combo, play } = spot;
    const { board } = node;
    const his = hisHandsAt(spot);
    // "How many outs did he have?"
    const drawing = (asked.isHis && play.hisCards) || combo;
    const equity = comboEquityVsRange(combo, his, board);
    const next = equity && nextStreetOf(equity);
    if (!next) return `All five cards lie there, and you have ${heldWords(combo, board)}.`;
    const { cardImpacts, startingEquity } = next;
    const isNamed = asked.card && isCardMeant(asked.card, combo, board);
    // Where the wording fits every possible card, the line about named cards is left out below,
    // since "then" would say no more than the equity of now.
    const named = isNamed ? cardImpacts.filter(({ card }) => isNamed(card)) : [];
    const sorted = cardImpacts.toSorted((a, b) => b.equityDelta - a.equityDelta);
    // Both lists run from the most extreme card inwards, which is why the tail is reversed.
    const [best, worst] = [sorted.slice(0, MOST_TOLD), sorted.slice(-MOST_TOLD).reverse()];
    // 52 cards less the player's own two are 50, less the board: 47 on the flop, 46 on the turn.
    // Nine named cards on the flop come 9 / 47 = 19% of the time.
    const left = 50 - board.length;
    return linesOf(
      ...allNamed(spot, his, asked),
      named.length > 0 &&
        named.length < cardImpacts.length &&
        `**Then you win ${Math.round(meanOf(named, ({ equityAfter }) => equityAfter))}%** instead of ${Math.round(startingEquity)}%. ${countOf(named.length, 'such card')} can come, ${percent(named.length / left)}.`,
      asked.isHis && againstShown(spot),
      ...turningNamed(spot, asked),
      outsWords(drawing, board, drawing === combo ? 'You have' : 'He had'),
      !asked.isHis && againstShown(spot),
      `The best cards for you are ${ranksIn(best, worst)}, the worst ${ranksIn(worst, best)}.`,
    );
  },

  beforeFlop: (spot, asked) =>
    linesOf(...classesMeant(asked, spot).flatMap(name => [flopWords(name), higherCardWords(name)])),
};
/**
 * Counts single cards, before ranksIn gathers them by rank, so fewer items are usually read out.
 */
const MOST_TOLD = 8;

/** What a starting hand makes of the flop. */
function flopWords(name: string): string {
  // Two equal ranks mean a pair. Two cards of its rank are left among 50, so it misses the flop
  // with 48/50 · 47/49 · 46/48 = 88%, which leaves the 12%.
  if (name[0] === name[1])
    return `On the flop **${name} makes three of a kind 12%** of the time (1 in 8), and by the river 19%.`;
  const suited = name.endsWith('s') ? ' It flops a flush draw 11% and a flush 1% of the time.' : '';
  return `On the flop **${name} makes a pair or better 33%** of the time, and by the river about half of the time.${suited}`;
}

/** "A higher card than KK lies on 23% of all flops." Empty for what is no pair. */
function higherCardWords(name: string): string {
  // Relies on GRID_RANKS running from the ace down: the index is the number of higher ranks, with
  // four cards each.
  const higher = 4 * GRID_RANKS.indexOf(name[0]!);
  // The chance that three flop cards in turn all miss the higher ones, out of the 50 not in the
  // hand. For QQ, 8 are higher: 42/50 · 41/49 · 40/48 = 0.586, so the line says 41%.
  const none = [50, 49, 48].reduce((chance, left) => (chance * (left - higher)) / left, 1);
  // Aces have nothing above them and get no line. For two different ranks the count would be off,
  // as one of the cards may itself be higher, so the result is thrown away.
  return name[0] === name[1] && higher > 0
    ? `A higher card than ${name} lies on **${percent(1 - none)}** of all flops.`
    : '';
}

type Impact = { card: Card };

/** "any K, Jh Js", and "any other K" where one of them stands among the others. */
const ranksIn = (impacts: readonly Impact[], others: readonly Impact[]) =>
  [...groupBy(impacts, ({ card }) => rankOf(card))]
    .map(([rank, same]) => {
      // If three kings are among the best cards and the fourth among the worst, "any K" would
      // contradict the other list; it becomes "any other K".
      const isAll = !others.some(({ card }) => rankOf(card) === rank);
      // One or two cards of a rank are named singly, as "any" would claim too much.
      return same.length > 2
        ? `any ${isAll ? '' : 'other '}${same[0]!.card[0]}`
        : same.map(({ card }) => card).join(' ');
    })
    .join(', ');
