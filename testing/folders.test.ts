import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { dirname, join, normalize, sep } from 'node:path';
import { expect, test } from 'vitest';

/** In a strict order: each imports only those before it. */
const PURE = [
  'figures',
  'words',
  'poker',
  'reading',
  'betting',
  'handHistory',
  'classification',
  'insights',
  'solver',
  'study',
  'drills',
  'readWorker',
  'reads',
];

/** Which folders the files of a folder may import, itself aside. */
const MAY_IMPORT: Record<string, string[]> = {
  ...Object.fromEntries(PURE.map((folder, place) => [folder, PURE.slice(0, place)])),
  betting: [],
  solver: ['poker'], // whoever changes what it computes with counts its version up
  bridge: PURE,
  desktop: [...PURE, 'bridge', 'package.json'], // knows the application's version
  interface: [...PURE, 'bridge'],
  localService: [...PURE, 'bridge', 'package.json'],
};

/**
 * The floors of `interface/`, top to bottom. A folder imports lower floors, and its neighbours through their front file,
 * `index.ts`. Put a new folder on the lowest floor that has all it needs.
 */
const FLOORS = {
  app: ['app'],
  screens: [
    'dashboard',
    'analyze',
    'archive',
    'session',
    'hands',
    'handDetail',
    'players',
    'fieldManual',
    'leaks',
    'spots',
    'patternsPage',
    'planPage',
    'drills',
    'drillHistory',
    'spotTrainer',
    'fullHands',
    'settings',
    'onboarding',
  ],
  'a hand': [
    'dossiers',
    'poolReads',
    'patternReview',
    'heroCockpit',
    'handReview',
    'drillSpots',
    'notes',
    'reads',
    'study',
    'widgets',
    'decisionPanel',
    'table',
    'coach',
    'drillReview',
  ],
  knowledge: [
    'replay',
    'solves',
    'solveReads',
    'studyRuns',
    'drillPlay',
    'chat',
    'sessions',
    'imports',
    'account',
    'service',
    'analytics',
    'progress',
    'avatars',
    'opponents',
    'patterns',
    'trainingPlan',
    'caseFiles',
    'handTags',
    'updates',
  ],
  kit: ['questions', 'commands', 'toasts', 'pieces', 'charts', 'look', 'kit'],
};

/**
 * The subjects of `desktop/`, and which others each may import. The files beside these folders are open to all and import any:
 * the script of each process, and what several subjects need, such as the types in `services.ts` and `workerMessages.ts`.
 */
const SUBJECTS: Record<string, string[]> = {
  main: ['processes', 'analytics', 'outside', 'database', 'platform'],
  handlers: ['outside', 'processes', 'import', 'analytics', 'database', 'platform'],
  outside: ['processes', 'import', 'database', 'platform'],
  processes: ['import', 'platform'],
  import: ['analytics', 'database'],
  analytics: ['database'],
  database: [],
  platform: [],
};

/**
 * The floors of `localService/`, top to bottom. A folder imports lower floors alone. The files beside these folders start
 * everything: nobody imports them.
 */
const SERVICE_FLOORS = [
  ['sessions', 'coach', 'drillPlay'],
  ['trainingPlan'],
  ['patterns'],
  ['drills'],
  ['hands'],
  ['solving'],
  ['judgedAnew'],
  ['ground'],
  ['tables'],
];

/** What lets a result depend on more than the arguments. */
const IMPURE = /\bfrom 'node:|\bnew Date\(\)|\bDate\.now\(|\bMath\.random\(|\bfetch\(|\b(window|document|process)\./;

const root = normalize(join(import.meta.dirname, '..'));
const isTest = (file: string) => /\.(test|long|bench|judge)\.tsx?$/.test(file);
const topFolder = (file: string) => file.split(sep)[0]!;

