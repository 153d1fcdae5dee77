import { roundTo } from '../../../figures/rounding';
import type { HandRecord, ScriptAction } from '../../../handHistory/handRecord';
import { otherSide } from '../../../poker/solverNode';
import { orderedCombo } from '../../../solver/hands';
import { BIG_BLIND_CHIPS, type StreetNode, type StreetReach } from '../../../solver/street';
import type { HeroDecision, SnapshotInput } from '../../heroDecisions';
import { normalizePositionName } from '../../seatLabels';
import { likelyRange } from './likelyRange';

/** A decision between two that no solve knows, with what both are likely to hold. */
export type LikelyHands = {
  node: StreetNode;
  combo: string;
  opponent: string;
  input: SnapshotInput;
};

/** Null where the other one isn't known. */
export function likelyHandsAt(hand: HandRecord, { input: played, actionIndex }: HeroDecision): LikelyHands | null {
  const input = withChipsLeft(hand, played, actionIndex);
  const { next_to_act: actor, board, stack_bb: leftBb, potOdds, positions } = input;
  const hero = hand.info.heroSeatIndex;
  const opponent = positions[otherSide(actor)];
  const his = hand.playerChips.findIndex(({ pos }) => normalizePositionName(pos) === normalizePositionName(opponent));
  if (his < 0 || his === hero) return null;
  const held = (player: number): StreetReach[] =>
    likelyRange(hand, player, actionIndex, board).map(({ combo, weight }) => ({
      combo: orderedCombo(combo),
      reach: weight,
      root_weight: weight,
    }));
  const sides = { [actor]: held(hero), [otherSide(actor)]: held(his) } as Record<typeof actor, StreetReach[]>;
  const chips = Math.round(leftBb * BIG_BLIND_CHIPS);
  return {
    opponent,
    input,
    combo: orderedCombo(hand.preflopSummary.cards!.card1 + hand.preflopSummary.cards!.card2),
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
      pot: Math.round(potOdds.potBB * BIG_BLIND_CHIPS),
      stack_oop: chips,
      stack_ip: chips,
    },
  };
}

/** With what both have left after a call. Against a bet beyond the player's own stack that is nothing. */
function withChipsLeft({ actionScript, header }: HandRecord, input: SnapshotInput, actionIndex: number): SnapshotInput {
  const stackBb = (actionScript[actionIndex] as ScriptAction).action.chips / header.bb;
  const ownBb = Math.max(0, roundTo(stackBb - input.potOdds.betAmountBB, 2));
  return { ...input, stack_bb: Math.min(input.stack_bb, ownBb) };
}
