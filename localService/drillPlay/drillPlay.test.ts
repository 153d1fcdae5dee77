/*
 * Drives drill sessions from the first deal to the summary by sending the requests that a page
 * sends, and compares the answers with what the service has stored. Most of the checks rest on two
 * views of one hand: the table as the player is shown it, and the full record with both hands and
 * the whole board, which the shared hands helper reads and can change. Some tests write to the
 * database directly to bring about states that play alone would hardly reach, such as a failed
 * study or an hour without a sign of the player. All tests share one service, one source of random
 * numbers and one counter of action ids, so each starts sessions of its own.
 */
import { expect, test, vi } from 'vitest';
import type {
  DrillActAnswer,
  DrillPlaySession,
  DrillPlaySessionConfig,
  DrillPlayTable,
  EndedDrillPlay,
  LiveHand,
  PastDrillPlay,
  ServiceHand,
} from '../../bridge/service';
import type { DrilledHand } from '../../drills/drilledHand';
import { handFunctionOf } from '../../drills/handFunction';
import { heroMove } from '../../drills/heroMove';
import { legalDrillActions, liveBetting } from '../../drills/liveBetting';
import { mergeLiveHandPatch } from '../../interface/drillPlay/session/readSession';
import { actionSizeOf } from '../../poker/actionCodes';
import { reverseSuits } from '../../solver/suits';
import { followMoves, streetMoves } from '../../study/handLine';
import { findCombo } from '../../study/nodePolicy';
import { comboInSuits } from '../../study/nodeSuits';
import { shareDrilledHands } from '../../testing/drilledHands';
import { createRandom } from '../../testing/hands/random';
import { shareService } from '../../testing/sharedService';
import { openArtifact } from '../solving/packedSolve';

const { service, ask } = shareService();
const hands = shareDrilledHands(service);

const SESSIONS = '/v1/drill-play/sessions';
const random = createRandom(4);

/**
 * Answers the path of the session and not its id, so that callers can append the endpoint they
 * need.
 */
async function start(config: DrillPlaySessionConfig): Promise<string> {
  const { body } = await ask<DrillPlaySession>('POST', SESSIONS, config);
  return `${SESSIONS}/${body.sessionId}`;
}
const deal = async (session: string) =>
  (await ask<{ table: DrillPlayTable }>('POST', `${session}/tables/t1/next-hand`, { coachMode: 'live' })).body.table;
const tableOf = async (session: string) => (await ask<DrillPlaySession>('GET', session)).body.tables[0]!;

/**
 * Counts on across all tests, so two actions don't share an id by accident. An id given in the
 * action itself wins, because it is spread last.
 */
let lastAction = 0;
const act = (session: string, action: object) =>
  ask<DrillActAnswer>('POST', `${session}/tables/t1/act`, { clientActionId: `act_${++lastAction}`, ...action });

/** What was told of a hand. */
const eventsOf = (handId: string) =>
  hands.file
    .prepare<[], { event: string; data: string }>(
      "SELECT event, data FROM events WHERE channel LIKE 'user-%' ORDER BY id",
    )
    .all()
    .map(({ event, data }) => ({ event, ...JSON.parse(data) }))
    .filter(event => event.handId === handId);

/** "AhKd" has two, and so has a line of a hand history. */
const cardsIn = (answer: unknown) =>
  [...JSON.stringify(answer).matchAll(/\b(?:[2-9TJQKA][cdhs])+\b/g)].flatMap(([cards]) => cards.match(/../g)!);

