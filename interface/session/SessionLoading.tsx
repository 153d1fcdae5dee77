/*
 * Draws pale shapes in the layout of the session while it is still being read. The list column
 * takes the stored list width and the row height of the real list, so little moves when the hands
 * arrive. In narrow windows that column is left out.
 */
import { LoadingShape } from '../pieces/LoadingShape';
import { HAND_ROW_HEIGHT, loadHandListWidth } from './handList/handListSize';

/**
 * Each row is fainter than the one above. The values also serve as keys, so they must differ.
 */
const ROWS = [1, 0.85, 0.7, 0.55, 0.4, 0.25, 0.1];

/** Where the hands, the header, the tiles and the chart will stand. */
export const SessionLoading = () => (
  <div role="status" aria-label="Loading session data..." className="flex min-w-0 flex-1">
    <div
      className="shrink-0 border-line border-r px-5 pt-24 max-[1100px]:hidden"
      style={{ width: loadHandListWidth() }}
    >
      {ROWS.map(opacity => (
        <div key={opacity} style={{ height: HAND_ROW_HEIGHT, opacity }}>
          <LoadingShape className="h-8" />
        </div>
      ))}
    </div>
    <div className="@container mx-auto flex max-w-[1040px] flex-1 flex-col gap-6 p-6">
      <LoadingShape className="h-[68px] w-1/2" />
      <div className="grid grid-cols-2 gap-4 @min-[560px]:grid-cols-4">
        {['VPIP', 'PFR', '3-Bet', 'AGG'].map(tile => (
          <LoadingShape key={tile} className="h-[106px] rounded-card" />
        ))}
      </div>
      <LoadingShape className="h-[406px] rounded-card" />
    </div>
  </div>
);
