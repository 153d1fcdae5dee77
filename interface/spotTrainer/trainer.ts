import { createStore } from 'zustand/vanilla';
import type { NextSpotQuery, Refusal, UserProfile } from '../../bridge/service';
import { type DrillAnswer, type DrillSpot, SPOT_IN_WORK } from '../../drills/drillSpot';
import { drillSpotToReplayHand } from '../../drills/spotHand';
import { buildSpotActionRows, type SpotLineRow } from '../../drills/spotRows';
import { gradeSpotAnswer } from '../../drills/verdict';
import { analytics } from '../analytics';
import { ANSWERED_WITHIN_MS } from '../drillPlay/session/sessionState';
import { goOnWith } from '../kit/goOnWith';
import { createLatest } from '../kit/latest';
import { readLocal, writeLocal } from '../kit/localStore';
import { progressStore } from '../progress/progressStore';
import { createReplay } from '../replay';
import { apiClient, RequestError, userApiClient } from '../service';
import { isCoachNudgeEligible, markCoachAsked } from './coach/coachNudge';
import { createDrillChat } from './coach/drillChat';
import { coachNudgeQuestion } from './coach/suggestedQuestions';
import { playRows } from './playback';
import { type DrillWishes, newSession, nextSpotQuery, type TrainerSession, withAnswer } from './trainerSession';

export type TrainerState = {
  session: TrainerSession;
  /** The spot on screen. It stays until the next one is there. */
  spot: DrillSpot | null;
  answer: DrillAnswer | null;
  isLoading: boolean;
  /** What the service says about a spot that it is still working on. */
  inWork: string | null;
  /** Why there is no next spot. */
  failure: LoadFailure | null;
  /** How the hand came to the decision, and how much of that is told by now. */
  rows: SpotLineRow[];
  shownRows: number;
  /** A question for somebody who hasn't found the coach yet. */
  nudge: string | null;
  /** Each hand is played up to the decision before the player may answer. */
  isAnimated: boolean;
};
export type LoadFailure = { text: string; isNothingLeft: boolean };

export type Trainer = ReturnType<typeof createTrainer>;

const ANIMATED_KEY = 'drill-animate-decisions';

export const isReplaying = ({ rows, shownRows }: TrainerState) => shownRows < rows.length;

/** The player thinks about his answer. A replay that he asked for himself doesn't keep him from it. */
export const canAnswer = (state: TrainerState) =>
  state.spot !== null && state.answer === null && !(state.isAnimated && isReplaying(state));

