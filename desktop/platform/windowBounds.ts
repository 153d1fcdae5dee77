import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** Where the window stood and how large it was when it last had its normal size. Without a place the system finds one. */
export type WindowBounds = { x?: number; y?: number; width: number; height: number; isMaximized: boolean };

const SMALLEST = { width: 800, height: 600 };
const FIRST_START: WindowBounds = { width: 1280, height: 800, isMaximized: false };

export function windowBoundsIn(userData: string) {
  const file = join(userData, 'window.json');
  let stored = '';
  return {
    read(): WindowBounds {
      try {
        stored = readFileSync(file, 'utf8');
        const { x, y, width, height, isMaximized } = JSON.parse(stored);
        if (![x, y, width, height].every(Number.isFinite)) return FIRST_START;
        return { x, y, ...atLeastSmallest({ width, height }), isMaximized: isMaximized === true };
      } catch {
        return FIRST_START; // no file yet, or one that was cut off
      }
    },
    write(bounds: WindowBounds) {
      const text = JSON.stringify(bounds);
      if (text === stored) return;
      writeFileSync(file, text);
      stored = text;
    },
  };
}

export const atLeastSmallest = ({ width, height }: { width: number; height: number }) => ({
  width: Math.max(width, SMALLEST.width),
  height: Math.max(height, SMALLEST.height),
});
