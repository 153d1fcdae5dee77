import { isSizedAggression } from '../../../poker/actionCodes';
import type { AskedSubject, CoachQuestion } from './coachQuestion';
import { isKind } from './holdings';

/** All these say what to do, and what it is worth. */
const OF_PLAY: readonly AskedSubject[] = [
  ...(['choice', 'comparison', 'options', 'callWorth', 'frequency', 'asGood', 'turningPoint'] as const),
];
const OF_OWN_PLAY: readonly AskedSubject[] = ['choice', 'comparison', 'sizing'];
const OF_LATER_PLAY: readonly AskedSubject[] = ['impliedOdds', 'frequency'];
const OF_HIS_HANDS: readonly AskedSubject[] = ['reply', 'replyHands', 'opponentRange'];
const OF_OWN_HANDS: readonly AskedSubject[] = ['preflopRange', 'bettingRange', 'defence', 'bluffs', 'valueBets'];

/** What else the answer to a question tells: "Is the call worth it?" has the price in it, "How much?" whether to bet at all. */
const TOLD: Partial<Record<AskedSubject, readonly AskedSubject[]>> = {
  choice: OF_PLAY,
  comparison: [...OF_PLAY, 'mistakes', 'verdict'],
  asGood: [...OF_PLAY, 'verdict'],
  turningPoint: OF_PLAY,
  options: [...OF_PLAY, 'sizing'],
  callWorth: [...OF_PLAY, 'odds', 'mistakes'],
  frequency: OF_PLAY,
  sizing: ['choice', 'comparison', 'options'],
  verdict: ['mistakes', 'comparison', 'choice', 'asGood'],
  mistakes: ['verdict', 'comparison', 'choice'],
  lesson: ['mistakes', 'verdict', 'comparison', 'choice'],
  reply: [...OF_HIS_HANDS, 'neededFolds'],
  replyHands: OF_HIS_HANDS,
  opponentRange: OF_HIS_HANDS,
  standing: ['equity', 'opponentRange', 'reply', 'replyHands'],
  equity: ['standing'],
  nextCards: ['equity'],
  preflopRange: OF_OWN_HANDS,
  bettingRange: OF_OWN_HANDS,
  hisReason: ['reply'],
  rangeAdvantage: ['rangeDuel'],
  rangeDuel: ['rangeAdvantage'],
  odds: ['pot'],
};

/** The subject under which it is answered. */
function subjectOf({
  subject,
  size,
  card,
  isPast,
  isAboutOpponent,
  preflop,
  holdings,
  isOfWeakest,
  talk,
}: CoachQuestion): AskedSubject {
  // "Where did I go wrong?" and "What did I do wrong?" are told the same.
  if (talk && 'ofHand' in talk && (talk.ofHand === 'dearest' || talk.ofHand === 'fault')) return 'mistakes';
  // "What does he bluff with?", "Which hands does the BTN 3-bet?"
  const isOfHisBets = isAboutOpponent && (subject === 'bluffs' || subject === 'valueBets');
  if (isOfHisBets || (subject === 'preflopRange' && (isAboutOpponent || preflop?.seat))) return 'replyHands';
  // "How much do I still win?" is asked of the cards that help, whether it says so or not.
  if (subject === 'impliedOdds' && card === 'helping') return subject;
  // How to play after another card is told by what that card changes.
  if (card !== null && (OF_OWN_PLAY.includes(subject) || OF_LATER_PLAY.includes(subject))) return 'nextCards';
  // "Where is the line, is K5 a fold?" says as much of that hand as "Should I fold K5?"
  if (subject === 'bettingRange' && isOfWeakest && holdings.length > 0 && !holdings.some(isKind)) return 'choice';
  // "Should I have called?" But "Should I have bet smaller, or checked?" is told of all sizes.
  if (isPast && subject === 'choice' && !(size && 'than' in size)) return 'verdict';
  // Who names a size is told of all: "Should I have bet more?", "Was that too little?"
  return size !== null && (OF_OWN_PLAY.includes(subject) || subject === 'mistakes') ? 'sizing' : subject;
}

/** "Was 3bb a good bet?", "Should I have bet 3bb?" Who names a size is told whether it is right, and of the others. */
function toldBeside({ subject, size, actions }: CoachQuestion): readonly AskedSubject[] {
  const isOfSize = size !== null && !('than' in size) && actions.every(isSizedAggression);
  if (isOfSize && subject !== 'sizing' && OF_OWN_SIZE.includes(subject)) return OF_OWN_SIZE;
  return subject === 'mistakes' ? [subject] : [];
}
const OF_OWN_SIZE: readonly AskedSubject[] = ['mistakes', 'verdict', 'choice', 'sizing'];

/** Whether the answer to some questions tells whoever asks others what he wants to know. */
export function isToldBy(answered: readonly CoachQuestion[], asked: readonly CoachQuestion[]): boolean {
  if (answered.length === 0 || asked.length === 0) return answered.length === asked.length;
  const [subjects, wanted] = [answered.map(subjectOf), asked.map(subjectOf)];
  const told = [...subjects.flatMap(subject => [subject, ...(TOLD[subject] ?? [])]), ...answered.flatMap(toldBeside)];
  // "Should I fold? And why?" asks for what "Should I fold?" asks for.
  return wanted.every(subject => told.includes(subject)) || subjects.every(subject => wanted.includes(subject));
}
