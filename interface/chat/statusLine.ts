import { createReasoningTicker } from '../kit/reasoningTicker';
import COACH_IDLE_STATUSES from './data/coachIdleStatuses.json';

const IDLE_LINE_LASTS_MS = 2600;

/** What stands there while the coach works: his own thoughts when he tells them, and else a line that says what he does. */
export function createStatusLine(show: (line: string) => void) {
  const thoughts = createReasoningTicker(show);
  let line = '';
  let timer: ReturnType<typeof setInterval> | undefined;
  const showNext = () => {
    line = nextIdleStatus(line);
    show(line);
  };
  function stop() {
    thoughts.stop();
    clearInterval(timer);
  }
  return {
    start() {
      stop();
      showNext();
      timer = setInterval(() => thoughts.isShowing() || showNext(), IDLE_LINE_LASTS_MS);
    },
    think: thoughts.enqueue,
    stop,
  };
}

/** Any of the lines but the current one. */
export function nextIdleStatus(current: string | null): string {
  const others = COACH_IDLE_STATUSES.filter(line => line !== current);
  return others[Math.floor(Math.random() * others.length)]!;
}
