import type { ConceptRecord } from '../../../bridge/service';
import {
  CONCEPTS_WITH_COACH_BREAKDOWN,
  DRILL_CONCEPTS,
  type DrillConcept,
  type DrillMode,
} from '../../../drills/concepts';

/** One line of the picker. */
export type ConceptRow = DrillConcept & {
  slug: string;
  /** It can't be played to the end of the hand, which is what the player wants. */
  isSpotOnly: boolean;
  /** The coach has written something about each of its spots. */
  hasCoachTake: boolean;
  /** How the player has done, a fraction. Null before his first answer. */
  accuracy: number | null;
};

export type DrillCategory = { key: CategoryKey; label: string; rows: ConceptRow[] };
type CategoryKey = Exclude<DrillConcept['category'], 'meta'>;

/** In the order of the page. */
const CATEGORY_LABELS: Record<CategoryKey, string> = {
  preflop: 'Preflop',
  initiative: 'Betting & Barreling',
  defense: 'Defending',
  '3bet-pots': '3/4-Bet Pots',
  bvb: 'Blind vs Blind',
};

/** Everything that can be drilled, by what it is about. Whole hands are never about a decision before the flop. */
export function conceptCategories(records: readonly ConceptRecord[], mode: DrillMode): DrillCategory[] {
  const isFullHand = mode === 'full-hand';
  const recordOf = new Map(records.map(record => [record.id, record]));
  const rows = [...DRILL_CONCEPTS]
    .filter(([, { hidden, fullHandOnly, category }]) =>
      isFullHand ? !hidden && category !== 'preflop' : !hidden && !fullHandOnly,
    )
    .map(([slug, concept]): ConceptRow => {
      const { totalPlayed = 0, totalCorrect = 0, accuracy = totalCorrect / totalPlayed } = recordOf.get(slug) ?? {};
      const isSpotOnly = isFullHand && !concept.fullHandReady;
      return {
        ...concept,
        slug,
        isSpotOnly,
        hasCoachTake: CONCEPTS_WITH_COACH_BREAKDOWN.has(slug),
        accuracy: totalPlayed > 0 ? accuracy : null,
      };
    });
  return (Object.keys(CATEGORY_LABELS) as CategoryKey[])
    .map(key => ({ key, label: CATEGORY_LABELS[key], rows: rows.filter(({ category }) => category === key) }))
    .filter(({ rows }) => rows.length > 0);
}
