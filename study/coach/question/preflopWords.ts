import { normalizePositionName } from '../../seatLabels';

/** The decision before the flop that a question names. What it leaves open is null. */
export type NamedPreflop = {
  /** How many have raised before: 1 for somebody who answers an open. */
  raises: number | null;
  /** Who decides. */
  seat: string | null;
  /** Whose raise he answers. */
  versus: string | null;
  /** Somebody has raised, or would. */
  isRaised: boolean;
  /** "Should I open?" asks for one hand, "What should I open?" for all. Null for neither. */
  about: 'hand' | 'range' | null;
};
/** In place of a seat: the player who asks, and the other one of his decision. */
export const PLAYER = 'player';
export const OPPONENT = 'opponent';

const SEAT = 'utg(?:\\+[12])?|lj|hj|mp|co|btn|sb|(?<!\\d ?)bb';
const RAISE = 'open(?:[- ]rais(?:e|ing))?|rfi|(?:re-?)?rais(?:e|ing)|[345]-bet';

/** "3-bet btn" */
const RAISED_SEAT = new RegExp(`([345]-bet(?:ting)?)(?= (?:${SEAT}|him)\\b)`, 'g');
/** "against a 3-bet", "vs utg", "to btn's open", "call his 4-bet from the sb". But "to 3-bet" is a play of his own. */
const AGAINST = new RegExp(
  `\\b(?:against|versus|vs\\.?|facing|over|call(?:ing)?|to(?= (?:an?|the|his|my|${SEAT})\\b))(?: (?:an?|the|his)\\b)?(?: (me|my|${SEAT})(?:'s)?\\b)?(?: (${RAISE})s?\\b(?: (?:from|by) (${SEAT})\\b)?)?`,
  'g',
);
/** "if sb 3-bets", "utg opens, …" */
const CLAUSE = new RegExp(
  `(?:\\b(?:if|when|after|once) (?:(i|we|${SEAT})|he)(?: has| had)? (${RAISE})(?:e?s|e?d)?|(?:^|, |\\band )(?:(${SEAT})|he) (?:has |had )?(${RAISE})(?:e?s|e?d))\\b`,
  'g',
);
/** "What are his 3-bets?" */
const HIS_RAISE = new RegExp(`\\bhis (?:${RAISE})`);
const YES_OR_NO = /^(?:(?:and|so|but|then|ok) )*(?:should|do|does|did|can|could|is|was|would|will)\b/;
const ALL_HANDS = new RegExp(
  `\\b(?:ranges?|hands|how wide)\\b|\\bwhat (?:do|does|should|would|can) (?:i|we|you|he|${SEAT}) (?:${RAISE}|call|defend|fold|play)\\b`,
);
const OWN_RAISE = new RegExp(`\\b(${RAISE})`);
const OWN_SEAT = new RegExp(`\\b(${SEAT})\\b`);

/** In the order in which they are made. */
const RAISES = [/^(?:open|rfi)/, /^3/, /^4/, /^5/];
/** Which raise it is. Null for "a raise": that can be any. */
function countOf(raise: string | undefined): number | null {
  const place = RAISES.findIndex(said => said.test(raise ?? ''));
  return place === -1 ? null : place + 1;
}

const seatIn = (words: string | undefined) =>
  words === undefined ? null : /^(?:i|we|me|my)$/.test(words) ? PLAYER : normalizePositionName(words);

/** Null for a question that says nothing of this. Takes plain words. */
export function readPreflopWords(text: string): NamedPreflop | null {
  const faced: { raise: string | undefined; seat: string | null }[] = [];
  const main = text
    .replace(RAISED_SEAT, '$1 against')
    .replace(CLAUSE, (_, seat, raise, first, firstRaise) => {
      faced.push({ raise: raise ?? firstRaise, seat: seatIn(seat ?? first) });
      return ' ';
    })
    .replace(AGAINST, (whole, seat, raise, from) => {
      if (!seat && !raise) return whole;
      faced.push({ raise, seat: seatIn(seat ?? from) });
      return ' ';
    });
  const own = countOf(OWN_RAISE.exec(main)?.[1]);
  const answered = faced.map(({ raise }) => countOf(raise)).find(count => count !== null) ?? null;
  const named = {
    raises: answered ?? (own && own - 1),
    seat: HIS_RAISE.test(main) ? OPPONENT : seatIn(OWN_SEAT.exec(main)?.[1]),
    versus: faced.find(({ seat }) => seat !== null)?.seat ?? null,
    isRaised: faced.some(({ raise }) => raise),
  };
  const about = ALL_HANDS.test(text) ? 'range' : YES_OR_NO.test(text) ? 'hand' : null;
  const isNamed = Object.values({ ...named, about }).some(value => value !== null && value !== false);
  return isNamed ? { ...named, about } : null;
}
