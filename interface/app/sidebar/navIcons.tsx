/*
 * Draws two icons as SVG in a 24 by 24 box, in the colour of the text around them. Both hand their
 * props to NavIcon for the common frame and take their outline from hexagon.
 */
import type { LucideProps } from 'lucide-react';
import type { ReactNode } from 'react';

/** Two destinations have signs of their own, drawn like those of the icon set. */
export const PatternsNavIcon = (props: LucideProps) => (
  <NavIcon {...props}>
    <polygon points={hexagon(9.6)} />
    <polygon points={hexagon(5.2)} />
    <circle cx="12" cy="12" r="1.5" fill="currentColor" stroke="none" />
  </NavIcon>
);

export const PlanNavIcon = (props: LucideProps) => (
  <NavIcon {...props}>
    <polygon points={hexagon(9.6)} />
    <path d="M7.5 15.5h3v-2.75h3V10h3" strokeLinecap="round" />
  </NavIcon>
);

/**
 * Takes just the size, stroke width and class from the props; others are not passed on to the svg.
 */
function NavIcon({ size = 24, strokeWidth = 1.75, className, children }: LucideProps & { children?: ReactNode }) {
  return (
    <svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth={strokeWidth}
      strokeLinejoin="round"
      className={className}
      aria-hidden
    >
      {children}
    </svg>
  );
}

/** The corners of a hexagon that stands on its tip. */
function hexagon(radius: number) {
  const corners = Array.from({ length: 6 }, (_, corner) => {
    // The y axis of SVG points down, so -90 degrees is the upper tip and the corners follow
    // clockwise. For radius 9.6 they begin with 12.00,2.40 and 20.31,7.20.
    const angle = ((corner * 60 - 90) * Math.PI) / 180;
    return `${(12 + radius * Math.cos(angle)).toFixed(2)},${(12 + radius * Math.sin(angle)).toFixed(2)}`;
  });
  return corners.join(' ');
}
