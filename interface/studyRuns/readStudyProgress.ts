import type { HandSolverState, SolvedSnapshot } from '../../bridge/service';
import { apiClient } from '../service';
import type { StreetState, StudyProgress } from './studyProgress';

const STREET_STATES: Partial<Record<SolvedSnapshot['status'], StreetState>> = {
  running: 'solving',
  ready: 'ready',
  unsupported: 'ready', // it was graded as far as the solve goes
  failed: 'failed',
};

/** How far the study of a hand is, for who has not heard its steps. Null before the first. Since when, nobody can say. */
export async function readStudyProgress(handId: string): Promise<StudyProgress | null> {
  const path = `/v1/hands/${encodeURIComponent(handId)}` as const;
  const { spot } = (await apiClient.get(`${path}/spot`)).data;
  if (!spot) return null;
  const { snapshots } = (await apiClient.get(`${path}/solver`)).data as HandSolverState;
  const { library, ...chart } = spot;
  const solved = snapshots.filter(({ street }) => street !== 'preflop');
  const streets = Object.fromEntries(solved.map(({ street, status }) => [street, STREET_STATES[status]]));
  return { handId, spot: chart, library, streets: { streets }, at: {} };
}
