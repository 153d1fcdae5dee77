/*
 * Checks the words a player reads while a hand is studied, and the chart helpers behind them.
 * progressAfter feeds events through applyStudyStep on a fake clock, one second apart, so the
 * times in the expected rows follow from the order of the events. told then flattens each step
 * into one string, which lets a whole list be compared at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { LibraryMatch } from '../../../bridge/service';
import type { ChartSpot } from '../../solves/handSolver';
import {
  applyStudyStep,
  newStudyProgress,
  type StudyProgress,
  type StudyStepEvent,
} from '../../studyRuns/studyProgress';
import { chartRangeNotes, heroCardsGridIndex, spotFacts } from '../preflop/chartRange';
import { isSolving, studySteps } from './studySteps';

beforeEach(() => void vi.useFakeTimers({ now: 1000 }));
afterEach(() => void vi.useRealTimers());

/**
 * The hero is in position, so the notes speak of the BB seat. The river is not among the streets,
 * so it gets a row only when an event names it.
 */
const SPOT: ChartSpot = {
  line: 'BTN opens, BB calls',
  gameType: 'cash',
  stackBb: 99.6,
  potBb: 5.5,
  potType: 'SRP',
  board: ['Th', '7d', '2h'],
  heroSide: 'ip',
  streets: ['flop', 'turn'],
  players: { oop: { seat: 'BB', range: [] }, ip: { seat: 'BTN', range: [] } },
};
/**
 * The default depths are equal, so a close result counts as a nearby stack only when a test passes
 * different ones.
 */
const library = (result: LibraryMatch['result'], used = 100, actual = 100) =>
  ({ result, usedStackBb: used, actualStackBb: actual }) satisfies LibraryMatch;

/** Each step comes a second after the one before. */
function progressAfter(...steps: object[]): StudyProgress {
  return steps.reduce<StudyProgress>((progress, step) => {
    vi.advanceTimersByTime(1000);
    return applyStudyStep(progress, { handId: '7', ...step } as StudyStepEvent);
  }, newStudyProgress());
}
const spot = { step: 'spot', ...SPOT };
const streets = (states: object, cards = {}) => ({ step: 'streets', streets: states, cards });

/**
 * Empty parts are left out. Cards and grades are not compared, and the label keeps its {card}
 * mark.
 */
const told = (progress: StudyProgress, nowMs = Date.now()) =>
  studySteps(progress, nowMs).map(({ state, label, detail, time }) =>
    [state, label, detail, time].filter(Boolean).join(' | '),
  );

test('the steps tell what is done, what is under way and what waits', () => {
  const begun = progressAfter();
  expect(told(begun)).toEqual([
    'active | Reading the hand',
    'waiting | Build the spot from both preflop ranges',
    'waiting | Find a matching flop',
    'waiting | Score the hand',
  ]);
  // Nothing is known yet, and reading the hand also counts as solving.
  expect(isSolving(begun)).toBe(true);

  const solving = progressAfter(spot, { step: 'library', ...library('new') });
  // The first two rows are skipped, as both are done once the spot is known. 50 seconds is past
  // the limit of 20, so the flop row changes its words and shows 0:50.
  expect(told(solving, solving.at.flopSolving! + 50_000).slice(2)).toEqual([
    'done | Solving this flop | No stored solve yet, so we solve it now',
    'active | Solving the flop | This flop is taking longer than most. It is still solving. | 0:50',
    'waiting | The turn | Starts when the flop is solved',
    'waiting | Score the hand',
  ]);
});

test('a solved hand tells its grades, and a street that failed counts as done', () => {
  const row = { graded: true, played: 'bet 3.5bb', best: 'check' };
  // The turn decision is both a mistake and an inaccuracy but is counted once, as a mistake. The
  // second flop decision has no grade, so its 9bb stay out of the sum: 3 + 0.456 gives 3.46.
  const progress = progressAfter(
    spot,
    { step: 'library', ...library('close', 100, 80) },
    streets({ flop: 'ready', turn: 'solving' }, { turn: '5c' }),
    streets({ flop: 'ready', turn: 'ready', river: 'failed' }, { turn: '5c' }),
    { step: 'graded', street: 'turn', decisions: [{ ...row, mistake: true, label: 'inaccuracy', evLossBb: 3 }] },
    { step: 'graded', street: 'flop', decisions: [{ ...row, label: 'inaccuracy', evLossBb: 0.456 }, { evLossBb: 9 }] },
    {
      step: 'answer',
      answered: true,
      street: 'turn',
      actions: [
        { words: 'fold', evBb: 0 },
        { words: 'call', evBb: 1.2 },
      ],
    },
  );
  // The turn took the one second between the two street events. The river row is done although it
  // failed, but scoring still waits, because it asks for streets that are ready.
  expect(told(progress).slice(2)).toEqual([
    'done | Using a nearby stack depth | Solved with 100bb behind on the flop, you had 80bb',
    'done | Flop strategy ready',
    'done | Turn {card} solved | 0:01',
    'done | The river could not be solved',
    'done | Answered your question | Call earns 1.2bb more than folding',
    'waiting | Score the hand | 1 mistake · 1 inaccuracy so far, −3.46bb',
  ]);
});

test('the charts of a spot say where they come from', () => {
  expect(spotFacts(SPOT)).toEqual(['Cash', '100bb effective', 'single-raised pot']);
  const labels = (match?: LibraryMatch) => chartRangeNotes({ ...SPOT, library: match }).map(({ label }) => label);
  expect(labels(library('close', 100, 80))).toEqual([
    'Ranges from the preflop charts',
    'BB plays the chart',
    '5.5bb in the pot on the flop',
    'Using a nearby stack depth',
  ]);
  expect(labels(library('close')).at(-1)).toBe('Matching flop ready');
  // Without a library match the last note drops out and three remain.
  expect(labels()).toHaveLength(3);
  const [charts] = chartRangeNotes({ ...SPOT, gameType: 'mtt', stackBb: 31.6 });
  expect(charts!.detail).toMatch(/^32bb tournament charts\. /);
});

// Covers a suited hand, the same ranks offsuit with the lower card first, a pair on the diagonal
// and input without two cards.
test.each([
  ['AhKh', 1],
  [['Kd', 'Ah'], 13],
  [{ card1: '7c', card2: '7d' }, 98],
  [['Ah'], -1],
  ['', -1],
])('%j stands at place %i of the grid', (cards, place) => {
  expect(heroCardsGridIndex(cards)).toBe(place);
});
