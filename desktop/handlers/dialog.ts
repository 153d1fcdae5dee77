import { existsSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import type { FileFilter, Handlers, Picked } from '../../bridge/requests';
import type { RoomKey } from '../../handHistory/pokerRooms';
import { pickPaths } from '../platform/filePicker';
import type { Services } from '../services';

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

const HAND_HISTORIES: FileFilter[] = [
  { name: 'Hand History', extensions: ['txt', 'xml', 'csv', 'ohh', 'log'] },
  { name: 'All Files', extensions: ['*'] },
];

export const dialogHandlers = (services: Services) =>
  ({
    'dialog:selectFolder': async room => {
      const startFolder = dialogStartFolder(room);
      return picked('folder', pickPaths({ title: 'Select Hand History Folder', isFolder: true, startFolder }));
    },
    'dialog:selectFile': async ({ filters = HAND_HISTORIES } = {}) => {
      if (!services.window) throw new Error('Main window not initialized');
      return picked('file', pickPaths({ title: 'Select Hand History File(s)', isFolder: false, filters }));
    },
  }) satisfies Partial<Handlers>;

async function picked(what: string, picking: Promise<string[]>): Promise<Picked> {
  try {
    const filePaths = await picking;
    return { canceled: filePaths.length === 0, filePaths };
  } catch (error) {
    console.error(`Error selecting ${what}:`, error);
    throw error;
  }
}

function dialogStartFolder(room = ''): string | undefined {
  const folders = Object.entries(START_FOLDERS).find(([name]) => name === room.toLowerCase())?.[1] ?? [];
  return folders.map(folder => join(ROOMS_FOLDER, folder)).find(path => existsSync(path));
}
