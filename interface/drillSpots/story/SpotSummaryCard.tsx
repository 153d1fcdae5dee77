/*
 * Shows the spot as a card: the hero's hand dealt with a short turn, the seats of both players,
 * then street, pot type, game and stack. The two small components at the end give each fact its
 * caption and its chips, and the rest is read straight from the spot with fallbacks for missing
 * fields.
 */
import { motion } from 'motion/react';
import type { ReactNode } from 'react';
import type { DrillSpot } from '../../../drills/drillSpot';
import { startStackOf } from '../../../drills/seats';
import { classes } from '../../look';
import { PlayingCard } from '../../table';
import { displaySeat } from './spotStory.view';
import { heroCardsOf, POT_TYPE_COLORS, potTypeOf } from './spotSummary';

/** What the player holds, where he sits and against whom: it stays in view while he decides. */
export function SpotSummaryCard({ spot, className }: { spot: DrillSpot | null; className?: string }) {
  // Nothing is drawn until there is a spot.
  if (!spot) return null;
  // A missing street counts as preflop, which also hides the IP or OOP chip. The villain gets no
  // fallback: without a seat his part is left out.
  const { heroPosition, villainPosition, heroPositionRelative, street = 'PREFLOP', gameType } = spot;
  const potType = potTypeOf(spot);
  // The cards turn one after the other: the first starts after 0.2 s, the second after 0.3 s. They
  // are keyed by card, so a card that stays doesn't turn again when the component renders anew.
  return (
    <section aria-label="Your spot" className={classes('space-y-5', className)}>
      <div className="flex gap-2">
        {heroCardsOf(spot).map((card, place) => (
          <motion.span
            key={card}
            initial={{ rotateY: 90, opacity: 0 }}
            animate={{ rotateY: 0, opacity: 1 }}
            transition={{ duration: 0.25, delay: 0.2 + place * 0.1 }}
          >
            <PlayingCard card={card} size="2xl" variant="review" />
          </motion.span>
        ))}
      </div>
      <div className="flex items-end gap-3">
        <Fact name="Hero">
          <span className="font-semibold text-[20px] leading-7">{displaySeat(heroPosition ?? 'Hero')}</span>
          {street !== 'PREFLOP' && heroPositionRelative && <Chip>{heroPositionRelative.toUpperCase()}</Chip>}
        </Fact>
        {villainPosition && (
          <>
            <span className="type-small pb-1 text-text-2">vs</span>
            <Fact name="Villain">
              <span className="font-semibold text-[20px] text-text-2 leading-7">{displaySeat(villainPosition)}</span>
            </Fact>
          </>
        )}
      </div>
      <div className="space-y-3 border-line border-t pt-4">
        <Fact name="Spot">
          <span className="font-semibold">{street}</span>
          <Chip className={POT_TYPE_COLORS[potType]}>{potType === 'SRP' ? 'Single Raised' : potType}</Chip>
          <Chip>{gameType?.toLowerCase() === 'mtt' ? 'MTT' : 'Cash'}</Chip>
        </Fact>
        <Fact name="Stack">
          <span className="font-semibold">{Math.round(startStackOf(spot))}bb</span>
        </Fact>
      </div>
    </section>
  );
}

/**
 * The children sit inside a paragraph, so they have to be inline elements such as spans; a div
 * there would be invalid HTML.
 */
const Fact = ({ name, children }: { name: string; children: ReactNode }) => (
  <div>
    <p className="type-caption text-text-2">{name}</p>
    <p className="mt-0.5 flex flex-wrap items-center gap-2">{children}</p>
  </div>
);

/**
 * A given className takes the place of the default text colour instead of adding to it. A pot type
 * without a colour of its own passes undefined and so keeps the default.
 */
const Chip = ({ className = 'text-text-2', children }: { className?: string; children: ReactNode }) => (
  <span className={classes('rounded-md bg-white/6 px-1.5 font-semibold text-[11px] leading-5', className)}>
    {children}
  </span>
);
