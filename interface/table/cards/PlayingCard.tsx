/*
 * Shows one playing card, face up or face down, with its rank and suit as text and drawing.
 * playingCardView decides sizes, colours and signs; the component only places them, either stacked
 * in the middle or in two opposite corners. The user's choice of deck colours comes from the table
 * theme and yields to the prop when that is given.
 */
import { classes } from '../../look/classes';
import { useTableTheme } from '../appearance/TableThemeProvider';
import { textSize } from '../textSize';
import { type CardSize, type CardVariant, playingCardView } from './playingCard.view';
import { SuitGlyph } from './SuitGlyph';

type PlayingCardProps = {
  /** "Ah" */
  card?: string | null;
  size?: CardSize;
  className?: string;
  /** Lies face down. */
  hidden?: boolean;
  variant?: CardVariant;
  /** Absent: as the user likes it. */
  fourColorDeck?: boolean;
};

export function PlayingCard({
  card,
  size = 'sm',
  className,
  hidden = false,
  variant = 'default',
  fourColorDeck,
}: PlayingCardProps) {
  // Read on every render, even when the prop decides, because a hook must not be called
  // conditionally.
  const preferred = useTableTheme().fourColorDeck;
  const view = playingCardView(card, {
    size,
    variant,
    fourColorDeck: fourColorDeck ?? preferred,
    isHidden: hidden,
  });
  const { insetPx } = view;
  // The inset is null for the classic face and for a hidden card of either variant; both then
  // centre their signs with flex.
  const isCornered = insetPx !== null;
  return (
    <span
      role="img"
      aria-label={hidden ? 'A card face down' : `${view.rank}${SUIT_SIGNS.get(view.suit) ?? ''}`}
      className={classes(
        'relative inline-flex shrink-0 select-none transition-colors duration-200',
        !isCornered && 'flex-col items-center justify-center gap-[5%]',
        className,
      )}
      style={view.box}
    >
      <span
        className={classes('leading-none tracking-[-0.5px]', isCornered && 'absolute')}
        style={{
          fontSize: textSize(view.rankPx),
          fontWeight: view.rankWeight,
          ...(isCornered && { top: insetPx, left: insetPx + 1 }),
        }}
      >
        {view.rank}
      </span>
      <span
        className={classes(isCornered && 'absolute')}
        style={{ opacity: view.suitOpacity, ...(isCornered && { bottom: insetPx, right: insetPx + 1 }) }}
      >
        <SuitGlyph suitChar={view.suit} size={view.suitPx} color="currentColor" />
      </span>
    </span>
  );
}

/**
 * Keyed by lower-case suits, as the view gives them: "Th" is read out as "10♥". A suit without an
 * entry adds nothing to the label.
 */
const SUIT_SIGNS: ReadonlyMap<string, string> = new Map([
  ['h', '♥'],
  ['d', '♦'],
  ['s', '♠'],
  ['c', '♣'],
]);
