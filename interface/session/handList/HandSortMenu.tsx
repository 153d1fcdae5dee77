import { ArrowUpDown } from 'lucide-react';
import { classes } from '../../look/classes';
import { Menu } from '../../pieces/Menu';
import { replayStore, useReplay } from '../../table/replay/replayStore';
import { HAND_SORTS, handSort } from './handList.view';

/** Names the order of the hands, unless it is the one in which they were played. */
export function HandSortMenu() {
  const chosen = useReplay(replay => replay.handSort);
  const isUsual = chosen === HAND_SORTS[0]!.key;
  const items = HAND_SORTS.map(({ key, label }) => ({
    label,
    isChosen: key === chosen,
    choose: () => replayStore.getState().setHandSort(key),
  }));
  return (
    <Menu items={items}>
      <button
        type="button"
        title="Sort hands"
        aria-label="Sort hands"
        className={classes(
          'type-small inline-flex h-8 min-w-8 items-center justify-center gap-2 rounded-control px-2 font-medium transition hover:bg-card-hover',
          isUsual ? 'text-text-2 hover:text-text' : 'text-accent',
        )}
      >
        <ArrowUpDown size={16} strokeWidth={1.75} aria-hidden />
        {!isUsual && handSort(chosen).short}
      </button>
    </Menu>
  );
}
