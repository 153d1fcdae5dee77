/*
 * Puts the recorded actions into one sentence, with the streets in order and separated by
 * semicolons. The sets of live players and of those who have acted carry over from street to
 * street, so the streets must be gone through in playing order. They decide who is called "he" and
 * which folds are worth telling.
 */
import { toBb } from '../../figures/rounding';
import type { BettingStreet, HandRecord, ScriptAction } from '../handRecord';
import { seatName } from '../positions';

const STREETS: BettingStreet[] = ['preflop', 'flop', 'turn', 'river'];
const PLAYS = ['fold', 'check', 'call', 'bet', 'raise'];

/** "BTN raises to 2.5bb, you call; flop: you check, he bets 3bb" */
export function describePlay(record: HandRecord): string {
  const { info, header } = record;
  const live = new Set(record.playerChips.keys());
  // The hero is in from the start, so his fold is told even as his first action.
  const hasComeIn = new Set([info.heroSeatIndex]);
  const streets = STREETS.flatMap(street => {
    // Fixed before the street's own folds: if three see the flop and one folds there, "he" begins
    // on the next street.
    const isAlone = street !== 'preflop' && live.size === 2;
    const deeds: string[] = [];
    for (const entry of record.actionScript) {
      if (entry.isNewStreet || entry.street !== street || !PLAYS.includes(entry.action.type)) continue;
      const { action, playerIndex } = entry;
      const isFold = action.type === 'fold';
      // Comes before the skip below, so an untold fold still makes the player count go down.
      if (isFold) live.delete(playerIndex);
      if (isFold && !hasComeIn.has(playerIndex)) continue;
      hasComeIn.add(playerIndex);
      const isHero = playerIndex === info.heroSeatIndex;
      const name = isHero ? 'you' : isAlone ? 'he' : seatName(record.playerChips[playerIndex]!.pos);
      deeds.push(`${name} ${deedOf(entry, header.bb)[isHero ? 0 : 1]}`);
    }
    if (deeds.length === 0) return [];
    return [`${street === 'preflop' ? '' : `${street}: `}${deeds.join(', ')}`];
  });
  if (streets.length > 0) return streets.join('; ');
  // With no action told, a smaller live set means that others folded before the hero.
  return live.size < record.playerChips.length ? 'everybody folds to you' : 'you are first to act';
}

/** What is said of the player himself, and of others. */
function deedOf({ action, street }: ScriptAction, bigBlind: number): [own: string, others: string] {
  const { type, allin, bet = 1, chipsInFront = 0 } = action;
  const size = `${toBb(chipsInFront, bigBlind)}bb`;
  const isPreflop = street === 'preflop';
  // An all-in call isn't caught here and reads as a plain call.
  if (allin && (type === 'bet' || type === 'raise')) return [`go all-in for ${size}`, `goes all-in for ${size}`];
  if (type === 'bet') return [`bet ${size}`, `bets ${size}`];
  if (type === 'raise') {
    // `bet` counts the level of betting: preflop, 2 is a "raise" and 3 a "3-bet". On later streets
    // the word stays "raise".
    const word = isPreflop && bet > 2 ? `${bet}-bet` : 'raise';
    return [`${word} to ${size}`, `${word}s to ${size}`];
  }
  // Calling at level 1 preflop means that nobody has raised, hence "limp".
  const word = type === 'call' && isPreflop && bet === 1 ? 'limp' : type;
  return [word, `${word}s`];
}
