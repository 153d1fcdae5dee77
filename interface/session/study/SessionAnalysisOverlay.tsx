/*
 * Fills the place of the session with a failure message over a decorative backdrop. The parent
 * owns the error and decides what closing does, while this component just fades the message in and
 * reports the click.
 */
import { X } from 'lucide-react';
import { motion } from 'motion/react';
import { Button } from '../../pieces/Button';
import './overlay.css';

/** Takes the place of a session whose analysis has failed. The button in the title bar tries it again. */
export function SessionAnalysisOverlay({ error, onClose }: { error: string; onClose: () => void }) {
  // The section is positioned so that the backdrop fills it and nothing beyond. The message is
  // positioned too and comes later, which paints it above the backdrop. An empty error falls back
  // to a general sentence.
  return (
    <section role="alert" className="relative grid flex-1 place-items-center bg-[#0D0F10]">
      <AnalysisBackdrop />
      <motion.div
        initial={{ opacity: 0, y: 14 }}
        animate={{ opacity: 1, y: 0 }}
        transition={{ duration: 0.25, ease: [0.22, 1, 0.36, 1] }}
        className="relative flex max-w-md flex-col items-center gap-3 px-12 text-center"
      >
        <h2 className="type-title">Analysis Failed</h2>
        <p className="text-text-2 [overflow-wrap:anywhere]">
          {error || 'Something went wrong during analysis. Please try again.'}
        </p>
        <Button icon={X} onClick={onClose} className="mt-3">
          Close
        </Button>
      </motion.div>
    </section>
  );
}

/**
 * Each entry sets one corner mark, with borders on its two outer sides. The string is also its
 * React key, so the entries must differ.
 */
const CORNERS = [
  'top-6 left-6 border-t border-l',
  'top-6 right-6 border-t border-r',
  'bottom-6 left-6 border-b border-l',
  'right-6 bottom-6 border-r border-b',
];

/** A dark room with one faint light. */
const AnalysisBackdrop = () => (
  <div className="pointer-events-none absolute inset-0 overflow-hidden" aria-hidden>
    <div className="overlay-glow absolute top-[40%] left-1/2 size-[760px] rounded-full bg-accent opacity-[0.035] blur-[120px]" />
    <div className="absolute inset-0 bg-[radial-gradient(circle,transparent_40%,rgb(0_0_0/0.5))]" />
    {CORNERS.map(corner => (
      <span key={corner} className={`absolute size-6 border-white/10 ${corner}`} />
    ))}
  </div>
);
