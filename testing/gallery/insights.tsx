/*
 * Builds a made-up session and renders its highlights in a side list, with its story and insights
 * next to it. The figures of the hands are computed from their places instead of drawn at random,
 * so the same address gives the same page. Decision quality, big pots, the hands of the replay
 * store and the milestones all derive from the graded hands and so share their ids. The bridge and
 * the store are filled before the first render.
 */
import { MotionConfig } from 'motion/react';
import { createRoot } from 'react-dom/client';
import type { LocalIntelReport } from '../../bridge/requests';
import { buildDecisionQuality } from '../../insights/sessions/night/decisionQuality';
import type { SessionOpponent } from '../../insights/sessions/night/opponents';
import { findPivotalPots } from '../../insights/sessions/night/pivotalPots';
import type { StoryBeat } from '../../insights/sessions/night/sessionStory';
import { textureTagsOf } from '../../insights/sessions/night/textureTags';
import { type ReplayHand, replayStore } from '../../interface/replay';
import { SessionHighlights, SessionInsights, SessionStory } from '../../interface/session/insights';
import { TableThemeProvider } from '../../interface/table/appearance/TableThemeProvider';
import '../../interface/look/fonts';
import './gallery.css';
import { tableBridge } from './tableBridge';

/** What a session says of itself, with so many graded hands: `/insights.html?graded=500`. `&alone` leaves out the rest. */
const wanted = new URLSearchParams(location.search);
/**
 * Text that is no number gives NaN, which Array.from takes as a length of 0.
 */
const gradedHands = Number(wanted.get('graded') ?? 30);
const isAlone = wanted.has('alone');
Object.assign(window, { ostelvan: tableBridge });

const CARDS = ['AhKd', '9s8s', 'QcQd', 'Td7d', '5h5c'];
/**
 * Puts low scores among the last 14 of every 40 hands, and 60 to 100 elsewhere. Place 26 leaves 8
 * and 26, so it scores 20 + 1 * 6 = 26; place 1 scores 100 - 37 * 0.4 = 85.2. The low ones end at
 * 44, so the limit of 45 below marks exactly these as mistakes.
 */
const score = (place: number) =>
  place % 9 > 5 && place % 40 > 25 ? 20 + (place % 5) * 6 : 100 - ((place * 37) % 41) * (place % 3 ? 0.4 : 1);
/**
 * Cards repeat after five hands and are cut into pairs of characters: AhKd becomes Ah and Kd.
 * Results stay between -40 and 40 with one decimal: place 1 gives -383.6, rounded to -384 and
 * divided to -38.4.
 */
const graded = Array.from({ length: gradedHands }, (_, place) => ({
  handId: place,
  indexInSession: place * 3,
  score: Math.round(score(place)),
  timestamp: '',
  resultBb: Math.round(Math.sin(place * 5) * 400) / 10,
  heroCards: CARDS[place % CARDS.length]!.match(/../g) as never,
  mistakes: score(place) < 45 ? '[{"label":"mistake","severity":40,"evLoss":3}]' : '[]',
  snapshots: null,
}));

/**
 * A row without an exploit gets the tendency tag instead, here the last one, and only the first
 * has a narrative to make a confrontation of. A net above 15 points the arrow up.
 */
const OPPONENTS: SessionOpponent[] = [
  ['Lyra', 41.2, 'Fish', 'You took 3 of 4 big pots from Lyra, two of them at showdown.', 'Value-bet thinner.'],
  ['VegaTheVeryLongNameOfAPlayerWhoLikesNames', -0.4, 'TAG', null, 'Over-folds to 3-bets, so 3-bet him lighter.'],
  ['joe (old account)', -1234, null, null, null],
].map(([name, netBb, archetype, narrative, exploit]) => ({
  ...({ name, netBb, archetype, exploit } as SessionOpponent),
  hands: 40,
  tendencyTag: exploit ? null : 'Calls down wide',
  initial: 'L',
  arrow: Number(netBb) > 15 ? '▲' : '·',
  confrontation: narrative ? ({ narrative } as SessionOpponent['confrontation']) : null,
}));

