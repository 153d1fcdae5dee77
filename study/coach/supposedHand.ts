import type { HandRecord } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import { allOf, capitalized } from '../../words/forms';
import { inBb } from '../commentRules';
import { heroDecisions } from '../heroDecisions';
import { offCharts, playedChartAt } from '../preflop/chartAtTable';
import { seatOf, tableSeat } from '../preflop/chartSpot';
import { raisesBefore } from '../preflop/table';
import { normalizePositionName, theSeat } from '../seatLabels';
import { chartsAsked, isEarlier, whoAnswers } from './beforeFlop/preflopCharts';
import { ownClass } from './beforeFlop/preflopClasses';
import { ALL_IN, type Deed, lineTo, type PreflopLine, playLineOf } from './beforeFlop/preflopLine';
import { SHORT_BB, usualRaise } from './beforeFlop/preflopSizes';
import type { AskedDecision } from './decisionSpot';
import { shareNamed } from './namedShare';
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
  const { depthBb, preflop, isAboutOpponent } = question;
  // "Who calls if I jam with 20bb?" His own all-in is what is worked out for such stacks anyway.
  const isOwnJam = question.condition?.by === 'player' && question.condition.action === 'all-in' && depthBb !== null;
  const condition = isOwnJam ? null : question.condition;
  if ((condition && condition.by !== 'opponent') || shareNamed(condition) !== null) return null;
  const named = playerAt(hand, preflop?.seat);
  const seat = isAboutOpponent ? null : named;
  const versus = playerAt(hand, condition?.seat ?? preflop?.versus) ?? (isAboutOpponent ? named : null);
  const raises = raisesBefore(hand, decision.actionIndex);
  const isFirstIn = !condition && preflop?.raises === 0 && raises.length > 0;
  const isOverLimp = condition?.after?.raise === 0;
  const isOtherDeed = condition !== null && (condition.size !== null || condition.action !== 'raise' || isOverLimp);
  // The charts know what is asked of other seats, unless the stacks are short.
  const isUncharted = () =>
    (seat !== null || versus !== null || isFirstIn) && typeof chartsAsked(question, hand, decision) === 'string';
  const line = lineTo(hand, decision.actionIndex);
  // "If the CO had folded": who has called is out of the way then.
  const gone = [
    condition?.action === 'fold' ? versus : null,
    ...question.folded.map(one => playerAt(hand, one)),
  ].filter(player => player !== null && player !== line.hero && line.deeds[player]!.includes('call'));
  if (condition?.action === 'fold' && gone.length === 0) return null;
  if (depthBb === null && !isOtherDeed && gone.length === 0 && !isUncharted()) return null;

  if (depthBb !== null)
    line.stacksBb = line.stacksBb.map((ownBb, player) =>
      question.isHisDepth && player === line.hero ? ownBb : depthBb,
    );
  for (const player of gone) line.deeds[player!] = ['fold'];
  // "Is limping aces good there?" beside the all-in that came over the limp
  if (isFirstIn) line.deeds[line.hero] = [];
  const isSwapped =
    condition?.action === 'all-in' &&
    !(condition.seat || condition.after) &&
    raises.length === 0 &&
    seat !== null &&
    seat !== line.hero &&
    line.deeds[seat]!.length === 0;
  const done = isFirstIn
    ? withoutRaises(line, raises)
    : isSwapped
      ? shovesInstead(line, hand, seat)
      : gone.length > 0
        ? {
            before: `${allOf(gone.map(player => nameOf(hand, player!)))} ${gone.length > 1 ? 'fold' : 'folds'}`,
            after: null,
          }
        : condition || versus !== null
          ? othersDo(question, { hand, decision, line, raises, versus })
          : { before: null, after: null };
  if (!done || (seat !== null && !moveTo(line, seat, raises))) return null;
  const played = playLineOf(hand, line, facedBb => {
    if (condition?.after?.action === 'call') return 'call';
    const limpers = line.deeds.filter(([first]) => first === 'call').length;
    const openBb = Math.max(...line.stacksBb) < SHORT_BB ? SHORT_OPEN_BB : USUAL_OPEN_BB;
    const usualBb = (facedBb > 1 && usualRaise(hand, decision)?.toBb) || openBb + limpers;
    // "If he had gone all-in over my 3-bet" is about the one that he made.
    return (
      sizeInBb(condition?.after?.size ?? null, hand, { overBb: facedBb, usualBb }) ?? raisedTo(decision) ?? usualBb
    );
  });
  if (!played) return null;

  const own =
    played.own === null ? null : `you ${typeof played.own === 'number' ? `raise to ${inBb(played.own)}` : played.own}`;
  const deeds = [done.before, own, done.after].filter(Boolean).join(' and ');
  const words = [
    depthBb !== null &&
      (question.isHisDepth ? `if the others have ${inBb(depthBb)}` : `with stacks of ${inBb(depthBb)}`),
    seat !== null && `from ${nameOf(hand, seat)}`,
    deeds && `if ${deeds}`,
  ].filter(Boolean);
  if (words.length === 0) return null;
  return {
    hand: played.hand,
    words: capitalized(words.join(', ')),
    // Another raise over his own has a price of its own kind.
    note: done.after && !condition?.after && !played.own ? priceNote(played.hand, decision) : null,
  };
}

