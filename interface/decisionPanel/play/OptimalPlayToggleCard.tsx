/*
 * Shows the solver's favourite action as one headline: icon and verb, size in big blinds,
 * frequency in percent. The props go through `optimalPlay`, which settles what counts, and the
 * markup prints its result without further arithmetic. When that result is null, a short notice
 * takes the card's place. The card holds no state of its own; what moves is driven by changed keys
 * and by `AnimatePresence`.
 */
import { Check, Info } from 'lucide-react';
import { AnimatePresence, motion } from 'motion/react';
import type { DecisionAction, DecisionMistake } from '../../../study/decisionSnapshot';
import { classes } from '../../look';
import { ActionIcon } from './ActionIcon';
import { AnimatedInteger } from './AnimatedInteger';
import { optimalPlay } from './optimalPlay.view';

type OptimalPlayToggleCardProps = {
  /** "Bet 3.3" */
  action?: string;
  /** In percent, where the mix doesn't tell it. */
  freq?: number;
  /**
   * Its most frequent entry goes before `action` and `freq`, which fill in where that entry has no
   * value.
   */
  mix?: readonly DecisionAction[];
  /**
   * Compared with the verb as text, ignoring case: "raises 9" contains "raise" and so matches
   * "Raise".
   */
  heroAction?: string;
  /** What the solver holds against it. */
  mistake: DecisionMistake | null;
  compact?: boolean;
};

/** What the solver does most with the hand, to be read from a metre away. It takes its colour from what it stands on. */
export function OptimalPlayToggleCard({
  action,
  freq,
  mix = [],
  heroAction,
  mistake,
  compact = false,
}: OptimalPlayToggleCardProps) {
  // With "Bet 3.3", a `freq` of 64 and no mix this gives "Bet", 3.3 and 64, but `isMatched` stays
  // false, because a match needs an action from the mix. A `mistake` rules out the match as well.
  const play = optimalPlay({ action, freq, mix, heroAction, mistake });
  if (!play) {
    return (
      <p className="type-small flex items-center justify-center gap-2 opacity-70">
        <Info size={16} strokeWidth={1.75} aria-hidden />
        Optimal action unavailable
      </p>
    );
  }
  const { verb, sizeBb, frequencyPct, isMatched } = play;
  // The verb and the size serve as keys, so a new value mounts a new span and its arrival
  // animation runs again. `AnimatePresence` stays outside the condition so that the badge can
  // still play its exit.
  return (
    <section aria-label="Optimal Play" className="@container">
      <header className="flex h-5 items-center justify-between gap-4">
        <h3
          className={classes(
            'font-semibold uppercase tracking-[0.08em] opacity-75',
            compact ? 'text-[11px]' : 'text-[12px]',
          )}
        >
          Optimal Play
        </h3>
        <AnimatePresence initial={false}>
          {isMatched && (
            <motion.span
              initial={{ opacity: 0, scale: 0.8, x: 10 }}
              animate={{ opacity: 1, scale: 1, x: 0 }}
              exit={{ opacity: 0, scale: 0.8 }}
              transition={{ type: 'spring', stiffness: 400, damping: 20 }}
              className="flex items-center gap-1 rounded-full bg-white/25 px-2 font-semibold text-[12px] leading-5"
            >
              <Check size={12} strokeWidth={2.5} aria-hidden />
              Matched
            </motion.span>
          )}
        </AnimatePresence>
      </header>
      <div className={classes('flex items-baseline whitespace-nowrap', compact ? 'mt-1 gap-1.5' : 'mt-2 gap-2')}>
        <span key={verb} className="flex animate-[arrive-from-below_0.3s] items-center gap-2">
          <ActionIcon verb={verb} size={compact ? 20 : 32} className="" />
          <b
            className={classes(
              'font-extrabold leading-none tracking-[-0.03em]',
              compact ? 'text-[26px]' : 'text-[clamp(28px,12cqw,40px)]',
            )}
          >
            {verb}
          </b>
        </span>
        {sizeBb !== null && (
          <span
            key={sizeBb}
            className={classes(
              'animate-[arrive_0.25s] font-bold',
              compact ? 'text-[16px]' : 'text-[clamp(16px,7cqw,22px)]',
            )}
          >
            {sizeBb}
            <small className="ml-0.5 font-semibold text-[0.65em] opacity-75">bb</small>
          </span>
        )}
        <span
          className={classes(
            'ml-auto font-mono font-semibold',
            compact ? 'text-[16px]' : 'text-[clamp(16px,7cqw,22px)]',
          )}
        >
          <AnimatedInteger value={frequencyPct} />
          <small className="text-[0.65em] opacity-75">%</small>
        </span>
      </div>
    </section>
  );
}
