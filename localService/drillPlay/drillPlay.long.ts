/*
 * Plays drills through the service's own requests in bulk and checks what no single hand can show.
 * The first test deals about two thousand river hands, groups them by board and compares how often
 * the opponent chose each action with the shares computed from the solve of that board. The second
 * plays thirty hands with random actions and waits for the summary of their session. Both tests
 * use the same service, and the cards and choices that a player may not see are read through the
 * shared hands helper.
 */
import { expect, test, vi } from 'vitest';
import type { DrillActAnswer, DrillPlaySession, DrillPlayTable, EndedDrillPlay } from '../../bridge/service';
import { heroMove } from '../../drills/heroMove';
import { legalDrillActions, liveBetting } from '../../drills/liveBetting';
import { cardsOf } from '../../study/archetype';
import { shareDrilledHands } from '../../testing/drilledHands';
import { createRandom } from '../../testing/hands/random';
import { shareService } from '../../testing/sharedService';
import { openArtifact } from '../solving/packedSolve';

const { service, ask } = shareService();
const hands = shareDrilledHands(service);

const HANDS = 2000;
const AT_ONCE = 4;
/** The opponent opens the river, and the filters leave one flop of the stock. */
const CONFIG = { conceptId: 'facing-cbet-ip', startStreet: 'river', boardTexture: 'monotone', highCard: 'A' };

/** Answers the id of a hand in which the opponent has just acted. */
async function dealOne(): Promise<string> {
  const { body: session } = await ask<DrillPlaySession>('POST', '/v1/drill-play/sessions', CONFIG);
  const path = `/v1/drill-play/sessions/${session.sessionId}`;
  const { body } = await ask<{ table: DrillPlayTable }>('POST', `${path}/tables/t1/next-hand`, {});
  return body.table.liveHand!._id;
}

/** How often each action comes up when both hands are dealt from one deck by their reach. */
async function expectedShares(handId: string): Promise<{ choices: unknown[]; shares: number[] }> {
  const hand = hands.secretsOf(handId);
  // The last choice is the opponent's action, so without it this is the solve in which he still
  // has to decide.
  const { artifact } = await hands.solveOf({ ...hand, choices: hand.choices.slice(0, -1) });
  const node = openArtifact(artifact).viewer.nodes[0]!;
  const { menu, combos, range_ip } = node;
  const sums = menu.map(() => 0);
  for (const { combo, frequencies, input_weight } of Object.values(combos).flat()) {
    // Hands that share a card with the opponent's can't be dealt against it, so they add nothing
    // to its weight.
    const met = range_ip.filter(other => !cardsOf(combo).some(card => other.combo.includes(card)));
    const weight = input_weight * met.reduce((sum, { reach }) => sum + reach, 0);
    // A hand of weight 0.5 that meets a reach of 40 weighs 20, and frequencies of 0.25 and 0.75
    // add 5 and 15 to the two sums.
    for (const [i, frequency] of frequencies.entries()) sums[i]! += weight * frequency;
  }
  const total = sums.reduce((sum, share) => sum + share, 0);
  return {
    choices: menu.map(code => (code === 'X' ? 'call' : Number(code.split(' ')[1]))),
    shares: sums.map(share => share / total),
  };
}

test(`over ${HANDS} hands on one flop the opponent's actions match the solve as closely as chance allows`, async () => {
  const ids: string[] = [];
  for (let i = 0; i < 10; i++) ids.push(await dealOne()); // the later streets are solved now
  const dealOn = async () => {
    // The length is checked before a hand is dealt, so the four loops can end at up to 2003 hands.
    // The shares divide by the hands really dealt, so the surplus does no harm.
    while (ids.length < HANDS) ids.push(await dealOne());
  };
  await Promise.all(Array.from({ length: AT_ONCE }, dealOn));

  const byBoard = new Map<string, string[]>();
  for (const id of ids) {
    const { boardSig } = hands.secretsOf(id);
    byBoard.set(boardSig, [...(byBoard.get(boardSig) ?? []), id]);
  }
  // The first six characters are the three cards of the flop.
  expect(new Set([...byBoard.keys()].map(board => board.slice(0, 6))).size).toBe(1);
  for (const [board, dealt] of byBoard) {
    const { choices, shares } = await expectedShares(dealt[0]!);
    const played = dealt.map(id => hands.secretsOf(id).choices.at(-1)!.choice);
    for (const [i, expected] of shares.entries()) {
      const share = played.filter(choice => choice === choices[i]).length / dealt.length;
      // This is the standard deviation of a share: 0.25 expected over 300 hands gives 0.025, so
      // the limit is about 0.103. Adding one hand's share keeps the limit above zero when an
      // action is expected with 0 or 1.
      const deviation = Math.sqrt((expected * (1 - expected)) / dealt.length);
      expect(Math.abs(share - expected), `${choices[i]} on ${board}`).toBeLessThan(4 * deviation + 1 / dealt.length);
    }
  }
});

test('thirty hands that are played wildly, with all-ins on every street, end in a recap', async () => {
  const random = createRandom(11);
  const { body: session } = await ask<DrillPlaySession>('POST', '/v1/drill-play/sessions', {});
  const path = `/v1/drill-play/sessions/${session.sessionId}`;
  for (let dealt = 0; dealt < 30; dealt++) {
    const { body } = await ask<{ table: DrillPlayTable }>('POST', `${path}/tables/t1/next-hand`, {});
    let { liveHand, terminal } = body.table;
    while (!terminal) {
      const betting = liveBetting(liveHand as never, liveHand!.actionScript);
      const text = random.pick(legalDrillActions(betting));
      const { request } = heroMove(betting, { text, sizeBB: random.pick([3, 10, 200]) }, 'flop');
      await ask<DrillActAnswer>('POST', `${path}/tables/t1/act`, { ...request, clientActionId: crypto.randomUUID() });
      // The table is read anew after each action, so the next move starts from what the service
      // has stored.
      ({ liveHand, terminal } = (await ask<DrillPlaySession>('GET', path)).body.tables[0]!);
    }
  }
  await ask<EndedDrillPlay>('POST', `${path}/end`, { reason: 'ended' });
  const summary = await vi.waitUntil(
    async () => {
      const { body } = await ask<EndedDrillPlay>('GET', `${path}/summary`);
      // While the summary is pending this is false and the wait goes on. A failed summary ends the
      // wait too, and the check below then reports it.
      return body.summary.status !== 'pending' && body.summary;
    },
    { timeout: 600_000, interval: 500 },
  );
  expect(summary).toMatchObject({ status: 'ready', review: { headline: expect.any(String) } });
  expect(summary.handsIndex).toHaveLength(30);
});
