/*
 * Sends typed requests to the service with the user's token. The calls run through send, which
 * first waits for findToken and then passes method, path, body and token to sendRequest. Some give
 * back only the data field of the answer, others the whole answer.
 */
import type { AnswerOf, BodyOf, LineOf, Method, PathOf } from '../../bridge/service';
import { goOnWith } from '../kit/goOnWith';
import { RequestError, sendRequest } from './request';

let getToken: (() => Promise<string | null> | string | null) | null = null;

/** The client for the user's profile and the preferences of his account. A failed request rejects as it came. */
export const userApiClient = {
  setTokenGetter(getter: NonNullable<typeof getToken>) {
    getToken = getter;
  },
  getProfile: async () => (await send('GET', '/v1/my-profile')).data,
  updatePreference: async (key: string, value: unknown) => {
    await send('PUT', '/v1/my-preferences', { key, value });
  },
  syncHand: (hand: unknown, localId: string) => send('POST', '/v1/hands/desktop-sync', { hand, localId }),
  analyzeHand: (handId: string) => send('POST', `/v1/hands/${encodeURIComponent(handId)}/analyze`),
  createUser: async (user: unknown) => (await send('POST', '/v1/users', user)).data,
  sendCoachMessage: (handId: string, message: string, chatId?: string) =>
    send('POST', '/v1/coach/chat', { handId, message, chatId }),
};

/**
 * The method limits the paths that fit it, and the two together fix the types of body and answer.
 * The answer is cast, not checked at run time.
 */
async function send<Of extends Method, Path extends PathOf<Of>>(
  method: Of,
  path: Path,
  body?: BodyOf<LineOf<Of, Path>>,
) {
  try {
    const { data } = await sendRequest(method, path, body, await findToken());
    return data as AnswerOf<LineOf<Of, Path>>;
  } catch (error) {
    // A 401 is only logged here. It is still thrown on, so the caller has to handle it.
    if (error instanceof RequestError && error.status === 401) {
      console.error('[API] Unauthorized - token may be expired');
    }
    throw error;
  }
}

async function findToken(): Promise<string | null> {
  const own = await getToken?.();
  // An empty string counts as no token too, and the bridge is asked then.
  if (own) return own;
  const answer = await window.ostelvan.auth.getToken().catch(goOnWith(null, '[API] No token'));
  return answer?.success ? answer.token : null;
}
