import type { AnalysisChannelEvents, HandAnalysis, ParsedToldHand, ServiceHand } from '../../../bridge/service';
import type { HandAnalysisRecord } from '../../replay';
import { isEarlierStudyStage } from '../../replay/analysis/studyStatus';
import type { NLInputPhase, StreamedAnalysis, StreamedSnapshot, ToldHand } from './toldHand';

const WAY: NLInputPhase[] = ['rocket', 'parsing', 'hand_built', 'snapshots', 'solver', 'llm', 'success'];

/** News that were lost come late. What belongs to an earlier phase then changes nothing. */
export const advanceTo =
  (phase: NLInputPhase, changes: Partial<ToldHand> = {}) =>
  (told: ToldHand): Partial<ToldHand> =>
    WAY.indexOf(phase) > WAY.indexOf(told.phase) ? { ...changes, phase } : {};

/** What is shown when the analysis is there. `hand` is the whole one, where it could be read. */
export const resultOf =
  (hand: ServiceHand | null, analysis: HandAnalysis | null, parsedHand?: ParsedToldHand) =>
  (told: ToldHand): Partial<ToldHand> => {
    const isNews = (hand !== null || told.studyMode !== 'open') && isFurther(analysis, told.analysis);
    const { study } = told;
    return {
      phase: 'success',
      reasoning: { text: '', isThinking: false },
      ...(isNews && { analysis, hand: hand ?? told.hand, parsedHand: parsedHand ?? told.parsedHand }),
      // Nothing more will be told of a hand that the solver doesn't know.
      study: analysis?.studySummary && study ? { ...study, scoredAt: study.scoredAt ?? Date.now() } : null,
    };
  };

/** A studied hand may be read again and again. It never goes back to an earlier stage. */
export const isFurther = (analysis: HandAnalysisRecord | null, shown: HandAnalysisRecord | null) =>
  !isStudied(analysis) || !isEarlierStudyStage(analysis, shown);

const isStudied = (analysis: HandAnalysisRecord | null) =>
  Boolean(analysis?.studySummary || analysis?.snapshots?.some(({ solverRef }) => solverRef));

type Piece = AnalysisChannelEvents['llm_chunk'];

/** One more piece of an analysis that is being written. */
export function hearPiece(streamed: StreamedAnalysis, piece: Piece): StreamedAnalysis {
  const { type, snapshot, index } = piece as Piece & { snapshot?: StreamedSnapshot; index?: number };
  if (['headline', 'tlDr', 'handScore'].includes(type)) return { ...streamed, [type]: piece[type] };
  if (type !== 'snapshot' || !snapshot || index === undefined) return streamed;
  const snapshots = [...streamed.snapshots];
  snapshots[index] = snapshot;
  return { ...streamed, snapshots };
}
