import { normalizePositionName } from '../seatLabels';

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
  /** "Should I open?" asks for one hand, "What should I open?" for all. */
  isYesOrNo: boolean;
};
/** In place of a seat: the player who asks. */
export const PLAYER = 'player';

const SEAT =
  'utg(?:\\+[12])?|under the gun|lj|lojack|hj|hijack|mp|co|cut-?off|btn|bu|button|sb|small blind|bb|big blind';
const SOMEBODY = 'he|she|they|villain|opponent|somebody|someone|anybody|anyone';
const RAISE = 'open(?:[- ]rais(?:e|ing))?|rfi|(?:re-?)?rais(?:e|ing)|[345]-? ?bet|(?:three|four|five)-? ?bet';

/** "3-bet the button" */
const RAISED_SEAT = new RegExp(`((?:[345]|three|four|five)-? ?bet(?:ting)?)(?= (?:the )?(?:${SEAT})\\b)`, 'g');
/** "against a 3-bet", "vs UTG", "to the button's open", "call his 4-bet". But "to 3-bet" is a play of his own. */
const AGAINST = new RegExp(
  `\\b(?:against|versus|vs\\.?|facing|over|call(?:ing)?|to(?= (?:an?|the|his|her|their|my|${SEAT})\\b))(?: (?:an?|the|his|her|their)\\b)?(?: (my|${SEAT})(?:'s)?\\b)?(?: (${RAISE})s?\\b)?`,
  'g',
);
/** "if the small blind 3-bets", "UTG opens, …" */
const CLAUSE = new RegExp(
  `(?:\\b(?:if|when|after|once) (?:the )?(?:(i|we|${SEAT})|${SOMEBODY})(?: has| had)? (${RAISE})(?:e?s|e?d)?|(?:^|, |\\band )(?:the )?(?:(${SEAT})|${SOMEBODY}) (?:has |had )?(${RAISE})(?:e?s|e?d))\\b`,
  'g',
);
const YES_OR_NO = /^(?:(?:and|so|but|then|ok) )*(?:should|do|does|did|can|could|is|was|would|will)\b/;
const OWN_RAISE = new RegExp(`\\b(${RAISE})`);
const OWN_SEAT = new RegExp(`\\b(${SEAT})\\b`);

/** In the order in which they are made. */
const RAISES = [/^(?:open|rfi)/, /^(?:3|three)/, /^(?:4|four)/, /^(?:5|five)/];
/** Which raise it is. Null for "a raise": that can be any. */
function countOf(raise: string | undefined): number | null {
  const place = RAISES.findIndex(said => said.test(raise ?? ''));
  return place === -1 ? null : place + 1;
}

const seatIn = (words: string | undefined) =>
  words === undefined ? null : /^(?:i|we|my)$/.test(words) ? PLAYER : normalizePositionName(words);

/** Null for a question that names neither a raise nor a seat. Texts come in small letters. */
export function readPreflopWords(text: string): NamedPreflop | null {
  const faced: { raise: string | undefined; seat: string | null }[] = [];
  const main = text
    .replace(RAISED_SEAT, '$1 against')
    .replace(CLAUSE, (_, seat, raise, first, firstRaise) => {
      faced.push({ raise: raise ?? firstRaise, seat: seatIn(seat ?? first) });
      return ' ';
    })
    .replace(AGAINST, (whole, seat, raise) => {
      if (!seat && !raise) return whole;
      faced.push({ raise, seat: seatIn(seat) });
      return ' ';
    });
  const own = countOf(OWN_RAISE.exec(main)?.[1]);
  const answered = faced.map(({ raise }) => countOf(raise)).find(count => count !== null) ?? null;
  const named = {
    raises: answered ?? (own && own - 1),
    seat: seatIn(OWN_SEAT.exec(main)?.[1]),
    versus: faced.find(({ seat }) => seat !== null)?.seat ?? null,
    isRaised: faced.some(({ raise }) => raise),
  };
  const isNamed = Object.values(named).some(value => value !== null && value !== false);
  return isNamed ? { ...named, isYesOrNo: YES_OR_NO.test(text) } : null;
}
