import { useEffect } from 'react';
import { useReplayStore } from '../../replay';
import { hydrateSolverData } from './hydrateSolverData';

/** Brings the solver data of older analyses to the replay around the component. */
export function useSolverHydration() {
  const replay = useReplayStore();
  useEffect(() => hydrateSolverData(replay), [replay]);
}
