import type { AnswerOf, BodyOf, LineOf, Method, PathOf, QueryOf } from '../../bridge/service';
import { goOnWith } from '../kit/goOnWith';
import { outside } from './outside';
import { RequestError, type RequestOptions, sendRequest } from './request';

export type ApiAnswer<Data> = { data: Data; status: number };

/** A refusal of one of these says nothing about the sign-in, so it leaves the token alone. */
const PUBLIC_API_ROUTES = [
  '/v1/session-posts',
  '/v1/hand-posts',
  '/v1/comments-and-likes',
  '/v1/public/subscribe',
  '/v1/webhook',
  '/v1/public-hands',
  '/v1/hands/analyze-text',
];
const PUBLIC_HAND_FLAGS = ['public=true', 'isPublic=true', 'isVirtual=true'];
const TOKEN_COMPLAINTS = ['no authorization token', 'jwt expired', 'unauthorized', 'token'];

/** The page's client of the service. Every request carries the token of the signed-in user. */
export const apiClient = {
  /** The last token obtained. Each request asks for a new one first. */
  accessToken: null as string | null,

  get baseURL() {
    return outside.serviceUrl;
  },

  get: asking('GET'),
  post: sending('POST'),
  put: sending('PUT'),
  patch: sending('PATCH'),
  delete: asking('DELETE'),

  setAccessToken(token: string | null) {
    apiClient.accessToken = token;
  },

  async currentToken(): Promise<string | null> {
    const answer = await window.ostelvan.auth.getToken().catch(goOnWith(null, '[API] No new token'));
    if (answer?.success) apiClient.accessToken = answer.token || null;
    return apiClient.accessToken;
  },
};

type Answer<Of extends Method, Path extends string> = Promise<ApiAnswer<AnswerOf<LineOf<Of, Path>>>>;
type Options<Of extends Method, Path extends string> = RequestOptions<QueryOf<LineOf<Of, Path>>>;
type Content<Of extends Method, Path extends string> =
  BodyOf<LineOf<Of, Path>> extends undefined ? [body?: undefined] : [body: BodyOf<LineOf<Of, Path>>];

/** Takes a path such as `/v1/hands/${id}`. What goes with it and what comes back follows from `bridge/service`. */
function asking<Of extends Method>(method: Of) {
  return <Path extends PathOf<Of>>(path: Path, options?: Options<Of, Path>) =>
    send(method, path, undefined, options as RequestOptions) as Answer<Of, Path>;
}

function sending<Of extends Method>(method: Of) {
  return <Path extends PathOf<Of>>(
    path: Path,
    ...[body, options]: [...Content<Of, Path>, options?: Options<Of, Path>]
  ) => send(method, path, body, options as RequestOptions) as Answer<Of, Path>;
}

async function send(method: Method, path: string, body: unknown, options?: RequestOptions) {
  const token = await apiClient.currentToken();
  try {
    const { data, status } = await sendRequest(method, path, body, token, options);
    return { data, status };
  } catch (error) {
    if (!(error instanceof RequestError)) throw error;
    const message = answeredMessage(error);
    if (isTokenRefused(error.status, message) && !isPublic(path)) {
      console.warn('JWT token invalid, expired, or missing, clearing token and logging out');
      apiClient.accessToken = null;
      forceLogout();
    }
    throw new RequestError(message || error.message, error.response, error.name);
  }
}

/** The sign-in belongs to the main process. The page learns of its loss when it asks for a token. */
export function forceLogout() {
  console.log('[auth-utils] forceLogout called but disabled for desktop app');
}

const isTokenRefused = (status: number | undefined, message: string) =>
  status === 401 || TOKEN_COMPLAINTS.some(complaint => message.toLowerCase().includes(complaint));

/** Only the path's own text counts, not the parameters beside it. */
const isPublic = (path: string) =>
  PUBLIC_API_ROUTES.some(route => path.includes(route)) ||
  (path.includes('/v1/hands/') && PUBLIC_HAND_FLAGS.some(flag => path.includes(flag)));

/** Solves are refused with an error record, everything else with a plain message. */
function answeredMessage({ response }: RequestError): string {
  const { message, error } = (response?.data ?? {}) as { message?: unknown; error?: { message?: unknown } };
  const text = message ?? error?.message;
  return typeof text === 'string' ? text : '';
}
