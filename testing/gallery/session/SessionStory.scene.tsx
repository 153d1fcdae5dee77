/*
 * Shows the story of a session, told in three beats with a good, a bad and a neutral tone. The
 * list stands below the scene that uses it, which works because the scene reads it when it renders
 * and not while the module loads.
 */
import type { StoryBeat } from '../../../insights/sessions/night/sessionStory';
import { SessionStory } from '../../../interface/session/insights';

export const room = 'width';

export const Scene = () => (
  <SessionStory story={{ narrative: { beats: BEATS, quiet: false } }} onReviewHand={() => {}} />
);

/**
 * Notability falls from 1 to 0.3 down the list, and only the second beat has a hand and cards. The
 * first one's numbers agree: from -82 up to +31 is 113.
 */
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
