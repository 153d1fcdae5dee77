import { readFileSync, writeFileSync } from 'node:fs';
import { readLines } from '../../handHistory/told/reader';
import { bestOf, doubtsOf } from '../../handHistory/told/reader/chooseReading';
import { loadNetwork } from '../../reading/network';
import type { Fact } from './align';
import { differences } from './differences';

/** For fitDoubts.py: what speaks against each reading, and whether it is right. `writeDoubts.ts WEIGHTS OUT FILE...`, of texts that nobody has learned from. */
const [weights, out, ...files] = process.argv.slice(2);
const network = loadNetwork(readFileSync(weights!));
const rows: { doubts: number[]; isRight: boolean }[] = [];
for (const fact of files.flatMap(file => JSON.parse(readFileSync(file, 'utf8')) as Fact[])) {
  const options = readLines(network, fact.text);
  const best = bestOf(options);
  if (!best) continue;
  rows.push({
    doubts: doubtsOf(best, options),
    isRight: !fact.asks && differences(fact, best.played).length === 0,
  });
}
writeFileSync(out!, JSON.stringify(rows));
console.log(`${rows.filter(({ isRight }) => isRight).length} of ${rows.length} right`);
