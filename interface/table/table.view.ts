import { displayUnit, isAction, isSmallBlind, moneySign, type ReplayHand } from '../replay/hand/replayHand';
import { boardAt, potAt, type ReplayPosition, shownEntries, streetAt } from '../replay/replayPosition';

/** What lies in the middle of the table, and where the dealer button is. */
export function tableView(replay: ReplayPosition, displayAsBB: boolean) {
  const { hand } = replay;
  const pot = potAt(replay);
  return {
    /** Null when there is nothing to show. The figure is written by `formatSeatAmount` in the form "pot". */
    pot:
      hand && pot
        ? {
            amount: pot / displayUnit(hand, displayAsBB),
            prefix: displayAsBB ? '' : moneySign(hand),
            suffix: displayAsBB ? 'BB' : '',
          }
        : null,
    board: boardAt(replay),
    isShowdown: streetAt(replay) === 'showdown',
    dealer: dealerView(replay),
  };
}

function dealerView(replay: ReplayPosition) {
  const playerIndex = replay.hand ? dealerIndex(replay.hand) : -1;
  if (playerIndex === -1) return null;
  const hasFolded = shownEntries(replay).some(
    entry => isAction(entry) && entry.playerIndex === playerIndex && entry.action.type === 'fold',
  );
  return { playerIndex, isDimmed: hasFolded };
}

/** Between two players the small blind has the button. */
function dealerIndex({ playerChips = [] }: ReplayHand): number {
  const button = playerChips.findIndex(({ pos }) => ['BU', 'BTN'].includes(pos.toUpperCase()));
  return button === -1 && playerChips.length === 2 ? playerChips.findIndex(isSmallBlind) : button;
}
