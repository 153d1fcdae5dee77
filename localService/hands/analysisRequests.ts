import type { HandAnalysis } from '../../bridge/service';
import type { HandRecord } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import { flopSpotOf, isRefusal } from '../../study/flopSpot';
import type { Channels } from '../ground/channels';
import { isDiskFull, type State } from '../ground/state';
import { RANK } from '../solving/solves';
import { type HandStorage, type StoredHand, toldFacts } from './handStorage';
import type { HandStudy } from './handStudy';

/** Somebody asked for the analysis of one hand. `requestId` names the channel on which he is told everything. */
export type AnalysisRequest = { requestId: string; handId: string; keepsFigures: boolean };
type RequestRow = { request_id: string; hand_id: string; keeps_figures: number };

type Parts = { state: State; channels: Channels; hands: HandStorage; study: HandStudy };

/** Analyses hands that were sent alone. A request that the end of the service interrupts is finished after the next start. */
export function startAnalysisRequests({ state, channels, hands, study }: Parts) {
  const insert = state.prepare(
    'INSERT OR REPLACE INTO analysis_requests (request_id, hand_id, keeps_figures) VALUES (?, ?, ?)',
  );
  const remove = state.prepare('DELETE FROM analysis_requests WHERE request_id = ?');
  const unfinished = state.prepare<[], RequestRow>('SELECT * FROM analysis_requests').all();
  const listeners: ((handId: string) => void)[] = [];
  let isStopping = false;

  async function analyze({ requestId, handId, keepsFigures }: AnalysisRequest) {
    const tell = tellerOf(requestId);
    const hand = hands.hand(handId)!;
    try {
      await tellAll(hand, keepsFigures, tell);
    } catch (error) {
      if (isStopping) return; // it goes on after the next start
      if (isDiskFull(error)) throw error;
      console.error(`[LocalService] The analysis of hand ${handId} failed:`, error);
      tellError(tell, 'This hand could not be analysed.');
    }
    if (!isStopping) remove.run(requestId);
  }

  async function tellAll(hand: StoredHand, keepsFigures: boolean, tell: Teller) {
    const { id: handId, record, told } = hand;
    const openStreet = told?.openStreet ?? null;
    const result = openStreet ? 'decision_advice' : 'analysis_complete';
    const parsedHand = told?.parsedHand;
    const { cards, pos } = record.preflopSummary;
    const read = parsedHand ?? { heroCards: cards ?? {}, heroPos: pos ? seatName(pos) : null, missingInfo: [] };
    tell('parsing_complete', { ...read, parsedHand: read });
    tell('hand_built', {
      study: openStreet !== 'preflop' && !isRefusal(flopSpotOf(record)),
      hand: asSent(hand),
      effStack: record.info.effStack,
      potType: record.info.potType,
    });

    const graded = await study.grade(hand, {
      rank: RANK.watched,
      tell: step => {
        if (step.step === 'spot') {
          tell('study_started', { handId, isDecisionPoint: openStreet !== null, decisionStreet: openStreet });
        }
        tell('study_step', step);
      },
    });
    if (graded.status !== 'graded') {
      if (graded.status === 'failed') return tellError(tell, graded.message);
      return tell(result, { handId, analysis: hands.hand(handId)!.analysis, parsedHand });
    }
    for (const hear of listeners) hear(handId);

    if (graded.advice) tell('study_step', { handId, step: 'answer', ...graded.advice.answer });
    tell('solver_complete', { byStreet: solvedStreets(graded.analysis) });
    tell('study_hand', { handId, phase: 'scored', status: 'ready' });
    // Who asked a question stops listening with the advice, so that comes last.
    if (!openStreet) tell(result, { handId, analysis: graded.analysis, parsedHand });
    tell('study_hand', { handId, phase: 'narrating', status: 'ready' });
    const isNarrated = await study.narrate(graded, {
      keepsFigures,
      isBrief: told?.isBrief ?? false,
      tell: (snapshotIndex, streetComment) => tell('study_comment', { handId, snapshotIndex, streetComment }),
    });
    if (isStopping) return;
    tell('study_hand', { handId, phase: isNarrated ? 'narrated' : 'narration_failed', status: 'ready' });
    if (openStreet) tell(result, { handId, analysis: hands.hand(handId)!.analysis, parsedHand });
  }

  /** After a restart the beginning is worked out again, but what was told already is not told twice. */
  function tellerOf(requestId: string): Teller {
    const channel = `analysis-${requestId}`;
    const told = new Set(
      channels.readLog(channel, 0).events.map(({ event, data: { _eid, ...data } }) => JSON.stringify([event, data])),
    );
    return (event, data) => {
      if (!told.delete(JSON.stringify([event, data]))) channels.publish(channel, event, data);
    };
  }

  for (const { request_id, hand_id, keeps_figures } of unfinished) {
    void analyze({ requestId: request_id, handId: String(hand_id), keepsFigures: keeps_figures === 1 });
  }

  return {
    request(request: AnalysisRequest) {
      insert.run(request.requestId, request.handId, request.keepsFigures ? 1 : 0);
      void analyze(request);
    },
    /** Hears of each hand that has its grades now. */
    onGraded: (hear: (handId: string) => void) => void listeners.push(hear),
    /** For a text that can't be analysed: why, or what is still to be told. */
    answer: (requestId: string, event: string, data: Record<string, unknown>) => tellerOf(requestId)(event, data),
    refuse: (requestId: string, message: string) => tellError(tellerOf(requestId), message),
    stop() {
      isStopping = true;
    },
  };
}

type Teller = (event: string, data: Record<string, unknown>) => void;

const tellError = (tell: Teller, message: string) => tell('analysis_error', { message, error: message });

/** A hand as it is answered and told. */
export const asSent = ({ id, createdAt, indexInCollection, record, analysis, told, isUnderWay }: StoredHand) => ({
  ...(record satisfies HandRecord),
  _id: id,
  createdAt,
  indexInCollection,
  analysis,
  isUnderWay,
  ...toldFacts(told),
});

/** Which streets have decisions that a solve knows. */
const solvedStreets = ({ snapshots }: HandAnalysis) =>
  Object.fromEntries(
    snapshots
      .filter(({ street }) => street !== 'PREFLOP')
      .map(({ street, solverRef }) => [street.toLowerCase(), solverRef !== null]),
  );
