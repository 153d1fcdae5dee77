/*
 * Draws a full-width button that says what pressing it will do and tells screen readers the
 * present state through aria-expanded. It keeps no state, so the parent flips isExpanded in
 * onToggle.
 */
import { OpenMark } from '../pieces/OpenMark';

type ShowMoreToggleProps = { count: number; isExpanded: boolean; onToggle: () => void };

/** Ends a long list that shows only its first lines. */
export const ShowMoreToggle = ({ count, isExpanded, onToggle }: ShowMoreToggleProps) => (
  <button
    type="button"
    aria-expanded={isExpanded}
    onClick={onToggle}
    className="flex h-11 w-full items-center justify-center gap-2 rounded-control font-semibold text-[13px] text-text-2 transition hover:bg-white/4 hover:text-text"
  >
    {isExpanded ? 'Show fewer' : `Show all ${count} lines`}
    <OpenMark isOpen={isExpanded} />
  </button>
);
