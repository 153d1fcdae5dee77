/*
 * Feeds hands to the classifier in small slices with a pause before each, so that the main process
 * can do other work in between. Enqueuing adds to one shared queue and starts a drain unless one
 * is running; the drain takes slices until the queue is empty, reports progress on the way and
 * then sets the counts back to zero.
 */
import type { ClassificationProgress } from '../../bridge/imports';
import type { VovService } from '../analytics/vovService';
import type { DatabaseService } from '../database/databaseService';
import type { ClassificationQueueItem } from '../database/queries/hands';
import type { MainProcess } from './mainProcess';
import { nextStepSize, pause, stepBudgetMs } from './pacing';

const PROGRESS_EVERY_MS = 250;

/** Classifies new hands slice by slice. */
export function createClassificationQueue(database: DatabaseService, vov: VovService, main: MainProcess) {
  const { emit, isInteractive } = main;
  const queue: ClassificationQueueItem[] = [];
  let handsPerSlice = 40;
  let progress: ClassificationProgress = { processed: 0, total: 0, active: false };

  function enqueueVovClassification(hands: ClassificationQueueItem[]) {
    if (hands.length === 0) return;
    for (const hand of hands) queue.push(hand);
    progress.total += hands.length;
    // The drain sets `active` before its first await, so a second call merely adds to the queue
    // and two drains never run side by side.
    if (!progress.active) void drainVovQueue();
  }

  /** When the hands are to be deleted. */
  function dropVovQueue() {
    // Only waiting hands are subtracted. With 100 enqueued and 40 processed, the total falls to 40
    // and still agrees with `processed`.
    progress.total -= queue.length;
    queue.length = 0;
  }

  async function drainVovQueue() {
    progress.active = true;
    emit('classification-progress', { ...progress });
    let toldAtMs = 0;
    while (queue.length > 0) {
      await pause(isInteractive());
      classifyVovSlice();
      if (Date.now() - toldAtMs >= PROGRESS_EVERY_MS) {
        emit('classification-progress', { ...progress });
        toldAtMs = Date.now();
      }
    }
    emit('classification-progress', { ...progress, active: false });
    progress = { processed: 0, total: 0, active: false };
  }

  /** A slice that fails is left out: its hands are found again when all unclassified hands are. */
  function classifyVovSlice() {
    const startedMs = performance.now();
    const budgetMs = stepBudgetMs(isInteractive());
    const slice = queue.splice(0, handsPerSlice);
    try {
      vov.classifyStoredHands(database.getHandsForClassification(slice));
    } catch (error) {
      console.warn('[WatcherService] VOV classification slice failed (non-fatal):', error);
    }
    // Failed slices count too, otherwise `processed` would never reach `total`.
    progress.processed += slice.length;
    // A slice that was not full says too little about speed to set the next size.
    if (slice.length < handsPerSlice) return;
    handsPerSlice = nextStepSize(handsPerSlice, {
      hands: slice.length,
      elapsedMs: performance.now() - startedMs,
      budgetMs,
    });
  }

  return { enqueueVovClassification, dropVovQueue, getClassificationProgress: () => progress };
}
