/*
 * Fills the stock in two passes over one list. First come the flops of each line, then the later
 * streets, each drawn from solves that already stand in `stock`. So an entry of `STOCK_STREETS`
 * has to follow the one that it continues. `known` is what the last run left, and a solve found
 * there is taken over instead of being made again.
 */
import { writeFileSync } from 'node:fs';
import { drawNextStreet } from '../drills/drawFromSolve';
import { type DrillLine, flopOfLine } from '../drills/drillLines';
import { BOARDS_FOR_EACH_STREET, STOCK_FLOPS, STOCK_STREETS } from '../drills/stockFlops';
import { lineNameOf, readStock, type StockedBoard, writeStock } from '../localService/drills/stock';
import { EQUITIES_FILE, packEquities } from '../localService/solving/allIns';
import { openArtifact, packSolve } from '../localService/solving/packedSolve';
import { flopNameOf, solveKeyOf } from '../localService/solving/solveKeys';
import { openSolver } from '../localService/solving/solver';
import type { Card } from '../poker/cards';
import type { StreetProblem } from '../solver/street';
import { preflopEquities } from './preflopEquities';

/**
 * Solves what the stock of drilled boards lacks, and drops what the charts, sizes or solver of today no longer ask for. With
 * "equities" it works out the chances before the flop anew, too: they never change.
 */
if (process.argv.includes('equities')) writeFileSync(EQUITIES_FILE, packEquities(preflopEquities()));

/** Now and then chance finds no next street. For a line that is misspelt or never played it doesn't find one at all. */
const TRIES_FOR_EACH_SOLVE = 20;
const known = readStock();
const stock: StockedBoard[] = [];
const solver = openSolver();

async function add(
  problem: StreetProblem,
  { codes, parents, ...place }: { codes: string[]; parents: string[]; line: string; before: string[] },
) {
  const solveKey = solveKeyOf(problem);
  // The last key is that of the board itself, those before it are its parents'. What is found goes
  // over as the same object, which lets the set below drop doubles.
  const old = known.find(({ solveKeys }) => solveKeys.at(-1) === solveKey);
  if (old) return void stock.push(old);
  console.log(problem.board.join(''), ...codes);
  const artifact = packSolve(openArtifact((await solver.solve(problem, { solveKey })).artifact));
  stock.push({
    ...place,
    board: problem.board,
    codes,
    solveKeys: [...parents, solveKey],
    stackChips: problem.stackChips,
    flopName: parents.length === 0 ? flopNameOf(problem) : null,
    artifact,
    artifactBytes: JSON.stringify(openArtifact(artifact)).length,
  });
  writeStock([...new Set([...known, ...stock])]); // a run that was broken off goes on from here
}

for (const [lineName, flops] of Object.entries(STOCK_FLOPS) as [DrillLine, readonly string[]][]) {
  // A flop is written as its cards in a row, two characters each: "AhKd2c" becomes "Ah", "Kd",
  // "2c".
  const problems = flops.map(flop => flopOfLine(lineName, flop.match(/../g)!).problem);
  const line = lineNameOf(lineName, []);
  for (const problem of problems) await add(problem, { line, before: [], codes: [], parents: [] });
}

const onStreet = (boards: StockedBoard[], line: string, before: string[]) =>
  boards.filter(board => board.line === line && board.before.join('/') === before.join('/'));
for (const { line: lineName, before, chosen = [] } of STOCK_STREETS) {
  const line = lineNameOf(lineName, before);
  // The last key but one is that of the parent. A board whose parent has left the stock goes too,
  // even if it could still be solved.
  const old = onStreet(known, line, before).filter(({ solveKeys }) =>
    stock.some(board => board.solveKeys.at(-1) === solveKeys.at(-2)),
  );
  stock.push(...old);
  const earlier = before.slice(0, -1);
  const parents = onStreet(stock, lineNameOf(lineName, earlier), earlier);
  async function addNext({ artifact, codes, solveKeys }: StockedBoard, card?: Card) {
    const drawn = drawNextStreet(openArtifact(artifact), before.at(-1)!, Math.random, card);
    if (drawn) await add(drawn.problem, { line, before, codes: [...codes, ...drawn.codes], parents: solveKeys });
  }
  // Goes round the parents from where the kept boards end: with 3 kept and 5 parents it tries
  // parents 3, 4, 0, 1 and so on, and gives up after 100 draws. Without parents it throws at once,
  // before the remainder by zero is taken.
  for (let place = old.length; onStreet(stock, line, before).length < BOARDS_FOR_EACH_STREET; place++) {
    if (place >= old.length + TRIES_FOR_EACH_SOLVE * parents.length)
      throw new Error(
        `makeDrillStock: too few of ${parents.length} solves of ${lineName} lead to "${before.join('/')}"`,
      );
    await addNext(parents[place % parents.length]!);
  }
  for (const board of chosen) {
    const isStocked = onStreet(stock, line, before).some(stocked => stocked.board.join('') === board);
    // The board before is the beginning of the chosen one: "AhKd2c7s" needs the solve of "AhKd2c",
    // and "7s" is the card to be dealt.
    const parent = parents.find(earlier => board.startsWith(earlier.board.join('')));
    if (!parent) throw new Error(`makeDrillStock: no solve of ${lineName} leads to ${board}`);
    if (!isStocked) await addNext(parent, board.slice(-2));
  }
}
solver.end();
// Only now do the boards that nothing asked for disappear; until here each writing kept all of
// `known`.
writeStock(stock);
