/*
 * Draws a cube as three filled faces under three dashed outlines, with the label and a fixed line
 * of text below.
 */
import './solveReadingLoader.css';

/**
 * Top, left and right face, which meet at 32,36. A corner that moves must move in every face that
 * has it. The strings are also the React keys, so no two may be equal.
 */
const FACES = ['32,10 54,23 32,36 10,23', '10,23 32,36 32,60 10,47', '54,23 54,47 32,60 32,36'];

/** Stands where a read will be. */
export function SolveReadingLoader({ label = 'Reading the solve' }: { label?: string }) {
  // The drawing is hidden from screen readers, so the status they announce is the text alone.
  return (
    <div role="status" className="flex flex-col items-center gap-3 py-8 text-center">
      <svg viewBox="0 0 64 70" width={84} height={84} className="solve-reading" aria-hidden>
        <ellipse cx={32} cy={35} rx={29} ry={11} fill="none" stroke="rgb(255 255 255 / 0.07)" />
        {FACES.map((points, face) => (
          <polygon
            key={points}
            points={points}
            className="face"
            fill="white"
            style={{ animationDelay: `${face * 0.62}s` }}
          />
        ))}
        {FACES.map((points, edge) => (
          <polygon
            key={points}
            points={points}
            className="edge"
            fill="none"
            stroke="rgb(255 255 255 / 0.5)"
            strokeDasharray="17 17"
            style={{ animationDelay: `${edge * 0.5}s` }}
          />
        ))}
      </svg>
      <p className="solve-reading-label font-mono text-[11px] text-text-2 uppercase tracking-[0.22em]">{label}</p>
      <p className="type-small text-text-2">Building the read for this exact spot</p>
    </div>
  );
}
