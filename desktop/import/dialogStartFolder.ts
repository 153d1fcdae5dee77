import { existsSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import type { RoomKey } from '../../handHistory/pokerRooms';

/** Where a room's client keeps its hand histories on a Mac, in the order in which we look. None when we don't know. */
const START_FOLDERS: Record<RoomKey, string[]> = {
  pokerstars: ['PokerStars', 'PokerStarsUS'],
  ggpoker: ['GGPoker'],
  '888poker': ['888poker'],
  ignition: ['Ignition Casino/HandHistory'],
  bovada: [],
  partypoker: [],
  acr: [],
  coinpoker: [],
  winamax: [],
  pokernow: [],
  ipoker: [],
};
const ROOMS_FOLDER = join(homedir(), 'Library', 'Application Support');

/** The folder that a dialog shows first when the player looks for the hands of a room. */
export function dialogStartFolder(room = ''): string | undefined {
  const folders = Object.entries(START_FOLDERS).find(([name]) => name === room.toLowerCase())?.[1] ?? [];
  return folders.map(folder => join(ROOMS_FOLDER, folder)).find(path => existsSync(path));
}
