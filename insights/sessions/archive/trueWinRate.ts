import { bbPer100, confidenceOf, type ReportConfidence, rateText, signed } from '../figures';
import { chanceBb, type ResultSums, varianceOf } from '../rateRange';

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

const CONFIDENCE = { least: 2000, high: 5000 };

export function buildTrueWinRate(results: ResultSums): TrueWinRate | null {
  const { hands, sumBb } = results;
  if (hands === 0) return null;
  const rate = bbPer100(sumBb, hands);
  const halfWidth = chanceBb(hands, varianceOf(results));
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
