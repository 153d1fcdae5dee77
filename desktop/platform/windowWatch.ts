import { atLeastSmallest, type windowBoundsIn } from './windowBounds';
import type { WindowControls } from './windowControls';

const LOOK_EVERY_MS = 500;

/**
 * Follows what the player does with the window: remembers its place for the next start, keeps it from becoming too small,
 * and knows whether it is in front. No event tells that a window was moved, so we look.
 */
export function watchWindow(controls: WindowControls, storedBounds: ReturnType<typeof windowBoundsIn>) {
  const now = { isFocused: false, isMinimized: false };
  let normalBounds = storedBounds.read();
  let lastSize = '';
  let wasAtRest = false;

  async function look() {
    const { windowState, left: x, top: y, width = 0, height = 0 } = await controls.readBounds();
    now.isMinimized = windowState === 'minimized';
    now.isFocused = !now.isMinimized && (await controls.isFocused());

    if (windowState === 'normal') {
      const size = atLeastSmallest({ width, height });
      const isTooSmall = size.width > width || size.height > height;
      const isAtRest = lastSize === `${width} ${height}`;
      // Once for each time the player lets go: a small screen may have no room for more.
      if (isTooSmall && isAtRest && !wasAtRest) await controls.setBounds(size);
      lastSize = `${width} ${height}`;
      wasAtRest = isAtRest;
      normalBounds = { x, y, ...size, isMaximized: false };
    }
    if (windowState === 'normal' || windowState === 'maximized') {
      storedBounds.write({ ...normalBounds, isMaximized: windowState === 'maximized' });
    }
  }

  // The window may close while we look.
  const timer = setInterval(() => look().catch(() => {}), LOOK_EVERY_MS);
  return {
    now,
    stop() {
      clearInterval(timer);
      Object.assign(now, { isFocused: false, isMinimized: true });
    },
  };
}
