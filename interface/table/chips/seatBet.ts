import { roundChips } from '../../../figures/rounding';
import { fixPreflopChipsInFront } from '../../replay/hand/chipsInFront';
import { oncePerHand } from '../../replay/hand/oncePerHand';
import { displayUnit, isAction, type ReplayHand } from '../../replay/hand/replayHand';
import { blindPostedBy } from '../../replay/hand/streetPots';
import { isCollect, type ReplayPosition, streetAt } from '../../replay/replayPosition';

const scriptOf = oncePerHand(({ actionScript, playerChips, header }) =>
  fixPreflopChipsInFront(actionScript, playerChips, header),
);

/** What lies in front of a seat, as it is displayed. 0 when there is nothing. */
export function seatBetAt(replay: ReplayPosition, seat: number, displayAsBB: boolean): number {
  const { hand } = replay;
  if (!hand?.playerChips?.[seat]) return 0;
  const street = streetAt(replay);
  const isBeforeCards = street === 'blinds' || street === 'posts';
  const amount = isBeforeCards ? postAt(hand, street, seat) : chipsInFrontAt(hand, replay, seat);
  return Math.max(0, amount) / displayUnit(hand, displayAsBB);
}

/** His first post. The script's own street of posts is about antes and the like; the blinds follow with the cards. */
function postAt({ posts = [] }: ReplayHand, street: 'blinds' | 'posts', seat: number): number {
  const post = posts.find(({ playerIndex }) => playerIndex === seat);
  const isBlind = post?.type === 'sb' || post?.type === 'bb';
  return !post || (street === 'posts' && isBlind) ? 0 : post.amount;
}

function chipsInFrontAt(hand: ReplayHand, replay: ReplayPosition, seat: number): number {
  const shown = scriptOf(hand).slice(0, replay.currentActionIndex + 1);
  const own = shown.filter(isAction).filter(({ playerIndex }) => playerIndex === seat);
  // While the pot is paid out, only what the winners get is shown.
  if (isCollect(shown.at(-1))) return own.findLast(isCollect)?.action.amount ?? 0;

  const street = streetAt(replay);
  const blind = street === 'preflop' ? blindPostedBy(seat, hand.playerChips, hand.header, hand.posts) : 0;
  const [last, before] = own.filter(entry => entry.street === street).reverse();
  if (!last) return blind;
  const { type, chipsInFront, amount = 0 } = last.action;
  if (type === 'bet-returned') return roundChips((before?.action.chipsInFront ?? blind) - amount);
  return chipsInFront ?? amount;
}
