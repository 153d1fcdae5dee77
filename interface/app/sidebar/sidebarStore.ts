/*
 * Holds whether the sidebar is collapsed, starting from local storage. Components read it through
 * useSidebar.
 */
import { useStore } from 'zustand';
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import { readLocal, writeLocal } from '../../kit/localStore';

type SidebarStore = {
  /** The user's choice of the narrow form. It survives restarts. */
  collapsed: boolean;
  setCollapsed: (collapsed: boolean) => void;
};

/**
 * Holds '1' or '0'. A missing or different value starts the sidebar wide.
 */
const COLLAPSED_KEY = 'ov_sidebar_collapsed';

export const sidebarStore = createStore<SidebarStore>()(
  subscribeWithSelector(set => ({
    collapsed: readLocal(COLLAPSED_KEY) === '1',
    // Changes have to go through here to be stored: a plain setState would be forgotten on reload.
    setCollapsed: collapsed => {
      writeLocal(COLLAPSED_KEY, collapsed ? '1' : '0');
      set({ collapsed });
    },
  })),
);

export const useSidebar = <T>(select: (state: SidebarStore) => T) => useStore(sidebarStore, select);
