import type { ScriptAction } from '../../../handHistory/handRecord';
import { roundChips } from '../../../handHistory/rounding';
import { fixPreflopChipsInFront } from '../hand/chipsInFront';
import { oncePerHand } from '../hand/oncePerHand';
import { displayUnit, isAction, type ReplayHand } from '../hand/replayHand';
import { blindPostedBy } from '../hand/streetPots';
import { isCollect, isInBlindsPhase, type ReplayPosition, streetAt } from '../replay/replayPosition';

const scriptOf = oncePerHand(({ actionScript, playerChips, header }) =>
  fixPreflopChipsInFront(actionScript, playerChips, header),
);

/** What lies in front of a seat, as it is displayed. 0 when there is nothing. */
export function seatBetAt(replay: ReplayPosition, seat: number, displayAsBB: boolean): number {
  const { hand } = replay;
  return hand ? Math.max(0, chipsInFrontAt(hand, replay, seat)) / displayUnit(hand, displayAsBB) : 0;
}

function chipsInFrontAt(hand: ReplayHand, replay: ReplayPosition, seat: number): number {
  const { currentActionIndex } = replay;
  const { posts = [], playerChips = [] } = hand;
  const player = playerChips[seat];
  if (!player) return 0;
  const script = scriptOf(hand);
  const street = streetAt(replay);
  const isOwn = (entry: (typeof script)[number]): entry is ScriptAction =>
    isAction(entry) && entry.playerIndex === seat;

  if (isInBlindsPhase(replay)) return posts.find(({ name }) => name === player.name)?.amount ?? 0;
  if (street === 'posts') {
    const post = posts.find(({ playerIndex }) => playerIndex === seat);
    return post && post.type !== 'sb' && post.type !== 'bb' ? post.amount : 0;
  }
  const shown = script.slice(0, currentActionIndex + 1);
  const own = shown.filter(isOwn);
  // While the pot is paid out, only what the winners get is shown.
  if (isCollect(shown.at(-1))) {
    const payments = shown.slice(shown.findLastIndex(entry => !isCollect(entry)) + 1);
    return payments.findLast(isOwn)?.action.amount ?? 0;
  }
  const blind = blindPostedBy(seat, playerChips, hand.header, posts);
  if (own.length === 0) return street === 'preflop' ? blind : 0;
  const onStreet = own.filter(entry => entry.street === street);
  const last = onStreet.at(-1);
  if (!last) return 0;
  if (last.action.type !== 'bet-returned') return last.action.chipsInFront ?? last.action.amount ?? 0;

  const before = onStreet.at(-2)?.action.chipsInFront ?? (street === 'preflop' ? blind : 0);
  return roundChips(before - (last.action.amount ?? 0));
}
