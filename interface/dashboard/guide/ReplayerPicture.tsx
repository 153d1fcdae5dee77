/*
 * Draws a replayer paused on the flop: three cards that drop in 0.1 seconds apart, two dashed
 * places for the cards to come, a line of streets and a row of control icons. FLOP, STREETS and
 * LIT_STREETS describe the same moment and have to be changed together. The controls are bare
 * icons without handlers.
 */
import { ChevronLeft, ChevronRight, Play, SkipBack, SkipForward } from 'lucide-react';
import { motion } from 'motion/react';
import { Fragment } from 'react';
import { classes } from '../../look/classes';
import { PlayingCard } from '../../table/cards/PlayingCard';

/**
 * Rank, then suit, in the form that PlayingCard is given. The text is also the React key, so no
 * card may appear twice.
 */
const FLOP = ['As', 'Kh', '7d'];
/**
 * In the order of play, because the position decides what is lit.
 */
const STREETS = ['Pre', 'Flop', 'Turn', 'River'];
/**
 * How many names are lit, counted from the left. With 2, Pre and Flop are lit, and so is the one
 * line between them, as a line takes the state of the street to its right.
 */
const LIT_STREETS = 2;

/** A hand that stands on the flop. */
export const ReplayerPicture = () => (
  <div className="flex flex-col items-center gap-5">
    <div className="flex gap-2">
      {FLOP.map((card, place) => (
        <motion.span
          key={card}
          initial={{ y: 10, opacity: 0 }}
          animate={{ y: 0, opacity: 1 }}
          transition={{ duration: 0.3, delay: place * 0.1 }}
        >
          <PlayingCard card={card} size="xl" />
        </motion.span>
      ))}
      {['turn', 'river'].map(card => (
        <span key={card} className="h-16 w-12 rounded-xl border border-white/15 border-dashed" />
      ))}
    </div>
    <div className="type-small flex items-center gap-2">
      {STREETS.map((street, place) => (
        <Fragment key={street}>
          {place > 0 && <span className={classes('h-px w-5', place < LIT_STREETS ? 'bg-accent' : 'bg-white/15')} />}
          <span className={place < LIT_STREETS ? 'font-medium text-text' : 'text-text-2'}>{street}</span>
        </Fragment>
      ))}
    </div>
    <div className="flex items-center gap-3 rounded-full border border-line-strong bg-card px-4 py-1.5 text-text-2">
      <SkipBack size={16} strokeWidth={1.75} />
      <ChevronLeft size={20} strokeWidth={1.75} />
      <span className="grid size-9 place-items-center rounded-full bg-text text-ground">
        <Play size={16} strokeWidth={1.75} fill="currentColor" />
      </span>
      <ChevronRight size={20} strokeWidth={1.75} />
      <SkipForward size={16} strokeWidth={1.75} />
    </div>
    <p className="type-small flex gap-2 text-text-2">
      <span>← → navigate</span>
      <span>•</span>
      <span>space play</span>
    </p>
  </div>
);
