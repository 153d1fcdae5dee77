import type { BroughtNothing, ImportFileResult } from '../../bridge/imports';

/** Read by people alone: programs go by the reason. */
export const REASON_TEXTS: Record<BroughtNothing, string> = {
  all_duplicates: 'No new hands',
  duplicate_hash: 'Duplicate file (already imported)',
  no_hands: 'No valid hands found in content',
  ended: 'No new hands',
  locked: 'Another program has locked the file',
};

/** What is answered for a file without new hands, as long as that is no failure. */
export const broughtNothing = (filename: string, reason: BroughtNothing): ImportFileResult => ({
  success: true,
  handCount: 0,
  filename,
  reason,
  error: REASON_TEXTS[reason],
});
