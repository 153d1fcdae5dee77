import { createContext, useContext } from 'react';

const Screens = createContext<(path: string) => boolean>(() => false);

export const ScreensProvider = Screens.Provider;

/** Tells whether a path leads to a screen. Whatever would lead to a missing one is left out. */
export const useHasScreen = () => useContext(Screens);
