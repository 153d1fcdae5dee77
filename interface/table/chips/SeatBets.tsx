import { useTableTheme } from '../appearance/TableThemeProvider';
import { moneySign } from '../hand/replayHand';
import { useReplayPosition } from '../replay/useReplayPosition';
import { BetChips } from './BetChips';
import { seatBetAt } from './seatBet';

/** What lies in front of a seat at this moment of the replay. */
export function SeatBets({ playerIndex, compact }: { playerIndex: number; compact?: boolean }) {
  const replay = useReplayPosition();
  const amount = seatBetAt(replay, playerIndex, useTableTheme().displayAsBB);
  return amount > 0 ? <BetChips amount={amount} sign={moneySign(replay.hand!)} compact={compact} /> : null;
}
