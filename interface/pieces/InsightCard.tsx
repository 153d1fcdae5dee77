/*
 * Supplies the surface, title, intro line, figure and divider from which insight cards are
 * composed. The pieces share no state, and the caller nests them. Card backgrounds and figure
 * colours come from the palette as inline styles, while the other pieces are coloured by classes.
 */
import type { ReactNode } from 'react';
import { classes } from '../look';

/** The colours of the insights on sessions, for cards and charts alike. */
export const ARCHIVE_PALETTE = {
  cardBg: 'rgba(255,255,255,0.022)',
  cardBgRaised: 'rgba(255,255,255,0.03)',
  border: 'rgba(255,255,255,0.06)',
  borderSoft: 'rgba(255,255,255,0.05)',
  ink: '#F2F3F5',
  inkSoft: '#A7A9AC',
  dim: '#707277',
  faint: '#5A5D62',
  accent: '#EE7B30',
  win: '#4bde80',
  loss: '#E74C3C',
  rose: '#E8503B',
  caution: '#F39C12',
};

/**
 * `padding` is a class that replaces the default p-6, so the two never compete. `raised` only
 * switches to the slightly lighter background.
 */
type InsightCardProps = { children: ReactNode; className?: string; padding?: string; raised?: boolean };

/** The surface of one insight on sessions. */
export const InsightCard = ({ children, className, padding = 'p-6', raised = false }: InsightCardProps) => (
  <div
    className={classes('rounded-card', padding, className)}
    style={{ background: raised ? ARCHIVE_PALETTE.cardBgRaised : ARCHIVE_PALETTE.cardBg }}
  >
    {children}
  </div>
);

export const InsightCardTitle = ({ children, right }: { children: ReactNode; right?: ReactNode }) => (
  <div className="mb-1 flex items-baseline justify-between gap-3">
    <h3 className="font-semibold text-[17px] text-text leading-6 tracking-[-0.01em]">{children}</h3>
    {right && <span className="shrink-0 text-[11px] text-text-2">{right}</span>}
  </div>
);

export const InsightCardLede = ({ children }: { children: ReactNode }) => (
  <p className="mb-5 text-[#878179] text-[13.5px] leading-[1.55]">{children}</p>
);

/**
 * Has no entry for neutral, so that tone falls through to the palette's ink in InsightFigure. A
 * new tone without an entry would do the same.
 */
const FIGURE_COLORS: Record<string, string> = {
  good: ARCHIVE_PALETTE.win,
  bad: ARCHIVE_PALETTE.rose,
  accent: ARCHIVE_PALETTE.accent,
};

/**
 * `value` is shown as given; sign, unit and rounding are up to the caller, and so is the tone.
 */
type InsightFigureProps = { value: ReactNode; tone?: 'neutral' | 'good' | 'bad' | 'accent'; size?: 'lg' | 'xl' };

export const InsightFigure = ({ value, tone = 'neutral', size = 'lg' }: InsightFigureProps) => (
  <span
    className={classes('font-semibold tracking-[-0.02em]', size === 'xl' ? 'text-[40px] leading-11' : 'text-[18px]')}
    style={{ color: FIGURE_COLORS[tone] ?? ARCHIVE_PALETTE.ink }}
  >
    {value}
  </span>
);

export const InsightDivider = ({ className }: { className?: string }) => (
  <hr className={classes('h-px w-full border-0 bg-line', className)} />
);
