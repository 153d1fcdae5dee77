import { useRef } from 'react';
import { PlayerFace } from '../avatars/PlayerFace';
import { classes } from '../look/classes';
import { useSeen } from '../look/useSeen';

/** The face of one player among hundreds: drawing all of them would take a second. */
export function FaceInView({ name, className }: { name: string; className: string }) {
  const place = useRef<HTMLSpanElement>(null);
  const isSeen = useSeen(place);
  return (
    <span ref={place} className={classes('block shrink-0 overflow-hidden bg-[#a89986]', className)}>
      {isSeen && <PlayerFace name={name} className="size-full" />}
    </span>
  );
}