/** Null where the player hasn't raised there, or all-in. */
const raisedTo = ({ action, row }: AskedDecision) =>
  row.played !== '' && action.type === 'raise' && !action.allin ? action.amountBB : null;

type Raise = { playerIndex: number; toBb: number };
type Facts = {
  hand: HandRecord;
  decision: AskedDecision;
  line: PreflopLine;
  raises: readonly Raise[];
  /** The player that the question names. */
  versus: number | null;
};
/** What others do in words, before and after the player's own next play. */
type Done = { before: string | null; after: string | null };

/** With more the charts know what to do against a 3-bet. */
const UNCHARTED_BB = 50;
const USUAL_OPEN_BB = 2.5;
const SHORT_OPEN_BB = 2.2;
const OVER_LIMP_BB = 3.5;

function playerAt({ playerChips }: HandRecord, seat: string | null = null): number | null {
  const place = playerChips.findIndex(({ pos }) => normalizePositionName(pos) === normalizePositionName(seat));
  if (place !== -1 || seat === null) return place === -1 ? null : place;
  // "The lojack" sits under the gun where six play. The blinds, first of all, have no other names.
  const other = playerChips.length - 1 - (tableSeat(seat, playerChips.length)?.fromButton ?? playerChips.length);
  // Between two, the button posts the small blind.
  return other > (playerChips.length === 2 ? 0 : 1) ? other : null;
}
const nameOf = ({ playerChips }: HandRecord, player: number) => theSeat(seatName(playerChips[player]!.pos));

function withoutRaises({ deeds, hero }: PreflopLine, raises: readonly Raise[]): Done {
  for (const { playerIndex } of raises) deeds[playerIndex] = playerIndex === hero ? [] : ['fold'];
  return { before: 'nobody raises before you', after: null };
}

/** "And if he pushes, and I'm in the big blind?" The other one has the player's place then. */
function shovesInstead(line: PreflopLine, hand: HandRecord, seat: number): Done {
  const shover = line.hero;
  line.deeds[shover] = [ALL_IN];
  line.hero = seat;
  return { before: null, after: `${nameOf(hand, shover)} goes all-in` };
}

/** The player takes the place of another. False where that one has called before. */
function moveTo(line: PreflopLine, seat: number, raises: readonly Raise[]): boolean {
  const { deeds, hero } = line;
  if (seat === hero) return true;
  if (deeds[seat]!.includes('call')) return false;
  // What that one has raised, and whatever followed, is still to come.
  const own = raises.findIndex(({ playerIndex }) => playerIndex === seat);
  if (own !== -1) withoutRaises(line, raises.slice(own));
  [deeds[seat], deeds[hero]] = [deeds[hero]!, ['fold']];
  line.hero = seat;
  return true;
}

