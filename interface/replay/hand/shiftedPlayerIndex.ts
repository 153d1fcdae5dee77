import { sumOf } from '../../../figures/sums';
import type { ScriptAction } from '../../../handHistory/handRecord';
import { oncePerHand } from './oncePerHand';
import { isAction, isBigBlind, isDecision, type ReplayHand } from './replayHand';

/** Some records name the seat before the one that acts: whoever made them forgot the small blind that nobody posted. */
export const repairShiftedPlayerIndex = oncePerHand(hand => {
  const { actionScript, playerChips } = hand;
  if (!actionScript || !playerChips || playerChips.length < 2 || !isBigBlind(playerChips[0])) return hand;

  const actions = actionScript.filter(isAction);
  const seats = actions.map(({ playerIndex }) => playerIndex);
  const lastSeat = playerChips.length - 1;
  if (!seats.includes(0) || seats.some(seat => seat < 0 || seat >= lastSeat)) return hand;

  const asStored = countChipMatches(hand, actions, 0);
  const asShifted = countChipMatches(hand, actions, 1);
  if (asStored.bad === 0 || asShifted.bad > 0 || asShifted.ok === 0) return hand;
  return {
    ...hand,
    actionScript: actionScript.map(entry =>
      isAction(entry) ? { ...entry, playerIndex: entry.playerIndex + 1 } : entry,
    ),
  };
});

/** At how many seats the stack before the first decision is the starting stack without the posts. */
function countChipMatches({ playerChips = [], posts = [] }: ReplayHand, actions: ScriptAction[], offset: 0 | 1) {
  const counts = { ok: 0, bad: 0 };
  const seen = new Set<number>();
  for (const entry of actions) {
    const seat = entry.playerIndex + offset;
    const { chips } = entry.action;
    if (entry.street !== 'preflop' || !isDecision(entry) || !Number.isFinite(chips) || seen.has(seat)) continue;
    seen.add(seat);

    const player = playerChips[seat];
    const posted = sumOf(posts, post => (post.name === player?.name ? post.amount : 0));
    const isMatch = player !== undefined && Math.abs(player.chips - posted - chips) < 0.006;
    counts[isMatch ? 'ok' : 'bad']++;
  }
  return counts;
}
