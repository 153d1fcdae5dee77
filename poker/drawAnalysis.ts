import { type Card, type CardsInput, normalizeBoard, normalizeHoleCards } from './cards';
import { type FlushDraw, findFlushDraws } from './flushDraws';
import type { HandCategory } from './solvedHand';
import {
  type BackdoorStraightDraw,
  findBackdoorStraightDraw,
  findStraightDraw,
  type StraightDraw,
} from './straightDraws';

export type DrawAnalysis = {
  flushDraws: FlushDraw[];
  primaryFlushDraw: FlushDraw | null;
  straightDraw: StraightDraw | null;
  backdoorStraightDraw: BackdoorStraightDraw | null;
  /** A flush draw and a straight draw at once; a backdoor draw does not count. */
  isComboDraw: boolean;
  /** The cards that complete a draw at once, each counted once. */
  immediateOutCards: Card[];
  immediateOutCount: number;
  /** The cards that complete both draws. */
  overlapOutCards: Card[];
  labels: DrawClass[];
};

export type DrawClass = FlushDraw['label'] | StraightDraw['label'] | BackdoorStraightDraw['type'];

/** What a player can still make of his hand. `made` is what he has already: nobody draws to less than that. */
export function analyzeDraws(holeCards: CardsInput, board: CardsInput, made: HandCategory): DrawAnalysis {
  const [hole, boardCards] = [normalizeHoleCards(holeCards), normalizeBoard(board)];
  const flushDraws = findFlushDraws(hole, boardCards, made);
  const straightDraw = findStraightDraw(hole, boardCards, made);
  const backdoorStraightDraw = straightDraw ? null : findBackdoorStraightDraw(hole, boardCards, made);

  const flushOuts = flushDraws.flatMap(draw => draw.outCards);
  const straightOuts = straightDraw?.outCards ?? [];
  const immediateOutCards = [...new Set([...flushOuts, ...straightOuts])].sort();
  return {
    flushDraws,
    primaryFlushDraw: flushDraws[0] ?? null,
    straightDraw,
    backdoorStraightDraw,
    isComboDraw: straightDraw !== null && flushDraws.some(draw => draw.type === 'flush_draw'),
    immediateOutCards,
    immediateOutCount: immediateOutCards.length,
    overlapOutCards: flushOuts.filter(card => straightOuts.includes(card)).sort(),
    labels: [...flushDraws.map(draw => draw.label), straightDraw?.label, backdoorStraightDraw?.type].filter(
      label => label !== undefined,
    ),
  };
}
