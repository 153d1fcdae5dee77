import { oncePerHand } from './oncePerHand';
import { repairSeatOrder } from './seatOrder';
import { repairShiftedPlayerIndex } from './shiftedPlayerIndex';

/**
 * Every hand passes through here before it is replayed. Stored records may carry faults of the programs that made them; each
 * repair finds its fault by the hand's own numbers, leaves the stored record alone, and answers the very same hand when there
 * is nothing to repair.
 */
export const normalizeReplayHand = oncePerHand(hand => repairSeatOrder(repairShiftedPlayerIndex(hand)));
