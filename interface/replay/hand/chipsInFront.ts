import { roundChips } from '../../../figures/rounding';
import type { ActionScriptEntry, HandHeader, PlayerChipsEntry } from '../../../handHistory/handRecord';
import { normalizeReplayHand } from './normalizeReplayHand';
import { oncePerHand } from './oncePerHand';
import { addsChips, isAction, isBigBlind, isDecision, isSmallBlind } from './replayHand';

/** The script of a hand, and one amount for each entry: what it adds, or the total that a raise goes to. */
export const scriptWithSizes = oncePerHand(hand => {
  const { actionScript, playerChips, header } = normalizeReplayHand(hand);
  const script = fixPreflopChipsInFront(actionScript, playerChips, header);
  return { script, sizes: script.map(sizeOf) };
});

function sizeOf(entry: ActionScriptEntry): number {
  if (!isAction(entry)) return 0;
  const { type, amount = 0, chipsInFront = 0 } = entry.action;
  return type === 'raise' ? Math.max(amount, chipsInFront) : amount;
}

/** Some records forget what a player called or raised before when he acts again before the flop. */
export function fixPreflopChipsInFront(
  script: ActionScriptEntry[] = [],
  playerChips: PlayerChipsEntry[] = [],
  header?: HandHeader,
): ActionScriptEntry[] {
  const inFront = new Map<number, number>();
  return script.map(entry => {
    if (!isAction(entry) || entry.street !== 'preflop' || !isDecision(entry)) return entry;
    const { action, playerIndex: seat } = entry;
    const player = playerChips[seat];
    const blind = (isSmallBlind(player) && header?.sb) || (isBigBlind(player) && header?.bb) || 0;
    const added = addsChips(entry) ? Number(action.amount) : 0;
    if (!Number.isFinite(added)) return entry;

    const before = inFront.get(seat);
    const total = roundChips((before ?? blind) + added);
    const stored = action.chipsInFront ?? total;
    const isForgetful = before !== undefined && !isSame(stored, total) && isSame(stored, blind + added);
    inFront.set(seat, isForgetful ? total : stored);
    return isForgetful ? { ...entry, action: { ...action, chipsInFront: total } } : entry;
  });
}

const isSame = (a: number, b: number) => Math.abs(a - b) < 1e-6;
