import { createPortal } from 'react-dom';
import type { EvidenceEntry } from '../../reads/outlook/evidence';
import { classes } from '../look';
import { withCardTokens } from './CardTokens';

const WIDTH = 264;
const GAP = 10;
/** From the middle of the tooltip to the edge of the window. */
const MARGIN = 150;
/** Below a word there must be room for some lines. */
const ROOM_BELOW = 170;

type EvidenceTooltipProps = {
  entry: EvidenceEntry;
  /** Where the word is. */
  place: Pick<DOMRect, 'left' | 'width' | 'top' | 'bottom'>;
  /** Also tells where the figures come from. */
  dev?: boolean;
};

/** What stands behind a marked word. The pointer passes through it. */
export function EvidenceTooltip({ entry: { title, text, field }, place, dev = false }: EvidenceTooltipProps) {
  const { left, width, top, bottom } = place;
  const isAbove = innerHeight - bottom < ROOM_BELOW && top > ROOM_BELOW;
  return createPortal(
    <div
      role="tooltip"
      className={classes(
        'pointer-events-none fixed z-60 rounded-xl border border-line-strong bg-raised-2 px-3.5 py-3 text-left text-text shadow-raised',
        'transition-opacity duration-150 starting:opacity-0',
        isAbove && '-translate-y-full',
      )}
      style={{
        width: WIDTH,
        left: Math.max(MARGIN, Math.min(left + width / 2, innerWidth - MARGIN)) - WIDTH / 2,
        top: isAbove ? top - GAP : bottom + GAP,
      }}
    >
      <p className="type-caption text-text-2">{title}</p>
      <p className="mt-1 text-[13px] leading-[1.6]">{withCardTokens(text)}</p>
      {dev && <p className="mt-1.5 break-all font-mono text-[11px] text-text-2">{field}</p>}
    </div>,
    document.body,
  );
}
