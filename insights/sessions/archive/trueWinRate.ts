import { confidenceOf, type ReportConfidence, rateText, signed } from '../figures';

/** What the cash games bring, and how far chance may have moved it. Rates are in big blinds for 100 hands. */
export type TrueWinRate = {
  bbPer100: number;
  /** The true rate lies between these two with a probability of 95%. */
  ciLow: number;
  ciHigh: number;
  totalHands: number;
  confidence: ReportConfidence;
  bodyCopy: string;
};

/** The results of single hands, added up. */
export type ResultSums = { hands: number; sumBb: number; sumOfSquares: number };

const CONFIDENCE = { least: 2000, high: 5000 };

export function buildTrueWinRate({ hands, sumBb, sumOfSquares }: ResultSums): TrueWinRate | null {
  if (hands === 0) return null;
  const mean = sumBb / hands;
  // Equal results can leave a tiny negative rest.
  const variance = Math.max(0, sumOfSquares - hands * mean * mean) / Math.max(1, hands - 1);
  const rate = 100 * mean;
  const halfWidth = ((1.96 * Math.sqrt(variance)) / Math.sqrt(hands)) * 100;
  const [ciLow, ciHigh] = [rate - halfWidth, rate + halfWidth];
  return {
    bbPer100: rate,
    ciLow,
    ciHigh,
    totalHands: hands,
    confidence: confidenceOf(hands, CONFIDENCE),
    bodyCopy:
      `Your cash results land at ${rateText(rate)}, but variance means your real edge sits somewhere in a wide band. ` +
      `The truth is 95% likely between ${signed(ciLow)} and ${signed(ciHigh)} bb/100. Don't move up on a hot month.`,
  };
}
