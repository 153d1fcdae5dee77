/*
 * Holds the stored stock against what the code makes today: the keys of its flops, the chains of
 * its later streets and the sizes of advised bets. Failing keys, boards or actions are gathered in
 * lists that must be empty, so a failure names them.
 */
import { expect, test } from 'vitest';
import { type DrillLine, flopOfLine } from '../../drills/drillLines';
import { BOARDS_FOR_EACH_STREET, STOCK_FLOPS, STOCK_STREETS } from '../../drills/stockFlops';
import { actionSizeOf, isBetOrRaise } from '../../poker/actionCodes';
import { choiceAt } from '../../study/grading';
import { openArtifact } from '../solving/packedSolve';
import { solveKeyOf } from '../solving/solveKeys';
import { lineNameOf, readStock } from './stock';

const stock = readStock();
const flopKeys = (line: DrillLine) =>
  STOCK_FLOPS[line].map(flop => solveKeyOf(flopOfLine(line, flop.match(/../g)!).problem));

/** Charts, bet sizes and solver make the keys. Whoever changes one runs `npm run stock`, or a fresh computer has nothing to deal. */
test.each(Object.keys(STOCK_FLOPS))('the stock has the flops of %s as they would be solved today', line => {
  const stocked = new Set(stock.flatMap(({ solveKeys }) => solveKeys));
  expect(flopKeys(line as DrillLine).filter(key => !stocked.has(key))).toEqual([]);
});

test('every later street of the stock continues one of its solves', () => {
  const keys = new Set(stock.map(({ solveKeys }) => solveKeys.at(-1)));
  // A board's last key stands for its own solve, so a board with three keys passes when the first
  // two are last keys of other boards.
  expect(stock.filter(({ solveKeys }) => solveKeys.some(key => !keys.has(key)))).toEqual([]);
  for (const { line, before, chosen = [] } of STOCK_STREETS) {
    const name = lineNameOf(line, before);
    // All later streets of a line share one name, since `lineNameOf` only asks whether `before` is
    // empty; `before` itself tells them apart.
    const own = stock.filter(board => board.line === name && board.before.join('/') === before.join('/'));
    expect(own).toHaveLength(BOARDS_FOR_EACH_STREET + chosen.length);
  }
});

test('no hand is advised to bet or raise three pots on any flop of the stock', () => {
  const flops = stock.filter(({ board }) => board.length === 3);
  const tooLarge = flops.flatMap(({ artifact }) => {
    const { board, nodes } = openArtifact(artifact).viewer;
    return nodes.flatMap(({ menu, history, combos, pot, stack_oop, stack_ip }) => {
      const toCall = Math.abs(stack_oop - stack_ip);
      const faced = toCall > 0 ? actionSizeOf(history.at(-1)!) : 0;
      const advised = new Set(
        Object.values(combos).flatMap(hands => hands.map(hand => choiceAt(menu, hand.frequencies))),
      );
      // Only the part above the faced bet counts, against three times the pot after a call. With a
      // pot of 150, 50 to call and a faced size of 50, the limit is 600: a size of 650 passes, 651
      // is listed.
      const isTooLarge = (code: string) => isBetOrRaise(code) && actionSizeOf(code) - faced > 3 * (pot + toCall);
      return [...advised].filter(isTooLarge).map(code => [...board, ...history, code].join(' '));
    });
  });
  // Without the count an empty stock would pass, as it has no large bets either.
  expect([flops.length, tooLarge]).toEqual([60, []]);
});
