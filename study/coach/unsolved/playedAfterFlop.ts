import type { BettingStreet, HandRecord, ScriptAction } from '../../../handHistory/handRecord';
import type { Card } from '../../../poker/cards';
import { handArchetypeOf } from '../../archetype';
import { isDecision } from '../../handActions';
import { standingOn, surenessOf } from '../../strengths';

/** What somebody did after the flop, as far as it tells his hands. */
export type Deed = {
  playerIndex: number;
  street: BettingStreet;
  type: keyof typeof PLAYED_WITH;
  /** So many times as large as before the pot is with it. */
  times: number;
  /** Who could still answer it, or had bet. */
  others: number;
};

/**
 * So many of all hands beat the one with which every second player does that, and so many of all weaker ones are played alike: `less` of
 * them, and every draw. Both hold for a bet of next to nothing, and shrink with what the pot grows by, the bluffs faster.
 */
const PLAYED_WITH = {
  call: { beatenBy: 0.08, less: 0.45 },
  bet: { beatenBy: 0.24, less: 0.4 },
  raise: { beatenBy: 0.05, less: 0.1 },
};

/** So few hands beat one for which nobody waits for better ones, however much is bet. */
const BEST = 0.015;

/** How often each hand is played so. Who bets into several players, or raises them, has the better hands for it. */
export function shareOfDeed({ type, times, others }: Omit<Deed, 'playerIndex' | 'street'>, board: readonly Card[]) {
  const { beatenBy, less } = PLAYED_WITH[type];
  const mostBeaten = Math.max(BEST, beatenBy / times / (type === 'call' ? 1 : Math.sqrt(others)));
  const standingOf = standingOn(board);
  return (combo: string): number => {
    const isGood = surenessOf(standingOf(combo), mostBeaten);
    return isGood + ((1 - isGood) * (isDrawing(combo, board) ? 1 : less)) / times ** 2;
  };
}

const isDrawing = (combo: string, board: readonly Card[]) =>
  board.length < 5 &&
  handArchetypeOf(combo, board).drawFlags.some(flag => flag !== 'BACKDOOR_FD' && flag !== 'GUTSHOT');

/** All bets, raises and calls after the flop until then. A check tells nothing. */
export function deedsBefore({ actionScript, playerChips }: HandRecord, actionIndex: number): Deed[] {
  const left = new Set(playerChips.keys());
  return actionScript.slice(0, actionIndex).flatMap((entry): Deed[] => {
    if (entry.isNewStreet || !isDecision(entry)) return [];
    const { action, playerIndex, street } = entry as ScriptAction & { street: BettingStreet };
    if (action.type === 'fold') left.delete(playerIndex);
    if (street === 'preflop' || !(action.type in PLAYED_WITH)) return [];
    const paid = action.chips - action.chipsAfter;
    const times = 1 + paid / action.pot!;
    return [{ playerIndex, street, type: action.type as Deed['type'], times, others: left.size - 1 }];
  });
}
