/*
 * Checks what is read from hands shown down: opening ranges, limps, single lines and overall
 * quality. One helper builds the showdowns as rows and examples for every step of a line, so each
 * hand occurs several times, and the reads have to count it once.
 */
import { expect, test } from 'vitest';
import type { ShowdownByLine, ShowdownExample, ShowdownLine } from '../patternsContext';
import {
  buildLimpPatternReads,
  buildPreflopRangeReads,
  buildShowdownLineReads,
  buildShowdownQualityRead,
} from './revealedHands';

const RANKS = '23456789TJQKA';

/** So many hands of one kind that came to showdown by a line, each with a decision after every step of it. */
function shown(handLabel: string, hands: number, line: string, example: Partial<ShowdownExample> = {}): ShowdownByLine {
  // Ranks run from 2 to 14: "7" is at place 5 and becomes 7. The "o" of "72o" is mapped too, but
  // the pair takes just the first two.
  const [rank1, rank2] = [...handLabel].map(rank => RANKS.indexOf(rank) + 2) as [number, number];
  const steps = line.split('>');
  // "1:5>20:4>50:4" gives "1:5", "1:5>20:4" and the whole line.
  const prefixes = steps.map((_step, place) => steps.slice(0, place + 1).join('>'));
  // Showdowns are twice the hands, so a read that took one for the other would show in the
  // numbers. All examples of one hand share its handId, whatever their prefix.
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

/**
 * Hand ids start at 100 in each part, so they repeat across parts.
 */
const together = (...parts: ShowdownByLine[]): ShowdownByLine => ({
  aggregated: parts.flatMap(({ aggregated }) => aggregated),
  examples: parts.flatMap(({ examples }) => examples),
});

const RAISED = '1:5>20:4>50:4';

test('a single bad hand, played to the river, says nothing about a range', () => {
  const once = shown('72o', 1, RAISED);
  expect([...buildPreflopRangeReads(once), ...buildShowdownLineReads(once)]).toEqual([]);
});

test('eight of them do, and each is named once', () => {
  const [wide] = buildPreflopRangeReads(shown('72o', 8, RAISED));
  expect(wide).toMatchObject({
    key: 'preflop-range-wide',
    evidence: { primaryMetric: { value: 100, opps: 8 }, stability: { opps: 8 } },
  });
  // The score grows with the root of the sample: 0.8 × √8 is about 2.26.
  expect(wide!.score).toBeCloseTo(0.8 * Math.sqrt(8));
  // Three different hands with the same cards, not one hand at its three steps.
  expect(wide!.evidence.supportingSlices[0]!.bucketLabel).toBe('7h-2c, 7h-2c, 7h-2c');

  const lines = buildShowdownLineReads(shown('72o', 8, RAISED));
  // The first step alone, "1:5", gets no read. Both longer prefixes do.
  expect(lines.map(({ key }) => key)).toEqual(['showdown-line-1:5>20:4', `showdown-line-${RAISED}`]);
  const labels = lines[0]!.evidence.supportingSlices.map(({ bucketLabel }) => bucketLabel);
  expect(labels).toEqual([
    Array(3).fill('7h-2c (a pair below the top card, or nothing, lost 12 BB)').join(' | '),
    '72o (8×)',
  ]);
});

test.each<[string, ShowdownByLine, string[]]>([
  ['raises with the best', shown('AKo', 6, RAISED), ['preflop-range-tight']],
  ['a call of a raise is no raise', shown('72o', 8, '2:3>22:3'), []],
  ['limps as a trap', together(shown('AA', 3, '10:3'), shown('98o', 17, '10:3')), ['limp-trap']],
  ['one pair of aces is no trap', together(shown('AA', 1, '10:3'), shown('98o', 4, '10:3')), []],
  ['limps with anything', shown('J4o', 6, '10:3>22:3'), ['limp-wide']],
])('%s', (_name, showdowns, keys) => {
  // Both builders run on every case, so the keys also show that the other one stays silent. Three
  // pairs of aces in 20 limps are a trap, but one in 5 is not, although its share is larger.
  const reads = [...buildPreflopRangeReads(showdowns), ...buildLimpPatternReads(showdowns)];
  expect(reads.map(({ key }) => key)).toEqual(keys);
});

test('what the hands had become says more than what they began as, once five are known', () => {
  const profile = [{ category: 'offsuit_other' as const, showdowns: 10, wins: 5, avgResultBb: 0 }];
  const flushes = (hands: number) => shown('72o', hands, '2:3', { madeHand: 'flush' });
  // With four known hands the category still decides, and the fifth flush turns the read to
  // strong. Seven showdowns in the profile give no read, even with five flushes.
  expect(buildShowdownQualityRead(profile, flushes(4))?.key).toBe('showdown-weak');
  expect(buildShowdownQualityRead(profile, flushes(5))?.key).toBe('showdown-strong');
  expect(buildShowdownQualityRead([{ ...profile[0]!, showdowns: 7 }], flushes(5))).toBeNull();
});
