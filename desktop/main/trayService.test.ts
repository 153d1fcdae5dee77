/*
 * Drives the tray service through the same events that the import process sends, and looks at what
 * the player would see. A plain emitter takes the place of the import client, wireWatcherEvents
 * ties it to the tray, and the fake desktop keeps the latest menu, the latest tooltip and all
 * notices of the current test.
 */
import { EventEmitter } from 'node:events';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Notice } from '../platform/notices';
import type { TrayItem } from '../platform/trayMenu';
import type { ImportWorkerClient } from '../processes/importWorkerClient';
import type { Services } from '../services';
import { createTrayService } from './trayService';
import { wireWatcherEvents } from './watcherEvents';

let menu: TrayItem[];
let tooltip: string;
let notices: Notice[];
const imports = new EventEmitter();
const send = vi.fn();

beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  notices = [];
  // The emitter is shared by all tests. Without this the tray of the test before would go on
  // answering and add its notices.
  imports.removeAllListeners();
  // Only the tracker has a name in the settings; the other room gets its name from
  // roomDisplayName.
  const names = new Map([['pt4', { display_name: 'PokerTracker 4' }]]);
  const services = { window: { send, show: vi.fn() }, db: { getRoomConfigByName: (room: string) => names.get(room) } };
  const tray = createTrayService(services as unknown as Services, {
    tray: {
      showMenu: items => {
        menu = items;
      },
      setTooltip: text => {
        tooltip = text;
      },
    },
    // push returns the new length, so this always answers that the notice was shown.
    showNotice: async notice => notices.push(notice) > 0,
    quit: vi.fn(),
  });
  const client = { on: imports.on.bind(imports) } as unknown as ImportWorkerClient;
  wireWatcherEvents(client, tray, { onFileImported: vi.fn(), liveIds: vi.fn(), stop: vi.fn() });
});

const status = () => menu[0]!.label;
const start = (room: string) => imports.emit('watcher-started', { room, filesFound: 3 });

test('it names the rooms as the player knows them, and tells the page their ids', () => {
  expect([status(), tooltip]).toEqual(['Idle', 'Ostelvan - Idle']);
  start('pokerstars');
  expect(status()).toBe('Watching PokerStars');
  start('pt4');
  // The room is already in the list, so the menu still counts two, but a notice comes for each
  // start: three in all.
  start('pt4');
  expect(status()).toBe('Watching 2 rooms');
  // Before the rooms stand the status, a separator, two commands and another separator, so their
  // heading has index 5.
  expect(menu.map(({ label }) => label).slice(5, 8)).toEqual(['Watching:', '  • PokerStars', '  • PokerTracker 4']);
  expect(notices).toMatchObject([
    { title: 'Watching PokerStars', body: 'Found 3 existing files in folder' },
    { title: 'Watching PokerTracker 4' },
    { title: 'Watching PokerTracker 4' },
  ]);
  expect(send).toHaveBeenLastCalledWith('watcher:started', { room: 'pt4', filesFound: 3 });
});

test('while files are imported only the tooltip follows, and the end is told with its count', () => {
  start('pokerstars');
  // The first step rebuilds the menu with 0/3. The next two change only the tooltip, which is why
  // the two differ afterwards.
  for (const current of [0, 1, 2]) imports.emit('import-progress', { current, total: 3 });
  expect([status(), tooltip]).toEqual(['Importing (0/3)', 'Ostelvan - Importing (2/3)']);
  const end = (successfulImports: number, handCount: number) =>
    imports.emit('bulk-import-complete', { successfulImports, results: [{ handCount }] });
  end(3, 90);
  expect(status()).toBe('Watching PokerStars');
  end(1, 30);
  // Neither an end without files nor one without hands gives a notice; the slice below leaves out
  // the one for the start of the watch.
  end(0, 0);
  end(2, 0); // copies
  expect(notices.slice(1).map(({ body }) => body)).toEqual([
    '3 files imported successfully',
    '1 file imported successfully',
  ]);
});

test('when the import process stays down, no room counts as watched', () => {
  start('pokerstars');
  imports.emit('watcher-error', { room: 'pokerstars', error: 'One file' });
  expect(status()).toBe('Watching PokerStars');
  // An error of one room leaves its watch standing; this one, for all rooms, clears the list.
  imports.emit('watcher-error', { room: 'all', error: 'Import process keeps crashing' });
  expect([status(), tooltip]).toEqual(['Idle', 'Ostelvan - Idle']);
});
