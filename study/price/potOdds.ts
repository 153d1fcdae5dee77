import { roundTo } from '../../figures/rounding';
import { actionSizeOf, isSizedAggression } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import type { StreetNode } from '../../solver/street';

/** The price of a call. Fractions, unless the name says otherwise. */
export type PotOdds =
  | { isFacingBet: false; betAmountBB: 0; potBB: number; requiredEquity: 0 }
  | {
      isFacingBet: true;
      isFacingRaise: boolean;
      /** To call. */
      betAmountBB: number;
      /** With the bet. */
      potBB: number;
      potBeforeBetBB: number;
      /** What the raise went to. */
      raiseToBB?: number;
      potOdds: number;
      requiredEquity: number;
      impliedOddsPercentage: number;
      /** "3.0:1" */
      potOddsRatio: string;
      potOddsCategory: PotOddsCategory;
      isGoodPotOdds: boolean;
      mdf_if_heads_up: number;
    };
export type PotOddsCategory = 'EXCELLENT' | 'GOOD' | 'FAIR' | 'POOR';

export type FacedBet = {
  toCallBb: number;
  /** What the last bet or raise added to the pot. */
  addedBb: number;
  /** Null for a bet. */
  raiseToBb: number | null;
};

export function potOddsOf(potBb: number, faced: FacedBet | null): PotOdds {
  if (!faced) return { isFacingBet: false, betAmountBB: 0, potBB: roundTo(potBb, 2), requiredEquity: 0 };
  const { toCallBb, addedBb, raiseToBb } = faced;
  const needed = toCallBb / (potBb + toCallBb);
  const potBeforeBb = potBb - addedBb;
  const category = potOddsCategory(needed);
  return {
    isFacingBet: true,
    isFacingRaise: raiseToBb !== null,
    betAmountBB: roundTo(toCallBb, 2),
    potBB: roundTo(potBb, 2),
    potBeforeBetBB: roundTo(potBeforeBb, 2),
    ...(raiseToBb !== null && { raiseToBB: roundTo(raiseToBb, 2) }),
    potOdds: roundTo(needed, 3),
    requiredEquity: roundTo(needed, 3),
    impliedOddsPercentage: roundTo(needed * 100, 1),
    potOddsRatio: `${(potBb / toCallBb).toFixed(1)}:1`,
    potOddsCategory: category,
    isGoodPotOdds: isGoodPrice(category),
    mdf_if_heads_up: roundTo(potBeforeBb / potBb, 3),
  };
}

/** In equity that a call needs. More than two pots are bet by people for reasons of their own, and a solve knows none of them. */
export const DEAR_FROM = 0.4;

/** Whether a bet or raise to so many chips asks that much of the other player, at a node of a solve. */
type BetPlace = Pick<StreetNode, 'pot' | 'history' | 'stack_oop' | 'stack_ip'>;
export function isDearBet({ pot, history, stack_oop, stack_ip }: BetPlace, chips: number): boolean {
  const faced = actionSizeOf(history.at(-1) ?? '');
  const own = faced - Math.abs(stack_oop - stack_ip);
  const toCall = chips - faced;
  return toCall / (pot + chips - own + toCall) > DEAR_FROM;
}

/** Whether somebody often bets so much there in the solve. It can't say how often people do, since it doesn't know their reasons. */
export const makesDearBets = ({ menu, aggregate, ...place }: BetPlace & Pick<StreetNode, 'menu' | 'aggregate'>) =>
  menu.some((code, i) => isSizedAggression(code) && aggregate[i]! >= OFTEN && isDearBet(place, actionSizeOf(code)));
const OFTEN = 0.05;

/** "28.3%" */
export const percentOf = (share: number) => `${roundTo(share * 100, 1)}%`;

/** All that there is to say where nobody knows what the others hold. Null without a bet to call. */
export const neededEquity = (odds: PotOdds): string | null =>
  odds.isFacingBet ? `A call needs ${odds.impliedOddsPercentage}% equity.` : null;

const CATEGORIES: { below: number; category: PotOddsCategory }[] = [
  { below: 0.25, category: 'EXCELLENT' },
  { below: 0.33, category: 'GOOD' },
  { below: 0.5, category: 'FAIR' },
  { below: Number.POSITIVE_INFINITY, category: 'POOR' },
];

export const potOddsCategory = (needed: number) => CATEGORIES.find(({ below }) => needed < below)!.category;

export const isGoodPrice = (category = '') => ['EXCELLENT', 'VERY_GOOD', 'GOOD'].includes(category);

/** The same at any node of a solve. */
export function nodePotOdds(nodes: readonly StreetNode[], node: StreetNode): PotOdds {
  const toCall = Math.abs(node.stack_oop - node.stack_ip);
  if (toCall === 0) return potOddsOf(chipsToBb(node.pot), null);
  const before = nodes.find(
    ({ history }) => history.length === node.history.length - 1 && history.every((code, i) => code === node.history[i]),
  )!;
  const [root] = nodes as [StreetNode];
  const raiseTo = root.stack_oop - Math.min(node.stack_oop, node.stack_ip);
  const isRaise = before.stack_oop !== before.stack_ip;
  return potOddsOf(chipsToBb(node.pot), {
    toCallBb: chipsToBb(toCall),
    addedBb: chipsToBb(node.pot - before.pot),
    raiseToBb: isRaise ? chipsToBb(raiseTo) : null,
  });
}
