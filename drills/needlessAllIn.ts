import { actionKindOf, actionSizeOf } from '../poker/actionCodes';
import type { SolveCombo } from '../poker/solverNode';
import type { StreetNode } from '../solver/street';
import { LEAST_SHARE } from '../study/nextStreet';

/** In pots. Players know smaller all-ins from the table. */
const LARGE_FROM = 2;
/** In pots, too: what such an all-in has to win more than another bet. */
const LEAST_GAIN = 0.01;

/**
 * How often a hand takes each action of a node, without an all-in of many pots on the river that wins hardly more than another bet.
 * Whether it does is judged for all hands that move in: if the strong ones alone went on doing so, a call that the solve knows as
 * right would always lose. Each of them then makes the bet that is best for it, among those that the player knows of this range.
 */
export function playWithoutNeedlessAllIn(node: StreetNode, held: SolveCombo): number[] {
  const { menu, board, pot, aggregate, combos } = node;
  const allIn = menu.findIndex(code => actionKindOf(code) === 'all-in');
  const bets = menu.flatMap((code, place) =>
    actionKindOf(code) === 'bet' && aggregate[place]! >= LEAST_SHARE ? [place] : [],
  );
  const isLarge = allIn !== -1 && actionSizeOf(menu[allIn]!) > LARGE_FROM * pot;
  if (board.length < 5 || !isLarge || bets.length === 0) return held.frequencies;

  const bestBetOf = ({ action_ev: evs }: SolveCombo) =>
    bets.reduce((best, place) => (evs![place]! > evs![best]! ? place : best));
  let [gain, movedIn] = [0, 0];
  for (const combo of Object.values(combos).flat()) {
    const weight = combo.input_weight * combo.frequencies[allIn]!;
    gain += weight * (combo.action_ev![allIn]! - combo.action_ev![bestBetOf(combo)]!);
    movedIn += weight;
  }
  if (gain > LEAST_GAIN * pot * movedIn) return held.frequencies;

  const played = [...held.frequencies];
  played[bestBetOf(held)]! += played[allIn]!;
  played[allIn] = 0;
  return played;
}
