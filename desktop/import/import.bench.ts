/*
 * Measures how many hands per second an import process takes in, next to two floors: parsing the
 * same texts alone and storing their rows alone. measureFloors has to run first, since it also
 * writes the files that measureImport then imports. The databases and the files lie in one
 * temporary folder, which is removed even when a step throws.
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { processHands } from '../../handHistory/processHands';
import { reportBench } from '../../testing/benchmark';
import { generateLibrary } from '../../testing/hands/library';
import { startImportProcess } from '../../testing/importProcess';
import { createDatabaseService } from '../database/databaseService';
import { handRow } from '../database/handRow';

// About 1000 files. For a quick look, name fewer hands on the command line.
const HANDS = Number(process.argv[2] ?? 200_000);

console.info = () => {};
const root = mkdtempSync(join(tmpdir(), 'ostelvan-bench-'));
const folder = join(root, 'hands');
try {
  mkdirSync(folder);
  const { parseMs, storeMs, files } = measureFloors();
  const { importMs, memoryMb } = await measureImport();
  // With 200,000 hands, 4,000 ms make 50,000 hands a second.
  const perSecond = (ms: number) => (HANDS * 1000) / ms;
  const value = perSecond(importMs);
  const name = `import ${HANDS.toLocaleString('en')} hands in ${files} files`;
  reportBench(name, { value, unit: 'hands/s', floor: perSecond(parseMs), floorName: 'reading them alone' });
  reportBench(name, { value, unit: 'hands/s', floor: perSecond(storeMs), floorName: 'storing them alone' });
  console.log(`memory of the import process at the end: ${memoryMb.toFixed(0)} MB`);
} finally {
  rmSync(root, { recursive: true });
}

/** Writes the files, and reads and stores their hands in the shortest way. */
function measureFloors() {
  const database = createDatabaseService(join(root, 'floor.db'));
  database.initialize();
  let [parseMs, storeMs, files] = [0, 0, 0];
  for (const { name, text } of generateLibrary({ seed: 1, hands: HANDS, rooms: ['pokerstars'] })) {
    writeFileSync(join(folder, name), text);
    files++;
    const startedMs = performance.now();
    const records = processHands(text);
    parseMs += performance.now() - startedMs;

    // One session for each file, with the file's running number in all three columns; handRow gets
    // the same number.
    database
      .getDb()
      .prepare('INSERT INTO sessions (id, local_id, filename) VALUES (@files, @files, @files)')
      .run({ files });
    const rows = records.map((record, index) => handRow(record, files, index));
    // Taken only after the rows are made, so that neither floor includes handRow or the insert of
    // the session.
    const parsedMs = performance.now();
    database.insertHandsBatch(rows);
    storeMs += performance.now() - parsedMs;
  }
  database.close();
  return { parseMs, storeMs, files };
}

async function measureImport() {
  const worker = await startImportProcess(join(root, 'ostelvan.db'));
  const startedMs = performance.now();
  const { successfulImports } = await worker.call('importFiles', [folder], 'stars');
  const importMs = performance.now() - startedMs;
  // An import that took nothing in would otherwise count as a very fast one.
  if (successfulImports === 0) throw new Error('Nothing was imported');
  // ps answers in kilobytes, so 204,800 become 200 MB. It has to be asked before the process
  // stops.
  const memoryMb = Number(execFileSync('ps', ['-o', 'rss=', '-p', String(worker.pid)])) / 1024;
  await worker.stop();
  return { importMs, memoryMb };
}
