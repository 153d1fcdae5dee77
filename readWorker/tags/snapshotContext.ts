/*
 * Restates the price and the stacks of a node read in big blinds, rounded for use in tags. The pot
 * is converted once, and the pot odds take over that same rounded figure.
 */
import { roundTo } from '../../figures/rounding';
import { chipsToBb } from '../../poker/numberFormats';
import { type PotOddsCategory, potOddsCategory } from '../../study/price/potOdds';
import type { NodePrice, NodeRead } from '../ranges/nodeRead';

/** Street, stacks and price of a decision, in big blinds. */
export type SnapshotContext = {
  street: Uppercase<NodeRead['street']>;
  potBB: number;
  effectiveStackBB: number | null;
  heroCards: string | null;
  /** Null where the hero faces no bet. */
  potOdds: TagPotOdds | null;
};

export type TagPotOdds = {
  isFacingBet: true;
  betAmountBB: number;
  potBB: number;
  potOdds: number;
  /** "3.0:1" */
  potOddsRatio: string;
  impliedOddsPercentage: number;
  potOddsCategory: PotOddsCategory;
  requiredEquity: number;
  mdf_if_heads_up: number;
  continueShare: number;
};

/**
 * The stack is won back from the ratio: an spr of 4 and a pot of 10 big blinds make 40. An unknown
 * ratio stays null, and what to assume instead is left to the reader.
 */
export function snapshotContextOf({ street, pot, spr, price }: NodeRead, heroCards: string | null): SnapshotContext {
  const potBB = roundTo(chipsToBb(pot), 1);
  return {
    street: street.toUpperCase() as SnapshotContext['street'],
    potBB,
    effectiveStackBB: spr === null ? null : roundTo(chipsToBb(spr * pot), 1),
    heroCards,
    potOdds: price && potOddsOf(price, potBB),
  };
}

function potOddsOf({ toCall, requiredEq, mdf, continueShare }: NodePrice, potBB: number): TagPotOdds {
  // With a required equity of 0.25 this is 0.25, the ratio 1 / 0.25 - 1 gives "3.0:1" and the
  // percentage is 25. Category, ratio and percentage start from the unrounded value, so rounding
  // errors don't add up.
  const needed = roundTo(requiredEq, 3);
  return {
    isFacingBet: true,
    betAmountBB: roundTo(chipsToBb(toCall), 1),
    potBB,
    potOdds: needed,
    potOddsRatio: `${roundTo(1 / requiredEq - 1, 1).toFixed(1)}:1`,
    impliedOddsPercentage: roundTo(requiredEq * 100, 1),
    potOddsCategory: potOddsCategory(requiredEq),
    requiredEquity: needed,
    mdf_if_heads_up: roundTo(mdf, 3),
    continueShare,
  };
}