const sources = Object.keys(MAY_IMPORT)
  .flatMap(folder => sourceFilesBelow(folder))
  .map(file => ({ file, text: readFileSync(join(root, file), 'utf8') }));
const imports = sources
  .filter(({ file }) => !isTest(file))
  .flatMap(({ file, text }) => importedFiles(file, text).map(imported => ({ file, imported })));

test('every folder in the lists is there', () => {
  const listed = {
    interface: Object.values(FLOORS).flat(),
    desktop: Object.keys(SUBJECTS),
    localService: SERVICE_FLOORS.flat(),
  };
  const folders = Object.entries(listed).flatMap(([top, names]) => names.map(name => join(top, name)));
  expect(folders.filter(folder => !existsSync(join(root, folder)))).toEqual([]);
});

test('every folder imports only what it may', () => {
  expect(imports.length).toBeGreaterThan(0);
  const wrongWays = imports.filter(({ file, imported }) => !isAllowed(file, imported));
  expect(wrongWays.map(({ file, imported }) => `${file} imports ${imported}`)).toEqual([]);
});

/** Two folders that import each other are one folder with a wall through it. A folder and what lies in it are one anyway. */
test('no two folders of the page or of the study import each other', () => {
  const ways = imports
    .filter(({ file }) => ['interface', 'study'].includes(topFolder(file)))
    .map(({ file, imported }) => ({ from: dirname(file), to: folderOf(imported) }))
    .filter(({ from, to }) => !`${from}${sep}`.startsWith(to + sep) && !`${to}${sep}`.startsWith(from + sep));
  const mutual = ways.filter(way => ways.some(back => back.from === way.to && back.to === way.from));
  expect([...new Set(mutual.map(({ from, to }) => `${from} and ${to}`))]).toEqual([]);
});

/** Hands that are played by the rules prove what reads them, as long as it doesn't know the rules from the same place. */
test('of all that reads hand histories, only told hands know the rules of betting', () => {
  const users = imports.filter(({ imported }) => topFolder(imported) === 'betting').map(({ file }) => file);
  const readers = users.filter(file => topFolder(file) === 'handHistory');
  expect(readers.filter(file => !file.startsWith(join('handHistory', 'told')))).toEqual([]);
});

/** Who wants to understand one file of a circle has to read them all. What only a type needs makes none. */
test('no files import each other in a circle', () => {
  const importsOf = new Map(
    sources
      .filter(({ file }) => !isTest(file))
      .map(({ file, text }) => [file, importedFiles(file, withoutTypeImports(text)).map(fileOf)]),
  );
  const seen = new Set<string>();
  function findCircles(file: string, way: string[]): string[] {
    if (way.includes(file)) return [[...way.slice(way.indexOf(file)), file].join(' > ')];
    if (seen.has(file)) return [];
    seen.add(file);
    return (importsOf.get(file) ?? []).flatMap(next => findCircles(next, [...way, file]));
  }
  expect([...importsOf.keys()].flatMap(file => findCircles(file, []))).toEqual([]);
});

/** Their weights are as fixed as their code. They lie in files because megabytes of them are too many for a module. */
const READ_WEIGHTS = ['handHistory/told/reader/trained.ts', 'study/coach/question/trained.ts'].map(normalize);

test('pure folders and views know no clock, chance, network, window or file', () => {
  const impure = sources
    .filter(({ file }) => !isTest(file) && (PURE.includes(topFolder(file)) || file.endsWith('.view.ts')))
    .filter(({ text }) => IMPURE.test(withoutComments(text)))
    .map(({ file }) => file);
  expect(impure.sort()).toEqual(READ_WEIGHTS);
});

/** Only the platform layer knows how the window is made. */
test('the browser driver stays in the platform layer', () => {
  const users = sources.filter(({ file, text }) => !isTest(file) && text.includes("from 'puppeteer-core'"));
  expect(users.filter(({ file }) => !file.startsWith(join('desktop', 'platform'))).map(({ file }) => file)).toEqual([]);
});