test('page and service agree after every action, and no answer holds a card that is still hidden', async () => {
  for (const config of [
    { conceptIds: ['cbet-oop', 'facing-cbet', '3bp-ip-aggressor'] },
    { conceptId: 'cbet-ip', startStreet: 'turn' },
    { conceptId: 'facing-river-bet' },
  ]) {
    const session = await start(config);
    for (let dealt = 0; dealt < 3; dealt++) {
      const { liveHand, terminal } = await deal(session);
      // A hand may be over as soon as it is dealt, and then the loop below asks for no action.
      let [hand, isOver] = [liveHand as LiveHand, terminal !== null];
      const decisions: number[] = [];
      while (!isOver) {
        // The length before the action is the place where the player's action will stand in the
        // script. The coach has to name the same places at the end.
        decisions.push(hand.actionScript.length);
        const { cards, board } = hands.secretsOf(hand._id);
        const street = Object.values(hand.board).length;
        // The stored board may run ahead of the shown one, but it has to begin with the same
        // cards.
        expect(board.slice(0, street)).toEqual(Object.values(hand.board));
        const betting = liveBetting(hand as never, hand.actionScript);
        // Four times out of five the fold is taken off the list, so that more hands reach the
        // later streets.
        const text = random.pick(legalDrillActions(betting).filter(one => one !== 'Fold' || random.chance(0.2)));
        // One move yields both what is sent to the service and the entry that the page shows
        // before the answer is there.
        const { request, entry } = heroMove(betting, { text, sizeBB: random.between(2, 30) }, 'flop');
        const { body } = await act(session, { ...request, coachMode: 'live' });
        const merged = mergeLiveHandPatch(hand as never, body.liveHandPatch as never) as never as LiveHand;
        // What the page showed meanwhile is what has happened.
        const { amount, allin, ...shown } = entry.action;
        expect(merged.actionScript[hand.actionScript.length]).toMatchObject({ action: shown });
        isOver = body.terminal !== null;
        // These are the cards the player may know by now: the board so far, his own hand and what
        // a showdown has revealed.
        const known = [
          ...Object.values(merged.board),
          ...cards.hero,
          ...merged.spoilers.flatMap(({ cards }) => Object.values(cards)),
        ];
        // The whole answer is searched as text, so a hidden card is found in whichever field it
        // stands.
        expect(cardsIn(body).filter(card => !known.includes(card))).toEqual([]);
        // The opponent's hand is revealed at a showdown and stays hidden when somebody folds.
        expect(merged.spoilers.length).toBe(body.terminal?.terminalReason === 'showdown' ? 1 : 0);

        // A page that is loaded again reads this table, so it has to match what a page has pieced
        // together from patches.
        const table = await tableOf(session);
        for (const part of ['actionScript', 'board', 'playerChips', 'spoilers'] as const) {
          expect(table.liveHand![part]).toEqual(merged[part]);
        }
        expect(cardsIn(table.liveHand).filter(card => !known.includes(card))).toEqual([]);
        // New streets and actions without a pot add nothing to the list, so its last entry is the
        // pot as it stands now.
        const pots = merged.actionScript.flatMap(step => (step.isNewStreet ? [] : (step.action.potAfter ?? [])));
        const chips = merged.playerChips.reduce((sum, player) => sum + player.chipsAfter, 0);
        // No chip gets lost: with 700 in the pot the two stacks hold 5300. Once the hand is over
        // the pot has been paid out, and the stacks alone make up 6000.
        expect(chips + (isOver ? 0 : pots.at(-1)!)).toBe(6000);
        hand = merged;
      }
      // One whisper is due for each decision of the player, in order, and none for the opponent's
      // actions.
      const whispers = eventsOf(hand._id).filter(({ event }) => event === 'drill_coach');
      expect(whispers.map(({ actionIndex }) => actionIndex)).toEqual(decisions);
    }
  }
});

