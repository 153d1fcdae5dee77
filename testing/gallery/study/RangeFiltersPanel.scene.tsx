/*
 * Shows the filters in a column beside a studied hand. The panel gets the shown node from the
 * study store and sends its changes back there, so nothing is passed between the two columns.
 * While there is no node the column stands empty.
 */
import { shownNode, useStudy } from '../../../interface/solves';
import { RangeFiltersPanel } from '../../../interface/study';
import { StudiedHand } from '../examples/StudiedHand';

export const room = 'window';

/** Beside the ranges that they filter. */
export function Scene() {
  const node = useStudy(shownNode);
  const setComboFilter = useStudy(study => study.setComboFilter);
  return (
    <div className="flex h-full">
      <StudiedHand />
      <aside className="w-80 overflow-y-auto border-line border-l p-4">
        {node && <RangeFiltersPanel node={node} onChange={setComboFilter} />}
      </aside>
    </div>
  );
}
