/*
 * Builds the zustand store behind one replay: the fields of `FIRST_REPLAY`, and laid over them the
 * actions for stepping, hand navigation, loading and settings. These four groups share one `set`,
 * which passes a change through `withRepairedHands` before it reaches the state. Autoplay is
 * started only once the store is complete. The last chosen speed lives in the module, outside the
 * stores, and seeds the next replay.
 */
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import { analytics } from '../analytics';
import { startAutoplay } from './autoplay';
import { createHandNavigation } from './handNavigation';
import { createLoading } from './loading';
import { streetAt } from './replayPosition';
import { FIRST_REPLAY, type GetReplay, type ReplayState, type SetReplay, withRepairedHands } from './replayState';
import { createStepping } from './stepping';

export type ReplayStore = ReplayState &
  ReturnType<typeof createStepping> &
  ReturnType<typeof createHandNavigation> &
  ReturnType<typeof createLoading> &
  ReturnType<typeof createSettings>;

export type Replay = ReturnType<typeof createStillReplay>;

// The player takes his speed along from table to table. How a table looks and sounds is one choice for all of them anyway.
let lastPlaybackSpeed = FIRST_REPLAY.playbackSpeed;

/** A hand on a table, where its replay stands, and the hands around it. `ReplayScope` brings it to the table. */
export function createReplay() {
  const replay = createStillReplay();
  startAutoplay(replay);
  return replay;
}

const createStillReplay = () =>
  createStore<ReplayStore>()(
    subscribeWithSelector((setPlainly, get, store) => {
      const set: SetReplay = change =>
        setPlainly(state => withRepairedHands(typeof change === 'function' ? change(state) : change, state));
      // Code that holds the store writes through `setState`, so it gets the same wrapper;
      // otherwise hands set that way would skip the repair. The wrapper takes the change alone, so
      // changes are merged and a `replace` flag has no effect.
      store.setState = set as typeof store.setState;
      return {
        ...FIRST_REPLAY,
        playbackSpeed: lastPlaybackSpeed,
        ...createStepping(set, get),
        ...createHandNavigation(set, get),
        ...createLoading(set, get),
        ...createSettings(set, get),
      };
    }),
  );

function createSettings(set: SetReplay, get: GetReplay) {
  /** A function that replaces one field. */
  const setter =
    <Key extends keyof ReplayState>(key: Key) =>
    (value: ReplayState[Key]) =>
      set({ [key]: value });

  return {
    setHand: setter('hand'),
    setHands: setter('hands'),
    setCurrentHandIndex: setter('currentHandIndex'),
    setIsHandTransitioning: setter('isHandTransitioning'),
    // Null is stored as an empty list, so the field stays a list.
    setNavOrderHandIds: (ids: ReplayState['navOrderHandIds'] | null) => set({ navOrderHandIds: ids ?? [] }),
    setAnalysisData: setter('analysisData'),
    setCurrentActionIndex: setter('currentActionIndex'),
    setShowBlindsPhase: setter('showBlindsPhase'),
    setAutoPlay: setter('autoPlay'),
    setPlaybackSpeed: (playbackSpeed: number) => {
      // This reaches only replays created later; those already open keep their own speed.
      lastPlaybackSpeed = playbackSpeed;
      set({ playbackSpeed });
    },
    setDisplayAsBB: setter('displayAsBB'),
    toggleDisplayAsBB: () => set(({ displayAsBB }) => ({ displayAsBB: !displayAsBB })),
    setShowVerticalTimeline: setter('showVerticalTimeline'),
    toggleVerticalTimeline: () => set(({ showVerticalTimeline }) => ({ showVerticalTimeline: !showVerticalTimeline })),
    setSidebarViewMode: setter('sidebarViewMode'),
    setHandFilter: setter('handFilter'),
    setSearchQuery: setter('searchQuery'),
    setHandSort: setter('handSort'),
    setPendingChatMessage: setter('pendingChatMessage'),
    clearPendingChatMessage: () => set({ pendingChatMessage: null }),
    setCoachTab: setter('coachTab'),
    // The ids, the label and the sidebar mode change in one `set`, so no subscriber sees the
    // review mode with the list of an earlier review.
    setInsightReview: (insightReviewHandIds: number[], insightReviewLabel: string) =>
      set({ insightReviewHandIds, insightReviewLabel, sidebarViewMode: 'insight_review' }),
    clearInsightReview: () => set({ insightReviewHandIds: [], insightReviewLabel: '', sidebarViewMode: 'hands' }),
    setViewMode: (viewMode: ReplayState['viewMode'], source = 'other') => {
      const { hand, viewMode: oldMode } = get();
      // Only the step into the ranges is reported, not setting 'range' again. The old mode has to
      // be read before the `set` below replaces it.
      if (viewMode === 'range' && oldMode !== 'range') {
        const hand_id = hand?.remote_id || hand?._id || hand?.id;
        analytics.rangesViewOpened({ source, street: streetAt(get()), hand_id });
      }
      set({ viewMode });
    },
  };
}
