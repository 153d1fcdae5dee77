/** Inks of the paper files that the tokens of the page don't have. */
export const FRAME_BLACK = '#1A1916';
export const CASE_INK = {
  ink: 'var(--color-ink)',
  paper: 'var(--color-paper)',
  red: 'var(--color-stamp)',
  green: 'var(--color-green-ink)',
  orange: 'var(--color-accent)',
};

export type ChipColors = { background: string; color: string; border?: string };

const UNKNOWN: ChipColors = { background: '#78736B', color: CASE_INK.paper };
const CASE_FILE_ARCHETYPE_COLORS: Record<string, ChipColors> = {
  Fish: { background: CASE_INK.orange, color: CASE_INK.ink },
  'Calling Station': { background: '#F59E0B', color: CASE_INK.ink },
  Shark: { background: CASE_INK.ink, color: CASE_INK.paper, border: `1px solid ${CASE_INK.paper}` },
  TAG: { background: '#19A84E', color: CASE_INK.ink },
  LAG: { background: '#E8B53B', color: CASE_INK.ink },
  Nit: { background: '#8A8175', color: CASE_INK.paper },
  Rock: { background: '#4A4440', color: CASE_INK.paper },
  Maniac: { background: '#C84040', color: CASE_INK.paper },
};

/** How a case file marks what kind of player somebody is. */
export const archetypeChipColors = (archetype: string | null): ChipColors =>
  (archetype && CASE_FILE_ARCHETYPE_COLORS[archetype]) || UNKNOWN;
