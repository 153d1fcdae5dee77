import { classes } from '../look/classes';
import { playerAvatarSvg } from './playerAvatarSvg';

/** The face of an opponent. `className` gives the square its size and its corners. */
export const PlayerFace = ({ name, className = 'size-10 rounded-full' }: { name: string; className?: string }) => (
  <span
    role="img"
    aria-label={name}
    className={classes('block shrink-0 overflow-hidden bg-[#a89986]', className)}
    // biome-ignore lint/security/noDangerouslySetInnerHtml: drawn by us; the name only chooses among the drawings
    dangerouslySetInnerHTML={{ __html: playerAvatarSvg(name) }}
  />
);
