import type { KeyboardEvent } from 'react';

const STEPS: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

/** Lets arrow keys choose among the buttons of a group. Only the chosen one is reached with Tab. */
export function chooseByArrows(event: KeyboardEvent<HTMLElement>) {
  const buttons = [...event.currentTarget.querySelectorAll('button')].filter(button => !button.disabled);
  const focused = buttons.indexOf(event.target as HTMLButtonElement);
  const step = STEPS[event.key];
  const next = step
    ? buttons[(focused + step + buttons.length) % buttons.length]
    : { Home: buttons[0], End: buttons.at(-1) }[event.key];
  if (!next) return;
  event.preventDefault();
  next.focus();
  next.click();
}
