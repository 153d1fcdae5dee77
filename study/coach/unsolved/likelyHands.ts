import { roundTo } from '../../../figures/rounding';
import type { BettingStreet, HandRecord, ScriptAction } from '../../../handHistory/handRecord';
import { chipsToBb } from '../../../poker/numberFormats';
import { otherSide } from '../../../poker/solverNode';
import { orderedCombo } from '../../../solver/hands';
import { BIG_BLIND_CHIPS, type StreetNode, type StreetReach } from '../../../solver/street';
import type { HeroDecision, SnapshotInput } from '../../heroDecisions';
import type { PotOdds } from '../../price/potOdds';
import { rangeBefore, solvedBettors } from '../../price/strongHands';
import { normalizePositionName } from '../../seatLabels';
import { likelyRange } from './likelyRange';
import { type Deed, deedsBefore, shareOfDeed } from './playedAfterFlop';

/** A decision that no solve knows, with what everybody is likely to hold. */
export type LikelyHands = {
  /** Between the player and the one who counts. */
  node: StreetNode;
  combo: string;
  opponent: string;
  input: SnapshotInput;
  /** Everybody else who is left, that one first. */
  rivals: Rival[];
};
export type Rival = {
  held: StreetReach[];
  /** He has bet or called on this street. */
  isIn: boolean;
};

/** Null where the other one isn't known. */
export function likelyHandsAt(hand: HandRecord, { input: played, actionIndex }: HeroDecision): LikelyHands | null {
  const input = withChipsLeft(hand, played, actionIndex);
  const { next_to_act: actor, board, stack_bb: leftBb, potOdds, positions } = input;
  const hero = hand.info.heroSeatIndex;
  const opponent = positions[otherSide(actor)];
  const his = hand.playerChips.findIndex(({ pos }) => normalizePositionName(pos) === normalizePositionName(opponent));
  if (his < 0 || his === hero) return null;
  const { street } = hand.actionScript[actionIndex] as ScriptAction & { street: BettingStreet };
  const others = remainingAt(hand, actionIndex).filter(player => player !== hero && player !== his);
  const bettor = { playerIndex: his, street, others: others.length + 1 };
  const deeds = withFacedBet(deedsBefore(hand, actionIndex), bettor, input);
  const held = (player: number) => likelyRange(hand, player, actionIndex, { board, deeds });
  const rivals = [his, ...others].map(player => ({
    held: held(player),
    isIn: deeds.some(deed => deed.playerIndex === player && deed.street === street),
  }));
  const chips = Math.round((leftBb + potOdds.betAmountBB) * BIG_BLIND_CHIPS);
  return {
    opponent,
    input,
    rivals,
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
      ...({ [`range_${actor}`]: held(hero), [`range_${otherSide(actor)}`]: rivals[0]!.held } as Pick<
        StreetNode,
        'range_oop' | 'range_ip'
      >),
      board,
      pot: Math.round(potOdds.potBB * BIG_BLIND_CHIPS),
      stack_oop: chips,
      stack_ip: chips,
    },
  };
}

/**
 * The same at a decision that a solve has but can't judge. It still tells with which hands the other one bets, unless it hardly ever does so:
 * then he bets as most players do, from what he came to the street with.
 */
export function handsInSolve(node: StreetNode, combo: string, input: SnapshotInput): LikelyHands {
  const { potOdds, positions, next_to_act } = input;
  const solved = solvedBettors(node);
  const came = rangeBefore(node, otherSide(node.actor));
  const shareOf = potOdds.isFacingBet ? shareOfDeed({ ...betFaced(potOdds), others: 1 }, node.board) : () => 1;
  const his = solved.length > 0 ? solved : came.map(one => ({ ...one, weight: one.weight * shareOf(one.combo) }));
  const held = his.map(({ combo, weight }) => ({ combo, reach: weight, root_weight: weight }));
  const leftBb = Math.max(0, chipsToBb(node[`stack_${node.actor}`]) - potOdds.betAmountBB);
  return {
    node,
    combo,
    opponent: positions[otherSide(next_to_act)],
    input: { ...input, stack_bb: Math.min(input.stack_bb, leftBb) },
    rivals: [{ held, isIn: potOdds.isFacingBet }],
  };
}

const betFaced = ({ isFacingRaise, potBB, potBeforeBetBB }: Extract<PotOdds, { isFacingBet: true }>) => ({
  type: isFacingRaise ? ('raise' as const) : ('bet' as const),
  times: potBB / potBeforeBetBB,
});

/** The bet that is faced may be a supposed one, in place of another or of a check. */
function withFacedBet(
  deeds: Deed[],
  bettor: Pick<Deed, 'playerIndex' | 'street' | 'others'>,
  { potOdds }: SnapshotInput,
): Deed[] {
  if (!potOdds.isFacingBet) return deeds;
  const played = deeds.findLast(
    ({ playerIndex, street, type }) =>
      playerIndex === bettor.playerIndex && street === bettor.street && type !== 'call',
  );
  return [...deeds.filter(deed => deed !== played), { ...bettor, ...played, ...betFaced(potOdds) }];
}

function remainingAt({ actionScript, playerChips }: HandRecord, actionIndex: number): number[] {
  const folded = actionScript
    .slice(0, actionIndex)
    .flatMap(entry => (!entry.isNewStreet && entry.action.type === 'fold' ? entry.playerIndex : []));
  return [...playerChips.keys()].filter(player => !folded.includes(player));
}

/** With what both have left after a call. Against a bet beyond the player's own stack that is nothing. */
function withChipsLeft({ actionScript, header }: HandRecord, input: SnapshotInput, actionIndex: number): SnapshotInput {
  const stackBb = (actionScript[actionIndex] as ScriptAction).action.chips / header.bb;
  const ownBb = Math.max(0, roundTo(stackBb - input.potOdds.betAmountBB, 2));
  return { ...input, stack_bb: Math.min(input.stack_bb, ownBb) };
}
