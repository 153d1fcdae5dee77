import { roundTo, shownSign } from '../../figures/rounding';
import { type ClassWeights, writeRange } from '../../poker/rangeText';
import { handGridNames } from '../../poker/startingHands';
import { capitalized } from '../../words/forms';
import { inBb } from '../commentRules';
import type { PlayedAction } from '../heroDecisions';
import { shareOfDeals } from '../preflop/chartReading';
import { theSeat } from '../seatLabels';
import type { AnsweredAction } from '../studyAnswer';
import type { AllInAnswer } from './allInAnswer';

/** All that the verdict on a hand tells. */
type ToldAnswer = Pick<
  AllInAnswer,
  'play' | 'versus' | 'isOnlyChoice' | 'isTournament' | 'hands' | 'neededPct' | 'opponents'
> & {
  against: { words: string }[];
  /** What he did, where that was no all-in: "bets". */
  bets?: string;
};

/** Against a small raise, and with more chips, an all-in and a fold are not all that he can do. */
const hasOtherPlays = ({ play, versus, isOnlyChoice }: ToldAnswer) =>
  play === 'all-in' && (versus !== null || !isOnlyChoice);

/** "Call with AQo", "An all-in with K4o wins 0.4bb" */
export function allInHeadline(answer: ToldAnswer, handClass: string): string {
  const { play, hands, opponents } = answer;
  const { best, evBb } = hands[handClass]!;
  if (best === null) return `A call with ${handClass} depends on ${opponents > 1 ? 'their' : 'his'} hands`;
  const sign = shownSign(evBb ?? (best === 'fold' ? -1 : 1), 1);
  if (sign === 0) return `It's close with ${handClass}`;
  if (play === 'call') return best === 'call' ? `Call with ${handClass}` : `Fold ${handClass}`;
  if (best === 'fold' && !hasOtherPlays(answer)) return `Fold ${handClass}`;
  return `An all-in with ${handClass} ${sign > 0 ? 'wins' : 'loses'} ${inBb(Math.abs(evBb!))}`;
}

/** "The fold of K4o cost 0.4bb". Null where he did something else, or nobody knows. */
export function allInVerdict(answer: AllInAnswer, handClass: string, played: PlayedAction): string | null {
  const { play, versus, hands } = answer;
  const { best, evBb } = hands[handClass]!;
  const isIn = play === 'call' ? played.type === 'call' || played.allin : played.allin;
  if (best === null || !(isIn || played.type === 'fold')) return null;
  const name = isIn ? `The ${play} with ${handClass}` : `The fold of ${handClass}`;
  if ((best !== 'fold') === isIn || (evBb !== null && shownSign(evBb, 1) === 0)) {
    // A call of the raise may have been better than both.
    return play === 'all-in' && versus !== null && !isIn ? null : `${name} was right`;
  }
  return evBb === null ? `${name} was a mistake` : `${name} cost ${inBb(Math.abs(evBb))}`;
}

export function allInSentence(answer: ToldAnswer, handClass: string): string {
  const { play, versus, isTournament } = answer;
  const compared = play === 'all-in' && versus !== null && ' Calling the raise is not compared.';
  const counted = isTournament && " Prize money isn't counted.";
  return [verdictOn(answer, handClass), compared, counted].filter(Boolean).join('');
}

function verdictOn(
  { play, hands, neededPct, against, opponents, bets = 'goes all-in' }: ToldAnswer,
  handClass: string,
): string {
  const { best, evBb, equityPcts, unansweredPct } = hands[handClass]!;
  if (play === 'all-in') {
    return `With ${handClass}, ${worthOf('an all-in', evBb!)}. Everybody else folds ${Math.round(unansweredPct!)}% of the time.`;
  }
  const need = `A call needs ${percent(neededPct!)} equity`;
  const [most = 0, least = most] = equityPcts;
  if (opponents > 1) {
    if (best === 'fold') return `${need}, and ${handClass} has ${percent(most)} against one of them alone.`;
    const all = opponents === 2 ? 'both' : `all ${opponents}`;
    return best
      ? `${need}, and ${handClass} has more, even if ${all} hold strong hands.`
      : `${need}. Whether ${handClass} has it depends on what ${all} hold.`;
  }
  if (evBb !== null) {
    return `${need}, and ${handClass} has ${percent(most)} against ${against[0]!.words}: ${worthOf('a call', evBb)}.`;
  }
  const figures = `${need}. ${handClass} has ${percent(most)} against ${against[0]!.words}, and ${percent(least)} against ${against[1]!.words}`;
  return `${figures}, so ${best ? `a ${best} is right either way` : `it depends on what he ${bets} with`}.`;
}

function worthOf(play: string, evBb: number): string {
  const sign = shownSign(evBb, 1);
  if (sign === 0) return `${play} is worth as much as a fold`;
  return sign > 0 ? `${play} wins ${inBb(evBb)} more than a fold` : `a fold is worth ${inBb(-evBb)} more than ${play}`;
}

/** Which hands go in. Null where that depends on what the others hold. */
export function allInRanges({ play, seat, versus, hands, jams }: AllInAnswer): string | null {
  const calls = Object.fromEntries(handGridNames.map(name => [name, hands[name]!.share ?? 0]));
  if (play === 'all-in') return jams && `From ${theSeat(seat)}, ${rangeWords(jams)} go all-in.`;
  return (
    jams &&
    `${capitalized(theSeat(versus!))} goes all-in with ${rangeWords(jams)}. From ${theSeat(seat)}, ${rangeWords(calls)} call.`
  );
}

/** "What does he shove with?" */
export function raiserRanges({ against }: AllInAnswer): string {
  if (against.length === 0) return 'Nobody has raised yet, so whoever sits behind you can still hold everything.';
  const ranges = against.map(({ words, range }) => `${capitalized(words)}: ${rangeWords(range)}.`).join('\n\n');
  return against.length === 1
    ? ranges
    : `Nobody knows what he goes all-in with. It lies between these two.\n\n${ranges}`;
}

const rangeWords = (range: ClassWeights) =>
  `${roundTo(shareOfDeals(range) * 100, 1)}% of all hands (${writeRange(range) || 'none'})`;

/** Both plays, for who compares them. Empty where there are others, or nobody knows what these are worth. */
export function allInActions(answer: AllInAnswer, handClass: string): AnsweredAction[] {
  const { play, hands } = answer;
  const { share, evBb } = hands[handClass]!;
  if (hasOtherPlays(answer) || share === null || evBb === null) return [];
  const [own, fold] = [Math.max(0, -evBb), Math.max(0, evBb)].map(lossBb => roundTo(lossBb, 1));
  return [
    { actionId: play === 'call' ? 'C' : 'A', words: play, evBb: roundTo(evBb, 1), frequency: share, lossBb: own },
    { actionId: 'F', words: 'fold', evBb: 0, frequency: 1 - share, lossBb: fold },
  ];
}

const percent = (pct: number) => `${roundTo(pct, 1)}%`;
