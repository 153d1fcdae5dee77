/*
 * Sends texts to the service for analysis and feeds what comes back to the study panel. Each text
 * has its own polling loop, and the loops run side by side, writing into one shared state. They
 * pass update functions rather than values, so that no loop overwrites what another has just
 * added.
 */
import { useEffect, useState } from 'react';
import type { ServiceHand } from '../../bridge/service';
import type { ReplayHand } from '../../interface/replay';
import { apiClient } from '../../interface/service';
import { SessionStudyPanel } from '../../interface/study';
import { applyStudyStep, type StudyProgress, type StudyStepEvent } from '../../interface/studyRuns';

type Known = { hands: ReplayHand[]; steps: Record<string, StudyProgress>; ready: number };

/** Some hands, told as texts, as they are studied. */
export function SessionStudy({ texts }: { texts: string[] }) {
  const [known, setKnown] = useState<Known>({ hands: [], steps: {}, ready: 0 });
  const [chosenHandId, setChosenHandId] = useState<string | null>(null);
  useEffect(() => {
    for (const text of texts) void study(text, setKnown);
  }, [texts]);
  return (
    <SessionStudyPanel
      hands={known.hands}
      counts={{ total: texts.length, ready: known.ready, failed: 0, unsupported: 0 }}
      rows={{}}
      stepsByHand={known.steps}
      chosenHandId={chosenHandId}
      onChoose={setChosenHandId}
      onOpenHand={setChosenHandId}
    />
  );
}

async function study(description: string, change: (next: (known: Known) => Known) => void) {
  const requestId = crypto.randomUUID();
  await apiClient.post('/v1/hands/analyze-text', { description, requestId });
  // A hand that comes again under the same `_id` replaces the earlier one and moves to the end of
  // the list.
  const takeHand = (hand: ServiceHand) =>
    change(known => ({
      ...known,
      hands: [...known.hands.filter(({ _id }) => _id !== hand._id), hand as unknown as ReplayHand],
    }));
  const takeStep = (handId: string, next: (progress?: StudyProgress) => StudyProgress) =>
    change(known => ({ ...known, steps: { ...known.steps, [handId]: next(known.steps[handId]) } }));

  // `from` is the place to read on from: each answer names the next one, so the following request
  // asks for later events.
  for (let from = 0; ; ) {
    const { events, next } = (await apiClient.get(`/v1/analysis-requests/${requestId}/events`, { params: { from } }))
      .data.data;
    from = next;
    for (const { event, data } of events) {
      const handId = String(data.handId);
      if (event === 'hand_built') takeHand(data.hand as ServiceHand);
      if (event === 'study_step') takeStep(handId, before => applyStudyStep(before, data as unknown as StudyStepEvent));
      if (event !== 'analysis_complete') continue;
      // Reads the hand again once its analysis is complete, which replaces the one taken at
      // `hand_built`.
      takeHand((await apiClient.get(`/v1/hands/${handId}`)).data.data as ServiceHand);
      // `at` is filled in for a hand that had no step before; otherwise the earlier progress wins
      // over the empty default.
      takeStep(handId, before => ({ at: {}, ...before, scoredAt: Date.now() }));
      // Ends the whole loop, so one text adds one to `ready`.
      return change(before => ({ ...before, ready: before.ready + 1 }));
    }
    await new Promise(resolve => setTimeout(resolve, 250));
  }
}
