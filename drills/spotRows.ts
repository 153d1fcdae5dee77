/*
 * Tells the hand up to the decision as rows of text, one for each step of `playSpot` and in the
 * same order. Blinds and folds keep their rows but are marked, so that a caller can leave them
 * out.
 */
import type { BettingStreet } from '../handHistory/handRecord';
import { amountText } from './actionTexts';
import type { DrillSpot } from './drillSpot';
import { playSpot, type SpotStep, spotStreetOf } from './spotPlay';

/** One row of how the hand came to the player's decision. */
export type SpotLineRow = {
  /**
   * The index counts through the whole hand, so two actions of one street never share an id.
   */
  id: string;
  /** A seat. */
  position: string;
  /** "Post", "Fold", "Raise", "3-Bet", "4-Bet", "Call", "Check", "Bet" or "All-In" */
  action: string;
  /** "2.5bb" */
  amount?: string;
  isHero: boolean;
  street: BettingStreet;
  isBlind?: true;
  isFold?: true;
};

/** The two blinds, then everybody's actions. */
export function buildSpotActionRows(spot: DrillSpot | null): SpotLineRow[] {
  // Without a spot there are no rows, not even the blinds.
  if (!spot) return [];
  const { seats, hero, steps } = playSpot(spot);
  return steps.map((step, i) => {
    const { street, place, type, amountBB } = step;
    // Counts the raises before the flop up to and including this step. In a 4-bet pot the raises
    // to 2.5, 10 and 27 give 1, 2 and 3.
    const raises = steps.slice(0, i + 1).filter(other => other.type === 'raise' && other.street === 'preflop').length;
    // This goes by the type and not by the word shown, so an all-in bet keeps its amount while a
    // call shows none.
    const hasAmount = type === 'post' || type === 'bet' || type === 'raise';
    return {
      id: `${street}-${i}`,
      position: seats[place]!,
      action: actionWord(step, spotStreetOf(spot) === 'preflop' ? 1 : raises),
      ...(hasAmount && { amount: `${amountText(amountBB)}bb` }),
      isHero: place === hero,
      street,
      ...(type === 'post' && { isBlind: true as const }),
      ...(type === 'fold' && { isFold: true as const }),
    };
  });
}

const WORDS = { post: 'Post', fold: 'Fold', check: 'Check', call: 'Call', bet: 'Bet', raise: 'Raise' };

/**
 * The second raise is the "3-Bet", hence the plus one. In spots before the flop the caller passes
 * 1, so there each raise reads "Raise".
 */
function actionWord({ type, street, isAllIn }: SpotStep, raises: number): string {
  // Who calls with his last chips still reads "Call".
  if (isAllIn && type !== 'call') return 'All-In';
  return type === 'raise' && street === 'preflop' && raises > 1 ? `${raises + 1}-Bet` : WORDS[type];
}
