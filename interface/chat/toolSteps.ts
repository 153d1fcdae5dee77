import type { CoachStreamEvents } from '../../bridge/service';

/** A piece of work that the coach does for a reply. */
export type CoachToolStep = {
  id: string;
  /** "range_analyzer" ... */
  type: string;
  label?: string;
  status: 'processing' | 'completed' | 'error';
};

/** Null for an event that names no step. */
export function toolStepOf({ id, tool, label, status }: CoachStreamEvents['coach_tool']): CoachToolStep | null {
  if (!id) return null;
  return { id, type: tool ?? '', label, status: status === 'completed' || status === 'error' ? status : 'processing' };
}

/** Steps stay in the order in which they began. */
export function withToolStep(steps: readonly CoachToolStep[], step: CoachToolStep): CoachToolStep[] {
  const place = steps.findIndex(({ id }) => id === step.id);
  return place === -1 ? [...steps, step] : steps.with(place, step);
}

/** Nothing is worked on any more once the reply is there. */
export const finishedSteps = (steps: readonly CoachToolStep[]) =>
  steps.map(step => (step.status === 'processing' ? { ...step, status: 'completed' as const } : step));
