import { cpSync, existsSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build as bundle } from 'esbuild';
import { build as buildPage } from 'vite';

const root = join(import.meta.dirname, '..');
const STAMP = join(root, 'build', '.built');
const NOT_BUILT = new Set(['node_modules', 'build', 'testing', 'samples', '.git', '.ci', '.browser']);

/** Builds the application into `build/`, unless nothing has changed since it was last built. */
export async function build() {
  if (existsSync(STAMP) && newestChangeMs(root) <= statSync(STAMP).mtimeMs) return;
  const startedMs = Date.now();
  rmSync(STAMP, { force: true });
  await Promise.all([
    buildProcesses(),
    buildLocalService(),
    buildPageScript(),
    buildPage({ configFile: join(root, 'vite.config.ts'), logLevel: 'warn' }),
  ]);
  cpSync(join(root, 'desktop/services/migrations'), join(root, 'build/desktop/migrations'), { recursive: true });
  writeFileSync(STAMP, '');
  console.log(`Built in ${((Date.now() - startedMs) / 1000).toFixed(1)} s`);
}

const FOR_NODE = {
  bundle: true,
  packages: 'external', // some are native, and Node.js finds them
  platform: 'node',
  format: 'esm',
  target: 'node20',
  sourcemap: true,
} as const;

/** The main process and its background processes. */
function buildProcesses() {
  const processes = ['main', 'importWorker', 'importThread', 'queryWorker'].map(name =>
    join(root, 'desktop', `${name}.ts`),
  );
  return bundle({
    entryPoints: processes.filter(file => existsSync(file)),
    outdir: join(root, 'build/desktop'),
    splitting: true,
    ...FOR_NODE,
  });
}

function buildLocalService() {
  return bundle({
    entryPoints: [join(root, 'localService/main.ts')],
    outdir: join(root, 'build/localService'),
    ...FOR_NODE,
  });
}

/** The script that gives the page its bridge. It runs before the page's own modules, so it is one classic script. */
function buildPageScript() {
  return bundle({
    entryPoints: [join(root, 'desktop/platform/pageScript.ts')],
    outdir: join(root, 'build/desktop'),
    bundle: true,
    platform: 'browser',
    format: 'iife',
  });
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
