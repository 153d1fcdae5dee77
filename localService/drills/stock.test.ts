import { expect, test } from 'vitest';
import { type DrillLine, flopOfLine } from '../../drills/drillLines';
import { BOARDS_FOR_EACH_STREET, STOCK_FLOPS, STOCK_STREETS } from '../../drills/stockFlops';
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
  expect(stock.filter(({ solveKeys }) => solveKeys.some(key => !keys.has(key)))).toEqual([]);
  for (const { line, before, chosen = [] } of STOCK_STREETS) {
    const name = lineNameOf(line, before);
    const own = stock.filter(board => board.line === name && board.before.join('/') === before.join('/'));
    expect(own).toHaveLength(BOARDS_FOR_EACH_STREET + chosen.length);
  }
});
