const KEY = 'ov_hand_list_width';
export const MIN_PX = 340;
export const MAX_PX = 640;
export const DEFAULT_WIDTH_PX = 420;

export const clampWidth = (px: number) => Math.min(MAX_PX, Math.max(MIN_PX, Math.round(px)));

/** Storage may be full or forbidden. Then the list has its usual width. */
export function loadHandListWidth(): number {
  try {
    return clampWidth(Number(localStorage.getItem(KEY)) || DEFAULT_WIDTH_PX);
  } catch {
    return DEFAULT_WIDTH_PX;
  }
}

export function saveHandListWidth(px: number) {
  try {
    localStorage.setItem(KEY, String(px));
  } catch {}
}
