/*
 * Renders a card whose whole header is a button that opens and closes the details below it. The
 * open state lives in the card itself, so cards open independently and start closed. The number of
 * opportunities is turned into a word and a tone that tell how far the insight can be relied on.
 */
import type { LucideIcon } from 'lucide-react';
import { type ReactNode, useId, useState } from 'react';
import { OpenMark } from '../../pieces/OpenMark';
import { Unfolding } from '../../pieces/Unfolding';
import { patternConfidenceWord } from './statBands';

type ExpandableCardProps = {
  icon: LucideIcon;
  /**
   * A class name for the icon's box, not a colour value.
   */
  iconTone: string;
  /**
   * Sits inside the button, so it must not contain links or buttons.
   */
  title: ReactNode;
  /**
   * Cut off after two lines.
   */
  text?: ReactNode;
  /** Stands at the right end. */
  figure?: ReactNode;
  opps: number;
  children: ReactNode;
};

/** An insight in a few words. A press shows what is behind it. */
export function ExpandableCard({ icon: Icon, iconTone, title, text, figure, opps, children }: ExpandableCardProps) {
  const [isExpanded, setIsExpanded] = useState(false);
  // Ties the button to the part it controls, and differs for each card on the page.
  const detailsId = useId();
  const { word, tone } = patternConfidenceWord(opps);
  return (
    <article className="rounded-card border border-line bg-card transition hover:bg-card-hover">
      <button
        type="button"
        aria-expanded={isExpanded}
        aria-controls={detailsId}
        onClick={() => setIsExpanded(!isExpanded)}
        className="flex w-full items-start gap-3 rounded-card p-4 text-left"
      >
        <span className={`grid size-8 shrink-0 place-items-center rounded-lg bg-white/5 ${iconTone}`}>
          <Icon size={16} strokeWidth={1.75} aria-hidden />
        </span>
        <span className="min-w-0 flex-1">
          <span className="block text-[14px] leading-5">{title}</span>
          {text && <span className="type-small mt-0.5 line-clamp-2 text-text-2">{text}</span>}
          <span className={`mt-1 block text-[11px] ${tone}`}>{word}</span>
        </span>
        {figure}
        <OpenMark isOpen={isExpanded} isAside className="mt-1 text-text-2" />
      </button>
      <Unfolding isOpen={isExpanded} id={detailsId}>
        <div className="flex max-w-[64ch] flex-col gap-3 pr-4 pb-4 pl-[60px] text-[13px] text-text-2 leading-5">
          {children}
        </div>
      </Unfolding>
    </article>
  );
}
