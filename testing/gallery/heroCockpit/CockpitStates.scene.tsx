/*
 * Shows the cockpit while it loads and with the snapshots of a hand, and beside them the simple
 * reading of two decisions. The snapshots are taken when the module loads. Each State makes a
 * replay of its own, so what one cockpit does to its replay doesn't reach the other.
 */
import { type ReactNode, useState } from 'react';
import { HeroCockpit } from '../../../interface/heroCockpit';
import { SimpleRead } from '../../../interface/heroCockpit/read/SimpleRead';
import { createReplay, ReplayScope } from '../../../interface/replay';
import { Box } from '../examples/Box';
import { unsolvedHand } from '../examples/unsolvedHand';

export const room = 'width';

/**
 * The simple readings below take places 2 and 4, so the hand needs at least five snapshots.
 */
const { snapshots = [] } = unsolvedHand.analysis!;
localStorage.setItem('ostelvan:nl-analysis:onboarded:v1', '1'); // or each of them would begin its tour

export const Scene = () => (
  <div className="flex flex-wrap gap-6">
    <State name="loading">
      <HeroCockpit isLoading />
    </State>
    <State name="looked at">
      <HeroCockpit snapshots={snapshots} isPublicView onReset={() => {}} />
    </State>
    <Box name="simple" className="w-[400px] space-y-8">
      {[snapshots[2]!, snapshots[4]!].map(decision => (
        <SimpleRead key={decision.index} decision={decision} />
      ))}
    </Box>
  </div>
);

function State({ name, children }: { name: string; children: ReactNode }) {
  const [replay] = useState(() => {
    const made = createReplay();
    // The name is also the switch: under any other name than "loading" the replay starts with the
    // hand.
    if (name !== 'loading') made.getState().initializeWithHand(unsolvedHand, [unsolvedHand], unsolvedHand.analysis);
    return made;
  });
  return (
    <Box name={name} className="h-[440px] w-[600px] contain-layout">
      <ReplayScope replay={replay}>{children}</ReplayScope>
    </Box>
  );
}
