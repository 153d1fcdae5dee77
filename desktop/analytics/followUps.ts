import { VOV_ACTION, VOV_STREET } from '../../classification/dimensions';
import { spotTypeId } from '../../classification/spotIds';
import { type Decisions, selectDecisions } from './decisions';

/**
 * What came after some of the hero's bets or raises, as percentages of them. The decisions are given by their places. Null is a
 * share of nothing.
 */

const FACE_3BET = spotTypeId('PREFLOP_FACE_3BET');
const FACE_4BET = spotTypeId('PREFLOP_FACE_4BET');

export function afterRaises(decisions: Decisions, rows: Uint32Array) {
  const { handId, sawFlop, resultBbX100 } = decisions;
  const isIn = (spotType: number) => {
    const hands = new Set(selectDecisions(decisions, { spotType }).map(row => handId[row]!));
    return (row: number) => hands.has(handId[row]!);
  };
  return {
    threeBetAgainstPct: shareOf(rows, isIn(FACE_3BET)),
    fourBetAgainstPct: shareOf(rows, isIn(FACE_4BET)),
    wonWhenSawFlopPct: shareOf(
      rows,
      row => resultBbX100[row]! > 0,
      row => sawFlop[row] === 1,
    ),
    avgRaiseSizeBb: null,
    foldElicitedPct: null,
  };
}

export function afterBets(decisions: Decisions, rows: Uint32Array) {
  const { street, response } = decisions;
  return {
    foldElicitedPct: shareOf(rows, row => (response[row]! & 1) === 0),
    raiseAgainstPct: shareOf(rows, row => (response[row]! & 2) > 0),
    followThroughPct: shareOf(
      rows,
      row => betsNextStreet(decisions, row),
      row => street[row]! < VOV_STREET.river,
    ),
  };
}

/** The decisions of a hand stand side by side, in their order. */
function betsNextStreet({ count, handId, street, action }: Decisions, row: number): boolean {
  for (let next = row + 1; next < count && handId[next] === handId[row]; next++) {
    if (street[next] === street[row]! + 1 && action[next]! >= VOV_ACTION.BET) return true;
  }
  return false;
}

/** Of those that count. Written as a loop, since filtering a typed array takes many times as long. */
function shareOf(rows: Uint32Array, holds: (row: number) => boolean, counts: (row: number) => boolean = () => true) {
  let [all, held] = [0, 0];
  for (let i = 0; i < rows.length; i++) {
    if (!counts(rows[i]!)) continue;
    all++;
    if (holds(rows[i]!)) held++;
  }
  return all === 0 ? null : (held / all) * 100;
}
