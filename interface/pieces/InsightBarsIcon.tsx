/**
 * Draws four rounded bars on a common base at y = 16: the one 15 high starts at y = 1. Each x is
 * also the React key, so it must be unique.
 */
const BARS = [
  { x: 0.5, height: 6.5, fill: '#fff', opacity: 0.2 },
  { x: 5, height: 10.5, fill: '#fff', opacity: 0.28 },
  { x: 9.5, height: 15, fill: 'var(--color-accent)' },
  { x: 14, height: 9, fill: '#fff', opacity: 0.28 },
];

export const InsightBarsIcon = () => (
  <svg width="19" height="17" viewBox="0 0 19 17" aria-hidden>
    {BARS.map(bar => (
      <rect key={bar.x} y={16 - bar.height} width="3" rx="1.5" {...bar} />
    ))}
  </svg>
);
