import type { RoomFormat } from './format';
import { pokerstars } from './pokerstars';

/** Where two formats fit the same place of a text, the first one reads it. */
export const ROOM_FORMATS: RoomFormat[] = [pokerstars];
