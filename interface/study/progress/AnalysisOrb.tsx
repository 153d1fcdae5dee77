/*
 * Draws a glowing ball with rings as layered spans in shades of white. The blur and the shadows of
 * the ball grow with the size, while the dot and the borders keep fixed pixels. Each tilted ring
 * has its tilt on an outer span and its study-orb class on an inner one, so a transform on the
 * inner span adds to the tilt and does not replace it. The whole drawing is hidden from screen
 * readers, so the text around it must say that something is running.
 */
import { classes } from '../../look';
import '../study.css';

/**
 * Takes an opacity from 0 to 1, so that the layers differ only in strength.
 */
const WHITE = (opacity: number) => `rgb(255 255 255 / ${opacity})`;

/** An analysis is running. */
export function AnalysisOrb({ size = 120, className }: { size?: number; className?: string }) {
  // The inset counts from each edge: 10 leaves 80% of the width, 96px of the default 120. The
  // tilted rings take only the border, as their spans already fill their parent.
  const ring = (insetPct: number) => ({ inset: `${insetPct}%`, border: `1px solid ${WHITE(0.16)}` });
  return (
    <div
      className={classes('study-orb relative shrink-0', className)}
      style={{ width: size, height: size }}
      aria-hidden
    >
      <span
        className="study-orb-glow absolute rounded-full"
        style={{ inset: '-40%', background: `radial-gradient(circle, ${WHITE(0.1)}, transparent 65%)` }}
      />
      <span
        className="absolute rounded-full"
        style={{ inset: '15%', background: WHITE(0.1), filter: `blur(${size * 0.12}px)` }}
      />
      <span
        className="absolute rounded-full"
        style={{
          inset: '25%',
          background: `radial-gradient(circle at 32% 28%, ${WHITE(0.55)}, transparent 42%), radial-gradient(circle at 70% 76%, ${WHITE(0.16)}, transparent 46%), radial-gradient(circle, ${WHITE(0.12)}, ${WHITE(0.05)})`,
          border: `1px solid ${WHITE(0.22)}`,
          boxShadow: `inset 0 0 ${size * 0.12}px ${WHITE(0.18)}, 0 0 ${size * 0.16}px ${WHITE(0.14)}, 0 0 ${size * 0.36}px ${WHITE(0.07)}`,
        }}
      >
        <span
          className="study-orb-light absolute inset-2 rounded-full"
          style={{ background: `radial-gradient(circle at 35% 30%, ${WHITE(0.3)}, transparent 60%)` }}
        />
      </span>
      <span className="absolute" style={{ inset: '8%', transform: 'rotateX(70deg)' }}>
        <span className="study-orb-turn absolute inset-0 rounded-full" style={{ border: ring(0).border }}>
          <span
            className="study-orb-dot absolute top-[-3px] left-1/2 size-1.5 rounded-full bg-white"
            style={{ boxShadow: `0 0 8px ${WHITE(0.8)}` }}
          />
        </span>
      </span>
      <span className="absolute" style={{ inset: '2%', transform: 'rotateX(75deg) rotateY(30deg)' }}>
        <span className="study-orb-turn-back absolute inset-0 rounded-full" style={{ border: ring(0).border }} />
      </span>
      <span className="study-orb-breathe absolute rounded-full" style={ring(10)} />
      <span className="study-orb-spread absolute rounded-full" style={ring(0)} />
    </div>
  );
}
