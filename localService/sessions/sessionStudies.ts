import { setImmediate as letOthersRun } from 'node:timers/promises';
import type { SessionStudy, StudiedHand } from '../../bridge/service';
import { failedAnalysis } from '../../study/handAnalysis';
import type { HandStorage } from '../hands/handStorage';
import type { HandStudy } from '../hands/handStudy';
import { RANK } from '../solving/solves';
import { reviewSession } from './reviewSession';
import type { SessionStorage } from './sessionStorage';

type Parts = {
  sessions: SessionStorage;
  hands: HandStorage;
  study: HandStudy;
  tell: (sessionId: string, event: string, data: Record<string, unknown>) => void;
};

/** While one hand is read and put into words, the solver works for the next. */
const HANDS_AT_ONCE = 2;
const FAILED = 'This hand could not be analysed.';

/** Takes the hands of sessions through their solves, one session after the other. It goes on by itself after a restart. */
export function startSessionStudies({ sessions, hands, study, tell }: Parts) {
  const ending = new Set<string>();
  let workers = 0;
  let isStopping = false;

  async function workOff() {
    workers++;
    for (;;) {
      await letOthersRun();
      const next = isStopping ? null : sessions.takeHand();
      if (!next) break;
      await studyHand(next.sessionId, next.handId);
      if (isStopping) break;
      tell(next.sessionId, 'study_progress', { counts: sessions.counts(next.sessionId) });
      await endWhenDone(next.sessionId);
    }
    workers--;
  }

  async function studyHand(sessionId: string, handId: string) {
    const hand = hands.hand(handId)!;
    const mark = (status: StudiedHand['status'], phase: NonNullable<StudiedHand['phase']>) => {
      sessions.markHand({ handId, status, phase });
      tell(sessionId, 'study_hand', { handId, phase, status });
    };
    try {
      const graded = await study.grade(hand, {
        rank: RANK.studied,
        tell: step => {
          if (step.step === 'spot') mark('running', 'prepared');
          tell(sessionId, 'study_step', step);
        },
      });
      if (graded.status !== 'graded') return mark(graded.status, 'prepared');
      mark('ready', 'scored');
      mark('ready', 'narrating');
      const isNarrated = await study.narrate(graded, {
        keepsFigures: false,
        tell: (snapshotIndex, streetComment) =>
          tell(sessionId, 'study_comment', { handId, snapshotIndex, streetComment, streetCommentLinked: null }),
      });
      if (!isStopping) mark('ready', isNarrated ? 'narrated' : 'narration_failed');
    } catch (error) {
      if (isStopping) return; // it goes on after the next start
      console.error(`[LocalService] The study of hand ${handId} failed:`, error);
      hands.storeAnalysis(handId, failedAnalysis(hand.record, FAILED));
      mark('failed', 'prepared');
    }
  }

  async function endWhenDone(sessionId: string) {
    if (ending.has(sessionId) || sessions.hasUnfinished(sessionId)) return;
    ending.add(sessionId);
    try {
      const { review, milestones } = await reviewSession(sessions.session(sessionId)!, { sessions, hands });
      sessions.endStudy(sessionId, review, milestones);
      tell(sessionId, 'study_review', { status: 'ready' });
      tell(sessionId, 'study_done', { counts: sessions.counts(sessionId) });
    } catch (error) {
      if (!isStopping) console.error(`[LocalService] The review of session ${sessionId} failed:`, error);
    }
    ending.delete(sessionId);
  }

  const goOn = () => {
    for (let free = HANDS_AT_ONCE - workers; free > 0; free--) void workOff();
  };
  for (const id of sessions.interruptedStudies()) void endWhenDone(id);
  goOn();

  /** Null before the first start. */
  function studyOf(sessionId: string): SessionStudy | null {
    const status = sessions.session(sessionId)?.studyStatus;
    return status ? { status, counts: sessions.counts(sessionId), hands: sessions.studiedHands(sessionId) } : null;
  }

  return {
    studyOf,
    start(sessionId: string): SessionStudy {
      const before = studyOf(sessionId);
      if (before?.status === 'done' && before.counts.failed === 0) return before;
      sessions.beginStudy(sessionId);
      tell(sessionId, 'study_progress', { counts: sessions.counts(sessionId) });
      if (!sessions.hasUnfinished(sessionId)) void endWhenDone(sessionId);
      goOn();
      return studyOf(sessionId)!;
    },
    stop() {
      isStopping = true;
    },
  };
}
