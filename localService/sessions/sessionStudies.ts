import { setImmediate as letOthersRun } from 'node:timers/promises';
import { isDeepStrictEqual } from 'node:util';
import type { SessionStudy, StudiedHand } from '../../bridge/service';
import { failedAnalysis } from '../../study/handAnalysis';
import { isDiskFull } from '../ground/state';
import type { HandStorage } from '../hands/handStorage';
import type { HandStudy } from '../hands/handStudy';
import { RANK } from '../solving/solves';
import { reviewSession } from './reviewSession';
import type { SessionStorage } from './sessionStorage';

type Parts = {
  sessions: SessionStorage;
  hands: HandStorage;
  study: Pick<HandStudy, 'grade' | 'narrate'>;
  tell: (sessionId: string, event: string, data: Record<string, unknown>) => void;
};

/** While one hand is read and put into words, the solver works for the next. */
const HANDS_AT_ONCE = 2;
const FAILED = 'This hand could not be analysed.';

/** Takes the hands of sessions through their solves, one session after the other. It goes on by itself after a restart. */
export function startSessionStudies({ sessions, hands, study, tell }: Parts) {
  const ending = new Set<string>();
  /** By session: ends the hands that are being studied. */
  const withdrawals = new Map<string, AbortController>();
  /** What the player looks at, or has looked at last. */
  let shownSession: string | null = null;
  let workers = 0;
  let isStopping = false;

  async function workOff() {
    workers++;
    for (;;) {
      await letOthersRun();
      const next = isStopping ? null : sessions.takeHand(shownSession);
      if (!next) break;
      const { sessionId, handId } = next;
      const withdrawal = withdrawals.get(sessionId) ?? new AbortController();
      withdrawals.set(sessionId, withdrawal);
      await studyHand(sessionId, handId, withdrawal.signal);
      if (isStopping) break;
      if (withdrawal.signal.aborted) continue;
      tell(sessionId, 'study_progress', { counts: sessions.counts(sessionId) });
      await endWhenDone(sessionId);
    }
    workers--;
  }

  async function studyHand(sessionId: string, handId: string, signal: AbortSignal) {
    const hand = hands.hand(handId)!;
    const mark = (status: StudiedHand['status'], phase: NonNullable<StudiedHand['phase']>) => {
      if (signal.aborted) return; // it may be studied anew by now
      sessions.markHand({ handId, status, phase });
      tell(sessionId, 'study_hand', { handId, phase, status });
    };
    try {
      const graded = await study.grade(hand, {
        rank: RANK.studied,
        signal,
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
      if (isStopping || signal.aborted) return; // it begins again, if anybody still wants it
      if (isDiskFull(error)) throw error;
      console.error(`[LocalService] The study of hand ${handId} failed:`, error);
      hands.storeAnalysis(handId, failedAnalysis(hand.record, FAILED));
      mark('failed', 'prepared');
    }
  }

  async function endWhenDone(sessionId: string) {
    const isRunning = () => sessions.session(sessionId)!.studyStatus === 'running';
    if (ending.has(sessionId) || sessions.hasUnfinished(sessionId) || !isRunning()) return;
    ending.add(sessionId);
    const { review, milestones } = await reviewOrNone(sessionId);
    ending.delete(sessionId);
    if (isStopping || !isRunning()) return;
    sessions.endStudy(sessionId, review, milestones);
    if (review) tell(sessionId, 'study_review', { status: 'ready' });
    tell(sessionId, 'study_done', { counts: sessions.counts(sessionId) });
  }

  /** A study whose review fails ends all the same. Who starts it again has it reviewed again. */
  async function reviewOrNone(sessionId: string) {
    try {
      return await reviewSession(sessions.session(sessionId)!, { sessions, hands });
    } catch (error) {
      if (!isStopping) console.error(`[LocalService] The review of session ${sessionId} failed:`, error);
      return { review: null, milestones: [] };
    }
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

  /** Answers what stores the new review, which answers the session where that says something new. Null while it is studied. */
  async function reviewAgain(sessionId: string): Promise<(() => string[]) | null> {
    const isDone = () => sessions.session(sessionId)?.studyStatus === 'done';
    const { review, milestones } = isDone() ? await reviewOrNone(sessionId) : { review: null, milestones: [] };
    if (!review) return null;
    return () => {
      const before = sessions.session(sessionId);
      if (before?.studyStatus !== 'done') return [];
      sessions.endStudy(sessionId, review, milestones);
      return isDeepStrictEqual([before.review, before.milestones], [review, milestones]) ? [] : [sessionId];
    };
  }

  return {
    studyOf,
    /** For who watches how far it is. His session comes first. */
    watch(sessionId: string) {
      shownSession = sessionId;
      return studyOf(sessionId);
    },
    start(sessionId: string): SessionStudy {
      const before = studyOf(sessionId);
      const isWhole = before?.counts.failed === 0 && sessions.session(sessionId)!.review !== null;
      if (before?.status === 'done' && isWhole) return before;
      sessions.beginStudy(sessionId);
      tell(sessionId, 'study_progress', { counts: sessions.counts(sessionId) });
      void endWhenDone(sessionId);
      goOn();
      return studyOf(sessionId)!;
    },
    reviewAgain,
    /** The same for a hand that was analysed anew since, and may have other grades. */
    async reviewWith(handId: string) {
      const sessionId = sessions.sessionOfStudied(handId);
      const store = sessionId && (await reviewAgain(sessionId));
      if (store && !isStopping) store();
    },
    /** Ends what is left of it. */
    withdraw(sessionId: string) {
      sessions.withdrawStudy(sessionId);
      withdrawals.get(sessionId)?.abort();
      withdrawals.delete(sessionId);
    },
    stop() {
      isStopping = true;
    },
  };
}
