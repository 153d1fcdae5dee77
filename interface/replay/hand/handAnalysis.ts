import type { ReceivedAnalysis } from '../../../bridge/requests/analysis';
import type { HandAnalysisRow } from '../../../bridge/rows';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { withTrueWords } from '../../../study/earlierWords';
import { withKnownFigures } from '../../../study/noGrade';

/** What the service says about a hand, as the page holds it. Each pipeline of the service fills other fields. */
export type HandAnalysisRecord = {
  headline?: string | null;
  tlDr?: string | null;
  handScore?: number | null;
  /** One for each decision that was analysed. */
  snapshots?: DecisionSnapshot[];
  mistakes?: MistakeFlag[];
  inaccuracies?: MistakeFlag[];
  /** In ascending order of the script. */
  decisionPointIndices?: { actionIndex: number; snapshotIndex: number; street?: string }[];
  meta?: Record<string, unknown>;
  /** The poker terms that the coach uses for the hand. */
  glossaryHits?: { slug: string; name?: string }[];
  chatId?: string | null;
  playerRanges?: unknown;
  playerRangeRefs?: unknown;
  /** "study-v3" when the solver study made it. */
  pipeline?: string;
  /** There once the solver has graded the hand. */
  studySummary?: unknown;
  /** The solver's library has no such spot. `llmOnly`: the analysis was written without it. */
  studyUnsupported?: { llmOnly?: boolean; reason?: string } | null;
  /** The service doesn't study this hand for this player. */
  studyLocked?: unknown;
  /** The solve broke. */
  studyFailed?: unknown;
  studyAnswer?: unknown;
  scoredDecisionCount?: number;
  narration?: Narration;
};

export type Narration = { status?: 'queued' | 'running' | 'ready' | 'failed'; queuedAt?: number; startedAt?: number };

export type MistakeFlag = {
  snapshotIndex: number;
  street?: string;
  playedActionId?: string;
  bestActionId?: string;
  /** The size that was really played, in big blinds, where the solver knows only another. */
  sizeSubstitution?: { played?: number } | null;
  /** The loss in percent of the pot, at most 100. */
  severity?: number;
  /** In big blinds. */
  evLoss?: number | string;
};

/** An analysis as our database, an event or the service has it. Each writes some fields in its own way. */
type WrittenAnalysis = Partial<HandAnalysisRow> | ReceivedAnalysis;

/** Lists and records may be texts. One that can't be read counts as empty. */
export function readAnalysisRow(written: WrittenAnalysis): HandAnalysisRecord {
  const { study, hand_score, chat_id, decision_point_indices, player_range_refs, player_ranges, tldr, ...fields } =
    written as Record<string, unknown>;
  const { handScore, chatId, decisionPointIndices, playerRangeRefs, playerRanges } = fields;
  return withTrueWords({
    ...fields,
    ...parsed(study, {}),
    tlDr: (fields.tlDr ?? tldr ?? '') as string,
    handScore: (handScore ?? hand_score) as HandAnalysisRecord['handScore'],
    chatId: (chatId ?? chat_id) as HandAnalysisRecord['chatId'],
    snapshots: withKnownFigures(parsed<DecisionSnapshot[]>(fields.snapshots, [])),
    mistakes: parsed(fields.mistakes, []),
    decisionPointIndices: parsed(decisionPointIndices ?? decision_point_indices, []),
    meta: parsed(fields.meta, {}),
    playerRanges: parsed(playerRanges ?? player_ranges, null),
    playerRangeRefs: parsed(playerRangeRefs ?? player_range_refs, null),
  });
}

function parsed<Value>(written: unknown, empty: Value): Value {
  if (typeof written !== 'string') return (written as Value) ?? empty;
  try {
    return JSON.parse(written || 'null') ?? empty;
  } catch {
    return empty; // damaged
  }
}

export function isStudyAnalysis(analysis: HandAnalysisRecord | null | undefined): boolean {
  if (!analysis) return false;
  const { pipeline, studyUnsupported, studySummary, snapshots } = analysis;
  if (pipeline === 'study-v3') return true;
  if (studyUnsupported?.llmOnly) return false;
  return Boolean(studyUnsupported || studySummary || snapshots?.some(isStudied));
}

const isStudied = ({ solverRef }: DecisionSnapshot) => solverRef?.version === 'v3';

/** Studied decisions are known by their place, others by their number. */
export function getSnapshotAt(snapshots: DecisionSnapshot[] | undefined, index: number): DecisionSnapshot | null {
  const numbered = snapshots?.some(isStudied) ? undefined : snapshots?.find(snapshot => snapshot.index === index);
  return numbered ?? snapshots?.[index] ?? null;
}