test('a drill against a mistake deals hands of its kind, where it can be made', async () => {
  for (const [axis, handFunction, street, boardSize, type] of [
    ['overfold', 'stable_bluff_catcher', 'turn', 4, 'fold'],
    ['overraise', 'pair_with_draw', 'flop', 3, 'fold'],
    ['missed_aggression', 'premium_value', 'river', 5, 'check'],
  ] as const) {
    const signature = { axis, handFunction, context: { street } };
    const { body } = await ask<DrillPlaySession>('POST', SESSIONS, { seedSource: 'signature', signature });
    expect(body).toMatchObject({ seedSource: 'signature', signature });
    const { liveHand } = await deal(`${SESSIONS}/${body.sessionId}`);
    const shown = Object.values(liveHand!.board);
    expect(shown.length).toBe(boardSize);
    // The kind of hand is worked out again from the player's real cards and the shown board, and
    // not taken from the service's word.
    expect(handFunctionOf(hands.secretsOf(liveHand!._id).cards.hero.join(''), shown)).toBe(handFunction);
    // That the action is accepted shows that the spot allows the mistake's counterpart: something
    // to fold to, or the chance to check.
    expect((await act(`${SESSIONS}/${body.sessionId}`, { type })).status).toBe(200);
  }
  // On the river nobody draws.
  const never = { axis: 'overfold', handFunction: 'leveraged_draw', context: { street: 'river' } };
  // A signature can be absent, name no real kind of hand, or ask for one that can't occur. Every
  // object inherits toString, so a bare lookup by name would find something there.
  for (const signature of [undefined, { axis: 'overfold', handFunction: 'toString' }, never]) {
    expect((await ask('POST', SESSIONS, { seedSource: 'signature', signature })).status).toBe(422);
  }
});

test('a request that comes twice changes nothing more, and what is against the rules is refused', async () => {
  const session = await start({ conceptId: 'facing-cbet' });
  const first = await deal(session);
  // The first hand is still being played, so another one is refused.
  expect((await ask('POST', `${session}/tables/t1/next-hand`, {})).status).toBe(409);
  // Facing a bet, the player can neither check nor bet. The other two have a size that is no
  // number and no type at all.
  for (const wrong of [{ type: 'check' }, { type: 'bet', bbSize: 9 }, { type: 'raise', bbSize: 'all' }, {}]) {
    expect((await act(session, wrong)).status).toBe(400);
  }
  // A refused action must leave no trace on the table.
  expect((await tableOf(session)).liveHand).toEqual(first.liveHand);

  const raise = { type: 'raise', bbSize: 1, clientActionId: 'once' };
  const { body } = await act(session, raise);
  // The id is the same, so the second request gets the first one's patch again and no second raise
  // is made.
  expect((await act(session, raise)).body.liveHandPatch).toEqual(body.liveHandPatch);
  // The patch begins with the player's own action, and whatever the opponent answers comes after
  // it.
  const own = body.liveHandPatch.actionScript![0]!;
  const bet = first.liveHand!.actionScript.at(-1)!;
  const [betTo, raisedTo] = [bet, own].map(entry => (entry.isNewStreet ? 0 : entry.action.chipsInFront!));
  // If the opponent has bet 165, the raise asked for is too small and becomes one to 330.
  expect([own._meta, raisedTo]).toEqual([{ clientActionId: 'once' }, 2 * betTo!]); // too little is the least that is legal
  if (!body.terminal) await act(session, { type: body.betConstraints.maxBet ? 'fold' : 'call' });

  for (const nothing of [
    { conceptId: 'cbet-ip', heroPos: 'UTG' },
    { conceptId: 'preflop-rfi-open' },
    { highCard: 'X' },
  ]) {
    expect((await ask('POST', SESSIONS, nothing)).status).toBe(422);
  }
  // Another user gets the same 404 as for a session that doesn't exist.
  const askAsBob = await service.as('bob');
  for (const [method, path] of [
    ['GET', ''],
    ['POST', '/end'],
    ['POST', '/tables/t1/act'],
  ] as const) {
    expect((await askAsBob(method, session + path, method === 'POST' ? {} : undefined)).status).toBe(404);
  }
});

test('a killed service goes on where the hand stood, and lets the opponent answer what he still owes', async () => {
  const session = await start({ conceptId: 'cbet-ip' });
  await deal(session);
  const { liveHand } = await tableOf(session);
  await service.killAndStartAgain();
  // The hand was stored before the service died, so it comes back unchanged.
  expect((await tableOf(session)).liveHand).toEqual(liveHand);

  // Killed after the player's bet was stored, before the opponent had decided.
  const hand = hands.secretsOf(liveHand!._id);
  hand.choices.push({ choice: 18, clientActionId: 'mine' });
  hands.change(liveHand!._id, hand);
  // Reading the session is enough to make the opponent act, with no request from the player.
  const { liveHand: after, terminal } = await tableOf(session);
  // The script grows by the player's bet and by at least one more step, which is the answer he was
  // owed.
  expect(after!.actionScript.length).toBeGreaterThan(liveHand!.actionScript.length + 1);
  // The bet leads straight to the end of the hand if the opponent folds to it, and otherwise the
  // hand goes on.
  expect(terminal !== null).toBe(hands.secretsOf(liveHand!._id).choices.at(-1)!.choice === 'fold');
});

