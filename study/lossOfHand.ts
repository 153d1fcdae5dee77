import { roundTo } from '../figures/rounding';
import { sumOf } from '../figures/sums';

type Flag = { evLoss?: number | string };
type Graded = { mistakes?: readonly Flag[] | undefined; inaccuracies?: readonly Flag[] | undefined };

/** What the mistakes and inaccuracies of a hand cost together, in big blinds. */
export function lossOfHand(analysis: Graded | null | undefined): number {
  const { mistakes = [], inaccuracies = [] } = analysis ?? {};
  return roundTo(
    sumOf([...mistakes, ...inaccuracies], ({ evLoss }) => Number(evLoss) || 0),
    2,
  );
}

/** "−2.8bb", for the place beside "Mistake" and "Inaccuracy". Null where nobody has a price. */
export const lossText = (lossBb: number | null | undefined): string | null =>
  lossBb ? `−${roundTo(lossBb, lossBb < 0.1 ? 2 : 1)}bb` : null;
