/*
 * Sends told hands to the service over HTTP and compares what it understood, solved and stored. A
 * request with parseOnly is answered at once with the hand as it was read. The others are followed
 * through an event log under their own requestId, which toldUntil polls, and the stored hand is
 * then fetched by the handId found in those events.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import type {
  AnalyzedHandEntry,
  EventLog,
  HandCorrections,
  ParsedHandCheck,
  ServiceHand,
  StudyAnswer,
} from '../../../bridge/service';
import { shareService } from '../../../testing/sharedService';

const { ask } = shareService();

/** Few hands and short stacks, so that a flop takes a second or two. */
const OPENING =
  '6-max, 50bb deep. UTG opens 2.5x, I 3-bet KK from the SB to 11bb, he 4-bets to 24bb, I call. Flop K72 rainbow.';

/**
 * The answer comes back whatever its status is; the tests look at status and body themselves.
 */
const analyze = (body: object) => ask('POST', '/v1/hands/analyze-text', body);

/** Everything that is told about a request, once the given event has come. */
const toldUntil = (requestId: string, last: string) =>
  vi.waitUntil(
    async () => {
      // Reading from 0 brings the whole log every time, so the result also has the events before
      // the awaited one. The name may be that of an event or of a phase in its data. As long as
      // neither has come the result is false, and waitUntil asks again.
      const { body } = await ask<{ data: EventLog }>('GET', `/v1/analysis-requests/${requestId}/events?from=0`);
      const { events } = body.data;
      return events.some(({ event, data }) => event === last || data.phase === last) && events;
    },
    { timeout: 100_000, interval: 50 },
  );
const handOf = async (id: unknown) => (await ask<{ data: ServiceHand }>('GET', `/v1/hands/${id}`)).body.data;

test('a checked hand is solved as the player has mended it, and listed with its grade', async () => {
  const description = `${OPENING} I check, he bets 12bb, I fold.`;
  // The mend is plain text after an empty line, the same form that the later tests use for theirs.
  const corrected = `${description}\n\nCorrection: the flop was K62`;
  const { body } = await analyze({ description: corrected, parseOnly: true, modelMode: 'fast', stakeContext: null });
  const { status, data: check } = body as { status: string; data: ParsedHandCheck };
  expect(status).toBe('confirmation_pending');
  expect(check).toMatchObject({ heroPos: 'SB', isDecisionPoint: false, stacks: { SB: 50, UTG: 50 } });

  // The description goes without its mend here, while fullHand carries the checked hand. The
  // corrections come as a JSON string and go beyond the text: aces instead of kings, a 3 instead
  // of the 2 and 49bb instead of 50. The unknown key must not make the request fail.
  await analyze({
    description,
    stream: true,
    requestId: 'mended',
    modelMode: 'fast',
    stakeContext: { type: 'cash', label: 'NL25' },
    corrections: JSON.stringify({
      heroCards: ['Ac', 'Ad'],
      board: ['Ks', '6h', '3d'],
      stacks: { UTG: 49 },
      nonsense: {},
    }),
    fullHand: check.parsedHand,
  });
  const events = await toldUntil('mended', 'narrated');
  // Not every event needs to carry a handId, so the first one that does is taken.
  const hand = await handOf(events.find(({ data }) => data.handId)!.data.handId);
  expect(hand.preflopSummary.cards).toEqual({ card1: 'Ac', card2: 'Ad' });
  expect(Object.values(hand.board)).toEqual(['Ks', '6h', '3d']);
  expect(hand.playerChips.find(({ pos }) => pos === 'UTG')!.bb).toBe(49);
  // The stored text is the one with the mend, which only fullHand had. His fold ended the hand, so
  // no decision is open.
  expect(hand).toMatchObject({ nlInput: { originalDescription: corrected }, isDecisionPoint: false });
  // Short comments, as he wants them.
  for (const { streetComment } of hand.analysis!.snapshots) expect(streetComment ?? '').not.toMatch(/\*\*Math/);

  const { body: list } = await ask<{ data: { hands: AnalyzedHandEntry[] } }>(
    'GET',
    '/v1/my-analyzed-hands?limit=1&offset=0',
  );
  // With limit=1 the matching id also shows that the list begins with the hand that was just
  // studied.
  const [entry] = list.data.hands;
  expect(entry).toMatchObject({ _id: hand._id, preflopSummary: { pos: 'SB' }, info: { potType: '4bp' } });
  expect(entry!.analysis!.handScore).toBe(hand.analysis!.handScore);
});

