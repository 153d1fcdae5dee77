/** Gives the focus to the row that is reached with Tab: where the keys have come to, or where something else lost the focus. */
export const focusRow = (options?: FocusOptions) =>
  document.querySelector<HTMLElement>('tbody tr[tabindex="0"]')?.focus(options);
