/*
 * Tests the running service from outside, over HTTP and web sockets, in a temporary folder. Most
 * tests share the one in `service`, which is started in test mode and swept through `/test` before
 * each of them. One test restarts it and puts the new one into the same variable, so its address
 * has to be read at the time of each request. Tests that need other settings start a service of
 * their own in a subfolder and stop it themselves.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Pusher from 'pusher-js';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { PAGE_ORIGIN, realtimeClientSettings, SERVICE_FILE, SIGN_IN_CALLBACK } from '../bridge/outside';
import { askForCode, tokensFor } from '../testing/signIn';
import { statusOf } from '../testing/statusOf';
import { type LocalService, startLocalService } from './service';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
let service: LocalService;
beforeAll(async () => {
  service = await startLocalService({ folder, isTest: true });
});
// Without this the requests of earlier tests would still be in the list that a later test counts.
beforeEach(() => ask('DELETE', '/test'));
// The service has to let go of its files before their folder is removed.
afterAll(async () => {
  await service.stop();
  rmSync(folder, { recursive: true });
});

/**
 * Without a token the header reads "Bearer undefined", which no user has. An undefined body stays
 * undefined, as `fetch` allows none with GET. An empty answer is returned as an empty string,
 * since it can't be parsed as JSON.
 */
