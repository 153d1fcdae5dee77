/*
 * Shows a badge for each known room and one for the added name "Lucky River". The name is the
 * React key too, so none may come twice.
 */
import { ROOM_KEYS } from '../../../handHistory/pokerRooms';
import { RoomBadge } from '../../../interface/sessions/RoomBadge';

export const Scene = () => (
  <div className="flex flex-wrap gap-2">
    {[...ROOM_KEYS, 'Lucky River'].map(room => (
      <RoomBadge key={room} room={room} />
    ))}
  </div>
);
