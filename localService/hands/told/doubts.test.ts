/*
 * Runs the endpoints for told hands against a small language model on a local port, to see which
 * readings are believed, which are shown first and which come back as a question. The model looks
 * for a few phrases in the text and builds its answer from them. `check` asks for a reading only,
 * while `analyse` tells from the stubbed requests what became of the text. The lists of texts,
 * analysed hands and questions are shared by the tests and never emptied, so the tests compare
 * lengths or look at the last entry.
 */
import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { ImageReading, ParsedHandCheck } from '../../../bridge/service';
import { describePlay } from '../../../handHistory/told/describePlay';
import type { Endpoints } from '../../ground/http';
import { startTelling } from '.';
import { createTextReader } from './textReader';

type Call = Parameters<NonNullable<Endpoints['POST /v1/hands/analyze-text']>>[0];

const SURE = 'CO opens to 3bb, I call in the BB with AsKd. Flop Kh7c2d. I check, he bets 5bb.';
/** Two checks and who bet are guessed. */
const DOUBTED = 'CO opens to 3bb, button and I call, AsKd in the BB. Flop Kh7c2d and there comes a bet of 5bb.';

/** A language model that reads these texts. The built-in reader learns, so nobody knows what it will doubt. */
const texts: string[] = [];
const model = createServer(async (request, response) => {
  const parts: Buffer[] = [];
  for await (const part of request) parts.push(part);
  // The last message is taken as the one with the text of the hand.
  const text: string = JSON.parse(Buffer.concat(parts).toString()).messages.at(-1).content;
  texts.push(text);
  const isDoubted = text.includes('there comes a bet');
  const opener = text.includes('the button raised') ? 'BTN' : 'CO';
  // The button calls only where the cutoff has opened. A doubted text whose correction says that
  // the button raised gives "BTN raise 3", "hero call".
  const preflop = [`${opener} raise 3`, ...(isDoubted && opener === 'CO' ? ['BTN call'] : []), 'hero call'];
  const flop = isDoubted ? ['BTN bet 5'] : ['hero check', `${opener} bet 5`];
  const answer = {
    table: { isTournament: false, players: 6, smallBlind: null, bigBlind: null, hasAnte: null },
    hero: {
      seat: 'BB',
      cards: text.includes('AsKd') ? ['As', 'Kd'] : text.includes('AKo') ? ['3s', '2d'] : [],
      isSuited: null,
    },
    stacks: [],
    streets: [street('preflop', [], ...preflop), street('flop', ['Kh', '7c', '2d'], ...flop)],
    question: 'flop',
  };
  // The answer is JSON within JSON: the content of the message is itself a string to be parsed.
  response.end(JSON.stringify({ choices: [{ message: { content: JSON.stringify(answer) } }] }));
});
const street = (name: string, cards: string[], ...deeds: string[]) => ({
  street: name,
  cards,
  texture: null,
  deeds: deeds.map(deed => {
    // "CO raise 3" becomes a raise of 3 in "bb". "hero check" has no third word, so its amount and
    // unit are null.
    const [player, action, amount] = deed.split(' ');
    return { player, action, amount: amount ? Number(amount) : null, unit: amount ? 'bb' : null };
  }),
});

const analysed: string[] = [];
const questions: string[] = [];
let telling: ReturnType<typeof startTelling>;
beforeAll(async () => {
  // Port 0 lets the system choose a free one, which is why the address is read only after the
  // server listens.
  await new Promise<void>(resolve => model.listen(0, '127.0.0.1', resolve));
  // Set before the reader is created, so that it counts whenever the reader looks for it.
  process.env.OSTELVAN_MODEL_URL = `http://127.0.0.1:${(model.address() as AddressInfo).port}`;
  // Just the methods that these tests reach. A request with `isOneOff` would need `addHand` as
  // well.
  const parts = {
    hands: { addTold: () => 'hand' },
    requests: {
      request: ({ handId }: { handId: string }) => analysed.push(handId),
      answer: (_requestId: string, _event: string, { question }: { question: string }) => questions.push(question),
    },
  };
  telling = startTelling(parts as unknown as Parameters<typeof startTelling>[0]);
});
afterAll(async () => {
  delete process.env.OSTELVAN_MODEL_URL;
  // The reader ends before the model that it may still be asking is closed.
  await telling.stop();
  model.close();
});

const send = (body: object) =>
  telling.endpoints['POST /v1/hands/analyze-text']!({ user: { id: 'anna' }, body } as unknown as Call);
const check = async (description: string) =>
  (await send({ description, parseOnly: true })) as { status: string; data?: ParsedHandCheck };
