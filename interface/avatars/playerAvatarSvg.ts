import * as avataaars from '@dicebear/avataaars';
import { createAvatar, type Style } from '@dicebear/core';
import * as micah from '@dicebear/micah';
import * as miniavs from '@dicebear/miniavs';
import * as openPeeps from '@dicebear/open-peeps';
import { fnv1a } from '../../words/fnv1a';

type Look = { scale: number; translateY?: number };

/** The order decides who looks like what. */
const AVATAR_STYLES: { style: Style<object>; look: Look }[] = [
  { style: avataaars, look: { scale: 85, translateY: 4 } },
  { style: micah, look: { scale: 85, translateY: 4 } },
  { style: openPeeps, look: { scale: 80, translateY: 5 } },
  { style: miniavs, look: { scale: 75 } },
];

const CACHED = 500;
const cache = new Map<string, string>();

/** A face for somebody known only by a screen name: always the same one. The markup fills the box that it is put into. */
export function playerAvatarSvg(playerName?: string | null): string {
  const name = playerName || 'Player';
  const known = cache.get(name);
  if (known) return known;

  const { style, look } = AVATAR_STYLES[fnv1a(name) % AVATAR_STYLES.length]!;
  const avatar = createAvatar(style, { seed: name, backgroundColor: ['a89986'], randomizeIds: true, ...look });
  const markup = avatar.toString().replace(/<svg[^>]*>/, fillingItsBox);

  if (cache.size >= CACHED) cache.delete(cache.keys().next().value!);
  cache.set(name, markup);
  return markup;
}

const fillingItsBox = (svg: string) =>
  svg
    .replace(/ (width|height|preserveAspectRatio|style)="[^"]*"/g, '')
    .replace('<svg', '<svg preserveAspectRatio="xMidYMid slice" style="width:100%;height:100%;display:block"');
