import { createServer } from 'node:http';
import { SIGN_IN_CALLBACK } from '../../bridge/outside';
import { authPage } from './authPage';

const { hostname, port, pathname } = new URL(SIGN_IN_CALLBACK);
const CALLBACK_TIMEOUT_MS = 90_000;

type Outcome = { code: string } | { error: string; message?: string };

/**
 * Waits for the browser to come back from the sign-in. Answers once it listens. The first return from the provider, good or bad,
 * settles `code` and frees the port, and so does giving up.
 */
export async function listenForCode(state: string, signal: AbortSignal): Promise<{ code: Promise<string> }> {
  let settle!: (outcome: Outcome) => void;
  const code = new Promise<string>((resolve, reject) => {
    settle = outcome => ('code' in outcome ? resolve(outcome.code) : reject(new Error(outcome.error)));
  });
  const end = (outcome: Outcome) => {
    clearTimeout(timer);
    server.close();
    settle(outcome);
  };

  const server = createServer((request, response) => {
    const [path, query] = request.url!.split('?');
    if (path !== pathname) return response.writeHead(404).end('Not found');
    const answer = new URLSearchParams(query);
    // Every web page can send the browser here. Only the provider knows the state, so nothing else ends the wait.
    const isFromProvider = answer.get('state') === state;
    const outcome = isFromProvider ? readOutcome(answer) : WRONG_STATE;
    response.writeHead(200, { 'content-type': 'text/html', connection: 'close' }).end(pageFor(outcome));
    if (isFromProvider) end(outcome);
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(Number(port), hostname, resolve);
  });
  console.log(`[AuthService] Callback server listening on port ${port}`);

  const timer = setTimeout(() => end({ error: 'Authentication timeout' }), CALLBACK_TIMEOUT_MS);
  const giveUp = () => end({ error: signal.reason.message });
  if (signal.aborted) giveUp();
  signal.addEventListener('abort', giveUp);
  return { code };
}

const WRONG_STATE: Outcome = {
  error: 'Invalid state parameter',
  message: 'Invalid state parameter. Please try again.',
};

function readOutcome(query: URLSearchParams): Outcome {
  const refusal = query.get('error');
  if (refusal !== null) {
    return { error: query.get('error_description') || refusal };
  }
  const code = query.get('code');
  return code ? { code } : { error: 'No authorization code received', message: 'No authorization code received.' };
}

const pageFor = (outcome: Outcome) =>
  'code' in outcome
    ? authPage({ isSuccess: true, heading: 'Success!', message: 'You can close this window and return to Ostelvan.' })
    : authPage({ isSuccess: false, heading: 'Authentication Failed', message: outcome.message ?? outcome.error });
