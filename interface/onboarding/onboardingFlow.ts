import { createStore } from 'zustand/vanilla';
import type { ImportEvents } from '../../bridge/imports';
import type { DetectedSource } from '../../bridge/requests/watcher';
import { analytics } from '../analytics/analytics';
import { chooseImportSource } from '../imports/importSource';
import { pickHands } from '../imports/pickHands';
import { goOnWith } from '../kit/goOnWith';
import { tellFailure } from '../toasts';
import { readCoachLanguage, saveCoachLanguage } from './coachLanguage';
import { addResults, type ImportResults, importRooms, type OtherFiles, UNKNOWN_ROOM } from './importRooms';
import {
  filesByRoom,
  findDefaultFolder,
  findRoomFolder,
  NO_FOLDER,
  type OnboardingRoomConfig,
  type RoomConfigs,
} from './roomFolders';
import { CUSTOM_ROOM, findGuide } from './roomSetupGuides';
import { reportCompletion, storeChoices } from './storeChoices';
import { readWatchedFolders, type WatchedFolders } from './watchedFolders';

/** Analytics know the steps by these numbers. */
export const STEPS = { title: 0, rooms: 1, folders: 2, scan: 3, import: 4, signIn: 5, allSet: 6 } as const;
export type Step = (typeof STEPS)[keyof typeof STEPS];

export type OnboardingState = {
  step: Step;
  /** The step is fading out, and the next one is decided. */
  isLeaving: boolean;
  /** Null until we have looked. */
  detectedSources: DetectedSource[] | null;
  /** The ids of the sources to import. */
  selectedSources: string[];
  /** The user would rather name his rooms himself than take the detected sources. */
  choosesManually: boolean;
  /** In the order in which they were picked. */
  pickedRooms: string[];
  /** A room keeps its folder when it is no longer picked. */
  roomConfigs: RoomConfigs;
  /** The folders that are watched already, when somebody goes through this again to choose his rooms. */
  watchedFolders: WatchedFolders;
  /** Rooms whose files are still to be gathered. */
  pendingRooms: string[];
  /** Files and folders that the user has picked himself, still to be imported, and the step on which he did. */
  ownHands: { paths: string[]; from: Step } | null;
  /** Of all rooms together. */
  importProgress: ImportEvents['import-progress'] | null;
  importResults: ImportResults | null;
  coachLanguage: string;
};

export const FADE_MS = 300;
const TITLE_MS = 2500;
/** So long a result stays before the next step comes by itself. */
const RESULT_MS = 500;

export type OnboardingFlow = ReturnType<typeof createOnboardingFlow>;

