import { expect, test } from 'vitest';
import { type DrillLine, flopOfLine } from '../../drills/drillLines';
import { STOCK_FLOPS } from '../../drills/stockFlops';
import { solveKeyOf } from '../solving/solveKeys';
import { readStock } from './stock';

/** Charts, bet sizes and solver make the keys. Whoever changes one makes the stock anew, or a fresh computer has nothing to deal. */
test.each(Object.entries(STOCK_FLOPS))('the flops of %s are found (if not: npm run stock)', (line, flops) => {
  const stocked = new Set(readStock().map(({ solveKey }) => solveKey));
  const missing = flops.filter(
    flop => !stocked.has(solveKeyOf(flopOfLine(line as DrillLine, flop.match(/../g)!).problem)),
  );
  expect(missing).toEqual([]);
});
