import type { NamedCard } from '../hands/namedCards';
import type { Asked } from './asked';
import { kindOf, SIZED } from './deeds';

/** "And with AK?" leaves everything else as it was asked before. */
export const takenUp = (asked: Asked, before: Asked): Asked => ({
  ...asked,
  subject: before.subject,
  plays: asked.plays.length > 0 ? asked.plays : before.plays,
  size: asked.size ?? before.size,
  hands: asked.hands.length > 0 ? asked.hands : before.hands,
  supposed: asked.supposed.length > 0 ? asked.supposed : before.supposed,
  street: asked.street ?? before.street,
  // Whoever holds other cards does so on the board that lies there.
  card: asked.card ?? (asked.hands.length > 0 ? null : before.card),
  isPast: asked.isPast || before.isPast,
  isHis: asked.isHis || before.isHis,
  seats: asked.seats.from || asked.seats.versus ? asked.seats : before.seats,
});

/** "And if he bets again on the river?" "Like 30?" Who supposes a street stays there. */
export const onSupposedStreet = (asked: Asked, { street, supposed, chances }: Asked): Asked =>
  asked.street === null && Math.min(asked.supposed.length, supposed.length) > 0 && isSameDecision(asked, { chances })
    ? { ...asked, street }
    : asked;

/** "Half pot?" "What does he call that with?" */
export const withSizeSpokenOf = (asked: Asked, { size, chances }: Asked): Asked =>
  asked.matter === 'hisPlay' && asked.size === null && isSameDecision(asked, { chances }) ? { ...asked, size } : asked;

const isSameDecision = (asked: Pick<Asked, 'chances'>, before: Pick<Asked, 'chances'>) =>
  likeliest(asked.chances) === likeliest(before.chances);

/** "How much do I bet?" "And if he raises?" He does so over that bet. */
export function overOwnBet(asked: Asked, { matter, plays, size, supposed, chances }: Asked): Asked {
  const [first] = asked.supposed;
  const isThere = isSameDecision(asked, { chances });
  const isRaise = first && !first.isOwn && !first.isTold && ['raise', 'all-in'].includes(kindOf(first.deed));
  const bet = plays.find(deed => SIZED.includes(kindOf(deed))) ?? (matter === 'sizes' ? 'raise' : undefined);
  const own = supposed.findLast(play => play.isOwn) ?? (bet && { ...NOT_TOLD, deed: bet, size });
  // "Half pot, and if he jams?"
  return isThere && isRaise && own && SIZED.includes(kindOf(own.deed))
    ? { ...asked, size: null, supposed: [{ ...own, size: asked.size ?? own.size }, ...asked.supposed] }
    : asked;
}
const NOT_TOLD = { isOwn: true, isTold: false, isInstead: false, street: null };

/** "If it comes" speaks of the card before, and "another card" of none. */
export function cardMeant(named: NamedCard, last: Asked | null): NamedCard | null {
  if (named === 'same') return last?.card ?? null;
  return named === 'some' || named === 'came' ? null : named;
}

/** The place of the decision that is most likely meant. */
export const likeliest = (chances: readonly number[]) => chances.indexOf(Math.max(...chances));
