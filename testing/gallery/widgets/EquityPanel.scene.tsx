/*
 * Draws the equity panel in its compact form, with the blocker effects below it, for the states of
 * a decision.
 */
import type { DecisionSnapshot } from '../../../bridge/service';
import { BlockerEffects, EquityPanel } from '../../../interface/widgets';
import { Box } from '../examples/Box';
import { DecisionStates } from '../examples/DecisionStates';

export const room = 'width';

export const Scene = () => <DecisionStates>{snapshot => <Compact snapshot={snapshot} />}</DecisionStates>;

function Compact({ snapshot }: { snapshot: DecisionSnapshot }) {
  // Either part may be absent. Equity then falls back to 0, so the panel still gets a number,
  // while the other props are passed on as undefined.
  const { solver, snapshotInput } = snapshot;
  return (
    <Box name="compact">
      <EquityPanel
        equity={{ of: 'hand', pct: solver?.handFeatures?.equityVsRange ?? 0 }}
        rangeAdvantage={solver?.rangeAdvantage}
        potOdds={snapshotInput?.potOdds}
        heroRange={solver?.heroRange}
        comboStrategy={solver?.comboStrategy}
        compact
      />
      <BlockerEffects blockerImpact={solver?.blockerImpact} snapshot={snapshot} className="mt-6" compact />
    </Box>
  );
}
