import type { StepChain } from './stepChain';

/** How exact the figures of a chain are: read from the solve, from one that lacks branches, or from similar hands. */
export const EVIDENCE_PROVENANCE = { EXACT: 'exact', ANALOG: 'analog', PRUNED: 'pruned' } as const;
export type EvidenceProvenance = (typeof EVIDENCE_PROVENANCE)[keyof typeof EVIDENCE_PROVENANCE];

/** The same for one piece of evidence. */
export const MATCH_GRADE = { EXACT: 'exact', ANALOG: 'analog', MISSING: 'missing' } as const;
export type MatchGrade = (typeof MATCH_GRADE)[keyof typeof MATCH_GRADE];

const { EXACT, ANALOG, PRUNED } = EVIDENCE_PROVENANCE;

/** `override` is for who knows better. What is no provenance is passed over. */
export function chainProvenance(chain: StepChain | null, override?: string | null): EvidenceProvenance {
  const given = Object.values(EVIDENCE_PROVENANCE).find(provenance => provenance === override);
  if (given) return given;
  const { confidence, matched_combos, avg_equity_delta } = chain?.tags.equity_window ?? {};
  if ([confidence, matched_combos, avg_equity_delta].some(figure => figure != null)) return ANALOG;
  const { verdict, reasons = [] } = chain?.readiness ?? {};
  return verdict === 'trace_covered' || reasons.some(reason => /pruned|not_live/i.test(reason)) ? PRUNED : EXACT;
}

const BADGES = {
  analog: { text: '◐ matched', grade: MATCH_GRADE.ANALOG },
  pruned: { text: '● exact · gaps', grade: MATCH_GRADE.EXACT },
  exact: { text: '● exact solve', grade: MATCH_GRADE.EXACT },
} satisfies Record<EvidenceProvenance, { text: string; grade: MatchGrade }>;

export const provenanceBadge = (provenance: EvidenceProvenance) => BADGES[provenance];
