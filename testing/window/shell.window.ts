/*
 * Runs the real application and tests what surrounds the page: the bridge, menus and keys, outside
 * programs, the window's bounds, and how the processes end. Small scripts in `folder`, which
 * stands first in PATH, take the place of the browser and the file dialog. The tests share `app`
 * and run in order. Those that stop it halfway start it again on the same `userData`, while from
 * the test with two signals onwards the application is left ended, so each later test starts its
 * own.
 */
import { spawn } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { hasEnded, type RunningApplication, startApplication } from '../application';
import { placeProgram } from '../programs';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const userData = join(folder, 'data');
const openedAddresses = join(folder, 'opened');
/**
 * `program` is hoisted and can be called here, but it reads `folder`, so this must stay below that
 * line. The browser script appends its first argument to a file, one address per line, which a
 * later test reads back.
 */
const env = {
  PATH: `${folder}:${process.env.PATH}`,
  DISPLAY: '',
  OSTELVAN_ISSUES_URL: 'https://example.com/report',
  BROWSER: program('browser', `echo "$1" >> ${openedAddresses}`),
};

let app: RunningApplication;
beforeAll(async () => {
  app = await startApplication({ userData, env });
});
// The last test leaves an application that has already ended, so `stop` is called here on a
// finished process.
afterAll(async () => {
  await app.stop();
  rmSync(folder, { recursive: true });
});

test('the bridge passes absent arguments, large answers and errors', async () => {
  const answers = await app.page.evaluate(async () => {
    const { sessionIntel, parser } = window.ostelvan;
    // The cast lets the test pass an undefined id. It changes nothing at run time, so the bridge
    // gets exactly these arguments.
    const getLocal = sessionIntel.getLocal as unknown as (
      id: unknown,
      options?: unknown,
    ) => Promise<{ sessionId: string }>;
    // An undefined id must give an answer without the key `sessionId`. The long id takes two bytes
    // a letter in UTF-8, 600,000 in all, and must come back as 300,000 letters, which fails if it
    // is cut or decoded wrongly. The last entry is 'string' if the call rejects with something
    // that has a message.
    return {
      hasId: 'sessionId' in (await getLocal(undefined, {})),
      large: (await getLocal('ä'.repeat(300_000))).sessionId.length,
      error: await parser.parseFile('/nowhere').catch((error: Error) => typeof error.message),
    };
  });
  expect(answers).toEqual({ hasId: false, large: 300_000, error: 'string' });
});

describe('menus and keys', () => {
  const heard = () => app.page.evaluate(() => (window as never as { heard: unknown[] }).heard);
  beforeEach(() =>
    app.page.evaluate(() => {
      // Each test adds listeners to the same page, and the earlier ones stay. They write into the
      // array of their own run, so replacing `window.heard` keeps a later test from hearing
      // everything twice.
      const heard: unknown[] = [];
      Object.assign(window, { heard });
      // An action is kept as the list of its arguments, a chosen menu item as the bare value. That
      // is why the tests expect `['import', 'file_menu']` but plain `'note'`.
      window.ostelvan.on('action', (...payload) => heard.push(payload));
      window.ostelvan.on('context-menu:click', item => heard.push(item));
      addEventListener('keydown', ({ key }) => heard.push(key));
    }),
  );

  test('"Import Hands..." reaches the page by click and by key, each with its source', async () => {
    await app.window.locator('::-p-text(File)').click();
    await app.window.locator('::-p-text(Import Hands...)').click();
    await vi.waitFor(async () => expect(await heard()).toEqual([['import', 'file_menu']]));
    await press('Control', 'o');
    // The keydown listener writes into the same list, so here the entry is looked for among others
    // instead of comparing the whole list.
    await vi.waitFor(async () => expect(await heard()).toContainEqual(['import', 'hotkey']));
  });

  test('a context menu answers the id of the chosen item, else its label', async () => {
    // "Note" has an id and must answer `note`, while "Tag" has none and must answer its label. The
    // disabled entry and the separator stand before them to show that they do not disturb the
    // choice.
    const items = [
      { label: 'Open', enabled: false },
      { type: 'separator' as const },
      { id: 'note', label: 'Note' },
      { label: 'Tag' },
    ];
    for (const label of ['Note', 'Tag']) {
      await app.page.evaluate(shown => window.ostelvan.contextMenu.show(shown), items);
      await app.window.locator(`::-p-text(${label})`).click();
    }
    await vi.waitFor(async () => expect(await heard()).toEqual(['note', 'Tag']));
  });

  test('the keys of the developer tools reach nobody', async () => {
    await press('F12');
    await press('Control', 'Shift', 'I');
    await press('x');
    expect(await heard()).toEqual(['Control', 'Shift', 'x']);
  });

  test('"Paste" works in the field that has the focus', async () => {
    await addToPage('<input id="field" value="AhKd">');
    await app.page.click('#field', { button: 'right' });
    // "Select All" is taken from the menu that the right click opened, the other entries from the
    // Edit menu, which has to be opened each time. The first "Paste" replaces the selected `AhKd`
    // with itself and the second adds it behind, which gives `AhKdAhKd`.
    for (const entry of ['Select All', 'Copy', 'Paste', 'Paste']) {
      if (entry !== 'Select All') await app.window.locator('::-p-text(Edit)').click();
      await app.window.locator(`::-p-text(${entry})`).click();
    }
    await vi.waitFor(async () =>
      expect(await app.page.$eval('#field', field => (field as HTMLInputElement).value)).toBe('AhKdAhKd'),
    );
  });
});

