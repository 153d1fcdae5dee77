/*
 * Keeps a range in state and lets clicks on the grid's cells change it. A click stores its
 * frequency under the hand, and the line below lists the hands whose frequency is not 0.
 */
import { useState } from 'react';
import { type HandRange, RangeGrid } from '../../interface/widgets';

/** A range that the mouse paints. */
export function RangePainter() {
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
