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

/** Where two formats fit the same place of a text, the first one reads it. */
export const ROOM_FORMATS: RoomFormat[] = [
  pokerstars,
  ggpoker,
  coinpoker,
  acr,
  acrOld,
  winamax,
  poker888,
  partypoker,
  ignition,
  ipoker,
  pokernow,
  openHandHistory,
];
