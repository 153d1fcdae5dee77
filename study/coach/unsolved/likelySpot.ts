import type { HandRecord } from '../../../handHistory/handRecord';
import { chipsToBb } from '../../../poker/numberFormats';
import { otherSide } from '../../../poker/solverNode';
import { BIG_BLIND_CHIPS } from '../../../solver/street';
import { capitalized } from '../../../words/forms';
import { inBb } from '../../commentRules';
import { type PotOdds, potOddsOf } from '../../price/potOdds';
import { normalizePositionName, theSeat } from '../../seatLabels';
import type { Asked, SupposedPlay } from '../question/asked';
import { kindOf, SIZED } from '../question/deeds';
import { chipsOf } from '../spot/nodeMeant';
import type { Spot } from '../spot/spot';
import { type StudiedPlay, unplayedRow } from '../spot/studiedPlays';
import { likelyHandsAt } from './likelyHands';
import { likelyAnswerAt } from './likelyPlay';
import { raiseInstead } from './raiseInstead';

/** A decision in a pot that no solve knows, with what both are likely to hold. Null where nobody can tell that. */
export function likelySpot(
  hand: HandRecord,
  played: StudiedPlay,
  { supposed, seats }: Pick<Asked, 'supposed' | 'seats'> = { supposed: [], seats: { from: null, versus: null } },
): Spot | null {
  const other = seats.from && besideOther(hand, played, seats.from);
  const play = other || withHisBet(played, supposed);
  const hands = likelyHandsAt(hand, play);
  if (!hands) return null;
  const { node, combo, input } = hands;
  const likely = likelyAnswerAt(hands);
  return {
    node,
    words: [
      capitalized(play.street),
      other ? `against ${theSeat(seats.from!)}` : play !== played && facedWords(play.input.potOdds),
    ]
      .filter(Boolean)
      .join(', '),
    play,
    isPlayed: play === played,
    side: node.actor,
    combo,
    odds: input.potOdds,
    isOtherSize: false,
    hisDeed: null,
    betAt: null,
    errorChips: 0,
    likely: { ...likely, raise: raiseInstead(hands, likely, ['raise']) },
    after: () => null,
  };
}

const facedWords = (odds: PotOdds) =>
  odds.isFacingBet && odds.raiseToBB
    ? `when he raises to ${inBb(odds.raiseToBB)}`
    : `when he bets ${inBb(odds.betAmountBB)}`;

/** "What did the CO have?" Of several, somebody else than who made the last bet. Null where he isn't in the hand any more. */
function besideOther(hand: HandRecord, play: StudiedPlay, label: string): StudiedPlay | null {
  const { positions, next_to_act, potOdds } = play.input;
  const seat = normalizePositionName(label);
  const isKnown = Object.values(positions).some(one => normalizePositionName(one) === seat);
  const folded = hand.actionScript
    .slice(0, play.actionIndex)
    .some(entry => !entry.isNewStreet && entry.action.type === 'fold' && isAt(hand, entry.playerIndex, seat));
  if (isKnown || folded || !hand.playerChips.some((_, player) => isAt(hand, player, seat))) return null;
  const input = {
    ...play.input,
    positions: { ...positions, [otherSide(next_to_act)]: label },
    potOdds: potOddsOf(potOdds.potBB, null),
  };
  return { ...play, row: unplayedRow(play), input };
}

const isAt = ({ playerChips }: HandRecord, player: number, seat: string) =>
  normalizePositionName(playerChips[player]!.pos) === seat;

/** The same decision against a bet that he is supposed to make: half the pot, or three times the player's, where nobody says how much. */
function withHisBet(play: StudiedPlay, supposed: readonly SupposedPlay[]): StudiedPlay {
  const his = supposed.findLast(({ isOwn, isTold, deed }) => !isOwn && !isTold && SIZED.includes(kindOf(deed)));
  const { potOdds, stack_bb } = play.input;
  if (!his || stack_bb <= 0) return play;
  // Who has bet himself has only the rest of a raise to pay.
  const ownBb = kindOf(his.deed) !== 'bet' && play.action.type === 'bet' ? play.action.amountBB! : 0;
  if (stack_bb <= ownBb) return play;
  const potBb = (potOdds.isFacingBet ? potOdds.potBeforeBetBB : potOdds.potBB) + ownBb;
  const beside = { potChips: potBb * BIG_BLIND_CHIPS, otherChips: (ownBb || potOdds.betAmountBB) * BIG_BLIND_CHIPS };
  const namedBb = chipsToBb((his.size && chipsOf(his.size, beside)) ?? 0);
  const sizeBb = namedBb > ownBb ? namedBb : ownBb > 0 ? 3 * ownBb : potBb / 2;
  const addedBb = his.deed === 'all-in' ? stack_bb : Math.min(stack_bb, sizeBb);
  const odds = potOddsOf(potBb + addedBb, {
    toCallBb: addedBb - ownBb,
    addedBb,
    raiseToBb: ownBb > 0 ? addedBb : null,
  });
  return { ...play, row: unplayedRow(play), input: { ...play.input, potOdds: odds } };
}
