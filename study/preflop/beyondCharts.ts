import { roundTo } from '../../figures/rounding';
import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { rangeTextToWeights } from '../../poker/rangeText';
import { theSeat } from '../seatLabels';
import { callPriceAt } from './callPrice';
import { callWorthOf } from './callWorth';
import { gameOf, playedSpot } from './chartAtTable';
import { areUsualRaises } from './chartLimits';
import { adviceWords, playedMix } from './chartPlays';
import type { HandPlay } from './chartReading';
import { seatOf } from './chartSpot';
import { readChartsAt } from './chartTables';
import { preflopTable, raisersBefore, raisesBbBefore } from './table';

/** What to do where no chart knows the decision: behind limpers and callers, after several raisers, a huge raise or with few chips. */
export type BeyondCharts = {
  /** "call", or "call or fold" where it is close. */
  play: string;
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
  /** Raises before. */
  raises: number;
  /** Others who are in. */
  others: number;
  /** Nothing is to pay. */
  isFree: boolean;
  isBlind: boolean;
  isPair: boolean;
  isSuited: boolean;
  stackBb: number;
  /** What the hand is worth, and what a call asks for (`callWorthOf`). */
  worth: number;
  asked: number;
  /** What the charts do without the others, at the usual price. Null where they don't know that either. */
  alone: HandPlay | null;
};

/** With less, nobody calls in the hope of a lucky flop. */
const SPECULATES_FROM_BB = 25;

/** The first that holds decides. */
const RULES: { play: string; when: (facts: Facts) => boolean }[] = [
  { play: 'check', when: ({ isFree }) => isFree },
  // Limpers: who would open raises what is no small pair, and more of it behind a single one.
  {
    play: 'raise',
    when: ({ raises, others, isPair, worth, alone }) =>
      raises === 0 && !isPair && alone?.raise === 1 && worth >= (others > 1 ? 0.39 : 0.35),
  },
  {
    play: 'fold',
    when: ({ raises, isBlind, isPair, isSuited, alone, stackBb }) =>
      raises === 0 && !isBlind && (!alone?.raise || !(isPair || isSuited) || stackBb < SPECULATES_FROM_BB),
  },
  { play: 'raise', when: ({ raises, worth, alone }) => raises === 1 && worth >= 0.43 && (alone?.raise ?? 0) >= 0.5 },
  { play: 'call', when: ({ worth, asked }) => worth >= asked },
  { play: 'call or fold', when: ({ worth, asked }) => worth >= 0.9 * asked },
  { play: 'fold', when: () => true },
];

/** Null for another game than the charts'. Only the best hands need no chart there. */
export function beyondCharts(hand: HandRecord, actionIndex: number, handClass: string): BeyondCharts | null {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const { potBb, players } = preflopTable(hand, actionIndex);
  const raisers = raisersBefore(hand, actionIndex);
  const { stackBb, isUsualGame } = gameOf(hand, actionIndex);
  const own = seatOf(hand, playerIndex);
  const price = callPriceAt(hand, actionIndex);
  const others = players.filter(({ did }, place) => place !== playerIndex && did !== null && did !== 'fold').length;
  const isPair = handClass.length === 2;
  const isSuited = handClass.endsWith('s');
  const worth = callWorthOf(handClass);
  // Each further player may win the pot, too. That hurts most who can only make one pair.
  const asked = (price?.asked ?? 0) * (isPair ? 1 : isSuited ? 1.1 : 1.2) ** Math.max(0, others - 1);
  const callWinsBb = price ? (worth - asked) * (potBb / (1 - price.needed)) : potBb / (others + 1);

  if (isSureRaise(hand, actionIndex, handClass)) {
    return {
      play: 'raise',
      reason: `${handClass} is worth a raise here, though no chart knows this decision.`,
      callWinsBb,
    };
  }
  if (!isUsualGame) return null;

  const spot = playedSpot(hand, raisers, playerIndex);
  const charted = spot && readChartsAt(spot, own, players.length);
  const mix = charted && adviceWords(playedMix(charted, handClass));
  const facts = {
    raises: raisers.length,
    others,
    isFree: !price,
    isBlind: own.pos === 'SB' || own.pos === 'BB',
    isPair,
    isSuited,
    stackBb,
    worth,
    asked,
    alone: charted?.hands[handClass] ?? null,
  };
  const raiser = raisers.findLast(player => player !== playerIndex);
  // Who has raised himself and is raised by one other plays on as against him alone.
  const isAnswered = raisers.length > 1 && mix !== null && areUsualRaises(raisesBbBefore(hand, actionIndex));
  const play = isAnswered ? mix : RULES.find(({ when }) => when(facts))!.play;
  const condition =
    raiser === undefined
      ? 'If nobody had limped,'
      : `${others > 1 ? 'Alone' : 'With 100bb and a raise of the usual size'} against ${theSeat(seatOf(hand, raiser).name)}`;
  const told = mix && !facts.isFree && `${condition} the charts ${mix} ${handClass} from ${theSeat(own.name)}.`;
  return { play, reason: [told, priceWords()].filter(Boolean).join(' '), callWinsBb };

  function priceWords() {
    if (!price) return 'Nobody has raised, so a check costs nothing.';
    const needs = `A call needs ${roundTo(price.needed * 100, 1)}% equity`;
    if (play === 'call') return `${needs}, which is cheap enough for ${handClass}.`;
    return play === 'fold' ? `${needs}, which is too dear for ${handClass}.` : `${needs}.`;
  }
}

function isSureRaise(hand: HandRecord, actionIndex: number, handClass: string): boolean {
  const raisesBb = raisesBbBefore(hand, actionIndex);
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const others = new Set(raisersBefore(hand, actionIndex).filter(raiser => raiser !== playerIndex));
  // A second raiser, and a raise far above the usual, say as much as one more raise.
  const strength = raisesBb.length + Math.max(0, others.size - 1) + (areUsualRaises(raisesBb) ? 0 : 1);
  return Boolean((RAISED_ANYWAY[strength] ?? RAISED_ANYWAY.at(-1)!)[handClass]);
}
