/*
 * Plays the sounds of each replay change while sound is on, by comparing the store's state before
 * and after it.
 */
import { useEffect } from 'react';
import { useTableTheme } from '../appearance/TableThemeProvider';
import { replayStore } from './replayStore';
import { playTableSound, soundsOfMove } from './tableSounds';

/** Lets the replay be heard while the table is there. */
export function useTableSounds() {
  const { soundEnabled, soundVolume } = useTableTheme();
  useEffect(() => {
    if (!soundEnabled) return;
    // The returned unsubscribe is the effect's cleanup, so a new volume replaces the listener
    // instead of adding a second one.
    return replayStore.subscribe((now, before) => {
      for (const sound of soundsOfMove(before, now)) playTableSound(sound, soundVolume);
    });
  }, [soundEnabled, soundVolume]);
}
