import Database from 'better-sqlite3';
import { afterAll, expect, test } from 'vitest';
import type { Choice } from '../../betting/betting';
import { dealHand } from '../../drills/dealHand';
import type { DrilledHand } from '../../drills/drilledHand';
import { flopOfLine } from '../../drills/drillLines';
import { opponentChoice } from '../../drills/opponent';
import { SUITS } from '../../poker/cards';
import type { SuitMap } from '../../solver/suits';
import { cardsOf } from '../../study/archetype';
import { LEAST_SHARE } from '../../study/nextStreet';
import { readStock } from '../drills/stock';
import { openArtifact } from '../solving/packedSolve';
import { solveKeyOf } from '../solving/solveKeys';
import { startSolveQueue } from '../solving/solveQueue';
import { openSolver } from '../solving/solver';
import { openSolves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import { studyWork } from '../solving/studyWork';
import { updateTables } from '../tables/updateTables';
import { createHandSolves } from './handSolves';
import { createOpponentTurns } from './opponentTurns';

const file = new Database(':memory:');
updateTables(file);
const solves = openSolves(file);
const queue = startSolveQueue(solves, openSolver());
afterAll(() => queue.stop());

const flopKey = solveKeyOf(flopOfLine('4BP BTN BB', ['As', '9d', '2h']).problem);
const flop = readStock().find(({ solveKeys }) => solveKeys.at(-1) === flopKey)!;
solves.keep(flopKey, flop);
const [root] = openArtifact(flop.artifact).viewer.nodes;
const SAME_SUITS = Object.fromEntries(SUITS.map(suit => [suit, suit])) as SuitMap;

/** A bet that the solver makes now and then, and two hands: one that does so most, and one that never does. */
const bet = root!.menu.findIndex((code, i) => code.startsWith('B') && root!.aggregate[i]! >= LEAST_SHARE);
const betting = Object.values(root!.combos)
  .flat()
  .filter(({ combo, input_weight }) => input_weight > 0.3 && !/[37]|Td/.test(combo))
  .sort((a, b) => b.frequencies[bet]! - a.frequencies[bet]!);
const [usual, unusual] = [betting[0]!, betting.at(-1)!];

const VILLAINS = ['KhKs', 'ThTs', 'AcQc'];
const CHANCES = [0.1, 0.3, 0.5, 0.7, 0.9];

/** From what the opponent plays on each street after that bet, and what he does. */
async function playAgainst(hero: string) {
  const deal = { codes: [], hands: { oop: hero, ip: 'TdTc' } };
  const dealt = dealHand({ ...deal, concept: 'cbet-oop', board: flop.board }, SAME_SUITS, () => 0);
  let hand: DrilledHand = { ...dealt, board: ['As', '9d', '2h', '7c', '3s'], dealtAtMs: 0 };
  const played: Record<string, { solveKey: string; choices: Choice[][] }> = {};
  const calls = {
    continueHand: async (...args: Parameters<typeof studyWork.continueHand>) => studyWork.continueHand(...args),
    async chooseForOpponent(...[{ artifact, ...street }, { table }]: Parameters<typeof studyWork.chooseForOpponent>) {
      const turn = { ...street, table, solve: openArtifact(artifact) };
      const choices = VILLAINS.map(cards =>
        CHANCES.map(chance => opponentChoice({ ...turn, cards: cardsOf(cards) }, () => chance)),
      );
      played[table.street] = { solveKey: street.link.solveKey, choices };
      return 'call';
    },
  } as unknown as StudyCalls;
  const opponent = createOpponentTurns({ handSolves: createHandSolves({ solves, queue, calls }), queue, calls });
  for (const choice of [Number(root!.menu[bet]!.split(' ')[1]), 'call', 'call'] as const) {
    hand = await opponent.playOn({ ...hand, choices: [...hand.choices, { choice }] }, Date.now() + 100_000);
  }
  return played;
}

test('the opponent plays the same on every street, whatever the player holds', async () => {
  expect([usual.frequencies[bet]! > 0.05, unusual.frequencies[bet]]).toEqual([true, 0]);
  const [one, other] = await Promise.all([usual, unusual].map(({ combo }) => playAgainst(combo)));
  expect(Object.keys(one!)).toEqual(['flop', 'turn', 'river']);
  expect(other).toEqual(one);
});
