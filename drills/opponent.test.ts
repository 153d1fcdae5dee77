/*
 * Plays the opponent against a solved flop from the stock and compares his choices with that
 * solve. `deal` draws hands from the solve, and `turnAfter` fixes everything about the table
 * except his cards, so many holdings can be tried on one situation. The tests cover how often he
 * takes each action, how his bet sizes scale, and what he does when the hero's bet has no match in
 * the solve.
 */
import { expect, test } from 'vitest';
import type { Choice } from '../betting/betting';
import { readStock } from '../localService/drills/stock';
import { openArtifact } from '../localService/solving/packedSolve';
import { solveKeyOf } from '../localService/solving/solveKeys';
import { SUITS } from '../poker/cards';
import type { SuitMap } from '../solver/suits';
import { flopProblemOf } from '../study/flopProblem';
import { type FlopSpot, flopSpotOf } from '../study/flopSpot';
import { createRandom } from '../testing/hands/random';
import { CONCEPT_SPOTS } from './conceptSpots';
import { dealHand } from './dealHand';
import { drawDeal } from './drawFromSolve';
import { type DrilledHand, playDrilled, recordOfDrilled } from './drilledHand';
import { flopOfLine } from './drillLines';
import { opponentChoice, type TableNow } from './opponent';

/**
 * All tests draw from this one seeded sequence, so adding or moving a draw changes the hands that
 * come after it.
 */
const chance = createRandom(5).next;
const flopKey = solveKeyOf(flopOfLine('SRP HJ BTN', ['As', '9s', '4s']).problem);
const flop = readStock().find(({ solveKeys }) => solveKeys.at(-1) === flopKey)!;
const solve = openArtifact(flop.artifact);
const { nodes } = solve.viewer;
/**
 * Each suit maps to itself, so the cards keep the suits of the solve and the flop stays As 9s 4s.
 */
const SAME_SUITS = Object.fromEntries(SUITS.map(suit => [suit, suit])) as SuitMap;

function deal(choices: DrilledHand['choices'] = []): DrilledHand {
  const drawn = drawDeal(solve, { played: '' }, chance)!;
  const dealt = dealHand(
    { ...drawn, place: CONCEPT_SPOTS.get('cbet-oop')!, board: solve.viewer.board },
    SAME_SUITS,
    chance,
  );
  return { ...dealt, choices: [...dealt.choices, ...choices], dealtAtMs: 0 };
}

/** What the opponent has to answer, as far as it is the same whatever he holds. `potFactor` is how far the table is from the solve. */
function turnAfter(choice: Choice, { potFactor = 1, ...table }: Partial<TableNow> & { potFactor?: number } = {}) {
  const hand = deal([{ choice }]);
  const record = recordOfDrilled(hand);
  const spot = flopSpotOf(record) as FlopSpot;
  const { pots } = record.header;
  const { street, board } = playDrilled(hand);
  const turn = {
    hand: { ...record, header: { ...record.header, pots: { ...pots, flop: pots.flop * potFactor } } },
    spot,
    solve,
    link: { street: 'flop' as const, suitMap: flopProblemOf(spot).suitMap },
    table: { street, board, pot: 55, toCall: 0, allIn: 980, ...table },
  };
  // Hand, spot and table are built once, outside this function; a call adds only the cards and a
  // draw of chance.
  return (cards: DrilledHand['cards']['villain']) => opponentChoice({ ...turn, cards }, chance);
}

test('over 2,000 hands on one flop the opponent does everything as often as the solve', () => {
  const HANDS = 2000;
  const afterCheck = nodes[nodes[0]!.edges[0]!.child_node_index!]!;
  const counts = new Map<unknown, number>();
  const answer = turnAfter('call');
  for (let i = 0; i < HANDS; i++) {
    const choice = answer(deal().cards.villain);
    counts.set(choice, (counts.get(choice) ?? 0) + 1);
  }
  // A check is the choice "call" with nothing to pay, and a bet is its size as a number, so the
  // menu codes are translated before comparing.
  const choices = afterCheck.menu.map(code => (code === 'X' ? 'call' : Number(code.split(' ')[1])));
  expect([...counts.keys()].filter(choice => !choices.includes(choice as never))).toEqual([]);
  // Both hands come from one deck, which moves these figures by less than chance does.
  for (const [i, expected] of afterCheck.aggregate.entries()) {
    // The spread that chance alone gives a share: for 0.5 over 2,000 hands about 0.011, which
    // allows a gap of about 0.05 below.
    const deviation = Math.sqrt((expected * (1 - expected)) / HANDS);
    const share = (counts.get(choices[i]) ?? 0) / HANDS;
    expect(Math.abs(share - expected), afterCheck.menu[i]).toBeLessThan(4 * deviation + 0.005);
  }
});

test('his bets follow the pot on the table, and an all-in stays one', () => {
  // Checks are dropped and 400 deals are made, enough for each bet size to turn up in the set.
  const sizesOf = (table: Parameters<typeof turnAfter>[1]) => {
    const answer = turnAfter('call', table);
    const choices = Array.from({ length: 400 }, () => answer(deal().cards.villain));
    return new Set(choices.filter(choice => choice !== 'call'));
  };
  expect(sizesOf({})).toEqual(new Set([18, 41]));
  expect(sizesOf({ potFactor: 2 })).toEqual(new Set([36, 82]));
  expect(sizesOf({ potFactor: 2, allIn: 90 })).toEqual(new Set([36, 90]));
});

test('beyond the solve he calls with what wins often enough for the price, and never bets', () => {
  // The holdings below depend on this flop: Ks Qs makes a flush with its three spades, while 6d 5h
  // has not even a pair.
  expect(deal().board.slice(0, 3)).toEqual(['As', '9s', '4s']);
  // The pot of 255 is 55 plus the bet of 200. Calling 200 needs to win 200 of 455, about 44%;
  // calling 2 needs less than 1%.
  const answers = (villain: DrilledHand['cards']['villain'], toCall: number) =>
    turnAfter(200, { pot: 255, toCall })(villain); // nearly four times the pot: the solve has nothing like it
  expect(answers(['Ks', 'Qs'], 200)).toBe('call');
  expect(answers(['6d', '5h'], 200)).toBe('fold');
  expect(answers(['6d', '5h'], 2)).toBe('call');
  // With nothing to pay "call" is a check, so even the flush doesn't bet here.
  expect(answers(['Ks', 'Qs'], 0)).toBe('call');
});
