/*
 * Draws the common frame of a finding: a button with kicker, title, children and figure, and below
 * it the details that the button unfolds. Each card keeps its own open state, so several can be
 * open together, and all begin closed. `ConfidenceBadge` and `BigFigure` are pieces that callers
 * pass in as part of the kicker and as the figure.
 */
import { Check } from 'lucide-react';
import { motion } from 'motion/react';
import { type ReactNode, useId, useState } from 'react';
import { insightConfidenceTier } from '../../insights/hero/timeWindows';
import { arriving } from '../look/motion';
import { OpenMark } from '../pieces/OpenMark';
import { Tooltip } from '../pieces/Tooltip';
import { Unfolding } from '../pieces/Unfolding';

type LeakCardProps = {
  /** On its list: cards rise one after the other. */
  place: number;
  /** Stands above the title. */
  kicker: ReactNode;
  /**
   * Kicker, title, children and figure are drawn inside the button, where HTML allows only
   * phrasing content: spans, but no paragraphs or further buttons.
   */
  title: ReactNode;
  /** Below the title, also while the card is closed. */
  children?: ReactNode;
  /**
   * Stands at the right in place of the open mark, which appears when this is null or undefined.
   */
  figure?: ReactNode;
  /**
   * Lies outside the button, so paragraphs and controls may stand here.
   */
  details: ReactNode;
};

/** One finding on the sheet. A press shows what is behind it. */
export function LeakCard({ place, kicker, title, children, figure, details }: LeakCardProps) {
  const [isExpanded, setIsExpanded] = useState(false);
  // Ties the button to what it unfolds for screen readers, and differs for each card on the page.
  const detailsId = useId();
  return (
    <motion.article {...arriving(place)} className="border-ink/15 border-t border-dashed first:border-0">
      <button
        type="button"
        aria-expanded={isExpanded}
        aria-controls={detailsId}
        onClick={() => setIsExpanded(!isExpanded)}
        className="-mx-2 flex w-[calc(100%+16px)] items-start gap-4 rounded px-2 py-3 text-left transition hover:bg-ink/5"
      >
        <span className="min-w-0 flex-1">
          <span className="flex flex-wrap items-center gap-x-3 font-mono text-[11px] uppercase tracking-[0.06em]">
            {kicker}
          </span>
          <span className="mt-1 block font-bold text-[14px] leading-5">{title}</span>
          {children}
        </span>
        {figure ?? <OpenMark isOpen={isExpanded} isAside className="mt-4" />}
      </button>
      <div className="-mx-2">
        <Unfolding isOpen={isExpanded} id={detailsId}>
          <div className="flex flex-col gap-2.5 px-2 pb-4 text-[13px] leading-5">{details}</div>
        </Unfolding>
      </div>
    </motion.article>
  );
}

/**
 * The number of observed opportunities alone decides the label, the check mark and the tooltip.
 */
export function ConfidenceBadge({ opps }: { opps: number }) {
  const { label, isVerified, tooltip } = insightConfidenceTier(opps);
  return (
    <Tooltip text={tooltip}>
      <span className="inline-flex items-center gap-1 text-ink-2">
        {isVerified && <Check size={11} strokeWidth={2.5} className="text-green-ink" aria-hidden />}
        {label}
      </span>
    </Tooltip>
  );
}

/**
 * `tone` is a class for the text colour. The figure does not shrink, so in a narrow card the title
 * wraps instead.
 */
export const BigFigure = ({ figure, caption, tone }: { figure: string; caption?: string; tone: string }) => (
  <span className={`max-w-32 shrink-0 text-right ${tone}`}>
    <span className="block font-extrabold text-[24px] leading-7 tabular-nums">{figure}</span>
    {caption && <span className="block font-mono text-[11px] uppercase leading-4">{caption}</span>}
  </span>
);
