/*
 * Holds the shared motion, sizes and small figures of the archetype screens. StatGrid provides the
 * definition list into which StatFigure puts its term and value, so the two belong together.
 * StatBar limits just the width of its bar to 100 percent and prints the value as it is.
 */
import { motion } from 'motion/react';
import type { ReactNode } from 'react';
import { drawer } from '../../look/motion';

/** Small pieces that the screens of the archetypes share. */

export const CAROUSEL_SPRING = { type: 'spring', stiffness: 260, damping: 30 } as const;
/**
 * Taken from the drawer motion, so a change there also alters the radar, the dossier and the bars.
 */
export const ARCHETYPE_EASE = drawer.ease;
/**
 * The largest side of the square portrait in pixels; ArchetypeFrame shrinks below it in a narrow
 * parent.
 */
export const ARCHETYPE_PORTRAIT_SIZE = 300;
export const ARCHETYPE_CARD_WIDTH = 300;
export const ARCHETYPE_CARD_HEIGHT = 392;

export const MiniStat = ({ value, label, color }: { value: string; label: string; color?: string }) => (
  <div className="text-center">
    <p className="font-mono font-semibold text-[15px] leading-5" style={{ color }}>
      {value}
    </p>
    <p className="type-caption mt-px text-text-2">{label}</p>
  </div>
);

/** A part of a dossier, which comes in after `delay` seconds. */
export const RevealSection = ({
  title,
  delay = 0,
  isWide,
  children,
}: {
  title: string;
  /**
   * In seconds. Without it the section starts to appear as soon as it mounts.
   */
  delay?: number;
  /**
   * Spans both columns once the surrounding container is wide enough for two; in a single column
   * it has no effect.
   */
  isWide?: boolean;
  children: ReactNode;
}) => (
  <motion.section
    initial={{ opacity: 0, y: 18 }}
    animate={{ opacity: 1, y: 0 }}
    transition={{ duration: 0.5, ease: ARCHETYPE_EASE, delay }}
    className={`rounded-card border border-line bg-card p-6 ${isWide ? '@3xl:col-span-2' : ''}`}
  >
    <h2 className="type-caption mb-[15px] text-text-2">{title}</h2>
    {children}
  </motion.section>
);

export const StatGrid = ({ children }: { children: ReactNode }) => (
  <dl className="grid grid-cols-[repeat(auto-fit,minmax(78px,1fr))] gap-x-4 gap-y-3.5">{children}</dl>
);

/**
 * Absent figures are allowed, so callers can pass a field of a pack straight on without checking
 * it.
 */
type Figure = number | null | undefined;

/**
 * A missing figure becomes a faint dash, while 0 is shown as 0%, so "no data" and "never" stay
 * distinguishable. Values are already percentages: 12.5 is printed as 12.5%, without scaling or
 * rounding.
 */
export const StatFigure = ({ label, value, color }: { label: string; value: Figure; color?: string }) => (
  <div>
    <dd className="font-mono font-semibold text-[20px] leading-7" style={{ color }}>
      {value === null || value === undefined ? <span className="text-text-3">—</span> : `${value}%`}
    </dd>
    <dt className="type-caption text-text-2">{label}</dt>
  </div>
);

/** A share of a hundred. */
export const StatBar = ({ label, value, color }: { label: string; value: number; color: string }) => (
  <div className="flex items-center gap-3 text-[13px]">
    <span className="w-8 font-mono text-text-2">{label}</span>
    <span className="h-2 flex-1 overflow-hidden rounded-full bg-white/6">
      <motion.span
        className="block h-full origin-left rounded-full"
        style={{ width: `${Math.min(100, value)}%`, background: color }}
        initial={{ scaleX: 0 }}
        animate={{ scaleX: 1 }}
        transition={{ duration: 0.7, ease: ARCHETYPE_EASE }}
      />
    </span>
    <b className="w-12 text-right font-mono font-semibold">{value}%</b>
  </div>
);
