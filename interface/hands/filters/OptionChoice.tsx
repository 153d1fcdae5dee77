/*
 * Two ways to choose several values from a list of options: rows with boxes, and a grid of
 * buttons. Both take the chosen values from the caller and answer a press with a complete new
 * list, so nothing changes on the screen until the caller passes that list back.
 */
import { Check } from 'lucide-react';
import { classes } from '../../look/classes';
import { PlayingCard } from '../../table/cards/PlayingCard';
import type { Option } from './filterOptions';

/**
 * The chosen list holds the values of options, not their labels.
 */
type OptionChoiceProps = { options: Option[]; chosen: string[]; onChange: (chosen: string[]) => void };

/**
 * Makes a new list and leaves the given one alone, since that is part of the store's state. From
 * BTN and CO, pressing BTN leaves CO. Pressing it again gives CO, BTN, so the order is that of the
 * presses and not that of the options.
 */
const toggled = (chosen: string[], value: string) =>
  chosen.includes(value) ? chosen.filter(other => other !== value) : [...chosen, value];

/** One row for each value, with a box to tick. */
export const TickRows = ({ options, chosen, onChange }: OptionChoiceProps) =>
  options.map(({ value, label, cards }) => {
    // The box is only drawn, so aria-checked must carry this state for screen readers.
    const isChosen = chosen.includes(value);
    return (
      // biome-ignore lint/a11y/useSemanticElements: the whole row can be pressed
      <button
        key={value}
        type="button"
        role="checkbox"
        aria-checked={isChosen}
        onClick={() => onChange(toggled(chosen, value))}
        className="type-small flex min-h-9 w-full items-center gap-3 rounded-lg px-3 text-left hover:bg-white/8"
      >
        <span
          className={classes(
            'grid size-4 place-items-center rounded-[5px] border',
            isChosen ? 'border-accent bg-accent text-on-accent' : 'border-white/25',
          )}
        >
          {isChosen && <Check size={12} strokeWidth={3} aria-hidden />}
        </span>
        {label}
        {cards && (
          <span className="ml-auto flex gap-0.5 pl-4" aria-hidden>
            {cards.map(card => (
              <PlayingCard key={card} card={card} size="xs" variant="review" />
            ))}
          </span>
        )}
      </button>
    );
  });

/** Short values side by side. */
export const ToggleGrid = ({ columns, options, chosen, onChange }: OptionChoiceProps & { columns: 4 | 5 }) => (
  <div className={classes('grid gap-1 p-1.5', columns === 4 ? 'grid-cols-4' : 'grid-cols-5')}>
    {options.map(({ value, label }) => {
      // With five columns the button has two heights, and the exclamation mark makes h-12 win over
      // h-9 whatever their order in the stylesheet.
      const isChosen = chosen.includes(value);
      return (
        <button
          key={value}
          type="button"
          aria-pressed={isChosen}
          onClick={() => onChange(toggled(chosen, value))}
          className={classes(
            'type-small h-9 min-w-11 rounded-lg font-semibold transition',
            columns === 5 && 'h-12! border border-line',
            isChosen ? 'bg-accent text-on-accent' : 'bg-white/4 hover:bg-white/10',
          )}
        >
          {label}
        </button>
      );
    })}
  </div>
);
