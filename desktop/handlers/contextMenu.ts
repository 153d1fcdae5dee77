/*
 * Shows the menu the page asks for and sends back the chosen item's id, or its label when the id
 * is missing or empty.
 */
import type { Handlers } from '../../bridge/requests';
import type { Services } from '../services';

export const contextMenuHandlers = (services: Services) =>
  ({
    'context-menu:show': async items =>
      services.window?.showContextMenu(items, item => {
        if (item.type !== 'separator') services.window?.send('context-menu:click', item.id || item.label);
      }),
  }) satisfies Partial<Handlers>;
