/*
 * Checks how patterns from the service are read, put into words, ordered and matched to hands. The
 * cases lean towards odd input: nulls, numbers as text, unknown names, stray spaces and mixed
 * case. The tests share no state and call the functions directly with small literal objects, so
 * they can run in any order.
 */
import { expect, test } from 'vitest';
import {
  actionPastTenseOf,
  actionVerbOf,
  describePatternContext,
  describePatternLine,
  type LeakPattern,
  matchDecisionPoint,
  medianPatternSeverity,
  mistakeKindOf,
  patternEntriesOf,
  patternHealthOf,
  patternReviewProgress,
  potTypeBadgeOf,
  potTypeToneOf,
  splitCards,
  variedOrder,
} from '.';

test('a kind of mistake is known by all its names', () => {
  const names = ['Checked Instead Of Barreling', 'passed-on-third-barrel', 'bluffed', 'constructor', null];
  // "bluffed" has no alias, and "constructor" must not hit an inherited object member. Both end as
  // unknown, as does null.
  const keys = names.map(name => mistakeKindOf(name).key);
  expect(keys).toEqual(['missed_aggression', 'missed_aggression', 'unknown', 'unknown', 'unknown']);
});

// The street is cut from the first line. A line that names only a street, a varied one and a
// missing one all read null.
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
  // " 3BP " is trimmed and lowered before the lookup. The fields left out must come back as null,
  // which toEqual does not take for undefined.
  expect(describePatternContext({ street: 'varied', potType: ' 3BP ' })).toEqual({
    street: null,
    streetBadge: null,
    line: null,
    discriminator: null,
    potType: '3-bet pot',
    potTypeBadge: '3-BET',
    potTypeTone: 'hot',
  });
});

// Sorted, 40, 10, 25 has 25 in its middle; of 10, 20, 30, 45 the middle two average (20 + 30) / 2
// = 25. A figure from the service wins over the examples, even as text. A null severity must not
// count as 0.
test.each<[string, LeakPattern, number | null]>([
  ['an odd number', { examples: [40, 10, 25].map(severity => ({ severity })) }, 25],
  ['an even number', { examples: [10, 20, 30, 45].map(severity => ({ severity })) }, 25],
  ['its own figure', { counts: { medianSeverity: '31' }, examples: [{ severity: 5 }] }, 31],
  ['nothing', { examples: [{}], counts: null }, null],
  ['a service that writes null', { examples: [{ severity: null }], counts: { medianSeverity: null } }, null],
])('the median severity of %s', (_name, pattern, median) => expect(medianPatternSeverity(pattern)).toBe(median));

test('a pattern tells how far it is reviewed, and whether it still happens', () => {
  // The ids 7 and "7" are one hand, since ids are compared as text. That leaves a total of 2.
  const examples = [7, '7', 9].map(handId => ({ handId }));
  expect(patternReviewProgress({ examples })).toEqual({ reviewed: 0, total: 2, ratio: 0 });
  const tell = (health: LeakPattern['health']) => patternHealthOf({ health })?.sentence(health!);
  expect(tell({ state: 'faded', sessionsSince: 4 })).toBe('Not in your last 4 playing days');
  expect(tell({ state: 'faded' })).toBe('Not in your recent play');
  // A state that the table lacks gives null, and the optional call turns that into undefined.
  expect(tell({ state: 'cured' })).toBeUndefined();
});

test('cards and actions are read from texts', () => {
  // Cards are read in pairs of characters once the spaces are gone, so the lone "7" at the end is
  // dropped.
  expect(splitCards('Ah Kd 7')).toEqual(['Ah', 'Kd']);
  expect([actionVerbOf('All-in 45'), actionPastTenseOf('All-in 45')]).toEqual(['allin', 'shoved']);
  expect([actionPastTenseOf('limp 1bb'), actionVerbOf('')]).toEqual(['limp', null]);
});

test('the dearest pattern stands first, whatever list it is from', () => {
  const [cheap, dear] = [4, 9].map(lossBb => ({ lossBb }));
  const names = (answer: object) => patternEntriesOf(answer).map(({ pattern }) => pattern.lossBb);
  expect(names({ patterns: [cheap], practicePatterns: [dear] })).toEqual([9, 4]);
  // A single pattern without a cost stops the sorting altogether, and the order of the lists
  // remains.
  expect(names({ patterns: [cheap, {}], practicePatterns: [dear] })).toEqual([4, undefined, 9]);
});

test('all lists of the service are one, with those from practice last', () => {
  const [often, drilled, practised] = ['a', 'b', 'c'].map(groupId => ({ groupId }));
  const answer = { patterns: [often!], spotDrillPatterns: null, practicePatterns: [practised!] };
  const entries = [
    { pattern: often, isPractice: false },
    { pattern: practised, isPractice: true },
  ];
  // The same answer must read alike whether it comes bare or inside a data envelope.
  expect([patternEntriesOf(answer), patternEntriesOf({ data: answer })]).toEqual([entries, entries]);
  expect(patternEntriesOf({ spotDrillPatterns: [drilled!] })).toEqual([{ pattern: drilled, isPractice: true }]);
  expect(patternEntriesOf(null)).toEqual([]);
});

test.each([
  ['flop flop flop turn', 6, 'flop flop turn flop'],
  ['flop flop flop flop turn river', 4, 'flop flop turn flop'],
  ['varied varied varied river varied', 6, 'varied varied river varied varied'],
  ['turn turn turn', Number.NaN, 'turn turn turn'],
])('the streets %s are shown as varied as they can be', (streets, count, shown) => {
  // After two flops the turn is pulled forward, and the flop that waited follows it. "varied" is
  // never pulled forward itself, but a run of it can be broken, here by the river. With turns
  // alone there is nothing to pull forward. NaN as the count shows all items.
  const patterns = streets.split(' ').map(street => ({ street }));
  expect(
    variedOrder(patterns, count)
      .map(({ street }) => street)
      .join(' '),
  ).toBe(shown);
});

test('an example is found in its hand, also when that was analysed anew', () => {
  // The streets are in capitals, and the last snapshot has its action only under snapshotInput, so
  // both ways of reading it are used.
  const hand = {
    decisionPointIndices: [
      { actionIndex: 3, snapshotIndex: 0, street: 'FLOP' },
      { actionIndex: 9, snapshotIndex: 1, street: 'TURN' },
      { actionIndex: 12, snapshotIndex: 2, street: 'TURN' },
    ],
    snapshots: [{ heroAction: 'call' }, { heroAction: 'bet 4bb' }, { snapshotInput: { heroAction: 'allin' } }],
  };
  const find = (example: object) => matchDecisionPoint(hand, example);
  expect(find({ snapshotIndex: 1 })).toEqual({ actionIndex: 9, snapshotIndex: 1, matchedBy: 'snapshotIndex' });
  // No decision has snapshot 8, so street and action decide. Two decisions are on the turn, and
  // "All-In" fits only the second, by its nested action.
  expect(find({ snapshotIndex: 8, street: 'turn', actual: 'All-In' })).toMatchObject({
    actionIndex: 12,
    matchedBy: 'street+action',
  });
  // Without an action to compare, the first decision on that street is taken, which is 9.
  expect(find({ snapshotIndex: 8, street: ' Turn' })).toMatchObject({ actionIndex: 9, matchedBy: 'street' });
  expect([find({ street: 'river' }), matchDecisionPoint({}, {}), matchDecisionPoint(hand, null)]).toEqual([
    null,
    null,
    null,
  ]);
});
