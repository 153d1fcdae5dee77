import { useEffect, useState } from 'react';
import { createStore, useStore } from 'zustand';

/** Who has just left a field may be about to press something beside it. */
const PRESSES_WITHIN_MS = 1000;

const talks = createStore(() => 0);

/** For a conversation, as long as it is there. */
export function useOccupation() {
  useEffect(() => {
    talks.setState(count => count + 1, true);
    return () => talks.setState(count => count - 1, true);
  }, []);
}

/** Whether the player types, or is in a conversation. What comes by itself and could lie over it waits until he has finished. */
export function useIsOccupied(): boolean {
  const isTalking = useStore(talks, count => count > 0);
  const [isTyping, setTyping] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const onInput = (event: Event) => {
      if (!(event instanceof InputEvent)) return; // a slider or a box to tick
      clearTimeout(timer);
      setTyping(true);
    };
    const onLeave = () => {
      clearTimeout(timer);
      timer = setTimeout(() => setTyping(false), PRESSES_WITHIN_MS);
    };
    const listened = new AbortController();
    document.addEventListener('input', onInput, { signal: listened.signal });
    // A field that is gone with its text tells nothing, but what is pressed next does.
    for (const kind of ['focusin', 'focusout']) document.addEventListener(kind, onLeave, { signal: listened.signal });
    return () => {
      listened.abort();
      clearTimeout(timer);
    };
  }, []);
  return isTalking || isTyping;
}
