import type { Card } from '../poker/cards';
import { liveCombosOfClass } from '../poker/startingHands';
import { cardsOf } from '../study/archetype';
import { type FlopProblem, flopProblemOf } from '../study/flopProblem';
import { type FlopSpot, flopSpotOf, isRefusal } from '../study/flopSpot';
import type { DrillSpot } from './drillSpot';
import { spotRecordOf } from './spotHand';

/** How a pot was made: its type, who opened, and who called or raised him. */
export type DrillLine = 'SRP BTN BB' | 'SRP HJ BTN' | 'SRP SB BB' | '3BP BTN BB' | '3BP CO BTN' | '4BP BTN BB';

/** What two players of this line have to solve on a flop. */
export function flopOfLine(line: DrillLine, board: Card[]): FlopProblem {
  const [potType, heroPosition, villainPosition] = line.split(' ');
  const place: DrillSpot = {
    _id: '',
    potType,
    heroPosition,
    villainPosition,
    gameType: 'cash',
    board,
    heroCards: '????',
  };
  const spot = flopSpotOf(spotRecordOf(place));
  if (isRefusal(spot)) throw new Error(`flopOfLine: ${line} can't be solved: ${spot.reason}`);
  return flopProblemOf({ ...spot, heroCards: anyHand(spot) });
}

/** A hand from outside the range would become a part of the problem. */
function anyHand({ players, heroSide, board }: FlopSpot): [Card, Card] {
  const [combo] = Object.keys(players[heroSide].range).flatMap(handClass => liveCombosOfClass(handClass, board));
  return cardsOf(combo!);
}
