import { roundTo } from '../figures/rounding';

type Flagged = { evLoss?: number | string };

/** What the mistakes and inaccuracies of a hand cost together, in big blinds. */
export const lossOfHand = (
  analysis:
    | { mistakes?: readonly Flagged[] | undefined; inaccuracies?: readonly Flagged[] | undefined }
    | null
    | undefined,
): number => {
  const { mistakes = [], inaccuracies = [] } = analysis ?? {};
  return roundTo(
    [...mistakes, ...inaccuracies].reduce((sum, { evLoss }) => sum + (Number(evLoss) || 0), 0),
    2,
  );
};

/** "−2.8bb", for the place beside "Mistake" and "Inaccuracy". Null where nobody has a price. */
export const lossText = (lossBb: number | null | undefined): string | null =>
  lossBb ? `−${roundTo(lossBb, lossBb < 0.1 ? 2 : 1)}bb` : null;
