import type { DrillPlaySessionConfig } from '../../bridge/service';

/** What a session drills, by slug. None when anything is dealt. */
export const drilledConcepts = ({ conceptIds, conceptId }: DrillPlaySessionConfig): string[] =>
  conceptIds && conceptIds.length > 0 ? conceptIds : conceptId ? [conceptId] : [];

const SHOWN_NAMES = 2;

/** "Facing C-Bet (Blind) · Double Barrel +3" */
export function conceptsLabel(names: readonly string[]): string {
  const more = names.length - SHOWN_NAMES;
  return names.slice(0, SHOWN_NAMES).join(' · ') + (more > 0 ? ` +${more}` : '');
}
