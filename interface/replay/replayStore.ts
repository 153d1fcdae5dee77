import { createContext, useContext } from 'react';
import { useStore } from 'zustand';
import { createReplay, type ReplayStore } from './createReplay';

/** The page's own replay. A table shows it unless a `ReplayScope` around the table says otherwise. */
export const replayStore = createReplay();

export const ReplayAround = createContext(replayStore);

/** The replay around the component, for what moves it. */
export const useReplayStore = () => useContext(ReplayAround);

/** What the component shows of the replay around it. */
export const useReplay = <T>(select: (state: ReplayStore) => T) => useStore(useReplayStore(), select);
