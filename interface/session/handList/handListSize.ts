/*
 * Holds the sizes of the hand list and keeps its chosen width in local storage.
 */
import { readLocal, writeLocal } from '../../kit/localStore';

export const HAND_ROW_HEIGHT = 48;

const KEY = 'ov_hand_list_width';
export const HAND_LIST_WIDTHS = { minPx: 340, maxPx: 640, defaultPx: 420 };

/**
 * A stored 0 or text that is no number gives 420, and a stored 900 comes back as 640.
 */
export function loadHandListWidth(): number {
  const { minPx, maxPx, defaultPx } = HAND_LIST_WIDTHS;
  return Math.min(maxPx, Math.max(minPx, Math.round(Number(readLocal(KEY)) || defaultPx)));
}
export const saveHandListWidth = (px: number) => writeLocal(KEY, String(px));
