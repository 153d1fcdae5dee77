/*
 * Shows a seat as a round chip with position and stack, the cards above it, and the name and
 * statistics below. SeatTag arranges the parts and SeatTagChip draws the chip itself, both from
 * the one seat object that useSeatData returns. The dealer button and the badges hang on the
 * wrapper of the chip, so its fading when folded does not touch them.
 */
import { classes } from '../../look/classes';
import { textSize } from '../textSize';
import { DealerButton } from './DealerButton';
import { HoleCards } from './HoleCards';
import { SeatActionBadge } from './SeatActionBadge';
import { SeatHud } from './SeatHud';
import { formatSeatAmount } from './seatAmount';
import { type SeatData, type SeatProps, useSeatData } from './useSeatData';
import { YourTurnBadge } from './YourTurnBadge';

/** No more than a round chip with position and stack. */
export function SeatTag(props: SeatProps) {
  const seat = useSeatData(props.playerIndex);
  // The root is a plain div and not a SeatFrame, so a press on this seat does not switch the unit
  // of the amounts.
  return (
    <div className="relative flex w-15 select-none flex-col items-center">
      <HoleCards
        cards={seat.openCards}
        isFaded={seat.folded}
        size={props.isNarrow ? 'md' : 'lg'}
        overlapPx={8}
        className="absolute bottom-full -mb-2"
      />
      <div className="relative">
        <SeatTagChip seat={seat} />
        {props.showDealerButton && (
          <span className="absolute top-1/2 left-full -ml-1 -translate-y-1/2">
            <DealerButton compact dimmed={props.dealerButtonDimmed} />
          </span>
        )}
        <SeatActionBadge text={seat.actionLabel} size="sm" />
        {props.showDecisionBadge && !seat.folded && (
          <YourTurnBadge textPx={8} isBesideDealer={props.showDealerButton} />
        )}
      </div>
      {seat.nameLabel && (
        <div
          className={classes(
            'mt-2.5 max-w-18 truncate text-white leading-tight',
            seat.folded ? 'opacity-30' : 'opacity-80',
          )}
          style={{ fontSize: textSize(13) }}
          title={seat.nameLabel}
        >
          {seat.nameLabel}
        </div>
      )}
      <SeatHud seat={seat} hudStats={props.hudStats} isPlain />
    </div>
  );
}

/**
 * Two signs can appear on a chip and mean different things: the brighter border with its glow
 * marks the player whose action was shown last, the pulsing ring the one who decides next.
 */
function SeatTagChip({ seat }: { seat: SeatData }) {
  const { isHero, folded } = seat;
  const isActing = seat.isActive && !folded;
  // The separator must stay the same as the one seatView joins with. 'BTN · YOU' gives 'BTN' and
  // 'YOU'; an opponent's 'BTN' leaves the second part undefined. A hero without a position has
  // just 'YOU', which then stands in the first place, and an empty label ends up as '?'.
  const [position, you] = seat.seatLabel.split(' · ');
  // Folded is tested before hero, so a hero who has folded looks like any other folded seat.
  const ground = folded ? 'rgb(22 26 30 / 0.95)' : isHero ? 'rgb(30 34 40 / 0.92)' : 'rgb(26 30 36 / 0.88)';
  return (
    <div
      className={classes(
        'relative grid size-15 place-content-center rounded-full border text-center leading-tight transition duration-200',
        'starting:scale-90',
        folded && 'opacity-15',
      )}
      style={{
        background: ground,
        borderColor: `rgb(255 255 255 / ${isActing ? 0.45 : 0.1})`,
        boxShadow: isActing ? '0 0 14px 2px rgb(255 255 255 / 0.16)' : '0 3px 10px rgb(0 0 0 / 0.3)',
      }}
    >
      {seat.isNextAction && !folded && (
        <span
          aria-hidden
          className="absolute -inset-1 animate-[seat-halo_2s_ease-in-out_infinite] rounded-full border-2 border-white/70"
        />
      )}
      <span
        data-fine-print={isHero || undefined}
        className={classes(
          'whitespace-nowrap font-semibold',
          folded ? 'text-white/35' : isHero ? 'text-[#34d399]' : 'text-white/60',
        )}
        style={{ fontSize: isHero ? textSize(10, 10) : textSize(11) }}
      >
        {position || '?'}
        {you && <span data-spare> · {you}</span>}
      </span>
      <span
        className={classes('font-bold', folded ? 'text-white/35' : 'text-white')}
        style={{ fontSize: textSize(14) }}
      >
        <span data-amount>{formatSeatAmount(seat.currentStack, seat.displayAsBB, 'tag')}</span>
      </span>
    </div>
  );
}

/**
 * A still sample with fixed text, drawn as a flat label instead of the round chip.
 */
export const SeatTagPreview = () => (
  <span className="flex items-center gap-2 rounded-md bg-[#24282d] px-2.5 py-1 leading-none">
    <span className="text-[11px] text-text-2">BTN</span>
    <span className="font-bold text-[12px] text-white">100</span>
  </span>
);
