import { comboEquityVsRange, enumerateRunouts, rangeVsRangeEquity } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import { handArchetypeOf, isValueArchetype } from '../../archetype';
import { rangeBefore } from '../../price/priceAnswer';
import type { DecisionSpot } from '../decisionSpot';
import { beside, NO_RANGES, type WeighedHand, weigh } from '../makeUp';
import { percent } from '../mix';
import { lastCardWords } from './boardDraws';
import { overtakenWords } from './nextCards';

/** Parts of equity: less is as good as a blank. */
const LITTLE = 0.035;
const LEAST = 0.01;
const MUCH = 0.07;
/** Of a flop, so many of the boards to come tell a range to about half a percent. */
const RUNOUTS = 300;

/** "Does the queen on the turn help him or me?" The hands with which both came to it tell. Null on the flop. */
export function cardForRanges({ node, opponent }: DecisionSpot): string | null {
  const [own, his] = [rangeBefore(node, node.actor), rangeBefore(node, otherSide(node.actor))];
  const { board } = node;
  if (board.length < 4) return null;
  const [before, after] = [board.slice(0, -1), board].map(
    cards => rangeVsRangeEquity(own, his, cards, enumerateRunouts(cards, RUNOUTS))?.equity,
  );
  if (before === undefined || after === undefined) return null;
  const moved = movedWords(after - before, ['you', opponent]);
  return `**The ${board.at(-1)} ${moved}${moved.includes('**') ? '.' : '.**'} Your range had ${percent(before)} equity before it, and ${percent(after)} with it.`;
}

/** Beside the ranges, how many strong hands both have now, and what the card did to the player's own hand. */
export const cardForRangesWords = (spot: DecisionSpot): string =>
  [cardForRanges(spot) ?? NO_RANGES, changesOf(spot), strongWords(spot), ownHand(spot)?.words]
    .filter(Boolean)
    .join(' ');

/** "It makes a straight possible." What changes nothing is told by the ranges. */
const changesOf = ({ node: { board } }: DecisionSpot) => {
  const words = lastCardWords(board);
  return words.includes('changes little') ? '' : words.replace(`The ${board.at(-1)}`, 'It');
};

/** "Was the king bad for me?" */
export function cardForHandWords(spot: DecisionSpot): string {
  const { node, opponent, combo } = spot;
  const own = ownHand(spot);
  if (!own) return NO_RANGES;
  const overtaken =
    own.change <= -LITTLE && overtakenWords(combo, opponent, rangeBefore(node, otherSide(node.actor)), node.board);
  const moved = own.change > 0 ? 'helped you' : 'hurt you';
  return [
    `**The ${node.board.at(-1)} ${Math.abs(own.change) < LITTLE ? 'changed little for you' : moved}.** ${own.words}`,
    overtaken,
    cardForRanges(spot)?.replace(/^.*?(?=Your range)/, ''),
  ]
    .filter(Boolean)
    .join(' ');
}

function movedWords(change: number, [own, his]: [string, string]): string {
  const size = Math.abs(change);
  if (size < LITTLE)
    return size < LEAST ? 'changed little' : `changed little.** If anything, it helped ${change > 0 ? own : his}`;
  return `helped ${change > 0 ? own : his}${size >= MUCH ? ' a lot' : ''}`;
}

function ownHand({ node, combo }: DecisionSpot): { change: number; words: string } | null {
  const his = rangeBefore(node, otherSide(node.actor));
  const [before, after] = [node.board.slice(0, -1), node.board].map(
    cards => comboEquityVsRange(combo, his, cards)?.equity,
  );
  if (before === undefined || after === undefined) return null;
  return {
    change: after - before,
    words: `${combo} had ${percent(before)} equity before it, and **${percent(after)}** with it.`,
  };
}

/** "Does the ace hit him that hard?" */
function strongWords({ node, combo, opponent }: DecisionSpot): string {
  const shares = (hands: readonly WeighedHand[]) =>
    [node.board.slice(0, -1), node.board].map(board =>
      percent(weigh(hands.filter(one => isValueArchetype(handArchetypeOf(one.combo, board)))) / weigh(hands)),
    );
  const [own, his] = [
    shares(rangeBefore(node, node.actor)),
    shares(beside(combo, rangeBefore(node, otherSide(node.actor)))),
  ];
  return `Top pair or better makes up ${his[1]} of ${opponent}'s range now (${his[0]} before), and ${own[1]} of yours (${own[0]}).`;
}
