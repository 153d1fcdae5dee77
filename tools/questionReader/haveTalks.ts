/*
 * Plays written talks against a service process of its own. The files are taken side by side, the
 * talks within a file one after the other, so the answers keep the file's order. Each talk first
 * has its hand analysed, and then sends its messages into one chat about that hand.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';
import type { CoachChatResponse, CoachTurn, EventLog, TextCheck } from '../../bridge/service';
import { startServiceProcess } from '../../testing/serviceProcess';

/**
 * Has talks with the coach as evenings.md tells them, and writes his answers beside them: `haveTalks.ts FILE...` makes FILE.answers, with
 * a number for each message.
 */
const service = await startServiceProcess();
const ask = await service.as('anna');
await ask('GET', '/v1/drill/concepts'); // the flops that come solved count for every hand from then on

/**
 * Asks again 200 ms after each answer, for as long as it is undefined. Null counts as found, and
 * there is no limit to the waiting.
 */
async function until<Found>(find: () => Promise<Found | undefined>): Promise<Found> {
  const found = await find();
  return found === undefined ? wait(200).then(() => until(find)) : found;
}

/** Null where the hand can't be read. */
async function tell(description: string): Promise<string | null> {
  // Chosen here, since the events of the analysis are fetched under the same id.
  const requestId = crypto.randomUUID();
  const { body: check } = await ask<TextCheck>('POST', '/v1/hands/analyze-text', { description, parseOnly: true });
  // The first request only parses. Its hand goes along with the second one, which starts the
  // analysis; if the parsing ended otherwise, that gets the description alone.
  const fullHand = check.status === 'confirmation_pending' ? check.data.parsedHand : undefined;
  await ask('POST', '/v1/hands/analyze-text', { description, requestId, stream: true, modelMode: 'fast', fullHand });
  return until(async () => {
    const { body } = await ask<{ data: EventLog }>('GET', `/v1/analysis-requests/${requestId}/events?from=0`);
    const { events } = body.data;
    if (events.some(({ event }) => /^(?:not_a_hand|clarification_needed|analysis_error)$/.test(event))) return null;
    // A hand without a solve ends with its analysis, any other with its comments.
    const isSolved = events.some(({ data }) => data.phase === 'scored');
    const isStudied = events.some(
      ({ event, data }) =>
        event === 'decision_advice' ||
        (event === 'analysis_complete' && !isSolved) ||
        /^narrat(?:ed|ion_failed)$/.test(String(data.phase)),
    );
    // Undefined keeps `until` asking. Null ends it, as it does above for a hand that failed.
    return isStudied ? (events.map(({ data }) => data.handId as string).find(Boolean) ?? null) : undefined;
  });
}

async function talk(lines: readonly string[]): Promise<string[]> {
  // The first line of a talk is its hand, perhaps behind "# "; the others are messages.
  const [hand = '', ...messages] = lines;
  const handId = await tell(hand.replace(/^# /, ''));
  if (!handId) return [`${hand} (not read)`];
  const told = [hand];
  let chatId: string | undefined;
  for (const message of messages) {
    const request = { handId, chatId, message, focusSnapshot: { index: 0, isAtStart: true } };
    const { body } = await ask<CoachChatResponse>('POST', '/v1/coach/chat', request);
    const { turnId, ...chat } = body.data!;
    // The first message goes out without an id, the later ones with the id from the reply, which
    // keeps them in one chat.
    chatId = chat.chatId;
    // The reply only names the turn. The next message waits until this one is done or has failed.
    const turn = await until(async () => {
      const { body } = await ask<{ data: CoachTurn }>('GET', `/v1/coach/chat/${chatId}/turns/${turnId}`);
      return ['done', 'failed'].includes(body.data.status) ? body.data : undefined;
    });
    told.push(`${messages.indexOf(message) + 1}. ${message}\n\n${turn.content ?? '(no answer)'}`);
  }
  return told;
}

await Promise.all(
  process.argv.slice(2).map(async file => {
    const answers: string[] = [];
    for (const lines of readFileSync(file, 'utf8')
      .trim()
      .split(/\n{2,}/)) {
      answers.push(...(await talk(lines.split('\n'))));
    }
    writeFileSync(`${file}.answers`, `${answers.join('\n\n')}\n`);
  }),
);
await service.close();
