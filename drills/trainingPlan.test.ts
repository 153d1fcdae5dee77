/*
 * Pins down how a training plan is read: which block a drill belongs to, how far each block and
 * the plan are, and how blocks and their evidence are put into words. The plans are small literals
 * made with `block`, so each case shows the few fields it depends on. Several cases turn on the
 * change from a finished plan to the next one, which happens with the first hand played in the new
 * plan.
 */
import { expect, test } from 'vitest';
import { citationSourcesPhrase, planCitationDetails, planCitationSummary, planEvidenceLine } from './planCitation';
import {
  findPlanBlock,
  lastCompletedPlan,
  type PlanBlock,
  planBlockProgress,
  planBlockState,
  planBlockStreet,
  planBlockTitle,
  planCorrectionPhrase,
  planProgress,
  type TrainingPlan,
} from './trainingPlan';
import { userChannel } from './userChannel';

/**
 * Five hands complete a block here, and `rest` can override any field.
 */
const block = (key: string, handsPlayed = 0, rest: Partial<PlanBlock> = {}): PlanBlock => ({
  key,
  handsPlayed,
  handsToComplete: 5,
  ...rest,
});
const signature = { axis: 'calls', handFunction: 'overpair', context: { street: 'turn' } };
/**
 * The key that belongs to `signature`: axis, hand function and street, joined by bars.
 */
const KEY = 'calls|overpair|turn';
/**
 * Its first block has no hands played, yet it counts as completed because it stands under
 * `lastCompleted`.
 */
const finished = { title: 'Old', axis: 'calls', blocks: [block('x'), block(KEY, 5)] };

// The place is the index of the block, the number of blocks in its plan and the key of the one
// after it. In the second case the block is found in the finished plan, so 1 and 2 count the
// blocks there, and nothing follows the last one. One hand played in "y" is enough to make the
// third case null.
test.each<[string, TrainingPlan, place: [index: number, total: number, next: string | undefined] | null]>([
  ['in the plan', { blocks: [block(KEY), block('y')] }, [0, 2, 'y']],
  [
    'in the plan before',
    { eligible: true, blocks: [block('y')], cycle: { lastCompleted: finished } },
    [1, 2, undefined],
  ],
  [
    'which is over once the next one has begun',
    { eligible: true, blocks: [block('y', 1)], cycle: { lastCompleted: finished } },
    null,
  ],
  ['nowhere', {}, null],
])('the block of a drill is found %s', (_name, plan, place) => {
  const match = findPlanBlock(plan, signature);
  expect(match && [match.index, match.total, match.next?.key]).toEqual(place);
  // A signature with only an axis finds nothing, even where a block has a key with the hand
  // function left blank.
  expect(findPlanBlock({ blocks: [block('calls||any')] }, { axis: 'calls' })).toBe(null);
});

test('without a target a block is never done, and an unknown street is any', () => {
  // Seven hands of five still give a fraction of 1, so a bar never runs over. `played` keeps the
  // real count.
  expect(planBlockProgress(block('x', 7))).toEqual({ played: 7, target: 5, done: true, fraction: 1 });
  expect(planBlockProgress({ key: 'x', handsPlayed: 3 })).toEqual({ played: 3, target: 0, done: false, fraction: 0 });
  expect(['RIVER', 'preflop', undefined].map(street => planBlockStreet({ street }))).toEqual([
    'river',
    'any street',
    'any street',
  ]);
  // Both the bar and the colon become hyphens in the channel name.
  expect(userChannel('local|anna:7')).toBe('user-local-anna-7');
});

test('the first block that is not done is the active one', () => {
  const blocks = [block('a', 2), block('b', 5), block('c', 4)];
  const progress = planProgress(blocks);
  // Only the order decides: "c" has 4 of 5 hands and still waits, because "a" with 2 comes first.
  expect(blocks.map((one, index) => planBlockState(one, index, progress))).toEqual(['active', 'done', 'todo']);
  // An empty plan is not complete, although no block in it is left to do.
  expect(planProgress([])).toMatchObject({ total: 0, done: 0, activeIndex: -1, complete: false });
});

test('a finished plan stays until the next one is begun', () => {
  const plan = { eligible: true, title: 'Next', blocks: [block('new')], cycle: { lastCompleted: finished } };
  // The finished plan has blocks with 0 and 5 hands played, and 5 is what `reps` must say.
  expect(lastCompletedPlan(plan)).toMatchObject({ title: 'Old', reps: 5, next: { title: 'Next' } });
  expect(lastCompletedPlan({ ...plan, blocks: [block('new', 1)] })).toBeNull();
  // Without eligibility the old plan still shows, but no next one is offered.
  expect(lastCompletedPlan({ ...plan, eligible: false })).toMatchObject({ title: 'Old', next: null });
});

test('a block is told in words', () => {
  // Only the first letter is raised. The rest of the label stays as it is written.
  expect(planBlockTitle(block('a', 0, { handLabel: 'solid Bluff catchers' }))).toBe('Solid Bluff catchers');
  const phraseOf = (correct: string, mistake: string) =>
    planCorrectionPhrase(block('a', 0, { answers: { correct, mistake } }));
  expect(phraseOf('call', 'fold')).toBe('Continue where you have been folding');
  // Not every pair of answers has a phrase, so callers must be ready for null.
  expect(phraseOf('call', 'check')).toBeNull();
});

test('a block says where it comes from', () => {
  const citing = (confirmed: object[], provisionalCount = 0) =>
    block('a', 0, { citation: { confirmed, provisionalCount } });
  const pattern = { title: 'Folding too often', examples: 4, health: 'chronic', sources: ['session', 'drill'] };
  expect(planCitationSummary(citing([pattern]))).toBe('“Folding too often”');
  // From two confirmed patterns on, the summary gives their number in place of a title, and the
  // single mistake goes unmentioned. The details below do list it, after the patterns.
  expect(planCitationSummary(citing([pattern, {}], 1))).toBe('2 confirmed patterns');
  expect(planCitationDetails(citing([pattern, {}], 1))).toEqual([
    { title: 'Folding too often', meta: '4 times · chronic · in your games and drills' },
    { title: 'Recurring pattern', meta: '' },
    { title: '1 single mistake', meta: 'logged from your hands and drills' },
  ]);
  expect(planCitationSummary(citing([], 2))).toBe('2 recent mistakes');
  // One confirmed pattern without a title gives no summary, just like a block without a citation.
  expect([planCitationSummary(citing([{}])), planCitationSummary(block('a'))]).toEqual([null, null]);
  // "spot-drill" reads the same as "drill", and an empty list gives null rather than an empty
  // phrase.
  expect([['spot-drill'], ['session'], []].map(citationSourcesPhrase)).toEqual(['in drills', 'in your games', null]);
  expect(planEvidenceLine({ confirmed: 2, provisional: 1 })).toBe(
    'Built from your confirmed patterns and recent mistakes',
  );
  expect(planEvidenceLine({ confirmed: 0 })).toBeNull();
});
