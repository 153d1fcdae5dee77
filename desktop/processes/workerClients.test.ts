/*
 * Runs the import and query clients against real child processes, whose scripts are written into a
 * temporary folder. A call's first argument chooses what the process does: answer, fail, block,
 * exit or send events. Each script notes the messages it hears in a file beside it, so the tests
 * can check both what the clients return and what they sent. The import client and its collected
 * errors are shared variables, set anew for the tests that use them.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createImportWorkerClient, type ImportWorkerClient } from './importWorkerClient';
import { createQueryWorkerClient, QueryWorkerUnavailableError } from './queryWorkerClient';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
afterAll(() => rmSync(folder, { recursive: true }));

/** Does what each call's first argument says, and writes down what it hears. */
const SCRIPT = `
  import { appendFileSync, existsSync } from 'node:fs';
  const actions = {
    answer: (id, ms) => setTimeout(() => process.send({ type: 'result', id, ok: true, value: ms }), ms),
    blockUntil: (id, file) => {
      for (const untilMs = Date.now() + 20_000; Date.now() < untilMs && !existsSync(file); );
      actions.answer(id, 0);
    },
    fail: id => process.send({ type: 'result', id, ok: false, error: 'no such room' }),
    exit: () => process.exit(7),
    progress: id => {
      process.send({ type: 'event', name: 'classification-progress', data: { processed: 1, total: 9, active: true } });
      const data = { room: 'stars', filePath: '/hands/a.txt', filename: 'b.txt', reason: 'duplicate_hash', sessionId: 1, handCount: 7, total: 5 };
      process.send({ type: 'event', name: 'import-progress', data: { ...data, current: 0 } });
      for (const name of ['file-imported', 'file-imported', 'file-import-skipped']) {
        process.send({ type: 'event', name, data });
      }
      process.send({ type: 'event', name: 'import-progress', data: { ...data, current: 3 } });
      process.send({ type: 'result', id: 99, ok: true });
      actions.answer(id, 0);
    },
  };
  process.on('message', message => {
    appendFileSync(import.meta.filename + '.heard', message.type + ' ' + message.value + '\\n');
    if (message.type === 'init') process.send({ type: 'ready' });
    if (message.type === 'call') actions[message.args[0]](message.id, message.args[1]);
  });
  process.on('disconnect', () => process.exit());
`;

/**
 * A file of its own for each script keeps its `.heard` notes apart from those of other tests.
 */
function script(code = SCRIPT) {
  const file = join(folder, `${Math.random()}.mjs`);
  writeFileSync(file, code);
  return file;
}
const heardBy = (file: string) => readFileSync(`${file}.heard`, 'utf8').trim().split('\n');

let imports: ImportWorkerClient;
let errors: string[];
const onRestarted = vi.fn();
/**
 * The method name only satisfies the types. The script looks at the arguments alone: first the
 * action, then its value.
 */
const ask = (...args: unknown[]) => imports.call('scanFolder', ...(args as [string])) as Promise<unknown>;