const BEATS: StoryBeat[] = [
  {
    id: 'shape',
    category: 'shape',
    icon: 'arc-up',
    tone: 'good',
    tier: 'fact',
    notability: 1,
    headline: 'You clawed it back',
    body: 'Down to -82bb before recovering to finish at +31bb, a +113bb climb off the low.',
  },
  {
    id: 'clash',
    category: 'clash',
    icon: 'loss',
    tone: 'bad',
    tier: 'fact',
    notability: 0.8,
    headline: 'Queens into kings',
    body: 'The chips went in before the flop, and there was nothing to be done.',
    handId: 7,
    heroCards: ['Qc', 'Qd'],
  },
  {
    id: 'tempo',
    category: 'tempo',
    icon: 'unknown',
    tone: 'neutral',
    tier: 'inference',
    notability: 0.3,
    headline: 'You played faster at the end',
    body: 'The last hour has half as many hands again as the first.',
  },
];

/**
 * The spread comes first, so that the scores given here replace the computed ones.
 */
const bigPots = graded.slice(0, isAlone ? 0 : 3).map((hand, place) => ({
  ...hand,
  index: place,
  isShowdown: true,
  isVpip: true,
  position: 'BTN',
  potType: 'srp',
  effectiveStackBb: 100,
  bb: [112.4, -96, -41][place]!,
  score: [90, 88, 30][place]!,
  headline: place === 1 ? 'You called the river bet with top pair, and the solver folds it there' : null,
}));
/**
 * The cast leaves the report unchecked against its type. The score drop has to be kept equal to
 * the difference of the two means by hand: 75.3 - 61 = 14.3.
 */
const report = {
  decisionQuality: buildDecisionQuality(graded),
  opponents: isAlone ? [] : OPPONENTS,
  pivotalPots: findPivotalPots(bigPots),
  textureTags: textureTagsOf({
    tiltSignature: !isAlone,
    peakToTrough: isAlone ? 0 : 90,
    threeBetPct: 0,
    threeBetBaseline: null,
    regBattle: !isAlone,
    tableCount: isAlone ? 1 : 4,
  }),
  story: {
    narrative: { beats: BEATS, quiet: false },
    tiltAfterLoss: isAlone
      ? null
      : {
          fired: true,
          triggerCount: 2,
          scoreDrop: 14.3,
          postLossMeanScore: 61,
          baselineMeanScore: 75.3,
          bodyCopy: 'After two lost stacks your decisions were worse for a while.',
        },
  },
} as unknown as LocalIntelReport;

const moments = graded.slice(0, 40);
// A score of 26 has both a mistake and an inaccuracy, 71 only an inaccuracy and 85 neither. Every
// fourth hand, from 0 on, has its narration still running.
replayStore.getState().setHands(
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
 * Hands are named here as in `remote_id`, such as r7, not by the bare number. Gains get a plus
 * sign, while losses bring their own minus.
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
const review = (id: unknown) => console.log('review', id);
/**
 * The store's third hand, or null when there are fewer.
 */
const selected = wanted.has('selected') ? (replayStore.getState().hands[2] ?? null) : null;

createRoot(document.getElementById('root')!).render(
  <MotionConfig reducedMotion="user">
    <TableThemeProvider>
      <main className="flex h-full">
        <aside className="h-full shrink-0 border-line border-r" style={{ width: Number(wanted.get('list') ?? 420) }}>
          <SessionHighlights milestones={milestones} onMilestoneClick={review} selectedHand={selected} />
        </aside>
        <div className="min-w-0 flex-1 overflow-y-auto">
          <div className="mx-auto max-w-[1040px] space-y-12 p-6">
            {!isAlone && <SessionStory story={report.story} onReviewHand={review} />}
            <SessionInsights data={report} onReviewHand={review} />
          </div>
        </div>
      </main>
    </TableThemeProvider>
  </MotionConfig>,
);
