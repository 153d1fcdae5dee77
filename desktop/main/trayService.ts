import { COMMANDS } from '../../bridge/commands';
import { roomDisplayName } from '../database/roomDisplayName';
import { SEPARATOR } from '../platform/menu';
import type { Notice, ShowNotice } from '../platform/notices';
import type { Tray } from '../platform/tray';
import type { TrayItem } from '../platform/trayMenu';
import type { Services } from '../services';

export type TrayService = ReturnType<typeof createTrayService>;

type State = {
  status: 'idle' | 'watching' | 'importing';
  /** Ids, in the order in which their watches began. */
  watchingRooms: string[];
  importProgress?: { current: number; total: number };
};

const STATUS_COLORS = { importing: '#3B82F6', watching: '#22C55E', idle: '#6B7280' };

type Desktop = { tray: Tray; showNotice: ShowNotice; quit: () => void };

/** What the player sees of us while he looks at his tables: the icon with its menu, and the notices. */
export function createTrayService(services: Services, { tray, showNotice, quit }: Desktop) {
  const state: State = { status: 'idle', watchingRooms: [] };

  const showWindow = () => services.window?.show();

  /** As the player knows it. Trackers have their names from the settings. */
  function nameOf(room: string): string {
    const name = services.db?.getRoomConfigByName(room)?.display_name;
    return name && name !== room ? name : roomDisplayName(room);
  }

  function getStatusLabel(): string {
    const { status, watchingRooms, importProgress } = state;
    if (status === 'importing') {
      return importProgress ? `Importing (${importProgress.current}/${importProgress.total})` : 'Importing...';
    }
    if (status === 'idle') return 'Idle';
    return `Watching ${watchingRooms.length === 1 ? nameOf(watchingRooms[0]!) : `${watchingRooms.length} rooms`}`;
  }

  const showTooltip = () => tray.setTooltip(`Ostelvan - ${getStatusLabel()}`);

  function updateMenu() {
    const rooms: TrayItem[] = state.watchingRooms.map(room => ({ label: `  • ${nameOf(room)}`, enabled: false }));
    tray.showMenu([
      { label: getStatusLabel(), enabled: false, dot: STATUS_COLORS[state.status] },
      SEPARATOR,
      { label: 'Open Ostelvan', choose: showWindow },
      {
        label: 'Import Files...',
        choose() {
          void showWindow();
          services.window?.send('action', 'import', 'tray');
        },
      },
      SEPARATOR,
      ...(rooms.length > 0 ? [{ label: 'Watching:', enabled: false }, ...rooms, SEPARATOR] : []),
      {
        label: 'Settings',
        choose() {
          void showWindow();
          services.window?.send('navigate', COMMANDS.general.openSettings.path);
        },
      },
      SEPARATOR,
      { label: 'Quit Ostelvan', choose: quit },
    ]);
    showTooltip();
  }

  /** A click on it brings our window forward. */
  async function showNotification(notice: Omit<Notice, 'onClick'>) {
    const isShown = await showNotice({ ...notice, onClick: showWindow });
    if (!isShown) console.log('[TrayService] Notifications not supported');
  }

  updateMenu();
  return {
    showNotification,

    notifyWatcherStarted(room: string, filesFound: number) {
      if (!state.watchingRooms.includes(room)) {
        state.watchingRooms.push(room);
        state.status = 'watching';
        updateMenu();
      }
      void showNotification({
        title: `Watching ${nameOf(room)}`,
        body: `Found ${filesFound} existing files in folder`,
      });
      services.window?.send('watcher:started', { room, filesFound });
    },
    notifyWatcherStopped(room: string) {
      state.watchingRooms = state.watchingRooms.filter(watched => watched !== room);
      if (state.watchingRooms.length === 0) state.status = 'idle';
      updateMenu();
      services.window?.send('watcher:stopped', { room });
    },
    /** The process that watched them is gone. If it comes back, each watch starts anew. */
    forgetWatches() {
      state.watchingRooms = [];
      state.status = 'idle';
      updateMenu();
    },

    /** Files come quickly: only the tooltip follows each of them, so that an open menu stays as it is. */
    setImportProgress(current: number, total: number) {
      const wasImporting = state.status === 'importing';
      state.importProgress = { current, total };
      state.status = 'importing';
      if (wasImporting) showTooltip();
      else updateMenu();
    },
    clearImportProgress() {
      state.importProgress = undefined;
      state.status = state.watchingRooms.length > 0 ? 'watching' : 'idle';
      updateMenu();
    },
  };
}
