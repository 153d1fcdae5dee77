/*
 * Turns the progress of a study into the rows of its step list, with the state, words and time of
 * each. It keeps nothing itself: the same progress and time give the same rows. The order is
 * reading, spot, library, streets, question and score, and street rows appear only once the
 * library has answered. stateOf decides how far a street is, and the street, question and score
 * rows as well as isSolving rely on it, so they agree.
 */
import { formatStudyBb } from '../../../poker/numberFormats';
import { answeredPlayOf } from '../../../study/bestPlay';
import { mistakesText } from '../../../study/mistakeSummary';
import { gerundActionWords } from '../../../study/playWords';
import { STREET_WORDS, type StudyStreet } from '../../../study/solves';
import { capitalized } from '../../../words/forms';
import { type DecisionGradeRow, type StudyProgress, summarizeStudyGrades } from '../../studyRuns/studyProgress';
import { isNearbyStack } from '../preflop/chartRange';
import { formatElapsedClock } from './clock';
import { LONG_AFTER_MS, NEW_FLOP_TAKES } from './solveTimes';

export type StudyStepView = {
  /**
   * Stays the same while a step goes from waiting to done, so React keeps the row and only its
   * content changes.
   */
  key: string;
  state: 'done' | 'active' | 'waiting';
  /** `{card}` stands where the card is drawn. */
  label: string;
  card?: string;
  detail?: string;
  /** The hero's decisions on this street. */
  grades?: DecisionGradeRow[];
  /**
   * Counts up while a street is being solved, then holds the total.
   */
  time?: string;
};

const STREETS: StudyStreet[] = ['flop', 'turn', 'river'];

/** What the service does for a hand, step by step, as far as it is known. */
export function studySteps(progress: StudyProgress, nowMs: number): StudyStepView[] {
  const { spot, library } = progress;
  return [
    spot
      ? { key: 'read', state: 'done', label: 'Read the hand' }
      : { key: 'read', state: 'active', label: 'Reading the hand' },
    spot
      ? { key: 'spot', state: 'done', label: 'Built the spot from both preflop ranges' }
      : { key: 'spot', state: 'waiting', label: 'Build the spot from both preflop ranges' },
    libraryStep(progress),
    ...(library ? shownStreets(progress).map(street => streetStep(progress, street, nowMs)) : []),
    ...answerStep(progress),
    gradeStep(progress),
  ];
}

export function isSolving(progress: StudyProgress): boolean {
  // Without a spot the hand is still being read, which counts as work under way.
  return !progress.spot || shownStreets(progress).some(street => stateOf(progress, street) === 'solving');
}

/**
 * The flop is always shown. Turn and river join when the service reports on them or the spot plans
 * them, and filtering STREETS keeps them in playing order.
 */
const shownStreets = ({ streets, spot }: StudyProgress) =>
  STREETS.filter(street => street === 'flop' || streets?.streets?.[street] || spot?.streets?.includes(street));

const isFromLibrary = ({ library }: StudyProgress) => library !== undefined && library.result !== 'new';

/**
 * What the service reports about a street goes first. Without a report only the flop can be worked
 * out, from the library: a stored solve makes it ready, a new one means it is being solved.
 */
function stateOf(progress: StudyProgress, street: StudyStreet) {
  const told = progress.streets?.streets?.[street];
  if (told) return told;
  if (street !== 'flop' || !progress.library) return 'waiting';
  return isFromLibrary(progress) ? 'ready' : 'solving';
}

function libraryStep({ spot, library }: StudyProgress): StudyStepView {
  const key = 'library';
  if (!spot) return { key, state: 'waiting', label: 'Find a matching flop' };
  if (!library) return { key, state: 'active', label: 'Looking for a matching flop' };
  // Must come before the test for close, or a solve with other stacks would be shown as a plain
  // match.
  if (isNearbyStack(library)) {
    const detail = `Solved with ${library.usedStackBb}bb behind on the flop, you had ${library.actualStackBb}bb`;
    return { key, state: 'done', label: 'Using a nearby stack depth', detail };
  }
  if (library.result === 'exact' || library.result === 'close') {
    const detail = library.result === 'exact' ? 'Loaded the stored solve' : 'Loaded the closest stored solve';
    return { key, state: 'done', label: 'Matching flop ready', detail };
  }
  return { key, state: 'done', label: 'Solving this flop', detail: 'No stored solve yet, so we solve it now' };
}

