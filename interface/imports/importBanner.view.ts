/*
 * Puts the banner's state into words and says how far its bar is filled. It is a pure function of
 * the state, and the `isDone` of its result decides whether there is a `pct` at all.
 */
import { countOf } from '../../words/forms';
import type { ImportBannerState } from './importBanner';

type ImportBannerView = { text: string; isDone: true } | { text: string; isDone: false; pct: number };

/** Null while there is nothing to tell. */
export function importBannerView(state: ImportBannerState): ImportBannerView | null {
  switch (state.kind) {
    case 'idle':
      return null;
    case 'importing': {
      // Left out at 0, so an import that has found nothing yet shows only its files.
      const hands = state.hands > 0 ? ` · ${countOf(state.hands, 'hand')}` : '';
      const text = `Importing hands · file ${shown(state.files)} of ${shown(state.totalFiles)}${hands}`;
      // Stays between 2 and 100: file 3 of 10 gives 30, and 0 of 0 gives 2 without dividing by
      // zero.
      return { text, isDone: false, pct: filledPct(state.files, state.totalFiles) };
    }
    case 'analyzing': {
      const text = `Analyzing imported hands · ${shown(state.processed)} of ${shown(state.total)}`;
      return { text, isDone: false, pct: filledPct(state.processed, state.total) };
    }
    case 'done':
      return { text: `${countOf(state.hands, 'hand')} imported and analyzed`, isDone: true };
  }
}

const shown = (count: number) => count.toLocaleString();

/** Never quite empty, so that the bar can be seen from the start. */
const filledPct = (part: number, whole: number) => Math.min(100, Math.max(2, whole > 0 ? (part / whole) * 100 : 0));
