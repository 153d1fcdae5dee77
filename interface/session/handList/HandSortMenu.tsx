/*
 * Shows the chosen order of the hands on a menu button and stores another choice. The order is
 * read from the replay store and written back with setHandSort, so HandsView, which reads the same
 * handSort, follows without props passing between them. The entries come from HAND_SORTS, so an
 * order added there appears here too.
 */
import { ArrowUpDown, X } from 'lucide-react';
import { classes } from '../../look/classes';
import { IconButton } from '../../pieces/IconButton';
import { Menu } from '../../pieces/Menu';
import { replayStore, useReplay } from '../../replay/replayStore';
import { HAND_SORTS, handSort, USUAL_SORT } from './handList.view';

/** Names the order of the hands, unless it is the one in which they were played. */
export function HandSortMenu() {
  const chosen = useReplay(replay => replay.handSort);
  // Decides the look of the button: the usual order leaves only the icon, another one is named
  // beside it in the accent color. With 'profit_desc' it reads "Profit".
  const isUsual = chosen === USUAL_SORT;
  const { setHandSort } = replayStore.getState();
  const items = HAND_SORTS.map(({ key, label }) => ({
    label,
    isChosen: key === chosen,
    choose: () => setHandSort(key),
  }));
  return (
    <>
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
          {!isUsual && <span className="@max-[340px]:sr-only">{handSort(chosen).short}</span>}
        </button>
      </Menu>
      {chosen === 'score_asc' && (
        <IconButton icon={X} label="Back to chronological" onClick={() => setHandSort(USUAL_SORT)} className="-ml-1" />
      )}
    </>
  );
}
