import { roundTo } from '../../figures/rounding';
import { sum } from '../../figures/sums';
import { type ActionKind, actionKindOf, inThirdPerson } from '../../poker/actionCodes';
import { allOf } from '../../words/forms';
import { shareInAnySize } from '../bestPlay';
import { inBb } from '../commentRules';
import { yourWords } from '../playWords';
import type { AskedDecision } from './decisionSpot';
import { isWholeHand } from './decisionsAsked';
import { percent } from './mix';
import { type CoachQuestion, JUDGED } from './question/coachQuestion';
import { AFTER_FLOP } from './question/wording/reading';
import { gradeWords, isMisstep, lossOf, whenOf } from './verdicts';

const isGraded = ({ row }: AskedDecision) => row.graded && Boolean(row.label);
/** Who checks or calls with a strong hand or a draw can still win more later, so that has no grade. */
const isWaiting = ({ row, noGrade }: AskedDecision) => noGrade === 'waiting' && row.played !== '' && !row.label;

/** "I called down all three streets, how bad?" Each street on which he did so is judged. */
export function ofEachStreet(question: CoachQuestion, decisions: readonly AskedDecision[]): CoachQuestion {
  const { subject, actions, isPast, isAboutOpponent, condition, holdings } = question;
  const isOfLine = JUDGED.includes(subject) && actions.length > 0 && isPast && isWholeHand(question);
  if (!isOfLine || isAboutOpponent || condition || holdings.length > 0) return question;
  const streets = AFTER_FLOP.filter(street =>
    decisions.some(one => one.street === street && actions.some(type => type === one.action.type)),
  );
  return streets.length > 0 ? { ...question, subject: 'verdict', streets } : question;
}

/** "Triple barreled and got looked up. Spew or fine?" The dearest play first, and then what was right. Null where none has a grade. */
export function lineWords(decisions: readonly AskedDecision[]): string | null {
  const graded = decisions.filter(isGraded);
  if (graded.length === 0) return null;
  const wrong = graded.filter(({ row }) => isMisstep(row)).toSorted((a, b) => lossOf(b) - lossOf(a));
  const fine = graded.filter(one => !wrong.includes(one));
  const waited = decisions.filter(isWaiting).map(({ row, street }) => `${yourWords(row.played)} on the ${street}`);
  const open = decisions.filter(one => !isGraded(one) && !isWaiting(one)).map(whenOf);
  return [
    ...wrong.map(one => gradeWords(one).replace(' was ', ` on the ${one.street} was `)),
    fine.length > 0 && fineWords(fine, wrong.length > 0),
    ...waited.map(
      own =>
        `${own} was no mistake${fine.length > 0 ? ' either' : ''}, since strong hands and draws can still raise later.`,
    ),
    open.length > 0 && `What you gave up ${allOf(open)} nobody can tell.`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** "**Your bets on the flop and turn were fine.** The solver bets your hand 85% of the time on the flop and 42% on the turn." */
function fineWords(fine: readonly AskedDecision[], isBesideWrong: boolean): string {
  const type = fine[0]!.action.type as ActionKind;
  const isOfOneKind = fine.every(({ action }) => action.type === type);
  const streets = [...new Set(fine.map(({ street }) => street))];
  const plays = isOfOneKind ? `${type}${fine.length > 1 ? 's' : ''}` : 'plays';
  const told = `Your ${plays} on the ${allOf(streets)} ${fine.length > 1 ? 'were' : 'was'} fine.`;
  if (isBesideWrong) return told;
  const lossBb = roundTo(sum(fine.map(lossOf)), 1);
  const they = fine.length > 1 ? 'They' : 'It';
  const gaveUp = lossBb > 0 ? `${they} gave up only ${inBb(lossBb)}.` : `${they} gave nothing up.`;
  const shares = fine.flatMap(({ row: { actions = [], playedActionId }, street }, place) =>
    playedActionId && actions.length > 0
      ? `${percent(shareInAnySize(actions, playedActionId))}${place === 0 ? ' of the time' : ''} on the ${street}`
      : [],
  );
  const ofSolver =
    isOfOneKind && shares.length === fine.length
      ? ` The solver ${inThirdPerson(type)} with your hand ${allOf(shares)}.`
      : '';
  return `**${told}** ${gaveUp}${ofSolver}`;
}

/**
 * "How do I get paid with these?", "Was slowplaying right?" The play that would have won more is told: what he waited with, or else where he
 * gave up most. Null for any other question, and where no play would have won more.
 */
export function ofMoreWon(question: CoachQuestion, decisions: readonly AskedDecision[]): CoachQuestion | null {
  const { talk, streets, subject, actions } = question;
  const isOfMore = talk !== null && 'ofHand' in talk && talk.ofHand === 'winMore';
  const isOfSlowPlay = subject === 'verdict' && actions.join() === 'check,call';
  const isMeant = ({ street }: AskedDecision) => streets.length === 0 || streets.includes(street);
  const waited = isOfMore || isOfSlowPlay ? decisions.find(one => isWaiting(one) && isMeant(one)) : undefined;
  const [dearest] = isOfMore
    ? decisions.filter(one => isGraded(one) && lossOf(one) > 0).toSorted((a, b) => lossOf(b) - lossOf(a))
    : [];
  const one = waited ?? dearest;
  if (!one) return null;
  const { row, input, street } = one;
  const usual = input.potOdds.isFacingBet ? 'raise' : 'bet';
  const better = waited ? usual : actionKindOf(row.bestActionId!);
  const chancesAt = decisions.map(other => (other === one ? 1 : 0));
  const asked = { ...question, talk: null, streets: [street], actions: [better], isPast: true, chancesAt };
  // Where he did the right thing, another size wins more.
  return { ...asked, subject: row.played.startsWith(better) ? 'sizing' : 'comparison' };
}

export const MOST_WON = '**You got what there was.** No other play after the flop wins more on average.';
