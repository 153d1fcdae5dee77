/*
 * Lines queue up in the ticker, which shows one and holds the next back until its timer ends. The
 * hook keeps one ticker for the life of its component, passes its lines into React state and stops
 * it on unmount.
 */
import { useEffect, useState } from 'react';

const LINE_LASTS_MS = 2500;

/** Turns a stream of lines into one calm line: each stays for a while. */
export function createReasoningTicker(show: (text: string) => void, lineLastsMs = LINE_LASTS_MS) {
  const waiting: string[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;

  function showNext() {
    const line = waiting.shift();
    // The last line gets a timer too, so a line that comes soon after it still waits. An undefined
    // timer means idle.
    timer = line === undefined ? undefined : setTimeout(showNext, lineLastsMs);
    if (line !== undefined) show(withoutMarkdown(line));
  }
  return {
    enqueue(line: string) {
      if (!line) return;
      waiting.push(line);
      if (timer === undefined) showNext();
    },
    /** Whether a line still stays. */
    isShowing: () => timer !== undefined,
    stop() {
      clearTimeout(timer);
      timer = undefined;
      waiting.length = 0;
    },
  };
}

/** The line that the model is thinking about now. */
export function useReasoningTicker(lineLastsMs = LINE_LASTS_MS) {
  const [text, setText] = useState('');
  const [isThinking, setThinking] = useState(false);
  const [ticker] = useState(() => createReasoningTicker(setText, lineLastsMs));
  useEffect(() => ticker.stop, [ticker]);
  const [actions] = useState(() => ({
    enqueue: ticker.enqueue,
    setThinking,
    reset() {
      ticker.stop();
      setText('');
      setThinking(false);
    },
  }));
  return { displayReasoning: { text, isThinking }, ...actions };
}

/**
 * Double marks go before single ones. The other way round, "**Checking**" would keep a star on
 * each side.
 */
const withoutMarkdown = (line: string) =>
  line
    .replace(/\*\*(.+?)\*\*/g, '$1')
    .replace(/\*(.+?)\*/g, '$1')
    .replace(/__(.+?)__/g, '$1')
    .replace(/_(.+?)_/g, '$1')
    .replace(/`(.+?)`/g, '$1')
    .replace(/^#+\s+/gm, '')
    .trim();
