import { classes } from '../../look/classes';
import { textSize } from '../textSize';
import { PlayingCard } from './PlayingCard';
import { type CardSize, type CardVariant, cardMetrics } from './playingCard.view';

type BoardCardsRowProps = {
  /** A list, or the cards written together: "AhKd7c". */
  cards?: string[] | string;
  maxCards?: number;
  showPlaceholders?: boolean;
  size?: CardSize;
  variant?: CardVariant;
  /** On a bright felt the places of the missing cards are white. */
  tableTheme?: 'sophisticated' | 'bright-green';
};

/** The board, with a place for each card that is still to come. */
export function BoardCardsRow({
  cards = [],
  maxCards = 5,
  showPlaceholders = true,
  size = 'immersive',
  variant = 'default',
  tableTheme = 'sophisticated',
}: BoardCardsRowProps) {
  const shown = (typeof cards === 'string' ? (cards.match(/../g) ?? []) : cards).slice(0, maxCards);
  const missing = showPlaceholders ? maxCards - shown.length : 0;
  if (shown.length + missing === 0) return null;

  const metrics = cardMetrics(size === 'immersive' && variant === 'default' ? 'lg' : size);
  const isBright = tableTheme === 'bright-green' && variant === 'default';
  return (
    <div className="flex items-center gap-[6px]">
      {shown.map(card => (
        <span key={card} className="flex transition duration-200 starting:-translate-y-1 starting:opacity-0">
          <PlayingCard card={card} size={size} variant={variant} />
        </span>
      ))}
      {Array.from({ length: missing }, (_, place) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: places are nothing but their number
          key={place}
          data-chip-pass
          aria-hidden
          className={classes(
            'grid shrink-0 place-items-center border-[1.5px] border-dashed font-semibold leading-none',
            isBright ? 'border-white/22 bg-white/4 text-white/16' : 'border-white/10 bg-white/2 text-white/10',
          )}
          style={{
            width: metrics.w,
            height: metrics.h,
            borderRadius: metrics.radius,
            fontSize: textSize(metrics.rank * 0.75),
          }}
        >
          ?
        </span>
      ))}
    </div>
  );
}
