/*
 * Shows the highlights of a session twice, over the same milestones and one replay store: wide
 * with no hand chosen, and narrow with a hand from the store selected. The store is filled while
 * the module loads, before anything renders, so the scene finds its hands there. Hands and
 * milestones are made from the same graded hands and meet through an id of the form "r" and the
 * number.
 */
import { createReplay, type ReplayHand, ReplayScope } from '../../../interface/replay';
import { SessionHighlights } from '../../../interface/session/insights';
import { gradedHands } from '../examples/gradedHands';

export const room = 'window';

const moments = gradedHands(40);
const replay = createReplay();
// Score and id vary the analysis. A score below 60 gives both a mistake and an inaccuracy, one
// from 60 to below 80 an inaccuracy alone, and 80 or more neither. Where the id divides by 4 the
// narration is still running.
replay.getState().setHands(
  moments.map(
    ({ handId, score }): ReplayHand => ({
      id: handId,
      _id: String(handId),
      remote_id: `r${handId}`,
      analysis_status: 'complete',
      analysis: {
        headline: 'You folded the river to a small bet, and the solver calls',
        handScore: score,
        pipeline: 'study-v3',
        studySummary: {},
        narration: { status: handId % 4 ? 'ready' : 'running' },
        mistakes: score < 60 ? [{ snapshotIndex: 0 }] : [],
        inaccuracies: score < 80 ? [{ snapshotIndex: 1 }] : [],
      },
    }),
  ),
);
/**
 * The first milestone has null for its hand, the last has no such field, and between them stands
 * one for each graded hand. The id picks the variant: 6 gets "Thin value jam", as 6 % 3 = 0, and
 * is marked as without a solver, as 6 % 7 = 6. A win is given its plus sign here, while a loss
 * brings its own minus.
 */
const milestones = [
  { type: 'start', title: 'Session start', handId: null },
  ...moments.map(({ handId, resultBb, heroCards }) => ({
    handId: `r${handId}`,
    title: ['Thin value jam', 'Bluff catch', '4 clean decisions'][handId % 3],
    value: `${resultBb > 0 ? '+' : ''}${resultBb} BB`,
    type: 'event',
    severity: 'info',
    time: '20:15',
    details: `${(heroCards as string[]).join('')} from UTG+1, single raised pot`,
    noSolver: handId % 7 === 6,
  })),
  {
    type: 'event',
    title: 'Something that has no hand',
    details: 'Only told in words, and in more of them than fit here',
  },
];

/** With nothing chosen, and in a narrow column beside a hand on the table. */
export const Scene = () => (
  <ReplayScope replay={replay}>
    <div className="flex h-full">
      <aside className="w-[420px] border-line border-r">
        <SessionHighlights milestones={milestones} onMilestoneClick={() => {}} />
      </aside>
      <aside className="w-[320px] border-line border-r">
        <SessionHighlights
          milestones={milestones}
          onMilestoneClick={() => {}}
          selectedHand={replay.getState().hands[2]}
        />
      </aside>
    </div>
  </ReplayScope>
);
