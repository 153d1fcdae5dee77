import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { SessionGroup } from './sessionGroups';

export type FlagName = 'favorite' | 'flagged' | 'tilt';
export type RowFlags = Partial<Record<FlagName, boolean>>;
/** The marks that the player gave to rows, by `flagKey`. A sitting has its own, apart from those of its sessions. */
export type SessionFlags = Record<string, RowFlags>;

const PREFERENCE = 'session_flags';

const flagsStore = createStore<SessionFlags>(() => ({}));
export const useSessionFlags = <T>(select: (flags: SessionFlags) => T) => useStore(flagsStore, select);

/** Under which key the marks of a row are stored. */
export const flagKey = (rowKey: string) => (rowKey.startsWith('g') ? `sitting-${rowKey.slice(1)}` : rowKey.slice(1));

/** A sitting also counts as marked when one of its sessions is. */
export const hasFlag = (flags: SessionFlags, { key, sessions }: SessionGroup, flag: FlagName) =>
  [flagKey(key), ...sessions.map(({ id }) => String(id))].some(stored => flags[stored]?.[flag]);

/** Puts the stored marks under those that were changed here. */
export async function readFlags() {
  const stored = parseFlags(await window.ostelvan.db.getPreference(PREFERENCE));
  const flags = flagsStore.getState();
  const keys = Object.keys({ ...stored, ...flags });
  flagsStore.setState(Object.fromEntries(keys.map(key => [key, { ...stored[key], ...flags[key] }])));
}

let hasWritten = false;

/** Gives the mark to each row that lacks it and takes it from the others. */
export async function toggleFlag(keys: string[], flag: FlagName) {
  flagsStore.setState(flags =>
    Object.fromEntries(keys.map(key => [key, { ...flags[key], [flag]: !flags[key]?.[flag] }])),
  );
  // The marks are stored as one text. Without those of earlier days it would wipe them out.
  if (!hasWritten) await readFlags();
  hasWritten = true;
  await window.ostelvan.db.setPreference(PREFERENCE, JSON.stringify(flagsStore.getState()));
}

function parseFlags(text: string | null): SessionFlags {
  try {
    return { ...JSON.parse(text ?? '{}') };
  } catch {
    return {}; // damaged
  }
}
