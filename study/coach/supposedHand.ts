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
import { ALL_IN, type Deed, lineTo, type PreflopLine, playLineOf } from './preflopLine';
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
  const { condition, depthBb, preflop, isAboutOpponent } = question;
  if (condition && condition.by !== 'opponent') return null;
  const named = playerAt(hand, preflop?.seat);
  const seat = isAboutOpponent ? null : named;
  const versus = playerAt(hand, condition?.seat ?? preflop?.versus) ?? (isAboutOpponent ? named : null);
  const raises = raisesBefore(hand, decision.actionIndex);
  const isOtherDeed = condition !== null && (condition.size !== null || condition.action !== 'raise');
  const isFirstIn = !condition && preflop?.raises === 0 && raises.length > 0;
  // The charts know what is asked of other seats, unless the stacks are short.
  const isUncharted = () =>
    (seat !== null || versus !== null || isFirstIn) && typeof chartsAsked(question, hand, decision) === 'string';
  if (depthBb === null && !isOtherDeed && !isUncharted()) return null;

  const line = lineTo(hand, decision.actionIndex);
  if (depthBb !== null) line.stacksBb.fill(depthBb);
  const isLimp = condition?.action === 'call' && (condition.raise === 0 || condition.isInstead);
  if (isLimp || isFirstIn)
    for (const { playerIndex } of raises) line.deeds[playerIndex] = playerIndex === line.hero ? [] : ['fold'];
  const limper = isLimp ? (versus ?? raises.at(-1)?.playerIndex ?? lastBefore(hand)) : null;
  if (isLimp && (limper === null || limper === line.hero)) return null;
  if (limper !== null) line.deeds[limper] = ['call'];

  const opener = isLimp ? null : otherOpener(question, hand, raises[0]);
  if (opener) raiseInstead(line, opener, raises[0]);
  const faced = opener ?? raises.findLast(({ playerIndex }) => playerIndex !== line.hero);
  const isMeant = !isLimp && !isFirstIn && (condition !== null || versus !== null);
  const other = isMeant
    ? otherDeed(question, hand, { player: versus ?? opponentOf(hand, decision), faced, raises })
    : null;
  if (condition && !other && !isLimp) return null;
  if (other) putIn(line, other, faced);
  if (seat !== null && seat !== line.hero) {
    if (line.deeds[seat]!.some(deed => deed !== 'fold')) return null;
    [line.deeds[seat], line.deeds[line.hero]] = [line.deeds[line.hero]!, ['fold']];
    line.hero = seat;
  }
  const played = playLineOf(hand, line, facedBb => {
    if (condition?.after?.action === 'call') return 'call';
    const limpers = line.deeds.filter(([first]) => first === 'call').length;
    const usualBb = (facedBb > 1 && usualRaise(hand, decision)?.toBb) || USUAL_OPEN_BB + limpers;
    return sizeInBb(condition?.after?.size ?? null, hand, { overBb: facedBb, usualBb }) ?? usualBb;
  });
  if (!played) return null;

  const nameOf = (player: number) => theSeat(seatName(hand.playerChips[player]!.pos));
  const done = [
    isFirstIn && 'nobody raises before you',
    limper !== null && `${nameOf(limper)} limps`,
    opener && `${nameOf(opener.playerIndex)} raises to ${inBb(opener.toBb)}`,
    played.own !== null && `you ${typeof played.own === 'number' ? `raise to ${inBb(played.own)}` : played.own}`,
    other && `${nameOf(other.player)} ${deedWords(other.deed)}`,
  ].filter(Boolean);
  const told = [
    depthBb !== null && `with stacks of ${inBb(depthBb)}`,
    seat !== null && `from ${nameOf(seat)}`,
    done.length > 0 && `if ${done.join(' and ')}`,
  ];
  const words = capitalized(told.filter(Boolean).join(', '));
  return words === ''
    ? null
    : {
        hand: played.hand,
        words,
        note: other && priceNote(played.hand, decision),
      };
}

