import { shownSign } from '../../figures/rounding';
import { seatName } from '../../handHistory/positions';
import { formatSignedMoney, formatSignedNumber } from '../kit/figures';
import type { HandAnalysisRecord } from '../replay';
import { mistakeAt } from '../replay/analysis/mistakeAt';
import { getSnapshotAt } from '../replay/hand/handAnalysis';
import { boardOf, moneySign, type ReplayHand } from '../replay/hand/replayHand';
import type { HandDetail } from './handDetail';

const GAME_TYPES: ReadonlyMap<string | undefined, string> = new Map([
  ['cashgame', 'Cash game'],
  ['tournament', 'Tournament'],
]);

/** What the page says of a hand above its table. */
export const handFactsView = ({ row, hand }: HandDetail) => ({
  title: `Hand #${row.hand_id ?? row.id}`,
  position: row.hero_position ? seatName(row.hero_position) : 'Unknown',
  gameType: GAME_TYPES.get(hand.header?.gametype) ?? 'N/A',
  result: resultView(hand),
  holeCards: row.hero_cards?.match(/[^\s,]{2}/g) ?? [],
  board: boardOf(hand),
});

/** Chips of a tournament and play chips are no money. */
function resultView(hand: ReplayHand) {
  const { heroWinning = 0, heroWinningBB = 0 } = hand.info ?? {};
  const currency = moneySign(hand);
  if (!currency) return { text: `${formatSignedNumber(heroWinningBB, 1)} BB`, isWin: shownSign(heroWinningBB, 1) >= 0 };
  return { text: formatSignedMoney(heroWinning, currency), isWin: shownSign(heroWinning, 2) >= 0 };
}

/** The decisions about which there is something to read, in the order in which they were made. */
export function decisionsView(analysis: HandAnalysisRecord) {
  return (analysis.snapshots ?? []).flatMap((_, index) => {
    const snapshot = getSnapshotAt(analysis.snapshots, index)!;
    const mistake = mistakeAt(analysis, index);
    const comment = snapshot.streetComment?.trim() ?? '';
    if (!comment && !mistake) return [];
    return { index, snapshot, street: snapshot.street ?? '', action: snapshot.heroAction ?? '', comment, mistake };
  });
}
