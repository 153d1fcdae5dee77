import { readLocal, writeLocal } from '../../kit/localStore';

export const HAND_ROW_HEIGHT = 48;

const KEY = 'ov_hand_list_width';
export const MIN_PX = 340;
export const MAX_PX = 640;
export const DEFAULT_WIDTH_PX = 420;

export const clampWidth = (px: number) => Math.min(MAX_PX, Math.max(MIN_PX, Math.round(px)));

export const loadHandListWidth = () => clampWidth(Number(readLocal(KEY)) || DEFAULT_WIDTH_PX);
export const saveHandListWidth = (px: number) => writeLocal(KEY, String(px));
