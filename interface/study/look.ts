/** The type of the study screens, beyond what every screen uses. */
export const STUDY_FONT_SERIF = "'Newsreader', Georgia, serif";
export const STUDY_FONT_SANS = "'Inter', system-ui, sans-serif";
export const STUDY_FONT_MONO = "'Fira Code', ui-monospace, 'IBM Plex Mono', monospace";

/** In px. */
export const STUDY_TYPE_SCALE = { read: 15.5, body: 15, bodySm: 13.5, label: 12, micro: 10, data: 13 };

export const STUDY_COLORS = {
  ink: '#ECEEEF',
  surface: 'rgba(255,255,255,0.02)',
  hairline: 'rgba(255,255,255,0.06)',
  green: '#4bde80',
  gold: '#E0B341',
  orange: '#EE7B30',
  violet: '#9F8FD0',
};

/** Suits in a line of text. */
export const STUDY_SUIT_COLORS: Record<string, string> = { s: '#D7DCE0', c: '#D7DCE0', h: '#CE7B6E', d: '#CE7B6E' };
