/*
 * Maps each status to a label, a title and a marker, and draws them as a small badge. The table of
 * markers is exported, so other code can show the same signs without the badge.
 */
import { Check } from 'lucide-react';
import { classes } from '../../look/classes';
import type { SessionStatus } from '../sessionStatus';

/**
 * Shared by "unanalyzed" and "idle", which differ in sorting and reminders but look the same to
 * the player.
 */
const WAITING = { label: 'Not analyzed', title: 'Not analyzed yet', marker: <Dot className="bg-accent" /> };

/**
 * The badge looks its status up without a fallback, so a new status needs an entry here.
 */
export const SESSION_STATUS_MARKERS = {
  live: {
    label: 'Live',
    title: 'Hands are still coming in',
    marker: <Dot className="animate-[breathe_1.6s_ease-in-out_infinite] bg-good" />,
  },
  analyzed: {
    label: 'Analyzed',
    title: 'Analyzed',
    marker: <Check size={14} strokeWidth={2.5} className="text-good" aria-hidden />,
  },
  unanalyzed: WAITING,
  idle: WAITING,
  watched: { label: 'Watched', title: 'Only watched', marker: null },
};

/** How far the analysis of a session is. Where there is little room the marker stands alone. */
export function SessionStatusBadge({ status }: { status: SessionStatus }) {
  const { label, title, marker } = SESSION_STATUS_MARKERS[status];
  return (
    <span title={title} className="type-badge inline-flex items-center gap-1.5 text-[13px] text-text-2">
      {marker}
      <span className="@max-[899px]:sr-only">{label}</span>
    </span>
  );
}

/**
 * Has to remain a function declaration: the markers above use it while the module loads, when a
 * const down here would not be initialized yet.
 */
function Dot({ className }: { className: string }) {
  return <span className={classes('size-1.5 rounded-full', className)} />;
}
