/*
 * Builds the sign-in address and makes the token and user requests of an authorization code flow
 * with PKCE. The caller opens the address from authorizeAddress in a browser, hands the returned
 * code and the verifier behind its challenge to exchangeCode, and then calls fetchUser with the
 * new access token. Later, refreshTokens trades a refresh token for fresh ones. Nothing is kept
 * between calls: verifier, state and tokens belong to the caller. Both token requests end in
 * readTokens, which gives AuthTokens or throws.
 */
import { SIGN_IN_CALLBACK } from '../../bridge/outside';
import type { AuthUser } from '../../bridge/requests/auth';
import type { AuthTokens } from './tokenStore';

/** Who signs the users in, and as what we are known there. */
export type SignInSettings = {
  url: string;
  /** Where the browser finds the page for the sign-in, when that is elsewhere. */
  pageUrl?: string;
  clientId: string;
  audience: string;
};
export type AuthProvider = ReturnType<typeof createAuthProvider>;

/** The provider can't answer now. That says nothing about the user. */
export class ProviderUnavailableError extends Error {}

type Answer = { status: number; text: string };
/** What the provider answers, by the names of the public protocol. */
type TokenAnswer = { access_token: string; refresh_token?: string; id_token?: string; expires_in: number };
type TokenRefusal = { error_description?: string };

/**
 * offline_access asks for a refresh token, without which the auth service can't renew an access
 * token.
 */
const SCOPE = 'openid profile email offline_access read:items';
const REFRESH_TIMEOUT_MS = 10_000;

/** Speaks with the identity provider. */
export function createAuthProvider({ url, pageUrl = url, clientId, audience }: SignInSettings) {
  // Resolves for a refusal too, with its status, and rejects when the exchange breaks off or the
  // signal aborts. The body stays text because an error page need not be JSON.
  async function postToken(body: Record<string, string>, signal: AbortSignal): Promise<Answer> {
    const headers = { 'Content-Type': 'application/json' };
    const response = await fetch(`${url}/oauth/token`, { method: 'POST', headers, body: JSON.stringify(body), signal });
    return { status: response.status, text: await response.text() };
  }

  return {
    authorizeAddress(attempt: { challenge: string; state: string; forceLogin: boolean }): string {
      if (!url) throw new Error('The sign-in service is not available');
      const query = new URLSearchParams({
        response_type: 'code',
        client_id: clientId,
        redirect_uri: SIGN_IN_CALLBACK,
        scope: SCOPE,
        audience,
        code_challenge: attempt.challenge,
        code_challenge_method: 'S256',
        state: attempt.state,
        ...(attempt.forceLogin && { prompt: 'login' }),
      });
      return `${pageUrl}/authorize?${query}`;
    },

    async exchangeCode(code: string, verifier: string, signal: AbortSignal): Promise<AuthTokens> {
      // The provider compares these with the first step: redirect_uri must equal the one in
      // authorizeAddress, and the verifier must hash to the challenge sent there.
      const request = {
        grant_type: 'authorization_code',
        client_id: clientId,
        code,
        redirect_uri: SIGN_IN_CALLBACK,
        code_verifier: verifier,
      };
      return readTokens(await postToken(request, signal), 'Token exchange failed');
    },

    async fetchUser(accessToken: string, signal: AbortSignal): Promise<AuthUser> {
      const response = await fetch(`${url}/userinfo`, { headers: { Authorization: `Bearer ${accessToken}` }, signal });
      if (!response.ok) throw new Error('Failed to fetch user info');
      return (await response.json()) as AuthUser;
    },

    async refreshTokens(refreshToken: string): Promise<AuthTokens> {
      const request = { grant_type: 'refresh_token', client_id: clientId, refresh_token: refreshToken };
      // A lost connection and the timeout both become ProviderUnavailableError, on which the auth
      // service keeps the stored sign-in.
      const answer = await postToken(request, AbortSignal.timeout(REFRESH_TIMEOUT_MS)).catch(error => {
        throw new ProviderUnavailableError(`Token refresh could not reach Auth0: ${error.message}`);
      });
      // These statuses speak of the provider's state, not of the token. Another refusal, such as
      // 400, goes on to readTokens and throws a plain Error, on which the auth service clears the
      // store.
      if (answer.status === 429 || answer.status >= 500) {
        throw new ProviderUnavailableError(`Token refresh unavailable, Auth0 returned ${answer.status}`);
      }
      return readTokens(answer, 'Token refresh failed');
    },
  };
}

function readTokens({ status, text }: Answer, failure: string): AuthTokens {
  if (status < 200 || status > 299) throw new Error(readRefusal(text) || failure);
  const { access_token, refresh_token, id_token, expires_in }: TokenAnswer = JSON.parse(text);
  // The lifetime comes in seconds and is stored as a point in time in milliseconds: an expires_in
  // of 3600 gives now plus 3,600,000.
  return {
    accessToken: access_token,
    refreshToken: refresh_token,
    idToken: id_token,
    expiresAt: Date.now() + expires_in * 1000,
  };
}

/**
 * Undefined lets readTokens fall back to its caller's own failure text.
 */
function readRefusal(text: string): string | undefined {
  try {
    return (JSON.parse(text) as TokenRefusal).error_description;
  } catch {
    return undefined; // a page of some server in between
  }
}
