import type { AnalysisChannelEvents, ParsedHandCheck, ParsedToldHand } from '../../../bridge/service';
import type { HandAnalysisRecord, ReplayHand } from '../../replay';
import type { StudyProgress } from '../../studyRuns';

/** How far the telling of a hand is. */
export type NLInputPhase =
  | 'idle'
  | 'rocket'
  | 'parsing'
  | 'hand_built'
  | 'snapshots'
  | 'solver'
  | 'llm'
  | 'success'
  | 'confirm'
  | 'clarification'
  | 'not_a_hand'
  | 'error';

/** A hand that the player tells, from the first letter to the last comment. */
export type ToldHand = {
  text: string;
  screenshots: File[];
  isReadingImages: boolean;
  phase: NLInputPhase;
  error: string | null;
  question: AnalysisChannelEvents['clarification_needed'] | null;
  /** How the words were read, while the player looks at it. */
  check: ParsedHandCheck | null;
  isReparsing: boolean;
  /** What lies on the table, as soon as there is anything. */
  hand: ReplayHand | null;
  analysis: HandAnalysisRecord | null;
  parsedHand: Partial<ParsedToldHand> | null;
  progress: AnalysisProgress;
  streamed: StreamedAnalysis;
  reasoning: { text: string; isThinking: boolean };
  /** "started": the screen waits for the studied hand; "open": it is there. */
  studyMode: 'started' | 'open' | null;
  study: StudyProgress | null;
  /** Under this key it is measured how long the player waits. */
  timingKey: string | null;
};

export type AnalysisProgress = {
  /** Those that hold decisions. */
  streets: string[];
  /** By street: whether the solver knows it. */
  solved: Record<string, boolean>;
};

/** What comes piece by piece, before the analysis is whole. */
export type StreamedAnalysis = {
  headline?: string;
  tlDr?: string;
  handScore?: number;
  /** By their place. Those that are still to come are missing. */
  snapshots: (StreamedSnapshot | undefined)[];
};
export type StreamedSnapshot = { id?: number; street?: string; mistake?: unknown; streetComment?: string };

export const NO_PROGRESS: AnalysisProgress = { streets: [], solved: {} };

export const NOTHING_TOLD: ToldHand = {
  text: '',
  screenshots: [],
  isReadingImages: false,
  phase: 'idle',
  error: null,
  question: null,
  check: null,
  isReparsing: false,
  hand: null,
  analysis: null,
  parsedHand: null,
  progress: NO_PROGRESS,
  streamed: { snapshots: [] },
  reasoning: { text: '', isThinking: false },
  studyMode: null,
  study: null,
  timingKey: null,
};

/** What the player reads while he waits. */
export const ANALYSIS_STAGE_LABELS: Partial<Record<NLInputPhase, string>> = {
  rocket: 'Reading your hand...',
  parsing: 'Reading your hand...',
  hand_built: 'Finding decision points...',
  snapshots: 'Building the action...',
  solver: 'Matching solver nodes...',
  llm: 'Thinking about the hand...',
};

export const isInProgress = ({ phase }: Pick<ToldHand, 'phase'>) => phase in ANALYSIS_STAGE_LABELS;

const hasResults = ({ analysis, phase, studyMode }: ToldHand) =>
  Boolean(analysis?.snapshots?.length) && (phase === 'success' || studyMode === 'open');

/** Which of its three bodies the screen shows. */
export type ScreenBody = 'input' | 'check' | 'workspace';

export function bodyOf(told: ToldHand): ScreenBody {
  if (told.phase === 'confirm') return told.check ? 'check' : 'input';
  return told.phase !== 'rocket' && (isInProgress(told) || hasResults(told)) ? 'workspace' : 'input';
}

/** What the workspace has to show: the analysed hand, one whose study is under way, or only that something is done. */
export function workspaceContentOf(told: ToldHand): 'results' | 'study' | 'progress' {
  if (hasResults(told)) return 'results';
  return told.studyMode && told.hand ? 'study' : 'progress';
}
