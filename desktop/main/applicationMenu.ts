/*
 * Builds the menu bar as plain data: labels, accelerators and a function to run for each choice.
 * Entries for the page take their text and key from COMMANDS and are sent to the window as
 * messages, while the others call the window, `quit` or the browser directly. When there is no
 * window, a choice that needs one does nothing. The platform decides where Quit and Close stand.
 */
import { COMMANDS, type MenuCommand } from '../../bridge/commands';
import { EDIT_ITEMS, type Menu, type MenuTrigger, SEPARATOR } from '../platform/menu';
import { openExternal } from '../platform/openExternal';
import type { ApplicationWindow } from '../platform/window';

/** The menu bar. The window is asked for at each choice, since the menu is there before it. */
export function applicationMenu(window: () => ApplicationWindow | undefined, quit: () => void): Menu[] {
  const isMac = process.platform === 'darwin';
  // Read once, when the menu is built. If it is unset or empty, the whole Help menu is left out.
  const { OSTELVAN_ISSUES_URL: issuesUrl } = process.env;
  const pageCommands = Object.entries(COMMANDS.menu).map(([command, entry]) => ({
    ...shownEntry(entry),
    // The page is told how the command was chosen: "hotkey" for its key, "file_menu" for anything
    // else.
    choose: (by: MenuTrigger) =>
      window()?.send('action', command as MenuCommand, by === 'key' ? 'hotkey' : 'file_menu'),
  }));

  // Close and its accelerator must appear once on each platform. On a Mac they stand under File,
  // since Quit is in the application's own menu. Elsewhere File ends with Quit, and Close moves to
  // the Window menu.
  return [
    ...(isMac ? [applicationEntries(window, quit)] : []),
    {
      label: 'File',
      items: [
        ...pageCommands,
        SEPARATOR,
        isMac
          ? { label: 'Close', accelerator: 'CmdOrCtrl+W', choose: () => window()?.close() }
          : { label: 'Quit', accelerator: 'CmdOrCtrl+Q', choose: quit },
      ],
    },
    {
      label: 'Edit',
      items: EDIT_ITEMS.map(item =>
        'command' in item ? { ...item, choose: () => window()?.edit(item.command) } : item,
      ),
    },
    {
      label: 'View',
      items: [
        { label: 'Reload', accelerator: 'CmdOrCtrl+R', choose: () => window()?.reload() },
        { label: 'Force Reload', accelerator: 'CmdOrCtrl+Shift+R', choose: () => window()?.forceReload() },
        SEPARATOR,
        { label: 'Actual Size', accelerator: 'CmdOrCtrl+0', choose: () => window()?.zoom(0) },
        { label: 'Zoom In', accelerator: 'CmdOrCtrl+Plus', choose: () => window()?.zoom(1) },
        { label: 'Zoom Out', accelerator: 'CmdOrCtrl+-', choose: () => window()?.zoom(-1) },
        SEPARATOR,
        { label: 'Toggle Full Screen', accelerator: 'F11', choose: () => window()?.toggleFullscreen() },
      ],
    },
    {
      label: 'Window',
      items: [
        { label: 'Minimize', accelerator: 'CmdOrCtrl+M', choose: () => window()?.minimize() },
        { label: isMac ? 'Zoom' : 'Maximize', choose: () => window()?.toggleMaximized() },
        ...(isMac ? [] : [{ label: 'Close', accelerator: 'CmdOrCtrl+W', choose: () => window()?.close() }]),
      ],
    },
    ...(issuesUrl
      ? [{ label: 'Help', items: [{ label: 'Report an Issue', choose: () => openExternal(issuesUrl) }] }]
      : []),
  ];
}

const { openSettings } = COMMANDS.general;

/**
 * The first menu, on a Mac only. Settings is a place in the page rather than an action, so it is
 * sent as "navigate" with its path.
 */
const applicationEntries = (window: () => ApplicationWindow | undefined, quit: () => void): Menu => ({
  label: 'Ostelvan',
  items: [
    { ...shownEntry(openSettings), choose: () => window()?.send('navigate', openSettings.path) },
    SEPARATOR,
    { label: 'Quit', accelerator: 'CmdOrCtrl+Q', choose: quit },
  ],
});

/** The page's "Mod+o" is "CmdOrCtrl+O" in a menu. */
const shownEntry = ({ menu, keys: [key] }: { menu: string; keys: [string] }) => ({
  label: menu,
  accelerator: key.replace('Mod', 'CmdOrCtrl').replace(/\b[a-z]$/, letter => letter.toUpperCase()),
});
