import { createStore } from 'zustand/vanilla';
import type { DrillTable } from '../../drillPlay/drillTable';
import { readLocal, writeLocal } from '../../kit/localStore';

const INTRO_SEEN_KEY = 'drillPlay.onboarding.introSeen';
const REVEAL_SEEN_KEY = 'drillPlay.onboarding.revealSeen';

/** What was explained already. It is explained once, on this computer. */
export const seenTips = createStore(() => ({
  introSeen: readLocal(INTRO_SEEN_KEY) === '1',
  revealSeen: readLocal(REVEAL_SEEN_KEY) === '1',
}));

export function markIntroSeen() {
  writeLocal(INTRO_SEEN_KEY, '1');
  seenTips.setState({ introSeen: true });
}
export function markAfterRevealSeen() {
  writeLocal(REVEAL_SEEN_KEY, '1');
  seenTips.setState({ revealSeen: true });
}

type SeenTips = ReturnType<typeof seenTips.getState>;

/** The first hand begins with a tour, and the one after it has a word about what was there to see in between. */
export function tipFor(table: DrillTable | undefined, { introSeen, revealSeen }: SeenTips): 'intro' | 'reveal' | null {
  if (!table?.liveHand || table.terminal) return null;
  const isFirst = table.handsCompletedCount === 0;
  if (!introSeen) return isFirst ? 'intro' : null;
  return isFirst || revealSeen ? null : 'reveal';
}
