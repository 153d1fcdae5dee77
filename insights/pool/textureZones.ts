// No screen shows this yet.
import textureZones from './data/textureZones.json';
import type { PostflopStreet, PotType } from './hotspots';
import type { FlopTexture } from './poolRead';

/** How the pool plays on flops of one texture and height, in figures and in words. The rows of `pressureRows` tell their lines. */
export type TextureZone = {
  texture: FlopTexture;
  /** Ace-high, king to ten, or lower. */
  highcard: 'A' | 'H' | 'L';
  n: number;
  fold: number;
  connectedness: { k: 'connected' | 'one_gap' | 'dry'; n: number; fold: number; delta: number }[];
  summary: {
    headline: string;
    /** Names each highlight once, in their order. */
    text: string;
    highlights: { label: string; ref: string; pot: PotType; street: PostflopStreet; stat: string }[];
  };
};

export const TEXTURE_ZONES = textureZones as TextureZone[];
