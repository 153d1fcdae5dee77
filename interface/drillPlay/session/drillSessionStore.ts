import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { coachSettings, createCoachWhispers } from './coachWhispers';
import { createGradingNews } from './gradingNews';
import { createSessionCourse } from './sessionCourse';
import { type DrillSessionState, NO_SESSION } from './sessionState';
import { createTableActions } from './tableActions';

export type DrillSessionStore = DrillSessionState &
  ReturnType<typeof createSessionCourse> &
  ReturnType<typeof createTableActions> &
  ReturnType<typeof createCoachWhispers> &
  ReturnType<typeof createGradingNews>;
export type GetSession = () => DrillSessionStore;

/** The session of whole hands that is played. Any screen may start one, and the page of the route /drill-play goes on with it. */
export const drillSessionStore = createStore<DrillSessionStore>()((set, get) => ({
  ...NO_SESSION,
  ...coachSettings(),
  ...createSessionCourse(set, get),
  ...createTableActions(set, get),
  ...createCoachWhispers(set, get),
  ...createGradingNews(set, get),
}));

export const useDrillSession = <T>(select: (state: DrillSessionStore) => T) => useStore(drillSessionStore, select);
