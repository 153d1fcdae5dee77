import { roundTo, shownSign } from '../../figures/rounding';
import type { ActionKind } from '../../poker/actionCodes';
import { type ClassWeights, writeRange } from '../../poker/rangeText';
import { handGridNames } from '../../poker/startingHands';
import { capitalized } from '../../words/forms';
import { inBb } from '../commentRules';
import { shareOfDeals } from '../preflop/chartReading';
import { theSeat } from '../seatLabels';
import type { AnsweredAction } from '../studyAnswer';
import type { AllInAnswer } from './allInAnswer';

/** All that the verdict on a hand tells. */
type ToldAnswer = Pick<
  AllInAnswer,
  'play' | 'canCall' | 'isOnlyChoice' | 'isTournament' | 'hands' | 'neededPct' | 'opponents'
> & {
  against: { words: string }[];
  opens?: AllInAnswer['opens'];
};

/** Against a small raise, with more chips, and with a hand that can open small, there is more than these two plays. */
const hasOtherPlays = ({ canCall, isOnlyChoice, opens }: ToldAnswer, handClass: string) =>
  !isOnlyChoice || canCall || Boolean(opens?.[handClass]);

/** Every play that is right with a hand. None where that depends on what the others hold. */
export function allInPlays(answer: ToldAnswer, handClass: string): ActionKind[] {
  const { best, checkBb } = answer.hands[handClass]!;
  const leaning = leaningTo(answer, handClass);
  if (best === null) return leaning ? [leaning] : [];
  const other = checkBb === undefined ? 'fold' : 'check';
  return isClose(answer, handClass) ? [other, answer.play] : [best === 'fold' ? other : best];
}

/** "Call with AQo", "An all-in with K4o wins 0.4bb" */
export function allInHeadline(answer: ToldAnswer, handClass: string): string {
  const { play, hands, opponents } = answer;
  const { best, checkBb, callsBb } = hands[handClass]!;
  const gainBb = gainOf(hands[handClass]!);
  const leaning = leaningTo(answer, handClass);
  if (leaning) return `${LEANS[leaning]} ${handClass}`;
  if (best === null) return `A call with ${handClass} depends on ${opponents > 1 ? 'their' : 'his'} hands`;
  if (isClose(answer, handClass)) return `It's close with ${handClass}`;
  const isSole = !hasOtherPlays(answer, handClass);
  // A raise meets the same hands, so it wins nothing where a call doesn't.
  if (best === 'fold' && (isSole || play === 'call')) {
    return `${checkBb === undefined ? 'Fold' : 'Check with'} ${handClass}`;
  }
  if (play === 'call' && isSole) return `Call with ${handClass}`;
  const name = `${play === 'call' ? 'A call' : 'An all-in'} with ${handClass}`;
  if (gainBb === null) return `${name} wins ${inBb(Math.min(...callsBb!))} or more`;
  return `${name} ${gainBb > 0 ? 'wins' : 'loses'} ${inBb(Math.abs(gainBb))}`;
}

/** What an all-in or its call wins more than the play beside it: a fold, or a check that costs nothing. Null where that isn't known. */
const gainOf = ({ evBb, checkBb = 0 }: AllInAnswer['hands'][string]) => (evBb === null ? null : evBb - checkBb);

const LEANS = { call: 'Rather call with', fold: 'Rather fold' };

/** What the price speaks for against whatever he holds, though not clearly. Null where it is clear, or depends on his hands. */
function leaningTo({ hands, neededPct }: ToldAnswer, handClass: string): 'call' | 'fold' | null {
  const { best, equityPcts } = hands[handClass]!;
  if (best !== null || neededPct === null || equityPcts.length === 0) return null;
  if (equityPcts.every(pct => pct > neededPct)) return 'call';
  return equityPcts.every(pct => pct < neededPct) ? 'fold' : null;
}

/** Both plays are worth as much, or a call has what it needs to a point of equity: nobody knows the hands of others better. */
function isClose({ hands, neededPct }: ToldAnswer, handClass: string): boolean {
  const { equityPcts } = hands[handClass]!;
  const gainBb = gainOf(hands[handClass]!);
  if (gainBb === null) return false;
  return shownSign(gainBb, 1) === 0 || equityPcts.some(pct => Math.abs(pct - neededPct!) < 1);
}

/** "The fold of K4o cost 0.4bb" */
export function allInVerdict(answer: AllInAnswer, handClass: string, played: ActionKind, isRight: boolean): string {
  const { best } = answer.hands[handClass]!;
  const name = `The ${played} ${played === 'fold' ? 'of' : 'with'} ${handClass}`;
  // A call of the raise, or a small one, may have been better than a fold.
  const hasBetter = played === 'fold' && answer.play === 'all-in' && hasOtherPlays(answer, handClass);
  const isOpen = best === null || isClose(answer, handClass) || hasBetter;
  if (isRight) return `${name} was ${isOpen ? 'no mistake' : 'right'}`;
  const gainBb = gainOf(answer.hands[handClass]!);
  return gainBb === null ? `${name} was a mistake` : `${name} cost ${inBb(Math.abs(gainBb))}`;
}

