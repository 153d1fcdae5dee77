import { stat } from 'node:fs/promises';
import type { SessionEndedEvent } from '../../bridge/requests';
import { countOf } from '../../words/forms';
import type { Notice } from '../platform/notices';
import { readWithQueryWorker } from '../processes/runWithQueryWorker';
import type { Services } from '../services';

export type SessionEndDetector = ReturnType<typeof createSessionEndDetector>;

const QUARTER_HOUR_MS = 15 * 60_000;
const FILES_AT_ONCE = 50;
// Each time the page gets the whole list, and an archive has thousands of files.
const TOLD_EVERY_MS = 250;

const settingMs = (name: string, usual: number) => Number(process.env[name]) || usual;
/** After so long without an import a session has ended. */
const IDLE_MS = settingMs('OSTELVAN_SESSION_IDLE_MS', QUARTER_HOUR_MS);
/** So long after its file was written, a session is still being played. */
const LIVE_MS = settingMs('OSTELVAN_SESSION_LIVE_MS', Math.max(2 * QUARTER_HOUR_MS, 2 * IDLE_MS));

/**
 * Who copies old hands writes new files, so their last hand has to be new as well. The rooms' clocks show the player's own time,
 * New York's or Greenwich's: up to a day lies between them.
 */
const playedSinceMs = () => Date.now() - LIVE_MS - 24 * 60 * 60_000;

/**
 * Tells which sessions are being played, and when one has ended that is worth an analysis. The player hears of it by a notice
 * when he is not looking at our window.
 */
export function createSessionEndDetector(services: Services, notify: (notice: Omit<Notice, 'onClick'>) => void) {
  const endTimers = new Map<number, NodeJS.Timeout>();
  const offered = new Set<number>();
  /** When the file of each session that is being played was last written. */
  let live: Promise<Map<number, number>> | undefined;
  let expiry: NodeJS.Timeout | undefined;
  let telling: NodeJS.Timeout | undefined;

  function readLive() {
    live ??= readLiveSessions(services)
      .catch(error => {
        console.error('[SessionEnd] Could not read live sessions:', error);
        return new Map<number, number>();
      })
      .then(found => {
        scheduleExpiry(found);
        return found;
      });
    return live;
  }

  /** The oldest session first. */
  async function liveIds(): Promise<number[]> {
    const times = await readLive();
    for (const [id, writtenAtMs] of times) if (writtenAtMs <= Date.now() - LIVE_MS) times.delete(id);
    return [...times.keys()];
  }

  async function tellLive() {
    telling = undefined;
    services.window?.send('sessions:live-changed', await liveIds());
    scheduleExpiry(await readLive());
  }

  function scheduleExpiry(times: Map<number, number>) {
    clearTimeout(expiry);
    if (times.size === 0) return;
    const firstEndsInMs = [...times.values()].reduce((first, other) => Math.min(first, other)) + LIVE_MS - Date.now();
    expiry = setTimeout(tellLive, Math.max(0, firstEndsInMs) + 1000);
  }

  async function follow(sessionId: number, filePath: string) {
    const lastHandAt = services.db?.getSession(sessionId)?.session_end ?? '';
    const fileWrittenAtMs = await writtenAtMs(filePath);
    if (fileWrittenAtMs <= Date.now() - LIVE_MS || !(Date.parse(lastHandAt) > playedSinceMs())) return;
    (await readLive()).set(sessionId, fileWrittenAtMs);
    telling ??= setTimeout(tellLive, TOLD_EVERY_MS);
    if (offered.has(sessionId) || services.db?.isSessionAnalysisComplete(sessionId)) return;
    clearTimeout(endTimers.get(sessionId));
    endTimers.set(
      sessionId,
      setTimeout(() => {
        endTimers.delete(sessionId);
        try {
          offerAnalysis(sessionId);
        } catch (error) {
          console.error('[SessionEnd] Could not offer analysis:', error);
        }
      }, IDLE_MS),
    );
  }

  function offerAnalysis(sessionId: number) {
    const { db, window } = services;
    if (!db || db.isSessionAnalysisComplete(sessionId)) return;
    const session = db.getSession(sessionId);
    const credits = db.countAnalyzableHands(sessionId);
    if (!session || credits === 0) return;
    offered.add(sessionId);
    const title = session.title || session.filename?.replace(/\.txt$/i, '') || `Session #${sessionId}`;
    const ended: SessionEndedEvent = { sessionId, title, handCount: session.hand_count ?? 0, credits };
    window?.send('sessions:ended', ended);
    if (window?.isFocused()) return;
    notify({ title: 'Session finished', body: `${title}: ${countOf(ended.handCount, 'hand')}. Analyze it now?` });
  }

  return {
    liveIds,
    onFileImported(sessionId: number, filePath: string) {
      follow(sessionId, filePath).catch(error => {
        console.error(`[SessionEnd] Could not follow session ${sessionId} (non-fatal):`, error);
      });
    },
    stop() {
      clearTimeout(expiry);
      clearTimeout(telling);
      for (const timer of endTimers.values()) clearTimeout(timer);
    },
  };
}

/** Looks at the files that were played last, some at once, so that everything else goes on meanwhile. */
async function readLiveSessions(services: Services): Promise<Map<number, number>> {
  const live = new Map<number, number>();
  const playedSince = new Date(playedSinceMs()).toISOString();
  const files = services.db ? await readWithQueryWorker(services, 'db', 'getSessionFiles', playedSince) : [];
  for (let first = 0; first < files.length; first += FILES_AT_ONCE) {
    const some = files.slice(first, first + FILES_AT_ONCE);
    const times = await Promise.all(some.map(({ path }) => writtenAtMs(path)));
    for (const [index, timeMs] of times.entries()) {
      if (timeMs > Date.now() - LIVE_MS) live.set(some[index]!.id, timeMs);
    }
  }
  return live;
}

/** A file that is gone by now, or can't be read, is no longer played. */
const writtenAtMs = (path: string) =>
  stat(path).then(
    ({ mtimeMs }) => mtimeMs,
    () => 0,
  );
