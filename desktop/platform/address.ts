import { PAGE_ORIGIN } from '../../bridge/outside';

/**
 * Where the page lives. The server gets another port at every start, and the browser is told to find it behind this one
 * name: so the page keeps its local storage and counts as secure.
 */
export const ORIGIN = PAGE_ORIGIN;
export const HOST = new URL(ORIGIN).host;

/** What the server answers beside the page's own files. */
export const PATHS = {
  /** The window's frame: the menu bar, and the page below it. */
  frame: '/__window',
  script: '/__bridge.js',
  socket: '/__bridge',
  largeAnswers: '/__answers/',
};
