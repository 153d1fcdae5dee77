import { CONCEPT_KINDS, type ConceptIcon, type ConceptKind, type ConceptSlug } from './conceptKinds';
import conceptTexts from './data/drillConcepts.json';
import { DRILL_BUNDLES, type DrillBundle } from './drillBundles';
import { NOT_READY_REASONS } from './notReadyReasons';

/** A family of decisions that can be drilled. */
export type DrillConcept = ConceptKind & {
  name: string;
  description: string;
  icon: ConceptIcon;
  /** It can be played to the end of the hand. */
  fullHandReady: boolean;
  notReadyReason?: string;
};

export type DrillMode = 'spot-trainer' | 'full-hand';

/** By slug. Their order is that of every list and pool. */
export const DRILL_CONCEPTS: ReadonlyMap<string, DrillConcept> = new Map(
  (Object.keys(conceptTexts) as ConceptSlug[]).map(slug => {
    const notReadyReason = NOT_READY_REASONS[slug];
    const readiness = { fullHandReady: !notReadyReason, ...(notReadyReason && { notReadyReason }) };
    return [slug, { ...conceptTexts[slug], ...CONCEPT_KINDS[slug], ...readiness }];
  }),
);

/** Their spots come with the coach's words, and the list of concepts says so. */
export const CONCEPTS_WITH_COACH_BREAKDOWN: ReadonlySet<string> = new Set<ConceptSlug>([
  '3bp-oop-aggressor',
  '3bp-ip-aggressor',
  '3bp-called-ip',
  '3bp-called-oop',
  'cbet-ip',
  'cbet-oop',
  'check-raise-flop',
  'facing-check-raise',
  'facing-cbet-ip',
  'delayed-cbet',
  'double-barrel',
  'facing-cbet',
  'facing-double-barrel',
  'facing-river-bet',
  'triple-barrel',
  'turn-after-cbet-called',
  'turn-after-xr-called',
  'facing-raise-monotone',
  'bvb-postflop-sb',
  'bvb-postflop-bb',
]);

export const getConceptName = (slug: string) => DRILL_CONCEPTS.get(slug)?.name ?? slug;

/** The concepts of a drill that starts now: those that were picked, or all that suit the mode. */
export function defaultDrillPool(mode: DrillMode, picked: ReadonlySet<string>): string[] {
  if (picked.size > 0) return [...picked];
  return [...DRILL_CONCEPTS]
    .filter(([, { category, hidden, comingSoon }]) => category !== 'meta' && !hidden && !comingSoon)
    .filter(([, concept]) => (mode === 'full-hand' ? concept.fullHandReady : !concept.fullHandOnly))
    .map(([slug]) => slug);
}

/** With what the mode can play of them. One concept alone is no bundle. */
export const pickableBundles = (mode: DrillMode): DrillBundle[] =>
  DRILL_BUNDLES.map(bundle => ({ ...bundle, concepts: bundle.concepts.filter(slug => isPickable(slug, mode)) })).filter(
    bundle => bundle.concepts.length >= 2,
  );

function isPickable(slug: ConceptSlug, mode: DrillMode): boolean {
  const concept = DRILL_CONCEPTS.get(slug)!;
  return !concept.hidden && (mode !== 'full-hand' || concept.fullHandReady);
}
