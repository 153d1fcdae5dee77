/*
 * Gives a function that leads from the player's wish to the start of the study. It reads the
 * stores when it is called, so it judges the session as it is then. A missing session, a missing
 * sign-in, nothing played or a declined question each end it before `startOpenStudy`.
 */
import { selectStudyHands } from '../../../study/selectStudyHands';
import { authStore } from '../../account/authStore';
import { analytics } from '../../analytics/analytics';
import { confirmDialog } from '../../questions/confirmDialog';
import type { ReplayHand } from '../../replay/hand/replayHand';
import { useToast } from '../../toasts';
import { openSession } from '../openSession';
import { toReplayHand } from '../sessionHand';
import { openStudy, startOpenStudy } from './openStudy';
import { hasGrown, sessionAnalysisView } from './sessionAnalysis.view';

/** Has the open session studied, once the player has signed in and agreed. */
export function useAnalyzeSession() {
  const toast = useToast();
  return async () => {
    const { session, hands, hasAllHands } = openSession.getState();
    if (!session) return;
    if (!authStore.getState().isAuthenticated) return openSession.setState({ isSignInAsked: true });

    const isGrown = hasGrown(session, openStudy.getState());
    const played = selectStudyHands(hands.map(toReplayHand));
    // While hands are still being read, work is assumed. In a grown session only new hands count:
    // if all 12 played ones have their summary, `hasWork` is false and the study starts without a
    // question.
    const hasWork = !hasAllHands || (isGrown ? played.some(isNew) : played.length > 0);
    // Nothing is solved then, but the session counts as analysed again. And to failed hands he has said yes before.
    const needsNoYes = (isGrown && !hasWork) || sessionAnalysisView(session, openStudy.getState()).failedHands > 0;
    if (!needsNoYes) {
      if (hands.length > 0 && !hasWork) return toast.error(NOTHING_PLAYED);
      const isWanted = await confirmDialog({
        title: 'Analyze Session',
        message: 'We only analyse the hands you played past the flop, not every hand in the file.',
        confirmLabel: 'Analyze',
      });
      if (!isWanted) return;
    }
    analytics.analyzeSession(session.id, session.hand_count);
    await startOpenStudy();
  };
}

export const NOTHING_PLAYED = 'You did not play a hand in this session, so there is nothing to analyze.';

/**
 * A hand that has neither a summary nor a reason for being unsupported still counts as new.
 */
const isNew = ({ analysis }: ReplayHand) => !analysis?.studySummary && !analysis?.studyUnsupported?.reason;
