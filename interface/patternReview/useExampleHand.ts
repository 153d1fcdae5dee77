import { useCallback, useState } from 'react';
import type { DrillSpot } from '../../drills/drillSpot';
import { drillSpotToReplayHand } from '../../drills/spotHand';
import { readSpot } from '../drillSpots';
import { useLoaded } from '../kit/latest';
import type { LeakPatternExample } from '../patterns';
import type { ReplayHand } from '../replay';
import { apiClient } from '../service';

export type ReviewedHand = ReplayHand & {
  reviewedAt?: string | null;
  /** Where the hand was made for a drill. */
  spot?: DrillSpot;
};
export type ExampleHandState = {
  hand: ReviewedHand | null;
  loading: boolean;
  /** What went wrong, in words for the player. */
  failure: string | null;
  retry: () => void;
};

/** The hand of an example, or the one behind a drilled spot. Another decision of the same hand reads nothing again. */
export function useExampleHand({ spotId, handId }: LeakPatternExample): ExampleHandState {
  const [attempt, setAttempt] = useState(0);
  const id = spotId ?? (handId == null ? null : String(handId));
  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt reads it anew
  const load = useCallback(() => (spotId ? readSpotHand(spotId) : readHand(id!)), [id, spotId, attempt]);
  const { data, loading, error } = useLoaded(id === null ? null : load);
  const failure = spotId ? 'Could not load this drill spot.' : 'Could not load this hand.';
  return {
    hand: data,
    loading,
    failure: error || id === null ? failure : null,
    retry: () => setAttempt(attempt + 1),
  };
}

async function readHand(id: string): Promise<ReviewedHand> {
  const { data: answer } = await apiClient.get(`/v1/hands/${encodeURIComponent(id)}`);
  const hand = answer?.data ?? (answer as ReviewedHand | undefined);
  if (!hand) throw new Error('empty hand response');
  return hand;
}

async function readSpotHand(id: string): Promise<ReviewedHand> {
  const spot = await readSpot(id);
  return { ...drillSpotToReplayHand(spot), spot };
}
