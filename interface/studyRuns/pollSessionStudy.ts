import type { SessionStudy } from '../../bridge/service';
import { StudyApiError } from '../solves';

type PollOptions = {
  client: { sessionStatus: (sessionId: string) => Promise<SessionStudy> };
  sessionId: string;
  onStatus: (study: SessionStudy) => void;
  onError: (error: unknown) => void;
  firstDelayMs?: number;
  maxDelayMs?: number;
};

/** Asks how far a study is, less and less often, until it is done, gone or no longer wanted. */
export function pollSessionStudy(options: PollOptions) {
  const { client, sessionId, onStatus, onError, firstDelayMs = 1000, maxDelayMs = 8000 } = options;
  let delayMs = firstDelayMs;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isStopped = false;

  async function read() {
    let isLast = false;
    try {
      const study = await client.sessionStatus(sessionId);
      if (isStopped) return;
      isLast = study.status === 'done';
      onStatus(study);
    } catch (error) {
      if (isStopped) return;
      isLast = isGone(error);
      onError(error);
    }
    if (isLast || isStopped) return;
    timer = setTimeout(read, delayMs);
    delayMs = Math.min(maxDelayMs, delayMs * 2);
  }
  void read();

  return {
    stop() {
      isStopped = true;
      clearTimeout(timer);
    },
  };
}

/** The service knows of no such study. */
export const isGone = (error: unknown) => error instanceof StudyApiError && error.status === 404;
