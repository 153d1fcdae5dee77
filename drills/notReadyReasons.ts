import type { ConceptSlug } from './conceptKinds';
import type { SolvedConcept } from './conceptSpots';

/** Why a concept can't be played to the end of the hand. Without a place after the flop it never can. */
export const NOT_READY_REASONS: Record<Exclude<ConceptSlug, SolvedConcept>, string> &
  Partial<Record<ConceptSlug, string>> = {
  'preflop-rfi-open': 'Preflop drill — sourced from CSV charts, not a postflop solver tree',
  'preflop-sb-vs-bb': 'Preflop drill — sourced from CSV charts, not a postflop solver tree',
  'preflop-3bet-vs-open': 'Preflop drill — sourced from CSV charts, not a postflop solver tree',
  'preflop-flat-vs-open': 'Preflop drill — sourced from CSV charts, not a postflop solver tree',
  'preflop-4bet-vs-3bet': 'Preflop drill — sourced from CSV charts, not a postflop solver tree',
  'preflop-facing-4bet': 'Preflop drill — sourced from CSV charts, not a postflop solver tree',
  'preflop-shove': 'Short-stack preflop jam — no postflop continuation to seed',
  'preflop-reshove-vs-open': 'Short-stack preflop reshove — no postflop continuation to seed',
  'facing-raise-monotone': 'Disabled for full-hand until concept-level texture filtering is enforced',
  'facing-overbet': 'Coming-soon concept — no curated spots yet',
  random: 'Meta selector — full-hand sessions pick a concrete concept',
  all: 'Meta selector — full-hand sessions pick a concrete concept',
};
