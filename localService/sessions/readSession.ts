import { sum } from '../../figures/sums';
import type { HandRecord } from '../../handHistory/handRecord';
import { processHands } from '../../handHistory/processHands';
import { findParts } from '../../handHistory/textParts';
import { selectStudyHands } from '../../study/selectStudyHands';

/** What a file tells about its session before any hand is studied. */
export type SessionFigures = {
  noHands: number;
  skippedHands: number;
  totalVpipHands: number;
  /** Those that are studied. */
  vpipHands: number;
  /** Null for a tournament: its big blinds rise, so that their sum says nothing. */
  heroWonBb: number | null;
  /** The places of the hands with which the hero won and lost most. Null when all of them were small. */
  best: number | null;
  worst: number | null;
};

export type ReadSession = { hands: HandRecord[]; studied: ReadonlySet<HandRecord>; figures: SessionFigures };

/** A smaller result is nothing to remember. */
const LEAST_NOTABLE_BB = 5;

export function readSession(text: string): ReadSession {
  const hands = processHands(text);
  const studied = new Set(selectStudyHands(hands));
  const results = hands.map(({ info }) => info.heroWinningBB);
  return {
    hands,
    studied,
    figures: {
      noHands: hands.length,
      skippedHands: findParts(text).filter(({ isSession }) => !isSession).length - hands.length,
      totalVpipHands: hands.filter(({ info }) => info.isVPIP).length,
      vpipHands: studied.size,
      heroWonBb: hands.some(({ header }) => header.gametype !== 'cashgame') ? null : sum(results),
      best: placeOfLargest(results),
      worst: placeOfLargest(results.map(bb => -bb)),
    },
  };
}

function placeOfLargest(results: readonly number[]): number | null {
  const largest = results.reduce((most, bb) => Math.max(most, bb), 0);
  return largest < LEAST_NOTABLE_BB ? null : results.indexOf(largest);
}
