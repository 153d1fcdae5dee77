import { tellsCards } from './firstHand';

/** Why a text can't be read, whatever stands in it. */
export type NotToRead = { status: 'other_game'; message: string } | { status: 'no_hand'; suggestion: string };

/** Null for a text that may tell a hand of hold'em. */
export function notToRead(text: string): NotToRead | null {
  if (OTHER_GAME.test(text)) {
    return { status: 'other_game', message: "The service only knows no-limit hold'em, and this is another game." };
  }
  return tellsCards(text) || PLAY.test(text) ? null : { status: 'no_hand', suggestion: NO_HAND };
}

const OTHER_GAME =
  /\b(?:plo\d?|omaha|stud|razz|badugi|short ?deck|6\+ hold|(?<!no.)limit hold ?['’]?em|draw poker|2-7 (?:triple|single|draw|lowball))\b/i;
export const PLAY =
  /\b(?:(?:rais|call|fold|bet|check|limp|shov|jam|open|flop|river|blind)\w*|\db(?:ets?)?|all.in|preflop|utg|btn|[sb]b|button|cut.?off|hi.?jack|suited|off)\b/i;

export const NO_HAND =
  'Tell which cards you held, where you sat, and what everybody did on each street. For example: "BTN opened 2.5x, I 3-bet from the BB with AKs to 11bb, he called. Flop K92 rainbow ..."';
