/*
 * Carries a request for the analysis of one hand from its row in the database to the last message
 * on its own channel. A request is stored, then `analyze` has the hand graded and narrated and
 * tells each step as it comes, and the row goes when that is done. Rows found at the start are run
 * again from the beginning, while `tellerOf` holds back the messages that the channel's log
 * already has. `stop` only sets a flag, which keeps the row of an interrupted request.
 */
import type { HandAnalysis } from '../../bridge/service';
import type { HandRecord } from '../../handHistory/handRecord';
import { flopSpotOf, isRefusal } from '../../solver/flopSpot';
import { seatName } from '../../solver/handActions';
import type { Channels } from '../channels';
import type { HandStorage, StoredHand } from '../handStorage';
import type { State } from '../state';
import type { HandStudy } from './handStudy';

/** Somebody asked for the analysis of one hand. `requestId` names the channel on which he is told everything. */
export type AnalysisRequest = { requestId: string; handId: string; keepsFigures: boolean };
/**
 * A row as SQLite returns it: the flag is 0 or 1, and the hand's id is a number that has to be
 * made a string again.
 */
type RequestRow = { request_id: string; hand_id: string; keeps_figures: number };

type Parts = { state: State; channels: Channels; hands: HandStorage; study: HandStudy };

/** Analyses hands that were sent alone. A request that the end of the service interrupts is finished after the next start. */
export function startAnalysisRequests({ state, channels, hands, study }: Parts) {
  state.exec(`
    CREATE TABLE IF NOT EXISTS analysis_requests (
      request_id TEXT PRIMARY KEY, hand_id INTEGER NOT NULL REFERENCES hands, keeps_figures INTEGER NOT NULL
    );
  `);
  // The same `requestId` sent twice overwrites its row instead of failing on the primary key.
  const insert = state.prepare(
    'INSERT OR REPLACE INTO analysis_requests (request_id, hand_id, keeps_figures) VALUES (?, ?, ?)',
  );
  const remove = state.prepare('DELETE FROM analysis_requests WHERE request_id = ?');
  // Read before `request` can be called, so it holds only rows of an earlier run and no request is
  // started twice.
  const unfinished = state.prepare<[], RequestRow>('SELECT * FROM analysis_requests').all();
  let isStopping = false;

  async function analyze({ requestId, handId, keepsFigures }: AnalysisRequest) {
    const tell = tellerOf(requestId);
    const hand = hands.hand(handId)!;
    try {
      await tellAll(hand, keepsFigures, tell);
    } catch (error) {
      if (isStopping) return; // it goes on after the next start
      console.error(`[LocalService] The analysis of hand ${handId} failed:`, error);
      tellError(tell, 'This hand could not be analysed.');
    }
    // A failed request is removed too, or it would fail again at each start. Only while stopping
    // does the row stay.
    if (!isStopping) remove.run(requestId);
  }

  async function tellAll(hand: StoredHand, keepsFigures: boolean, tell: Teller) {
    const { id: handId, record } = hand;
    const { cards, pos } = record.preflopSummary;
    tell('parsing_complete', {
      heroCards: cards ? [cards.card1, cards.card2] : [],
      heroPos: pos ? seatName(pos) : null,
      missingInfo: [],
    });
    tell('hand_built', {
      study: !isRefusal(flopSpotOf(record)),
      hand: asSent(hand),
      effStack: record.info.effStack,
      potType: record.info.potType,
    });

    const graded = await study.grade(hand, {
      isUrgent: true,
      tell: step => {
        // This message has to come before the first step, so it is sent when that step arrives and
        // not before the grading.
        if (step.step === 'spot') tell('study_started', { handId, isDecisionPoint: false, decisionStreet: null });
        tell('study_step', step);
      },
    });
    if (graded.status !== 'graded') {
      if (graded.status === 'failed') return tellError(tell, graded.message);
      // The hand is read again because the object at hand was loaded before the grading.
      return tell('analysis_complete', { handId, analysis: hands.hand(handId)!.analysis });
    }

    tell('solver_complete', { byStreet: solvedStreets(graded.analysis) });
    // Sent before the narration, so the grades can be shown while the comments still come in one
    // by one.
    tell('analysis_complete', { handId, analysis: graded.analysis });
    tell('study_hand', { handId, phase: 'narrating', status: 'ready' });
    const isNarrated = await study.narrate(graded, {
      keepsFigures,
      tell: (snapshotIndex, streetComment) => tell('study_comment', { handId, snapshotIndex, streetComment }),
    });
    // Whether the narration is complete is open here, so nothing final is told; the next run does
    // it.
    if (isStopping) return;
    tell('study_hand', { handId, phase: isNarrated ? 'narrated' : 'narration_failed', status: 'ready' });
  }

  /** After a restart the beginning is worked out again, but what was told already is not told twice. */
  function tellerOf(requestId: string): Teller {
    const channel = `analysis-${requestId}`;
    // What the log holds, as text to compare. `_eid` is taken out, since the messages given to the
    // teller don't have it. The comparison is of JSON, so the order of the fields counts.
    const told = new Set(
      channels.readLog(channel, 0).events.map(({ event, data: { _eid, ...data } }) => JSON.stringify([event, data])),
    );
    return (event, data) => {
      // `delete` is true only the first time, so each logged message holds back one repetition.
      // With A and B in the log, a new run that tells A, B, C and A publishes C and the second A.
      if (!told.delete(JSON.stringify([event, data]))) channels.publish(channel, event, data);
    };
  }

  // All of them start at once without waiting for each other. `analyze` catches what fails in the
  // analysis, so one failure doesn't keep the others from going on.
  for (const { request_id, hand_id, keeps_figures } of unfinished) {
    void analyze({ requestId: request_id, handId: String(hand_id), keepsFigures: keeps_figures === 1 });
  }

  return {
    request(request: AnalysisRequest) {
      // Stored before the work begins, so that an end of the service at any point after it finds
      // the row.
      insert.run(request.requestId, request.handId, request.keepsFigures ? 1 : 0);
      void analyze(request);
    },
    /** For a text that is no hand. */
    refuse: (requestId: string, message: string) => tellError(tellerOf(requestId), message),
    stop() {
      isStopping = true;
    },
  };
}

type Teller = (event: string, data: Record<string, unknown>) => void;

const tellError = (tell: Teller, message: string) => tell('analysis_error', { message, error: message });

/** A hand as it is answered and told. */
export const asSent = ({ id, createdAt, indexInCollection, record, analysis }: StoredHand) => ({
  ...(record satisfies HandRecord),
  _id: id,
  createdAt,
  indexInCollection,
  analysis,
});

/** Which streets have decisions that a solve knows. */
const solvedStreets = ({ snapshots }: HandAnalysis) =>
  Object.fromEntries(
    snapshots
      .filter(({ street }) => street !== 'PREFLOP')
      .map(({ street, solverRef }) => [street.toLowerCase(), solverRef !== null]),
  );