/** Deals one decision after the other and remembers how they were answered, for as long as its screen is open. */
export function createTrainer() {
  const store = createStore<TrainerState>(() => ({
    session: newSession(crypto.randomUUID()),
    spot: null,
    answer: null,
    isLoading: true,
    inWork: null,
    failure: null,
    rows: [],
    shownRows: 0,
    nudge: null,
    isAnimated: readLocal(ANIMATED_KEY) !== 'false',
  }));
  const replay = createReplay();
  const chat = createDrillChat(() => store.getState().spot?._id);
  const newest = createLatest();
  const asking = createLatest();
  let wishes: DrillWishes = {};
  /** Asked for while the player reads about the last one. */
  let ahead: { key: string; spot: Promise<DrillSpot | null> } | null = null;
  /** When the service last gave a sign that it is there, or the player began to wait. */
  let heardAtMs = 0;
  let stopPlaying = () => {};
  let profile: UserProfile | null = null;

  /** Asks until the spot is there, as long as the service says that it is at work on it. */
  async function fetchSpot(params: NextSpotQuery, timeout = ANSWERED_WITHIN_MS): Promise<DrillSpot | null> {
    const isWanted = asking.begin();
    store.setState({ inWork: null });
    for (let leftMs = Math.max(1, timeout); ; leftMs = ANSWERED_WITHIN_MS) {
      try {
        const { data } = await apiClient.get('/v1/drill/next', { params, timeout: leftMs });
        return (data as DrillSpot | undefined) ?? null;
      } catch (error) {
        if (!isWanted() || !isInWork(error)) throw error;
        heardAtMs = Date.now();
        store.setState({ inWork: (error as RequestError).message });
      }
    }
  }

  async function load() {
    const isWanted = newest.begin();
    store.setState({ isLoading: true, failure: null });
    const query = nextSpotQuery(wishes, store.getState().session);
    const prepared = ahead?.key === JSON.stringify(query) ? ahead.spot : null;
    ahead = null;
    heardAtMs = Date.now();
    try {
      const spot = (await prepared) ?? (await fetchSpot(query, ANSWERED_WITHIN_MS - (Date.now() - heardAtMs)));
      if (!isWanted()) return;
      if (spot) show(spot);
      else store.setState({ isLoading: false, failure: { text: 'No drill spots available', isNothingLeft: true } });
    } catch (error) {
      if (!isWanted()) return;
      console.error('[SpotTrainer] Failed to fetch drill spot:', error);
      store.setState({ isLoading: false, failure: failureOf(error) });
    }
  }

  function show(spot: DrillSpot) {
    const rows = buildSpotActionRows(spot);
    const hand = drillSpotToReplayHand({ ...spot, villainCards: undefined });
    stopPlaying();
    replay.getState().initializeWithHand(hand, [hand]);
    store.setState({ spot, rows, answer: null, nudge: null, isLoading: false });
    chat.reset();
    if (store.getState().isAnimated) play();
    else showRows(rows.length);
    keepLastConcept(spot);
    analytics.drillStarted({
      ...spotParameters(),
      requested_concept: wishes.concept || 'random',
      format: wishes.format,
    });
  }

  /** The table follows: each row has its action there. */
  function showRows(shownRows: number) {
    const { hand, setCurrentActionIndex } = replay.getState();
    const script = hand?.actionScript ?? [];
    const actions = script.flatMap((entry, index) => (entry.isNewStreet ? [] : index));
    const isAll = shownRows === store.getState().rows.length;
    setCurrentActionIndex(isAll ? script.length - 1 : (actions[shownRows - 1] ?? -1));
    store.setState({ shownRows });
  }
  function play() {
    stopPlaying();
    const { rows } = store.getState();
    showRows(0);
    stopPlaying = playRows(rows, showRows);
  }
  function endPlaying() {
    stopPlaying();
    showRows(store.getState().rows.length);
  }

  function spotParameters() {
    const { spot, session } = store.getState();
    return {
      drill_session_id: session.sessionId,
      spot_id: spot?._id,
      concept: spot?.concept || 'random',
      street: spot?.street,
      hero_position: spot?.heroPosition,
      villain_position: spot?.villainPosition,
      session_total: session.total,
      session_correct: session.correct,
    };
  }

  return {
    store,
    replay,
    chat,

    /** Deals by other wishes from now on. Answers what ends the trainer. */
    start(wanted: DrillWishes) {
      wishes = wanted;
      ahead = null;
      store.setState({ spot: null, answer: null });
      chat.prepare();
      void load();
      userApiClient
        .getProfile()
        .catch(goOnWith(profile, '[SpotTrainer] The profile could not be read'))
        .then(found => {
          profile = found;
        });
      return () => {
        newest.drop();
        asking.drop();
        stopPlaying();
        chat.close();
      };
    },
    retry: load,

    answer(text: string, sizeBB: number | null) {
      const { spot, answer, session } = store.getState();
      if (!spot || answer) return;
      const grade = gradeSpotAnswer(spot, text, sizeBB);
      const { isCorrect, isAcceptable, sizingResult, sizingDeviation } = grade;
      analytics.drillAnswered({
        ...spotParameters(),
        action_type: text.split(' ')[0]!.toLowerCase(),
        selected_action: text,
        selected_size_bb: sizeBB,
        is_correct: isCorrect,
        is_acceptable: isAcceptable,
        sizing_result: sizingResult,
        sizing_deviation: sizingDeviation,
        attempt_number: session.total + 1,
      });
      endPlaying();
      const nudge = !isAcceptable && isCoachNudgeEligible(profile) ? coachNudgeQuestion(spot) : null;
      if (nudge) analytics.coachNudgeShown({ spot_id: spot._id, question: nudge, surface: 'spot_trainer' });
      store.setState({
        answer: grade,
        session: withAnswer(session, spot, grade),
        nudge,
      });
      void progressStore.getState().completeTask('completeDrill');

      const submission = { selectedAction: text, selectedSizeBB: sizeBB, sizingDeviation, sizingResult };
      apiClient
        .post(`/v1/drill/${encodeURIComponent(spot._id)}/submit`, { ...submission, sessionId: session.sessionId })
        .catch(error => console.error('[SpotTrainer] Failed to submit drill result (non-fatal):', error));
      const query = nextSpotQuery(wishes, store.getState().session);
      ahead = {
        key: JSON.stringify(query),
        spot: fetchSpot(query).catch(goOnWith(null, '[SpotTrainer] No spot was fetched ahead')),
      };
    },

    next() {
      const { spot, answer, session, isLoading } = store.getState();
      if (!spot || !answer || isLoading) return;
      analytics.drillNext({
        drill_session_id: session.sessionId,
        from_spot_id: spot._id,
        session_total: session.total,
        session_correct: session.correct,
      });
      void load();
    },

    askCoach(question: string) {
      const { spot, nudge } = store.getState();
      if (nudge === question) {
        analytics.coachNudgeAsked({ spot_id: spot?._id, question, surface: 'spot_trainer' });
      }
      markCoachAsked(profile);
      store.setState({ nudge: null });
      chat.ask(question);
    },

    replayAgain() {
      const { spot, answer, isLoading } = store.getState();
      if (spot && !answer && !isLoading) play();
    },
    /** From the next hand on. One that is being played is at its end at once. */
    setAnimated(isAnimated: boolean) {
      writeLocal(ANIMATED_KEY, String(isAnimated));
      if (!isAnimated) endPlaying();
      store.setState({ isAnimated });
    },
  };
}

const isInWork = (error: unknown) =>
  ((error as RequestError).response?.data as Refusal | undefined)?.code === SPOT_IN_WORK;

function failureOf(error: unknown): LoadFailure {
  const { status, message, response } = error as RequestError;
  const isUnreachable = error instanceof RequestError && !response;
  return {
    text: isUnreachable ? "The service can't be reached. Try again in a moment." : message || 'Failed to load drill',
    isNothingLeft: status === 404,
  };
}

/** The way back to it stands in the sidebar. */
function keepLastConcept({ concept }: DrillSpot) {
  if (!concept) return;
  window.ostelvan.db
    .setPreference('last_drill_concept', concept)
    .catch(error => console.error('[SpotTrainer] Failed to keep the last drill (non-fatal):', error));
}
