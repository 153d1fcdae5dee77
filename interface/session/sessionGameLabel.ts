/*
 * Builds the name of a session from its title or, without one, from its room and game type.
 */
import type { SessionRow } from '../../bridge/rows';
import { capitalized } from '../../words/forms';

/**
 * The order matters, as the first match wins: a type such as "plo_mtt" is a Tournament, not a Cash
 * Game.
 */
const GAME_NAMES: { type: RegExp; name: string }[] = [
  { type: /mtt|tournament/, name: 'Tournament' },
  { type: /cash|nlhe|plo/, name: 'Cash Game' },
  { type: /sng|sit/, name: 'Sit & Go' },
];

/** What the title bar calls a session: its title, or "Pokerstars Cash Game". */
export function sessionGameLabel({ title, room, game_type }: Pick<SessionRow, 'title' | 'room' | 'game_type'>): string {
  if (title) return title;
  const type = game_type?.toLowerCase() ?? '';
  // An unmatched type is shown as it was stored, and a missing one is dropped below, leaving the
  // room alone.
  const game = GAME_NAMES.find(game => game.type.test(type))?.name ?? game_type;
  return [capitalized((room || 'unknown').toLowerCase()), game].filter(Boolean).join(' ');
}
