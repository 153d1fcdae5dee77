/*
 * Draws two small icon buttons for how grid cells are filled and hands the chosen value to the
 * caller. It keeps no state: the pressed look follows from the value passed in, so a click shows
 * only once the caller passes the new one back.
 */
import { classes } from '../../look';

type CellFillToggleProps = { fillsByReach: boolean; onChange: (fillsByReach: boolean) => void };

/**
 * Each height is that of the bar inside the icon. The bar starts at 11 - height so that it stands
 * on the bottom edge: 4.5 gives y 6.5, and 10 gives y 1.
 */
const CHOICES = [
  { value: true, title: 'Fill each cell by how much of it reaches this spot', height: 4.5 },
  { value: false, title: 'Fill every cell to the top', height: 10 },
];

export const CellFillToggle = ({ fillsByReach, onChange }: CellFillToggleProps) => (
  <fieldset aria-label="Cell fill" className="flex">
    {CHOICES.map(({ value, title, height }) => (
      <button
        key={title}
        type="button"
        title={title}
        aria-label={title}
        aria-pressed={fillsByReach === value}
        onClick={() => onChange(value)}
        className={classes(
          'grid size-8 place-items-center rounded-lg transition',
          fillsByReach === value ? 'text-text' : 'text-text-3 hover:text-text-2',
        )}
      >
        <svg width="12" height="12" aria-hidden>
          <rect x="0.5" y="0.5" width="11" height="11" rx="1.5" fill="none" stroke="currentColor" />
          <rect x="1" y={11 - height} width="10" height={height} fill="currentColor" />
        </svg>
      </button>
    ))}
  </fieldset>
);
