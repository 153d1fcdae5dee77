/*
 * Studies the example hands as soon as the module loads and shows how far each has come in the
 * session panel. Each hand has a run of its own, which reads its events in order and writes to one
 * store outside React; the scene subscribes to that store. The runs overlap, so each write starts
 * from the store's latest state and not from a copy read earlier.
 */
import { useState } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { ServiceHand } from '../../../bridge/service';
import type { ReplayHand } from '../../../interface/replay';
import { apiClient } from '../../../interface/service';
import { SessionStudyPanel } from '../../../interface/study';
import { applyStudyStep, type StudyProgress, type StudyStepEvent } from '../../../interface/studyRuns';
import { type ShortHand, writeShortHand } from '../../shortHand';
import { studiedHands } from '../examples/studiedHands';
import { studyEvents } from '../examples/studyEvents';

export const room = 'window';

/**
 * The steps go by the hand's id, and ready counts the hands whose full analysis has been fetched.
 */
type Known = { hands: ReplayHand[]; steps: Record<string, StudyProgress>; ready: number };

const store = createStore<Known>(() => ({ hands: [], steps: {}, ready: 0 }));
// Comes after the store, which a run needs. No run is waited for, so they all begin together and
// their events mix.
for (const hand of studiedHands) void study(hand);

/** Some hands as they are studied. */
export function Scene() {
  const { hands, steps, ready } = useStore(store);
  const [chosenHandId, setChosenHandId] = useState<string | null>(null);
  return (
    <SessionStudyPanel
      hands={hands}
      counts={{ total: studiedHands.length, ready, failed: 0, unsupported: 0 }}
      rows={{}}
      stepsByHand={steps}
      chosenHandId={chosenHandId}
      onChoose={setChosenHandId}
      onOpenHand={setChosenHandId}
    />
  );
}

async function study(told: ShortHand) {
  // Takes out a hand with the same id before adding this one at the end, so the analysed hand
  // replaces the one first built and doesn't stand beside it.
  const takeHand = (hand: ServiceHand) =>
    store.setState(({ hands }) => ({
      hands: [...hands.filter(({ _id }) => _id !== hand._id), hand as unknown as ReplayHand],
    }));
  // A hand without any step yet gives undefined to next, which has to cope with that.
  const takeStep = (handId: string, next: (progress?: StudyProgress) => StudyProgress) =>
    store.setState(({ steps }) => ({ steps: { ...steps, [handId]: next(steps[handId]) } }));

  for await (const { event, data, handId } of studyEvents(writeShortHand(told))) {
    await new Promise(requestAnimationFrame); // a stored solve tells all at once, and each step is to be seen
    if (event === 'hand_built') takeHand(data.hand as ServiceHand);
    if (event === 'study_step') takeStep(handId, before => applyStudyStep(before, data as unknown as StudyStepEvent));
    // Only a completed analysis gets past this line. The hand is then fetched again, as the one
    // taken earlier was built before the analysis was complete.
    if (event !== 'analysis_complete') continue;
    takeHand((await apiClient.get(`/v1/hands/${handId}`)).data.data as ServiceHand);
    // The empty "at" serves a hand that has had no step; progress that is there overwrites it. The
    // time stands last, so it replaces an earlier one.
    takeStep(handId, before => ({ at: {}, ...before, scoredAt: Date.now() }));
    // Counted after the hand and its time are in the store, so the number doesn't run ahead of
    // what the panel can show. If the fetch fails, the hand isn't counted.
    store.setState(({ ready }) => ({ ready: ready + 1 }));
  }
}
