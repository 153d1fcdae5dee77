/*
 * Shows the aggression factor of each street as a dot on a line from passive to aggressive, with
 * the number and a word beside it. The place, word and tone come from one function, and the tone
 * picks the same colour for dot and word. A legend below explains the colours.
 */
import type { StreetRow } from '../../../insights/patternsContext';
import { aggressionPlace } from './aggression.view';

/**
 * The keys must match the tones that aggressionPlace returns, since they are looked up directly.
 */
const TONES = { passive: '#19A84E', neutral: '#A8A39A', aggressive: '#E8503B' };
const LEGEND = [
  { label: 'Passive', color: TONES.passive },
  { label: 'Neutral', color: TONES.neutral },
  { label: 'Aggressive', color: TONES.aggressive },
];

/** Each street between giving up and pushing. */
export const AggressionScale = ({ streets }: { streets: StreetRow[] }) => (
  <>
    <p className="type-small mb-3 text-text-2">
      Centerline = population avg. Left (passive) means giving up the lead cheaply; right (aggro) means committing
      chips.
    </p>
    {streets.map(({ street, aggressionFactor }) => {
      // Gets the factors of all streets, not just its own, so that the dots share one scale: with
      // a highest factor of 10, that street stands at 90 %.
      const place = aggressionPlace(
        aggressionFactor,
        streets.map(row => row.aggressionFactor),
      );
      // A street without a factor keeps its row and its line but has a dash and no dot. The street
      // serves as key and must be unique.
      return (
        <div key={street} className="grid grid-cols-[72px_1fr_84px] items-center gap-4 py-2 text-[13px]">
          <span className="type-caption text-text-2">{street}</span>
          <span className="relative h-1.5 rounded-full bg-[linear-gradient(90deg,rgb(25_168_78/35%),rgb(168_163_154/25%),rgb(232_80_59/35%))]">
            <span className="-inset-y-1 absolute left-1/2 w-px bg-white/30" />
            {place && (
              <span
                className="-translate-x-1/2 -translate-y-1/2 absolute top-1/2 size-3 rounded-full border-2 border-ground"
                style={{ left: `${place.leftPct}%`, background: TONES[place.tone] }}
              />
            )}
          </span>
          <span className="text-right font-mono leading-4 tabular-nums">
            {aggressionFactor?.toFixed(1) ?? '—'}
            {place && (
              <span className="block text-[11px]" style={{ color: TONES[place.tone] }}>
                {place.word}
              </span>
            )}
          </span>
        </div>
      );
    })}
    <p className="mt-2 flex gap-4 text-[11px] text-text-2">
      {LEGEND.map(({ label, color }) => (
        <span key={label} className="flex items-center gap-1.5">
          <span className="size-2 rounded-full" style={{ background: color }} aria-hidden />
          {label}
        </span>
      ))}
    </p>
  </>
);
