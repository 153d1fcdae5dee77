import type { SaidQuestion } from './saidQuestions';

const PERCENTAGE = /(\d+(?:\.\d+)?)%/g;

/** The percentages of an answer, which the next message may take up: "So 74 continue?" */
export const percentagesIn = (answer: string): string[] =>
  [...answer.matchAll(PERCENTAGE)].map(([, figure]) => figure!);

/** "So 74 continue?" behind "BTN calls 74%" names no 7 and 4, and nor does "Why fold 84 then?" */
export const withPercentages = (text: string, told: readonly string[]): string =>
  text.replace(
    /(?<![\w.%])\d\d(?= (?:continue|call|fold|raise|shove|go|bet|check|of|is|are|percent)\b)|(?<=\b(?:folds?|checks?) )\d\d(?= (?:and|then|of|instead)\b)/gi,
    figure => (told.includes(figure) ? `${figure}%` : figure),
  );

/** Nor is it the size of a bet: "33% shove over that?" */
export function withoutSharesTold(one: SaidQuestion, told: readonly string[]): SaidQuestion {
  const isTold = (size: string | undefined) => size !== undefined && told.some(figure => size === `${figure}%`);
  const { size, ...rest } = one;
  const given = one.given.map(({ size: his, ...play }) => (isTold(his) || !his ? play : { ...play, size: his }));
  return isTold(size) || !size ? { ...rest, given } : { ...rest, size, given };
}
