import { cpSync, existsSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const root = join(import.meta.dirname, '..');
const STAMP = join(root, 'build', '.built');
const NOT_BUILT = new Set(['node_modules', 'build', 'testing', 'samples', '.git', '.ci', '.browser']);

/** Builds the application into `build/`, unless nothing has changed since it was last built. */
export async function build() {
  if (existsSync(STAMP) && newestChangeMs(root) <= statSync(STAMP).mtimeMs) return;
  const startedMs = Date.now();
  rmSync(STAMP, { force: true });
  // Only here: most starts have nothing to build, and its tools take their time to load.
  const { makeBundles } = await import('./bundles');
  await makeBundles();
  cpSync(join(root, 'desktop/database/migrations'), join(root, 'build/desktop/migrations'), {
    recursive: true,
    // Without one, Node.js 22 ends without a word on Windows where a folder's name has an accent.
    filter: () => true,
  });
  writeFileSync(STAMP, '');
  console.log(`Built in ${((Date.now() - startedMs) / 1000).toFixed(1)} s`);
}

/** Folders count too: their time changes when a file in them is deleted. */
function newestChangeMs(path: string): number {
  const { mtimeMs } = statSync(path);
  if (path !== root && !statSync(path).isDirectory()) return mtimeMs;
  const inside = readdirSync(path).filter(name => !NOT_BUILT.has(name));
  const times = inside.map(name => newestChangeMs(join(path, name)));
  return Math.max(path === root ? 0 : mtimeMs, ...times);
}

if (process.argv[1] === import.meta.filename) await build();
