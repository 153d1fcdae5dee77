/*
 * Sends a told hand off for analysis over HTTP and hears on a realtime channel how it fares,
 * writing what it hears into the run it was given. The request id is made here and names both the
 * channel and the request, so listening can begin before the request goes out. Phases of the
 * analysis move through advanceTo, which ignores late events of an earlier phase. A studied hand
 * is followed beyond its result until its comments are there, too; a failure, a question or an
 * aborted run ends the listening sooner.
 */
import type { AnalysisChannelEvents, CheckedHand } from '../../../bridge/service';
import { analytics } from '../../analytics';
import { createReasoningTicker } from '../../kit/reasoningTicker';
import { apiClient, createRealtime, type HandlersOf } from '../../service';
import { analysisOptions } from '../options/analysisOptions';
import { advanceTo, hearPiece, resultOf } from './analysisNews';
import { followStudy, readStudiedHand } from './followStudy';
import { handFlow, type Run } from './handFlow';
import { refusalOf } from './serviceRefusal';
import { NO_PROGRESS, NOTHING_TOLD, type ToldHand } from './toldHand';

/** How the hand came to its analysis: as the player sent it, after his check, or after an answer of his. */
type Origin = 'told' | 'checked' | 'answered';

/** Where the service doesn't say it in its own words. */
const FAILURES: Record<Origin, { broke: string; noHand: string }> = {
  told: { broke: 'Analysis failed', noHand: "This doesn't look like a hand description." },
  checked: { broke: 'Analysis failed.', noHand: "This doesn't appear to be a poker hand." },
  answered: { broke: 'Analysis failed', noHand: "This doesn't look like a hand description." },
};

/** The request goes out anyway after this long. */
const LISTENS_WITHIN_MS = 1000;

const realtime = createRealtime();
/** Keeps a connection open until the function that it gives is called. */
export function keepListening() {
  realtime.prepare();
  return realtime.disconnect;
}

