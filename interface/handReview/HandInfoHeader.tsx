import type { ReplayHand } from '../replay';
import { gameOf, HandInfoChips } from '../table';

/** The blinds of the hand's own flags win over those of its header. */
export function HandInfoHeader({ selectedHand }: { selectedHand: ReplayHand | null }) {
  if (!selectedHand) return null;
  const { header, info } = selectedHand;
  const own = info as { sb?: number; bb?: number } | undefined;
  return (
    <HandInfoChips
      inline
      handInfo={{
        ...info,
        ...gameOf(header),
        sb: own?.sb || header?.sb || 0,
        bb: own?.bb || header?.bb || 0,
      }}
    />
  );
}
