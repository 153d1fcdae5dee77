/*
 * Condenses hand records into counts, shares in percent and results in big blinds, all taken from
 * the `info` of each record. Nothing is kept between calls, so a changed list is counted again as
 * a whole. The empty figures come from the same calculation and so have the same fields.
 */
import { sum } from '../figures/sums';
import type { HandRecord } from './handRecord';

/** The hero's figures over a list of hands. */
export type SessionStats = {
  handCount: number;
  vpipHands: number;
  pfrHands: number;
  threeBetHands: number;
  vpipPct: number;
  pfrPct: number;
  /** Of the hands in which he could 3-bet. */
  threeBetPct: number;
  totalWinLossBB: number;
  avgWinLossBB: number;
  biggestWinBB: number;
  biggestLossBB: number;
};

export function calculateSessionStats(records: HandRecord[]): SessionStats {
  // A flag that is missing counts as not set.
  const countOf = (flag: 'isVPIP' | 'isPFR' | 'isHero3B' | 'isHero3BOpp') =>
    records.filter(({ info }) => info[flag]).length;
  // A hand without a result counts as 0 and still weighs in the average.
  const results = records.map(({ info }) => info.heroWinningBB ?? 0);
  const handCount = records.length;
  const vpipHands = countOf('isVPIP');
  const pfrHands = countOf('isPFR');
  const threeBetHands = countOf('isHero3B');
  const totalWinLossBB = sum(results);
  // Both extremes start from 0, so a session of losses alone has a biggest win of 0, and one of
  // wins alone a biggest loss of 0.
  return {
    handCount,
    vpipHands,
    pfrHands,
    threeBetHands,
    vpipPct: percentage(vpipHands, handCount),
    pfrPct: percentage(pfrHands, handCount),
    threeBetPct: percentage(threeBetHands, countOf('isHero3BOpp')),
    totalWinLossBB,
    avgWinLossBB: handCount === 0 ? 0 : totalWinLossBB / handCount,
    biggestWinBB: results.reduce((best, result) => Math.max(best, result), 0),
    biggestLossBB: results.reduce((worst, result) => Math.min(worst, result), 0),
  };
}

export const createEmptyStats = () => calculateSessionStats([]);

/**
 * 1 of 2 gives 50; an empty whole gives 0 instead of NaN.
 */
const percentage = (part: number, whole: number) => (whole === 0 ? 0 : (part / whole) * 100);