/** What the solver does most with the player's hand, as a request. */
async function bestAction(hand: DrilledHand) {
  const { hand: record, spot, artifact, link } = await hands.solveOf(hand);
  const players = { oop: spot.players.oop.index, ip: spot.players.ip.index };
  const { header } = record;
  const { nodes } = openArtifact(artifact).viewer;
  // The solve begins with the street, so the moves made on it so far lead from its first node to
  // the one where the player decides now.
  const moves = streetMoves(record, link.street, players);
  const node = followMoves(nodes, moves, header.pots[link.street] / header.bb).next!;
  // The solve may name the suits differently from the hand. The reversed map puts the player's
  // cards into the suits of the solve, without which another combo would be looked up.
  const { frequencies } = findCombo(node, comboInSuits(hand.cards.hero.join(''), reverseSuits(link.suitMap)))!;
  // Frequencies of 0.1, 0.6 and 0.3 pick the second action of the menu. Of two equal ones the
  // first is taken.
  const code = node.menu[frequencies.indexOf(Math.max(...frequencies))]!;
  const word = { X: 'check', C: 'call', F: 'fold' }[code];
  // A menu that begins with a fold faces a bet, so a sized action there is a raise. Sizes in the
  // menu are ten times those of a request: 75 becomes 7.5.
  return word ? { type: word } : { type: node.menu[0] === 'F' ? 'raise' : 'bet', bbSize: actionSizeOf(code) / 10 };
}

/**
 * Waits until the hand is graded and also put into words, and answers the whole hand. Until then
 * the condition is false, even if there is no analysis yet.
 */
const gradedHand = (handId: string) =>
  vi.waitUntil(
    async () => {
      const { body } = await ask<{ data: ServiceHand }>('GET', `/v1/hands/${handId}`);
      return body.data.analysis?.narration?.status === 'ready' && body.data;
    },
    { timeout: 60_000, interval: 100 },
  );
test('who plays the best action everywhere gets no mistake, and what was played for him counts nowhere', async () => {
  const session = await start({ conceptIds: ['double-barrel', '3bp-oop-aggressor', 'facing-check-raise'] });
  for (let dealt = 0; dealt < 6; dealt++) {
    const { liveHand, terminal } = await deal(session);
    for (let isOver = terminal !== null; !isOver; ) {
      // The stored hand is read before each action, because the best one depends on all that has
      // happened up to then.
      const { body } = await act(session, await bestAction(hands.secretsOf(liveHand!._id)));
      isOver = body.terminal !== null;
    }
    const { analysis, source, autoPlayed = 0 } = await gradedHand(liveHand!._id);
    const { mistakes, inaccuracies, studyDecisions } = analysis!;
    expect([mistakes, inaccuracies, source]).toEqual([[], [], 'drill-play']);
    // What was played for him comes first: with two such actions out of four decisions the list
    // reads true, true, false, false.
    expect(studyDecisions.map(decision => decision.autoPlayed === true)).toEqual(
      studyDecisions.map((_, place) => place < autoPlayed),
    );
    expect(studyDecisions.filter(({ autoPlayed, graded }) => autoPlayed && graded)).toEqual([]);

    // He hears of it street by street.
    const events = eventsOf(liveHand!._id).filter(({ event }) => event !== 'drill_coach');
    // Each street counts once, in the order of play. Nothing is announced for the decisions before
    // the flop.
    const streets = [...new Set(studyDecisions.map(({ street }) => street))].filter(street => street !== 'preflop');
    expect(events.filter(({ step }) => step === 'graded').map(({ street }) => street)).toEqual(streets);
    // The hand is announced as analysed before its study is, and nothing else may follow.
    expect(events.slice(-2).map(({ event }) => event)).toEqual(['analysis_complete', 'study_hand']);
  }
  const { body } = await ask<EndedDrillPlay>('POST', `${session}/end`, { reason: 'ended' });
  expect(body.summary.review!.sessionScore).toBe(100);
});

