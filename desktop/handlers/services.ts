import type { ApplicationWindow } from '../platform/window';

/**
 * What the handlers work with. The start-up fills it in step by step: while a part is missing, or for good when it could not
 * be made, the handlers answer what a screen can show as "nothing there".
 */
export type Services = {
  window?: ApplicationWindow;
};
