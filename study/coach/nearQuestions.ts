import type { BettingStreet } from '../../handHistory/handRecord';
import type { AskedSubject, CoachQuestion } from './question/coachQuestion';

/** How a message can be taken: what it asks, and the decision that it asks it of. Null where the questions tell that themselves. */
export type Way = { questions: readonly CoachQuestion[]; decision: number | null };

/** What is often meant where something near it was heard. */
const NEAR: readonly Exclude<AskedSubject, 'talk'>[] = [
  ...(['choice', 'options', 'equity', 'bluffs', 'standing', 'verdict', 'comparison', 'sizing'] as const),
  ...(['reply', 'replyHands', 'hisReason', 'rangeAdvantage', 'opponentRange', 'bettingRange', 'nextCards'] as const),
];

/**
 * How else a message may be taken than it was read: of another decision, in one of its other `meanings`, without a hand, play or card that
 * was heard in it, and as another question about the same play.
 */
export function nearQuestions(
  read: readonly CoachQuestion[],
  meanings: readonly (readonly CoachQuestion[])[],
  streets: readonly BettingStreet[],
): Way[] {
  const about = read.some(({ talk }) => !talk) ? read.filter(({ talk }) => !talk) : (meanings[0] ?? []);
  const [first] = about;
  if (!first) return [];
  const others = [
    ...meanings,
    ...NEAR.filter(subject => subject !== first.subject).map(subject => [{ ...first, subject }]),
    ...(first.holdings.length > 0 ? [[{ ...first, holdings: [] }]] : []),
    ...(first.actions.length > 0 ? [[{ ...first, actions: [] }]] : []),
    ...(first.condition ? [[{ ...first, condition: null }]] : []),
    ...(first.card ? [[{ ...first, card: null }]] : []),
  ];
  return [
    ...streets.map((_, place) => ({
      questions: about.map(question => ofDecision(question, place, streets)),
      decision: place,
    })),
    ...others.map(questions => ({ questions, decision: null })),
  ];
}

const ofDecision = (question: CoachQuestion, place: number, streets: readonly BettingStreet[]): CoachQuestion => ({
  ...question,
  streets: question.streets.length === 1 ? [streets[place]!] : question.streets,
  chancesAt: streets.map((_, other) => (other === place ? 1 : 0)),
  // A figure may have pointed elsewhere.
  figures: [],
});
