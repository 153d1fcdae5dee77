/*
 * Turns short tables of colours into the CSS of seats, chips and text for a theme. The tints make
 * a colour from an opacity; seats, chips and texts spread those colours over the states, and
 * tableLook lays what LOOKS has for a theme over the shared look. Both tables are built once,
 * while the module loads. That works because the three builders are hoisted function declarations,
 * whereas the tints are constants and have to stand above the tables.
 */
import type { CSSProperties } from 'react';

export type PlayerState = 'base' | 'hero' | 'active' | 'nextToAct' | 'passive' | 'aggressive' | 'folded' | 'winner';
export type SeatStyles = Record<PlayerState, CSSProperties>;
export type ChipStyles = Record<'base' | 'highlight', CSSProperties>;
export type TextStyles = Record<'primary' | 'secondary' | 'muted' | 'action', CSSProperties>;
export type TableLook = { player: SeatStyles; chip: ChipStyles; text: TextStyles };

/**
 * The channels are fixed first and the opacity is given later: gold(0.7) is 'rgb(250 204 21 /
 * 0.7)'.
 */
const tint = (rgb: string) => (opacity: number) => `rgb(${rgb} / ${opacity})`;
const white = tint('255 255 255');
const black = tint('0 0 0');
const lightGrey = tint('209 213 219');
const midGrey = tint('156 163 175');
const gold = tint('250 204 21');
const sage = tint('90 163 146');
const paleGreen = tint('187 222 205');
const orange = tint('238 123 48');
const outline = tint('167 169 172');
const ground = tint('17 19 21');
const blue = tint('96 165 250');
const amber = tint('251 191 36');
const stone = tint('28 25 23');
const stoneGrey = tint('168 162 158');
const darkSlate = tint('15 23 42');
const slate = tint('30 41 59');
const slateGrey = tint('148 163 184');
const lightSlate = tint('203 213 225');
const sky = tint('125 211 252');

/** A glass pane: the felt shines through, blurred. */
const FAINT_GLASS = 'rgb(255 255 255 / 0.05)';
/**
 * At 0.82 little of the felt is seen through it. In ostelvan the hero, active, aggressive and
 * winner seats have it, so they stand out from the faint panes.
 */
const DENSE_GLASS = 'rgb(26 29 31 / 0.82)';

/**
 * This look has to be complete, with player, chip and text, since a theme may leave out any of
 * them.
 */
const SHARED: TableLook = {
  player: seats({
    base: [lightGrey(0.4), black(0.8)],
    hero: [midGrey(0.5), black(0.85)],
    active: [white(0.6), black(0.95)],
    nextToAct: [white(0.4), black(0.9)],
    passive: [lightGrey(0.5), black(0.85)],
    aggressive: [white(0.7), black(0.95)],
    folded: black(0.6),
    winner: [gold(0.7), black(0.95)],
  }),
  chip: chips(black(0.9), white(0.6), white(0.8)),
  text: texts('#ffffff', '#e5e7eb', '#9ca3af'),
};

