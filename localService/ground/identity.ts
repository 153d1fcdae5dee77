import { createHash, randomBytes } from 'node:crypto';
import { SIGN_IN_CALLBACK } from '../../bridge/outside';
import { Answer, type Call, forUser, type OwnEndpoints, type User } from './http';
import { signInPage, wrongRequestPage } from './signInPage';
import type { State } from './state';

const CODE_LASTS_MS = 60_000;
const TOKEN_LASTS_S = 3600;

/** What a code is good for: only the one who asked for it, and knows the verifier, gets tokens. */
type Grant = { userId: string; clientId: string; redirectUri: string; challenge: string; untilMs: number };

/** Signs users in by their name alone, with the authorization-code flow and its proof by verifier. */
export function createIdentity(state: State) {
  const insertUser = state.prepare('INSERT OR IGNORE INTO users (id, name, created_at) VALUES (?, ?, ?)');
  const insertAccess = state.prepare('INSERT INTO access_tokens (hash, user_id, until_ms) VALUES (?, ?, ?)');
  const deleteOldAccess = state.prepare('DELETE FROM access_tokens WHERE until_ms <= ?');
  const insertRefresh = state.prepare('INSERT INTO refresh_tokens (hash, user_id, client_id) VALUES (?, ?, ?)');
  const takeRefresh = state.prepare<[hash: string, clientId: string], { user_id: string }>(
    'DELETE FROM refresh_tokens WHERE hash = ? AND client_id = ? RETURNING user_id',
  );
  const readUser = state.prepare<[hash: string, nowMs: number], User>(`
    SELECT id, name, created_at AS createdAt FROM access_tokens JOIN users ON id = user_id
    WHERE hash = ? AND until_ms > ?
  `);
  const grants = new Map<string, Grant>();

  const issueTokens = state.transaction((userId: string, clientId: string) => {
    const [access, refresh] = [newSecret(), newSecret()];
    deleteOldAccess.run(Date.now());
    insertAccess.run(hashOf(access), userId, Date.now() + TOKEN_LASTS_S * 1000);
    insertRefresh.run(hashOf(refresh), userId, clientId);
    return { access_token: access, refresh_token: refresh, token_type: 'Bearer', expires_in: TOKEN_LASTS_S };
  });

  function signIn({ query, body }: Call) {
    const name = text(body.name).trim();
    if (!name) return redirect(query, { error: 'access_denied', error_description: 'Nobody signed in' });
    const userId = `local|${name.toLowerCase()}`;
    insertUser.run(userId, name, new Date().toISOString());
    const code = newSecret();
    grants.set(code, {
      userId,
      clientId: query.get('client_id')!,
      redirectUri: query.get('redirect_uri')!,
      challenge: query.get('code_challenge')!,
      untilMs: Date.now() + CODE_LASTS_MS,
    });
    return redirect(query, { code });
  }

  /** A code counts once, also when it is refused. */
  function exchangeCode({ code, client_id, redirect_uri, code_verifier }: Call['body']) {
    const grant = grants.get(text(code));
    grants.delete(text(code));
    const isGood =
      grant &&
      grant.untilMs > Date.now() &&
      grant.clientId === client_id &&
      grant.redirectUri === redirect_uri &&
      grant.challenge === createHash('sha256').update(text(code_verifier)).digest('base64url');
    return isGood ? issueTokens(grant.userId, grant.clientId) : invalidGrant('The code or its verifier is not valid');
  }

  /** Each refresh token counts once and is answered with the next. */
  function refresh({ refresh_token, client_id }: Call['body']) {
    const taken = takeRefresh.get(hashOf(text(refresh_token)), text(client_id));
    return taken ? issueTokens(taken.user_id, text(client_id)) : invalidGrant('The refresh token is not valid');
  }

  const endpoints: OwnEndpoints = {
    'GET /authorize': call => wrongRequest(call) ?? new Answer(200, signInPage()),
    'POST /authorize': call => wrongRequest(call) ?? signIn(call),
    'POST /oauth/token': ({ body }) => {
      if (body.grant_type === 'authorization_code') return exchangeCode(body);
      if (body.grant_type === 'refresh_token') return refresh(body);
      return new Answer(400, { error: 'unsupported_grant_type' });
    },
    'GET /userinfo': forUser(({ user }) => ({ sub: user.id, name: user.name, nickname: user.name })),
  };
  return { endpoints, findUser: (token: string) => readUser.get(hashOf(token), Date.now()) ?? null };
}

/** Any other way back could be a trap for the code, so the browser stays here. Other faults go back to the application. */
function wrongRequest({ query }: Call): Answer | undefined {
  if (query.get('redirect_uri') !== SIGN_IN_CALLBACK) return new Answer(400, wrongRequestPage());
  const isComplete =
    query.get('response_type') === 'code' &&
    query.get('client_id') &&
    query.get('code_challenge') &&
    query.get('code_challenge_method') === 'S256';
  if (isComplete) return undefined;
  return redirect(query, { error: 'invalid_request', error_description: 'The request for a sign-in is not complete' });
}

function redirect(query: URLSearchParams, result: Record<string, string>) {
  const location = new URL(query.get('redirect_uri')!);
  for (const [name, value] of Object.entries(result)) location.searchParams.set(name, value);
  location.searchParams.set('state', query.get('state') ?? '');
  return new Answer(302, undefined, { location: location.href });
}

const invalidGrant = (reason: string) => new Answer(403, { error: 'invalid_grant', error_description: reason });

const text = (value: unknown) => (typeof value === 'string' ? value : '');
export const newSecret = () => randomBytes(32).toString('base64url');
/** All that is kept of a token: whoever reads the file can't use it. */
const hashOf = (token: string) => createHash('sha256').update(token).digest('base64url');
