import { createPortal } from 'react-dom';
import type { LitHands } from '../../reads/annotations/nodeAnnotations';
import { capitalized, countOf } from '../../words/forms';
import { classes } from '../look';
import { withCardTokens } from './CardTokens';

/** Below a word there must be room for some lines. */
const ROOM_BELOW = 170;
const GAP = 10;
const EDGE = 8;
/** The middle of a tooltip keeps so far from the edges of the window. */
const LEAST_MIDDLE = 150;

/** What a marked word rests on. */
export type ClaimTip = {
  title: string;
  text: string;
  /** The hands that light up meanwhile. They say more than the text, and take its place. */
  lit?: readonly LitHands[];
  /** Where the figures come from, for developers. */
  field?: string;
};

type EvidenceTooltipProps = {
  entry: ClaimTip;
  /** Where the word is. */
  place: Pick<DOMRect, 'left' | 'width' | 'top' | 'bottom'>;
  /** Also tells where the figures come from. */
  dev?: boolean;
};

/** What stands behind a marked word. The pointer passes through it. */
export function EvidenceTooltip({ entry: { title, text, lit = [], field }, place, dev = false }: EvidenceTooltipProps) {
  const { left, width: wordWidth, top, bottom } = place;
  const isAbove = innerHeight - bottom < ROOM_BELOW && top > ROOM_BELOW;
  const width = lit.length > 0 ? 320 : 264;
  const middle = Math.max(LEAST_MIDDLE, width / 2 + EDGE);
  return createPortal(
    <div
      role="tooltip"
      className={classes(
        'pointer-events-none fixed z-60 rounded-xl border border-line-strong bg-raised-2 px-3.5 py-3 text-left text-text shadow-raised',
        'transition-opacity duration-150 starting:opacity-0',
        isAbove && '-translate-y-full',
      )}
      style={{
        width,
        left: Math.max(middle, Math.min(left + wordWidth / 2, innerWidth - middle)) - width / 2,
        top: isAbove ? top - GAP : bottom + GAP,
      }}
    >
      {title && <p className="type-caption text-text-2">{title}</p>}
      {text && <p className="mt-1 text-[13px] leading-[1.6]">{withCardTokens(text)}</p>}
      {lit.map(hands => (
        <LitLine key={hands.who} {...hands} />
      ))}
      {dev && field && <p className="mt-1.5 break-all font-mono text-[11px] text-text-2">{field}</p>}
    </div>,
    document.body,
  );
}

const LitLine = ({ who, count, what, detail }: LitHands) => (
  <div className="not-first:mt-3">
    <p className="flex items-center gap-2 font-semibold text-[12px] text-text-2">
      <span className="rounded-full bg-text px-2 text-ground leading-5">{who}'s range</span>
      {countOf(count, 'combo')} lit
    </p>
    <p className="mt-1.5 text-[14px] leading-5">{withFullStop(capitalized(what))}</p>
    {detail && <p className="text-[13px] text-text-2 leading-5">{detail}</p>}
  </div>
);

const withFullStop = (text: string) => (text.endsWith('.') ? text : `${text}.`);
