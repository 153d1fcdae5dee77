/*
 * Draws a seat as one dark pill with label and stack in a row, and the hole cards above. The
 * replay's facts come from useSeatData; reviewPlateView turns them and a size into the
 * measurements, background and label of the plate. What remains here is the reaction to the
 * moment: a slight spring in scale, the border and the dimming of a folded seat.
 */
import { motion } from 'motion/react';
import { classes } from '../../look/classes';
import { textSize } from '../textSize';
import { AnimatedAmount } from './AnimatedAmount';
import { DealerButton } from './DealerButton';
import { HoleCards } from './HoleCards';
import { SeatActionBadge } from './SeatActionBadge';
import { SeatFrame } from './SeatFrame';
import { HERO_ACCENT, HERO_BORDER, HERO_GLOW, reviewPlateView } from './seatReview.view';
import { type SeatProps, useSeatData } from './useSeatData';
import { useViewportSize } from './useViewportSize';

/** One line in a dark pill: label and stack. */
export function SeatReview(props: SeatProps) {
  const seat = useSeatData(props.playerIndex);
  const viewport = useViewportSize();
  // The 'table' scale and a narrow layout both force the small plate, whatever the viewport. The
  // viewport hook is called above regardless, because hooks must run in the same order on every
  // render.
  const size = props.playerScale === 'table' || props.isNarrow ? 'sm' : viewport;
  const { folded, isHero, nameLabel, displayAsBB } = seat;
  const plate = reviewPlateView(seat, size);
  // currentAction is null again when a street begins, so the plate springs back from 1.02 to its
  // normal scale then.
  const hasActed = seat.currentAction !== null && !folded;

  // Unlike in SeatMinimal, folding dims the whole frame, with cards and dealer button. An
  // opponent's label has its own alpha of 0.45 on top, which leaves about 0.45 * 0.45 = 0.2. The
  // minimum width follows the height: a plate 30px high is at least 72px wide.
  return (
    <SeatFrame className={classes('transition-opacity duration-200', folded && 'opacity-45')}>
      <HoleCards
        cards={seat.openCards}
        size={plate.cards}
        variant="review"
        tiltDegrees={2}
        overlapPx={-1.5}
        className="absolute bottom-full left-1/2 mb-[5px] -translate-x-1/2"
      />
      <div className="relative">
        <motion.div
          animate={{ scale: hasActed ? 1.02 : 1 }}
          transition={{ type: 'spring', stiffness: 240, damping: 30, mass: 0.85 }}
          className="flex items-center justify-center whitespace-nowrap rounded-full leading-none transition-colors"
          style={{
            height: plate.height,
            minWidth: plate.height * 2.4,
            paddingInline: plate.inset,
            gap: plate.gap,
            background: plate.background,
            border: `${isHero ? 1.5 : 1}px solid ${borderOf(hasActed, isHero, folded)}`,
            boxShadow: isHero ? `0 0 18px 2px ${HERO_GLOW}` : '0 3px 10px rgb(0 0 0 / 0.3)',
          }}
        >
          <span
            key={plate.label}
            title={nameLabel ?? undefined}
            className={classes(
              'transition duration-150 starting:translate-y-[3px] starting:opacity-0',
              nameLabel ? 'max-w-18 truncate font-semibold' : 'font-bold uppercase tracking-[0.3px]',
            )}
            style={{
              fontSize: textSize(plate.labelPx),
              lineHeight: 1.2,
              color: isHero ? HERO_ACCENT : `rgb(255 255 255 / ${folded ? 0.45 : 1})`,
            }}
          >
            {plate.label}
          </span>
          <span className="font-semibold text-white/75" style={{ fontSize: textSize(plate.stackPx) }}>
            <AnimatedAmount amount={seat.currentStack} displayAsBB={displayAsBB} form="review" />
            {displayAsBB && (
              <span
                data-spare
                data-fine-print
                className="ml-[3px] opacity-55"
                style={{ fontSize: textSize(plate.unitPx, 9) }}
              >
                BB
              </span>
            )}
          </span>
        </motion.div>
        {props.showDealerButton && (
          <span className="absolute top-1/2 left-full -ml-1 -translate-y-1/2">
            <DealerButton compact={size === 'sm'} dimmed={props.dealerButtonDimmed} />
          </span>
        )}
        <SeatActionBadge text={seat.actionLabel} size={size === 'sm' ? 'sm' : 'md'} />
      </div>
    </SeatFrame>
  );
}

/**
 * The first match wins: a player who has acted gets the bright border, even the hero. Folding
 * makes a difference for opponents alone, 0.08 against 0.14.
 */
function borderOf(hasActed: boolean, isHero: boolean, folded: boolean): string {
  if (hasActed) return 'rgb(255 255 255 / 0.35)';
  return isHero ? HERO_BORDER : `rgb(255 255 255 / ${folded ? 0.08 : 0.14})`;
}

/**
 * Shares the hero's colours with the real plate, so a change of accent shows here too. Sizes and
 * text are fixed.
 */
export const SeatReviewPreview = () => (
  <span
    className="flex h-8 items-center gap-1.5 rounded-full px-3 leading-none"
    style={{ background: '#0b0b0e', border: `1.5px solid ${HERO_BORDER}`, boxShadow: `0 0 18px 2px ${HERO_GLOW}` }}
  >
    <span className="font-bold text-[12px] uppercase tracking-[0.3px]" style={{ color: HERO_ACCENT }}>
      BTN
    </span>
    <span className="font-semibold text-[11px] text-white/60">100</span>
  </span>
);
