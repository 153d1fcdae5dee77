/*
 * Turns the study events of one hand into changes of its run, and reads the hand anew from the
 * service whenever a stage of the study is reached. Comments that arrive live are collected for
 * the whole run and laid over each such reading. The caller spreads the handlers into its own and
 * learns through onNarrated that no more comments are to come.
 */
import type { AnalysisChannelEvents, ServiceHand, StudyCommentEvent } from '../../../bridge/service';
import { applyLiveNarration, mergeStreetComments } from '../../replay/analysis/liveStudy';
import { apiClient, type HandlersOf } from '../../service';
import { applyStudyStep, markStudyTiming, newStudyProgress } from '../../studyRuns';
import { advanceTo, isFurther } from './analysisNews';
import { handFlow, type Run } from './handFlow';

/** Hears of the solves, grades and comments of one hand. They go on after its analysis is there. */
export function followStudy(run: Run, onNarrated: () => void): HandlersOf<AnalysisChannelEvents> {
  // Kept by snapshot index, so a second comment on the same snapshot replaces the first.
  const comments = new Map<number, StudyCommentEvent>();
  const mark = (name: Parameters<typeof markStudyTiming>[1]) =>
    markStudyTiming(handFlow.getState().told.timingKey, name);

  /** The hand as it is at the service now. */
  async function refresh(handId: string, isScored = false) {
    const read = await readStudiedHand(handId, 'Failed to read the Study hand:');
    if (!read) return;
    const hand = isScored ? applyLiveNarration(read, { handId, phase: 'scored' }) : read;
    const { analysis } = hand;
    // A reading without snapshots has nothing to show yet and leaves the screen as it is.
    if (!analysis?.snapshots?.length) return;
    // Readings can overtake each other, so one of an earlier stage than the shown analysis is
    // dropped whole.
    run.change(told =>
      isFurther(analysis, told.analysis)
        ? { hand, analysis: mergeStreetComments(analysis, comments), studyMode: 'open' }
        : {},
    );
  }

  return {
    study_started({ handId, isDecisionPoint, decisionStreet }) {
      mark('studyStarted');
      run.change(told => {
        // The event may come again, even without a hand id: progress and id known so far are then
        // kept.
        const known = told.study ?? newStudyProgress();
        const study = { ...known, handId: handId ?? known.handId };
        const question = { street: decisionStreet?.toLowerCase() };
        return {
          ...advanceTo('solver')(told),
          study: isDecisionPoint ? { ...study, question } : study,
          studyMode: told.studyMode ?? 'started',
        };
      });
    },
    study_step: step => run.change(({ study }) => ({ study: applyStudyStep(study, step) })),
    study_comment(comment) {
      // Index 0 is a valid snapshot, hence the integer test instead of a plain truth test.
      if (!Number.isInteger(comment.snapshotIndex) || !comment.streetComment) return;
      mark('firstCommentReceived');
      comments.set(comment.snapshotIndex, comment);
      run.change(({ analysis }) => (analysis ? { analysis: mergeStreetComments(analysis, comments) } : {}));
    },
    async study_hand({ handId, phase, status }) {
      const isGivenUp = status === 'unsupported' || status === 'failed';
      if (isGivenUp) run.change(({ study }) => ({ study: study && { ...study, failed: true } }));
      if (phase === 'scored') {
        mark('graded');
        run.change(({ study }) => ({ study: study && { ...study, scoredAt: Date.now() } }));
      }
      if (phase === 'prepared' || phase === 'scored') {
        // A study that was given up isn't read again here, but the end of its narration below
        // still is.
        if (!isGivenUp) await refresh(handId, phase === 'scored');
      } else if (phase === 'narrated' || phase === 'narration_failed') {
        // The last reading is awaited before the channel may be left. A failed one gives null
        // instead of throwing, so onNarrated is called all the same.
        await refresh(handId);
        onNarrated();
      }
    },
  };
}

/** A hand of the service with its analysis. Null when it can't be read, which the log says with `failure`. */
export async function readStudiedHand(handId: string, failure: string): Promise<ServiceHand | null> {
  try {
    return (await apiClient.get(`/v1/hands/${encodeURIComponent(handId)}?isVirtual=true`)).data.data;
  } catch (error) {
    console.error(failure, error);
    return null;
  }
}
