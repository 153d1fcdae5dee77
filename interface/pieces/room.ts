import { size } from '@floating-ui/react';

/** Tells what floats how high it can be where it stands, as `--room`. What is higher has to scroll. */
export const room = (padding: number) =>
  size({
    padding,
    apply: ({ availableHeight, elements }) =>
      elements.floating.style.setProperty('--room', `${Math.floor(availableHeight)}px`),
  });
