import type { MenuCommand } from './commands';
import type { ImportEvents } from './imports';

/** Everything that the main process tells the page: the channel and the payload that its listeners get. */
export type Events = {
  navigate: [route: string];
  action: [command: MenuCommand, source: 'hotkey' | 'file_menu' | 'tray'];
  'context-menu:click': [item: string];

  'watcher:file-detected': [ImportEvents['file-detected']];
  'watcher:file-imported': [ImportEvents['file-imported']];
  'watcher:file-import-failed': [ImportEvents['file-import-failed']];
  'watcher:file-import-skipped': [ImportEvents['file-import-skipped']];
  'watcher:import-progress': [ImportEvents['import-progress']];
  'watcher:bulk-import-complete': [ImportEvents['bulk-import-complete']];
  /** Told twice, the second time without the folder. */
  'watcher:started': [{ room: string; filesFound: number; folderPath?: string }];
  /** Told twice. */
  'watcher:stopped': [ImportEvents['watcher-stopped']];
  'watcher:error': [ImportEvents['watcher-error']];
  'watcher:classification-progress': [ImportEvents['classification-progress']];
  'watcher:hands-recomputed': [ImportEvents['hands-recomputed']];
  'watcher:session-title-detected': [ImportEvents['session-title-detected']];

  /** An import that the main process itself had started failed. */
  'import:failed': [{ filename: string; error?: string }];

  'vov:classification-progress': [ImportEvents['vov-classification-progress']];
  'vov:classification-complete': [{ processed: number; total: number }];

  'sessions:ended': [{ sessionId: number; title: string; handCount: number; credits: number }];
  'sessions:live-changed': [liveSessionIds: number[]];
  'sessions:analysis-changed': [{ kind: 'session' | 'sitting'; id: number }];

  'updater:checking': [];
  'updater:available': [{ version: string; releaseDate: string }];
  'updater:downloaded': [{ version: string; releaseDate: string }];
  'updater:progress': [{ percent: number; bytesPerSecond: number; transferred: number; total: number }];
  'updater:not-available': [];
  'updater:error': [{ message: string }];

  'analysis:studyEvent': [unknown];
  'analysis:studyHandSynced': [unknown];
  'analysis:sessionStatus': [unknown];
  'analysis:handComplete': [unknown];
  'analysis:handError': [unknown];
  'analysis:milestoneProgress': [unknown];
  'analysis:milestoneCreated': [unknown];
  'analysis:milestonesCompleted': [unknown];
  'analysis:milestoneError': [unknown];
  'analysis:parsingComplete': [unknown];
  'analysis:handBuilt': [unknown];
  'analysis:snapshotsGenerated': [unknown];
  'analysis:solverComplete': [unknown];
  'analysis:llmStart': [unknown];
  'analysis:llmChunk': [unknown];
  'analysis:llmReasoning': [unknown];
  'analysis:studyStep': [unknown];
  'analysis:studyStarted': [unknown];
  'analysis:studyComment': [unknown];
  'analysis:complete': [unknown];
  'analysis:error': [unknown];
  'analysis:decisionAdvice': [unknown];
  'analysis:notAHand': [unknown];
  'analysis:clarificationNeeded': [unknown];
};

export type EventChannel = keyof Events;

/** Events that have a subscription of their own on `window.ostelvan`. All others are heard through `on`. */
export const SUBSCRIPTIONS = {
  watcher: {
    onFileImported: 'watcher:file-imported',
    onStarted: 'watcher:started',
    onStopped: 'watcher:stopped',
    onError: 'watcher:error',
    onImportProgress: 'watcher:import-progress',
    onClassificationProgress: 'watcher:classification-progress',
    onFileDetected: 'watcher:file-detected',
  },
  analysis: {
    onStudyEvent: 'analysis:studyEvent',
    onStudyHandSynced: 'analysis:studyHandSynced',
    onSessionStatus: 'analysis:sessionStatus',
    onHandComplete: 'analysis:handComplete',
    onHandError: 'analysis:handError',
    onMilestoneProgress: 'analysis:milestoneProgress',
    onMilestoneCreated: 'analysis:milestoneCreated',
    onMilestonesCompleted: 'analysis:milestonesCompleted',
    onMilestoneError: 'analysis:milestoneError',
    onParsingComplete: 'analysis:parsingComplete',
    onHandBuilt: 'analysis:handBuilt',
    onSnapshotsGenerated: 'analysis:snapshotsGenerated',
    onSolverComplete: 'analysis:solverComplete',
    onLLMStart: 'analysis:llmStart',
    onLLMChunk: 'analysis:llmChunk',
    onLLMReasoning: 'analysis:llmReasoning',
    onStudyStep: 'analysis:studyStep',
    onStudyStarted: 'analysis:studyStarted',
    onStudyComment: 'analysis:studyComment',
    onAnalysisComplete: 'analysis:complete',
    onAnalysisError: 'analysis:error',
    onDecisionAdvice: 'analysis:decisionAdvice',
    onNotAHand: 'analysis:notAHand',
    onClarificationNeeded: 'analysis:clarificationNeeded',
  },
  vov: {
    onClassificationProgress: 'vov:classification-progress',
    onClassificationComplete: 'vov:classification-complete',
  },
  updater: {
    onUpdateAvailable: 'updater:available',
    onUpdateDownloaded: 'updater:downloaded',
    onDownloadProgress: 'updater:progress',
    onUpdateNotAvailable: 'updater:not-available',
    onUpdateError: 'updater:error',
  },
} as const satisfies Record<string, Record<string, EventChannel>>;
