import { useStore } from 'zustand';
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';

type SidebarStore = {
  /** The user's choice of the narrow form. It survives restarts. */
  collapsed: boolean;
  setCollapsed: (collapsed: boolean) => void;
};

const COLLAPSED_KEY = 'ov_sidebar_collapsed';

export const sidebarStore = createStore<SidebarStore>()(
  subscribeWithSelector(set => ({
    collapsed: readCollapsed(),
    setCollapsed: collapsed => {
      try {
        localStorage.setItem(COLLAPSED_KEY, collapsed ? '1' : '0');
      } catch {
        // The choice then holds until the page is loaded again.
      }
      set({ collapsed });
    },
  })),
);

export const useSidebar = <T>(select: (state: SidebarStore) => T) => useStore(sidebarStore, select);

function readCollapsed() {
  try {
    return localStorage.getItem(COLLAPSED_KEY) === '1';
  } catch {
    return false;
  }
}
