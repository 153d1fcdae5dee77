import { readFileSync, rmSync } from 'node:fs';
import { ensureBrowser } from './browser';
import { build } from './build';
import { run } from './run';

const RESULTS = 'build/tests.json';

/** Everything that must hold before a change lands, the quickest answers first. */
const browser = await ensureBrowser();
const checks = await Promise.all([tool('typescript/bin/tsc'), tool('@biomejs/biome/bin/biome', 'check'), build()]);
if (checks.some(code => code)) process.exit(1);

rmSync(RESULTS, { force: true });
const failed = await tool(
  'vitest/vitest.mjs',
  ...['run', '--project', 'unit', '--project', 'window'],
  ...['--reporter', 'default', '--reporter', 'json', '--outputFile.json', RESULTS],
);
const { numPassedTests, numFailedTests, numPendingTests } = JSON.parse(readFileSync(RESULTS, 'utf8'));
console.log(`${numPassedTests} passed, ${numFailedTests} failed, ${numPendingTests} skipped`);
process.exitCode = failed;

function tool(file: string, ...args: string[]) {
  return run(process.execPath, [`node_modules/${file}`, ...args], { OSTELVAN_BROWSER: browser });
}
