/*
 * Animates the bet in front of one seat as the replay moves. seatBetAt gives the amount at the
 * current position: chips come in when it rises above zero and leave for the pot when it is zero
 * again. Between two positive amounts the same element stays, so only its chips and label change.
 */
import { AnimatePresence, motion, useReducedMotion } from 'motion/react';
import { moneySign } from '../../replay/hand/replayHand';
import { isCollect } from '../../replay/replayPosition';
import { useReplayPosition } from '../../replay/useReplayPosition';
import { useTableTheme } from '../appearance/TableThemeProvider';
import { BetChips } from './BetChips';
import { seatBetAt } from './seatBet';

type SeatBetsProps = {
  playerIndex: number;
  /** In pixels from where the chips lie. */
  wayToSeat: { x: number; y: number };
  wayToPot: { x: number; y: number };
  compact?: boolean;
};

/**
 * Chips fade over this share of the distance: with a way of 80 pixels they start or end 40 from
 * their place.
 */
const PART_OF_WAY = 0.5;

/** What lies in front of a seat. Chips come from their player and go to the pot, and from there to the winner. */
export function SeatBets({ playerIndex, wayToSeat, wayToPot, compact }: SeatBetsProps) {
  const replay = useReplayPosition();
  const { displayAsBB } = useTableTheme();
  const isStill = useReducedMotion();
  const amount = seatBetAt(replay, playerIndex, displayAsBB);
  // Decides the side that new chips come from: the pot for a payout, otherwise the player.
  const isPaidOut = isCollect(replay.hand?.actionScript?.[replay.currentActionIndex]);
  const away = ({ x, y }: { x: number; y: number }) => ({ x: x * PART_OF_WAY, y: y * PART_OF_WAY, opacity: 0 });
  return (
    <AnimatePresence initial={false}>
      {amount > 0 && (
        <motion.div
          initial={away(isPaidOut ? wayToPot : wayToSeat)}
          animate={{ x: 0, y: 0, opacity: 1 }}
          exit={away(wayToPot)}
          transition={{ duration: isStill ? 0 : 0.22, ease: [0.22, 1, 0.36, 1] }}
        >
          <BetChips amount={amount} sign={moneySign(replay.hand!)} compact={compact} />
        </motion.div>
      )}
    </AnimatePresence>
  );
}
