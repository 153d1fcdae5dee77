/*
 * Draws a decorative pin board: sample files, tape labels, sticky notes, a row of figures and a
 * red thread between three pins. All of it is laid out in the fixed coordinates of BOARD, and one
 * scale taken from the measured width of the outer frame shrinks it together. Cards, notes and
 * labels bring their own entrance animations, staggered by the delays given here. The thread is a
 * dashed path under a mask, and the mask's solid stroke grows along the same curve to uncover the
 * dashes.
 */
import { motion } from 'motion/react';
import { useRef } from 'react';
import { useSize } from '../look/useSize';
import { StickyNote, TapeLabel } from './boardNotes';
import { CaseFileCard } from './CaseFileCard';
import { SAMPLE_CASE_FILES } from './sampleCaseFiles';
import { slidingIn } from './settling';

/**
 * In CSS pixels, and also the view box of the thread, so positions on the board and points of the
 * thread share one coordinate system. The 1.72 in the frame's maximum width is this ratio, 1100 /
 * 640, rounded: change them together.
 */
const BOARD = { width: 1100, height: 640 };
/**
 * Start, middle and end of the curve in Thread, whose path repeats these numbers in both the mask
 * and the dashed line. Move a pin in all three places. The x values serve as keys, so they must
 * differ.
 */
const PINS = [
  [180, 220],
  [280, 510],
  [720, 500],
];

/** A pin board with sample files. It is drawn in one size and shrinks as a whole. */
export function CaseBoard() {
  const frame = useRef<HTMLDivElement>(null);
  const { widthPx } = useSize(frame);
  // Never enlarges: a frame 550 wide gives 0.5, one of 1100 or more gives 1. Scaling doesn't
  // change the space an element takes in the layout, so the wrapper gets the scaled height itself,
  // 320 at 0.5. Otherwise a gap would stay below the board.
  const scale = Math.min(1, widthPx / BOARD.width);
  // The name of a sample is the seed of its face, so renaming one changes how it looks.
  return (
    <div ref={frame} className="relative mx-auto w-full max-w-[min(1100px,max(440px,(100vh-360px)*1.72))]" aria-hidden>
      {/* Between the files, and not shrunk with them: none of these figures are the player's. */}
      <p className="type-caption absolute top-3 left-[54%] z-10 text-text-2">Example</p>
      <div style={{ height: BOARD.height * scale }}>
        <div
          className="relative origin-top-left rounded-[20px] bg-[radial-gradient(circle_at_20%_20%,rgb(238_123_48/12%),transparent_45%),radial-gradient(circle_at_85%_80%,rgb(184_52_40/12%),transparent_45%),linear-gradient(160deg,#141210,#0A0908)]"
          style={{ ...BOARD, scale }}
        >
          <Thread />
          <TapeLabel style={{ top: 24, left: 40, rotate: -3 }} delay={0.5}>
            Ostelvan Intelligence Bureau · CONFIDENTIAL
          </TapeLabel>
          <TapeLabel style={{ top: 36, right: 60, rotate: 4, color: 'var(--color-stamp)' }} delay={0.6}>
            Evidence · last 30 days
          </TapeLabel>
          {SAMPLE_CASE_FILES.map(({ id, ...file }) => (
            <CaseFileCard key={id} seed={file.name} {...file} />
          ))}
          <StickyNote style={{ top: 230, left: 290, zIndex: 9 }} rotate={-5} delay={0.35}>
            <p className="font-bold text-[11px] text-stamp uppercase tracking-[0.1em]">EXPLOIT · +EV</p>
            <p className="my-1 font-bold text-[14px] leading-5">Triple-barrel broadway runouts vs driftwood77</p>
            <p className="text-[11px]">78% fold · 173 spots</p>
          </StickyNote>
          <StickyNote
            style={{ top: 380, right: 30, zIndex: 9, width: 180 }}
            bg="var(--color-paper)"
            rotate={6}
            delay={0.5}
          >
            <p className="font-bold text-[#a84f1a] text-[11px] uppercase tracking-[0.1em]">REGULAR · AVOID</p>
            <p className="my-1 font-bold text-[14px] leading-5">Pinwheel4 crushes 3-bet pots IP.</p>
            <p className="text-[11px]">Don't flat weak aces.</p>
          </StickyNote>
          <motion.p
            className="absolute inset-x-0 bottom-0 z-10 flex rounded-b-[20px] justify-between gap-6 bg-linear-to-t from-black/85 to-black/40 px-10 py-3 font-mono text-[11px] text-paper/80 uppercase tracking-[0.12em]"
            {...slidingIn({ delay: 0.7, y: 10, duration: 0.5 })}
          >
            <Figure value="2,501" label="subjects on file" />
            <Figure value="71" label="recreational targets" className="text-accent" />
            <Figure value="+2,847 bb" label="net vs db" className="text-good" />
            <Figure value="14,823" label="hands / 7d" />
          </motion.p>
        </div>
      </div>
    </div>
  );
}

/**
 * The value arrives already formatted, and className colours it alone, not the label.
 */
const Figure = ({ value, label, className = 'text-paper' }: { value: string; label: string; className?: string }) => (
  <span>
    <b className={className}>{value}</b> {label}
  </span>
);

/** Drawn from the first pin on. A dashed line can't be drawn so, so it is uncovered. */
const Thread = () => (
  <svg viewBox={`0 0 ${BOARD.width} ${BOARD.height}`} className="absolute inset-0" aria-hidden>
    <mask id="case-thread">
      <motion.path
        d="M180 220 Q380 360 280 510 Q500 440 720 500"
        stroke="#fff"
        strokeWidth="12"
        fill="none"
        initial={{ pathLength: 0 }}
        whileInView={{ pathLength: 1 }}
        viewport={{ once: true, margin: '-60px' }}
        transition={{ duration: 1.6, delay: 0.4, ease: 'easeInOut' }}
      />
    </mask>
    <g className="drop-shadow-[0_0_4px_#E33D2A]">
      <path
        d="M180 220 Q380 360 280 510 Q500 440 720 500"
        stroke="#E33D2A"
        strokeWidth="1.5"
        strokeDasharray="6 4"
        strokeOpacity="0.55"
        fill="none"
        mask="url(#case-thread)"
      />
      {PINS.map(([x, y]) => (
        <circle key={x} cx={x} cy={y} r="4" fill="#E33D2A" />
      ))}
    </g>
  </svg>
);
