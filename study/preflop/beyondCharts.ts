import { roundTo } from '../../figures/rounding';
import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import type { ActionKind } from '../../poker/actionCodes';
import { CHART_SETTING } from '../../poker/preflopCharts';
import { rangeTextToWeights } from '../../poker/rangeText';
import { theSeat } from '../seatLabels';
import { type CallPrice, callPriceAt } from './callPrice';
import { callWorthOf, luckOf } from './callWorth';
import { gameOf, playedSpot } from './chartAtTable';
import { areUsualRaises, USUAL_RAISES_BB } from './chartLimits';
import { adviceWords, advisedPlays, playedMix } from './chartPlays';
import { atPrice } from './chartPrice';
import type { ChartReading, HandPlay } from './chartReading';
import { seatOf } from './chartSpot';
import { readChartsAt } from './chartTables';
import { hasWaited, isLastToAct, preflopTable, raisersBefore, raisesBbBefore, raisesBefore } from './table';

/** What to do where no chart knows the decision: behind limpers and callers, after several raisers, a huge raise or with few chips. */
export type BeyondCharts = {
  /** A call and a fold where it is close. */
  plays: readonly ActionKind[];
  /** What that rests on. */
  reason: string;
  /** What a call wins more than a fold, or what a check wins, roughly. */
  callWinsBb: number;
};

/** Hands that raise whatever else is known, by the number of raises before. The last serves for more. */
const RAISED_ANYWAY = [
  'AA-88,AKs-ATs,KQs-KJs,AKo-AJo,KQo',
  'AA-JJ,AKs-AQs,AKo',
  'AA-QQ,AKs,AKo',
  'AA-QQ,AKs,AKo',
  'AA-KK',
].map(rangeTextToWeights);

type Facts = {
  /** How many have raised, and how many others are in for as much as anybody. */
  raises: number;
  others: number;
  /** He is raised again. */
  hasRaised: boolean;
  /** So many times as much as usual the last raise was, and at least 1. */
  timesUsual: number;
  /** He closes the play for a part of the price: a big blind who answers a raise that is no huge part of his stack. */
  isCheap: boolean;
  /** He acts after all of them on the flop. */
  isLast: boolean;
  /** A raise is all his chips. */
  isShort: boolean;
  isPair: boolean;
  isSuited: boolean;
  /** What the hand is worth (`callWorthOf`), and the same with what the chips behind do to a call. */
  strength: number;
  worth: number;
  /** What a call asks for. Null where nothing is to pay. */
  asked: number | null;
  /** So many times its price can still be won later on. */
  timesBehind: number;
  /** What the charts do against the raiser alone, or if nobody had limped. Null where they don't know that either. */
  alone: HandPlay | null;
};

/** Who has no more is short, by the number of raises before. The last serves for more. */
const SHORT_BB = [25, 25, 50, 60];
/** With fewer times the price behind, a big blind with a short stack goes all-in or folds, too. */
const LEAST_BEHIND = 3;
/** What isn't worth more folds to a squeeze: there are two to beat, and the price is a large part of the stacks. */
const SQUEEZED_OUT = 0.43;
/** A pair flops a set every eighth time, and who has raised again pays for it. */
const SET_TIMES = 13;
/** Up to here nobody comes in with less than all his chips. */
const NO_LIMP_BB = 10;

/** The first that holds decides. */
const RULES: { plays: ActionKind[]; when: (facts: Facts) => boolean }[] = [
  {
    plays: ['raise'],
    when: ({ asked, isLast, isPair, strength }) => asked === null && isLast && !isPair && strength >= 0.39,
  },
  { plays: ['check'], when: ({ asked }) => asked === null },
  {
    // Limpers have weak hands. Small pairs want a cheap flop all the same.
    plays: ['raise'],
    when: ({ raises, others, isShort, isPair, strength, alone }) =>
      raises === 0 && !isShort && !isPair && alone?.raise === 1 && strength >= (others > 1 ? 0.39 : 0.35),
  },
  {
    plays: ['raise'],
    when: ({ raises, isShort, timesUsual, strength, alone }) =>
      raises === 1 &&
      !isShort &&
      strength >= 0.43 * timesUsual ** 0.2 &&
      (alone ? alone.raise >= (strength > 0.5 ? 0.5 : 0.75) : strength > 0.6),
  },
  { plays: ['all-in'], when: ({ raises, isShort, worth, asked }) => raises > 1 && isShort && worth >= asked! },
  {
    plays: ['fold'],
    when: ({ isCheap, isPair, isSuited, isShort, alone }) =>
      !isCheap && (isShort || (!isPair && !isSuited && (alone?.fold ?? 0) > 0.5)),
  },
  { plays: ['call'], when: ({ worth, asked }) => worth >= asked! },
  { plays: ['call'], when: ({ hasRaised, isPair, timesBehind }) => hasRaised && isPair && timesBehind >= SET_TIMES },
  { plays: ['call', 'fold'], when: ({ worth, asked }) => worth >= 0.91 * asked! },
  { plays: ['fold'], when: () => true },
];

