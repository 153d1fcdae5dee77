/** The results of single hands, added up. */
export type ResultSums = { hands: number; sumBb: number; sumOfSquares: number };

/** How far the results of single hands differ. */
export const varianceOf = ({ hands, sumBb, sumOfSquares }: ResultSums) =>
  // Equal results can leave a tiny negative rest.
  hands === 0 ? 0 : Math.max(0, sumOfSquares - (sumBb * sumBb) / hands) / Math.max(1, hands - 1);

/** Standard errors to both sides of a rate, between which the true one lies with a probability of 95%. */
const LIKELY = 1.96;

/** So far may chance have moved the rate of so many hands to either side, in big blinds for 100. */
export const chanceBb = (hands: number, variance: number) => LIKELY * Math.sqrt(variance / hands) * 100;
