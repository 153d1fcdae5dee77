import { seatName } from '../positions';
import { needsBlinds } from './amounts';
import type { PlayedTold } from './play';
import type { Seating } from './seating';
import type { ToldHand, ToldSeat, ToldStep } from './toldHand';

/** What has to be asked before a hand can be written down. */
export type ToldQuestion = { status: 'question'; question: string; missingFields: string[] };

export const ask = (missing: string, question: string): ToldQuestion => ({
  status: 'question',
  question,
  missingFields: [missing],
});

export const askWhatHappened = () =>
  ask('actions', 'What happened in the hand? Tell who raised and called, and the flop if there was one.');

/** Null when the text tells enough to seat the players and to play. */
export function questionAboutText(told: ToldHand, hasStake: boolean): ToldQuestion | null {
  if (told.unknownSeat) return ask('seats', `Which seat is "${told.unknownSeat}"? For example: CO, or UTG+1.`);
  const isEmpty = told.steps.length === 0 && Object.keys(told.streets).length === 0;
  if (!told.cards.has('hero')) return ask('heroCards', 'Which two cards did you hold?');
  // "K7o in the SB, 10bb" is all there is to say where everybody has folded.
  const { hero, villain } = told.seats;
  const isFirstIn = hero ? hero !== 'BB' || villain !== undefined || told.game.straddle : told.game.players === 2;
  if (isEmpty && !isFirstIn) {
    return askWhatHappened();
  }
  if (!hasStake && needsBlinds(told)) return ask('stakes', 'What were the blinds? Your amounts are in money.');
  return null;
}

/** Null when everything that is told can have happened so, on a board that is told. */
export function questionAboutPlay(told: ToldHand, seating: Seating, played: PlayedTold): ToldQuestion | null {
  const [misfit] = played.misfits;
  if (misfit) {
    const where = misfit.street === 'preflop' ? 'before the flop' : `on the ${misfit.street}`;
    return ask(
      `${misfit.street}Actions`,
      `I can't follow the hand where ${deedOf(misfit, seating)} ${where}. Who did what on that street, from first to last?`,
    );
  }
  const isFlopOpen = played.lastStreet !== 'preflop' && !told.streets.flop?.cards.length;
  return isFlopOpen ? ask('flopCards', 'Which three cards came on the flop?') : null;
}

/** "you call", "CO goes all-in" */
function deedOf({ player, action }: ToldStep, { hero, villain, positionOf }: Seating): string {
  const isNamed = player !== null && player !== 'hero' && player !== 'both' && player !== 'villain';
  const position = isNamed ? positionOf(player satisfies ToldSeat) : player === 'villain' ? villain : hero;
  if (position === hero) return `you ${action === 'jam' ? 'go all-in' : action}`;
  return `${seatName(position)} ${action === 'jam' ? 'goes all-in' : `${action}s`}`;
}
