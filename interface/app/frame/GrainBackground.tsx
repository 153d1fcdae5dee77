/** The quiet ground behind every screen. It fills its positioned parent. */
export function GrainBackground() {
  return <div className="pointer-events-none absolute inset-0" style={{ background: LAYERS.join(', ') }} aria-hidden />;
}

const GRAIN = encodeURIComponent(`
  <svg xmlns="http://www.w3.org/2000/svg" width="256" height="256" opacity="0.018">
    <filter id="grain"><feTurbulence type="fractalNoise" baseFrequency="0.65" numOctaves="4" stitchTiles="stitch"/></filter>
    <rect width="256" height="256" filter="url(#grain)"/>
  </svg>`);

/** The uppermost first. */
const LAYERS = [
  'radial-gradient(circle, rgb(112 114 119 / 4%) 1px, transparent 1px) 0 0 / 32px 32px',
  'radial-gradient(ellipse, transparent 30%, rgb(0 0 0 / 12%) 100%)',
  'radial-gradient(ellipse 100% 60% at top, rgb(238 123 48 / 3.5%), transparent 60%)',
  `url("data:image/svg+xml,${GRAIN}") 0 0 / 256px 256px`,
  'var(--color-ground)',
];
