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
  const confidence = confidenceOf(hands, CONFIDENCE);
  return {
    bbPer100: rate,
    ciLow,
    ciHigh,
    totalHands: hands,
    confidence,
    bodyCopy:
      `Your cash results land at ${rateText(rate)}, but variance means your real edge sits somewhere in a wide band. ` +
      `The truth is 95% likely between ${signed(ciLow)} and ${signed(ciHigh)} bb/100. ` +
      adviceOf(confidence === 'insufficient' ? 0 : ciHigh < 0 ? -1 : ciLow > 0 ? 1 : 0),
  };
}

/** Where the whole band lies on one side of zero, that is what the hands say. */
const adviceOf = (side: -1 | 0 | 1) =>
  side === 0
    ? "Don't move up on a hot month."
    : side < 0
      ? 'Even at its best end you lose, so this is more than bad luck.'
      : 'Even at its worst end you win, so this is more than good luck.';
