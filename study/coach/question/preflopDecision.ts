import { normalizePositionName } from '../../seatLabels';
import { ANSWERED, type Clauses, type Condition } from './clauses';
import { RAISE, raiseCountOf, SEAT } from './deeds';
import { KINDS_OF_HANDS } from './subjects';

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
  /** "If UTG raises and the CO calls" */
  isCalled: boolean;
  /** "Should I open?" asks for one hand, "What should I open?" for all. Null for neither. */
  about: 'hand' | 'range' | null;
};
/** In place of a seat: the player who asks, and the other one of his decision. */
export const PLAYER = 'player';
export const OPPONENT = 'opponent';

/** "3-bet btn" */
const RAISED_SEAT = new RegExp(`([345]-bet(?:ting)?)(?= (?:${SEAT}|him)\\b)`, 'g');
/** "What are his 3-bets?" */
const HIS_RAISE = new RegExp(`\\bhis (?:${RAISE})`);
const YES_OR_NO =
  /^(?:(?:and|so|but|then|ok) )*(?:from \w+,? )?(?:(?:should|do|does|did|can|could|is|was|would|will)\b|(?:call|fold|raise|open|shove|jam|[345]-bet)\b.* or\b)/;
const ALL_HANDS = new RegExp(
  `${KINDS_OF_HANDS.source}|\\b(?:ranges?|hands|any hand|how wide|any two)\\b|\\bdefend\\w* (?:enough|too)\\b|\\bwhat (?:do|does|should|would|can) (?:i|we|you|he|${SEAT}) (?:${RAISE}|call|defend|fold|play)\\b`,
);

type Raise = { seat: string | null; count: number | null; isNamed: boolean };

/** Takes plain words, and the same taken apart. Null for a question that names no such decision. */
export function readPreflopDecision(text: string, { whole, given }: Clauses): NamedPreflop | null {
  const faced = given.flatMap(({ by, seat, action, raise, after }): Raise[] => {
    const own = after && !given.includes(after as Condition) && after.raise;
    const raised = { seat: by === 'player' ? PLAYER : seat, count: raise, isNamed: true };
    return [...(own ? [{ seat: PLAYER, count: own, isNamed: true }] : []), ...(action === 'raise' ? [raised] : [])];
  });
  const asked = whole.replace(RAISED_SEAT, '$1 against').replace(ANSWERED, (said, ...match) => {
    const { whose, bet = '', from } = match.at(-1) as Record<string, string | undefined>;
    const isNamed = new RegExp(RAISE).test(bet);
    if (!whose && !isNamed) return said;
    faced.push({ seat: seatOf(whose ?? from), count: raiseCountOf(bet), isNamed });
    return ' ';
  });
  // "If I open and he raises" is a 3-bet.
  const last = faced.reduce<Raise | null>(
    (before, { count, ...raise }) => ({ ...raise, count: count ?? (before?.count ? before.count + 1 : null) }),
    null,
  );
  const own = raiseCountOf(new RegExp(`\\b(?:${RAISE})`).exec(asked)?.[0]);
  const named = {
    raises: /\bfirst in\b/.test(text) ? 0 : (last?.count ?? (own && own - 1)),
    seat: HIS_RAISE.test(asked) ? OPPONENT : seatOf(new RegExp(`\\b${SEAT}\\b`).exec(asked)?.[0]),
    versus: last?.seat ?? null,
    isRaised: faced.some(({ isNamed }) => isNamed),
    isCalled: given.some(({ by, action }) => by === 'opponent' && action === 'call'),
    about: ALL_HANDS.test(text) ? ('range' as const) : YES_OR_NO.test(text) ? ('hand' as const) : null,
  };
  return Object.values(named).some(value => value !== null && value !== false) ? named : null;
}

function seatOf(said: string | undefined): string | null {
  if (said === undefined) return null;
  return /^m[ey]$/.test(said) ? PLAYER : normalizePositionName(said);
}
