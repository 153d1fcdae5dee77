/*
 * Lets the player choose how deeply a hand is analysed. The button shows the current mode, and the
 * panel lists all modes with their ratings. The choice itself is kept by the caller: a click
 * passes the id up and closes the panel.
 */
import { Telescope, Zap } from 'lucide-react';
import { classes } from '../../look';
import { ANALYSIS_MODES } from './analysisOptions';
import { OptionPanel } from './OptionPanel';

/**
 * Keyed by the ids in `ANALYSIS_MODES`, so a mode added there needs an icon here.
 */
const ICONS = { fast: Zap, detailed: Telescope };

type AnalysisModePickerProps = { modelMode: string; setModelMode: (id: string) => void };

export function AnalysisModePicker({ modelMode, setModelMode }: AnalysisModePickerProps) {
  // An id that is no longer offered is shown as the first mode, but not replaced by it.
  const current = ANALYSIS_MODES.find(({ id }) => id === modelMode) ?? ANALYSIS_MODES[0];
  return (
    <OptionPanel icon={ICONS[current.id]} label={current.label} title="Analysis Mode">
      {close =>
        ANALYSIS_MODES.map(({ id, label, description, depth, speed }) => {
          const Icon = ICONS[id];
          // Compares with the given id, not with `current`. With an id that isn't offered, the
          // button reads "Fast" and yet no mode is marked as chosen.
          const isCurrent = id === modelMode;
          return (
            <button
              key={id}
              type="button"
              aria-pressed={isCurrent}
              onClick={() => {
                setModelMode(id);
                close();
              }}
              className={classes(
                'type-small w-full rounded-lg p-3 text-left transition hover:bg-card-hover',
                isCurrent && 'bg-card-hover',
              )}
            >
              <span className="flex items-center gap-2 font-medium">
                <Icon size={16} strokeWidth={1.75} aria-hidden />
                {label}
                {isCurrent && <span className="ml-auto size-1.5 rounded-full bg-accent" />}
              </span>
              <span className="mt-0.5 block text-text-2">{description}</span>
              <span className="mt-2 flex gap-4">
                <RatingBar label="Depth" value={depth} />
                <RatingBar label="Speed" value={speed} />
              </span>
            </button>
          );
        })
      }
    </OptionPanel>
  );
}

/**
 * The top of the scale, used for both the number of bars and the tooltip. A rating above it would
 * fill all the bars and read as "6 of 5".
 */
const MOST = 5;

/**
 * Places count from 0, so a value of 3 fills places 0, 1 and 2 and leaves two dim. The bars are
 * hidden from screen readers; the title has the value in words.
 */
const RatingBar = ({ label, value }: { label: string; value: number }) => (
  <span className="flex items-center gap-2 text-text-2" title={`${label}: ${value} of ${MOST}`}>
    {label}
    <span className="flex gap-0.5" aria-hidden>
      {Array.from({ length: MOST }, (_, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: bars are told apart by their place only
        <span key={place} className={classes('h-1 w-2.5 rounded-full', place < value ? 'bg-text' : 'bg-white/12')} />
      ))}
    </span>
  </span>
);
