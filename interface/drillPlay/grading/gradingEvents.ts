import type { AnalysisSummary, DrilledHandRef, StudyDecision } from '../../../bridge/service';
import type { SolvedAction } from '../../../study/grading';
import type { HandAnalysisRecord } from '../../replay';

/**
 * What is told about finished hands, as it may arrive: the pipelines of the service leave out different parts. The hand's
 * analysis says more than the event around it.
 */
export type AnalysedEvent = Partial<DrilledHandRef & AnalysisSummary> & {
  parsedHand?: Pick<Partial<AnalysisSummary>, 'heroCards' | 'board'>;
  analysis?: HandAnalysisRecord & { decisions?: GradedDecision[] };
};
export type FailedEvent = Partial<DrilledHandRef> & { error?: string };
export type StudyStepEvent = Partial<DrilledHandRef> & {
  /** "streets" or "graded" */
  step?: string;
  streets?: Partial<Record<string, string>>;
  street?: string;
  decisions?: GradedDecision[];
};
export type NarrationEvent = Partial<DrilledHandRef> & {
  phase?: string;
  headline?: string | null;
  tlDr?: string | null;
};

/** A decision of the hero against the solve. */
export type GradedDecision = Partial<Omit<StudyDecision, 'autoPlayed' | 'actions'>> & {
  autoPlayed?: boolean;
  actions?: SolvedAction[];
};
