/*
 * Sets up the page's side in one pass. A single connection feeds everything: key presses, menu
 * choices, edit commands and signs of input go out as notices, while context menus and desktop
 * notices come in through the two handlers set here. The settings are a constant that the server
 * writes in front of this script.
 */
import type { PageSettings } from './messages';
import { createBridge } from './page/bridge';
import { connect } from './page/connection';
import { replaceBrowserMenu } from './page/contextMenu';
import { pointInFrame } from './page/frame';
import { followInput } from './page/input';
import { guardKeys } from './page/keys';
import { handOverLinks } from './page/links';
import { openMenu } from './page/menu';
import { drawMenuBar } from './page/menuBar';

/** Runs in the page before its own scripts: gives it the bridge, and makes a browser's window behave like an application's. */
declare const pageSettings: PageSettings;

const { platform, isDevelopment, menus, outside } = pageSettings;
const isMac = platform === 'darwin';
const connection = connect();
const { notify } = connection;

// This precedes any opening of a menu, which reads the platform from here to write its keys.
window.ostelvan = createBridge(connection, platform);
window.ostelvanOutside = outside;

const menuBar = drawMenuBar(menus, (menu, item) => notify('menu', menu, item, 'click'));
guardKeys({
  isMac,
  isDevelopment,
  menus,
  choose: (menu, item) => notify('menu', menu, item, 'key'),
  openMenuBar: menuBar.open,
});
handOverLinks(window.ostelvan.shell.openExternal);
replaceBrowserMenu(command => notify('edit', command));

const pointer = followInput(() => notify('input'));
// `pointer` is one object that `followInput` keeps changing, so the menu opens where the pointer
// was last seen.
connection.onContextMenu(items => openMenu(items, pointInFrame(pointer), item => notify('contextMenu', item)));
connection.onDesktopNotice(({ id, title, body }) => {
  new Notification(title, { body }).onclick = () => notify('desktopNoticeClicked', id);
});

addEventListener('load', () => notify('loaded'));
window.focus();
