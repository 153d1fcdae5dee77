import Database from 'better-sqlite3';
import { afterAll, expect, test } from 'vitest';
import type { Choice } from '../../betting/betting';
import { CONCEPT_SPOTS } from '../../drills/conceptSpots';
import { dealHand } from '../../drills/dealHand';
import { type DrilledHand, recordOfDrilled } from '../../drills/drilledHand';
import { flopOfLine } from '../../drills/drillLines';
import { opponentChoice } from '../../drills/opponent';
import { SUITS } from '../../poker/cards';
import type { StreetProblem } from '../../solver/street';
import type { SuitMap } from '../../solver/suits';
import { cardsOf } from '../../study/archetype';
import { type FlopSpot, flopSpotOf } from '../../study/flopSpot';
import { readStock } from '../drills/stock';
import { openArtifact } from '../solving/packedSolve';
import { solveKeyOf } from '../solving/solveKeys';
import { type SolveQueue, startSolveQueue } from '../solving/solveQueue';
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

const flopKey = solveKeyOf(flopOfLine('4BP BTN BB', ['Ks', '6s', '5h']).problem);
const flop = readStock().find(({ solveKeys }) => solveKeys.at(-1) === flopKey)!;
solves.keep(flopKey, flop);
const { nodes } = openArtifact(flop.artifact).viewer;
const { menu, combos } = nodes.find(({ history }) => history.join() === 'X')!;
const SAME_SUITS = Object.fromEntries(SUITS.map(suit => [suit, suit])) as SuitMap;

/** A bet of half the pot, which the solver seldom makes, and two hands: one that does so most, and one that never does. */
const bet = menu.indexOf('B 273');
const betting = Object.values(combos)
  .flat()
  .filter(({ combo, input_weight }) => input_weight > 0.3 && !/[29]|Jh|Js/.test(combo))
  .sort((a, b) => b.frequencies[bet]! - a.frequencies[bet]!);
const [usual, unusual] = [betting[0]!, betting.at(-1)!];

const VILLAINS = ['KhKd', 'ThTs', 'AcQc'];
const CHANCES = [0.1, 0.3, 0.5, 0.7, 0.9];

function dealTo(hero: string): DrilledHand {
  const deal = { codes: ['X'], hands: { oop: 'JsJh', ip: hero } };
  const dealt = dealHand(
    { ...deal, place: CONCEPT_SPOTS.get('4bp-ip-aggressor')!, board: flop.board },
    SAME_SUITS,
    () => 0,
  );
  return { ...dealt, board: ['Ks', '6s', '5h', '2c', '9d'], dealtAtMs: 0 };
}

/** From what the opponent plays on each street after that bet, and what he does. */
async function playAgainst(hero: string) {
  let hand = dealTo(hero);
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
  for (const choice of [273, 'call', 'call'] as const) {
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

test('the player`s own size is in the solve of his grades, and not in that of the opponent', () => {
  const dealt = dealTo(usual.combo);
  const solvedAfter = (...choices: Choice[]) => {
    const hand = recordOfDrilled({ ...dealt, choices: [...dealt.choices, ...choices.map(choice => ({ choice }))] });
    const spot = flopSpotOf(hand) as FlopSpot;
    const link = { street: 'flop', solveKey: flopKey, suitMap: SAME_SUITS, match: 'exact', assumptions: [] } as const;
    const street = { hand, spot, artifact: flop.artifact, link: { ...link, assumptions: [] } };
    return { opponents: studyWork.continueHand(street)!, grades: studyWork.gradeStreet(street).next!.problem };
  };
  const before = solvedAfter(273, 'call', 'call');
  const after = solvedAfter(273, 'call', 'call', 200);
  expect(before.grades).toEqual(before.opponents);
  expect(after.opponents).toEqual(before.opponents);
  const { potChips, betSizes } = after.grades;
  expect(betSizes.turn.ip.bets.map(pct => Math.round((pct * potChips) / 100))).toContain(200);
});

test('an all-in of many pots is answered from a solve that has it, or else from what is solved already', async () => {
  const { problem } = flopOfLine('SRP HJ BTN', ['As', '9s', '4s']);
  const key = solveKeyOf(problem);
  solves.keep(key, readStock().find(({ solveKeys }) => solveKeys.at(-1) === key)!);
  const asked: StreetProblem[] = [];
  const waiting = { request: (one: StreetProblem) => asked.push(one) && solveKeyOf(one), finished: async () => null };
  const handSolves = createHandSolves({ solves, queue: waiting as unknown as SolveQueue, calls: {} as StudyCalls });
  const deal = { codes: [], hands: { oop: 'AcKc', ip: 'JsJh' } };
  const dealt = dealHand({ ...deal, place: CONCEPT_SPOTS.get('cbet-oop')!, board: problem.board }, SAME_SUITS, () => 0);
  const hand = { ...dealt, board: [...problem.board, '2c', '9d'], dealtAtMs: 0 };
  const choices = [...hand.choices, { choice: Number.POSITIVE_INFINITY }];
  const { link } = await handSolves.lastSolved({ ...hand, choices }, 0);
  expect(link.solveKey).toBe(key);
  const [usual, own] = asked.map(({ betSizes }) => betSizes.flop.oop.bets);
  expect([usual, own!.map(pct => Math.round((pct * problem.potChips) / 100))]).toEqual([
    problem.betSizes.flop.oop.bets,
    [problem.stackChips],
  ]);
});
