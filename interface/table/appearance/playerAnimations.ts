import type { PlayerState } from './seatStyles';

const CLASSES: Partial<Record<PlayerState, string>> = {
  active: 'ide-player-action',
  aggressive: 'ide-player-action',
  passive: 'ide-player-action',
  nextToAct: 'ide-player-next',
  winner: 'ide-winner-badge',
};

/** The class that moves a seat in this state. Most states are still. */
export const getPlayerAnimationClass = (state: PlayerState) => CLASSES[state] ?? '';

/** Marks who acts, who acts next and who won. The provider of the table's appearance puts it into the page. */
export const PLAYER_ANIMATION_STYLES = `
@keyframes ide-action-pulse {
  0%, 100% { border-color: rgb(255 255 255 / 0.35); box-shadow: 0 3px 12px rgb(255 255 255 / 0.08); }
  50% { border-color: rgb(255 255 255 / 0.55); box-shadow: 0 4px 16px rgb(255 255 255 / 0.12); }
}
@keyframes ide-next-player {
  0%, 100% { border-color: rgb(255 255 255 / 0.25); box-shadow: 0 3px 12px rgb(255 255 255 / 0.05); }
  50% { border-color: rgb(255 255 255 / 0.45); box-shadow: 0 4px 16px rgb(255 255 255 / 0.1); }
}
@keyframes ide-winner-celebration {
  0%, 100% { box-shadow: 0 3px 15px rgb(234 179 8 / 0.2); transform: scale(1) rotate(0deg); }
  25% { box-shadow: 0 4px 18px rgb(234 179 8 / 0.25); transform: scale(1.02) rotate(0.5deg); }
  50% { box-shadow: 0 3px 15px rgb(234 179 8 / 0.2); transform: scale(1) rotate(0deg); }
  75% { box-shadow: 0 4px 18px rgb(234 179 8 / 0.25); transform: scale(1.02) rotate(-0.5deg); }
}
.ide-player-action { animation: ide-action-pulse 2.5s ease-in-out infinite; }
.ide-player-next { animation: ide-next-player 2s ease-in-out infinite; }
.ide-winner-badge { animation: ide-winner-celebration 2s ease-in-out infinite; }
@media (prefers-reduced-motion: reduce) {
  .ide-player-action, .ide-player-next, .ide-winner-badge { animation: none; }
}
`;
