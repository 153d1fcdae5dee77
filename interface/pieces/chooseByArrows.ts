import type { KeyboardEvent } from 'react';

const STEPS: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

/** Lets arrow keys choose among the buttons of a group. Only the chosen one is reached with Tab. */
export const chooseByArrows = (event: KeyboardEvent<HTMLElement>) => moveByArrows(event)?.click();

/** Lets arrow keys lead through a row of buttons, of which only one is reached with Tab. Gives the one that they came to. */
export function moveByArrows(event: KeyboardEvent<HTMLElement>) {
  const buttons = [...event.currentTarget.querySelectorAll('button')].filter(button => !button.disabled);
  const focused = buttons.indexOf(event.target as HTMLButtonElement);
  const step = STEPS[event.key];
  const next = step
    ? buttons[(focused + step + buttons.length) % buttons.length]
    : { Home: buttons[0], End: buttons.at(-1) }[event.key];
  if (!next) return null;
  event.preventDefault();
  next.focus();
  return next;
}
