import { FolderOpen } from 'lucide-react';
import { useState } from 'react';
import { classes } from '../look/classes';
import { getRoomIcon } from './rooms';

type RoomMarkProps = { id: string; icon: string | null; color?: string; className?: string };

/** The picture of a room or tracking program, or a folder where there is none. The name stands beside it. */
export function RoomMark({ id, icon, color, className = 'size-10' }: RoomMarkProps) {
  const [isMissing, setIsMissing] = useState(!icon);
  return (
    <span
      className={classes(
        'grid shrink-0 place-items-center overflow-hidden rounded-lg bg-white/6 text-text-2',
        className,
      )}
      style={color ? { backgroundColor: `${color}12`, color } : undefined}
    >
      {isMissing ? (
        <FolderOpen size={20} strokeWidth={1.75} aria-hidden />
      ) : (
        <img
          src={`/assets/icons/${icon}`}
          alt=""
          onError={() => setIsMissing(true)}
          className={classes('size-full object-contain', getRoomIcon(id).lightBg && 'bg-white')}
        />
      )}
    </span>
  );
}
