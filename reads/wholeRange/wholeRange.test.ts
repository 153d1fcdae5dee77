import { expect, test } from 'vitest';
import { createRandom } from '../../testing/hands/random';
import { writeNodeRead } from '../../testing/writtenNodeRead';
import { rangeClassKey, summarizeComboClasses } from './rangeClasses';
import { buildRangeReadContext, type RangeReadContext, rangeRegister } from './rangeContext';
import { identityIn, type RangeIdentity } from './rangeMechanisms';
import { buildRangeReads, type RangeStory, tellRange } from './rangeReads';
import { responseHeadline, responsePhrase } from './responses';

const random = createRandom(7);
const ALL = Array.from({ length: 1500 }, () => {
  const it = buildRangeReadContext(writeNodeRead(random), 'BTN', 'BB');
  const told = tellRange(it.read, 'BTN', 'BB');
  return { it, told, identity: told.identity };
});
const voiceOf = ({ voice }: RangeIdentity) => voice.map(({ s }) => s).join('');

/** What a text says, and when it is true. */
test.each<[says: RegExp, holds: (it: RangeReadContext) => boolean]>([
  [/BTN .*holds more (of the )?strong hands|and more of the strong made hands, so/, it => it.strongAdv > 0],
  [/BB has the stronger hands/, it => it.strongAdv < 0],
  [/price is (small|cheap)/, it => it.read.price!.requiredEq <= 0.25],
  [/win too rarely for this price|pay this price/, it => it.read.price!.requiredEq > 0.25],
  [/takes the pot more often than not/, it => it.toBet!.share >= 0.5],
  [/(gives up|folds) often enough/, it => it.toBet!.share >= 0.5],
  [/much of this range beats him/, it => it.read.rangeEquity === null || it.read.rangeEquity > 0.45],
  [/draws a bet most of the time/, it => it.toCheck!.share > 0.5],
  [/one pair at best|rarely has better than one pair/i, it => it.axes.villainShape.value! < 0.08],
  [/near-even frequencies/, it => it.lead.freq - it.second!.freq <= 0.2],
])('%s is said only where it is so', (says, holds) => {
  const said = ALL.filter(({ identity }) =>
    says.test(
      [identity.qualifier, voiceOf(identity), ...[...identity.evidence.values()].map(({ text }) => text)].join(' '),
    ),
  );
  expect(said.length).toBeGreaterThan(0);
  expect(said.filter(({ it }) => !holds(it)).map(({ identity }) => voiceOf(identity))).toEqual([]);
});

test('what a range earns with its actions is never compared', () => {
  const texts = ALL.flatMap(({ told: { identity, reads } }: { told: RangeStory }) => [
    identity.qualifier,
    voiceOf(identity),
    ...[...identity.evidence.values()].map(({ text }) => text),
    ...reads.map(({ gist }) => gist),
  ]);
  expect(texts.filter(text => /\bEV\b|earns/.test(text))).toEqual([]);
});

test('a close range hears no story that is only for clear ones', () => {
  const clearOnly = ['range_bet', 'polar_attack', 'press_edge', 'check_into_strength', 'sorted_split'];
  const told = new Set(
    ALL.filter(({ identity }) => identity.register === 'close').map(({ identity }) => identity.mech),
  );
  expect(clearOnly.filter(mech => told.has(mech as RangeIdentity['mech']))).toEqual([]);
  expect([...told].filter(mech => mech.startsWith('split_')).length).toBeGreaterThan(3);
});

test.each([
  ['one action', [[1, 5]], 'clear'],
  [
    'a chip apart',
    [
      [0.8, 5],
      [0.2, 4],
    ],
    'close',
  ],
  [
    'three chips apart',
    [
      [0.8, 5],
      [0.2, 2],
    ],
    'lean',
  ],
  [
    'five chips apart',
    [
      [0.8, 5],
      [0.2, 0],
    ],
    'clear',
  ],
  [
    'without values',
    [
      [0.8, null],
      [0.2, 4],
    ],
    'clear',
  ],
  [
    'no action above the others',
    [
      [0.6, 9],
      [0.4, 0],
    ],
    'close',
  ],
] as const)('%s: the range is %s', (_name, mix, register) => {
  expect(rangeRegister(mix.map(([freq, ev]) => ({ freq, ev })))).toBe(register);
});

