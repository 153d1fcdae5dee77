/*
 * Turns a session row into the texts of a card, leaving out missing stakes and a hand count of
 * zero.
 */
import type { SessionRow } from '../../../bridge/rows';

export const continueCardView = ({ id, title, stakes, hand_count, hero_win_loss_bb }: SessionRow) => ({
  title: title || `Session #${id}`,
  details: [stakes, hand_count && `${hand_count} hands`].filter(Boolean).join(' · '),
  result: `${hero_win_loss_bb >= 0 ? '+' : ''}${hero_win_loss_bb.toFixed(1)}`,
  isWon: hero_win_loss_bb >= 0,
});