function playerAt({ playerChips }: HandRecord, seat: string | null = null): number | null {
  const place = playerChips.findIndex(({ pos }) => normalizePositionName(pos) === normalizePositionName(seat));
  return place === -1 ? null : place;
}
const opponentOf = (hand: HandRecord, { input }: AskedDecision) => playerAt(hand, opponentIn(input))!;

/** Who acts just before the hero, if anybody does. */
function lastBefore(hand: HandRecord): number | null {
  const hero = seatOf(hand, hand.info.heroSeatIndex);
  const before = hand.playerChips.flatMap((_, player) => (isEarlier(seatOf(hand, player), hero) ? player : []));
  return before.sort((a, b) => (isEarlier(seatOf(hand, a), seatOf(hand, b)) ? 1 : -1))[0] ?? null;
}

type Raise = { playerIndex: number; toBb: number };
const USUAL_OPEN_BB = 2.5;

/** "If UTG raises and the CO calls" */
function otherOpener({ condition, preflop }: CoachQuestion, hand: HandRecord, open: Raise | undefined): Raise | null {
  const named = condition?.action === 'call' ? playerAt(hand, preflop?.versus) : null;
  return named === null || named === open?.playerIndex
    ? null
    : { playerIndex: named, toBb: open?.toBb ?? USUAL_OPEN_BB };
}

/** `isAnswer`: it follows the player's next play, as in "If I 3-bet and he shoves". */
type OtherDeed = { player: number; deed: Deed; isAnswer: boolean };

/** What somebody else does. Null where that isn't told. */
function otherDeed(
  { condition, preflop }: CoachQuestion,
  hand: HandRecord,
  { player, faced, raises }: { player: number; faced: Raise | undefined; raises: readonly Raise[] },
): OtherDeed | null {
  if (player === hand.info.heroSeatIndex) return null;
  // "If he had opened to 3bb" beside his 4-bet
  if (condition?.raise && condition.raise < raises.length) return null;
  const isAnswer = Boolean(condition?.after) || (condition?.raise ?? 0) > raises.length;
  const isInPlace = player === faced?.playerIndex && !isAnswer;
  const deed = deedTold();
  return deed === null ? null : { player, deed, isAnswer };

  function deedTold(): Deed | null {
    const { action, size, seat } = condition ?? { action: 'raise', size: null, seat: preflop?.versus };
    if (action === 'all-in') return ALL_IN;
    if (action === 'call') {
      const isBehind = seat && faced && isEarlier(seatOf(hand, faced.playerIndex), seatOf(hand, player));
      return isBehind ? 'call' : null;
    }
    // Another player makes the same raise.
    if (!size) return (seat && faced?.toBb) || null;
    const over = isInPlace ? raises.at(-2) : raises.at(-1);
    return sizeInBb(size, hand, { overBb: over?.toBb ?? 1, usualBb: faced?.toBb ?? USUAL_OPEN_BB });
  }
}

/** In place of what he has done, of what another has raised, or behind all that. */
function putIn(line: PreflopLine, { player, deed, isAnswer }: OtherDeed, faced: Raise | undefined) {
  const before = line.deeds[player]!;
  const isInPlace = player === faced?.playerIndex && !isAnswer;
  if (isInPlace) line.deeds[player] = [...before.slice(0, -1), deed];
  else if (isAnswer || deed === 'call') line.deeds[player] = [...before.filter(one => one !== 'fold'), deed];
  else raiseInstead(line, { playerIndex: player, toBb: deed as number }, faced);
}

/** "If it was the small blind who shoves": the one who did folds, and the other has his chips. */
function raiseInstead({ deeds, stacksBb }: PreflopLine, { playerIndex, toBb }: Raise, was: Raise | undefined) {
  deeds[playerIndex] = [...deeds[playerIndex]!.filter(deed => typeof deed === 'number'), toBb];
  if (!was) return;
  deeds[was.playerIndex] = ['fold'];
  [stacksBb[playerIndex], stacksBb[was.playerIndex]] = [stacksBb[was.playerIndex]!, stacksBb[playerIndex]!];
}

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