/** What becomes of a text without a check: "analysed", or the question that comes back. */
async function analyse(description: string, more = {}) {
  const before = analysed.length;
  await send({ description, requestId: 'r', ...more });
  // Each analysis adds one entry, so an unchanged length means that a question came back.
  return analysed.length > before ? 'analysed' : questions.at(-1);
}

/**
 * The model names only the bet on the flop. Both checks before it are filled in by the reading,
 * since the big blind and the cutoff act before the button.
 */
const PLAY = 'CO raises to 3bb, BTN calls, you call; flop: you check, CO checks, BTN bets 5bb';

test('a sure reading is believed, a doubted or mended one is shown with the line of play', async () => {
  expect(await check(SURE)).toEqual({ status: 'skip_confirmation' });
  expect(await analyse(SURE)).toBe('analysed');

  const { status, data } = await check(DOUBTED);
  expect(status).toBe('confirmation_pending');
  expect(describePlay(data!.virtualHand)).toBe(PLAY);
  // Sent with the hand that was checked, the same doubted text is no longer asked about.
  expect(await analyse(DOUBTED, { fullHand: data!.parsedHand })).toBe('analysed');

  // The text alone would skip the check, as above. With a correction the player gets to see what
  // was made of it.
  const mended = await check(`${SURE}\n\nCorrection: no, the button raised`);
  expect(describePlay(mended.data!.virtualHand)).toMatch(/^BTN raises to 3bb, /);
});

test('cards that a model makes up are shown first', async () => {
  // Without "AsKd" in the text the model answers with 3s 2d, which do not fit the "AKo" that was
  // told.
  expect(await check(SURE.replace('AsKd', 'AKo'))).toMatchObject({
    status: 'confirmation_pending',
    data: { heroCards: { card1: '3s', card2: '2d' } },
  });
});

test('what is read in a picture goes to no model, neither before nor after the player has seen it', async () => {
  // The model notes each text that it gets, so an equal count at the end shows that it was not
  // asked.
  const asked = texts.length;
  const image = readFileSync(join(import.meta.dirname, 'testMessage.png')).toString('base64');
  const picture = { user: { id: 'anna' }, body: { image } } as unknown as Call;
  const reading = (await telling.endpoints['POST /v1/hands/analyze-image']!(picture)) as ImageReading;
  const { extractedDescription } = (reading as Extract<ImageReading, { status: 'success' }>).data;
  const { data } = await check(extractedDescription);
  // The cards come from the picture itself, as the model would have answered with others or none.
  expect(Object.values(data!.heroCards)).toEqual(['As', 'Ks']);
  expect(await analyse(extractedDescription, { fullHand: data!.parsedHand })).toBe('analysed');
  expect(texts.length).toBe(asked);
});

test('who looks at no check is asked once whether a doubted reading is right', async () => {
  const question = `Did I get this right? You're the BB with As Kd, ${PLAY}.`;
  expect(await analyse(DOUBTED)).toBe(question);
  const answer = (text: string) => analyse(`${DOUBTED}\n\nAdditional info: ${text}`);
  const asked = texts.length;
  // A yes may come with a few more words, a comma or a curly apostrophe.
  for (const yes of ['yes', 'Yes, that’s right!', 'Yep']) expect(await answer(yes)).toBe('analysed');
  expect(texts.length).toBe(asked); // it is the reading that he has seen
  // A no that says what was different is read anew, so this text does reach the model. A bare no
  // leaves nothing to read and leads to another question.
  expect(await answer('no, the button raised')).toBe('analysed');
  expect(texts.at(-1)).toContain('the button raised');
  expect(await answer('No.')).toMatch(/^What was it then\?/);

  const cardless = DOUBTED.replace(', AsKd', '');
  expect(await analyse(cardless)).toBe('Which two cards did you hold?');
  // The missing cards come first. Once they are there, the guessed checks are still in doubt, so
  // the second question follows, and only the yes to that one lets the hand through.
  expect(await analyse(`${cardless}\n\nAdditional info: AsKd`)).toBe(question);
  expect(await analyse(`${cardless}\n\nAdditional info: AsKd\n\nAdditional info: yes`)).toBe('analysed');
});

test('after the end of its thread a reader starts another one', async () => {
  const reader = createTextReader();
  // The expectation is attached before `stop`, so that the rejection finds somebody who handles
  // it.
  const interrupted = expect(reader.read(SURE, {})).rejects.toThrow('The thread has ended');
  await reader.stop();
  await interrupted;
  // The same reader is used on purpose: `stop` ends its thread, but the next text brings up a new
  // one.
  expect(await reader.read(SURE, {})).toMatchObject({ status: 'hand' });
  await reader.stop();
});
