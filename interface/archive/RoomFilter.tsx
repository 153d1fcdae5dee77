/*
 * Draws the rooms as a radio group of chips, with 'all' put in front. The choice is read from
 * filterRoom and written back there on a click. Just the checked chip takes part in the Tab order,
 * and key presses in the group go to chooseByArrows. In a narrow container the names are hidden
 * from sight but still read out.
 */
import { classes } from '../look/classes';
import { chooseByArrows } from '../pieces/chooseByArrows';
import { RoomBadge } from '../sessions/RoomBadge';
import { roomName } from '../sessions/rooms';
import { sessionsViewState, useSessionsView } from './sessionsViewState';

/** One chip for each room in which something was played. */
export function RoomFilter({ rooms }: { rooms: string[] }) {
  // Must be 'all' or one of the given rooms for a chip to be checked and reachable with Tab.
  const chosen = useSessionsView(settings => settings.filterRoom);

  return (
    <div role="radiogroup" aria-label="Room" onKeyDown={chooseByArrows} className="flex min-w-0 flex-wrap gap-1">
      {['all', ...rooms].map(room => (
        // biome-ignore lint/a11y/useSemanticElements: a button looks the same in every browser
        <button
          key={room}
          type="button"
          role="radio"
          aria-checked={room === chosen}
          tabIndex={room === chosen ? 0 : -1}
          onClick={() => sessionsViewState.setState({ filterRoom: room })}
          className={classes(
            'type-small inline-flex h-8 items-center gap-2 rounded-control px-3 font-medium transition',
            room === chosen ? 'bg-white/10 text-text' : 'text-text-2 hover:bg-card-hover hover:text-text',
          )}
        >
          {room !== 'all' && <RoomBadge room={room} className="size-4 rounded-[4px]! text-[9px]" />}
          {room === 'all' ? 'All Rooms' : <span className="@max-[800px]:sr-only">{roomName(room)}</span>}
        </button>
      ))}
    </div>
  );
}
