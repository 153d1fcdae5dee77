/** Draws a theme's felt and rail as CSS backgrounds, from the colours in its data. */

export type FeltColors = {
  value: string;
  inlay?: string;
  /** A plain felt: a wash from one tint to another. */
  wash?: string[];
  /** A woven felt: light from above, over a texture, over a base that darkens towards the edge. */
  highlight?: string;
  base?: { color: string; at?: number }[];
};
export type RailColors = { value: string[]; border?: { width: number; color: string } };

export type Felt = { value: string; gradient: string; backgroundSize?: string; inlay?: string };
export type Rail = { value: string; border: string; boxShadow?: string };

type Layer = { image: string; size?: string };

const white = (opacity: number) => `rgb(255 255 255 / ${opacity})`;
const black = (opacity: number) => `rgb(0 0 0 / ${opacity})`;

/**
 * The colour ends and the transparent part begins at the same widthPx, which keeps the edge hard:
 * lines(45, white(0.05), 5) gives 1px of colour, then nothing up to 5px, and repeats.
 */
const lines = (angle: number, color: string, everyPx: number, widthPx = 1): Layer => ({
  image: `repeating-linear-gradient(${angle}deg, ${color} 0 ${widthPx}px, transparent ${widthPx}px ${everyPx}px)`,
});
/**
 * One dot sits in the middle of a tile and fades out between 1px and edgePx. The size repeats the
 * tile as a grid; without it there would be a single dot on the whole felt.
 */
const dots = (color: string, gridPx: number, edgePx = 1.4): Layer => ({
  image: `radial-gradient(circle, ${color} 1px, transparent ${edgePx}px)`,
  size: `${gridPx}px ${gridPx}px`,
});

const TEXTURES: Record<string, Layer[]> = {
  eucalyptus: [lines(45, white(0.05), 5), lines(-45, black(0.045), 5)],
  'graphite-noir': [dots(white(0.03), 13)],
  daylight: [lines(0, white(0.049), 3), lines(90, black(0.035), 3)],
  'midnight-indigo': [
    {
      image: 'repeating-radial-gradient(circle at 50% 42%, rgb(150 170 255 / 0.054) 0 1px, transparent 1px 29px)',
    },
  ],
  'bone-editorial': [dots(black(0.032), 12, 1.3)],
  'carbon-weave': [lines(45, white(0.0245), 6, 1.5), lines(-45, black(0.196), 6, 1.5)],
  'emerald-refined': [dots(white(0.016), 16)],
};

/**
 * A wash decides alone. Without it, base is required and TEXTURES needs an entry for the theme's
 * id, since spreading undefined into the layers throws.
 */
export function drawFelt(themeId: string, { value, inlay, wash, highlight, base }: FeltColors): Felt {
  if (wash) return { value, gradient: `linear-gradient(135deg, ${wash.join(', ')})` };
  // A stop at 0 keeps its percentage, because only undefined counts as absent: { color: 'red', at:
  // 0 } becomes 'red 0%'. CSS itself places a stop that has no percentage.
  const stops = base!.map(({ color, at }) => (at === undefined ? color : `${color} ${at}%`)).join(', ');
  // CSS paints the first image on top, so the light comes first and the base last.
  const layers: Layer[] = [
    { image: `radial-gradient(72% 52% at 50% 0%, ${highlight}, transparent 70%)` },
    ...TEXTURES[themeId]!,
    { image: `radial-gradient(76% 100% at 50% 24%, ${stops})` },
  ];
  // Sizes pair with images by position, so a layer without one fills its place with auto:
  // graphite-noir gives 'auto, 13px 13px, auto'.
  return {
    value,
    gradient: layers.map(({ image }) => image).join(', '),
    backgroundSize: layers.map(({ size = 'auto' }) => size).join(', '),
    inlay,
  };
}

export function drawRail(themeId: string, { value: [start, middle, end], border }: RailColors): Rail {
  if (border) {
    return {
      value: `radial-gradient(circle, ${start} 0%, ${middle} 40%, ${end} 100%)`,
      border: `${border.width}px solid ${border.color}`,
    };
  }
  return {
    value: `linear-gradient(180deg, ${start} 0%, ${middle} ${themeId === 'graphite-noir' ? 56 : 55}%, ${end} 100%)`,
    border: `1px solid ${black(themeId === 'eucalyptus' ? 0.45 : 0.5)}`,
    boxShadow: [`0 18px 40px ${black(0.35)}`, `inset 0 2px 0 ${white(0.08)}`, `inset 0 -10px 16px ${black(0.32)}`].join(
      ', ',
    ),
  };
}
