import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { ClassificationProgress } from '../../bridge/imports';
import { goOnWith } from '../kit/goOnWith';
import { createLatest } from '../kit/latest';
import { importedHands } from './bulkResult';

export type ImportBannerState =
  | { kind: 'idle' }
  | { kind: 'importing'; files: number; totalFiles: number; hands: number }
  | { kind: 'analyzing'; processed: number; total: number }
  | { kind: 'done'; hands: number };

// A few watched hands are classified sooner than one could read about it.
const ANALYSIS_SHOWN_AFTER_MS = 800;
const DONE_SHOWN_MS = 4000;

const banner = createStore<ImportBannerState>(() => ({ kind: 'idle' }));

export const useImportBanner = () => useStore(banner);

// How many banners are drawn: two while one screen takes the place of another.
let shownBanners = 0;

/** The player reads there how an import goes and what it brought. A toast needn't tell the same. */
export const isBannerShown = () => shownBanners > 0;
export function showBanner() {
  shownBanners += 1;
  return () => {
    shownBanners -= 1;
  };
}

/** The banner stands in the title bar of each screen and tells the same in all of them. */
export const startImportBanner = () => followImports(state => banner.setState(state, true));

/** Tells what the banner shows of imports and of the classification that follows them. */
export function followImports(tell: (state: ImportBannerState) => void): () => void {
  const { on, watcher } = window.ostelvan;
  const latest = createLatest();
  let state: ImportBannerState = { kind: 'idle' };
  /** Imported since the banner appeared, until their classification has ended too: the first run imports room after room. */
  let hands = 0;
  let analysisTimer: ReturnType<typeof setTimeout> | undefined;
  let doneTimer: ReturnType<typeof setTimeout> | undefined;

  function set(next: ImportBannerState) {
    state = next;
    tell(next);
  }
  /** Whatever was still to come belongs to something older. */
  function show(next: ImportBannerState) {
    latest.drop();
    clearTimeout(doneTimer);
    stopWaitingForAnalysis();
    set(next);
  }
  function stopWaitingForAnalysis() {
    clearTimeout(analysisTimer);
    analysisTimer = undefined;
  }
  function finish(count: number) {
    show(count > 0 ? { kind: 'done', hands: count } : { kind: 'idle' });
    if (count > 0) doneTimer = setTimeout(() => set({ kind: 'idle' }), DONE_SHOWN_MS);
  }

  /** Asks whether hands are being classified. `otherwise` follows when not, unless something newer is shown by then. */
  async function showRunningAnalysis(otherwise: () => void) {
    const isLatest = latest.begin();
    const progress = await watcher
      .getClassificationProgress()
      .catch(goOnWith(null, '[ImportBanner] A running analysis is not known'));
    if (!isLatest()) return;
    if (progress && isRunning(progress)) show(analyzing(progress));
    else otherwise();
  }

  function onClassification(progress: ClassificationProgress) {
    if (isRunning(progress)) {
      if (state.kind === 'importing') return;
      if (state.kind === 'analyzing') return show(analyzing(progress));
      if (state.kind === 'idle') hands = 0; // of an import that is long over
      analysisTimer ??= setTimeout(() => show(analyzing(progress)), ANALYSIS_SHOWN_AFTER_MS);
      return;
    }
    stopWaitingForAnalysis();
    if (state.kind !== 'analyzing') return;
    const count = hands || state.total;
    hands = 0;
    finish(count);
  }

  const subscriptions = [
    on('watcher:import-progress', ({ current, total, handsImported }) => {
      if (state.kind === 'idle') hands = 0;
      show({ kind: 'importing', files: current, totalFiles: total, hands: handsImported });
    }),
    on('watcher:bulk-import-complete', result => {
      hands += importedHands(result);
      showRunningAnalysis(() => finish(hands));
    }),
    on('watcher:classification-progress', onClassification),
    on('watcher:error', ({ room }) => {
      // The import process itself has failed: nothing that it began will end.
      if (room === 'all') finish(0);
    }),
  ];
  showRunningAnalysis(() => {});

  return () => {
    latest.drop();
    stopWaitingForAnalysis();
    clearTimeout(doneTimer);
    for (const unsubscribe of subscriptions) unsubscribe();
  };
}

const isRunning = ({ active, processed, total }: ClassificationProgress) => active && processed < total;

const analyzing = ({ processed, total }: ClassificationProgress): ImportBannerState => ({
  kind: 'analyzing',
  processed,
  total,
});
