import { expect, test } from 'vitest';
import { citationSourcesPhrase, planCitationDetails, planCitationSummary, planEvidenceLine } from './planCitation';
import {
  findPlanBlock,
  lastCompletedPlan,
  type PlanBlock,
  planBlockKey,
  planBlockProgress,
  planBlockState,
  planBlockStreet,
  planBlockTitle,
  planCorrectionPhrase,
  planProgress,
} from './trainingPlan';

const block = (key: string, handsPlayed = 0, rest: Partial<PlanBlock> = {}): PlanBlock => ({
  ...{ key, handsPlayed, handsToComplete: 5 },
  ...rest,
});

test('a block is done from its target on, and never without one', () => {
  expect(planBlockProgress(block('a', 7))).toEqual({ played: 7, target: 5, done: true, fraction: 1 });
  expect(planBlockProgress({ key: 'a', handsPlayed: 7 })).toEqual({ played: 7, target: 0, done: false, fraction: 0 });
  expect(planBlockProgress({ key: 'a', handsPlayed: '4' as never }).played).toBe(4);
});

test('the first block that is not done is the active one', () => {
  const blocks = [block('a', 2), block('b', 5), block('c', 4)];
  const progress = planProgress(blocks);
  expect(blocks.map((one, index) => planBlockState(one, index, progress))).toEqual(['active', 'done', 'todo']);
  expect(planProgress([])).toMatchObject({ total: 0, done: 0, activeIndex: -1, complete: false });
});

test('a drill finds its block again, also when the plan is finished', () => {
  const signature = { axis: 'overfold', handFunction: 'overpair' };
  expect(planBlockKey(signature)).toBe('overfold|overpair|any');
  expect(planBlockKey({ axis: 'overfold' })).toBeNull();
  const next = { eligible: true, title: 'Next', blocks: [block('new')] };
  const lastCompleted = { title: 'Old', blocks: [block('overfold|overpair|any', 6), block('other', 5)] };
  const plan = { ...next, cycle: { lastCompleted } };
  expect(findPlanBlock(plan, signature)).toMatchObject({ index: 0, total: 2, next: null, nextPlan: { title: 'Next' } });
  expect(lastCompletedPlan(plan)).toMatchObject({ title: 'Old', reps: 11 });
  expect(lastCompletedPlan({ ...plan, blocks: [block('new', 1)] })).toBeNull();
  expect(lastCompletedPlan({ ...plan, eligible: false })).toMatchObject({ next: null });
});

test('a block is told in words', () => {
  expect(planBlockTitle(block('a', 0, { handLabel: 'solid Bluff catchers' }))).toBe('Solid Bluff catchers');
  expect([planBlockStreet({ street: 'TURN' }), planBlockStreet({ street: 'preflop' })]).toEqual(['turn', 'any street']);
  const phraseOf = (correct: string, mistake: string) =>
    planCorrectionPhrase(block('a', 0, { answers: { correct, mistake } }));
  expect(phraseOf('call', 'fold')).toBe('Continue where you have been folding');
  expect(phraseOf('call', 'check')).toBeNull();
});

test('a block says where it comes from', () => {
  const citing = (confirmed: object[], provisionalCount = 0) =>
    block('a', 0, { citation: { confirmed, provisionalCount } });
  const pattern = { title: 'Folding too often', examples: 4, health: 'chronic', sources: ['session', 'drill'] };
  expect(planCitationSummary(citing([pattern]))).toBe('“Folding too often”');
  expect(planCitationSummary(citing([pattern, {}], 1))).toBe('2 confirmed patterns');
  expect(planCitationDetails(citing([pattern, {}], 1))).toEqual([
    { title: 'Folding too often', meta: '4 times · chronic · in your games and drills' },
    { title: 'Recurring pattern', meta: '' },
    { title: '1 single mistake', meta: 'logged from your hands and drills' },
  ]);
  expect(planCitationSummary(citing([], 2))).toBe('2 recent mistakes');
  expect([planCitationSummary(citing([{}])), planCitationSummary(block('a'))]).toEqual([null, null]);
  expect([['spot-drill'], ['session'], []].map(citationSourcesPhrase)).toEqual(['in drills', 'in your games', null]);
  expect(planEvidenceLine({ confirmed: 2, provisional: 1 })).toBe(
    'Built from your confirmed patterns and recent mistakes',
  );
  expect(planEvidenceLine({ confirmed: 0 })).toBeNull();
});
