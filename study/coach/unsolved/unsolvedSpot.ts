import { roundTo } from '../../../figures/rounding';
import type { HandRecord } from '../../../handHistory/handRecord';
import { otherSide } from '../../../poker/solverNode';
import { orderedCombo } from '../../../solver/hands';
import { normalizePositionName } from '../../seatLabels';
import { type AskedDecision, type DecisionSpot, opponentIn } from '../decisionSpot';
import { stackIn } from '../ownBet';
import { likelyRange } from './likelyRange';

/** The decision with what both have left after a call. Against a bet beyond the player's own stack that is nothing. */
export function withChipsLeft(hand: HandRecord, { input, ...decision }: AskedDecision): AskedDecision {
  const ownBb = Math.max(0, roundTo(stackIn(hand, { input, ...decision }) - input.potOdds.betAmountBB, 2));
  return { ...decision, input: { ...input, stack_bb: Math.min(input.stack_bb, ownBb) } };
}

/**
 * A decision between two that no solve knows, with what both are likely to hold. What answers a bet that the solver never makes goes by the
 * price and these hands alone, and so it can answer this one, too.
 */
export function unsolvedSpot(hand: HandRecord, decision: AskedDecision): DecisionSpot | null {
  const { input, actionIndex } = decision;
  const { next_to_act: actor, board, stack_bb: leftBb, potOdds } = input;
  const hero = hand.info.heroSeatIndex;
  const opponent = opponentIn(input);
  const his = hand.playerChips.findIndex(({ pos }) => normalizePositionName(pos) === normalizePositionName(opponent));
  if (his < 0 || his === hero) return null;
  // Nobody has learned how often they come here.
  const held = (player: number) =>
    likelyRange(hand, player, actionIndex, board).map(({ combo, weight }) => ({
      combo: orderedCombo(combo),
      reach: 0,
      root_weight: weight,
    }));
  const chips = Math.round(leftBb * 10);
  const sides = { [actor]: held(hero), [otherSide(actor)]: held(his) } as Record<typeof actor, ReturnType<typeof held>>;
  const spot: DecisionSpot = {
    decision,
    node: {
      node_index: 0,
      history: [],
      menu: potOdds.isFacingBet ? ['F', 'C'] : ['X'],
      edges: [],
      actor,
      combos: {},
      classes: {},
      aggregate: [],
      range_oop: sides.oop,
      range_ip: sides.ip,
      board,
      pot: Math.round(potOdds.potBB * 10),
      stack_oop: chips,
      stack_ip: chips,
    },
    combo: orderedCombo(hand.preflopSummary.cards!.card1 + hand.preflopSummary.cards!.card2),
    opponent,
    grade: null,
    lineShare: 0,
    before: null,
    nodeAfter: () => null,
    at: () => spot,
    slowPlay: () => undefined,
    block: () => {
      throw new Error('unsolvedSpot: there is no solve to take a block from');
    },
  };
  return spot;
}
