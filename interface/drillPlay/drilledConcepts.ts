import type { DrillPlaySessionConfig } from '../../bridge/service';

/** What a session drills, by slug. None when anything is dealt. */
export const drilledConcepts = ({ conceptIds, conceptId }: DrillPlaySessionConfig): string[] =>
  conceptIds && conceptIds.length > 0 ? conceptIds : conceptId ? [conceptId] : [];
