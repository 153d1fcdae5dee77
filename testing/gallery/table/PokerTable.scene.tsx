import '../examples/replayedHand';
import { replayStore } from '../../../interface/replay';
import { PokerTable } from '../../../interface/table';
import { tableAppearanceStore } from '../../../interface/table/appearance/tableAppearanceStore';

export const room = 'window';

// For the console: any moment and any look can be set there.
Object.assign(window, { replayStore, tableAppearanceStore });

export const Scene = () => (
  <div className="p-4">
    <PokerTable />
  </div>
);
