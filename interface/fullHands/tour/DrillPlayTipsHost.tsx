/*
 * Shows at most one tip, as `tip` says, and gives each the function that marks it seen;
 * `AnimatePresence` stays mounted so that the reveal tip can play its exit.
 */
import { AnimatePresence } from 'motion/react';
import { DrillPlayIntro } from './DrillPlayIntro';
import { DrillPlayRevealTip } from './DrillPlayRevealTip';
import { markAfterRevealSeen, markIntroSeen, type tipFor } from './tips';

export const DrillPlayTipsHost = ({ tip }: { tip: ReturnType<typeof tipFor> }) => (
  <>
    <DrillPlayIntro isOpen={tip === 'intro'} onDismiss={markIntroSeen} />
    <AnimatePresence>{tip === 'reveal' && <DrillPlayRevealTip onDismiss={markAfterRevealSeen} />}</AnimatePresence>
  </>
);
