import type { ReplayHand } from '../replay';
import { gameOf, HandInfoChips } from '../table';

/** The blinds of the hand's own flags win over those of its header. */
export function HandInfoHeader({ selectedHand }: { selectedHand: ReplayHand | null }) {
  if (!selectedHand) return null;
  const { header, info, source } = selectedHand;
  const own = info as { sb?: number; bb?: number } | undefined;
  // A drill is played for nothing.
  const isDrill = source === 'drill-play' || header?.room === 'drill';
  return (
    <HandInfoChips
      inline
      handInfo={{
        ...info,
        ...gameOf(header),
        sb: isDrill ? null : own?.sb || header?.sb || 0,
        bb: isDrill ? null : own?.bb || header?.bb || 0,
      }}
    />
  );
}
