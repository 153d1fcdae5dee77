/*
 * Searches the stored hands by text, parses each hit again and writes back those whose result or
 * position has changed. The caller gets the counts and each affected session once.
 */
import { NET_WON_REPAIR_PATTERNS } from '../../handHistory/netWonRepairPatterns';
import type { prepareHands } from './queries/hands';
import { reparseStoredHand } from './storedHand';

type Hands = Pick<ReturnType<typeof prepareHands>, 'findHandsByText' | 'getHand' | 'updateHand'>;

/** Corrects the hero's result and position where today's parser finds another. Answers whose sessions must follow. */
export function repairNetWonHands({ findHandsByText, getHand, updateHand }: Hands) {
  const handIds = findHandsByText(NET_WON_REPAIR_PATTERNS);
  const sessionIds = new Set<number>();
  let updated = 0;
  for (const handId of handIds) {
    const hand = getHand(handId)!;
    const record = reparseStoredHand(hand);
    // A hand that yields no record keeps what is stored.
    if (!record) continue;
    const wonBb = record.info.heroWinningBB ?? 0;
    const position = record.info.heroPos || null;
    // The tolerance absorbs rounding. A null result equals 0, and an empty position equals null,
    // so neither alone causes a write.
    const isSame = Math.abs((hand.hero_winning_bb ?? 0) - wonBb) < 1e-9 && (hand.hero_position || null) === position;
    if (isSame) continue;
    updateHand(handId, { hero_winning_bb: wonBb, hero_position: position, raw_data: JSON.stringify(record) });
    sessionIds.add(hand.session_id);
    updated++;
  }
  return { scanned: handIds.length, updated, sessionIds: [...sessionIds] };
}
