import type { CSSProperties } from 'react';
import { classes } from '../look/classes';
import { AnnouncingCoach } from './AnnouncingCoach';
import { CoachFigure, MASCOT_PALETTES, type MascotPalette } from './CoachFigure';
import { PresentingCoach, type Readouts } from './PresentingCoach';

type CoachMascotProps = {
  /** The width in pixels. The height follows from the drawing. */
  size?: number;
  variant?: 'compact' | 'announce' | 'presenting';
  tone?: keyof typeof MASCOT_PALETTES;
  /** The compact coach is at work. */
  animate?: boolean;
  /** What the presenting coach shows in place of his own figures. */
  label?: Readouts;
  className?: string;
  style?: CSSProperties;
};

/** Tovo, the coach, wherever he is present. He never moves by himself. */
export function CoachMascot({
  size = 160,
  variant = 'presenting',
  tone = 'cream',
  animate = true,
  label,
  className,
  style,
}: CoachMascotProps) {
  const palette = MASCOT_PALETTES[tone];
  const isPlate = variant !== 'compact' && variant !== 'announce';
  const [width, height] = isPlate ? [320, 240] : [200, 220];
  return (
    <svg
      viewBox={`0 0 ${width} ${height}`}
      width={size}
      height={(size * height) / width}
      className={classes('block', className)}
      style={style}
      aria-hidden
    >
      {variant === 'compact' && <CompactCoach palette={palette} isActive={animate} />}
      {variant === 'announce' && <AnnouncingCoach palette={palette} />}
      {isPlate && <PresentingCoach palette={palette} readouts={label} />}
    </svg>
  );
}

const CompactCoach = ({ palette, isActive }: { palette: MascotPalette; isActive: boolean }) => (
  <>
    <CoachFigure ink={palette.INK} />
    <circle cx="123" cy="32" r={isActive ? 2.4 : 1.8} fill={palette.ACCENT} />
    <path d="M46 158H154" stroke={palette.CALL} strokeDasharray="1 4" />
  </>
);
