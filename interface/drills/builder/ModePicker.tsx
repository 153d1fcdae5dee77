/*
 * Offers the drill modes as cards, of which the one whose id equals `mode` is shown as pressed. It
 * keeps no state: a press reports the id, even on the card already chosen, and the parent decides
 * what follows.
 */
import type { ReactNode } from 'react';
import type { DrillMode } from '../../../drills/concepts';
import { classes } from '../../look';

/**
 * The order here is the order on screen. An illustration holds bare shapes for a 48 by 48 box; the
 * svg around it gives the stroke and sets `--dot`, so one drawing serves both the chosen and the
 * unchosen look. The three rectangles of the second one start at x 8, 14 and 20 and turn by -10, 0
 * and 8 degrees around a point on their lower edge, which spreads them like a fan. Radii and turns
 * are React keys too, so they have to differ within their list.
 */
export const DRILL_MODES: { id: DrillMode; title: string; subtitle: string; illustration: ReactNode }[] = [
  {
    id: 'spot-trainer',
    title: 'Spot Trainer',
    subtitle: 'Fast reps. One decision at a time.',
    illustration: (
      <>
        {[21, 13, 6].map(radius => (
          <circle key={radius} cx="24" cy="24" r={radius} />
        ))}
        <circle cx="33" cy="15" r="2.25" className="fill-(--dot) stroke-none" />
      </>
    ),
  },
  {
    id: 'full-hand',
    title: 'Full Hand',
    subtitle: 'Play full hands. Live coach + recap.',
    illustration: (
      <>
        {[-10, 0, 8].map((turn, place) => (
          <rect key={turn} x={8 + place * 6} y="10" width="20" height="28" rx="3" transform={`rotate(${turn} 24 38)`} />
        ))}
        <circle cx="34" cy="19" r="2.25" className="fill-(--dot) stroke-none" />
      </>
    ),
  },
];

type ModePickerProps = { mode: DrillMode; onChange: (mode: DrillMode) => void };

/** One decision after the other, or whole hands. */
export const ModePicker = ({ mode, onChange }: ModePickerProps) => (
  <fieldset aria-label="Mode" className="grid gap-3 sm:grid-cols-2">
    {DRILL_MODES.map(({ id, title, subtitle, illustration }) => (
      <button
        key={id}
        type="button"
        aria-pressed={id === mode}
        onClick={() => onChange(id)}
        className={classes(
          'flex items-center gap-4 rounded-card border px-4 py-3 text-left transition low:py-1.5',
          id === mode ? 'border-white/25 bg-white/8' : 'border-line bg-card hover:bg-card-hover',
        )}
      >
        <svg
          viewBox="0 0 48 48"
          className={classes(
            'size-11 shrink-0 fill-none low:size-8',
            id === mode
              ? 'stroke-white/55 [--dot:var(--color-accent)]'
              : 'stroke-white/30 [--dot:rgb(255_255_255/55%)]',
          )}
          aria-hidden
        >
          {illustration}
        </svg>
        <span className="min-w-0">
          <span className="block font-semibold">{title}</span>
          <span className="type-small block truncate text-text-2">{subtitle}</span>
        </span>
      </button>
    ))}
  </fieldset>
);