beforeEach(() => {
  for (const method of ['warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  onRestarted.mockReset();
  errors = [];
});
afterEach(async () => {
  await imports?.stop();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

function startImports(file = script()) {
  imports = createImportWorkerClient(file, 'hands.db', onRestarted);
  imports.on('watcher-error', ({ room, error }) => errors.push(`${room}: ${error}`));
  return file;
}

test('matches answers with calls in any order, and tells only changes of the interactive flag', async () => {
  const file = startImports();
  // The three calls share one start, hence the single `init` below. The second answer arrives
  // before the first, and only the ids bring each to its caller.
  const answers = [ask('answer', 50), ask('answer', 0), ask('fail').catch((error: Error) => error.message)];
  expect(await Promise.all(answers)).toEqual([50, 0, 'no such room']);
  // The flag begins as false, so the first true is sent, the second is dropped, and false is sent
  // again.
  for (const value of [true, true, false]) imports.setInteractive(value);
  // Messages keep their order, so once this call is answered the flags before it are written down
  // and its events have arrived. It also sends a result with the id 99, which belongs to no call
  // and must be ignored.
  await ask('progress');
  expect(imports.getClassificationProgress()).toEqual({ processed: 1, total: 9, active: true });
  expect(heardBy(file).filter(line => !line.startsWith('call'))).toEqual([
    'init undefined',
    'interactive false',
    'interactive true',
    'interactive false',
  ]);
});

test('after a crash its calls fail, the page hears of it, and a new process works on', async () => {
  startImports();
  const ended = vi.fn();
  imports.on('bulk-import-complete', ended);
  await ask('progress');
  // The exit fails both open calls with the same message, also the one that would have answered
  // after five seconds.
  await expect(Promise.all([ask('answer', 5000), ask('exit')])).rejects.toThrow('Import worker exited (code 7)');
  expect(errors).toEqual(['all: Import process restarted']);
  expect(imports.getClassificationProgress().active).toBe(false);
  // Two imports of the same path add up to 7 + 7 = 14 hands in one entry, and the skipped file
  // makes a second. Progress stood at 3 of 5, so min(3, 2) = 2 count as successful and 5 - 2 = 3
  // as failed.
  expect(ended).toHaveBeenCalledExactlyOnceWith({
    success: true,
    totalFiles: 5,
    successfulImports: 2,
    failedImports: 3,
    results: [
      { success: true, filename: 'a.txt', sessionId: 1, handCount: 14 },
      { success: true, filename: 'b.txt', handCount: 0, reason: 'duplicate_hash', error: expect.any(String) },
      { success: false, filename: '3 of 5 files', handCount: 0, error: 'The import process ended' },
    ],
    errors: ['3 of 5 files: The import process ended'],
  });
  // This call starts the new process itself, without waiting for the restart timer. The timer
  // fires a second after the exit, finds the process there and only then calls `onRestarted`.
  expect(await ask('answer', 1)).toBe(1);
  await vi.waitFor(() => expect(onRestarted).toHaveBeenCalledOnce());
});

test('three quick exits in a row end the restarts, and one after a longer life starts the count anew', async () => {
  startImports();
  // Only the date is faked and stands still, so a process seems to live 0 ms unless the test moves
  // the clock. Real timers still run.
  vi.useFakeTimers({ toFake: ['Date'] });
  const crash = () => ask('exit').catch(() => {});
  await crash();
  await crash();
  // Makes sure that the third process has noted its starting time before the clock jumps past the
  // 30 seconds that count as quick.
  await ask('answer', 0);
  vi.setSystemTime(Date.now() + 40_000);
  for (let exit = 0; exit < 4; exit++) await crash();
  // Two quick exits, then one after 40 seconds that sets the count to 0, then three quick ones:
  // five restarts, and the sixth exit ends them. The cut takes off `all: Import process `, which
  // is 20 characters.
  expect(errors.map(error => error.slice(20))).toEqual([...Array(5).fill('restarted'), 'keeps crashing']);
  await expect(ask('answer', 0)).rejects.toThrow('Import process keeps crashing');
});

test('a long operation of the query process holds up no other', async () => {
  const queries = createQueryWorkerClient(script(), 'hands.db');
  const finished: string[] = [];
  const run = async (method: string, ...args: unknown[]) => {
    await queries.run('db', method, args);
    finished.push(method);
  };
  const released = join(folder, 'released');
  const other = run('getDashboardStats', 'answer', 0).then(() => writeFileSync(released, ''));
  // The long operation blocks its whole process until the file exists, and the file is written
  // only after the other operation has answered. So the order below holds only if the two run in
  // different processes.
  await Promise.all([run('scanExploits', 'blockUntil', released), other]);
  expect(finished).toEqual(['getDashboardStats', 'scanExploits']);
  await queries.stop();
});

test('a query process that can not start is asked once', async () => {
  const file = script(`
    import { appendFileSync } from 'node:fs';
    process.on('message', ({ type }) => {
      appendFileSync(import.meta.filename + '.heard', type + '\\n');
      process.send({ type: 'init-failed', error: 'disk full' });
    });
    process.on('disconnect', () => process.exit());
  `);
  const queries = createQueryWorkerClient(file, 'hands.db');
  for (const _ of [1, 2]) {
    // The first failure is remembered as the reason, so the second round is refused with the same
    // message and no process is started. That leaves one `init` in the notes.
    const failure = await queries.run('db', 'getHands', []).catch(error => error);
    expect(failure).toBeInstanceOf(QueryWorkerUnavailableError);
    expect(failure.message).toBe('disk full');
  }
  await queries.stop();
  expect(heardBy(file)).toEqual(['init']);
});
