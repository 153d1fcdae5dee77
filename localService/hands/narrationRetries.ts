/*
 * Studies a graded hand again to get its comments written, and keeps the outcome in the hand
 * storage. `retry` stores the narration as queued and returns at once, while `write` goes on in
 * the background and replaces the study or marks it as failed. The map of running rewrites ties
 * the two together, so that a second request gets the narration of the first.
 */
import type { HandAnalysis } from '../../bridge/service';
import { isDiskFull } from '../ground/state';
import { RANK } from '../solving/solves';
import type { HandStorage, StoredHand } from './handStorage';
import type { HandStudy } from './handStudy';

type Parts = { hands: HandStorage; study: HandStudy };
type Narration = NonNullable<HandAnalysis['narration']>;

/** Writes the comments on hands again that could not be put into words. */
export function createNarrationRetries({ hands, study }: Parts) {
  const running = new Map<string, Narration>();
  const listeners: ((handId: string) => void)[] = [];
  let isStopping = false;

  async function write(hand: StoredHand, analysis: HandAnalysis) {
    const { id } = hand;
    const fail = () => hands.storeAnalysis(id, { ...analysis, narration: { ...analysis.narration, status: 'failed' } });
    try {
      const again = await study.again(hand, RANK.watched);
      if (isStopping) return;
      // A study without comments counts as a failure too: the old grades stay, and only the
      // narration changes.
      if (!again?.analysis.narration) return fail();
      hands.storeWholeStudy(id, again);
      for (const hear of listeners) hear(id);
    } catch (error) {
      if (isStopping) return;
      if (isDiskFull(error)) throw error;
      console.error(`[LocalService] The comments on hand ${id} could not be written again:`, error);
      fail();
    } finally {
      running.delete(id);
    }
  }

  return {
    /** Null for a hand that was never graded. Who asks twice has it written once. */
    retry(hand: StoredHand): Narration | null {
      const { id, analysis } = hand;
      if (!analysis?.studySummary) return null;
      const begun = running.get(id);
      if (begun) return begun;
      const narration: Narration = { status: 'queued', queuedAt: Date.now() };
      const queued = { ...analysis, narration };
      hands.storeAnalysis(id, queued);
      // Has to come before `write`: if that failed at once, its `finally` would run first and this
      // entry would stay for good.
      running.set(id, narration);
      void write(hand, queued);
      return narration;
    },
    /** Hears of each hand that has its comments now. */
    onWritten: (hear: (handId: string) => void) => void listeners.push(hear),
    stop() {
      isStopping = true;
    },
  };
}
