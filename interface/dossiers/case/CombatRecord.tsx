/*
 * Draws one line per street with a bar, the aggression factor and a word for it. Bar and word
 * share a colour, chosen by the word. Streets appear in the order they are given.
 */
import type { StreetRow } from '../../../insights/patternsContext';
import { DossierPanel, DossierSection } from './paper';

/**
 * The factor at which the bar is full.
 */
const FULL_FACTOR = 6;

/** How often he bets and raises for each call, street by street. */
export const CombatRecord = ({ streets }: { streets: StreetRow[] }) => (
  <DossierSection title="Combat Record">
    <DossierPanel kicker="Aggression by street">
      {streets.map(({ street, aggressionFactor }) => {
        const { label, color } = aggressionWord(aggressionFactor);
        // A factor of 3 fills 3 / 6 = 50%, and 7.2 is held at 100%. Null gives an empty bar, with
        // a dash beside it instead of a number, which sets it apart from a true 0.0x.
        const widthPct = Math.min((aggressionFactor ?? 0) / FULL_FACTOR, 1) * 100;
        return (
          <div
            key={street}
            className="grid grid-cols-[60px_1fr_36px_84px] items-center gap-2 border-ink/15 border-t border-dashed py-1.5 text-[12px] first-of-type:border-0"
          >
            <span>{street}</span>
            <span className="h-1.5 overflow-hidden rounded-full bg-ink/8">
              <span className="block h-full rounded-full" style={{ width: `${widthPct}%`, background: color }} />
            </span>
            <span className="text-right font-bold tabular-nums">
              {aggressionFactor === null ? '—' : `${aggressionFactor.toFixed(1)}x`}
            </span>
            <span className="text-right font-mono text-[11px]" style={{ color }}>
              {label}
            </span>
          </div>
        );
      })}
    </DossierPanel>
  </DossierSection>
);

/**
 * Both limits are exclusive: exactly 1.5 and exactly 3.5 are still NEUTRAL. Null must be dealt
 * with first, since in a comparison it would count as 0 and come out as PASSIVE.
 */
function aggressionWord(factor: number | null): { label: string; color: string } {
  if (factor === null) return { label: '—', color: 'var(--color-ink-2)' };
  if (factor > 3.5) return { label: 'AGGRESSIVE', color: 'var(--color-stamp)' };
  return factor < 1.5
    ? { label: 'PASSIVE', color: 'var(--color-green-ink)' }
    : { label: 'NEUTRAL', color: 'var(--color-ink-2)' };
}
