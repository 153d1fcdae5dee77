import type { DrillSpot } from '../../bridge/service';
import { spotRecordOf } from '../../drills/spotHand';
import { spotStreetOf } from '../../drills/spotPlay';
import type { HandRecord } from '../../handHistory/handRecord';
import { remember } from '../../poker/remember';
import { unsolvedQuestion, withOpenDecision } from '../../study/openDecision';
import { refusalOf } from '../../study/refusals';
import type { HandAnalysis } from '../../study/studyRecords';
import { answeredDecision, answeredHand } from './answeredHand';
import type { DrillStorage, StoredSpot } from './drillStorage';
import type { SpotStudy } from './spotStudy';

export type Spots = ReturnType<typeof openSpots>;

/** A spot as the coach reads it: a hand that waits for the player, or ends with his answer. */
type AskedSpot = { hand: HandRecord; analysis: HandAnalysis; isOpen: boolean };

/** So many are read again without their solves. The player answers the last one, and looks through those of a day. */
const REMEMBERED = 100;

/** The dealt spots of all users. */
export function openSpots({ storage, study }: { storage: DrillStorage; study: SpotStudy }) {
  const known = new Map<string, Promise<DrillSpot | null>>();

  return {
    add(userId: string, spot: DrillSpot, stored: StoredSpot) {
      storage.addSpot(userId, stored);
      remember(known, REMEMBERED, spot._id, () => Promise.resolve(spot));
    },

    /** Whether there is such a spot, and it is the user's own. */
    has: (userId: string, id: string) => storage.spotOf(userId, id) !== null,

    /** Null for a spot of somebody else, too. */
    async spotOf(userId: string, id: string): Promise<DrillSpot | null> {
      const stored = storage.spotOf(userId, id);
      if (!stored) return null;
      const { facts, solveKeys } = stored;
      if (solveKeys.length === 0) return facts;
      // Some that were dealt once would not be today: the solve knows too little of them. Their verdict is stored all the same.
      const reading = remember(known, REMEMBERED, id, async () => (await study(facts, solveKeys))?.spot ?? facts);
      reading.catch(() => known.delete(id)); // the thread may be back at the next question
      return reading;
    },

    async askedSpot(userId: string, id: string): Promise<AskedSpot | null> {
      const stored = storage.spotOf(userId, id);
      if (!stored) return null;
      const { facts, solveKeys } = stored;
      const open = withOpenDecision(spotRecordOf(facts), spotStreetOf(facts));
      const studied = solveKeys.length > 0 ? await study(facts, solveKeys) : null;
      const analysis = studied?.analysis ?? unsolvedQuestion(open, refusalOf('open_preflop'));
      const attempt = storage.attemptAt(id);
      if (!attempt) return { hand: open, analysis, isOpen: true };
      const hand = answeredHand(open, attempt);
      const studyDecisions = [...analysis.studyDecisions, answeredDecision(hand, attempt)];
      return { hand, analysis: { ...analysis, studyDecisions }, isOpen: false };
    },
  };
}
