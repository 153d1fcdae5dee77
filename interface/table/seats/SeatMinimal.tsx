/*
 * Builds a seat from a face with the hole cards over it and a plate with label and stack below.
 * useSeatData tells what the replay knows of the player, while the props decide the size and which
 * extras appear; the component keeps no state of its own. Bounty, dealer button, action badge and
 * turn badge are placed absolutely against the wrapper of the plate, so they follow it when its
 * width changes. The statistics come after it in the normal flow.
 */
import { PlayerAvatar } from '../../avatars/PlayerAvatar';
import { classes } from '../../look/classes';
import { textSize } from '../textSize';
import { AnimatedAmount } from './AnimatedAmount';
import { DealerButton } from './DealerButton';
import { HoleCards } from './HoleCards';
import { SeatActionBadge } from './SeatActionBadge';
import { SeatFrame } from './SeatFrame';
import { SeatHud } from './SeatHud';
import { SEAT_SCALES } from './seatScales';
import { Unit } from './Unit';
import { type SeatProps, useSeatData } from './useSeatData';
import { YourTurnBadge } from './YourTurnBadge';

/** A face, and below it a small card with position and stack. */
export function SeatMinimal(props: SeatProps) {
  const { playerScale = 'large', isNarrow = false, hudStats } = props;
  const seat = useSeatData(props.playerIndex);
  const { folded, isHero, isWinner, bounty, nameLabel } = seat;
  // The scale alone settles the avatar, the cards and how far the plate slides over the face.
  // Padding and text sizes depend on isNarrow as well.
  const scale = SEAT_SCALES[playerScale];
  const { padding, labelPx, stackPx } = isNarrow ? scale.narrow : scale.wide;
  // Drives the brighter border, the shadow and the glow together. A folded seat gets none of them.
  const isNext = seat.isNextAction && !folded;
  // Put on the face, the plate and the bounty one by one, not on the frame. Opacity on a parent
  // multiplies with that of its children: the statistics fade themselves to 0.12 and would end
  // near 0.014, and the dealer button would fade too.
  const faded = classes('transition-opacity duration-150', folded && 'opacity-12');

  // The negative margin pulls the plate up over the face, and its z-10 keeps it in front. The
  // label is keyed by its own text, so a changed label mounts a new element and its starting
  // styles play again. The plate is at least 76px wide, or 72px when narrow; a narrow plate at the
  // 'table' scale has no minimum and shrinks to its content.
  return (
    <SeatFrame className="flex flex-col items-center">
      <div className={classes('relative', faded)}>
        <PlayerAvatar
          name={seat.name}
          size={scale.avatar}
          avatarStyle={seat.avatarStyle}
          className={classes('block shadow-[0_3px_10px_rgb(0_0_0/0.35)]', isWinner && 'ring-2 ring-white/80')}
        />
        <HoleCards
          cards={seat.openCards}
          size={scale.cards}
          overlapPx={isNarrow ? 6 : 8}
          // So high that the card below hides no suit.
          className="absolute top-[calc(50%-8px)] left-1/2 -translate-1/2"
        />
        {isWinner && (
          <span
            className="absolute -top-4 -right-5 z-10 grid size-[18px] place-items-center rounded-full bg-white text-[#15171a] leading-none shadow"
            style={{ fontSize: textSize(11) }}
          >
            ★
          </span>
        )}
      </div>

      <div className="relative z-10" style={{ marginTop: -scale.overlapPx }}>
        <div
          className={classes(
            'relative rounded-xl border bg-[#1a1d21] text-center leading-tight',
            faded,
            isNext ? 'border-white/30' : 'border-white/10',
          )}
          style={{
            padding,
            minWidth: isNarrow && playerScale === 'table' ? undefined : isNarrow ? 72 : 76,
            boxShadow: isNext ? '0 0 10px 3px rgb(255 255 255 / 0.08)' : '0 3px 10px rgb(0 0 0 / 0.35)',
          }}
        >
          {isNext && <NextToActGlow boxShadow="0 0 20px 5px rgb(255 255 255 / 0.28)" />}
          <div
            key={nameLabel ?? seat.seatLabel}
            title={nameLabel ?? undefined}
            className={classes(
              'mx-auto truncate transition duration-150 starting:translate-y-1 starting:opacity-0',
              nameLabel ? 'font-medium' : 'font-semibold uppercase tracking-[0.04em]',
              isHero ? 'max-w-[max(120px,9.5em)] text-[#34d399]' : 'max-w-[max(80px,6.5em)] text-white/80',
            )}
            style={{ fontSize: textSize(labelPx) }}
          >
            {nameLabel ?? seat.seatLabel}
          </div>
          <div
            className={classes('whitespace-nowrap font-bold', folded ? 'text-text-2' : 'text-white')}
            style={{ fontSize: textSize(stackPx) }}
          >
            <AnimatedAmount amount={seat.currentStack} displayAsBB={seat.displayAsBB} form="minimal" />
            {seat.displayAsBB && <Unit className="ml-[3px] font-semibold text-white/45" />}
          </div>
        </div>
        {bounty && (
          <span
            data-spare
            className={classes(
              'absolute -bottom-1.5 left-full z-10 -ml-3 rounded-full bg-[#2a2118] px-1.5 font-semibold text-[#f5b84c] text-[11px] leading-[14px]',
              faded,
            )}
          >
            {bounty}
          </span>
        )}
        {props.showDealerButton && (
          <span className="absolute top-1/2 left-full -ml-1 -translate-y-1/2">
            <DealerButton compact={isNarrow} dimmed={props.dealerButtonDimmed} />
          </span>
        )}
        <SeatActionBadge text={seat.actionLabel} size={isNarrow || playerScale === 'table' ? 'sm' : 'md'} />
        {props.showDecisionBadge && !folded && (
          <YourTurnBadge gapPx={isNarrow ? 8 : 12} isBesideDealer={props.showDealerButton} />
        )}
      </div>
      <SeatHud seat={seat} hudStats={hudStats} />
    </SeatFrame>
  );
}

/** A light that breathes around whoever acts next. */
const NextToActGlow = ({ boxShadow }: { boxShadow: string }) => (
  <span
    aria-hidden
    className="pointer-events-none absolute inset-0 animate-[seat-glow_2s_ease-in-out_infinite] rounded-[inherit] opacity-0"
    style={{ boxShadow }}
  />
);

/**
 * A still sample with fixed sizes and invented values. It calls no hooks, so it can be drawn
 * without a replay.
 */
export const SeatMinimalPreview = () => (
  <span className="flex flex-col items-center">
    <span className="size-8 rounded-full bg-white/20" />
    <span className="-mt-2 rounded-md bg-[#1a1d21] px-2 py-0.5 text-center leading-tight">
      <span className="block font-bold text-[#34d399] text-[11px]">BTN</span>
      <span className="block font-bold text-[11px] text-white">100</span>
    </span>
  </span>
);
