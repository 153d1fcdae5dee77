/*
 * Picks the largest categories of a range and turns each into a short line such as "always bets"
 * with its rounded frequency. The filter's new array is what gets sorted, so the caller's order
 * stays untouched. A category whose first action fits no wording gives null, and flatMap drops it.
 */
import { roundTo } from '../../../figures/rounding';
import type { DecisionAction, DecisionCategory } from '../../../study/decisionSnapshot';
import { wordsOf } from '../../widgets';

export type RangePlay = {
  text: string;
  /** "always bets" */
  action: string;
  freq: string;
  type: 'pure' | 'strong' | 'mixed' | 'defensive';
};

const LEAST_PCT = 3;
/**
 * One more than is shown, so the fifth category can fill the place of a larger one that has no
 * wording. The sixth is not tried.
 */
const MOST_CONSIDERED = 5;
const MOST_SHOWN = 4;

/** How the largest parts of a range are played, where that can be said in a word or two. */
export const rangePlays = (categories: readonly DecisionCategory[]): RangePlay[] =>
  categories
    .filter(({ percentOfRange = 0 }) => percentOfRange >= LEAST_PCT)
    .sort((a, b) => b.percentOfRange! - a.percentOfRange!)
    .slice(0, MOST_CONSIDERED)
    .flatMap(category => playOf(category) ?? [])
    .slice(0, MOST_SHOWN);

function playOf({ archetype, strategyActions = [] }: DecisionCategory): RangePlay | null {
  const [first, second] = strategyActions;
  if (!archetype || !first) return null;
  const { displayName, pairSubtype, madeTier } = archetype;
  const name = displayName || (pairSubtype && wordsOf(pairSubtype)) || madeTier || 'This hand';
  const pct = first.frequency ?? 0;
  const verb = verbOf(first);
  // The label is rounded but the limits below test the raw figure: 89.6 reads "90%" and is still
  // "mostly".
  const play = { text: name.replace(/\bw\/\s*/g, '+ '), freq: `${roundTo(pct, 0)}%` };
  if (pct >= 90) return { ...play, type: 'pure', action: `always ${verb}s` };
  if (pct >= 70) return { ...play, type: 'strong', action: `mostly ${verb}s` };
  if (pct >= 40 && pct <= 60) {
    return { ...play, type: 'mixed', action: `${verb}/${second?.action ? verbOf(second) : 'mixed'}` };
  }
  // What falls between the bands has no wording, so 65 or 35 gives null.
  return pct <= 30 && verb.includes('check') ? { ...play, type: 'defensive', action: 'prefers checking' } : null;
}

/** "Bet 2.5bb" and "Bet 3.3" are "bet". */
const verbOf = ({ action }: DecisionAction) =>
  (action || 'act')
    .toLowerCase()
    .replace(/\s*\d[\d.]*\s*(?:bb)?/, '')
    .replace(/\s+/g, ' ')
    .trim();