/** One run through the first steps. Nothing but hands and the language is stored before the last of them. */
export function createOnboardingFlow() {
  const store = createStore<OnboardingState>(() => ({
    step: STEPS.title,
    isLeaving: false,
    detectedSources: null,
    selectedSources: [],
    choosesManually: false,
    pickedRooms: [],
    roomConfigs: {},
    watchedFolders: {},
    pendingRooms: [],
    ownHands: null,
    importProgress: null,
    importResults: null,
    coachLanguage: 'en',
  }));
  const { getState: get, setState: set } = store;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let otherFiles: OtherFiles = { before: 0, after: 0 };

  function enter(step: Step) {
    clearTimeout(timer);
    set({ step, isLeaving: false });
    analytics.onboardingStepViewed(step);
    if (step === STEPS.title) {
      analytics.onboardingStarted();
      goLater(STEPS.rooms, TITLE_MS);
    }
    if (step === STEPS.folders) void autoDetectRoomFolders();
    if (step === STEPS.scan) void scanRooms();
    if (step === STEPS.import) void importPickedRooms();
  }

  /** Fades to another step. Until it is there, a second press does nothing and so skips no step. */
  function goTo(step: Step) {
    if (get().isLeaving) return;
    set({ isLeaving: true });
    timer = setTimeout(enter, FADE_MS, step);
  }

  function goLater(step: Step, ms: number) {
    timer = setTimeout(goTo, ms, step);
  }

  const configOf = (room: string) => get().roomConfigs[room] ?? NO_FOLDER;
  const setConfig = (room: string, changes: Partial<OnboardingRoomConfig>) =>
    set({ roomConfigs: { ...get().roomConfigs, [room]: { ...configOf(room), ...changes } } });

  /** Whoever has rooms already finds them ticked. */
  async function detectSources() {
    const [detectedSources, watched] = await Promise.all([
      window.ostelvan.watcher.detectSources().catch(error => {
        console.error('[Onboarding] Source detection failed:', error);
        return [];
      }),
      readWatchedFolders().catch(goOnWith<WatchedFolders>({}, '[Onboarding] The rooms of earlier are not known')),
    ]);
    const ids = detectedSources.map(source => source.id);
    const ownIds = ids.filter(id => watched[id]);
    const watchedFolders = Object.fromEntries(Object.entries(watched).filter(([room]) => findGuide(room)));
    set({
      detectedSources,
      selectedSources: ownIds.length > 0 ? ownIds : ids,
      watchedFolders,
      pickedRooms: Object.keys(watchedFolders),
      roomConfigs: configsOf(watchedFolders),
    });
  }

  async function autoDetectRoomFolders() {
    const rooms = get().pickedRooms.filter(room => !configOf(room).scanResult && !configOf(room).scanning);
    for (const room of rooms) setConfig(room, { scanning: true });
    for (const room of rooms) {
      const { folderPath } = configOf(room);
      const scan = folderPath ? window.ostelvan.watcher.scan(folderPath) : findRoomFolder(room);
      const scanResult = await scan.catch(error => {
        console.log(`[Onboarding] No known folder for ${room}`, error);
        return null;
      });
      // The user may have chosen one meanwhile.
      if (configOf(room).folderPath !== folderPath) continue;
      setConfig(room, { folderPath: folderPath ?? scanResult?.path ?? null, scanResult, scanning: false });
    }
  }

  async function scanChosenFolder(room: string, folderPath: string) {
    setConfig(room, { folderPath, scanResult: null, scanning: true, isChosen: true });
    const scanResult = await window.ostelvan.watcher.scan(folderPath);
    const { fileCount, exists } = scanResult;
    analytics.folderScanned({ room, file_count: fileCount, exists, source: 'onboarding' });
    // The user may have chosen another one meanwhile.
    if (configOf(room).folderPath === folderPath) setConfig(room, { scanResult, scanning: false });
  }

  /** Looks once more for files of rooms that have none so far. */
  async function scanRooms() {
    const { pickedRooms } = get();
    set({ pendingRooms: pickedRooms });
    for (const room of pickedRooms) {
      const { scanResult, isChosen } = configOf(room);
      if (!scanResult?.fileCount && !isChosen) {
        const found = await findDefaultFolder(room, scan => scan.fileCount > 0).catch(
          goOnWith(null, `[Onboarding] The usual folder of ${room} can't be read`),
        );
        if (found) setConfig(room, { folderPath: found.path, scanResult: found });
      }
      set({ pendingRooms: get().pendingRooms.filter(pending => pending !== room) });
    }
    if (roomsToImport().length > 0) goTo(STEPS.import);
    else goLater(STEPS.signIn, RESULT_MS);
  }

  /** A watch brings in the hands of its folder by itself. That of a custom folder begins at the end. */
  function roomsToImport() {
    const { pickedRooms, roomConfigs, watchedFolders } = get();
    const rooms = pickedRooms.filter(
      room => room !== CUSTOM_ROOM && watchedFolders[room] !== roomConfigs[room]?.folderPath,
    );
    return filesByRoom(rooms, roomConfigs).filter(({ files }) => files.length > 0);
  }

  async function importPickedRooms() {
    const { ownHands, importResults } = get();
    set({ ownHands: null });
    const rooms = ownHands ? [{ room: UNKNOWN_ROOM, files: ownHands.paths }] : roomsToImport();
    set({ importResults: addResults(importResults, await importRooms(rooms, setOtherFiles)) });
    goLater(ownHands?.from ?? STEPS.signIn, RESULT_MS);
  }

  const setOtherFiles = (others: OtherFiles) => {
    otherFiles = others;
  };
  function showProgress(progress: ImportEvents['import-progress']) {
    console.log('[Onboarding] Import progress:', progress);
    const { before, after } = otherFiles;
    const total = before + progress.total + after;
    set({ importProgress: { ...progress, current: before + progress.current, total } });
  }

  /** The menu's "Import Hands...". Afterwards the first run goes on where it was. */
  async function importOwnHands() {
    if (isImporting()) return;
    const from = await chooseImportSource();
    const paths = from ? await pickHands(from) : [];
    if (paths.length === 0 || isImporting()) return;
    const { step } = get();
    set({ ownHands: { paths, from: step === STEPS.title ? STEPS.rooms : step } });
    enter(STEPS.import);
  }
  const isImporting = () => get().step === STEPS.scan || get().step === STEPS.import;

  /** A room's name and picture. Trackers are known only from what was detected. */
  function roomDisplayOf(id: string): { name: string; icon: string | null } | null {
    const { name, icon } = findGuide(id) ?? get().detectedSources?.find(source => source.id === id) ?? {};
    return name ? { name, icon: icon || null } : null;
  }

  return {
    store,
    goTo,
    roomDisplayOf,

    start() {
      enter(STEPS.title);
      void detectSources();
      readCoachLanguage().then(
        coachLanguage => set({ coachLanguage }),
        error => console.error('[Onboarding] The coach language is not known (non-fatal):', error),
      );
      const subscriptions = [
        window.ostelvan.on('watcher:import-progress', showProgress),
        window.ostelvan.on('action', command => command === 'import' && void importOwnHands()),
      ];
      return () => {
        for (const unsubscribe of subscriptions) unsubscribe();
        clearTimeout(timer);
      };
    },

    toggleSource: (id: string) => set({ selectedSources: toggled(get().selectedSources, id) }),
    toggleRoom: (id: string) => set({ pickedRooms: toggled(get().pickedRooms, id) }),
    chooseManually: () => set({ choosesManually: true }),
    /** Leaves out everything about rooms. */
    skipRooms() {
      const { watchedFolders } = get();
      set({ pickedRooms: Object.keys(watchedFolders), roomConfigs: configsOf(watchedFolders) });
      enter(STEPS.allSet);
    },

    importDetectedSources() {
      const sources = get().detectedSources?.filter(source => get().selectedSources.includes(source.id)) ?? [];
      const found = sources.map(({ id, path, fileCount, files }) => {
        const scanResult = { path, exists: true, fileCount, files };
        return [id, { ...NO_FOLDER, folderPath: path, scanResult }] as const;
      });
      const pickedRooms = sources.map(source => source.id);
      set({ pickedRooms, roomConfigs: Object.fromEntries(found), watchedFolders: {} });
      goTo(STEPS.scan);
    },

    async browseRoomFolder(room: string) {
      try {
        const [folderPath] = (await window.ostelvan.dialog.selectFolder(room)).filePaths;
        if (folderPath) await scanChosenFolder(room, folderPath);
      } catch (error) {
        console.error('Failed to select folder:', error);
        tellFailure((error as Error).message);
      }
    },

    saveCoachLanguage(coachLanguage: string) {
      set({ coachLanguage });
      void saveCoachLanguage(coachLanguage);
    },

    async finishOnboarding() {
      if (get().isLeaving) return;
      set({ isLeaving: true });
      const { pickedRooms, roomConfigs, watchedFolders, importResults } = get();
      const rooms = pickedRooms.map(id => {
        const { name, icon } = roomDisplayOf(id) ?? { name: id, icon: null };
        return { id, name, icon, folderPath: roomConfigs[id]?.folderPath ?? null };
      });
      try {
        await storeChoices(rooms, watchedFolders);
        reportCompletion(rooms, importResults);
      } catch (error) {
        console.error('Failed to complete onboarding:', error);
        tellFailure(`Your choices could not be stored. ${(error as Error).message}`);
      }
      dispatchEvent(new Event('onboarding-complete'));
      set({ isLeaving: false }); // who comes back at once finds this step again
    },
  };
}

const configsOf = (folders: WatchedFolders): RoomConfigs =>
  Object.fromEntries(
    Object.entries(folders).map(([room, folderPath]) => [room, { ...NO_FOLDER, folderPath, isChosen: true }]),
  );

const toggled = (ids: string[], id: string) => (ids.includes(id) ? ids.filter(other => other !== id) : [...ids, id]);
