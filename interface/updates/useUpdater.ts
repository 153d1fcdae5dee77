import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { createUpdateFollower } from './updateFollower';

/** What the updater does while the component is there, and how to ask it for more. */
export function useUpdater() {
  const [{ store, follow, checkForUpdates, quitAndInstall }] = useState(createUpdateFollower);
  useEffect(follow, [follow]);
  return { ...useStore(store), checkForUpdates, quitAndInstall };
}
