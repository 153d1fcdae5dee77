import { readdirSync } from 'node:fs';
import { ensureBrowser } from './browser';
import { runScript } from './run';

/** Runs every benchmark, or those whose path contains one of the given words, one after the other. */
const words = process.argv.slice(2);
const folders = readdirSync('.', { withFileTypes: true }).filter(entry => entry.isDirectory());
const benches = folders
  .filter(({ name }) => name !== 'node_modules' && name !== 'build')
  .flatMap(({ name }) => readdirSync(name, { recursive: true, encoding: 'utf8' }).map(file => `${name}/${file}`))
  .filter(file => file.endsWith('.bench.ts') && (words.length === 0 || words.some(word => file.includes(word))));

const env = { OSTELVAN_BROWSER: await ensureBrowser() };
for (const bench of benches.sort()) {
  const code = await runScript(bench, env);
  if (code !== 0) process.exitCode = code;
}
