import { expect, test } from 'vitest';
import {
  actionPastTenseOf,
  actionVerbOf,
  describePatternContext,
  describePatternLine,
  type LeakPattern,
  medianPatternSeverity,
  mistakeKindOf,
  patternHealthOf,
  patternReviewProgress,
  potTypeBadgeOf,
  potTypeToneOf,
  splitCards,
} from '.';

test('a kind of mistake is known by all its names', () => {
  const names = ['Checked Instead Of Barreling', 'passed-on-third-barrel', 'bluffed', 'constructor', null];
  const keys = names.map(name => mistakeKindOf(name).key);
  expect(keys).toEqual(['missed_aggression', 'missed_aggression', 'unknown', 'unknown', 'unknown']);
});

test.each([
  ['flop_check_raise', 'check raise'],
  ['facing cbet raise', 'facing cbet a raise'],
  ['river', null],
  [' Varied ', null],
  [undefined, null],
])('the line %s reads "%s"', (line, words) => expect(describePatternLine(line)).toBe(words));

test('what a pattern does not say is null', () => {
  expect([potTypeBadgeOf('sqz_caller'), potTypeToneOf('sqz_caller')]).toEqual(['SQUEEZE', 'hot']);
  expect([potTypeBadgeOf('xyz'), potTypeToneOf('xyz')]).toEqual(['XYZ', 'neutral']);
  expect(describePatternContext({ street: 'varied', potType: ' 3BP ' })).toEqual({
    ...{ street: null, streetBadge: null, line: null, discriminator: null },
    ...{ potType: '3-bet pot', potTypeBadge: '3-BET', potTypeTone: 'hot' },
  });
});

test.each<[string, LeakPattern, number | null]>([
  ['an odd number', { examples: [40, 10, 25].map(severity => ({ severity })) }, 25],
  ['an even number', { examples: [10, 20, 30, 45].map(severity => ({ severity })) }, 25],
  ['its own figure', { counts: { medianSeverity: '31' }, examples: [{ severity: 5 }] }, 31],
  ['nothing', { examples: [{}], counts: null }, null],
])('the median severity of %s', (_name, pattern, median) => expect(medianPatternSeverity(pattern)).toBe(median));

test('a pattern tells how far it is reviewed, and whether it still happens', () => {
  const examples = [7, '7', 9].map(handId => ({ handId }));
  expect(patternReviewProgress({ examples })).toEqual({ reviewed: 0, total: 2, ratio: 0 });
  const tell = (health: LeakPattern['health']) => patternHealthOf({ health })?.sentence(health!);
  expect(tell({ state: 'faded', sessionsSince: 4 })).toBe('Not in your last 4 playing days');
  expect(tell({ state: 'faded' })).toBe('Not in your recent play');
  expect(tell({ state: 'cured' })).toBeUndefined();
});

test('cards and actions are read from texts', () => {
  expect(splitCards('Ah Kd 7')).toEqual(['Ah', 'Kd']);
  expect([actionVerbOf('All-in 45'), actionPastTenseOf('All-in 45')]).toEqual(['allin', 'shoved']);
  expect([actionPastTenseOf('limp 1bb'), actionVerbOf('')]).toEqual(['limp', null]);
});