test('who stops before his own answer gets this decision solved', async () => {
  // The text ends with a question instead of an action, so the bet is the last thing that
  // happened.
  const description = `${OPENING} I check, he bets half pot. Should I call?`;
  await analyze({ description, stream: true, requestId: 'asked', modelMode: 'detailed', stakeContext: null });
  const events = await toldUntil('asked', 'decision_advice');
  expect(events.find(({ event }) => event === 'study_started')!.data).toMatchObject({
    isDecisionPoint: true,
    decisionStreet: 'flop',
  });
  const { handId } = events.at(-1)!.data;
  const { analysis, actionScript } = await handOf(handId);
  const answer = analysis!.studyAnswer as StudyAnswer;
  // Both have put in 24bb and the big blind 1bb, which makes a pot of 49bb. Half of it is 24.5bb.
  expect(answer).toMatchObject({
    answered: true,
    street: 'flop',
    facing: { seat: 'UTG', action: 'bet', amountBb: 24.5 },
  });
  // An action that is not among the answers makes this throw, so a missing call or fold fails the
  // test too.
  const worth = (code: string) => answer.actions.find(({ actionId }) => actionId === code)!.evBb;
  // Three kings win nearly every pot.
  expect(worth('C')).toBeGreaterThan(40);
  // Values count from this decision on: the 24bb he has already paid are gone either way, so a
  // fold is worth 0. A call of 24.5bb can win the 49bb in the pot and the bet, 73.5bb together,
  // which leaves room above the 40 that are asked for.
  expect(worth('F')).toBe(0);
  // Nothing is graded or shown that he hasn't done.
  expect(actionScript.at(-1)).toMatchObject({ action: { type: 'bet' } });
  // His check before the bet is a decision he did make, so the list is searched for the fold
  // instead of being expected empty.
  expect(analysis!.studyDecisions.map(({ played }) => played)).not.toContain('fold');
  expect(analysis!.snapshots.at(-1)).toMatchObject({ street: 'FLOP', heroAction: '', solverRef: { version: 'v3' } });
});

test('what is missing is asked for, and what is no hand is told', async () => {
  // Position, board and bet are told, but not his own cards.
  const check = { description: 'I raised from the CO, BB called. Flop K72, he bets pot.', parseOnly: true };
  expect((await analyze(check)).body).toEqual({ status: 'skip_confirmation' });
  // The undefined overrides the parseOnly of the spread, so the same text is now a real request
  // with a log.
  await analyze({ ...check, parseOnly: undefined, requestId: 'cards' });
  await analyze({ description: 'Nice weather today', requestId: 'weather' });
  // Taking the first event also requires that nothing else was told before the question.
  const [question] = await toldUntil('cards', 'clarification_needed');
  expect(question!.data).toMatchObject({ missingFields: ['heroCards'] });
  expect((await toldUntil('weather', 'not_a_hand'))[0]!.data.suggestion).toContain('which cards');
  // A blank text is refused in the answer itself, with no need to look into a log.
  expect((await analyze({ description: ' ', requestId: 'empty' })).status).toBe(400);
});

