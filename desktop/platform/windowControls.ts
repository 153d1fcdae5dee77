import type { CDPSession, Protocol } from 'puppeteer-core';
import type { EditCommand } from './menu';

export type WindowControls = ReturnType<typeof windowControls>;
type State = Protocol.Browser.WindowState;

const CHANGED_WITHIN_MS = 1000;

/** The screen next to the window, without what the system keeps for its bars. */
const SCREEN = `({
  left: screen.availLeft,
  top: screen.availTop,
  right: screen.availLeft + screen.availWidth,
  bottom: screen.availTop + screen.availHeight,
})`;
/** So much of the title bar must be on it for the player to move the window. */
const GRIP = 50;

/** What the buttons of a title bar and the entries of a menu do to the window. */
export function windowControls(session: CDPSession, windowId: number) {
  let stateBeforeFullscreen: State = 'normal';

  const readBounds = async () => (await session.send('Browser.getWindowBounds', { windowId })).bounds;
  const setBounds = (bounds: Protocol.Browser.Bounds) => session.send('Browser.setWindowBounds', { windowId, bounds });
  const isIn = async (state: State) => (await readBounds()).windowState === state;

  async function change(state: State) {
    if (await isIn(state)) return;
    // Every other state can be reached from the normal one only.
    await setBounds({ windowState: 'normal' });
    if (state !== 'normal') await setBounds({ windowState: state });
    // The desktop follows in its own time, and the caller may ask at once how the window is now.
    const giveUpAtMs = Date.now() + CHANGED_WITHIN_MS;
    while (!(await isIn(state)) && Date.now() < giveUpAtMs) await new Promise(resolve => setTimeout(resolve, 20));
  }

  const inFrame = async (expression: string): Promise<unknown> =>
    (await session.send('Runtime.evaluate', { expression, returnByValue: true })).result.value;

  return {
    readBounds,
    setBounds,
    isMaximized: () => isIn('maximized'),
    isFocused: async () => (await inFrame('document.hasFocus()')) === true,
    toggleMaximized: async () => change((await isIn('maximized')) ? 'normal' : 'maximized'),
    async toggleFullscreen() {
      const { windowState = 'normal' } = await readBounds();
      await change(windowState === 'fullscreen' ? stateBeforeFullscreen : 'fullscreen');
      stateBeforeFullscreen = windowState;
    },
    /** The screen that the window last stood on may be gone, and not every system brings it back by itself. */
    async bringOntoScreen() {
      const { left = 0, top = 0, width = 0 } = await readBounds();
      const screen = (await inFrame(SCREEN)) as { left: number; top: number; right: number; bottom: number };
      const isInReach =
        left + width > screen.left + GRIP &&
        left < screen.right - GRIP &&
        top > screen.top - GRIP &&
        top < screen.bottom - GRIP;
      if (!isInReach) await setBounds({ left: screen.left, top: screen.top });
    },
    /** Keeps a maximised window maximised for when it comes back, so it must not pass through the normal state. */
    minimize: () => setBounds({ windowState: 'minimized' }),
    /** Brings the window to the front with the focus in it, also from being minimised. */
    show: () => session.send('Page.bringToFront'),
    reload: () => inFrame('frames[0].location.reload()'),
    /** Also fetches anew what the browser has kept. */
    forceReload: () => session.send('Page.reload', { ignoreCache: true }),
    /** One step larger (1) or smaller (-1), or back to the natural size (0). */
    zoom: (step: 1 | 0 | -1) => inFrame(`zoomPage(${step})`),
    edit: (command: EditCommand) => session.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', commands: [command] }),
  };
}
