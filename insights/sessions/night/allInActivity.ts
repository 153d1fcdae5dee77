import { VOV_ACTION, VOV_STREET } from '../../../classification/dimensions';
import { sum } from '../../../figures/sums';
import type { AllInEv } from './allInEv';

/** How often the hero's stack went in, and how it ended. */
export type AllInActivity = AllInEv & {
  pots: number;
  won: number;
  lost: number;
  /** Hands in which the hero moved all-in: before the flop as the first raise, over a raise, or otherwise. */
  shoves: number;
  openShoves: number;
  reShoves: number;
  /** Hands in which he only called somebody's all-in. */
  callOffs: number;
  netBb: number;
};

/** The hero's decision to put in his stack, or to call for somebody's. */
export type AllInDecision = { handId: number; street: number; facing: number; action: number };

export function summarizeAllIns(
  decisions: AllInDecision[],
  resultOf: (handId: number) => number,
  allInEv: AllInEv,
): AllInActivity | null {
  const handsWith = (isWanted: (decision: AllInDecision) => boolean) =>
    new Set(decisions.filter(isWanted).map(({ handId }) => handId));
  const isJam = ({ action }: AllInDecision) => action === VOV_ACTION.JAM;
  const preflopJamsFacing = (facing: number) =>
    handsWith(decision => isJam(decision) && decision.street === VOV_STREET.preflop && decision.facing === facing).size;

  const hands = handsWith(() => true);
  const shoves = handsWith(isJam).size;
  if (hands.size === 0) return null;
  const results = [...hands].map(resultOf);
  return {
    pots: hands.size,
    won: results.filter(bb => bb > 0).length,
    lost: results.filter(bb => bb < 0).length,
    shoves,
    openShoves: preflopJamsFacing(VOV_ACTION.NONE),
    reShoves: preflopJamsFacing(VOV_ACTION.RAISE),
    callOffs: hands.size - shoves,
    netBb: sum(results),
    ...allInEv,
  };
}
