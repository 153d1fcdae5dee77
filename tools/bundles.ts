import { join, parse } from 'node:path';
import { type BuildOptions, build as bundle } from 'esbuild';
import { build as buildPage } from 'vite';
import { TABLE_CHANGES } from '../localService/tables/updateTables';

const root = join(import.meta.dirname, '..');

/** Makes everything that the application runs, all at once. */
export const makeBundles = () =>
  Promise.all([
    makeProcesses(),
    makeLocalService(),
    makePageScript(),
    buildPage({ configFile: join(root, 'vite.config.ts'), logLevel: 'warn' }),
  ]);

const FOR_NODE = {
  bundle: true,
  // These bring native parts or programs, or serve the development alone. The rest starts much quicker from one file.
  external: ['better-sqlite3', '@napi-rs/keyring', 'tesseract.js', 'open', 'esbuild', 'vite'],
  banner: {
    // Some packages still call `require`, which modules lack.
    js: "import { createRequire as makeRequire } from 'node:module'; const require = makeRequire(import.meta.url);",
  },
  platform: 'node',
  format: 'esm',
  target: 'node20',
  sourcemap: true,
} satisfies BuildOptions;

/** The main process and its background processes. */
const makeProcesses = () =>
  bundle({
    ...FOR_NODE,
    entryPoints: ['main', 'application', 'importWorker', 'importThread', 'queryWorker'].map(name =>
      join(root, 'desktop', `${name}.ts`),
    ),
    outdir: join(root, 'build/desktop'),
    splitting: true,
    // We start the browser ourselves. What the driver brings along for that is three times as large as all the rest.
    alias: { 'puppeteer-core': 'puppeteer-core/lib/esm/puppeteer/puppeteer-core-browser.js' },
  });

/** The weights of a trained reader began as somebody else's. Whoever gets them gets their licence and what was changed, too. */
const withLicense = (weights: string) => ['.bin', '.license.txt', '.notice.txt'].map(ending => weights + ending);

/** A test may want a service of its own. Its `folder` must lie in this checkout to find the packages. */
export const makeLocalService = (folder = join(root, 'build/localService')) =>
  bundle({
    ...FOR_NODE,
    entryPoints: [
      'main.ts',
      'solving/solverProcess.ts',
      'solving/solverThread.ts',
      'solving/studyThread.ts',
      'sessions/readingThread.ts',
      'hands/told/pictureThread.ts',
      'hands/told/textThread.ts',
      ...withLicense('../handHistory/told/reader/toldReader'),
      ...withLicense('../study/coach/question/questionReader'),
      'drills/stock.bin',
      'solving/preflopEquities.bin',
      ...TABLE_CHANGES.map(name => `tables/${name}`),
    ].map(file => ({ in: join(root, 'localService', file), out: parse(file).name })),
    loader: { '.sql': 'copy', '.bin': 'copy', '.txt': 'copy' },
    outdir: folder,
  });

/** The script that gives the page its bridge. It runs before the page's own modules, so it is one classic script. */
const makePageScript = () =>
  bundle({
    entryPoints: [join(root, 'desktop/platform/pageScript.ts')],
    outdir: join(root, 'build/desktop'),
    bundle: true,
    platform: 'browser',
    format: 'iife',
  });
