/*
 * Searches the listed hands, groups them by day and reads their scores. The order of the list is
 * kept throughout. `positionOf` and `scoreOf` are shared with the rows, so a search or an average
 * goes by the same values that the player sees.
 */
import type { AnalyzedHandEntry } from '../../../bridge/service';
import { mean } from '../../../figures/sums';
import { matchesHandSearch, parseHandSearch } from '../../../poker/handSearch';
import { toEpochMs } from '../../sessions/sessionFormats';
import { dayGroupLabel, positionLabel, potTypeShortLabel } from './handLabels';

export const positionOf = ({ preflopSummary, info }: AnalyzedHandEntry) =>
  positionLabel(preflopSummary?.pos || info?.heroPos);

/** What the player is looking for: cards, such as "AKs", or any words of the row. */
export function findHands(hands: AnalyzedHandEntry[], typed: string): AnalyzedHandEntry[] {
  const text = typed.trim().toLowerCase();
  // Gives back the same array, not a copy.
  if (!text) return hands;
  const query = parseHandSearch(text);
  const { loose, combo, pocketPair, suited, textSearch, boardCards } = query;
  // Goes by cards only when the parser found something definite. `suited` is compared with null
  // because false is an answer as well. All else is looked up as plain text below.
  if (!loose && (combo || pocketPair || suited !== null || textSearch || boardCards.length > 0)) {
    return hands.filter(({ preflopSummary, board }) => matchesHandSearch(query, preflopSummary?.cards, board));
  }
  return hands.filter(hand =>
    [
      hand.analysis?.headline,
      hand.nlInput?.originalDescription,
      positionOf(hand),
      potTypeShortLabel(hand.info?.potType),
    ].some(words => words?.toLowerCase().includes(text)),
  );
}

/** The hands in their order, with a heading wherever another day begins. */
export function groupByDay(hands: AnalyzedHandEntry[]) {
  const groups: { label: string; hands: AnalyzedHandEntry[] }[] = [];
  for (const hand of hands) {
    const label = dayGroupLabel(toEpochMs(hand.createdAt));
    // Looks only at the last group, so the hands must come sorted by time; otherwise a heading
    // would appear twice.
    if (groups.at(-1)?.label !== label) groups.push({ label, hands: [] });
    groups.at(-1)!.hands.push(hand);
  }
  return groups;
}

/**
 * Missing scores and NaN become null, while 0 stays a score.
 */
export const scoreOf = ({ analysis }: AnalyzedHandEntry) =>
  Number.isFinite(analysis?.handScore) ? analysis!.handScore! : null;

/**
 * Hands without a score are left out, not counted as 0: 80, none and 71 give 76.
 */
export function averageScore(hands: AnalyzedHandEntry[]): number | null {
  const scores = hands.map(scoreOf).filter(score => score !== null);
  return scores.length > 0 ? Math.round(mean(scores)) : null;
}
