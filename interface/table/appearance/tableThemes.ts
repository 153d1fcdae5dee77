/*
 * Builds the list of table themes from the JSON rows, once, while the module loads, and answers
 * questions about them. Each row is joined with its look by tableLook, and its felt and rail
 * colours are drawn into CSS by drawFelt and drawRail. The lookups fall back on the first theme or
 * on a base style, so an unknown id or a missing theme can still be drawn.
 */
import avatarStyleRows from './data/avatarStyles.json';
import playerStackStyleRows from './data/playerStackStyles.json';
import themeRows from './data/tableThemes.json';
import { drawFelt, drawRail, type Felt, type FeltColors, type Rail, type RailColors } from './felt';
import { type PlayerState, type TableLook, type TextStyles, tableLook } from './seatStyles';

export type TableTheme = TableLook & {
  id: string;
  name: string;
  description: string;
  /** A pale felt. */
  light?: boolean;
  isDefault?: boolean;
  felt: Felt;
  /** The rail around the felt. */
  outline: Rail;
  accent: string;
  /** The shine around the felt and inside it. */
  glow: { primary: string; secondary: string; inset?: string };
  /** Without it the table chooses by `isLightTheme`. */
  pot?: PotPill;
};
export type PotPill = { pill: string; pillShadow: string; label: string; value: string };

/**
 * A row as the JSON holds it: colours where the theme has drawn CSS, a key of POT_PILLS where it
 * has a pill, and nothing of the look.
 */
type ThemeRow = Omit<TableTheme, keyof TableLook | 'felt' | 'outline' | 'pot'> & {
  felt: FeltColors;
  outline: RailColors;
  pot?: string;
};

const POT_PILLS: Record<string, PotPill> = {
  light: {
    pill: 'rgb(255 255 255 / 0.6)',
    pillShadow: 'inset 0 0 0 1px rgb(0 0 0 / 0.1), 0 1px 3px rgb(0 0 0 / 0.12)',
    label: 'rgb(0 0 0 / 0.4)',
    value: '#16201a',
  },
  dark: {
    pill: 'rgb(0 0 0 / 0.42)',
    pillShadow: 'inset 0 0 0 1px rgb(255 255 255 / 0.09)',
    label: 'rgb(255 255 255 / 0.45)',
    value: '#ffffff',
  },
};

/** All table themes, in the order of every picker. */
export const TABLE_THEMES: TableTheme[] = (themeRows as ThemeRow[]).map(({ felt, outline, pot, ...theme }) => ({
  ...theme,
  ...tableLook(theme.id),
  felt: drawFelt(theme.id, felt),
  outline: drawRail(theme.id, outline),
  pot: pot ? POT_PILLS[pot] : undefined,
}));

export const playerStackStyles = playerStackStyleRows;
export const avatarStyles = avatarStyleRows;

/**
 * The lookups below fall back on it, so the data needs at least one row.
 */
const FIRST_THEME = TABLE_THEMES[0]!;
/** Not marked as light, but bright all the same. */
const BRIGHT_FELTS = ['forest', 'sapphire', 'wine', 'teal'];

/**
 * Tells an unknown id apart, which findTableTheme would hide behind the first theme; ids from
 * storage or the account are checked with it before they are taken over.
 */
export const isTableTheme = (id: string | null | undefined): id is string =>
  TABLE_THEMES.some(theme => theme.id === id);
export const findTableTheme = (id: string) => TABLE_THEMES.find(theme => theme.id === id) ?? FIRST_THEME;
/**
 * The first row marked as default wins; it need not be the first theme.
 */
export const getDefaultTableTheme = () => TABLE_THEMES.find(theme => theme.isDefault) ?? FIRST_THEME;
export const isLightTheme = ({ light, id }: TableTheme) => light === true || BRIGHT_FELTS.includes(id);

/** What the pot is drawn with: dark figures on a bright felt. */
export const potPillOf = (theme: TableTheme) => theme.pot ?? POT_PILLS[isLightTheme(theme) ? 'light' : 'dark']!;

export const getPlayerStyles = (theme: TableTheme | null | undefined, state: PlayerState) => {
  const { player } = theme ?? FIRST_THEME;
  return player[state] ?? player.base;
};
export const getTextStyles = (theme: TableTheme | null | undefined, kind: keyof TextStyles = 'primary') => {
  const { text } = theme ?? FIRST_THEME;
  return text[kind] ?? text.primary;
};
/**
 * Without a theme the highlight is dropped and the first theme's base chip is given.
 */
export const getChipStyles = (theme: TableTheme | null | undefined, highlight = false) =>
  theme ? theme.chip[highlight ? 'highlight' : 'base'] : FIRST_THEME.chip.base;

export type SeatFlags = Partial<
  Record<'isWinner' | 'isActive' | 'isAggressive' | 'isPassive' | 'isNextToAct' | 'isHero' | 'isFolded', boolean>
>;

/** What a seat's look tells. The first thing that holds decides. */
export function getPlayerState(seat: SeatFlags): PlayerState {
  // Folding is asked before winning, so a seat with both flags is drawn as folded.
  if (seat.isFolded) return 'folded';
  if (seat.isWinner) return 'winner';
  // Being aggressive or passive counts only while the seat is active: isAggressive alone falls
  // through to base, or to nextToAct if that flag is set.
  if (seat.isActive && seat.isAggressive) return 'aggressive';
  if (seat.isActive && seat.isPassive) return 'passive';
  if (seat.isActive) return 'active';
  return seat.isNextToAct ? 'nextToAct' : 'base';
}
