import { useEffect } from 'react';

/** For the element around the list that a screen is about. One of its rows is reached with Tab. */
export const MAIN_LIST = { 'data-main-list': true };

/** Gives the keyboard to the main list: to the row where the keys have come to, or that has come to its place. */
export const enterMainList = (options?: FocusOptions) =>
  document.querySelector<HTMLElement>('[data-main-list] [tabindex="0"]')?.focus(options);

/** The main list has the keyboard as soon as `isThere`, unless the player is typing or answering something by then. */
export function useMainList(isThere = true) {
  useEffect(() => {
    const isBusy = document.activeElement?.matches('input, textarea, select, [role=dialog] *');
    if (isThere && !isBusy) enterMainList({ preventScroll: true });
  }, [isThere]);
}
