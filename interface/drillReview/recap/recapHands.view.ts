/*
 * Works out what the list of hands shows, without drawing it: one function picks the entries under
 * a filter along with their place, the other makes the texts of a card from such a pair.
 */
import { getConceptName } from '../../../drills/concepts';
import { lossText } from '../../../study/lossOfHand';
import { countOf } from '../../../words/forms';
import { handScoreVerdict, signedBbText } from '../../drillPlay/grading/handScore';
import { finiteOr, type JourneyEntry } from '../journey';

export type RecapFilter = 'all' | 'wins' | 'leaks';

/**
 * Also stands in for an unknown score: as 50 < 50 is false, such a hand is no leak, while one with
 * 49 is.
 */
const LEAK_BELOW = 50;
const FILTERS: Record<RecapFilter, (entry: JourneyEntry) => boolean> = {
  all: () => true,
  // A missing result counts as 0 and so is no win.
  wins: ({ evDeltaBB }) => finiteOr(evDeltaBB, 0) > 0,
  leaks: ({ handScore }) => finiteOr(handScore, LEAK_BELOW) < LEAK_BELOW,
};

/** What passes a filter, each with its place among all hands. */
export const recapHandsOf = (journey: readonly JourneyEntry[], filter: RecapFilter) =>
  journey.flatMap((entry, index) => (FILTERS[filter](entry) ? { entry, index } : []));

/**
 * index counts from 0 among all hands: 4 gives the number 05 and, without headline and concept,
 * the title "Hand 5".
 */
export function recapHandView(entry: JourneyEntry, index: number) {
  const { conceptId, headline, heroCards = [], handScore, evDeltaBB, mistakeCount = 0, inaccuracyCount = 0 } = entry;
  const concept = conceptId ? getConceptName(conceptId) : null;
  // A count of 0 leaves false here, which is filtered out before the rest is joined, so no stray
  // dot appears.
  const faults = [
    mistakeCount > 0 && countOf(mistakeCount, 'mistake'),
    inaccuracyCount > 0 && countOf(inaccuracyCount, 'inaccuracy', 'inaccuracies'),
  ];
  return {
    number: String(index + 1).padStart(2, '0'),
    verdict: handScoreVerdict(entry),
    concept,
    title: headline || concept || `Hand ${index + 1}`,
    cards: heroCards.length >= 2 ? heroCards.slice(0, 2) : [],
    faults: [faults.filter(Boolean).join(' · '), lossText(entry.lossBb)].filter(Boolean).join(' '),
    score: finiteOr(handScore, null),
    result: signedBbText(evDeltaBB),
  };
}
