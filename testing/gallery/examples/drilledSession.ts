/*
 * Builds an ended drill session of any number of hands without a service. Each hand takes its
 * cards, headline, concept and score from short lists by its place, so the same wishes give the
 * same session. The graded hands then go into a single table and into a summary, whose remarks
 * cite the hands that hold a mistake.
 */
import type { DrillPlaySummary } from '../../../bridge/service';
import type { CompletedAnalysis, DrillTable } from '../../../interface/drillPlay/drillTable';

const CARDS = [
  ['Ah', 'Kd'],
  ['9s', '9c'],
  ['Qh', 'Jh'],
  ['Ac', '5c'],
  ['Ts', '8s'],
  ['Kc', 'Qd'],
  ['7d', '7h'],
];
/**
 * Five headlines against seven pairs of cards, so the same pairing returns only after 35 hands.
 * The null shows a hand without a headline.
 */
const HEADLINES = [
  'A thin value bet that got there',
  'You called the river with a hand that beats no bluff',
  'The check on the turn gave a free card to every draw',
  'Well folded',
  null,
];
const CONCEPTS = ['facing-cbet', 'facing-double-barrel', 'cbet-ip'];
const START = new Date('2026-12-20T19:30').getTime();
const MINUTE_MS = 60_000;

const SCORES = [92, 71, 38, 84, 66, 97, 12, 78, 55, 88, 73, 81, 20];

type Wishes = { hands: number; isScored?: boolean; status?: string };

/** A session of so many graded hands, as the store holds it once it has ended. */
export function drilledSession({ hands, isScored = true, status = 'ready' }: Wishes) {
  // The id ends in the place, filled up to four digits, which the drill service reads to choose a
  // hand for it. evDeltaBB swings between -14 and 14 in steps of a tenth.
  const completedAnalyses = Array.from({ length: hands }, (_, place): CompletedAnalysis => {
    // Steps of 5 through 13 scores use each once before any returns: 92, 97, 73, 38 and so on. The
    // 38 lies below both limits and counts as a mistake and an inaccuracy. Unscored hands have
    // null and neither.
    const score = isScored ? SCORES[(place * 5) % SCORES.length]! : null;
    return {
      handId: `66f0a1c2d3e4f5${String(place).padStart(4, '0')}`,
      conceptId: CONCEPTS[place % CONCEPTS.length]!,
      evDeltaBB: Math.round(Math.sin(place * 2.4) * 140) / 10,
      heroCards: CARDS[place % CARDS.length] as CompletedAnalysis['heroCards'],
      headline: HEADLINES[place % HEADLINES.length]!,
      tlDr: 'Your range has more sets here, so a large bet is what the solver does with the best of them.',
      handScore: score,
      mistakeCount: score !== null && score < 60 ? 1 : 0,
      inaccuracyCount: score !== null && score < 80 ? 1 : 0,
      narrationStatus: 'ready',
      completedAt: START + place * MINUTE_MS,
    };
  });
  // Holds only some fields of a table, hence the cast through unknown. Its id must be the one used
  // in tables and tableOrder below.
  const table = {
    tableId: 't1',
    completedAnalyses,
    pendingAnalysisQueue: [],
    handsCompletedCount: hands,
    startedAt: START,
    endedAt: START + (hands + 1.4) * MINUTE_MS,
  } as unknown as DrillTable;
  return {
    status,
    sessionId: 'example',
    signature: null,
    config: { conceptIds: CONCEPTS.slice(0, Math.min(hands, 3)) },
    summary: summaryOf(completedAnalyses, isScored),
    tables: new Map([['t1', table]]),
    tableOrder: ['t1'],
  };
}

/**
 * Improvements without a citation are dropped. Three scored hands have no mistake and so no
 * improvement, the fourth brings the first, and the second needs five mistakes, which takes 17
 * hands.
 */
function summaryOf(analyses: CompletedAnalysis[], isScored: boolean): DrillPlaySummary {
  const cited = analyses.filter(({ mistakeCount }) => mistakeCount).map(({ handId }) => handId);
  // Ten hands make 26 decisions, which the buckets split into 14, 5, 3 and 4.
  const decisions = Math.round(analyses.length * 2.6);
  if (!isScored) {
    return {
      status: 'ready',
      review: { headline: '', sessionScore: null, netEvBB: 0, strengths: [], improvements: [] },
    };
  }
  return {
    status: 'ready',
    review: {
      headline: 'You bet like the solver, and call one street too many.',
      sessionScore: 71,
      netEvBB: 0,
      strengths:
        analyses.length < 3
          ? []
          : [
              {
                text: 'Small bets in position: You found the right size in 11 of 12 decisions, and gave up nothing.',
                citations: [analyses[0]!.handId],
              },
              { text: 'Folding to raises: All 4 of your folds were as good as the solver’s.', citations: [] },
            ],
      improvements: [
        {
          text: 'Calling second barrels: Four calls on the turn in the big blind gave up 9.2bb. The solver folds these pairs.',
          citations: cited.slice(0, 4),
        },
        ...(analyses.length < 3
          ? []
          : [
              {
                text: 'Checking where a bet wins more: One check gave up 2.1bb, on the river.',
                citations: cited.slice(4, 5),
              },
            ]),
      ].filter(({ citations }) => citations.length > 0),
    },
    accuracyBuckets: {
      decisionCount: decisions,
      'matched-top': Math.round(decisions * 0.55),
      'matched-mix': Math.round(decisions * 0.2),
      'off-tree-near': Math.round(decisions * 0.1),
      'off-tree-far': Math.round(decisions * 0.15),
    },
  };
}
