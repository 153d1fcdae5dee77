import { connect } from 'puppeteer-core';
import { keepOnOurPage } from './navigation';
import { windowControls } from './windowControls';
import type { StartedWindow } from './windowStart';
import { watchWindow } from './windowWatch';

export type BrowserWindow = Awaited<ReturnType<typeof takeWindow>>;

/** Takes the browser's one window into hand as soon as the browser listens. */
export async function takeWindow({ browser: started, storedBounds }: StartedWindow, onClosed: () => void) {
  const failure = started.ended.then(cause => {
    throw new Error(`the browser ${started.executablePath} doesn't start`, { cause });
  });
  const browser = await Promise.race([connect({ transport: started.pipe, defaultViewport: null }), failure]);
  const target = await browser.waitForTarget(candidate => candidate.type() === 'page');
  const session = await target.createCDPSession();
  const { windowId } = await session.send('Browser.getWindowForTarget');
  const controls = windowControls(session, windowId);
  const watch = watchWindow(controls, storedBounds);
  const closed = () => {
    watch.stop();
    onClosed();
  };
  browser.once('disconnected', closed);
  // Some browsers live on without a window, as every one does on a Mac.
  browser.on('targetdestroyed', gone => gone === target && closed());

  return {
    session,
    controls,
    now: watch.now,
    isOpen: () => browser.connected,
    keepOnOurPage: () => keepOnOurPage(browser, target, session),
    /** Ends the browser so that it still writes what the page has stored. */
    async close() {
      const force = setTimeout(started.kill, 3000);
      await browser.close().catch(() => {}); // it may have gone by itself
      await started.ended;
      clearTimeout(force);
    },
  };
}
