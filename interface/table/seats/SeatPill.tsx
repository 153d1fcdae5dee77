/*
 * Lays out a seat as a pill with the avatar on the left and label and stack on the right, the hole
 * cards standing above it. Colours and animation arrive ready from useSeatData as stateStyles,
 * getTextStyles and animationClass; this component adds sizes, the dimming of a folded seat and
 * the shortening of long names. The winner's mark, dealer button and badges are siblings of the
 * pill inside one relative wrapper, so they are positioned by the pill but not dimmed with it.
 */
import type { ComponentProps } from 'react';
import { PlayerAvatar } from '../../avatars/PlayerAvatar';
import { classes } from '../../look/classes';
import { Tooltip } from '../../pieces/Tooltip';
import type { TableTheme } from '../appearance/tableThemes';
import { textSize } from '../textSize';
import { AnimatedAmount } from './AnimatedAmount';
import { DealerButton } from './DealerButton';
import { HoleCards } from './HoleCards';
import { SeatActionBadge } from './SeatActionBadge';
import { SeatFrame } from './SeatFrame';
import { SeatHud } from './SeatHud';
import { Unit } from './Unit';
import { type SeatProps, useSeatData } from './useSeatData';
import { YourTurnBadge } from './YourTurnBadge';

/** Face, position and stack side by side in a pill. */
export function SeatPill(props: SeatProps) {
  const seat = useSeatData(props.playerIndex);
  const { folded, isActive, isHero, isWinner, nameLabel, getTextStyles, stateStyles } = seat;
  const isNarrow = props.isNarrow ?? false;
  // A null nameLabel means that no name is to be shown, and the seat label takes its place. The
  // same null also selects the smaller text and the wider tracking below.
  const label = nameLabel ?? seat.seatLabel;
  // Eight characters still fit whole. 'Bartholomew' has eleven and becomes 'Barthol…', seven
  // letters and the ellipsis, so a cut name is again eight characters long. Seat labels are not
  // cut.
  const isCut = nameLabel !== null && nameLabel.length > 8;

  // The order inside the style objects matters. stateStyles follows the default shadow and may
  // replace it, while opacity comes last, so folding wins over whatever the state sets; in the
  // text styles fontSize comes last for the same reason. The cards stand outside the dimmed pill
  // and therefore need isFaded of their own. They normally dip behind its upper edge, but for a
  // winner they move up: with --table-px at 1px the margin is 1.6 * 10 - 10 = 6px.
  return (
    <SeatFrame>
      <HoleCards
        cards={seat.openCards}
        isFaded={folded}
        size={isNarrow ? 'md' : 'lg'}
        className={classes(
          'absolute bottom-full left-1/2 -translate-x-1/2',
          // The winner's mark grows in a shrunk table. It may cover neither the cards nor the label.
          isWinner ? 'mb-[calc(1.6*max(10px,10*var(--table-px,1px))-10px)]' : '-mb-2',
          isWinner && isNarrow && 'pb-1',
        )}
      />
      <div className="relative">
        <div
          className={classes(
            'relative flex items-center rounded-full border transition-opacity duration-200',
            isNarrow ? 'h-11 w-max min-w-[104px] gap-1.5 pr-3 pl-1.5' : 'h-14 w-max min-w-[136px] gap-2 pr-4 pl-2.5',
            seat.animationClass,
          )}
          style={{
            boxShadow: '0 3px 12px rgb(0 0 0 / 0.3)',
            ...stateStyles,
            opacity: folded ? 0.12 : 1,
          }}
        >
          <PlayerAvatar name={seat.name} size="sm" avatarStyle={seat.avatarStyle} />
          <div className="min-w-0 flex-1 leading-tight">
            <CutName name={isCut ? nameLabel : null}>
              <div
                key={label}
                className={classes(
                  'truncate transition duration-200 starting:opacity-0',
                  !nameLabel && 'tracking-[0.04em]',
                  isHero && 'font-semibold',
                  isActive && 'animate-[seat-label_1.8s_ease-in-out_infinite]',
                )}
                style={{ ...getTextStyles(folded ? 'muted' : 'primary'), fontSize: textSize(nameLabel ? 12 : 11) }}
              >
                {isCut ? `${label.slice(0, 7)}…` : label}
              </div>
            </CutName>
            <div
              className="whitespace-nowrap font-semibold"
              style={{ ...getTextStyles(folded ? 'muted' : 'secondary'), fontSize: textSize(isNarrow ? 12 : 14) }}
            >
              <AnimatedAmount amount={seat.currentStack} displayAsBB={seat.displayAsBB} form="pill" />
              {seat.displayAsBB && <Unit className="ml-[3px] opacity-60" />}
            </div>
          </div>
          {seat.bounty && (
            <span
              data-spare
              className="absolute -right-4 -bottom-2 flex items-center gap-1 rounded-full bg-[#1a1d1f] px-1.5 font-semibold text-[11px] text-white leading-[14px]"
            >
              <span className="size-1.5 rounded-full bg-accent" />
              {seat.bounty}
            </span>
          )}
        </div>
        {isWinner && (
          <span
            className={classes(
              'absolute inset-x-0 z-10 flex justify-center',
              isNarrow ? 'bottom-[calc(100%-4px)]' : 'bottom-[calc(100%-8px)]',
            )}
          >
            <span
              data-fine-print
              className="ide-winner-badge rounded-full bg-linear-to-b from-[#fde68a] to-[#eab308] px-2 font-bold text-black leading-[1.6]"
              style={{ fontSize: textSize(10, 10) }}
            >
              WINNER
            </span>
          </span>
        )}
        {props.showDealerButton && (
          <span className="absolute top-1/2 left-full -ml-1 -translate-y-1/2">
            <DealerButton compact={isNarrow} dimmed={props.dealerButtonDimmed} />
          </span>
        )}
        <SeatActionBadge text={seat.actionLabel} size={isNarrow ? 'sm' : 'md'} />
        {props.showDecisionBadge && !folded && <YourTurnBadge isBesideDealer={props.showDealerButton} />}
      </div>
      <SeatHud seat={seat} hudStats={props.hudStats} />
    </SeatFrame>
  );
}

/** Shows the whole name on hover where there was no room for it. */
const CutName = ({ name, children }: { name: string | null; children: ComponentProps<typeof Tooltip>['children'] }) =>
  name === null ? (
    children
  ) : (
    <Tooltip text={name} placement="top" openAfterMs={220}>
      {children}
    </Tooltip>
  );

/**
 * Takes the theme as a prop instead of reading the current one, so a theme can be shown without
 * being switched on. It uses the base state of the player colours, with fixed text and sizes.
 */
export const SeatPillPreview = ({ theme }: { theme: TableTheme }) => (
  <span
    className="flex h-8 items-center gap-1.5 rounded-full border pr-3 pl-1.5 text-left leading-tight"
    style={theme.player.base}
  >
    <span className="size-5 rounded-full bg-white/25" />
    <span>
      <span className="block text-[8px]" style={theme.text.primary}>
        BTN
      </span>
      <span className="block text-[7px]" style={theme.text.secondary}>
        100 BB
      </span>
    </span>
  </span>
);
