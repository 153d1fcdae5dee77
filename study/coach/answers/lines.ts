import type { Asked } from '../question/asked';
import type { SaidSubject } from '../question/questionWords';
import type { PreflopSpot } from '../spot/preflopSpot';
import type { Spot } from '../spot/spot';

/**
 * What is told of one matter, in two to five short lines: after the flop by the solve, before it by the charts. An answer looks at the
 * spot and at the hands and plays that are named, and never at the wording.
 */
export type Answer = {
  afterFlop: (spot: Spot, asked: Asked) => string;
  beforeFlop: (spot: PreflopSpot, asked: Asked) => string;
};

/** Those that have something to say, one below the other. */
export const linesOf = (...lines: (string | false | null | undefined)[]) => lines.filter(Boolean).join('\n\n');

/** The same, each with what it tells. What was asked stands first. */
export const linesFor = (
  subject: SaidSubject,
  lines: [tells: readonly SaidSubject[], text: Parameters<typeof linesOf>[0]][],
) =>
  linesOf(
    ...lines
      .toSorted((a, b) => Number(b[0].includes(subject)) - Number(a[0].includes(subject)))
      .map(([, text]) => text),
  );

/** What stands beside the answer to another question, and so isn't shouted. */
export const aside = (text: string) => text.replaceAll('**', '');

export const firstLineOf = (text: string) => text.split('\n\n')[0]!;

/** "A bet of 7.8bb gives up 0.5bb against a check." */
export const firstSentenceOf = (text: string) => /^.*?(?:[.](?= |$)|$)/m.exec(text)![0];
