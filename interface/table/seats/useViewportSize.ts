/*
 * Sorts the window's width into three sizes and keeps components up to date as it is resized.
 */
import { useSyncExternalStore } from 'react';
import type { ReviewSize } from './seatReview.view';

/** How large the window is. */
export const useViewportSize = (): ReviewSize => useSyncExternalStore(followSize, sizeNow);

function followSize(onChange: () => void) {
  addEventListener('resize', onChange);
  return () => removeEventListener('resize', onChange);
}

/**
 * The limits belong to the smaller size: 768 is still 'sm', 1280 still 'md'. Equal strings between
 * two resizes cause no new render.
 */
const sizeNow = () => (innerWidth <= 768 ? 'sm' : innerWidth <= 1280 ? 'md' : 'lg');
