/*
 * Draws a player's archetype as a small tinted label, with its colour looked up by the exact
 * archetype text and a dim one for names outside the table.
 */
import { ARCHIVE_PALETTE } from '../pieces/InsightCard';

export const ARCHETYPE_CHIP_COLORS: Record<string, string> = {
  Fish: ARCHIVE_PALETTE.accent,
  'Calling Station': ARCHIVE_PALETTE.caution,
  Shark: ARCHIVE_PALETTE.rose,
  TAG: ARCHIVE_PALETTE.win,
  LAG: ARCHIVE_PALETTE.caution,
  Nit: ARCHIVE_PALETTE.dim,
  Rock: ARCHIVE_PALETTE.dim,
  Maniac: ARCHIVE_PALETTE.rose,
};

/** What kind of player somebody is. Draws nothing while that is unknown. */
export function ArchetypeChip({ archetype }: { archetype?: string | null }) {
  if (!archetype) return null;
  const color = ARCHETYPE_CHIP_COLORS[archetype] ?? ARCHIVE_PALETTE.dim;
  // The background appends the alpha byte 1A, 26 of 255 or about a tenth, so a palette colour must
  // be six-digit hex.
  return (
    <span
      className="inline-block shrink-0 rounded px-1.5 py-0.5 font-semibold text-[11px] uppercase leading-3 tracking-[0.06em]"
      style={{ color, background: `${color}1A` }}
    >
      {archetype}
    </span>
  );
}
