/** Ink on a dark ground, and ink on paper. */
export const MASCOT_PALETTES = {
  dark: {
    INK: '#EDEAE4',
    CALL: '#54504A',
    LABEL: '#A8A39A',
    ACCENT: '#EE7B30',
  },
  cream: {
    INK: '#2C1E10',
    CALL: '#6B4D30',
    LABEL: '#8B6538',
    ACCENT: '#A85A1F',
  },
};
export type MascotPalette = (typeof MASCOT_PALETTES)['dark'];

/** A spade that stands on its foot, between x 36 and 164 and y 36 and 158. */
export const SPADE =
  'M100 36C104 56 164 70 164 110C164 137 135 146 112 133C113 146 119 153 130 158H70C81 153 87 146 88 133C65 146 36 137 36 110C36 70 96 56 100 36Z';

/** Where the spade opens and the coach looks out. */
const FACE = 'M78 78H122A18 18 0 0 1 122 114H78A18 18 0 0 1 78 78Z';

/** The coach himself: a spade with a face. */
export const CoachFigure = ({ ink }: { ink: string }) => (
  <g fill={ink}>
    <path d={SPADE + FACE} fillRule="evenodd" />
    <circle cx="84" cy="96" r="1.8" />
    <circle cx="116" cy="96" r="1.8" />
  </g>
);
