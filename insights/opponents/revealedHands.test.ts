import { expect, test } from 'vitest';
import { besideOthers } from '../../testing/spotRows';
import type { ShowdownByLine, ShowdownExample, ShowdownLine } from '../patternsContext';
import { buildVillainInsights } from './dossierInsights';
import {
  buildLimpPatternReads,
  buildPreflopRangeReads,
  buildShowdownLineReads,
  buildShowdownQualityRead,
} from './revealedHands';

const RANKS = '23456789TJQKA';

/** So many hands of one kind that came to showdown by a line, each with a decision after every step of it. */
function shown(handLabel: string, hands: number, line: string, example: Partial<ShowdownExample> = {}): ShowdownByLine {
  const [rank1, rank2] = [...handLabel].map(rank => RANKS.indexOf(rank) + 2) as [number, number];
  const steps = line.split('>');
  const prefixes = steps.map((_step, place) => steps.slice(0, place + 1).join('>'));
  return {
    aggregated: prefixes.map(
      linePrefix =>
        ({ linePrefix, handLabel, rank1, rank2, suited: 0, hands, showdowns: hands * 2 }) as unknown as ShowdownLine,
    ),
    examples: Array.from({ length: hands }).flatMap((_hand, index) =>
      prefixes.toReversed().map(linePrefix => ({
        handId: 100 - index,
        linePrefix,
        handLabel,
        boardCards: [],
        madeHand: 'air',
        resultBb: -12.4,
        villainCards: [`${handLabel[0]}h`, `${handLabel[1]}c`],
        ...example,
      })),
    ) as ShowdownExample[],
  };
}

const together = (...parts: ShowdownByLine[]): ShowdownByLine => ({
  aggregated: parts.flatMap(({ aggregated }) => aggregated),
  examples: parts.flatMap(({ examples }) => examples),
});

const RAISED = '1:5>20:4>50:4';

test('a single bad hand, played to the river, says nothing about a range', () => {
  const once = shown('72o', 1, RAISED);
  expect([...buildPreflopRangeReads(once), ...buildShowdownLineReads(once)]).toEqual([]);
});

test('ten of them do, and each is named once', () => {
  const [wide] = buildPreflopRangeReads(shown('72o', 10, RAISED));
  expect(wide).toMatchObject({
    key: 'preflop-range-wide',
    evidence: { primaryMetric: { value: 100, opps: 10 }, stability: { opps: 10 } },
  });
  expect(wide!.score).toBeCloseTo(0.8 * Math.sqrt(10));
  expect(wide!.evidence.supportingSlices[0]!.bucketLabel).toBe('7h-2c, 7h-2c, 7h-2c');

  const lines = buildShowdownLineReads(shown('72o', 10, RAISED));
  expect(lines.map(({ key }) => key)).toEqual(['showdown-line-1:5>20:4', `showdown-line-${RAISED}`]);
  const labels = lines[0]!.evidence.supportingSlices.map(({ bucketLabel }) => bucketLabel);
  expect(labels).toEqual([
    Array(3).fill('7h-2c (a pair below the top card, or nothing, lost 12 BB)').join(' | '),
    '72o (10×)',
  ]);
});

test.each<[string, ShowdownByLine, string[]]>([
  ['raises with the best', shown('AKo', 10, RAISED), ['preflop-range-tight']],
  ['a call of a raise is no raise', shown('72o', 10, '2:3>22:3'), []],
  ['limps as a trap', together(shown('AA', 3, '10:3'), shown('98o', 17, '10:3')), ['limp-trap']],
  ['one pair of aces is no trap', together(shown('AA', 1, '10:3'), shown('98o', 9, '10:3')), []],
  ['limps with anything', shown('J4o', 10, '10:3>22:3'), ['limp-wide']],
])('%s', (_name, showdowns, keys) => {
  const reads = [...buildPreflopRangeReads(showdowns), ...buildLimpPatternReads(showdowns)];
  expect(reads.map(({ key }) => key)).toEqual(keys);
});

test('who raises with good hands about as often as the others is not called tight', () => {
  const raised = (strong: number, others: number) => together(shown('AKo', strong, '1:5'), shown('T9o', others, '1:5'));
  const isCalledTight = (strong: number) => {
    const tables = besideOthers({ showdownByLine: raised(strong, 60 - strong) }, { showdownByLine: raised(640, 360) });
    return buildVillainInsights(tables[0]!.own, tables).some(({ key }) => key === 'preflop-range-tight');
  };
  expect([45, 58].map(isCalledTight)).toEqual([false, true]);
});

test('what the hands had become says more than what they began as, once ten are known', () => {
  const profile = [{ category: 'offsuit_other' as const, showdowns: 10, wins: 5, avgResultBb: 0 }];
  const flushes = (hands: number) => shown('72o', hands, '2:3', { madeHand: 'flush' });
  expect(buildShowdownQualityRead(profile, flushes(9))?.key).toBe('showdown-weak');
  expect(buildShowdownQualityRead(profile, flushes(10))?.key).toBe('showdown-strong');
  expect(buildShowdownQualityRead([{ ...profile[0]!, showdowns: 9 }], flushes(10))).toBeNull();
});
