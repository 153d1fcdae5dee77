import grain from './grain.webp'; // made by a browser: the same noise as a filter would cost 0.1 s at every start

/** The quiet ground behind every screen. It fills its positioned parent. */
export function GrainBackground() {
  return <div className="pointer-events-none absolute inset-0" style={{ background: LAYERS.join(', ') }} aria-hidden />;
}

/** The uppermost first. */
const LAYERS = [
  'radial-gradient(circle, rgb(112 114 119 / 4%) 1px, transparent 1px) 0 0 / 32px 32px',
  'radial-gradient(ellipse, transparent 30%, rgb(0 0 0 / 12%) 100%)',
  'radial-gradient(ellipse 100% 60% at top, rgb(238 123 48 / 3.5%), transparent 60%)',
  `url("${grain}") 0 0 / 256px 256px`, // with the colour of the ground in it
];
