/*
 * Draws a card whose heading is a button, with the children folded under it. One state in the card
 * decides all: the button flips it, and the preview, the mark and Unfolding follow.
 */
import type { LucideIcon } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { classes } from '../../look';
import { OpenMark } from '../../pieces/OpenMark';
import { Unfolding } from '../../pieces/Unfolding';
import { staggerEntrance } from './entrance';

type CollapsibleCardProps = {
  icon: LucideIcon;
  label: string;
  /** The colour of the icon. */
  accent?: string;
  /** One line of what is in it, while it is closed. */
  preview?: string | null;
  /**
   * Read for the first render alone, as the start of the state. Changing it later neither opens
   * nor closes the card.
   */
  defaultOpen?: boolean;
  /**
   * The place in the staggered entrance, at 60 ms a step: the default of 4 waits 240 ms.
   */
  animationOrder?: number;
  children: ReactNode;
};

/** More about a decision for who wants it. */
export function CollapsibleCard({
  icon: Icon,
  label,
  accent = 'text-white/40',
  preview,
  defaultOpen = false,
  animationOrder = 4,
  children,
}: CollapsibleCardProps) {
  const [isOpen, setOpen] = useState(defaultOpen);
  // The span of the preview stays while it is empty, because its flex-1 holds the mark at the
  // right edge.
  return (
    <section {...staggerEntrance(animationOrder, 'rounded-xl border border-line bg-card')}>
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="type-small flex min-h-10 w-full items-center gap-2 rounded-xl px-3 text-left transition hover:bg-card-hover"
      >
        <Icon size={13} strokeWidth={1.75} className={classes('shrink-0', accent)} aria-hidden />
        <span className="type-caption shrink-0">{label}</span>
        <span className="min-w-0 flex-1 truncate text-text-2">{!isOpen && preview}</span>
        <OpenMark isOpen={isOpen} size={14} className="text-text-2" />
      </button>
      <Unfolding isOpen={isOpen}>
        <div className="space-y-4 px-3 pt-1 pb-3">{children}</div>
      </Unfolding>
    </section>
  );
}
