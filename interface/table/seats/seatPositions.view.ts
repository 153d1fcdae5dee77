import type { ReplayHand } from '../../replay/hand/replayHand';
import { computeSeatLayout } from './seatLayout';
import {
  betSlotPosition,
  horizontalSeatSlots,
  type LyingTable,
  type SlotPosition,
  verticalSeatSlots,
} from './seatSlots';

/** For each player where his seat stands, and where his chips start out. */
export function seatPositionsView(hand: ReplayHand, isVertical: boolean, table: LyingTable) {
  const anchorHero = table.heroSeatPosition !== 'auto';
  const { slotCount, slots, anchored } = computeSeatLayout(hand, { anchorHero });
  const places = isVertical
    ? verticalSeatSlots(slotCount, table.heroSeatPosition)
    : horizontalSeatSlots(slotCount, table);

  const players = hand.playerChips ?? [];
  const hero = players.findIndex(player => player.hero);
  const turn = !anchored && slotCount > 2 && anchorHero && hero > 0 ? slotCount - hero : 0;
  const isSwapped = slotCount === 2 && rankOf(players[0]!.pos) > rankOf(players[1]!.pos);
  return slots.map(slot => {
    const seat: SlotPosition = places[isSwapped ? 1 - slot : (slot + turn) % slotCount]!;
    return { seat, bet: betSlotPosition(seat, isVertical, slotCount) };
  });
}

const TWO_PLAYER_ORDER = ['BU', 'BTN', 'SB', 'BB', 'UTG', 'UTG+1', 'UTG+2', 'MP', 'LJ', 'HJ', 'CO'];

/** Two players keep their sides whoever is the hero: the button sits at the first place. */
function rankOf(pos: string): number {
  const rank = TWO_PLAYER_ORDER.indexOf(pos.toUpperCase());
  return rank === -1 ? TWO_PLAYER_ORDER.length : rank;
}
