/*
 * Turns the solver's choice in a spot into short questions for the coach, either a few to pick
 * from or one to open with. Both ways look up the first word of an action, so 'bet 18' is found
 * under 'bet', and a word that a table lacks yields no question.
 */
import type { DrillSpot } from '../../../drills/drillSpot';
import { frequencyOf, solverChoiceOf, spotActionsOf } from '../../../drills/grading';

const WHY: Record<string, string> = {
  bet: 'Why bet here?',
  raise: 'Why bet here?',
  'all-in': 'Why go all-in?',
  check: 'Why check?',
  x: 'Why check?',
  call: 'Why call?',
  fold: 'Why fold?',
};
const WHAT_ABOUT: Record<string, string> = {
  check: 'What about checking?',
  x: 'What about checking?',
  bet: 'What about betting?',
  raise: 'What about betting?',
  fold: 'Should I ever fold?',
};
const INSTEAD: Record<string, string> = {
  bet: 'When should I check instead?',
  check: 'When should I bet instead?',
  x: 'When should I bet instead?',
};
// The first that the concept's slug contains counts. Who is facing a c-bet can't check.
const OF_CONCEPT: { part: string; question: (play: string) => string | undefined }[] = [
  { part: 'facing', question: () => 'What hands should I raise?' },
  { part: 'cbet', question: play => INSTEAD[play] },
  { part: '3bp', question: () => 'How does the 3bet change things?' },
];
const MOST_QUESTIONS = 3;

/** What one may want to know about a spot. */
export function suggestDrillQuestions(spot: DrillSpot): string[] {
  const choice = solverChoiceOf(spot);
  const other = spotActionsOf(spot).find(action => action.action !== choice?.action && frequencyOf(action) >= 10);
  const play = firstWord(choice?.action);
  // The order is the priority. Gaps are removed before the cut, so the blockers come in only when
  // an earlier question is missing: a pure check in a 'cbet-ip' spot has no other action and ends
  // with them.
  return [
    WHY[play],
    WHAT_ABOUT[firstWord(other?.action)],
    OF_CONCEPT.find(({ part }) => spot.concept?.includes(part))?.question(play),
    'Explain the blockers',
  ]
    .filter(question => question !== undefined)
    .slice(0, MOST_QUESTIONS);
}

const PLAYS: Record<string, string> = {
  fold: 'a fold',
  check: 'a check',
  x: 'a check',
  call: 'a call',
  bet: 'a bet',
  raise: 'a raise',
  'all-in': 'an all-in',
  allin: 'an all-in',
  jam: 'an all-in',
  shove: 'an all-in',
};

/** The first question of somebody who has never asked: "Why is this a fold?" */
export function coachNudgeQuestion(spot: DrillSpot): string | null {
  const play = PLAYS[firstWord(solverChoiceOf(spot)?.action)];
  return play ? `Why is this ${play}?` : null;
}

/**
 * Takes undefined as well, so a spot without a solver choice ends in a failed lookup and not in an
 * exception.
 */
const firstWord = (action = '') => action.split(' ')[0]!.toLowerCase();
