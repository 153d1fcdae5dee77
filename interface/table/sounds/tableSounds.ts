import { isAction } from '../../replay/hand/replayHand';
import { type ReplayPosition, streetAt } from '../../replay/replayPosition';

const TABLE_SOUNDS: ReadonlyMap<string, string> = new Map([
  ['bet', 'Bet'],
  ['call', 'Bet'],
  ['raise', 'Bet'],
  ['allin', 'Bet'],
  ['check', 'Check'],
  ['fold', 'Fold'],
  ['collect', 'Collect'],
  ['return', 'Collect'],
  ['deal', 'Card'],
]);
const SILENT_STREETS = ['blinds', 'posts', 'preflop'];

/** What is heard when the replay moves. A jump over several actions is silent but for the cards. */
export function soundsOfMove(from: ReplayPosition, to: ReplayPosition): string[] {
  const entry = to.hand?.actionScript?.[to.currentActionIndex];
  const isStep = Math.abs(to.currentActionIndex - from.currentActionIndex) === 1;
  const street = streetAt(to);
  const isDealt = street !== streetAt(from) && !SILENT_STREETS.includes(street);
  return [...(isStep && isAction(entry) ? [entry.action.type] : []), ...(isDealt ? ['deal'] : [])];
}

const players = new Map<string, HTMLAudioElement>();

/** Plays a sound by its name, or that of an action. One that still sounds begins anew; actions without a sound are silent. */
export function playTableSound(name: string, volume: number) {
  const file = TABLE_SOUNDS.get(name.toLowerCase());
  if (!file) return;
  const player = players.get(file) ?? new Audio(`/assets/sounds/${file}.wav`);
  players.set(file, player);
  player.volume = volume;
  player.currentTime = 0;
  // Browsers refuse sounds until the user has touched the page.
  player.play().catch(error => console.debug('[useTableSounds] Playback prevented:', error.message));
}
