import type { CoachTurn } from '../../bridge/service';
import type { apiClient } from '../service';

type Options = {
  apiClient: Pick<typeof apiClient, 'get'>;
  chatId: string;
  turnId: string;
  /** When the stream last told something, in milliseconds. 0 when it never has. */
  lastEventAt: () => number;
  /** The answer has come by another road. */
  isSettled: () => boolean;
  onDone: (turn: CoachTurn) => void;
  /** Null when the watch gives up. */
  onFailed: (turn: CoachTurn | null) => void;
  quietMs?: number;
  pollMs?: number;
  maxMs?: number;
};

/** Notices when the stream of a reply has gone quiet, and fetches the finished reply. Answers what ends the watch. */
export function coachTurnWatch(options: Options): () => void {
  const { apiClient, chatId, turnId, lastEventAt, isSettled, onDone, onFailed } = options;
  const { quietMs = 15_000, pollMs = 4_000, maxMs = 330_000 } = options;
  const startedAtMs = Date.now();
  let isFinished = false;
  let timer: ReturnType<typeof setTimeout>;

  const schedule = () => {
    timer = setTimeout(() => void check(), pollMs);
  };
  function finish(tell?: () => void) {
    if (isFinished) return;
    isFinished = true;
    if (!isSettled()) tell?.();
  }

  async function check() {
    if (isSettled()) return finish();
    const nowMs = Date.now();
    if (nowMs - startedAtMs > maxMs) return finish(() => onFailed(null));
    if (nowMs - Math.max(startedAtMs, lastEventAt()) >= quietMs) {
      const turn = await readTurn();
      if (turn?.status === 'done' && turn.content?.trim()) return finish(() => onDone(turn));
      if (turn?.status === 'failed') return finish(() => onFailed(turn));
    }
    if (!isFinished) schedule();
  }

  async function readTurn(): Promise<CoachTurn | null> {
    try {
      return (await apiClient.get(`/v1/coach/chat/${encodeURIComponent(chatId)}/turns/${encodeURIComponent(turnId)}`))
        .data.data;
    } catch (error) {
      console.warn('[coachTurnWatch] turn read failed:', (error as Error).message);
      return null;
    }
  }

  schedule();
  return () => {
    isFinished = true;
    clearTimeout(timer);
  };
}