test('a second mend keeps the first, and the last one counts', async () => {
  // Only corrections gets a value here; the description follows in the next line. Both are
  // replaced after every mend.
  let { description, corrections } = { corrections: {} as HandCorrections } as ParsedHandCheck['parsedHand'];
  description = '6-max, 100bb deep. CO opens to 3bb, I call in the BB with 55. Flop Qs7h2d, he bets 4bb. Call?';
  // Each round sends what the last answer gave back, with the new words appended and the changes
  // by hand laid over the old ones. So a mend survives only if the service returns it in
  // parsedHand. The result is a line of his two cards, the flop and the stack of the CO.
  const mend = async (words: string, byHand: HandCorrections = {}) => {
    const { body } = await analyze({
      description: `${description}\n\nCorrection: ${words}`,
      corrections: JSON.stringify({ ...corrections, ...byHand }),
      parseOnly: true,
    });
    const { parsedHand, board, stacks } = (body as { data: ParsedHandCheck }).data;
    ({ description, corrections } = parsedHand);
    return [...Object.values(parsedHand.heroCards), ...Object.values(board), stacks.CO].join(' ');
  };
  // The king takes the place of the queen and keeps its spade; the other two cards stay as they
  // were told.
  expect(await mend('the flop was K72')).toBe('5s 5c Ks 7h 2d 100');
  // Words and a change by hand in the same round: the pair comes from the words, the 80bb from the
  // hand.
  expect(await mend('I had 66', { stacks: { CO: 80 } })).toBe('6s 6c Ks 7h 2d 80');
  // Words that change nothing leave the hand alone, and the last line checks that they are not
  // kept in the description either.
  expect(await mend('he is a fish')).toBe('6s 6c Ks 7h 2d 80');
  // The stack of 80bb was set by hand in an earlier round, yet the later words win with 60bb.
  expect(await mend('the CO had 60bb', { board: ['Kh', '7h', '2d'] })).toBe('6s 6c Kh 7h 2d 60');
  // The board set by hand gives way to later words in the same manner.
  expect(await mend('the flop was A72, not K72')).toBe('6s 6c As 7h 2d 60');
  // This refers to the ace of the mend before, so it can only be understood if the mends are
  // applied in their order.
  expect(await mend('the ace was a king')).toBe('6s 6c Ks 7h 2d 60');
  expect(description).not.toContain('fish');
});

test('a text of any length is cut before anybody reads it, and keeps its mends', async () => {
  // The mend stands behind 200,000 line breaks. Cutting off the end of the text would lose it.
  const description = `${OPENING} I check, he bets 12bb, I fold.${'\n'.repeat(200_000)}\n\nCorrection: the flop was K62`;
  const { body } = await analyze({ description, parseOnly: true });
  const { parsedHand, board } = (body as { data: ParsedHandCheck }).data;
  expect(parsedHand.description.length).toBeLessThan(60_000);
  // The text names no suits, so the reader has chosen three different ones for the rainbow flop.
  // The 6 shows that the mend was read.
  expect(Object.values(board).join(' ')).toBe('Kd 6s 2h');
});

test('a screenshot of a hand history is read while others are answered', async () => {
  const picture = readFileSync(join(import.meta.dirname, 'testHistory.png'));
  // Not awaited, so that the loop below can send other requests while the picture is being read.
  const reading = ask<{ data: { extractedDescription: string } }>('POST', '/v1/hands/analyze-image', {
    image: picture.toString('base64'),
    mimeType: 'image/png',
  });
  let answered = 0;
  const isRead = reading.then(() => true);
  // Every round waits for the reading or for 20 ms, whichever comes first; the timer yields false
  // and lets the loop go on.
  while (!(await Promise.race([isRead, new Promise<false>(resolve => setTimeout(resolve, 20, false))]))) {
    await ask('GET', '/v1/my-preferences');
    answered++;
  }
  // Six rounds take at least 120 ms of pauses. A service that was blocked by the reading would
  // answer too few requests in that time.
  expect(answered).toBeGreaterThan(5);
  // The picture only yields a text, which then goes the same way as a hand told in words.
  const { extractedDescription: description } = (await reading).body.data;
  const { body } = await analyze({ description, parseOnly: true });
  const { virtualHand } = (body as { data: ParsedHandCheck }).data;
  expect(virtualHand.preflopSummary).toMatchObject({ pos: 'SB', cards: { card1: 'Kh', card2: 'Kd' } });
  expect(Object.values(virtualHand.board)).toEqual(['Ks', '7d', '2c', '5h', '9s']);
  expect(virtualHand.info.heroWinningBB).toBe(-24);

  // Here the status stands in the answer itself, under the same name as the event for an idle
  // text.
  const blank = await ask('POST', '/v1/hands/analyze-image', { image: 'bm8gcGljdHVyZQ==', mimeType: 'image/png' });
  expect(blank.body).toMatchObject({ status: 'not_a_hand' });
});