function streetStep(progress: StudyProgress, street: StudyStreet, nowMs: number): StudyStepView {
  const word = STREET_WORDS[street];
  const card = street === 'flop' ? undefined : progress.streets?.cards?.[street];
  // Stamps in milliseconds. Either may be missing, so each use below checks first.
  const [since, readyAt] = [progress.at[`${street}Solving`], progress.at[`${street}Ready`]];
  const step = { key: street, ...(card && { card }) };
  switch (stateOf(progress, street)) {
    case 'ready': {
      // Leaves out decisions for which GradedDecisionLine would draw nothing.
      const grades = progress.grades?.[street]?.filter(({ graded, played }) => graded && played) ?? [];
      const done = { ...step, state: 'done' as const, grades };
      // A flop from the library was not solved during this wait, so it gets no time.
      if (street === 'flop' && isFromLibrary(progress)) return { ...done, label: 'Flop strategy ready' };
      // Stamps of 2000 and 3000 give 0:01.
      const time = since && readyAt ? formatElapsedClock(readyAt - since) : undefined;
      return { ...done, label: card ? `${word} {card} solved` : `Solved the ${street}`, time };
    }
    case 'solving': {
      // Exactly 20 seconds is not long yet, and an unknown start never is.
      const isLong = since !== undefined && nowMs - since > LONG_AFTER_MS;
      const detail = isLong ? 'This flop is taking longer than most. It is still solving.' : NEW_FLOP_TAKES;
      // The hint on how long it takes is about flops, so turn and river show only their clock.
      return {
        ...step,
        state: 'active',
        label: card ? `${word} {card} solving` : `Solving the ${street}`,
        detail: street === 'flop' ? detail : undefined,
        time: since === undefined ? undefined : formatElapsedClock(nowMs - since),
      };
    }
    case 'failed':
      // Done here means that nothing more will come, so the row stops spinning. stateOf still says
      // failed, which keeps gradeStep waiting.
      return { ...step, state: 'done', label: `The ${street} could not be solved` };
    default: {
      const label = card ? `${word} {card}` : `The ${street}`;
      return {
        ...step,
        state: 'waiting',
        label,
        detail: `Starts when the ${street === 'river' ? 'turn' : 'flop'} is solved`,
      };
    }
  }
}

function answerStep(progress: StudyProgress): StudyStepView[] {
  const { question, answer } = progress;
  // An empty list adds no row when spread into the steps.
  if (!question && !answer) return [];
  const street = (question ?? answer)?.street as StudyStreet | undefined;
  const key = 'answer';
  // A given answer is done whatever the state of its street. Before that, the question is active
  // once its street is ready and waits otherwise.
  if (answer?.answered)
    return [{ key, state: 'done', label: 'Answered your question', detail: answerDetail(answer.actions) }];
  if (street && stateOf(progress, street) === 'ready')
    return [{ key, state: 'active', label: 'Answering your question' }];
  return [{ key, state: 'waiting', label: 'Answer your question', detail: street && `Once the ${street} is solved` }];
}

/** "Call earns 1.2bb more than folding", "Check or bet 3.5bb" */
function answerDetail(actions: NonNullable<StudyProgress['answer']>['actions'] = []): string | undefined {
  // The frequency of 0 only fills a gap, since the action's own value is spread over it.
  const { best, equals, next } = answeredPlayOf(actions.map(action => ({ frequency: 0, ...action })));
  if (!best) return undefined;
  const words = capitalized([best, ...equals].map(play => play.words).join(' or '));
  // With several equally good plays the words just name them. With one best play, fold at 0 and
  // call at 1.2 give "Call earns 1.2bb more than folding".
  if (!next || equals.length > 0) return words;
  return `${words} earns ${formatStudyBb(next.lossBb)} more than ${gerundActionWords(next.words)}`;
}

function gradeStep(progress: StudyProgress): StudyStepView {
  // One shown street that is waiting, being solved or failed is enough to hold this back. The row
  // itself never becomes done.
  const isReady = progress.library && shownStreets(progress).every(street => stateOf(progress, street) === 'ready');
  const detail = gradesSoFar(progress);
  return isReady
    ? { key: 'grade', state: 'active', label: 'Scoring the hand', detail }
    : { key: 'grade', state: 'waiting', label: 'Score the hand', detail };
}

function gradesSoFar({ grades }: StudyProgress): string | undefined {
  const { count, mistakes, inaccuracies, lossBb } = summarizeStudyGrades(grades);
  // No graded decision means no detail, which differs from a hand graded without mistakes.
  if (count === 0) return undefined;
  if (mistakes + inaccuracies === 0) return 'No mistakes so far';
  return `${mistakesText({ mistakes, inaccuracies })} so far, −${formatStudyBb(lossBb)}`;
}

/**
 * "You all-in" would not read as a sentence. Other words already fit after "You".
 */
export const youActionWords = (words: string) => (words === 'all-in' ? 'go all-in' : words);