/** Themes that are not named here share one look. */
const LOOKS: Record<string, Partial<TableLook>> = {
  eucalyptus: {
    player: seats({
      base: [white(0.3), black(0.8)],
      hero: [paleGreen(0.45), black(0.85)],
      active: [sage(0.8), black(0.95)],
      nextToAct: [sage(0.5), black(0.9)],
      passive: [white(0.35), black(0.85)],
      aggressive: [sage(0.9), black(0.95)],
      folded: black(0.6),
      winner: [gold(0.7), black(0.95)],
    }),
    chip: chips(black(0.9), white(0.6), sage(0.8)),
    text: texts('#ffffff', '#f3f4f6', '#d1d5db'),
  },
  ostelvan: {
    player: seats(
      {
        base: [outline(0.3), FAINT_GLASS],
        hero: [outline(0.5), DENSE_GLASS],
        active: [outline(0.6), DENSE_GLASS],
        nextToAct: [outline(0.4), FAINT_GLASS],
        passive: [blue(0.4), FAINT_GLASS],
        aggressive: [orange(0.6), DENSE_GLASS],
        folded: ground(0.4),
        winner: [gold(0.6), DENSE_GLASS],
      },
      { backdropFilter: 'blur(12px)' },
    ),
    chip: chips('linear-gradient(135deg, rgb(26 29 31 / 0.9), rgb(31 35 39 / 0.75))', orange(0.3), orange(0.5)),
    text: texts('var(--color-text)', 'var(--color-text-2)', 'var(--color-text-3)'),
  },
  copper: {
    player: seats({
      base: [amber(0.25), stone(0.9)],
      hero: [amber(0.4), stone(0.95)],
      active: [amber(0.6), stone(0.95)],
      nextToAct: [amber(0.3), stone(0.9)],
      passive: [stoneGrey(0.3), stone(0.9)],
      aggressive: [amber(0.7), stone(0.95)],
      folded: stone(0.6),
      winner: [gold(0.6), stone(0.95)],
    }),
    chip: chips(stone(0.9), amber(0.3), amber(0.5)),
    text: texts('#fffbeb', '#d6d3d1', '#a8a29e'),
  },
  marine: {
    player: seats({
      base: [sky(0.2), darkSlate(0.85)],
      hero: [sky(0.35), darkSlate(0.9)],
      active: [sky(0.55), darkSlate(0.95)],
      nextToAct: [sky(0.3), darkSlate(0.85)],
      passive: [slateGrey(0.25), darkSlate(0.85)],
      aggressive: [sky(0.6), darkSlate(0.95)],
      folded: darkSlate(0.6),
      winner: [gold(0.6), darkSlate(0.95)],
    }),
    chip: chips(darkSlate(0.9), sky(0.25), sky(0.45)),
    text: texts('#f0f9ff', '#cbd5e1', '#94a3b8'),
  },
  slate: {
    player: seats({
      base: [lightSlate(0.3), slate(0.8)],
      hero: [lightSlate(0.5), slate(0.85)],
      active: [lightSlate(0.7), slate(0.95)],
      nextToAct: [lightSlate(0.4), slate(0.9)],
      passive: [lightSlate(0.4), slate(0.85)],
      aggressive: [lightSlate(0.7), slate(0.95)],
      folded: slate(0.6),
      winner: [gold(0.6), slate(0.95)],
    }),
    chip: chips(slate(0.9), lightSlate(0.5), lightSlate(0.7)),
    text: texts('#f8fafc', '#cbd5e1', '#94a3b8'),
  },
  // Their felts are so pale that mid grey would fade beside them.
  daylight: { text: texts('#ffffff', '#e5e7eb', '#d1d5db') },
  'bone-editorial': { text: texts('#ffffff', '#e5e7eb', '#d1d5db') },
};

/**
 * The merge goes one level deep: a theme that gives player replaces all the seat states at once,
 * not single ones. For daylight, text comes from LOOKS while player and chip stay the shared
 * objects. An id that LOOKS lacks spreads undefined, which adds nothing.
 */
export const tableLook = (themeId: string): TableLook => ({ ...SHARED, ...LOOKS[themeId] });

type Drawn = [border: string, background: string];

/** Who acts has a stronger border, and who folded steps back: the same in every theme. */
function seats(
  { folded, ...states }: Record<Exclude<PlayerState, 'folded'>, Drawn> & { folded: string },
  surface: CSSProperties = {},
): SeatStyles {
  // The surface is spread first, so the seat's own border and background win over fields of the
  // same name in it.
  const seat = ([borderColor, background]: Drawn, borderWidth = 1): CSSProperties => ({
    ...surface,
    borderColor,
    borderWidth,
    background,
  });
  // Only active and aggressive get the 2px border. A folded seat keeps the 1px width under a
  // transparent colour, and its opacity works on the whole seat: a background at 0.6 ends up at
  // 0.6 times 0.4, which is 0.24.
  return {
    base: seat(states.base),
    hero: seat(states.hero),
    active: seat(states.active, 2),
    nextToAct: seat(states.nextToAct),
    passive: seat(states.passive),
    aggressive: seat(states.aggressive, 2),
    folded: { ...seat(['transparent', folded]), opacity: 0.4 },
    winner: seat(states.winner),
  };
}

/**
 * A highlighted chip differs in its border alone. The background may be a gradient, as in
 * ostelvan, so it is set through the shorthand and not as a background colour.
 */
function chips(background: string, borderColor: string, highlightColor: string): ChipStyles {
  return { base: { background, borderColor }, highlight: { background, borderColor: highlightColor } };
}

/**
 * Action text shares the primary colour and stands out by its weight. Colours pass through
 * unchanged, so CSS variables work as well.
 */
function texts(primary: string, secondary: string, muted: string): TextStyles {
  return {
    primary: { color: primary },
    secondary: { color: secondary },
    muted: { color: muted },
    action: { color: primary, fontWeight: 500 },
  };
}
