/*
 * Paints the backdrop in layers from back to front: a glow, a drifting grid, a passing light if
 * asked for, and noise. It takes no pointer events and is hidden from screen readers.
 */
import noise from './noise.webp';
import './onboarding.css';

const GLOW = [
  'radial-gradient(ellipse 60% 55% at 50% 44%, rgb(238 123 48 / 6%), transparent 62%)',
  'radial-gradient(ellipse, transparent 36%, rgb(0 0 0 / 60%))',
].join(', ');
/**
 * One upright and one level line of a pixel each, repeated by the 46px background size. The
 * drifting layer reaches one such tile beyond each edge, which leaves room for its movement.
 */
const GRID = [
  'linear-gradient(to right, rgb(255 255 255 / 3.5%) 1px, transparent 1px)',
  'linear-gradient(rgb(255 255 255 / 3.5%) 1px, transparent 1px)',
].join(', ');
/**
 * Lies on the still parent of the grid, so the faded edge doesn't drift along.
 */
const GRID_MASK = 'radial-gradient(ellipse 80% 76% at 50% 48%, black 24%, transparent 84%)';
const SWEEP = 'linear-gradient(to right, transparent, rgb(238 123 48 / 10%), transparent)';

/** The ground of the first run. It fills its positioned parent; a light passes over it while we look for something. */
export function OnboardingBackground({ showSweep = false }: { showSweep?: boolean }) {
  return (
    <div className="pointer-events-none absolute inset-0 isolate overflow-hidden" aria-hidden>
      <div className="absolute inset-0" style={{ background: GLOW }} />
      <div className="absolute inset-0" style={{ maskImage: GRID_MASK }}>
        <div
          className="absolute -inset-[46px] animate-ov-drift"
          style={{ backgroundImage: GRID, backgroundSize: '46px 46px' }}
        />
      </div>
      {showSweep && (
        <div
          className="absolute inset-y-0 left-0 w-[34%] animate-ov-sweep mix-blend-screen"
          style={{ background: SWEEP }}
        />
      )}
      <div
        className="absolute inset-0 opacity-[0.035] mix-blend-overlay"
        style={{ backgroundImage: `url("${noise}")` }}
      />
    </div>
  );
}
