import bundles from './data/drillBundles.json';
import concepts from './data/drillConcepts.json';
import notReadyReasons from './data/fullHandNotReadyReasons.json';
import templates from './data/fullHandTemplates.json';

/** A family of decisions that can be drilled. */
export type DrillConcept = {
  name: string;
  description: string;
  /** The name of a picture. */
  icon: string;
  difficulty: 'beginner' | 'intermediate' | 'advanced' | 'mixed';
  category: 'meta' | 'preflop' | 'initiative' | 'defense' | '3bet-pots' | 'bvb';
  /** Never offered by itself. */
  hidden?: boolean;
  comingSoon?: boolean;
  fullHandOnly?: boolean;
  isNew?: boolean;
  /** It can be played to the end of the hand, from this place. */
  fullHandReady: boolean;
  notReadyReason?: string;
  preflopTemplate?: FullHandTemplate;
};

/** Who has done what before the flop, and who is the player. */
export type FullHandTemplate = {
  id: string;
  stackBB: number;
  potType: 'SRP' | '3BP' | '4BP';
  openerPos: string;
  callerPos?: string;
  threeBetterPos?: string;
  heroPosition: string;
  villainPosition: string;
};

export type DrillMode = 'spot-trainer' | 'full-hand';

type Template = Omit<FullHandTemplate, 'id' | 'stackBB'>;
const TEMPLATES = new Map(Object.entries(templates as Record<string, Template>));
const REASONS = new Map(Object.entries(notReadyReasons));

/** By slug. Their order is that of every list and pool. */
export const DRILL_CONCEPTS: ReadonlyMap<string, DrillConcept> = new Map(
  Object.entries(concepts as Record<string, Omit<DrillConcept, 'fullHandReady'>>).map(([slug, concept]) => [
    slug,
    { ...concept, ...readinessOf(slug) },
  ]),
);

/** Their spots come with the coach's words, and the list of concepts says so. */
export const CONCEPTS_WITH_COACH_BREAKDOWN: ReadonlySet<string> = new Set([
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

/** What speaks against a concept counts more than a template that it has. */
function readinessOf(slug: string): Pick<DrillConcept, 'fullHandReady' | 'notReadyReason' | 'preflopTemplate'> {
  const template = TEMPLATES.get(slug);
  const preflopTemplate = template && { id: slug, stackBB: 100, ...template };
  const reason = REASONS.get(slug) ?? (template ? undefined : 'No full-hand template configured for this concept');
  return { fullHandReady: !reason, ...(reason && { notReadyReason: reason }), ...(template && { preflopTemplate }) };
}

/** The concepts of a drill that starts now: those that were picked, or all that suit the mode. */
export function defaultDrillPool(mode: DrillMode, picked: ReadonlySet<string>): string[] {
  if (picked.size > 0) return [...picked];
  return [...DRILL_CONCEPTS]
    .filter(([, { category, hidden, comingSoon }]) => category !== 'meta' && !hidden && !comingSoon)
    .filter(([, concept]) => (mode === 'full-hand' ? concept.fullHandReady : !concept.fullHandOnly))
    .map(([slug]) => slug);
}

/** Concepts that belong together. */
export type DrillBundle = {
  id: string;
  name: string;
  blurb: string;
  concepts: string[];
  accent: 'orange' | 'green' | 'gold';
};
export const DRILL_BUNDLES = bundles as DrillBundle[];

/** With what the mode can play of them. One concept alone is no bundle. */
export const pickableBundles = (mode: DrillMode): DrillBundle[] =>
  DRILL_BUNDLES.map(bundle => ({ ...bundle, concepts: bundle.concepts.filter(slug => isPickable(slug, mode)) })).filter(
    bundle => bundle.concepts.length >= 2,
  );

function isPickable(slug: string, mode: DrillMode): boolean {
  const concept = DRILL_CONCEPTS.get(slug);
  return concept !== undefined && !concept.hidden && (mode !== 'full-hand' || concept.fullHandReady);
}