/** Has a told hand analysed, and hears of it until its last comment. */
export async function followAnalysis(run: Run, origin: Origin, told: CheckedHand & { description: string }) {
  const requestId = newRequestId();
  const isReported = origin !== 'checked';
  const ticker = createReasoningTicker(text => run.change(({ reasoning }) => ({ reasoning: { ...reasoning, text } })));
  // Result and comments may come in either order, so each sets its own flag, and leaveWhenDone
  // leaves once both are set.
  const left = { isCompleted: false, isNarrated: false };
  // Does nothing until the channel is open, so that end() can also be called when opening it
  // throws.
  let leave = () => {};

  function end(changes: Partial<ToldHand>) {
    run.change({ ...changes, progress: NO_PROGRESS, parsedHand: null });
    leave();
  }
  function leaveWhenDone(news: Partial<typeof left>) {
    Object.assign(left, news);
    if (left.isCompleted && left.isNarrated) leave();
  }

  async function complete(data: AnalysisChannelEvents['analysis_complete'], isDecision: boolean) {
    // Stopped before the result empties the reasoning, since text passed on later would fill it
    // again.
    ticker.stop();
    const hand = data.handId ? await readStudiedHand(data.handId, 'Failed to fetch full hand data:') : null;
    // The run may have been given up during the read. Its changes would be dropped anyway, but the
    // analytics call below would still go out.
    if (run.signal.aborted) return;
    const analysis = (hand ?? data).analysis ?? null;
    run.change(resultOf(hand, analysis, data.parsedHand));
    if (isReported) {
      const hasSolverData = analysis?.snapshots.some(({ solverRef }) => solverRef) ?? false;
      analytics.nlHandAnalysisComplete(isDecision, hasSolverData);
    }
    if (isDecision) return leave();
    // Without a study summary no comments are waited for, and a narration that is ready or failed
    // has none to come. Any other status keeps the channel open until followStudy reports the end
    // of the narration.
    const isCommented = !analysis?.studySummary || ['ready', 'failed'].includes(analysis.narration?.status ?? '');
    leaveWhenDone({ isCompleted: true, ...(isCommented && { isNarrated: true }) });
  }

  const handlers: HandlersOf<AnalysisChannelEvents> = {
    parsing_complete: data => run.change(advanceTo('hand_built', { parsedHand: data.parsedHand ?? data })),
    // Leaves the phase alone. Once an analysis is shown, the hand of this event is ignored, as it
    // would replace the one read with that analysis.
    hand_built: ({ study, hand }) =>
      run.change(now => ({
        studyMode: now.studyMode ?? (study ? 'started' : null),
        ...(hand && !now.analysis && { hand }),
      })),
    snapshots_generated: ({ streets = [] }) =>
      run.change(advanceTo('snapshots', { progress: { streets, solved: {} }, study: null })),
    // Solved streets add up over several events, even when the phase is past 'solver' and
    // advanceTo changes nothing.
    solver_complete: ({ byStreet = {} }) =>
      run.change(now => ({
        ...advanceTo('solver')(now),
        progress: { ...now.progress, solved: { ...now.progress.solved, ...byStreet } },
      })),
    llm_start() {
      ticker.stop();
      run.change(
        advanceTo('llm', { streamed: NOTHING_TOLD.streamed, reasoning: { text: '', isThinking: true }, study: null }),
      );
    },
    llm_reasoning({ snippet = '', isThinking = true }) {
      run.change(({ reasoning }) => ({ reasoning: { ...reasoning, isThinking } }));
      if (isThinking) ticker.enqueue(snippet);
    },
    llm_chunk: piece => run.change(({ streamed }) => ({ streamed: hearPiece(streamed, piece) })),
    analysis_complete: data => void complete(data, false),
    decision_advice: data => void complete(data, true),
    analysis_error({ message }) {
      // Only the comments are missing then.
      if (left.isCompleted) return leave();
      if (isReported) analytics.nlHandError('analysis_error');
      end({ phase: 'error', error: message || FAILURES[origin].broke });
    },
    not_a_hand({ suggestion }) {
      if (isReported) analytics.nlHandError('not_a_hand');
      end({ phase: 'not_a_hand', error: suggestion || FAILURES[origin].noHand });
    },
    clarification_needed: question => end({ phase: 'clarification', question }),
    ...followStudy(run, () => leaveWhenDone({ isNarrated: true })),
  };

  try {
    const listening = realtime.listen(`analysis-${requestId}`, handlers, {
      readLog: async from => {
        const path = `/v1/analysis-requests/${encodeURIComponent(requestId)}/events` as const;
        return (await apiClient.get(path, { params: { from } })).data.data;
      },
      // After the result a stall costs only the comments, so the result stays on screen and just
      // the listening ends.
      onStalled(reason) {
        console.error(`Analysis ${requestId} stalled (${reason}); status was`, handFlow.getState().told.phase);
        if (!left.isCompleted) run.change({ phase: 'error', error: 'Analysis timed out. Please try again.' });
        leave();
      },
    });
    leave = () => {
      ticker.stop();
      listening.leave();
    };
    // beginRun aborts the signal of the run before it, which closes this channel when the next
    // telling starts.
    run.signal.addEventListener('abort', leave);

    // What is told before we listen comes ten seconds late, out of the log.
    await Promise.race([listening.isHeard, new Promise(resolve => setTimeout(resolve, LISTENS_WITHIN_MS))]);
    // The wait can take a second, and a hand given up by then is not sent.
    if (run.signal.aborted) return;
    const { modelMode, stakeContext } = analysisOptions.getState();
    await apiClient.post('/v1/hands/analyze-text', { ...told, requestId, stream: true, modelMode, stakeContext });
  } catch (error) {
    console.error('[NLInput] The analysis did not start:', error);
    end({ phase: 'error', error: startFailure(error) });
  }
}

/**
 * A message from the refusal wins. Without one, a missing status counts as a network failure, 400
 * as too little detail, and other statuses get the general line, as a bare 500 does.
 */
function startFailure(error: unknown): string {
  const { status, message } = refusalOf(error);
  if (message) return message;
  if (status === undefined) return 'Network error. Please check your connection and try again.';
  return status === 400
    ? 'Invalid input. Please provide more detail about the hand.'
    : 'Analysis request failed. Please try again.';
}

/**
 * slice(2, 11) drops the leading "0." and keeps up to nine base-36 digits: 0.5 is "0.i" and adds
 * just "i".
 */
const newRequestId = () => `nlhand_${Date.now()}_${Math.random().toString(36).slice(2, 11)}`;
