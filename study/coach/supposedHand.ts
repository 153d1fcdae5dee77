import type { HandRecord } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import { capitalized } from '../../words/forms';
import { inBb } from '../commentRules';
import { heroDecisions } from '../heroDecisions';
import { calledFromAt, playedChartAt } from '../preflop/chartAtTable';
import { seatOf } from '../preflop/chartSpot';
import { raisesBefore } from '../preflop/table';
import { normalizePositionName, theSeat } from '../seatLabels';
import { type AskedDecision, opponentIn } from './decisionSpot';
import { chartsAsked, isEarlier } from './preflopCharts';
import { ALL_IN, type Deed, lineTo, playLineOf } from './preflopLine';
import { usualRaise } from './preflopWorth';
import type { CoachQuestion } from './question/coachQuestion';
import type { AskedSize } from './question/sizes';

/** Another hand than the one that was played, up to the player's decision before the flop. */
export type SupposedHand = {
  hand: HandRecord;
  /** What is other: "If the CO raises to 4bb". */
  words: string;
  /** What the charts don't reckon with. */
  note: string | null;
};

/**
 * The hand that a question takes for given: with another raise or all-in, with other stacks or from another seat. Null where it is about
 * the hand as it was, or doesn't tell enough of the other one.
 */
export function supposedHand(question: CoachQuestion, hand: HandRecord, decision: AskedDecision): SupposedHand | null {
  const { condition, depthBb, preflop } = question;
  if (condition && condition.by !== 'opponent') return null;
  const playerAt = (seat: string | null = null): number | null => {
    const place = hand.playerChips.findIndex(({ pos }) => normalizePositionName(pos) === normalizePositionName(seat));
    return place === -1 ? null : place;
  };
  const versus = playerAt(condition?.seat ?? preflop?.versus);
  const seat = playerAt(preflop?.seat);
  const isOtherDeed = condition !== null && (condition.size !== null || condition.action !== 'raise');
  // The charts know what is asked of other seats, unless the stacks are short.
  const isUncharted = () =>
    (seat !== null || versus !== null) && typeof chartsAsked(question, hand, decision) === 'string';
  if (depthBb === null && !isOtherDeed && !isUncharted()) return null;

  const line = lineTo(hand, decision.actionIndex);
  const { deeds, stacksBb } = line;
  if (depthBb !== null) stacksBb.fill(depthBb);
  const raises = raisesBefore(hand, decision.actionIndex);
  let last = raises.findLast(({ playerIndex }) => playerIndex !== line.hero);
  // "If UTG raises and the CO calls"
  const named = condition?.action === 'call' ? playerAt(preflop?.versus) : null;
  const opener = named === last?.playerIndex || raises.length > 1 ? null : named;
  if (opener !== null) {
    if (last) deeds[last.playerIndex] = ['fold'];
    last = { index: 0, playerIndex: opener, toBb: last?.toBb ?? USUAL_OPEN_BB };
    deeds[opener] = [last.toBb];
  }
  const usualBb = usualRaise(hand, decision)?.toBb ?? 0;
  const other = condition || versus !== null ? otherDeed(versus ?? playerAt(opponentIn(decision.input))!) : null;
  if (condition && !other) return null;
  if (seat !== null && seat !== line.hero) {
    if (deeds[seat]!.some(deed => deed !== 'fold')) return null;
    [deeds[seat], deeds[line.hero]] = [deeds[line.hero]!, ['fold']];
    line.hero = seat;
  }
  const limpers = deeds.filter(([first]) => first === 'call').length;
  const played = playLineOf(hand, line, facedBb => {
    if (condition?.after?.action === 'call') return 'call';
    const usual = facedBb > 1 && usualBb ? usualBb : USUAL_OPEN_BB + limpers;
    return sizeInBb(condition?.after?.size ?? null, hand, { overBb: facedBb, usualBb: usual }) ?? usual;
  });
  if (!played) return null;

  const nameOf = (player: number) => theSeat(seatName(hand.playerChips[player]!.pos));
  const deedsTold = [
    opener !== null && `${nameOf(opener)} ${deedWords(last!.toBb)}`,
    played.own !== null && `you ${typeof played.own === 'number' ? `raise to ${inBb(played.own)}` : played.own}`,
    other && `${nameOf(other.player)} ${deedWords(other.deed)}`,
  ].filter(Boolean);
  const told = [
    depthBb !== null && `with stacks of ${inBb(depthBb)}`,
    seat !== null && `from ${nameOf(seat)}`,
    deedsTold.length > 0 && `if ${deedsTold.join(' and ')}`,
  ];
  return {
    hand: played.hand,
    words: capitalized(told.filter(Boolean).join(', ')),
    note: other && priceNote(played.hand, decision),
  };

  /** Puts what somebody else does into the line, in place of what was done or behind it. */
  function otherDeed(player: number): { player: number; deed: Deed } | null {
    if (player === line.hero) return null;
    const isLast = player === last?.playerIndex;
    const isAfter = Boolean(condition?.after) || (condition?.raise ?? 0) > raises.length;
    const deed = deedOf(isLast && !isAfter);
    if (deed === null) return null;
    if (!isAfter && isLast) deeds[player]!.pop();
    // "If it was the small blind who shoves": with the chips of the one who did.
    if (!isAfter && last && !isLast && deed !== 'call') {
      deeds[last.playerIndex] = ['fold'];
      [stacksBb[player], stacksBb[last.playerIndex]] = [stacksBb[last.playerIndex]!, stacksBb[player]!];
    }
    const before = deeds[player]!.filter(one => typeof one === 'number' || ((isLast || isAfter) && one === 'call'));
    deeds[player] = [...before, deed];
    return { player, deed };

    function deedOf(isInPlace: boolean): Deed | null {
      if (!condition) return last?.toBb ?? null;
      const { action, size, isInstead } = condition;
      if (action === 'all-in') return ALL_IN;
      if (action === 'call') {
        const isBehind = last && isEarlier(seatOf(hand, last.playerIndex), seatOf(hand, player));
        return (isInPlace && isInstead) || (versus !== null && isBehind) ? 'call' : null;
      }
      // Another player makes the same raise.
      if (!size) return versus === null ? null : (last?.toBb ?? null);
      const over = isInPlace ? raises.at(-2) : raises.at(-1);
      return sizeInBb(size, hand, { overBb: over?.toBb ?? 1, usualBb: last?.toBb ?? USUAL_OPEN_BB });
    }
  }
}

