/*
 * Turns the state of an import into the text and percentage of its banner, with one branch for
 * each kind of state.
 */
import type { ImportBannerState } from './importBanner';

/**
 * isDone tells the two forms apart, so percent can be read only while work goes on.
 */
type ImportBannerView = { text: string; isDone?: false; percent: number } | { text: string; isDone: true };

/** Null while there is nothing to tell. */
export function importBannerView(state: ImportBannerState): ImportBannerView | null {
  if (state.kind === 'idle') return null;
  if (state.kind === 'done')
    return { text: `${state.hands.toLocaleString()} hands imported and analyzed`, isDone: true };
  if (state.kind === 'analyzing') {
    const [processed, total] = [state.processed, state.total].map(count => count.toLocaleString());
    return {
      text: `Analyzing imported hands · ${processed} of ${total}`,
      percent: filled(state.processed, state.total),
    };
  }
  // These are texts with grouped digits, for display only. The percentage below needs the plain
  // numbers: 1 of 200 files is 0.5, which is raised to 2.
  const [files, totalFiles, hands] = [state.files, state.totalFiles, state.hands].map(count => count.toLocaleString());
  return {
    text: `Importing hands · file ${files} of ${totalFiles}${state.hands > 0 ? ` · ${hands} hands` : ''}`,
    percent: filled(state.files, state.totalFiles),
  };
}

/** Never quite empty, so that the bar can be seen from the start. */
const filled = (part: number, whole: number) => Math.min(100, Math.max(2, whole > 0 ? (part / whole) * 100 : 0));
