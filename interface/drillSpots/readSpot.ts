import type { DrillSpot } from '../../drills/drillSpot';
import { apiClient } from '../service';

/** A spot that was dealt before. It may stand in an envelope. */
export async function readSpot(id: string): Promise<DrillSpot> {
  const { data: answer } = await apiClient.get(`/v1/drill/${encodeURIComponent(id)}/hydrate`);
  const spot = (answer as { data?: DrillSpot } | undefined)?.data ?? answer;
  if (!spot) throw new Error('empty spot response');
  return spot;
}