const { it: ANY } = ALL.find(({ it }) => it.read.actor === 'ip')!;
test.each<[equity: number | null, nuts: [number, number], strong: number, label: string | null, dir?: 'up' | 'down']>([
  [0.53, [0, 0], 0, 'BTN: range advantage', 'up'],
  [0.52, [0, 0], 0, null],
  [0.44, [0, 0], 0, 'BB: range advantage', 'down'],
  // Whoever is clearly ahead leads, whatever the best hands say.
  [0.44, [0.09, 0.02], 0, 'BB: range advantage', 'down'],
  [0.51, [0.09, 0.02], 0, 'BTN: nut advantage', 'up'],
  [null, [0, 0], 0.1, 'BTN: range advantage', 'up'],
  [null, [0.02, 0.09], 0.03, null],
])('equity of %s with nuts of %s: %s', (rangeEquity, [heroNut, villNut], strongAdv, label, dir) => {
  const it = { ...ANY, heroNut, villNut, strongAdv, read: { ...ANY.read, rangeEquity } };
  const edge = buildRangeReads(it, '').find(({ icon }) => icon === 'range_edge');
  expect([edge?.label ?? null, edge?.dir]).toEqual([label, dir]);
  const [, own, other] = /are ([\d.]+)% of .* and ([\d.]+)% of/.exec(edge?.gist ?? '') ?? [];
  if (own) expect(Number(own)).toBeGreaterThanOrEqual(Number(other));
  if (edge && rangeEquity !== null) {
    expect(edge.gist).toContain(`${Math.round(Math.max(rangeEquity, 1 - rangeEquity) * 100)}% equity against`);
  }
});

test.each([
  [{ fold: 0.75, call: 0.25 }, 'usually folds, sometimes calls'],
  [{ fold: 0.55, call: 0.45 }, 'folds about half the time'],
  [{ raise: 1 }, 'always raises'],
  [{}, ''],
])('%o is "%s"', (shares, phrase) => {
  expect(responsePhrase(shares, 'bet')).toBe(phrase);
});

test('the headline of an answer goes by its raises first', () => {
  const region = (tag: `${'fold' | 'raise' | 'stab'}:air`, share: number) => ({
    tag,
    share,
    removed_share: 0,
    refs: [],
  });
  const regions = [region('fold:air', 0.65), region('raise:air', 0.2)];
  expect(responseHeadline({ kind: 'bet', regions })).toEqual({
    head: 'He comes back on top a fair bit of the time.',
    aside: 'continues 35%',
  });
  expect(responseHeadline({ kind: 'check', regions: [region('stab:air', 0.4)] })).toEqual({
    head: 'He stabs nearly half the time.',
    aside: 'stabs 40%',
  });
});

test.each([
  ['ace_high+second_nut_flush_draw+gutshot', 'draw', 'draw:combo'],
  ['ace_high+backdoor_flush_draw', 'draw', 'no_pair'],
  ['jack_high+open_ended', 'draw', 'draw:open_ended'],
  ['top_pair+gutshot', 'pair', 'top_pair'],
  ['queen_high', 'air', 'no_pair'],
  ['ace_high', 'air', 'ace_high'],
] as const)('%s counts as %s', (desc, tier, key) => {
  expect(rangeClassKey(desc, tier)).toBe(key);
});

test('hands are summed up by the classes that most of them have', () => {
  const group = (desc: string, count: number) => ({
    desc,
    tier: 'pair' as const,
    share: 0,
    combos: Array.from({ length: count }, (_, place) => desc + place),
  });
  const sum = (...groups: ReturnType<typeof group>[]) =>
    summarizeComboClasses(
      groups.flatMap(({ combos }) => combos),
      groups,
    );
  expect([
    sum(group('top_pair', 9)),
    sum(group('top_pair', 60), group('set', 40)),
    sum(group('set', 9), group('top_pair', 1)),
  ]).toEqual(['Almost all top pair.', 'Almost all top pair and sets.', 'Almost all sets.']);
  expect(summarizeComboClasses(['AhKh'], [group('set', 2)])).toBeNull();
});

test('the last story always holds', () => {
  expect(ALL.filter(({ it }) => !identityIn(it).headline)).toEqual([]);
});
