import type { RoomKey } from '../pokerRooms';
import { poker888 } from './888poker';
import { acr } from './acr';
import { acrOld } from './acrOld';
import { coinpoker } from './coinpoker';
import type { RoomFormat } from './format';
import { ggpoker } from './ggpoker';
import { ignition } from './ignition';
import { ipoker } from './ipoker';
import { openHandHistory } from './openHandHistory';
import { partypoker } from './partypoker';
import { pokernow } from './pokernow';
import { pokerstars } from './pokerstars';
import { winamax } from './winamax';

/** How the hands of each room are written, now and in older files. */
const FORMATS: Record<RoomKey, RoomFormat[]> = {
  pokerstars: [pokerstars],
  ggpoker: [ggpoker],
  coinpoker: [coinpoker],
  acr: [acr, acrOld],
  winamax: [winamax],
  '888poker': [poker888],
  partypoker: [partypoker],
  ignition: [ignition],
  bovada: [ignition],
  ipoker: [ipoker],
  pokernow: [pokernow],
};

/** Where two formats fit the same place of a text, the first one reads it. */
export const ROOM_FORMATS = [...new Set(Object.values(FORMATS).flat()), openHandHistory];
