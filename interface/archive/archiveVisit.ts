import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { SessionLists } from '../sessions/sessionsStore';

type ArchiveVisit = {
  /** The row whose summary is shown. Null when the player closed it, undefined before there was one. */
  previewedKey: string | null | undefined;
  selectedKeys: ReadonlySet<string>;
  /** The night that was picked among the recent ones, by its `night_key`. */
  nightKey: string | null;
};

const NOTHING_CHOSEN: ArchiveVisit = { previewedKey: undefined, selectedKeys: new Set(), nightKey: null };

/** What the player has chosen in the archive. It is forgotten when he leaves. */
export const archiveVisit = createStore<ArchiveVisit>(() => NOTHING_CHOSEN);

export const useArchiveVisit = <T>(choose: (visit: ArchiveVisit) => T) => useStore(archiveVisit, choose);

export const endVisit = () => archiveVisit.setState(NOTHING_CHOSEN);

export const preview = (previewedKey: ArchiveVisit['previewedKey']) => archiveVisit.setState({ previewedKey });

export const select = (keys: string[]) => archiveVisit.setState({ selectedKeys: new Set(keys) });

export function toggleSelected(key: string) {
  const { selectedKeys } = archiveVisit.getState();
  select(selectedKeys.has(key) ? [...selectedKeys].filter(selected => selected !== key) : [...selectedKeys, key]);
}

/** What is gone can't be selected any longer. */
export function forgetSelected({ sessions, sittings }: SessionLists) {
  const { selectedKeys } = archiveVisit.getState();
  if (selectedKeys.size === 0) return;
  const known = new Set([...sessions.map(({ id }) => `s${id}`), ...sittings.map(({ id }) => `g${id}`)]);
  select([...selectedKeys].filter(key => known.has(key)));
}

/** The same night again gives the whole list back. */
export const toggleNight = (key: string) =>
  archiveVisit.setState(({ nightKey }) => ({ nightKey: nightKey === key ? null : key }));
