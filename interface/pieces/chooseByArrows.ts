import type { KeyboardEvent } from 'react';
import { takeKey } from '../kit';

const ASIDE: Record<string, number> = { ArrowRight: 1, ArrowLeft: -1 };
const ANY_WAY: Record<string, number> = { ...ASIDE, ArrowDown: 1, ArrowUp: -1 };

/** Lets arrow keys choose among the buttons of a group. Only the chosen one is reached with Tab. */
export const chooseByArrows = (event: KeyboardEvent<HTMLElement>) => moveByArrows(event)?.click();

/**
 * Lets arrow keys lead through a row of buttons, of which only one is reached with Tab. Gives the one that they came to. While
 * all lie side by side, up and down keep their meaning for the screen.
 */
export function moveByArrows(event: KeyboardEvent<HTMLElement>) {
  const buttons = [...event.currentTarget.querySelectorAll('button')].filter(button => !button.disabled);
  const focused = buttons.indexOf(event.target as HTMLButtonElement);
  const liesInRow = buttons[0]?.offsetTop === buttons.at(-1)?.offsetTop;
  const step = (liesInRow ? ASIDE : ANY_WAY)[event.key];
  const next = step
    ? buttons[(focused + step + buttons.length) % buttons.length]
    : { Home: buttons[0], End: buttons.at(-1) }[event.key];
  if (!next) return null;
  takeKey(event);
  next.focus();
  return next;
}
