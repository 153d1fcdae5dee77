/*
 * Keeps a checklist of first steps and whether it is collapsed, in memory and in the preferences
 * behind `window.ostelvan.db`. Stored marks are read once and laid over a record in which every
 * task is open. Marking a task first waits for that read, then changes the state and writes the
 * whole record back. React components take their part of the state through `useProgress`, while
 * other code can use the store directly.
 */
import { useStore } from 'zustand';
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import { sessionLists } from '../sessions';

const OPEN_TASKS = {
  importSession: false,
  reviewHand: false,
  askCoach: false,
  completeDrill: false,
  discoverLeak: false,
  scoutOpponent: false,
  takeNote: false,
  customizeTable: false,
};
export type OnboardingTask = keyof typeof OPEN_TASKS;

type ProgressStore = {
  /** The first steps that the user has tried. A task is never opened again. */
  tasks: Record<OnboardingTask, boolean>;
  checklistCollapsed: boolean;
  /** The stored marks are read. Before that the checklist shows nothing. */
  isHydrated: boolean;
  hydrate: () => Promise<void>;
  completeTask: (task: OnboardingTask) => Promise<void>;
  toggleChecklist: () => void;
  /** Marks the import done when there are sessions, however they came. */
  refreshTaskCompletion: (sessionCount?: number) => Promise<void>;
};

const TASKS_KEY = 'progress_tasks';
const COLLAPSED_KEY = 'progress_checklist_collapsed';

export const progressStore = createStore<ProgressStore>()(
  subscribeWithSelector((set, get) => {
    // Callers that come while the first read is running get this same promise, so the preferences
    // are read once. It stays set after a success, which makes later calls cheap.
    let hydration: Promise<void> | null = null;

    async function readStored() {
      const { getPreference } = window.ostelvan.db;
      const [tasks, collapsed] = await Promise.all([getPreference(TASKS_KEY), getPreference(COLLAPSED_KEY)]);
      set({
        tasks: { ...OPEN_TASKS, ...readTasks(tasks) },
        checklistCollapsed: collapsed === 'true',
        isHydrated: true,
      });
    }

    return {
      tasks: OPEN_TASKS,
      checklistCollapsed: false,
      isHydrated: false,
      hydrate: () => {
        // A failure is logged and the promise still resolves, so callers have to look at
        // `isHydrated`. Clearing `hydration` lets the next call try again.
        hydration ??= readStored().catch(error => {
          console.error('[progressStore] Failed to read what is done:', error);
          hydration = null;
        });
        return hydration;
      },
      completeTask: async task => {
        // The record is stored whole. Written before the stored marks are read, it would wipe them out.
        await get().hydrate();
        // After a failed read nothing is marked, since a write would replace marks that were never
        // seen. A task already done causes no second write.
        if (!get().isHydrated || get().tasks[task]) return;
        const tasks = { ...get().tasks, [task]: true };
        set({ tasks });
        savePreference(TASKS_KEY, JSON.stringify(tasks));
      },
      toggleChecklist: () => {
        const checklistCollapsed = !get().checklistCollapsed;
        set({ checklistCollapsed });
        savePreference(COLLAPSED_KEY, String(checklistCollapsed));
      },
      refreshTaskCompletion: async sessionCount => {
        await get().hydrate();
        if (get().tasks.importSession) return;
        // A count of 0 from the caller is kept, because `??` passes over null and undefined alone.
        // The sessions are loaded just when no count was given, and a load that yields nothing
        // counts as 0.
        const count = sessionCount ?? (await sessionLists.load())?.sessions.length ?? 0;
        if (count > 0) await get().completeTask('importSession');
      },
    };
  }),
);

export const useProgress = <T>(select: (state: ProgressStore) => T) => useStore(progressStore, select);

function savePreference(key: string, value: string) {
  window.ostelvan.db
    .setPreference(key, value)
    .catch(error => console.error(`[progressStore] Failed to save ${key}:`, error));
}

function readTasks(text: string | null): Partial<ProgressStore['tasks']> {
  try {
    // Nothing stored yet gives an empty record. A stored {"takeNote":true} gives just that mark,
    // and the spread over `OPEN_TASKS` leaves the other seven false.
    return JSON.parse(text ?? '{}');
  } catch {
    return {}; // damaged
  }
}