/** Null for the first to come in, and for another game than the charts'. Only the best hands need no chart there. */
export function beyondCharts(hand: HandRecord, actionIndex: number, handClass: string): BeyondCharts | null {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const { potBb, players } = preflopTable(hand, actionIndex);
  const { stackBb, isUsualGame } = gameOf(hand, actionIndex);
  const raisers = raisersBefore(hand, actionIndex);
  const price = callPriceAt(hand, actionIndex);
  const mostBb = Math.max(...players.map(({ inFrontBb }) => inFrontBb));
  const remaining = players.filter(({ did }, place) => place !== playerIndex && did !== null && did !== 'fold');
  const others = remaining.filter(({ inFrontBb }) => mostBb - inFrontBb < 0.01).length;
  const [isPair, isSuited] = [handClass.length === 2, handClass.endsWith('s')];
  const strength = callWorthOf(handClass);
  const worth = strength * (price ? luckOf(handClass, price.timesBehind) : 1);
  // Each further player may win the pot, too. That hurts most who can only make one pair.
  const asked = price && price.asked * (isPair ? 1 : isSuited ? 1.1 : 1.2) ** (others - 1);
  const callWinsBb = price ? (worth - asked!) * (potBb / (1 - price.needed)) : potBb / (others + 1);
  if (isSureRaise(hand, actionIndex, handClass)) {
    const reason = `${handClass} is worth a raise here, though no chart knows this decision.`;
    return { plays: ['raise'], reason, callWinsBb };
  }
  if (!isUsualGame) return null;

  const own = seatOf(hand, playerIndex);
  const spot = playedSpot(hand, raisers, playerIndex);
  if (raisers.length === 0 && remaining.length === 0) {
    // Who is the first to come in goes by the charts, or by what an all-in is worth. But a small blind may come in cheaply.
    const charted = spot && readChartsAt(spot, own, players.length);
    const isLimped = charted && atPrice(charted, price, players.length).hands[handClass]!.call > 0;
    if (!isLimped || stackBb <= NO_LIMP_BB) return null;
    const winsBb = (worth - price!.needed) * (potBb / (1 - price!.needed));
    return { plays: ['call'], reason: priceWords(['call'], price, handClass)!, callWinsBb: winsBb };
  }
  const charted = spot && readChartsAt(spot, own, players.length);
  const raisesBb = raisesBbBefore(hand, actionIndex);
  const isUsual = areUsualRaises(raisesBb);
  const isShort = stackBb <= (SHORT_BB[raisers.length] ?? SHORT_BB.at(-1)!);
  const facts: Facts = {
    raises: raisers.length,
    others,
    hasRaised: raisers.includes(playerIndex),
    timesUsual: Math.max(1, (raisesBb.at(-1) ?? 0) / (USUAL_RAISES_BB[raisesBb.length - 1] ?? USUAL_RAISES_BB.at(-1)!)),
    isCheap: own.pos === 'BB' && raisers.length < 2 && !(isShort && price && price.timesBehind < LEAST_BEHIND),
    isLast: isLastToAct(players, playerIndex),
    isShort,
    isPair,
    isSuited,
    strength,
    worth,
    asked,
    timesBehind: price?.timesBehind ?? 0,
    alone: charted?.hands[handClass] ?? null,
  };
  const plays =
    charted && isUsual && raisers.length > 1 ? playsOn(charted) : RULES.find(({ when }) => when(facts))!.plays;

  const raiser = raisers.findLast(player => player !== playerIndex);
  const versus = raiser === undefined ? null : theSeat(seatOf(hand, raiser).name);
  const condition = !versus
    ? 'If nobody had limped,'
    : remaining.length > 1
      ? `Against ${versus} alone`
      : `With ${CHART_SETTING.stackBb}bb and against a usual raise from ${versus}`;
  const told =
    charted &&
    price &&
    `${condition} the charts ${adviceWords(playedMix(charted, handClass))} ${handClass} from ${theSeat(own.name)}.`;
  return { plays, reason: [told, priceWords(plays, price, handClass)].filter(Boolean).join(' '), callWinsBb };

  /** He has raised himself, and plays on as against the last raiser alone. */
  function playsOn(reading: ChartReading): ActionKind[] {
    const isSqueezedOut = remaining.length > 1 && strength <= SQUEEZED_OUT;
    return isSqueezedOut ? ['fold'] : advisedPlays(playedMix(atPrice(reading, price, players.length), handClass));
  }
}

function priceWords(plays: readonly ActionKind[], price: CallPrice | null, handClass: string): string | null {
  if (!price) return plays.includes('raise') ? null : 'Nobody has raised, so a check costs nothing.';
  const needs = `A call needs ${roundTo(price.needed * 100, 1)}% equity`;
  const isCall = plays.includes('call') || plays.includes('all-in');
  if (plays.includes('fold'))
    return `${needs}, which is ${isCall ? 'close' : `too dear for ${handClass} with bets still to come`}.`;
  return isCall ? `${needs}, which is cheap enough for ${handClass}.` : null;
}

function isSureRaise(hand: HandRecord, actionIndex: number, handClass: string): boolean {
  const raises = raisesBefore(hand, actionIndex);
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const others = raises.filter(raise => raise.playerIndex !== playerIndex);
  const raisers = new Set(others.map(raise => raise.playerIndex)).size;
  const isUsual = areUsualRaises(raises.map(({ toBb }) => toBb));
  // A second raiser, a raise far above the usual, and one that somebody has waited for say as much as one more raise.
  const isWaited = others.some(raise => hasWaited(hand, raise));
  const strength = raises.length + Math.max(0, raisers - 1) + Number(!isUsual) + Number(isWaited);
  return Boolean((RAISED_ANYWAY[strength] ?? RAISED_ANYWAY.at(-1)!)[handClass]);
}
