/*
 * Splits a question about the player's own play in two where the message ties something further to
 * his bet. Either the bet gets a question of its own ahead of the one about calling an all-in, or
 * the hands to be folded out move into a question about the opponent's reply. A question that fits
 * neither comes back alone and unchanged.
 */
import { isSizedAggression } from '../../../poker/actionCodes';
import type { CoachQuestion } from './coachQuestion';
import { readHoldings } from './holdings';
import { OF_OWN_PLAY } from './wording/reading';

const FOLDED_OUT =
  /\bto (?:fold out|fold|push out|(?:get|push|move|force|make) (?:him|her|them|villain) (?:off|fold)) ((?:his |her |the |an? )?[\w-]+(?: [\w-]+)?)/i;
const CALLED_OFF = /\b(?:and|then) call\b[^?]*\bif (?:he|she|they)\b/i;

/** What is asked in one breath with a bet of the player's own: "Overbet it, to fold out KT?", "Raise to 4.5, and call it off if he jams?" */
export function withBesideBet(question: CoachQuestion, text: string): CoachQuestion[] {
  const { subject, actions, size, condition, isAboutOpponent } = question;
  if (isAboutOpponent || !OF_OWN_PLAY.includes(subject)) return [question];
  const after = condition?.by === 'opponent' && condition.action === 'all-in' ? condition.after : null;
  // "Raise to 4.5, and call it off if he jams?" gives a comparison of the raise with size 4.5 and
  // no condition, then the untouched question about the jam.
  if (after?.size && isSizedAggression(after.action) && CALLED_OFF.test(text)) {
    const bet = { subject: 'comparison', actions: [after.action], size: after.size, condition: null } as const;
    return [{ ...question, ...bet, actions: [after.action], preflop: null }, question];
  }
  const bet = actions.find(isSizedAggression);
  // Hands are taken only from the words behind the folding phrase, so a hand named elsewhere
  // doesn't split the question.
  const folded = bet && !condition ? readHoldings(FOLDED_OUT.exec(text)?.[1] ?? '') : [];
  if (!bet || folded.length === 0) return [question];
  const open = { raise: null, street: null, seat: null, after: null, isTold: false, isInstead: false };
  const reply = { subject: 'reply', isAboutOpponent: true, size: null, otherSize: null, isPast: false } as const;
  return [
    { ...question, holdings: [] },
    {
      ...question,
      ...reply,
      actions: ['fold'],
      holdings: folded,
      condition: { ...open, by: 'player', action: bet, size },
    },
  ];
}
