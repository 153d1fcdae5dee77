/*
 * Shows a player in a round box of fixed size: the given picture if there is one, otherwise a face
 * that DiceBear draws from the name. The style for it is loaded on demand, and the box stays empty
 * meanwhile. When the style can't be loaded, initials on a coloured ground take its place.
 */
import { createAvatar } from '@dicebear/core';
import { Suspense, use, useMemo } from 'react';
import { classes } from '../look/classes';
import { loadAvatarStyle } from './avatarStyles';
import { initialsOf, initialsTone } from './initials';

const SIZES: Record<string, number> = { xs: 24, sm: 32, md: 40, lg: 48, xl: 56, '2xl': 64 };

type PlayerAvatarProps = {
  name?: string;
  /** A picture that takes the place of the drawn one. */
  src?: string;
  size?: string;
  /** One of the styles that the user can choose for the table. */
  avatarStyle?: string;
  className?: string;
};

/** Somebody at the table, in the round. */
export function PlayerAvatar({
  name = 'Player',
  src,
  size = 'md',
  avatarStyle = 'avataaars',
  className,
}: PlayerAvatarProps) {
  // An unknown size counts as md, 40 pixels.
  const sizePx = SIZES[size] ?? SIZES.md!;
  return (
    <span
      className={classes('inline-block shrink-0 overflow-hidden rounded-full bg-white/8', className)}
      style={{ width: sizePx, height: sizePx }}
    >
      {src ? (
        <img src={src} alt={name} className="size-full object-cover" />
      ) : (
        <Suspense>
          <DrawnAvatar name={name} sizePx={sizePx} avatarStyle={avatarStyle} />
        </Suspense>
      )}
    </span>
  );
}

function DrawnAvatar({ name, sizePx, avatarStyle }: { name: string; sizePx: number; avatarStyle: string }) {
  // Suspends until the style is there. This relies on getting the same promise at each render,
  // which loadAvatarStyle sees to.
  const style = use(loadAvatarStyle(avatarStyle));
  // The name is the seed, so equal names get equal faces within a style.
  const picture = useMemo(
    () => style && createAvatar(style, { seed: name || 'default', size: sizePx }).toDataUri(),
    [style, name, sizePx],
  );
  if (picture) return <img src={picture} alt={name} className="size-full" />;
  return (
    <span
      title={name}
      className="grid size-full place-items-center font-semibold text-white"
      style={{ background: initialsTone(name), fontSize: sizePx * 0.4 }}
    >
      {initialsOf(name)}
    </span>
  );
}