/** Puts into the line what the question supposes of others. Null where that isn't told. */
function othersDo({ condition, preflop }: CoachQuestion, { hand, decision, line, raises, versus }: Facts): Done | null {
  const opponent = playerAt(hand, whoAnswers(hand, decision))!;
  const hasRaised = (player: number | null) =>
    player === null || raises.some(({ playerIndex }) => playerIndex === player);
  // "And if the button had only called?" beside his 3-bet
  const place = raises.findLastIndex(({ playerIndex }) => playerIndex === versus);
  if (condition?.action === 'call' && condition.isInstead && !condition.after && place > 0) {
    withoutRaises(line, raises.slice(place));
    line.deeds[versus!] = ['call'];
    return { before: `${nameOf(hand, versus!)} only calls`, after: null };
  }
  const isLimp = condition?.raise === 0 || (condition?.isInstead && (raises.length === 0 || hasRaised(versus)));
  if (condition?.action === 'call' && !condition.after && isLimp) {
    const limper = versus ?? raises.at(-1)?.playerIndex ?? limperIn(line) ?? lastBefore(hand);
    if (limper === null || limper === line.hero) return null;
    withoutRaises(line, raises);
    line.deeds[limper] = ['call'];
    return { before: `${nameOf(hand, limper)} limps`, after: null };
  }
  // "If UTG raises and the CO calls"
  const raiser = condition?.action === 'call' ? playerAt(hand, preflop?.versus) : null;
  const open = raises[0];
  const opener =
    raiser === null || raiser === open?.playerIndex ? null : { playerIndex: raiser, toBb: open?.toBb ?? USUAL_OPEN_BB };
  if (opener) raiseInstead(line, opener, open);
  const faced = opener ?? raises.findLast(({ playerIndex }) => playerIndex !== line.hero);
  // Before the first to come in, somebody in front of him raises.
  const isOpen =
    raises.length === 0 && condition?.action === 'raise' && !condition.after && (condition.raise ?? 1) === 1;
  const player = versus ?? (isOpen ? lastBefore(hand) : opponent);
  const raisedBb = raisedTo(decision);
  const other =
    player === null || player === line.hero
      ? null
      : otherDeed({ condition, preflop }, hand, { player, faced, raises, raisedBb });
  if (!other) return null;
  putIn(line, other, faced);
  const { size = null, action } = condition ?? {};
  const shovedBb =
    action === 'all-in' && size && 'bb' in size ? size.bb / (size.unit === 'money' ? hand.header.bb : 1) : null;
  if (shovedBb !== null) {
    // "If he shoves 25 blinds?" beside stacks of 15: both have more then.
    const isShorter = line.stacksBb[other.player]! <= line.stacksBb[line.hero]!;
    if (isShorter) line.stacksBb[line.hero] = Math.max(line.stacksBb[line.hero]!, shovedBb);
    line.stacksBb[other.player] = shovedBb;
  }
  return {
    before: opener && `${nameOf(hand, opener.playerIndex)} raises to ${inBb(opener.toBb)}`,
    after: `${nameOf(hand, other.player)} ${deedWords(other.deed)}${shovedBb === null ? '' : ` for ${inBb(shovedBb)}`}`,
  };
}

const isBlind = (hand: HandRecord, player: number) => ['SB', 'BB'].includes(seatOf(hand, player).pos);

const limperIn = ({ deeds, hero }: PreflopLine): number | null => {
  const limper = deeds.findLastIndex(([first], player) => player !== hero && first === 'call');
  return limper === -1 ? null : limper;
};

/** Who acts just before the hero, if anybody does. */
function lastBefore(hand: HandRecord): number | null {
  const hero = seatOf(hand, hand.info.heroSeatIndex);
  const before = hand.playerChips.flatMap((_, player) => (isEarlier(seatOf(hand, player), hero) ? player : []));
  return before.sort((a, b) => (isEarlier(seatOf(hand, a), seatOf(hand, b)) ? 1 : -1))[0] ?? null;
}

