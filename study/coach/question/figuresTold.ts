import type { SaidQuestion } from './saidQuestions';

const PERCENTAGE = /(\d+(?:\.\d+)?)%/g;

/** The percentages of an answer, which the next message may take up: "So 74 continue?" What it also tells as a bet may be either. */
export const percentagesIn = (answer: string): string[] =>
  [...answer.matchAll(PERCENTAGE)].flatMap(([, figure]) =>
    new RegExp(`(?<![\\d.])${figure}bb`).test(answer) ? [] : figure!,
  );

/** "With 44", "pocket 88", "what about 77?" */
const AS_HAND = /\b(?:with|w\/?|ha(?:ve|d|s)|hold(?:s|ing)?|held|pocket|about|like|my|got|pair of|if|vs\.?|against) $/i;

/** "And if he only raises to 30?", "bets 25", "made it 28" */
const AS_BET =
  /\b(?:(?:bet|rais|shov|jam|lead|fir|donk)\w* (?:it |me )?(?:up )?(?:to |for |only |just |like )*|ma(?:de|kes?) it (?:to |only |just |like )*)$/i;

/** "44 and he lays me that price, so a call?" behind "44.4% equity" names no pair of fours, and "So 74 continue?" no 7 and 4. */
export const withPercentages = (text: string, told: readonly string[]): string =>
  text.replace(
    /(?<![\w.%-])\d\d(?!\w|[.%/-]?\d|%| ?(?:bbs?|blinds|suited|off|percent)\b)/gi,
    (figure, place: number) => {
      const isElse = [AS_HAND, AS_BET].some(one => one.test(text.slice(0, place)));
      return told.some(one => one.split('.')[0] === figure) && !isElse ? `${figure}%` : figure;
    },
  );

/** Nor is it the size of a bet: "33% shove over that?" */
export function withoutSharesTold(one: SaidQuestion, told: readonly string[]): SaidQuestion {
  const isTold = (size: string | undefined) => size !== undefined && told.some(figure => size === `${figure}%`);
  const { size, ...rest } = one;
  const given = one.given.map(({ size: his, ...play }) => (isTold(his) || !his ? play : { ...play, size: his }));
  return isTold(size) || !size ? { ...rest, given } : { ...rest, size, given };
}
