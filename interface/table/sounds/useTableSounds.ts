/*
 * Listens to the replay store in an effect and turns each change into the sounds to play.
 */
import { useEffect } from 'react';
import { useReplayStore } from '../../replay/replayStore';
import { useTableTheme } from '../appearance/TableThemeProvider';
import { playTableSound, soundsOfMove } from './tableSounds';

/** Lets the replay be heard while the table is there. */
export function useTableSounds() {
  const replay = useReplayStore();
  const { soundEnabled, soundVolume } = useTableTheme();
  useEffect(() => {
    if (!soundEnabled) return;
    // The unsubscribe function is returned as the cleanup, so a new volume replaces the listener
    // and does not add a second one.
    return replay.subscribe((now, before) => {
      for (const sound of soundsOfMove(before, now)) playTableSound(sound, soundVolume);
    });
  }, [replay, soundEnabled, soundVolume]);
}
