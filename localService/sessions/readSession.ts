import type { HandRecord } from '../../handHistory/handRecord';
import { processHands } from '../../handHistory/processHands';
import { findParts } from '../../handHistory/textParts';

/** What a file tells about its session before any hand is studied. */
export type SessionFigures = {
  noHands: number;
  skippedHands: number;
  totalVpipHands: number;
  /** Those that are studied. */
  vpipHands: number;
  heroWonBb: number;
  /** The places of the hands that the hero won and lost most with. Null when there is none. */
  best: number | null;
  worst: number | null;
};

export type ReadSession = { hands: HandRecord[]; studied: ReadonlySet<HandRecord>; figures: SessionFigures };

/** A smaller pot is hardly worth a look. */
const LEAST_POT_BB = 5;

export function readSession(text: string): ReadSession {
  const hands = processHands(text);
  const studied = new Set(handsToStudy(hands));
  const results = hands.map(({ info }) => info.heroWinningBB);
  const [highest, lowest] = results.reduce(([high, low], bb) => [Math.max(high!, bb), Math.min(low!, bb)], [0, 0]);
  return {
    hands,
    studied,
    figures: {
      noHands: hands.length,
      skippedHands: findParts(text).filter(({ isSession }) => !isSession).length - hands.length,
      totalVpipHands: hands.filter(({ info }) => info.isVPIP).length,
      vpipHands: studied.size,
      heroWonBb: results.reduce((sum, bb) => sum + bb, 0),
      best: highest === 0 ? null : results.indexOf(highest!),
      worst: lowest === 0 ? null : results.indexOf(lowest!),
    },
  };
}

/** Hands that the hero chose to play past the flop. Who has none of them learns from the next best. */
function handsToStudy(hands: readonly HandRecord[]): HandRecord[] {
  const played = hands.filter(({ info, totalPot }) => info.isVPIP && info.sawFlop && totalPot.bb >= LEAST_POT_BB);
  return played.length > 0 ? played : hands.filter(({ info }) => info.isVPIP || info.sawFlop);
}
