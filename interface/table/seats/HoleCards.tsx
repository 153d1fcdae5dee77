import { motion } from 'motion/react';
import { PlayingCard } from '../cards/PlayingCard';
import type { CardSize, CardVariant } from '../cards/playingCard.view';

type HoleCardsProps = {
  cards: string[];
  size: CardSize;
  variant?: CardVariant;
  /** How far the cards lean apart, and how far they lie on each other. */
  tiltDegrees?: number;
  overlapPx?: number;
  /** Of somebody who has folded. */
  isFaded?: boolean;
  className?: string;
};

/** Two cards as a player holds them. Draws nothing while they are unknown. */
export function HoleCards({
  cards,
  size,
  variant,
  tiltDegrees = 8,
  overlapPx = 6,
  isFaded = false,
  className,
}: HoleCardsProps) {
  if (cards.length < 2) return null;
  return (
    <motion.span
      initial={{ opacity: 0, scale: 0.9 }}
      animate={{ opacity: isFaded ? 0.5 : 1, scale: 1 }}
      transition={{ duration: 0.25 }}
      className={`pointer-events-none flex ${className}`}
    >
      {cards.map((card, place) => (
        <span
          key={card}
          className="flex"
          style={{
            rotate: `${place === 0 ? -tiltDegrees : tiltDegrees}deg`,
            marginLeft: place === 0 ? 0 : -overlapPx,
          }}
        >
          <PlayingCard card={card} size={size} variant={variant} />
        </span>
      ))}
    </motion.span>
  );
}