async function ask(method: string, path: string, body?: unknown, token?: string) {
  const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}` };
  const response = await fetch(service.url + path, { method, headers, body: JSON.stringify(body) });
  const text = await response.text();
  return { status: response.status, body: text && JSON.parse(text) };
}

test('a code gives tokens once, and only to whoever knows its verifier', async () => {
  const { signal } = new AbortController();
  const { provider, verifier, code } = await askForCode(service.url, 'anna');
  await provider.exchangeCode(code, verifier, signal);
  const { code: other } = await askForCode(service.url, 'anna');
  // The first code has been used up. The second is tried with an invented verifier and then with
  // the one of the first sign-in, so a verifier that is real but belongs elsewhere doesn't help
  // either.
  for (const [wrongCode, wrongVerifier] of [
    [code, verifier],
    [other, 'b'.repeat(43)],
    [other, verifier],
  ] as const) {
    const exchange = provider.exchangeCode(wrongCode, wrongVerifier, signal);
    await expect(exchange).rejects.toThrow('The code or its verifier is not valid');
  }
});

test('a sign-in leads back to the application and nowhere else, and says what is missing', async () => {
  // Redirects are not followed, so that the test can read where they lead.
  const open = (query: object) =>
    fetch(`${service.url}/authorize?${new URLSearchParams({ ...query })}`, { redirect: 'manual' });
  // One host merely begins like the address of this computer, the other is this computer with a
  // wrong port. Both get a plain 400 without a location, because even an error must not be sent
  // there.
  for (const trap of ['http://127.0.0.1.example.com:19876/callback', 'http://127.0.0.1:1/callback']) {
    const foreign = await open({ response_type: 'code', redirect_uri: trap });
    expect([foreign.status, foreign.headers.get('location')]).toEqual([400, null]);
  }
  // The address to return to is right this time, so the application itself hears that the rest is
  // missing.
  const incomplete = await open({ response_type: 'code', redirect_uri: SIGN_IN_CALLBACK, state: 's' });
  expect(incomplete.headers.get('location')).toContain('/callback?error=invalid_request');
});

/**
 * The handshake of a web socket, written by hand so that further headers can be added. The key has
 * the length of sixteen bytes in base64: 22 characters and two equal signs.
 */
const asSocket = {
  connection: 'Upgrade',
  upgrade: 'websocket',
  'sec-websocket-version': '13',
  'sec-websocket-key': `${'a'.repeat(22)}==`,
};

// Programs send no origin, browsers do. In the last case the browser takes page and service for
// the same origin, because the foreign name leads to this computer. The host alone gives it away.
test.each<[string, Record<string, string>, boolean]>([
  ['the main process', {}, true],
  ['the page', { origin: PAGE_ORIGIN }, true],
  ['another web page', { origin: 'https://example.com' }, false],
  ['a page without a name', { origin: 'null' }, false],
  ['another web page that embeds it', { 'sec-fetch-site': 'cross-site' }, false],
  ['a name that was pointed at this computer', { host: 'example.com', 'sec-fetch-site': 'same-origin' }, false],
])('%s is answered: %s', async (_who, headers, isAnswered) => {
  const query = new URLSearchParams({
    response_type: 'code',
    client_id: 'desktop',
    redirect_uri: SIGN_IN_CALLBACK,
    code_challenge: 'a',
    code_challenge_method: 'S256',
  });
  // Each caller tries an ordinary request, the form of the sign-in and a web socket, since one
  // unguarded way in would be enough. The answers are 200, 302 and 101, or 403 three times.
  const answers = [
    await statusOf(`${service.url}/v1/app/version-check?version=1.0.0`, { headers }),
    await statusOf(`${service.url}/authorize?${query}`, { method: 'POST', headers }),
    await statusOf(`${service.url}/app/key`, { headers: { ...asSocket, ...headers } }),
  ];
  expect(answers).toEqual(isAnswered ? [200, 302, 101] : [403, 403, 403]);
});

test('other users of this computer are refused, also who has seen the address of the sign-in page', async () => {
  // The secret is the first part of the path. The one for the sign-in page shows up in the
  // browser, so it must open that page and nothing else.
  const secrets = { service: 'known', signInPage: 'seen' };
  const other = await startLocalService({ folder: join(folder, 'secrets'), secrets });
  // `url` may already contain the secret. The origin leaves it out, so that each row can put its
  // own in front.
  const { origin } = new URL(other.url);
  const query = new URLSearchParams({ redirect_uri: SIGN_IN_CALLBACK, response_type: 'code', client_id: 'a' });
  const signInPage = `/authorize?${query}&code_challenge=a&code_challenge_method=S256`;
  const version = '/v1/app/version-check?version=1.0.0';
  const answers = ['', '/guessed', '/seen', '/known'].map(secret =>
    Promise.all([
      statusOf(`${origin}${secret}${version}`, {}),
      statusOf(`${origin}${secret}/oauth/token`, { method: 'POST' }),
      statusOf(`${origin}${secret}${signInPage}`, {}),
      statusOf(`${origin}${secret}/app/key`, { headers: asSocket }),
    ]),
  );
  // One row for each secret, with version, tokens, sign-in page and socket in this order. The 400
  // in the last row means that the request got in and merely lacked its content.
  expect(await Promise.all(answers)).toEqual([
    [403, 403, 403, 403],
    [403, 403, 403, 403],
    [403, 403, 200, 403],
    [200, 400, 200, 101],
  ]);
  await other.stop();
});

test('preferences belong to a user and outlive the service, whose file holds no token', async () => {
  const anna = await tokensFor(service.url, 'Anna');
  const bob = await tokensFor(service.url, 'bob');
  const put = { key: 'tableTheme', value: { id: 'slate' } };
  expect(await ask('PUT', '/v1/my-preferences', put, anna.accessToken)).toMatchObject({ status: 200 });
  // Stopped and started on the same folder, the new service knows just what was written down.
  await service.stop();
  service = await startLocalService({ folder, isTest: true });

  const { provider } = await askForCode(service.url, 'anna');
  // The refresh token outlives the restart but works once. The second try with it has to fail.
  const again = await provider.refreshTokens(anna.refreshToken!);
  await expect(provider.refreshTokens(anna.refreshToken!)).rejects.toThrow('The refresh token is not valid');
  // Bob's access token is from before the restart and still works, and he sees nothing of Anna's
  // preferences.
  const answers = await Promise.all(
    [again.accessToken, bob.accessToken, 'guessed'].map(token => ask('GET', '/v1/my-preferences', undefined, token)),
  );
  expect(answers).toEqual([
    { status: 200, body: { preferences: { tableTheme: { id: 'slate' } } } },
    { status: 200, body: { preferences: {} } },
    { status: 401, body: { message: 'Unauthorized', code: 'UNAUTHORIZED' } },
  ]);
  // The beginning of the name also finds files that the database keeps beside its own, where the
  // latest changes may still be.
  const names = readdirSync(folder).filter(name => name.startsWith(SERVICE_FILE));
  // In latin1 every byte becomes one character, so binary files can be searched as text.
  const files = names.map(name => readFileSync(join(folder, name), 'latin1'));
  // Finding the preference shows that the search works. Otherwise the missing tokens would prove
  // nothing.
  expect(files.join()).toContain('slate');
  for (const secret of [again.accessToken, again.refreshToken!]) expect(files.join()).not.toContain(secret);
});

// What the header lacks is left out of the title: seats, limit, or the sign of a currency for play
// money. A tournament shows its buy-in instead of the blinds, 5.5 as "€5.50". An empty header
// gives no title.
test.each([
  [
    { gametype: 'cashgame', pokertype: 'holdem', limit: 'nolimit', currency: '$', sb: 0.5, bb: 1, maxseats: 6 },
    "$0.50/$1 NL Hold'em, 6-max",
  ],
  [
    { gametype: 'tournament', pokertype: 'omaha', limit: 'potlimit', currency: '€', sb: 10, bb: 20, buyin: 5.5 },
    '€5.50 PL Omaha Tournament',
  ],
  [{ gametype: 'cashgame', pokertype: 'holdem', currency: 'play', sb: 50, bb: 100 }, "50/100 Hold'em"],
  [{}, undefined],
])('the title of %j', async (header, title) => {
  // The hand is JSON within JSON: a string in the body that has to be parsed by itself.
  const { body } = await ask('POST', '/v1/sessions/detect-title', {
    rawHand: JSON.stringify({ header }),
    fileName: 'a',
  });
  expect(body.data?.title).toBe(title);
});

test('a chart is for who is signed in, and says when there is none', async () => {
  const { accessToken } = await tokensFor(service.url, 'anna');
  const chartOf = (query: string, token?: string) =>
    ask('GET', `/v1/drill/preflop-decision?${query}`, undefined, token);
  // The plus of "UTG+1" is written %2B, because a bare plus in a query means a space.
  const facing = 'decision=open&position=BU&versus=UTG%2B1&stackBB=100&gameType=cash&players=6';
  // A jam was asked for, but the answer is about a raise. Whoever reads it must go by
  // `branch.action`, not by his own question.
  expect((await chartOf(`${facing}&branch=jam`, accessToken)).body).toMatchObject({
    hands: { AA: { weight: 1, raise: 1 } },
    branch: { charted: true, action: 'raise', stackBB: 100 },
  });
  // In order: no token, an opponent without a chart, an unknown decision, and "fold", which is no
  // branch. The first query is otherwise fine, so it is the token that it fails by.
  const refusals = [
    chartOf(facing),
    chartOf('decision=open&position=UTG&versus=nobody', accessToken),
    chartOf('decision=limp&position=UTG', accessToken),
    chartOf(`${facing}&branch=fold`, accessToken),
  ];
  expect((await Promise.all(refusals)).map(({ status }) => status)).toEqual([401, 404, 400, 400]);
});

test('requests fail, wait or stay silent as a test wants, and then work again', async () => {
  const path = '/v1/app/version-check';
  // Both rules are for the same path and hold for one request each. They are used up in the order
  // in which they were set.
  await ask('POST', '/test/requests', { method: 'GET', path, times: 1, status: 503, body: { message: 'Busy' } });
  await ask('POST', '/test/requests', { method: 'GET', path, times: 1, silent: true });
  expect(await ask('GET', `${path}?version=1.0.0`)).toEqual({ status: 503, body: { message: 'Busy' } });
  const patience = new AbortController();
  const onAnswer = vi.fn();
  // The second handler swallows the error of the abort, so `onAnswer` runs just for a real answer.
  const silent = fetch(`${service.url}${path}`, { signal: patience.signal }).then(onAnswer, () => {});
  // The silent request must have arrived before the next one is sent. Otherwise the next could use
  // up the silent rule and wait forever.
  await vi.waitFor(async () => expect((await ask('GET', '/test/received')).body.requests).toHaveLength(2));
  expect(await ask('GET', `${path}?version=1.0.0`)).toEqual({ status: 200, body: { supported: true } });
  patience.abort();
  // Once this has settled no answer can come any more, so the check below is final.
  await silent;
  expect(onAnswer).not.toHaveBeenCalled();
  await fetch(`${service.url}/analytics/events`, { method: 'POST', body: '{"event":"read"}' });
  const { requests, analytics } = (await ask('GET', '/test/received')).body;
  expect(requests[0]).toMatchObject({ method: 'GET', path, query: { version: '1.0.0' } });
  // Three version checks, one of them silent. Calls under `/test` aren't counted, and analytics
  // have their own list.
  expect([requests.length, analytics]).toEqual([3, [{ event: 'read' }]]);
});

test('without a test nobody can switch anything', async () => {
  const plain = await startLocalService({ folder: join(folder, 'plain') });
  expect((await fetch(`${plain.url}/test/received`)).status).toBe(404);
  await plain.stop();
});

test('the ordinary client hears its channels, and the log has what it missed', async () => {
  const { key, options } = realtimeClientSettings(`${service.url.replace('http', 'ws')}/app/0123456789abcdef0123`);
  const client = new Pusher(key, options);
  const channel = client.subscribe('analysis-7');
  const other = client.subscribe('analysis-8');
  // A channel doesn't repeat what was sent before someone subscribed, so nothing may be published
  // until both are confirmed.
  const subscribed = [channel, other].map(
    one => new Promise(resolve => one.bind('pusher:subscription_succeeded', resolve)),
  );
  await Promise.all(subscribed);
  const heard: { step: number; _eid: string }[] = [];
  channel.bind('study_step', (data: (typeof heard)[0]) => heard.push(data));

  // Sets how the channel treats what is published from now on, until the next mode.
  const turn = (mode: string, delayMs?: number) =>
    ask('POST', '/test/channels', { channel: 'analysis-7', mode, delayMs });
  const publish = (step: number) =>
    ask('POST', '/test/publish', { channel: 'analysis-7', event: 'study_step', data: { step } });
  // Step 1 arrives, 2 is lost, 3 comes twice, and 4 and 5 are kept back.
  await publish(1);
  await turn('drop');
  await publish(2);
  await turn('repeat');
  await publish(3);
  await turn('hold');
  await publish(4);
  await publish(5);
  // What is sent on another channel afterwards arrives after all that was not held.
  const passed = new Promise(resolve => other.bind('study_step', resolve));
  await ask('POST', '/test/publish', { channel: 'analysis-8', event: 'study_step' });
  await passed;
  expect(heard.map(({ step }) => step)).toEqual([1, 3, 3]);
  // Leaving "hold" releases 4 and 5. Step 6 comes later by its delay and must still be the last.
  await turn('delay', 100);
  await publish(6);
  await vi.waitFor(() => expect(heard.map(({ step }) => step)).toEqual([1, 3, 3, 4, 5, 6]));

  const { accessToken } = await tokensFor(service.url, 'anna');
  const read = async (from: number) =>
    (await ask('GET', `/v1/analysis-requests/7/events?from=${from}`, undefined, accessToken)).body.data;
  // The log has all six steps once, whatever the channel did to them. That is how a client gets
  // back the lost step 2.
  const log = await read(0);
  expect(log.events.map((event: { data: { step: number } }) => event.data.step)).toEqual([1, 2, 3, 4, 5, 6]);
  // The same data with the same `_eid`, so a step from the log can be matched with the one that
  // was heard.
  expect(log.events[0].data).toEqual(heard[0]);
  // `next` is where to go on reading. With nothing new it stays as it is.
  expect(await read(log.next)).toMatchObject({ found: true, events: [], next: log.next });
  // A client left open would try to connect again after the service has stopped.
  client.disconnect();
});
