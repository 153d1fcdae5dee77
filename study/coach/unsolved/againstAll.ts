import { sumOf } from '../../../figures/sums';
import type { Card } from '../../../poker/cards';
import { equityTable } from '../../../poker/rangeEquity';
import type { WeightedCombo } from '../../../poker/weightedCombos';
import { withoutCards } from '../../strongest';
import { partOf } from '../spot/ranges';
import type { LikelyHands, Rival } from './likelyHands';
import { shareOfDeed } from './playedAfterFlop';

/** How a hand does against everybody who is left. Shares from 0 to 1. */
export type Results = {
  /** Against who is in for the bet, and who may still call it. */
  equity: number;
  /** How often a bet or raise of the player's makes all of them fold, and what his hand wins when it is called. */
  folds: number;
  called: number;
  /** The hands that mostly call it. */
  payers: WeightedCombo[];
};

/** `potShare` is the size of the player's own bet or raise, in pots. */
export function resultsOf({ combo, node, rivals, input: { potOdds } }: LikelyHands, potShare: number): Results {
  const callsBet = callShareAt(node.board, potOdds.betAmountBB / potOdds.potBB);
  const callsOwn = callShareAt(node.board, potShare);
  const met = rivals.map(rival => {
    const against = meeting(combo, node.board, rival);
    return { bet: against(rival.isIn ? () => 1 : callsBet), own: against(callsOwn) };
  });
  /** Whoever folds is beaten, and whoever calls has to be. */
  const wonFrom = (one: 'bet' | 'own') =>
    met.reduce((won, { [one]: { share, equity } }) => won * (1 - share + share * equity), 1);
  const folds = met.reduce((product, { own }) => product * (1 - own.share), 1);
  return {
    equity: wonFrom('bet'),
    folds,
    called: folds < 1 ? (wonFrom('own') - folds) / (1 - folds) : 1,
    payers: met.flatMap(({ own }) => own.payers),
  };
}

/** How often somebody goes on, by how often he does so with each hand, and what the player wins from him then. */
function meeting(combo: string, board: readonly Card[], { held }: Rival) {
  const range = withoutCards(
    held.map(one => ({ combo: one.combo, weight: one.reach })),
    combo,
  );
  const hands = range.map(one => one.combo);
  const { equities } = equityTable(combo, hands, board);
  return (shareOf: (combo: string) => number) => {
    const going = range.map(one => ({ ...one, weight: one.weight * shareOf(one.combo) }));
    const weight = sumOf(going, one => one.weight);
    const won = sumOf([...going.keys()], i => going[i]!.weight * equities[i]!);
    const payers = going.filter((one, i) => one.weight >= range[i]!.weight / 2);
    return { payers, share: partOf(going, range), equity: weight > 0 ? won / weight : 1 };
  };
}

/** How often each hand calls a bet of such a share of the pot. */
const callShareAt = (board: readonly Card[], potShare: number) =>
  shareOfDeed({ type: 'call', times: 1 + potShare / (1 + potShare), others: 1 }, board);

/** With which of his hands somebody is likely to call a bet of such a share of the pot. */
export function payersOf(range: readonly WeightedCombo[], board: readonly Card[], potShare: number): WeightedCombo[] {
  const callShareOf = callShareAt(board, potShare);
  return range.map(({ combo, weight }) => ({ combo, weight: weight * callShareOf(combo) }));
}
