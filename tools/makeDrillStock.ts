import { writeFileSync } from 'node:fs';
import { type DrillLine, flopOfLine } from '../drills/drillLines';
import { STOCK_FLOPS } from '../drills/stockFlops';
import { EQUITIES_FILE, packEquities } from '../localService/drills/jams';
import { readStock, type StockedFlop, writeStock } from '../localService/drills/stock';
import { openArtifact, packSolve } from '../localService/solving/packedSolve';
import { flopNameOf, solveKeyOf } from '../localService/solving/solveKeys';
import { openSolver } from '../localService/solving/solver';
import { preflopEquities } from './preflopEquities';

/**
 * Solves what the stock of drilled flops lacks, and drops what the charts, sizes or solver of today no longer ask for. With
 * "equities" it works out the chances before the flop anew, too: they never change.
 */
if (process.argv.includes('equities')) writeFileSync(EQUITIES_FILE, packEquities(preflopEquities()));

const known = new Map(readStock().map(flop => [flop.solveKey, flop]));
const stock: StockedFlop[] = [];
const solver = openSolver();
for (const [lineName, flops] of Object.entries(STOCK_FLOPS) as [DrillLine, readonly string[]][]) {
  const problems = flops.map(flop => flopOfLine(lineName, flop.match(/../g)!).problem);
  const line = solveKeyOf(problems[0]!);
  for (const problem of problems) {
    const solveKey = solveKeyOf(problem);
    const { board, stackChips } = problem;
    const old = known.get(solveKey);
    if (!old) console.log(`${lineName} ${board.join('')} ...`);
    const artifact = old?.artifact ?? packSolve(openArtifact((await solver.solve(problem, { solveKey })).artifact));
    const artifactBytes = old?.artifactBytes ?? JSON.stringify(openArtifact(artifact)).length;
    const flop = { solveKey, line, name: flopNameOf(problem), stackChips, board, artifact, artifactBytes };
    stock.push(flop);
    known.set(solveKey, flop);
    if (!old) writeStock([...known.values()]); // what breaks off goes on from here
  }
}
solver.end();
writeStock(stock);
