import type { Choice } from '../betting/betting';
import type { BettingStreet, HandRecord } from '../handHistory/handRecord';
import { actionKindOf, actionSizeOf } from '../poker/actionCodes';
import type { Card } from '../poker/cards';
import { comboEquityVsRange } from '../poker/rangeEquity';
import { ALL_IN_FROM } from '../solver/betting';
import { orderedCombo } from '../solver/hands';
import type { SolvedStreet, StreetArtifact } from '../solver/street';
import { renameSuits, reverseSuits, type SuitMap } from '../solver/suits';
import type { FlopSpot } from '../study/flopSpot';
import { followMoves, streetMoves } from '../study/handLine';
import { findCombo } from '../study/nodePolicy';
import type { Chance } from './drawFromSolve';
import { drawItem } from './drawItem';

/** A hand in which the opponent has to act, with the last street of it that is solved. */
export type OpponentTurn = {
  hand: HandRecord;
  spot: FlopSpot;
  solve: StreetArtifact;
  link: { street: SolvedStreet; suitMap: SuitMap };
  cards: readonly [Card, Card];
  table: TableNow;
};

/** Amounts are in chips. */
export type TableNow = {
  street: BettingStreet;
  board: readonly Card[];
  pot: number;
  toCall: number;
  /** What lies in front of him when he puts in all that he has. */
  allIn: number;
};

/** What the opponent does. He knows his own cards and both ranges, but never what the player holds. */
export const opponentChoice = (turn: OpponentTurn, chance: Chance): Choice =>
  choiceOfSolve(turn, chance) ?? choiceByPotOdds(turn);

/** Each action as often as the solve plays it with his hand. Null where the line has left the solve. */
function choiceOfSolve({ hand, spot, solve, link, cards, table }: OpponentTurn, chance: Chance): Choice | null {
  const { street, suitMap } = link;
  if (street !== table.street) return null;
  const { nodes } = solve.viewer;
  const { pots, bb } = hand.header;
  const players = { oop: spot.players.oop.index, ip: spot.players.ip.index };
  const { next: node } = followMoves(nodes, streetMoves(hand, street, players), pots[street] / bb);
  if (!node || node.actor === spot.heroSide) return null;
  const held = findCombo(node, inSuitsOfSolve(cards, suitMap));
  if (!held) return null;

  const actions = node.menu.map((code, i) => ({ code, weight: held.frequencies[i]! }));
  const { code } = drawItem(actions, chance());
  const kind = actionKindOf(code);
  if (kind === 'fold') return 'fold';
  if (kind === 'check' || kind === 'call') return 'call';
  // After a bet that was read at the nearest size, the table has another pot than the solve.
  const chips = Math.round((actionSizeOf(code) * pots[street]) / nodes[0]!.pot);
  return kind === 'all-in' || chips >= ALL_IN_FROM * table.allIn ? table.allIn : chips;
}

/**
 * Beyond the solve nobody knows the right play, so one simple rule has to do: he never bets, and calls when his hand wins often
 * enough for the price. What he wins against is the range with which the player came to the last solved street.
 */
function choiceByPotOdds({ spot, solve, link, cards, table }: OpponentTurn): Choice {
  const { board, pot, toCall } = table;
  if (toCall === 0) return 'call';
  const [root] = solve.viewer.nodes;
  const range = root![`range_${spot.heroSide}`].map(({ combo, reach }) => ({ combo, weight: reach }));
  const solvedBoard = board.map(card => renameSuits(card, reverseSuits(link.suitMap)));
  const equity = comboEquityVsRange(inSuitsOfSolve(cards, link.suitMap), range, solvedBoard)?.equity ?? 0;
  return equity >= toCall / (pot + toCall) ? 'call' : 'fold';
}

const inSuitsOfSolve = (cards: readonly Card[], suitMap: SuitMap) =>
  orderedCombo(renameSuits(cards.join(''), reverseSuits(suitMap)));
