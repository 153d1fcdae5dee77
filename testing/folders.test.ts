import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, normalize, sep } from 'node:path';
import { expect, test } from 'vitest';

const PURE = ['poker', 'handHistory', 'classification', 'insights'];

/** Which folders the files of a folder may import, itself aside. The longest name that fits a file decides. */
const MAY_IMPORT: Record<string, string[]> = {
  ...Object.fromEntries(PURE.map(folder => [folder, PURE])),
  bridge: PURE,
  desktop: [...PURE, 'bridge', 'package.json'], // knows the application's version
  interface: [...PURE, 'bridge'],
  localService: PURE,
};

/** Folders whose results depend on nothing but their arguments. */
const IMPURE = /\bfrom 'node:|\bnew Date\(\)|\bDate\.now\(|\bMath\.random\(|\bfetch\(|\b(window|document|process)\./;

const root = normalize(join(import.meta.dirname, '..'));
const isTest = (file: string) => /\.(test|long|bench)\.tsx?$/.test(file);
const topFolder = (file: string) => file.split(sep)[0]!;

const sources = Object.keys(MAY_IMPORT)
  .flatMap(folder => sourceFilesBelow(folder))
  .map(file => ({ file, text: readFileSync(join(root, file), 'utf8') }));

test('every folder imports only what it may', () => {
  expect(sources.length).toBeGreaterThan(0);
  const wrongWays = sources
    .filter(({ file }) => !isTest(file))
    .flatMap(({ file, text }) =>
      importedFiles(file, text)
        .filter(imported => !isAllowed(file, imported))
        .map(imported => `${file} imports ${imported}`),
    );
  expect(wrongWays).toEqual([]);
});

test('pure folders know no clock, chance, network, window or file', () => {
  const impure = sources
    .filter(({ file }) => !isTest(file) && PURE.includes(topFolder(file)))
    .filter(({ text }) => IMPURE.test(withoutComments(text)))
    .map(({ file }) => file);
  expect(impure).toEqual([]);
});

/** Only the platform layer knows how the window is made. */
test('the browser driver stays in the platform layer', () => {
  const users = sources.filter(({ file, text }) => !isTest(file) && text.includes("from 'puppeteer-core'"));
  expect(users.filter(({ file }) => !file.startsWith(join('desktop', 'platform'))).map(({ file }) => file)).toEqual([]);
});

function isAllowed(file: string, imported: string): boolean {
  const [from, to] = [topFolder(file), topFolder(imported)];
  if (from === 'interface' && to === 'interface') return isAllowedBetweenScreens(file, imported);
  return from === to || MAY_IMPORT[from]!.includes(to);
}

/** A screen uses the frame, the table, and of another screen only its front file. */
function isAllowedBetweenScreens(file: string, imported: string): boolean {
  const [, fromScreen] = file.split(sep);
  const [, toScreen, ...inside] = imported.split(sep);
  if (fromScreen === toScreen || inside.length === 0) return true;
  return toScreen === 'app' || toScreen === 'table' || inside.join('/') === 'index';
}

function importedFiles(file: string, text: string): string[] {
  const paths = [...text.matchAll(/(?:\bfrom|\bimport|\bimport\()\s*'(\.[^']*)'/g)].map(([, path]) => path!);
  return paths.map(path => normalize(join(dirname(file), path)));
}

function withoutComments(text: string): string {
  return text.replace(/\/\*[\s\S]*?\*\//g, '').replace(/(^|\s)\/\/.*$/gm, '');
}

function sourceFilesBelow(folder: string): string[] {
  try {
    return readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
      .filter(file => /\.tsx?$/.test(file))
      .map(file => join(folder, file));
  } catch {
    return []; // a folder whose subject is not built yet
  }
}
