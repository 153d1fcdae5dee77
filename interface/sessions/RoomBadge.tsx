import { classes } from '../look/classes';
import { getRoomIcon } from './rooms';

/** The mark of a poker room. A room that has none shows its first letter. */
export function RoomBadge({ room, className = 'size-8' }: { room: string; className?: string }) {
  const { src, lightBg } = getRoomIcon(room);
  if (src) {
    const look = classes('shrink-0 rounded-lg', lightBg && 'bg-white', className);
    return <img src={src} alt={room} title={room} className={look} />;
  }
  return (
    <span
      role="img"
      aria-label={room}
      title={room}
      className={classes('grid shrink-0 place-items-center rounded-lg bg-white/8 font-semibold text-text-2', className)}
    >
      {room.charAt(0).toUpperCase()}
    </span>
  );
}