test('web addresses open in the default browser, and the window stays on its page', async () => {
  await app.page.evaluate(() => {
    // A file address must not reach the browser. It would show up as a sixth line among the five
    // expected ones.
    window.ostelvan.shell.openExternal('file:///etc/passwd');
    window.ostelvan.shell.openExternal('https://example.com/asked');
  });
  await addToPage('<a id="link" href="https://example.com/link">Link</a>');
  await app.page.click('#link');
  await app.page.evaluate(() => window.open('https://example.com/window'));
  await app.page.evaluate(() => {
    location.href = 'https://example.com/left';
  });
  await app.window.locator('::-p-text(Help)').click();
  await app.window.locator('::-p-text(Report an Issue)').click();
  await vi.waitFor(() => {
    // The browser script runs once for each address, in no certain order, so the lines are sorted
    // before they are compared.
    const addresses = readFileSync(openedAddresses, 'utf8').trim().split('\n').sort();
    expect(addresses).toEqual(['asked', 'left', 'link', 'report', 'window'].map(path => `https://example.com/${path}`));
  });
  // Neither the link nor the assignment to `location.href` may have moved the page away from its
  // own host.
  expect(new URL(app.page.url())).toMatchObject({ host: 'ostelvan.localhost', pathname: '/' });
});

test('the file dialog answers real paths, also with odd names', async () => {
  // The names are parted by the control character with octal code 037, so a bar or a space inside
  // a name does not split it. `String.raw` hands the backslashes to `printf` unchanged.
  program('zenity', String.raw`printf '/hands/a|b.txt\037/hands/c d.txt\n'`);
  const picked = await app.page.evaluate(() => window.ostelvan.dialog.selectFile());
  expect(picked).toEqual({ canceled: false, filePaths: ['/hands/a|b.txt', '/hands/c d.txt'] });
  // A dialog program that ends with 1 counts as cancelled, and the list of paths is then empty
  // instead of absent.
  program('zenity', 'exit 1');
  expect(await app.page.evaluate(() => window.ostelvan.dialog.selectFolder())).toEqual({
    canceled: true,
    filePaths: [],
  });
});

test('the window tells the truth about being maximised', async () => {
  const states = await app.page.evaluate(async () => {
    const { maximize, isMaximized } = window.ostelvan.window;
    const before = await isMaximized();
    // `maximize` works as a switch: the first call enlarges the window and the second brings it
    // back.
    await maximize();
    const maximized = await isMaximized();
    await maximize();
    return [before, maximized, await isMaximized()];
  });
  expect(states).toEqual([false, true, false]);
});

test('the window keeps its smallest size, its place and what the page has stored', async () => {
  // The width of 500 is below the smallest allowed, so 800 is expected, while height and place
  // stay as asked.
  await setBounds({ left: 40, top: 30, width: 500, height: 700 });
  const kept = { left: 40, top: 30, width: 800, height: 700, windowState: 'normal' };
  await vi.waitFor(async () => expect(await bounds()).toEqual(kept));
  await app.page.evaluate(() => localStorage.setItem('kept', 'yes'));
  // The bounds must be on disk before the application stops, or the restart could read older ones.
  await vi.waitFor(() => expect(readFileSync(join(userData, 'window.json'), 'utf8')).toContain('"width":800'));

  await app.stop();
  app = await startApplication({ userData, env });
  expect(await bounds()).toEqual(kept);
  expect(await app.page.evaluate(() => localStorage.getItem('kept'))).toBe('yes');
});

