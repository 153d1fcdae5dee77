/*
 * Shows the range grid small, painted and large. The small and the large one share a fixed range,
 * while the painted one keeps its own in state and lists the hands it holds below.
 */
import { type ComponentProps, useState } from 'react';
import { type HandRange, RangeGrid } from '../../../interface/widgets';
import { Box } from '../examples/Box';

export const room = 'width';

export const Scene = () => (
  <div className="flex flex-wrap items-start gap-4">
    <Box name="small" className="w-auto">
      <RangeGrid range={RANGE} cellSize={24} highlightHand="AKs" />
    </Box>
    <Box name="painted" className="w-[600px]">
      <Painter />
    </Box>
    <Box name="large" className="max-w-full overflow-x-auto">
      <RangeGrid range={RANGE} cellSize={60} actionMap={ACTIONS} customColors={COLORS} highlightHand="AKs" />
    </Box>
  </div>
);

/** A range that the mouse paints. */
function Painter() {
  // Each click builds on the latest range, so cells painted before the next render aren't lost. A
  // hand painted with 0 keeps its key, hence the filter on the list below.
  const [range, setRange] = useState<HandRange>({ AA: 1, KK: 0.5, AKs: 0.25 });
  return (
    <section aria-label="Painter">
      <RangeGrid
        range={range}
        onCellClick={(hand, frequency) => setRange(painted => ({ ...painted, [hand]: frequency }))}
      />
      <output className="type-small">
        {Object.keys(range)
          .filter(hand => range[hand])
          .join(' ')}
      </output>
    </section>
  );
}

const RANGE = {
  AA: 1,
  AKs: 1,
  AQs: 0.05,
  AJs: 0.5,
  ATs: 0.3,
  KK: 1,
  QQ: 0.8,
  AKo: 0.6,
  AQo: 0.12,
  KQs: 1,
  JTs: 0.4,
  T9s: 1,
};
/**
 * `AQs`, `AJs` and `ATs` are in `RANGE` but have neither an action here nor a color in `COLORS`,
 * which shows cells without them.
 */
const ACTIONS: ComponentProps<typeof RangeGrid>['actionMap'] = {
  AA: 'raise',
  AKs: 'raise',
  KK: 'call',
  QQ: 'fold',
  AKo: '3bet',
  AQo: 'mixed',
  KQs: 'bluff',
  JTs: 'check',
  T9s: 'checkraise',
};
const COLORS = {
  AA: 'bg-success',
  AKs: 'bg-success',
  KK: 'bg-primary',
  QQ: 'bg-dark-highlight',
  AKo: 'bg-danger',
  AQo: 'bg-gradient-mixed',
  KQs: 'bg-warning',
  JTs: 'bg-info',
  T9s: 'bg-purple',
};
