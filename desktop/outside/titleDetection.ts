import type { ImportEvents } from '../../bridge/imports';
import type { TitleAnswer } from '../../bridge/requests/watcher';
import type { Services } from '../services';
import { askService } from './askService';

export type TitleDetection = ReturnType<typeof createTitleDetection>;
type TitleRequest = ImportEvents['title-detection-requested'];

// A first import may bring thousands of sessions.
const AT_ONCE = 3;
const TIMEOUT_MS = 30_000;

/** Asks the service for the titles of sessions, a few at a time. Each title is stored, and the page hears of it. */
export function createTitleDetection(services: Services) {
  const waiting = new Map<number, TitleRequest>();
  const running = new Set<number>();

  async function detectNext() {
    const [request] = waiting.values();
    if (!request || running.size === AT_ONCE) return;
    const { sessionId } = request;
    waiting.delete(sessionId);
    running.add(sessionId);
    const found = await detectSessionTitle(services, request);
    if (found) services.window?.send('watcher:session-title-detected', found);
    running.delete(sessionId);
    void detectNext();
  }

  function detectInBackground(request: TitleRequest) {
    if (running.has(request.sessionId)) return;
    waiting.set(request.sessionId, request);
    void detectNext();
  }

  return {
    detectInBackground,
    /** The title that a stored session has, or word that the service is asked for one. */
    detectTitle(sessionId: number): TitleAnswer {
      const { db } = services;
      const session = db?.getSession(sessionId);
      if (!db || !session) return { success: false, error: 'Session not found' };
      if (session.title) return { success: true, title: session.title, cached: true };
      const [hand] = db.getHands({ session_id: sessionId, limit: 1 });
      if (!hand) return { success: false, error: 'No hands found for session' };
      const rawHand = hand.raw_data || JSON.stringify(hand);
      detectInBackground({ sessionId, rawHand, fileName: session.filename ?? '' });
      return { success: true, pending: true };
    },
  };
}

/** Answers nothing when there is no title to be had: the session then goes without. */
export async function detectSessionTitle(
  { auth, outside, db }: Services,
  { sessionId, rawHand, fileName }: TitleRequest,
) {
  const serviceUrl = (await outside)?.serviceUrl;
  if (!serviceUrl) return;
  try {
    const token = await (await auth)?.getAccessToken();
    const reply = await askService(serviceUrl, 'POST /v1/sessions/detect-title', {
      body: { rawHand, fileName },
      token,
      timeoutMs: TIMEOUT_MS,
    });
    if (!reply.ok) return void console.warn(`[TitleDetection] Title detection failed: ${reply.status}`);
    const { title, confidence } = reply.answer.data;
    if (!title) return;
    console.log(`[TitleDetection] Session ${sessionId} is "${title}"`);
    db?.updateSession(sessionId, { title });
    return { sessionId, title, confidence };
  } catch (error) {
    console.warn('[TitleDetection] Background title detection failed:', error);
  }
}
