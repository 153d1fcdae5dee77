/*
 * Chooses the headline of a finding from a table in a data file, where each row names a family, a
 * condition in words and a text with braces. The conditions are turned into functions once, when
 * the module loads, so an unknown one fails at import and not at some later finding. For each
 * finding the first fitting row wins, which makes the order of the rows part of their meaning. Its
 * braces are then filled with the common words and a few that only headlines have.
 */
import headlines from './data/insightHeadlines.json';
import type { InsightFinding } from './finding';
import { boardSlice, counterBoardSlice, positionSlice, slicesOf, tell } from './words';

/**
 * Only supporting slices count here; a board where the habit is weakest has its own condition.
 */
const hasBoard = (finding: InsightFinding) => boardSlice(finding) !== undefined;
const isHero = ({ subject }: InsightFinding) => subject === 'hero';

/** The conditions of the table, by its own words for them. */
const CONDITIONS = new Map<string | undefined, (finding: InsightFinding) => boolean>([
  [undefined, () => true],
  ['none', () => true],
  ['otherwise', () => true],
  ['hero', isHero],
  ['hero, position slice', finding => isHero(finding) && positionSlice(finding) !== undefined],
  ['board slice', hasBoard],
  ['counter board slice', finding => counterBoardSlice(finding) !== undefined],
  ['position slice', finding => positionSlice(finding) !== undefined],
  ['-cond- and board slice', finding => finding.key.includes('-cond-') && hasBoard(finding)],
  ['a supporting slice of dimension "facing_size"', finding => slicesOf(finding, 'facing_size').length > 0],
  [
    'primary metric key "raise_spread" and board slice',
    finding => finding.evidence.primaryMetric.key === 'raise_spread' && hasBoard(finding),
  ],
  ['a whole street', ({ target }) => target.spotTypeId === 0],
  ['recommendation present', ({ recommendation }) => Boolean(recommendation)],
  ['kind "strength"', ({ kind }) => kind === 'strength'],
  ['key begins with "cross-"', ({ key }) => key.startsWith('cross-')],
  ['key "showdown-weak"', ({ key }) => key === 'showdown-weak'],
  ['key "preflop-range-wide"', ({ key }) => key === 'preflop-range-wide'],
  ['key "limp-trap"', ({ key }) => key === 'limp-trap'],
]);

/**
 * A row without a text shows the advice alone, and one without a condition holds for every finding
 * of its family.
 */
const HEADLINES = headlines.map(({ family, condition, headline = '{advice}' }) => {
  const holds = CONDITIONS.get(condition);
  if (!holds) throw new Error(`insightHeadline: nobody knows when "${condition}" holds`);
  return { family, holds, headline };
});

/** The first headline of the table that fits. The last one fits to every family. */
export function insightHeadline(finding: InsightFinding): string {
  const { family, target, recommendation, headlineOverride } = finding;
  // An override is returned as it stands: braces in it are not filled.
  if (headlineOverride !== undefined) return headlineOverride;
  // A row without a family fits all of them. The assertion relies on such a row without a
  // condition at the end of the table.
  const row = HEADLINES.find(each => (each.family ?? family) === family && each.holds(finding))!;
  // The advice ends before its first full stop or long dash: "Bluff more. They fold." becomes
  // "Bluff more".
  return tell([row.headline], finding, {
    side: sideOf(finding),
    size: slicesOf(finding, 'facing_size')[0]?.bucketLabel.toLowerCase(),
    advice: recommendation?.replace(/[.].*/s, '').replace(/—.*/s, '').trim(),
    label40: cut(target.spotLabel, 40),
    line35: cut(target.spotLabel.replace(/^Showdowns after /, ''), 35),
  });
}

/**
 * In percentage points, taken from the unrounded rates. A gap of exactly 25 is enough.
 */
const LEAST_GAP = 25;

/** Where he stands out, when his seat makes much of a difference. */
function sideOf({ target: { ipOopSplit } }: InsightFinding): string {
  if (!ipOopSplit || Math.abs(ipOopSplit.ipRate - ipOopSplit.oopRate) < LEAST_GAP) return '';
  // The seat with the higher rate is named: 60 in position and 35 out of it give "IP ". The space
  // belongs to the word, so that the text can go on right after it.
  return ipOopSplit.oopRate > ipOopSplit.ipRate ? 'OOP ' : 'IP ';
}

/**
 * The dots count towards the length: 41 characters cut to 40 keep 37 and get three dots.
 */
const cut = (text: string, length: number) => (text.length <= length ? text : `${text.slice(0, length - 3)}...`);
