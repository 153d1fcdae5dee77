import type { HandRecord } from '../../../handHistory/handRecord';
import { inBb } from '../../commentRules';
import { raisesBefore } from '../../preflop/table';
import { normalizePositionName, theSeat } from '../../seatLabels';
import type { Asked } from '../question/asked';
import { kindOf } from '../question/deeds';
import { ALL_IN, lineTo, playLineOf } from './preflopLine';
import type { StudiedPlay } from './studiedPlays';

/** Who plays against the hero before the flop: who raised last, or will, or else who came in last. Where all fold to a raise, the last of them. */
export function rivalOf(hand: HandRecord, { actionIndex, action }: StudiedPlay): number | null {
  const isOther = ({ playerIndex }: { playerIndex: number }) => playerIndex !== hand.info.heroSeatIndex;
  const raises = raisesBefore(hand, hand.actionScript.length).filter(isOther);
  const raiser = raises.findLast(({ index }) => index < actionIndex) ?? raises[0];
  const entries = hand.actionScript.flatMap(entry => (entry.isNewStreet ? [] : entry));
  const entered = raiser ?? entries.findLast(entry => isOther(entry) && entry.action.type !== 'fold');
  return entered?.playerIndex ?? (action.type === 'raise' ? lastBehind(hand) : null);
}

/** Who may still raise when nobody else has come in: the big blind, unless that is the player. */
function lastBehind({ playerChips, info }: HandRecord): number | null {
  const player = playerChips.findIndex(({ pos }) => normalizePositionName(pos) === 'BB');
  return player < 0 || player === info.heroSeatIndex ? null : player;
}

/**
 * The hand that a question supposes before the flop, up to the player's decision: with other stacks, from another seat, with an all-in, or
 * with a raise of another size. Null for the hand as it was.
 */
export function handSupposed(hand: HandRecord, play: StudiedPlay, asked: Asked): HandRecord | null {
  const { supposed } = asked;
  const depthBb = asked.depthBb === Math.round(hand.info.effStack) ? null : asked.depthBb;
  const his = supposed.findLast(({ isOwn, isTold, deed, size }) => !isOwn && !isTold && (deed === 'all-in' || size));
  const seat = otherSeat(hand, play, asked);
  const hero = hand.info.heroSeatIndex;
  const named = hand.playerChips.findIndex(({ pos }) => normalizePositionName(pos) === asked.seats.versus);
  const usual = named < 0 || named === hero ? (rivalOf(hand, play) ?? lastBehind(hand)) : named;
  const rival = seat === null ? usual : hero;
  if (depthBb === null && seat === null && (!his || rival === null)) return null;
  const line = lineTo(hand, play.actionIndex);
  if (depthBb !== null) line.stacksBb = line.stacksBb.map(() => depthBb);
  if (seat !== null) {
    line.hero = seat;
    line.deeds = line.deeds.map(() => []);
  }
  const faced = raisesBefore(hand, play.actionIndex).at(-1);
  const ownBb = play.action.type === 'raise' && !play.action.allin ? play.action.amountBB : null;
  if (his && rival !== null) {
    // Over a raise of the player's, or in place of the one that he answers.
    const isOver = ownBb !== null || supposed.some(({ isOwn, deed }) => isOwn && kindOf(deed) === 'raise');
    // "And if the small blind had shoved instead?"
    if (his.isInstead && faced && faced.playerIndex !== rival) line.deeds[faced.playerIndex] = ['fold'];
    const isInPlace = faced?.playerIndex === rival && (!isOver || his.isInstead);
    const done = line.deeds[rival]!.filter(deed => deed !== 'fold');
    const toBb = his.size && 'bb' in his.size ? his.size.bb : ALL_IN;
    line.deeds[rival] = [...(isInPlace ? done.slice(0, -1) : done), his.deed === 'all-in' ? ALL_IN : toBb];
  }
  return playLineOf(hand, line, facedBb => ownBb ?? USUAL_TIMES * facedBb)?.hand ?? null;
}
const USUAL_TIMES = 2.5;

/** "with 20bb, when he goes all-in" */
export function supposedInWords({ depthBb, seats, supposed }: Asked): string {
  const his = supposed.findLast(({ isOwn, isTold, deed, size }) => !isOwn && !isTold && (deed === 'all-in' || size));
  const sizeBb = his?.size && 'bb' in his.size ? his.size.bb : null;
  return [
    depthBb !== null && `with ${depthBb}bb`,
    seats.from && `from ${theSeat(seats.from)}`,
    his && (sizeBb === null ? 'when he goes all-in' : `when he raises to ${inBb(sizeBb)}`),
  ]
    .filter(Boolean)
    .join(', ');
}

/** "And from the cutoff?" Who comes in first there, or faces an all-in. Against a raise, the charts know each seat. */
function otherSeat(hand: HandRecord, { actionIndex }: StudiedPlay, { matter, seats, supposed }: Asked): number | null {
  const seat = hand.playerChips.findIndex(({ pos }) => normalizePositionName(pos) === seats.from);
  const isJammed = supposed.some(({ isOwn, deed }) => !isOwn && deed === 'all-in');
  const isHis = matter === 'hisHands' || matter === 'hisPlay';
  const isFirst = raisesBefore(hand, actionIndex).length === 0 || isJammed;
  return seat >= 0 && seat !== hand.info.heroSeatIndex && isFirst && !isHis ? seat : null;
}
