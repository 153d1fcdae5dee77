import { readFileSync, rmSync } from 'node:fs';
import { hasKeyring } from '../testing/keyring';
import { ensureBrowser } from './browser';
import { build } from './build';
import { installPackages } from './packages';
import { runTool } from './run';

const RESULTS = 'build/tests.json';

/**
 * Everything that must hold before a change lands, the quickest answers first. With words, only the test files whose path
 * contains one of them.
 */
const words = process.argv.slice(2);
const env = { OSTELVAN_BROWSER: await ensureBrowser() };
if (!hasKeyring) installPackages('dbus', 'gnome-keyring');
const checks = await Promise.all([
  runTool('typescript/bin/tsc'),
  runTool('@biomejs/biome/bin/biome', ['check']),
  build(),
]);
if (checks.some(code => code)) process.exit(1);

rmSync(RESULTS, { force: true });
const projects = ['--project', 'unit', '--project', 'window', '--project', 'solving'];
const reports = ['--reporter', 'default', '--reporter', 'json', '--outputFile.json', RESULTS];
process.exitCode = await runTool('vitest/vitest.mjs', ['run', ...words, ...projects, ...reports], env);
const { numPassedTests, numFailedTests, numPendingTests } = JSON.parse(readFileSync(RESULTS, 'utf8'));
console.log(`${numPassedTests} passed, ${numFailedTests} failed, ${numPendingTests} skipped`);
