import type { Outside } from '../../bridge/outside';
import type { ContextMenuItem, Handlers } from '../../bridge/requests';
import { cookieWith } from './access';
import { ORIGIN, PATHS } from './address';
import { type BrowserWindow, takeWindow } from './browserWindow';
import { createConnection, type NoticeListeners } from './connection';
import { isDevelopment } from './environment';
import type { EditCommand, Menu } from './menu';
import type { Notice } from './notices';
import { type PageSource, serveWindow } from './server';
import type { StartedWindow } from './windowStart';

export type ApplicationWindow = Awaited<ReturnType<typeof openWindow>>;

type Options = {
  started: StartedWindow;
  source: PageSource;
  menus: Menu[];
  handlers: Handlers;
  /** The page waits for it. */
  outside: Promise<Partial<Outside>>;
  onClosed: () => void;
};

/**
 * From now on the page is answered. What is asked of the window itself waits until the browser is ready, and does nothing any
 * more when the window has closed.
 */
export async function openWindow({ started, source, menus, handlers, outside, onClosed }: Options) {
  const loadListeners: (() => void)[] = [];
  const firstLoad = new Promise<void>(resolve => void loadListeners.push(resolve));
  let lastInputAtMs = 0;
  let chooseFromContextMenu = (_index: number) => {};
  const noticeClicks: Notice['onClick'][] = [];
  let window: BrowserWindow | undefined;

  const notices: NoticeListeners = {
    loaded() {
      for (const listener of loadListeners) listener();
    },
    input() {
      lastInputAtMs = Date.now();
    },
    log: message => console.log('[Renderer]:', message),
    menu: (menu, item, by) => menus[menu]?.items[item]?.choose?.(by),
    contextMenu: index => chooseFromContextMenu(index),
    edit: command => ifOpen(({ controls }) => controls.edit(command)),
    desktopNoticeClicked: id => noticeClicks[id]?.(),
  };
  // A part of the browser can crash, and the window stays.
  const connection = createConnection(handlers, notices, () => ifOpen(load));
  const settings = outside.then(found => ({ platform: process.platform, isDevelopment, menus, outside: found }));
  await serveWindow(started, { source, settings, connection });
  const taking = takeWindow(started, onClosed).then(taken => {
    window = taken;
    return taken;
  });
  taking.catch(() => {}); // `isShown` tells of it

  /** The player can close the window at any moment, also in the middle of what we do to it. */
  async function ifOpen<Result>(work: (window: BrowserWindow) => Promise<Result>): Promise<Result | undefined> {
    const taken = await taking;
    try {
      return await work(taken);
    } catch (error) {
      if (taken.isOpen()) console.warn('[Window] A command failed (non-fatal):', error);
    }
  }

  async function load({ session }: BrowserWindow) {
    await session.send('Network.setCookie', cookieWith(started.secret));
    const url = ORIGIN + PATHS.frame;
    const { errorText } = await session.send('Page.navigate', { url });
    if (errorText) console.error(`[Main] Page load failed: ${errorText} (${url})`);
  }

  return {
    send: connection.send,
    /** Answers when the window is there with our page in it. When the browser doesn't start, it fails. */
    async isShown() {
      await taking;
      if (started.bounds.isMaximized) await ifOpen(({ controls }) => controls.toggleMaximized());
      await firstLoad;
      await ifOpen(window => window.keepOnOurPage());
      await ifOpen(({ controls }) => controls.bringOntoScreen()); // only a page knows how large the screen is
    },
    /** Hears of every load of the page, reloads included. */
    onLoaded: (listener: () => void) => void loadListeners.push(listener),
    lastInputAtMs: () => lastInputAtMs,
    isFocused: () => window?.now.isFocused ?? false,
    isMinimized: () => window?.now.isMinimized ?? false,
    isMaximized: async () => (await ifOpen(({ controls }) => controls.isMaximized())) ?? false,
    minimize: () => ifOpen(({ controls }) => controls.minimize()),
    toggleMaximized: () => ifOpen(({ controls }) => controls.toggleMaximized()),
    toggleFullscreen: () => ifOpen(({ controls }) => controls.toggleFullscreen()),
    show: () => ifOpen(({ controls }) => controls.show()),
    reload: () => ifOpen(({ controls }) => controls.reload()),
    forceReload: () => ifOpen(({ controls }) => controls.forceReload()),
    zoom: (step: 1 | 0 | -1) => ifOpen(({ controls }) => controls.zoom(step)),
    edit: (command: EditCommand) => ifOpen(({ controls }) => controls.edit(command)),
    showContextMenu(items: ContextMenuItem[], choose: (item: ContextMenuItem) => void) {
      chooseFromContextMenu = index => choose(items[index]!);
      connection.tell({ contextMenu: items });
    },
    /** The page asks the desktop for it, where we can't do that ourselves. */
    async showNotice({ title, body, onClick }: Notice): Promise<boolean> {
      // What isn't named here is taken away from the page, so its copying is, too.
      const allowed = { origin: ORIGIN, permissions: ['notifications' as const, 'clipboardSanitizedWrite' as const] };
      const granted = await ifOpen(({ session }) => session.send('Browser.grantPermissions', allowed));
      const id = noticeClicks.push(onClick) - 1;
      connection.tell({ desktopNotice: { id, title, body } });
      return granted !== undefined;
    },
    /** Without a window yet, the browser ends together with us. */
    close: async () => window?.close(),
  };
}