test('a window that stood on a screen that is gone comes back into sight', async () => {
  await app.stop();
  // Written while the application is stopped, because it writes this file itself. At x 5000 the
  // window would lie beyond the screen, so it is expected at the corner 0, 0 with its width kept.
  writeFileSync(join(userData, 'window.json'), '{"x":5000,"y":30,"width":900,"height":700,"isMaximized":false}');
  app = await startApplication({ userData, env });
  await vi.waitFor(async () => expect(await bounds()).toMatchObject({ left: 0, top: 0, width: 900 }));
});

test('a second start leaves the first one at work and ends well', async () => {
  // The same data folder makes this a second start of the same application. It must end by itself
  // with code 0, and the call to the first one afterwards shows that its bridge still answers.
  const second = spawn(process.execPath, ['build/desktop/main.js'], {
    env: { ...process.env, OSTELVAN_USER_DATA: userData, OSTELVAN_HEADLESS: '1' },
  });
  await hasEnded(second);
  expect(second.exitCode).toBe(0);
  expect(await app.page.evaluate(() => window.ostelvan.window.isMaximized())).toBe(false);
});

test('two wishes to quit make one shutdown', async () => {
  // Both signals go out without a pause, so the second can arrive while the shutdown is running.
  // One "Services stopped" in the log shows that it did not begin another.
  app.process.kill('SIGTERM');
  app.process.kill('SIGINT');
  await hasEnded(app.process);
  expect(app.process.exitCode).toBe(0);
  expect(app.log().match(/Services stopped/g)).toHaveLength(1);
});

test('closing the window ends the application, also where the browser lives on', async () => {
  app = await startApplication({ userData, env });
  await app.window.close();
  await hasEnded(app.process);
  expect(app.process.exitCode).toBe(0);
});

test.each([
  ['browser', 'application'],
  ['application', 'browser'],
])('killing the %s ends the %s', async killed => {
  // The second column of the table only fills the title. The pid of the browser is asked for
  // before the kill, since afterwards there may be nobody left to answer.
  app = await startApplication({ userData, env });
  const { processInfo } = await (await app.window.browser().target().createCDPSession()).send(
    'SystemInfo.getProcessInfo',
  );
  const browser = processInfo.find(({ type }) => type === 'browser')!.id;
  // SIGKILL leaves the killed process no chance to tidy up, so the other one has to notice the
  // loss and end on its own.
  process.kill(killed === 'browser' ? browser : app.process.pid!, 'SIGKILL');
  await hasEnded(app.process);
  // Signal 0 sends nothing and only asks whether the process exists. ESRCH means that it is gone.
  await vi.waitFor(() => expect(() => process.kill(browser, 0)).toThrow('ESRCH'));
});

test('without anybody who reads its log the application works on, and ends with whoever started it', async () => {
  app = await startApplication({ userData, env });
  // Closing the reading ends makes later writes to the log fail. The answer from the database
  // shows that the application has survived them.
  app.process.stdout!.destroy();
  app.process.stderr!.destroy();
  for (const text of ['one', 'two']) await app.page.evaluate(line => window.ostelvan.log(line), text);
  expect(await app.page.evaluate(() => window.ostelvan.db.getPreference('nothing'))).toBeNull();
  // Closing the channel to the child looks to it as if its starter had gone, and it must end
  // without a signal.
  app.process.disconnect();
  await hasEnded(app.process);
});

/** Above whatever screen is there. */
const addToPage = (html: string) =>
  app.page.evaluate(inside => {
    const above = '<div style="position: fixed; inset: 0 auto auto 0; z-index: 9999">';
    document.body.insertAdjacentHTML('beforeend', `${above}${inside}</div>`);
  }, html);

/**
 * Holds the keys down in the order given and lets them go in reverse, so modifiers stay pressed
 * around the last key. `reverse` changes the array in place, which is harmless because the rest
 * parameter belongs to this call.
 */
async function press(...keys: string[]) {
  for (const key of keys) await app.window.keyboard.down(key as never);
  for (const key of keys.reverse()) await app.window.keyboard.up(key as never);
}

/**
 * Asked anew on each use, because a restart brings another window.
 */
const windowId = () => app.window.windowId();
const bounds = async () => app.window.browser().getWindowBounds(await windowId());
const setBounds = async (bounds: object) => app.window.browser().setWindowBounds(await windowId(), bounds);

function program(name: string, script: string) {
  return placeProgram(folder, name, script);
}
