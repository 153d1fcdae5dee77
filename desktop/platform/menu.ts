import type { ContextMenuItem } from '../../bridge/requests';

/** A menu of the bar above the page. The page's script draws it: what it gets is the same record without functions. */
export type Menu = { label: string; items: MenuItem[] };
export type MenuItem = ContextMenuItem & { choose?: (by: MenuTrigger) => void };
export type MenuTrigger = 'key' | 'click';

export const SEPARATOR = { type: 'separator' } as const;

export type EditCommand = 'undo' | 'redo' | 'cut' | 'copy' | 'paste' | 'selectAll';

/** What every text field offers. The keys are only shown: the browser knows them by itself. */
export const EDIT_ITEMS: ({ label: string; accelerator: string; command: EditCommand } | typeof SEPARATOR)[] = [
  { label: 'Undo', accelerator: 'CmdOrCtrl+Z', command: 'undo' },
  { label: 'Redo', accelerator: 'CmdOrCtrl+Shift+Z', command: 'redo' },
  SEPARATOR,
  { label: 'Cut', accelerator: 'CmdOrCtrl+X', command: 'cut' },
  { label: 'Copy', accelerator: 'CmdOrCtrl+C', command: 'copy' },
  { label: 'Paste', accelerator: 'CmdOrCtrl+V', command: 'paste' },
  { label: 'Select All', accelerator: 'CmdOrCtrl+A', command: 'selectAll' },
];
