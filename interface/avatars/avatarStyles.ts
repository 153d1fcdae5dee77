import type { Style } from '@dicebear/core';

type Load = () => Promise<Style<object>>;

/** What draws each avatar style that the user can choose. A style is loaded when it is first drawn. */
export const AVATAR_STYLE_RENDERERS: Record<string, Load> = {
  avataaars: () => import('@dicebear/avataaars'),
  lorelei: () => import('@dicebear/lorelei'),
  notionists: () => import('@dicebear/notionists'),
  bottts: () => import('@dicebear/bottts'),
  thumbs: () => import('@dicebear/thumbs'),
  funEmoji: () => import('@dicebear/fun-emoji'),
  adventurer: () => import('@dicebear/adventurer'),
  bigSmile: () => import('@dicebear/big-smile'),
  micah: () => import('@dicebear/micah'),
  openPeeps: () => import('@dicebear/open-peeps'),
  personas: () => import('@dicebear/personas'),
  pixelArt: () => import('@dicebear/pixel-art'),
  glass: () => import('@dicebear/glass'),
  dylan: () => import('@dicebear/dylan'),
  miniavs: () => import('@dicebear/miniavs'),
  croodles: () => import('@dicebear/croodles'),
};

const loading = new Map<string, Promise<Style<object> | null>>();

/** Null when the style can't be loaded. The same promise for the same style, so that React can wait for it. */
export function loadAvatarStyle(id: string): Promise<Style<object> | null> {
  const load = AVATAR_STYLE_RENDERERS[id] ?? AVATAR_STYLE_RENDERERS.avataaars!;
  const style =
    loading.get(id) ??
    load().catch(error => {
      console.error('Failed to generate avatar:', error);
      return null;
    });
  loading.set(id, style);
  return style;
}