const USUAL_OPEN_BB = 2.5;

const deedWords = (deed: Deed) =>
  deed === ALL_IN ? 'goes all-in' : typeof deed === 'number' ? `raises to ${inBb(deed)}` : `${deed}s`;

/**
 * "12" can be big blinds or money: what is nearer to the usual is meant. "Smaller" is the least raise that there is, and "bigger" says
 * too little.
 */
function sizeInBb(
  size: AskedSize | null,
  { header }: HandRecord,
  { overBb, usualBb }: { overBb: number; usualBb: number },
): number | null {
  if (!size || 'potShare' in size) return null;
  if ('than' in size) return size.than === 'smaller' ? 2 * overBb : null;
  if (size.unit === 'times') return size.bb * overBb;
  const inMoney = size.bb / header.bb;
  const distance = (bb: number) => Math.abs(Math.log(bb / usualBb));
  return size.unit === 'money' || distance(inMoney) < distance(size.bb) ? inMoney : size.bb;
}

/** The charts have one answer for all usual sizes, but a call has its own price at each. */
function priceNote(hand: HandRecord, { input }: AskedDecision): string | null {
  const other = heroDecisions(hand).at(-1)!;
  const [was, now] = [input, other.input].map(({ potOdds }) =>
    potOdds.isFacingBet ? potOdds.impliedOddsPercentage : null,
  );
  const isCharted = playedChartAt(hand, other.actionIndex) && calledFromAt(hand, other.actionIndex) === null;
  if (!isCharted || !was || !now || Math.abs(now - was) < SAME_PRICE) return null;
  return `The charts are for a usual size. A call needs ${now}% equity here and not ${was}%, so ${now > was ? 'fewer' : 'more'} hands go on.`;
}
/** In points of equity. */
const SAME_PRICE = 2;
