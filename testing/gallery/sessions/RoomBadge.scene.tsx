import { RoomBadge } from '../../../interface/sessions/RoomBadge';

const ROOMS = ['pokerstars', 'ggpoker', '888', 'partypoker', 'ignition', 'acr', 'winamax', 'coinpoker', 'pokernow'];

export const Scene = () => (
  <div className="flex flex-wrap gap-2">
    {[...ROOMS, 'ipoker', 'Lucky River'].map(room => (
      <RoomBadge key={room} room={room} />
    ))}
  </div>
);