test('who folds the best hand reads what it cost, also in the summary', async () => {
  const session = await start({ conceptId: 'facing-cbet' });
  // Hands dealt ahead lie in the database before they are played, which gives the test time to
  // change the player's cards.
  await ask('POST', `${session}/prefetch-seeds`, { n: 3 });
  for (const folds of [true, true, false]) {
    // The test counts on the next deal taking the waiting hand with the lowest id, which is the
    // one changed here.
    const waiting = hands.file.prepare(
      "SELECT hand_id AS _id FROM drill_hands WHERE status = 'waiting' ORDER BY hand_id",
    );
    const dealt = waiting.get() as { _id: string };
    const hand = hands.secretsOf(dealt._id);
    // Only the player's two cards are replaced. The board and the opponent's hand stay as they
    // were dealt.
    hands.change(dealt._id, { ...hand, cards: { ...hand.cards, hero: setOn(hand) } });
    const { liveHand } = await deal(session);
    await act(session, { type: folds ? 'fold' : 'call' });
    // The called hand isn't over, so there is nothing to grade. It must not show up in the figures
    // below, which count two hands.
    if (!folds) continue;
    const { analysis } = await gradedHand(liveHand!._id);
    expect(analysis!.mistakes).toMatchObject([{ playedActionId: 'F', label: 'mistake' }]);
    expect(analysis!.headline).toMatch(/^The fold on the flop cost \d/);
  }
  const sessionsOf = async () =>
    (await ask<{ sessions: PastDrillPlay[] }>('GET', '/v1/drill-play/history?limit=1')).body.sessions;
  const lost = { profit: -2.5, mistakeCount: 1 };
  const soFar = { handsIndex: [lost, lost], accuracyBuckets: { decisionCount: 2, 'off-tree-far': 2 } };
  // While the session is running its history already shows the figures of the hands that are over,
  // though the summary is pending.
  expect(await sessionsOf()).toMatchObject([{ summary: { status: 'pending', ...soFar } }]);
  const { body } = await ask<EndedDrillPlay>('POST', `${session}/end`, { reason: 'ended' });
  expect(body).toMatchObject({
    status: 'ended',
    summary: {
      status: 'ready',
      review: {
        // Chance can make one of the two folds the dearest by far.
        headline: expect.stringMatching(
          /^(Folding to flop bets in the big blind|The fold with \w+ on the flop) cost you \d/,
        ),
        improvements: [
          {
            text: expect.stringMatching(/^Folding to flop bets in the big blind: Two folds/),
            impact: expect.any(Number),
          },
        ],
      },
      accuracyBuckets: { decisionCount: 2, 'off-tree-far': 2 },
    },
  });
  // An ended session deals no more hands.
  expect((await ask('POST', `${session}/tables/t1/next-hand`, {})).status).toBe(409);
  // Among the hands that he has sent himself, nobody looks for these.
  expect((await ask('GET', '/v1/my-analyzed-hands')).body).toMatchObject({ data: { hands: [] } });
  expect(await sessionsOf()).toMatchObject([
    { totalHandsPlayed: 2, conceptIds: ['facing-cbet'], summary: body.summary },
  ]);
});

