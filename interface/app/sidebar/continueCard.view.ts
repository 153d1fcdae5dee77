import type { SessionRow } from '../../../bridge/rows';
import { countOf } from '../../../words/forms';
import { formatSignedNumber } from '../../kit/figures';

export const continueCardView = ({ id, title, stakes, hand_count, hero_win_loss_bb }: SessionRow) => ({
  title: title || `Session #${id}`,
  details: [stakes, hand_count && countOf(hand_count, 'hand')].filter(Boolean).join(' · '),
  result: formatSignedNumber(hero_win_loss_bb, 1),
  isWon: hero_win_loss_bb >= 0,
});
