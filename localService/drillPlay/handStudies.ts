import type { DrilledHandRef, DrillPlayEvents, HandAnalysis } from '../../bridge/service';
import { userChannel } from '../../drills/userChannel';
import { lossOfHand } from '../../study/lossOfHand';
import type { Channels } from '../ground/channels';
import { isDiskFull } from '../ground/state';
import type { HandStorage } from '../hands/handStorage';
import type { GradedHand, HandStudy } from '../hands/handStudy';
import { isPacked } from '../solving/packedSolve';
import { RANK, type Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import type { DrillPlayStorage, HandResult, StoredDrillHand } from './drillPlayStorage';

type Parts = {
  storage: DrillPlayStorage;
  channels: Channels;
  hands: HandStorage;
  study: HandStudy;
  solves: Solves;
  calls: StudyCalls;
};
export type HandStudies = ReturnType<typeof startHandStudies>;

export const TABLE_ID = 't1';
export const pendingIdOf = (handId: string) => `study-${handId}`;

/** Studies hands as soon as they are over, and tells their player. What a restart interrupts begins anew. */
export function startHandStudies({ storage, channels, hands, study, solves, calls }: Parts) {
  let isStopping = false;

  /** Tells the player of a hand what becomes of it. */
  const tellerOf = ({ id, sessionId }: StoredDrillHand, userId: string) => {
    const ref: DrilledHandRef = {
      drillSessionId: sessionId,
      drillTableId: TABLE_ID,
      handId: id,
      pendingAnalysisId: pendingIdOf(id),
    };
    return <Event extends keyof DrillPlayEvents>(event: Event, data: WithoutRef<DrillPlayEvents[Event]>) =>
      channels.publish(userChannel(userId), event, { ...ref, ...data });
  };

  function fail(stored: StoredDrillHand, userId: string, error: string) {
    storage.storeHand({ ...stored, status: 'failed', result: { ...stored.result!, completedAt: Date.now() } });
    tellerOf(stored, userId)('analysis_failed', { error });
  }

  /** Null when nothing could be graded. */
  async function studyHand(stored: StoredDrillHand, userId: string): Promise<GradedHand | null> {
    const tell = tellerOf(stored, userId);
    const graded = await study.grade(hands.hand(stored.id)!, {
      rank: RANK.watched,
      tell: step => {
        if (step.step === 'streets') tell('study_step', { step: 'streets', streets: step.streets });
        if (step.step === 'graded') {
          tell('study_step', { step: 'graded', street: step.street, decisions: step.decisions });
        }
      },
    });
    if (graded.status !== 'graded') {
      fail(stored, userId, graded.message);
      return null;
    }
    const { analysis } = graded;
    const result = { ...stored.result!, ...gradesOf(analysis) };
    storage.storeHand({ ...stored, status: 'graded', result });
    const { conceptId, evDeltaBB, heroCards, board, headline, handScore, mistakeCount, inaccuracyCount } = result;
    const { mistakes, inaccuracies, studyDecisions, narration } = analysis;
    tell('analysis_complete', {
      conceptId,
      evDeltaBB,
      heroCards,
      board,
      headline,
      handScore,
      mistakeCount,
      inaccuracyCount,
      pipeline: 'study-v3',
      analysis: {
        pipeline: 'study-v3',
        ...(analysis.handScore !== undefined && { handScore: analysis.handScore }),
        mistakes,
        inaccuracies,
        narration,
        decisions: studyDecisions,
      },
    });

    const isNarrated = await study.narrate(graded, { keepsFigures: false, tell: () => {} });
    if (isStopping) return null;
    const { tlDr } = analysis;
    const narrationStatus = isNarrated ? 'ready' : 'failed';
    storage.storeHand({ ...stored, status: 'studied', result: { ...result, tlDr, narrationStatus } });
    if (isNarrated) tell('study_hand', { phase: 'narrated', headline: analysis.headline, tlDr });
    else tell('study_hand', { phase: 'narration_failed' });
    return graded;
  }

  /** Nobody plays from these solves any more, and packed they take a tenth of the room. */
  async function pack(solveKeys: readonly string[]) {
    for (const key of new Set(solveKeys)) {
      const { artifact } = solves.readArtifact(key) ?? {};
      if (artifact && !isPacked(artifact)) solves.keep(key, await calls.packSolve(artifact));
    }
  }

  async function takeThrough(stored: StoredDrillHand, userId: string, solvedAhead: readonly string[]) {
    try {
      const graded = await studyHand(stored, userId);
      await pack([...solvedAhead, ...(graded?.streets ?? []).map(({ link }) => link.solveKey)]);
    } catch (error) {
      if (isStopping) return; // it begins anew after the next start
      if (isDiskFull(error)) throw error;
      console.error(`[LocalService] The study of the drilled hand ${stored.id} failed:`, error);
      if (!hands.hand(stored.id)?.analysis) fail(stored, userId, 'This hand could not be graded.');
    }
  }

  return {
    /** `solvedAhead` are keys of solves that only this hand needed. */
    start: (stored: StoredDrillHand, userId: string, solvedAhead: readonly string[] = []) =>
      void takeThrough(stored, userId, solvedAhead),
    /** For a hand whose grades are others now than when it was studied. Its session is summed up anew. */
    takeGrades(handId: string) {
      const stored = storage.hand(handId);
      const { analysis } = hands.hand(handId) ?? {};
      if (!stored?.result || !analysis) return;
      const { tlDr } = analysis;
      const { completedAt } = stored.result;
      storage.storeHand({ ...stored, result: { ...stored.result, ...gradesOf(analysis), tlDr, completedAt } });
      storage.storeSummary(stored.sessionId, null);
    },
    stop() {
      isStopping = true;
    },
  };
}

type WithoutRef<Data> = Data extends unknown ? Omit<Data, keyof DrilledHandRef> : never;

const gradesOf = ({ headline, handScore, mistakes, inaccuracies, pipeline }: HandAnalysis): Partial<HandResult> => ({
  headline,
  handScore: handScore ?? null,
  mistakeCount: mistakes.length,
  inaccuracyCount: inaccuracies.length,
  lossBb: lossOfHand({ mistakes, inaccuracies }),
  pipeline: pipeline ?? null,
  completedAt: Date.now(),
});