/** Otherwise keys pressed over a table in a drawer would move the page's own, and its ranges would be of the wrong hand. */
test('what shows a hand follows the replay around it, whatever page it is on', () => {
  const pageStore = /\bimport [^;]*\b(replayStore|studyStore)\b[^;]* from/;
  const users = sources.filter(({ file, text }) => !isTest(file) && pageStore.test(text)).map(({ file }) => file);
  expect(users).not.toEqual([]);
  expect(users.filter(file => FLOORS['a hand'].includes(file.split(sep)[1]!))).toEqual([]);
});

/** On a Mac and on Windows "./replay" would find "Replay.tsx". */
test('no two modules beside each other differ only in capitals', () => {
  const names = sources.map(({ file }) => file.replace(/\.tsx?$/, '').toLowerCase());
  expect(names.filter((name, index) => names.indexOf(name) !== index)).toEqual([]);
});

function isAllowed(file: string, imported: string): boolean {
  const [from, to] = [topFolder(file), topFolder(imported)];
  if (from === 'interface' && to === 'interface') return isAllowedOnThePage(file, imported);
  if (from === 'desktop' && to === 'desktop') return isAllowedInDesktop(file, imported);
  if (from === 'localService' && to === 'localService') return isAllowedInService(file, imported);
  return from === to || MAY_IMPORT[from]!.includes(to);
}

function isAllowedInDesktop(file: string, imported: string): boolean {
  const [from, to] = [dirname(file), folderOf(imported)].map(folder => folder.split(sep)[1]);
  return !from || !to || from === to || (SUBJECTS[from] ?? []).includes(to);
}

function isAllowedInService(file: string, imported: string): boolean {
  const [from, to] = [dirname(file), folderOf(imported)].map(folder => folder.split(sep)[1]);
  if (!from || from === to) return true;
  const [own, other] = [from, to].map(folder => SERVICE_FLOORS.findIndex(folders => folders.includes(folder!)));
  if (own === -1) throw new Error(`localService/${from} has no floor: give it one in this test`);
  return other! > own!;
}

function isAllowedOnThePage(file: string, imported: string): boolean {
  const [, fromFolder, ...fromInside] = file.split(sep);
  const [, toFolder, ...toInside] = imported.split(sep);
  if (fromInside.length === 0 || fromFolder === toFolder) return true; // the page's first script belongs to no floor
  const steps = floorOf(toFolder!) - floorOf(fromFolder!);
  return steps > 0 || (steps === 0 && toInside.length === 0);
}

function floorOf(folder: string): number {
  const floor = Object.values(FLOORS).findIndex(folders => folders.includes(folder));
  if (floor === -1) throw new Error(`interface/${folder} has no floor: give it one in this test`);
  return floor;
}

const files = new Set(sources.map(({ file }) => file));
/** A front file is imported by the name of its folder. */
const folderOf = (imported: string) => (files.has(join(imported, 'index.ts')) ? imported : dirname(imported));

const fileOf = (imported: string) =>
  [`${imported}.ts`, `${imported}.tsx`, join(imported, 'index.ts')].find(file => files.has(file)) ?? imported;

function importedFiles(file: string, text: string): string[] {
  const paths = [...text.matchAll(/(?:\bfrom|\bimport|\bimport\()\s*'(\.[^']*)'/g)].map(([, path]) => path!);
  return paths.map(path => normalize(join(dirname(file), path)));
}

const withoutTypeImports = (text: string) => text.replace(/^(import|export) type [^;]* from '.*';$/gm, '');

function withoutComments(text: string): string {
  return text.replace(/\/\*[\s\S]*?\*\//g, '').replace(/(^|\s)\/\/.*$/gm, '');
}

function sourceFilesBelow(folder: string): string[] {
  return readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
    .filter(file => /\.tsx?$/.test(file))
    .map(file => join(folder, file));
}