test('a summary that has failed comes back once its hands are studied again', async () => {
  const session = await start({ conceptId: 'facing-cbet' });
  const { liveHand } = await deal(session);
  await act(session, { type: 'fold' });
  await gradedHand(liveHand!._id);
  const finalize = async () => (await ask<EndedDrillPlay>('POST', `${session}/force-finalize`, {})).body.summary;
  const { review } = await finalize();
  const id = session.split('/').at(-1);
  // Both writes are needed: a summary that is already stored would be answered as it is, whatever
  // became of the hand.
  hands.file.prepare("UPDATE drill_hands SET status = 'failed' WHERE session_id = ?").run(id);
  hands.file.prepare('UPDATE drill_sessions SET summary = NULL WHERE id = ?').run(id);
  // This call finds no summary and makes a failed one. The next call finds that failure stored,
  // starts the study again and is therefore pending.
  expect((await finalize()).status).toBe('failed');
  expect((await finalize()).status).toBe('pending');
  await vi.waitUntil(
    async () => (await ask<EndedDrillPlay>('GET', `${session}/summary`)).body.summary.status === 'ready',
    { timeout: 60_000, interval: 100 },
  );
  // The same hand studied a second time has to lead to the same review.
  expect((await finalize()).review).toEqual(review);
});

test('a hand that can’t be counted costs its session the recap, and no other one', async () => {
  const sessions: string[] = [];
  for (const type of ['fold', 'call']) {
    const session = await start({ conceptId: 'facing-river-bet' });
    const { liveHand } = await deal(session);
    await act(session, { type });
    await gradedHand(liveHand!._id);
    await ask('POST', `${session}/end`, { reason: 'ended' });
    // The list holds the id of the one hand in each session, since the analysis is changed by
    // hand.
    sessions.push(liveHand!._id);
  }
  const [older, damaged] = sessions;
  const change = (id: string, path: string, value: string) => {
    hands.file.prepare('UPDATE hands SET analysis = json_set(analysis, ?, json(?)) WHERE id = ?').run(path, value, id);
    // Stored summaries are cleared, so that the history has to sum up the changed hands again.
    hands.file.prepare('UPDATE drill_sessions SET summary = NULL').run();
  };
  // What the price of a call had graded once had an empty list of plays.
  change(older!, '$.studyDecisions[#-1].actions', '[]');
  change(damaged!, '$.snapshots', '[]');
  const { body } = await ask<{ sessions: PastDrillPlay[] }>('GET', '/v1/drill-play/history?limit=2');
  // The history starts with the newest session, so the damaged one comes first, and the older one
  // is still summed up.
  expect(body.sessions.map(({ summary }) => summary?.status)).toEqual(['failed', 'ready']);
});

/** Three of a kind or better with a card of the flop of which two more are left, or aces. */
function setOn({ board, cards }: DrilledHand): [string, string] {
  const taken = [...board, ...cards.villain];
  // The third card of the flop is tried first and aces last. A rank is passed over when fewer than
  // two of its suits are free: with 9d on the board and 9c and 9s in the opponent's hand, just 9h
  // is left.
  const pairs = [board[2]!, board[1]!, board[0]!, 'A'].map(([rank]) =>
    ['s', 'h', 'd', 'c'].map(suit => rank! + suit).filter(card => !taken.includes(card)),
  );
  const [one, other] = pairs.find(({ length }) => length >= 2)!;
  return [one!, other!];
}

test('a session outlives a closed window, and ends an hour after its player was last there', async () => {
  const session = await start({ conceptId: 'cbet-ip' });
  await ask('POST', `${session}/end`, { reason: 'disconnect' });
  // A session that has ended would refuse the heartbeat, so this shows that the closed window
  // didn't end it.
  expect((await ask('POST', `${session}/heartbeat`)).status).toBe(200);
  const setSeen = hands.file.prepare('UPDATE drill_sessions SET seen_at_ms = ? WHERE id = ?');
  const hourAgo = Date.now() - 3_600_000;
  // Half a minute short of the hour the session still runs, and at the full hour it is over.
  for (const [seenAtMs, status] of [
    [hourAgo + 30_000, 'active'],
    [hourAgo, 'ended'],
  ] as const) {
    // Written after the heartbeat, because that sets the time too. Reading the session doesn't
    // renew it.
    setSeen.run(seenAtMs, session.split('/').at(-1));
    expect((await ask<DrillPlaySession>('GET', session)).body.status).toBe(status);
  }
  // A session in which no hand was played gets a finished summary as well.
  expect((await ask<EndedDrillPlay>('GET', `${session}/summary`)).body.summary.status).toBe('ready');
});