/** `isAnswer`: it follows the player's next play, as in "If I 3-bet and he shoves". */
type OtherDeed = { player: number; deed: Deed; isAnswer: boolean };

function otherDeed(
  { condition, preflop }: Pick<CoachQuestion, 'condition' | 'preflop'>,
  hand: HandRecord,
  facts: { player: number; faced: Raise | undefined; raises: readonly Raise[]; raisedBb: number | null },
): OtherDeed | null {
  const { player, faced, raises, raisedBb } = facts;
  // "If he had opened to 3bb" beside his 4-bet
  if (condition?.raise && condition.raise < raises.length) return null;
  // "And if he'd 4-bet me to 25?" comes after the player's own 3-bet.
  const count = condition?.raise ?? (condition?.size ? preflop?.raises : null) ?? 0;
  // "He jams on me, then what?" beside his own 4-bet
  const isOfRaiser = condition?.action === 'all-in' && player === faced?.playerIndex;
  const isOverOwn = isOfRaiser && !condition.isInstead && raisedBb !== null;
  const isAnswer = Boolean(condition?.after) || isOverOwn || count > Math.max(1, raises.length);
  const isInPlace = player === faced?.playerIndex && !isAnswer;
  // Who calls an all-in has made none.
  const isFacedAllIn = hand.actionScript.some(
    entry =>
      !entry.isNewStreet &&
      entry.street === 'preflop' &&
      entry.playerIndex === faced?.playerIndex &&
      entry.action.type === 'raise' &&
      entry.action.allin,
  );
  const deed = deedTold();
  return deed === null ? null : { player, deed, isAnswer };

  function deedTold(): Deed | null {
    const { action, size, seat } = condition ?? { action: 'raise', size: null, seat: preflop?.versus };
    if (action === 'all-in') return ALL_IN;
    if (action === 'call') {
      const isBehind = seat && faced && isEarlier(seatOf(hand, faced.playerIndex), seatOf(hand, player));
      return isBehind ? 'call' : null;
    }
    // "If the button 3-bets, do I jam tens with 50bb?" The charts know no such stacks, so it needs a size.
    const isShort = hand.info.effStack <= UNCHARTED_BB && raises.length === 0;
    if (!size && condition?.raise === 2 && isShort)
      return (isBlind(hand, player) ? 4 : 3) * (raisedBb ?? USUAL_OPEN_BB);
    if (!size && condition?.after?.raise === 0) return OVER_LIMP_BB;
    // Another player makes the same raise.
    if (!size) return (seat && faced && (isFacedAllIn ? ALL_IN : faced.toBb)) || null;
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
  // "3-bet to 11x" is 11 big blinds: nobody raises to so many times a raise.
  if (size.unit === 'times') return size.bb > MOST_TIMES ? size.bb : size.bb * overBb;
  const inMoney = size.bb / header.bb;
  const distance = (bb: number) => Math.abs(Math.log(bb / usualBb));
  const isMoney = size.unit === 'money' || (size.unit === 'open' && distance(inMoney) < distance(size.bb));
  return isMoney ? inMoney : size.bb;
}
const MOST_TIMES = 7;

/** The charts have one answer for all usual sizes, but a call has its own price at each. */
function priceNote(hand: HandRecord, { input }: AskedDecision): string | null {
  const other = heroDecisions(hand).at(-1)!;
  const [was, now] = [input, other.input].map(({ potOdds }) =>
    potOdds.isFacingBet ? potOdds.impliedOddsPercentage : null,
  );
  const charts = playedChartAt(hand, other.actionIndex);
  if (!charts || offCharts(charts, ownClass(hand)) || !was || !now || Math.abs(now - was) < SAME_PRICE) return null;
  return `The charts are for a usual size. A call needs ${now}% equity here and not ${was}%, so ${now > was ? 'fewer' : 'more'} hands go on.`;
}
/** In points of equity. */
const SAME_PRICE = 2;
