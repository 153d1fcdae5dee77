/*
 * Gathers the words that texts about a finding can name in braces, and fills them in. Small
 * helpers pick slices and metrics or turn counts into remarks, wordsOf collects their results
 * under fixed names, and tell hands them to the filler together with the caller's extra words. A
 * missing slice or baseline simply stays undefined, which lets the filler drop the part that needs
 * it. Renaming a word here therefore silently loses every sentence that uses the old name.
 */
import { fillKnownParts, type Words } from '../../words/fillText';
import { capitalized } from '../../words/forms';
import type { InsightFinding, InsightSlice, StabilityConfidence } from './finding';
import { positionInsight } from './positionInsight';
import { spotPhrase } from './spotPhrases';

/** What the sentences about a finding say of it. */

const isBoardSlice = ({ dimension }: InsightSlice) => dimension === 'board_tier' || dimension === 'board_archetype';
export const boardSlice = ({ evidence }: InsightFinding) => evidence.supportingSlices.find(isBoardSlice);
export const counterBoardSlice = ({ evidence }: InsightFinding) => evidence.counterSlices.find(isBoardSlice);
/**
 * Only the first slice by position is used, so the order of the supporting slices matters.
 */
export const positionSlice = (finding: InsightFinding) => slicesOf(finding, 'position')[0];
export const slicesOf = ({ evidence }: InsightFinding, dimension: string) =>
  evidence.supportingSlices.filter(slice => slice.dimension === dimension);

/** A metric of the slice by its key, else its first one. Null when there is none. */
export function metricText(slice: InsightSlice | undefined, key?: string): string | null {
  // Without a key the first metric is taken. A key that no metric has gives null and does not fall
  // back to the first.
  const metric = slice?.metrics.find(each => key === undefined || each.key === key);
  return metric?.displayValue ?? null;
}

/**
 * The sign is dropped: -3.2 and 3.2 are both "significantly". The caller has to say the direction.
 */
export function degreeWord(value: number): string {
  const size = Math.abs(value);
  if (size >= 5) return 'heavily';
  if (size >= 3) return 'significantly';
  if (size >= 1.5) return 'notably';
  return size >= 0.8 ? 'modestly' : 'slightly';
}

/**
 * Each suffix brings its own leading space, so it can follow a sentence directly. Evidence built
 * from a count alone gets no further than "likely", so even 1000 decisions then read "(1000 hands
 * and counting)".
 */
const CONFIDENCE_SUFFIXES: Record<StabilityConfidence, (opps: number) => string> = {
  established: () => '',
  solid: () => '',
  likely: opps => ` (${opps} hands and counting)`,
  developing: opps => ` (still early at ${opps} hands, but the trend is forming)`,
  early: opps => ` (only ${opps} hands — watch this one)`,
  insufficient: () => ' (very limited data so far)',
};

export function confidenceSuffix({ evidence }: InsightFinding): string {
  const { opps, confidence } = evidence.stability;
  return CONFIDENCE_SUFFIXES[confidence](opps);
}

/**
 * Unlike the suffix above, this goes by the count alone and is never empty: 24 is an early signal,
 * 25 still developing, 50 worth exploiting.
 */
export function opportunitySuffix({ evidence }: InsightFinding): string {
  const { opps } = evidence.stability;
  if (opps >= 200) return ` (${opps} opportunities)`;
  if (opps >= 100) return ` (${opps} opps)`;
  if (opps >= 50) return ` (${opps} opps — worth exploiting)`;
  return opps >= 25 ? ` (${opps} opps — still developing)` : ` (only ${opps} opps — early signal)`;
}

/** The words that every text about a finding may name in braces. With a capital, the word begins a sentence. */
function wordsOf(finding: InsightFinding): Words {
  const { target, evidence, recommendation } = finding;
  const words: Record<string, string | null | undefined> = {
    phrase: spotPhrase(finding),
    value: evidence.primaryMetric.displayValue,
    baseline: evidence.primaryMetric.baselineDisplay,
    label: target.spotLabel,
    street: target.street.toLowerCase(),
    board: boardSlice(finding)?.bucketLabel,
    counter: counterBoardSlice(finding)?.bucketLabel,
    position: positionSlice(finding)?.bucketLabel,
    posinsight: positionInsight(finding),
    conf: confidenceSuffix(finding),
    opps: opportunitySuffix(finding),
    recommendation,
  };
  // A word that is missing stays missing under its capital name too, so "Board" is left out
  // wherever "board" is.
  for (const name of ['phrase', 'street', 'board']) words[capitalized(name)] = words[name] && capitalized(words[name]);
  return words;
}

/** Joins the parts of a text. One that names something unknown is left out. */
export const tell = (parts: readonly string[], finding: InsightFinding, more: Words = {}) =>
  fillKnownParts(parts, { ...wordsOf(finding), ...more });
