import { randomBytes } from 'node:crypto';
import type { Outside } from '../../bridge/outside';
import type { ContextMenuItem, Handlers } from '../../bridge/requests';
import { COOKIE } from './access';
import { ORIGIN, PATHS } from './address';
import { closeBrowser, takeWindow } from './browserWindow';
import { createConnection, type NoticeListeners } from './connection';
import { isDevelopment } from './environment';
import type { Menu } from './menu';
import { keepOnOurPage } from './navigation';
import { type PageSource, serveWindow } from './server';
import { windowControls } from './windowControls';
import type { StartedWindow } from './windowStart';
import { watchWindow } from './windowWatch';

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
 * Opens the application's window, dark and empty. `load` shows the page once everything is there that answers it. Whatever
 * is asked of a window that has closed does nothing.
 */
export async function openWindow({ started, source, menus, handlers, outside, onClosed }: Options) {
  const secret = randomBytes(32).toString('base64url');
  const loadListeners: (() => void)[] = [];
  let lastInputAtMs = 0;
  let chooseFromContextMenu = (_index: number) => {};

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
    edit: command => ifOpen(() => controls.edit(command)),
  };
  // A part of the browser can crash, and the window stays.
  const connection = createConnection(handlers, notices, () => ifOpen(load));
  const settings = outside.then(found => ({ platform: process.platform, isDevelopment, menus, outside: found }));
  await serveWindow(started.server, { secret, source, settings, connection });
  const { browser, target, session } = await takeWindow(started.browser);
  const { windowId } = await session.send('Browser.getWindowForTarget');
  const controls = windowControls(session, windowId);
  const watch = watchWindow(controls, started.storedBounds);
  await keepOnOurPage(browser, target, session);
  const closed = () => {
    watch.stop();
    onClosed();
  };
  browser.once('disconnected', closed);
  // Some browsers live on without a window, as every one does on a Mac.
  browser.on('targetdestroyed', gone => gone === target && closed());

  /** The player can close the window at any moment, also in the middle of what we do to it. */
  async function ifOpen<Result>(work: () => Promise<Result>): Promise<Result | undefined> {
    try {
      return await work();
    } catch (error) {
      if (browser.connected) console.warn('[Window] A command failed (non-fatal):', error);
    }
  }

  /** The cookie comes before the page: it is what tells our own window from everybody else. */
  async function load() {
    const cookie = { name: COOKIE, value: secret, url: ORIGIN, httpOnly: true, sameSite: 'Strict' } as const;
    await session.send('Network.setCookie', cookie);
    const url = ORIGIN + PATHS.frame;
    const { errorText } = await session.send('Page.navigate', { url });
    if (errorText) console.error(`[Main] Page load failed: ${errorText} (${url})`);
  }

  /** Only a page knows how large the screen is, and this one has just begun: it shows nothing yet. */
  async function placeWindow() {
    await controls.bringOntoScreen();
    if (started.bounds.isMaximized) await controls.toggleMaximized();
  }

  return {
    send: connection.send,
    async load() {
      await load();
      await ifOpen(placeWindow);
    },
    /** Hears of every load of the page, reloads included. */
    onLoaded: (listener: () => void) => void loadListeners.push(listener),
    lastInputAtMs: () => lastInputAtMs,
    isFocused: () => watch.now.isFocused,
    isMinimized: () => watch.now.isMinimized,
    isMaximized: async () => (await ifOpen(controls.isMaximized)) ?? false,
    minimize: () => ifOpen(controls.minimize),
    toggleMaximized: () => ifOpen(controls.toggleMaximized),
    toggleFullscreen: () => ifOpen(controls.toggleFullscreen),
    show: () => ifOpen(controls.show),
    reload: () => ifOpen(controls.reload),
    forceReload: () => ifOpen(controls.forceReload),
    zoom: (step: 1 | 0 | -1) => ifOpen(() => controls.zoom(step)),
    edit: (command: Parameters<typeof controls.edit>[0]) => ifOpen(() => controls.edit(command)),
    showContextMenu(items: ContextMenuItem[], choose: (item: ContextMenuItem) => void) {
      chooseFromContextMenu = index => choose(items[index]!);
      connection.tell({ contextMenu: items });
    },
    close: () => closeBrowser(browser, started.browser),
  };
}
