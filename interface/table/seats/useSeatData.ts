import { useMemo } from 'react';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { useReplayPosition } from '../../replay/useReplayPosition';
import { useTableTheme } from '../appearance/TableThemeProvider';
import { seatView } from './seat.view';
import type { SeatScale } from './seatScales';

export type SeatProps = {
  playerIndex: number;
  /** His decision is being discussed. */
  showDecisionBadge?: boolean;
  showDealerButton?: boolean;
  dealerButtonDimmed?: boolean;
  /** Of the minimal style. The others have sizes of their own. */
  playerScale?: SeatScale;
  /** By the names of the players. Absent while statistics are off. */
  hudStats?: ReadonlyMap<string, PlayerStatsRow>;
  /** The table has little room. */
  isNarrow?: boolean;
};

/** What a seat shows now, and how the user wants to see it. */
export function useSeatData(playerIndex: number) {
  const replay = useReplayPosition();
  const appearance = useTableTheme();
  const { displayAsBB, showPlayerNames, getPlayerStyles, getAnimationClass } = appearance;
  const view = useMemo(
    () => seatView(replay, playerIndex, { displayAsBB, showPlayerNames }),
    [replay, playerIndex, displayAsBB, showPlayerNames],
  );
  const { cards, isHero, isShowDown, folded, playerState } = view;
  const hasOpenCards = cards.length === 2 && (isHero || (isShowDown && !folded));
  return {
    ...view,
    openCards: hasOpenCards ? cards : [],
    stateStyles: getPlayerStyles(playerState),
    animationClass: getAnimationClass(playerState),
    displayAsBB,
    avatarStyle: appearance.avatarStyle,
    getTextStyles: appearance.getTextStyles,
  };
}

export type SeatData = ReturnType<typeof useSeatData>;
