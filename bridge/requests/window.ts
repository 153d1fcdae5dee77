/*
 * Types the requests about the window and its context menus, and the events told in return, each
 * with its payload as a tuple.
 */
import type { MenuCommand } from '../commands';
import { request } from './request';

/** The window, its menus, and what the menu bar tells the page. */
export const windowRequests = {
  'window:minimize': request<() => void>(),
  'window:maximize': request<() => void>(),
  'window:close': request<() => void>(),
  'window:isMaximized': request<() => boolean>(),
  'context-menu:show': request<(items: ContextMenuItem[]) => void>(),
  'shell:openExternal': request<(url: string) => void>(),
};

export type WindowEvents = {
  navigate: [route: string];
  action: [command: MenuCommand, source: 'hotkey' | 'file_menu' | 'tray'];
  'context-menu:click': [item: string];
};

/**
 * Comparing `type` with 'separator' tells the two shapes apart, since an ordinary item leaves
 * `type` undefined and must have a label.
 */
export type ContextMenuItem =
  { type: 'separator' } | { type?: undefined; id?: string; label: string; accelerator?: string; enabled?: boolean };
