import { errorsOf } from '../findings/chance';

/** The results of single hands, added up. */
export type ResultSums = { hands: number; sumBb: number; sumOfSquares: number };

/** How far the results of single hands differ. */
export const varianceOf = ({ hands, sumBb, sumOfSquares }: ResultSums) =>
  // Equal results can leave a tiny negative rest.
  hands === 0 ? 0 : Math.max(0, sumOfSquares - (sumBb * sumBb) / hands) / Math.max(1, hands - 1);

/** Standard errors to both sides of a rate, between which the true one lies with a probability of 95%. */
const LIKELY = 1.96;

/** So far may chance have moved the rate of so many hands to either side, in big blinds for 100. */
export const chanceBb = (hands: number, variance: number, errors = LIKELY) =>
  errors * Math.sqrt(variance / hands) * 100;

/** The variance of cash games, for where the results of single hands are not at hand. */
const USUAL_VARIANCE = 81;

/** All of a result comes from the hands with money in, about every fourth. */
const POT_SHARE = 4;

/** How far the results of pots differ that somebody played. */
const POT_VARIANCE = POT_SHARE * USUAL_VARIANCE;

/** The same for what he won on average in pots that he played. The best of many such results must be so much the better. */
export const isTellingResult = (avgBb: number, pots: number, results = 1) =>
  Math.abs(avgBb * 100) > chanceBb(pots, POT_VARIANCE, errorsOf(results));
