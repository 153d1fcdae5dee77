/*
 * Draws the watcher status as a single line with an icon, a text and the rooms. Mounting it starts
 * `followWatchers`; from then on the store's state runs through `watcherStatusView`, whose `look`
 * picks icon, colour and spin.
 */
import { CircleCheck, Eye, EyeOff, LoaderCircle } from 'lucide-react';
import { useEffect } from 'react';
import { classes } from '../look/classes';
import { followWatchers, useWatcherStatus } from './watcherStatus';
import { watcherStatusView } from './watcherStatusBar.view';

/**
 * Needs an entry for each `look` the view can give, or there is no icon to render. 'watching' and
 * 'skipped' share the eye, so only the text tells them apart.
 */
const ICONS = { processing: LoaderCircle, complete: CircleCheck, watching: Eye, skipped: Eye, off: EyeOff };

/** One line below the dashboard: which folders are watched, and what is being imported. */
export function WatcherStatusBar() {
  useEffect(followWatchers, []);
  const { look, text, rooms, moreRooms } = watcherStatusView(useWatcherStatus(state => state));
  const Icon = ICONS[look];
  // Each room's name is its key, so `rooms` must not hold one twice.
  return (
    <div
      role="status"
      className="flex h-6 shrink-0 items-center gap-2 border-line border-t px-4 text-[12px] text-text-2 leading-5"
    >
      <Icon
        size={14}
        strokeWidth={1.75}
        aria-hidden
        className={classes('shrink-0', look === 'processing' && 'animate-spin', look === 'complete' && 'text-good')}
      />
      <span className={classes('truncate', look === 'complete' && 'text-good')}>{text}</span>
      {rooms.length > 0 && (
        <span className="ml-auto flex shrink-0 gap-1">
          {rooms.map(room => (
            <span key={room} className="rounded-full bg-card-hover px-2 leading-4">
              {room}
            </span>
          ))}
          {moreRooms > 0 && <span className="leading-4">+{moreRooms}</span>}
        </span>
      )}
    </div>
  );
}