export function allInSentence(answer: ToldAnswer, handClass: string): string {
  const { play, canCall, isTournament, opens } = answer;
  const compared = canCall
    ? ' Calling the raise is not compared.'
    : opens?.[handClass] && ' The charts for 100bb make a small raise, which is not compared.';
  const isOpen = play === 'call' && hasOtherPlays(answer, handClass) && answer.hands[handClass]!.best === 'call';
  const raised = isOpen && ' You and others have more chips, so a raise may be better.';
  const counted = isTournament && " Prize money isn't counted.";
  return [verdictOn(answer, handClass), compared, raised, counted].filter(Boolean).join('');
}

function verdictOn(answer: ToldAnswer, handClass: string): string {
  const { play, hands, neededPct, against, opponents } = answer;
  const { best, evBb, checkBb, equityPcts, callsBb, unansweredPct } = hands[handClass]!;
  if (play === 'all-in') {
    const folds = Math.round(unansweredPct!);
    const answered = folds > 0 ? `Everybody else folds ${folds}% of the time.` : 'It is always called.';
    const worth =
      checkBb === undefined ? worthOf('an all-in', evBb!) : worthOf('an all-in', evBb! - checkBb, 'a check');
    return `With ${handClass}, ${worth}. ${answered}`;
  }
  const need = `A call needs ${percent(neededPct!)} equity`;
  const [most = 0, least = most] = equityPcts;
  if (opponents > 1) return verdictOnSeveral(best, callsBb!, handClass, opponents);
  if (evBb !== null) {
    const worth = shownSign(evBb, 1) !== 0 && isClose(answer, handClass) ? 'that is close' : worthOf('a call', evBb);
    return `${need}, and ${handClass} has ${percent(most)} against ${against[0]!.words}: ${worth}.`;
  }
  const figures = `${need}. ${handClass} has ${percent(most)} against ${against[0]!.words}, and ${percent(least)} against ${against[1]!.words}`;
  const leaning = leaningTo(answer, handClass);
  if (leaning)
    return `${figures}, so it is a ${leaning} even ${leaning === 'call' ? 'then' : 'against all'}, if only just.`;
  return `${figures}, ${conclusion(best, false, 'what he goes all-in with')}.`;
}

/** Each part of the pot has its own price, so what counts is what is left in the end. */
function verdictOnSeveral(best: string | null, callsBb: number[], handClass: string, opponents: number): string {
  const [most = '', least] = callsBb.map(evBb => {
    const sign = shownSign(evBb, 1);
    return sign === 0 ? 'breaks even' : `${sign > 0 ? 'wins' : 'loses'} ${inBb(Math.abs(evBb))}`;
  });
  const figures = `${opponents} others can win this pot. With ${handClass} a call ${most}`;
  if (!least) return `${figures}${best ? '' : `, ${TOO_LITTLE}`}.`;
  const [verb] = most.split(' ');
  const isSame = least.startsWith(verb!);
  const strong = isSame ? least.slice(verb!.length + 1) : least;
  return `${figures} against all that they may hold and ${strong} against strong hands alone, ${conclusion(best, isSame, 'what they hold')}.`;
}

const TOO_LITTLE = 'which is close';
/** `isSame`: both figures speak for the same play, though perhaps not clearly. */
function conclusion(best: string | null, isSame: boolean, unknown: string): string {
  if (best) return `so a ${best} is right either way`;
  return isSame ? TOO_LITTLE : `so it depends on ${unknown}`;
}

function worthOf(play: string, evBb: number, other = 'a fold'): string {
  const sign = shownSign(evBb, 1);
  if (sign === 0) return `${play} is worth as much as ${other}`;
  return sign > 0
    ? `${play} wins ${inBb(evBb)} more than ${other}`
    : `${other} is worth ${inBb(-evBb)} more than ${play}`;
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
export function raiserRanges({ against, opponents }: AllInAnswer): string {
  if (against.length === 0) return 'Nobody has raised yet, so whoever sits behind you can still hold everything.';
  const ranges = against.map(({ words, range }) => `${capitalized(words)}: ${rangeWords(range)}.`).join('\n\n');
  if (against.length === 1 || opponents > 1) return ranges;
  return `Nobody knows what he goes all-in with. It lies between these two:\n\n${ranges}`;
}

const rangeWords = (range: ClassWeights) =>
  `${roundTo(shareOfDeals(range) * 100, 1)}% of all hands (${writeRange(range) || 'none'})`;

/** Both plays, for who compares them. Empty where there are others, or nobody knows what these are worth. */
export function allInActions(answer: AllInAnswer, handClass: string): AnsweredAction[] {
  const { play, hands } = answer;
  const { share, evBb, checkBb } = hands[handClass]!;
  const gainBb = gainOf(hands[handClass]!);
  if (hasOtherPlays(answer, handClass) || share === null || evBb === null || gainBb === null) return [];
  const [own, other] = [Math.max(0, -gainBb), Math.max(0, gainBb)].map(lossBb => roundTo(lossBb, 1));
  const beside = checkBb === undefined ? { actionId: 'F', words: 'fold' } : { actionId: 'X', words: 'check' };
  return [
    { actionId: play === 'call' ? 'C' : 'A', words: play, evBb: roundTo(evBb, 1), frequency: share, lossBb: own },
    { ...beside, evBb: roundTo(checkBb ?? 0, 1), frequency: 1 - share, lossBb: other },
  ];
}

const percent = (pct: number) => `${roundTo(pct, 1)}%`;
