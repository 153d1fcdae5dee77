/*
 * Checks how answers of the service are read and which errors come out of bad ones. Most tests
 * feed a client with prepared responses through `clientOf`, without a network. The last one goes
 * through the shared `studyClient` with a replaced global `fetch`, because it is about the headers
 * that really get sent; what it changes globally is put back at the end.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../testing/pageBridge';
import { smallSolve } from '../../testing/smallSolve';
import { outside } from '../service';
import { createSolverClient, readSolveStatus, StudyApiError } from './solverClient';
import { studyClient } from './studyClient';

// Only the fields named on the right are compared. For instance, ` Done ` is trimmed and put in
// capitals before the lookup, 250 counts as 250 of 100 and is cut to 1, and a status of 7 is no
// text and falls back to `queued`.
test.each<[object, object]>([
  [
    { status: ' Done ', progress: 40 },
    { status: 'ready', progress: 1 },
  ],
  [{ status: 'running' }, { status: 'running', progress: 0.5 }],
  [
    { state: 'IN_QUEUE', progress: 0.3 },
    { status: 'queued', progress: 0.3 },
  ],
  [
    { status: 'running', progress: 250 },
    { status: 'running', progress: 1 },
  ],
  [
    { status: 7, progress: -5 },
    { status: 'queued', progress: 0 },
  ],
  [{ state: 'FAILED' }, { error: { code: 'SOLVE_FAILED', message: 'The solve failed.', retryable: true } }],
  [
    { status: 'ready', error: { message: 'Slow\nvery' } },
    { status: 'ready', error: { message: 'Slow' } },
  ],
  [{ id: 'own' }, { solveKey: 'own' }],
  [{}, { solveKey: 'asked' }],
])('%j is read as %j', (answer, status) => {
  expect(readSolveStatus(answer, 'asked')).toMatchObject(status);
});

/**
 * Responses are handed out in the order given, one per request, so a test lists them in the order
 * in which the client will ask. The slash at the end of `baseUrl` must not be doubled in the
 * addresses.
 */
const clientOf = (...answers: Response[]) => {
  const fetchImpl = vi.fn(async (_url: string, _request: RequestInit) => answers.shift()!);
  return { fetchImpl, client: createSolverClient({ baseUrl: 'http://service/', fetchImpl }) };
};

test('an artifact that lies elsewhere is fetched from there', async () => {
  const solve = smallSolve();
  // The first answer has a viewer as well as a `url`; the `url` wins. The slash in the key is
  // escaped, or else it would split the path.
  const { client, fetchImpl } = clientOf(Response.json({ ...solve, url: 'http://storage/7' }), Response.json(solve));
  expect(await client.artifact('a/b')).toEqual(solve);
  expect(fetchImpl.mock.calls.map(([url]) => url)).toEqual(['http://service/v1/artifacts/a%2Fb', 'http://storage/7']);
});

test('how far the study of a session is, or that the answer says nothing of it', async () => {
  const study = { status: 'running', counts: { total: 0, ready: 0, failed: 0, unsupported: 0 }, hands: [] };
  const { client } = clientOf(Response.json(study), new Response('<html>'));
  expect(await client.sessionStatus(7)).toEqual(study);
  await expect(client.sessionStatus(7)).rejects.toMatchObject({ code: 'STUDY_MALFORMED' });
});

// Malformed answers get status 502 from the client itself, although the response was a 200. In the
// last case the first request succeeds and the download that follows is refused.
test.each<[string, Response[], Partial<StudyApiError>]>([
  [
    'a refusal, of which one line is for the player',
    [Response.json({ error: { code: 'GONE', message: 'Gone.\nat line 7' } }, { status: 404 })],
    { message: 'Gone.', status: 404, code: 'GONE' },
  ],
  [
    'no words at all',
    [new Response('<html>', { status: 500 })],
    { message: 'Request failed with 500', code: 'HTTP_500' },
  ],
  ['an answer without a solve', [Response.json({})], { code: 'ARTIFACT_MALFORMED', status: 502 }],
  [
    'an address that has ended',
    [Response.json({ url: 'http://storage/7' }), new Response('', { status: 403 })],
    { message: 'The stored artifact could not be read (403).', code: 'ARTIFACT_UNREADABLE' },
  ],
])('%s', async (_, answers, error) => {
  // Turns the rejection into a value. Had the call succeeded, the solve would fail the
  // `instanceof` check below.
  const failure = await clientOf(...answers)
    .client.artifact('7')
    .catch(error => error);
  expect(failure).toBeInstanceOf(StudyApiError);
  expect(failure).toMatchObject(error);
});

/**
 * `outside` is shared module state, so the address is kept to be restored.
 */
const before = outside.serviceUrl;
afterAll(() => {
  outside.serviceUrl = before;
  vi.unstubAllGlobals();
});

test('the token goes to the service alone', async () => {
  givePageBridge({ auth: { getToken: async () => ({ success: true, token: 'secret' }) } });
  outside.serviceUrl = 'https://api.example/';
  const sent: [string, string | null][] = [];
  // The first two start with the same letters as the service's address but lead to other hosts:
  // one has a longer domain, the other has the familiar part before the `@`, where it is a user
  // name. Comparing the beginning of the text would not tell them apart.
  const addresses = ['https://api.example.org/1', 'https://api.example@evil.test/', 'https://api.example/files/1'];
  vi.stubGlobal('fetch', async (url: string, { headers }: RequestInit) => {
    sent.push([url, new Headers(headers).get('authorization')]);
    return Response.json(url.includes('/v1/') ? { url: addresses.shift() } : smallSolve());
  });
  // One after another, since the stub gives out the addresses in the order of the requests.
  for (const key of ['1', '2', '3']) await studyClient.artifact(key);
  expect(sent.filter(([url]) => !url.includes('/v1/'))).toEqual([
    ['https://api.example.org/1', null],
    ['https://api.example@evil.test/', null],
    ['https://api.example/files/1', 'Bearer secret'],
  ]);
  expect(sent[0]).toEqual(['https://api.example/v1/artifacts/1', 'Bearer secret']);
});
