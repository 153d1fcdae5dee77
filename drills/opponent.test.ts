import { expect, test } from 'vitest';
import { readStock } from '../localService/drills/stock';
import { openArtifact } from '../localService/solving/packedSolve';
import { solveKeyOf } from '../localService/solving/solveKeys';
import { SUITS } from '../poker/cards';
import type { SuitMap } from '../solver/suits';
import { flopProblemOf } from '../study/flopProblem';
import { type FlopSpot, flopSpotOf } from '../study/flopSpot';
import { createRandom } from '../testing/hands/random';
import { dealHand } from './dealHand';
import { drawDeal } from './drawFromSolve';
import { type DrilledHand, playDrilled, recordOfDrilled } from './drilledHand';
import { flopOfLine } from './drillLines';
import { opponentChoice, type TableNow } from './opponent';

const chance = createRandom(5).next;
const flop = readStock().find(
  ({ solveKey }) => solveKey === solveKeyOf(flopOfLine('SRP HJ BTN', ['As', '9s', '4s']).problem),
)!;
const solve = openArtifact(flop.artifact);
const { nodes } = solve.viewer;
const SAME_SUITS = Object.fromEntries(SUITS.map(suit => [suit, suit])) as SuitMap;

function deal(choices: DrilledHand['choices'] = []) {
  const drawn = drawDeal(solve, { played: '' }, chance)!;
  const dealt = dealHand({ ...drawn, concept: 'cbet-oop', board: solve.viewer.board }, SAME_SUITS, chance);
  const hand: DrilledHand = { ...dealt, choices: [...dealt.choices, ...choices], dealtAtMs: 0 };
  return { drawn, hand };
}

function answer(
  { cards, ...hand }: DrilledHand,
  { potFactor = 1, ...table }: Partial<TableNow> & { potFactor?: number } = {},
) {
  const record = recordOfDrilled({ cards, ...hand });
  const spot = flopSpotOf(record) as FlopSpot;
  const { street, board } = playDrilled({ cards, ...hand });
  const { suitMap } = flopProblemOf(spot);
  const { pots } = record.header;
  return opponentChoice(
    {
      hand: { ...record, header: { ...record.header, pots: { ...pots, flop: pots.flop * potFactor } } },
      ...{ spot, solve, link: { street: 'flop', suitMap }, cards: cards.villain },
      table: { street, board, pot: 55, toCall: 0, allIn: 980, ...table },
    },
    chance,
  );
}

test('over 2,000 hands on one flop the opponent does everything as often as the solve', () => {
  const HANDS = 2000;
  const afterCheck = nodes[nodes[0]!.edges[0]!.child_node_index!]!;
  const counts = new Map<unknown, number>();
  for (let i = 0; i < HANDS; i++) {
    const choice = answer(deal([{ choice: 'call' }]).hand);
    counts.set(choice, (counts.get(choice) ?? 0) + 1);
  }
  const choices = afterCheck.menu.map(code => (code === 'X' ? 'call' : Number(code.split(' ')[1])));
  expect([...counts.keys()].filter(choice => !choices.includes(choice as never))).toEqual([]);
  // Both hands come from one deck, which moves these figures by less than chance does.
  for (const [i, expected] of afterCheck.aggregate.entries()) {
    const deviation = Math.sqrt((expected * (1 - expected)) / HANDS);
    const share = (counts.get(choices[i]) ?? 0) / HANDS;
    expect(Math.abs(share - expected), afterCheck.menu[i]).toBeLessThan(4 * deviation + 0.005);
  }
});

test('his bets follow the pot on the table, and an all-in stays one', () => {
  const sizesOf = (table: Parameters<typeof answer>[1]) =>
    new Set(
      Array.from({ length: 400 }, () => answer(deal([{ choice: 'call' }]).hand, table)).filter(
        choice => choice !== 'call',
      ),
    );
  expect(sizesOf({})).toEqual(new Set([18, 36]));
  expect(sizesOf({ potFactor: 2 })).toEqual(new Set([36, 72]));
  expect(sizesOf({ potFactor: 2, allIn: 90 })).toEqual(new Set([36, 90]));
});

test('beyond the solve he calls with what wins often enough for the price, and never bets', () => {
  const { hand } = deal([{ choice: 200 }]); // nearly four times the pot: the solve has nothing like it
  expect(hand.board.slice(0, 3)).toEqual(['As', '9s', '4s']);
  const answers = (villain: DrilledHand['cards']['villain'], toCall: number) =>
    answer({ ...hand, cards: { hero: ['2d', '3h'], villain } }, { pot: 255, toCall });
  expect(answers(['Ks', 'Qs'], 200)).toBe('call');
  expect(answers(['6d', '5h'], 200)).toBe('fold');
  expect(answers(['6d', '5h'], 2)).toBe('call');
  expect(answers(['Ks', 'Qs'], 0)).toBe('call');
});
