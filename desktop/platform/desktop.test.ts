/*
 * Runs the tray icon and the notices against a message bus that is started anew for each test,
 * with a panel or a notice server joining when the test wants one. The address goes through the
 * environment, so it has to be stubbed before `openSessionBus` is called. Several tests begin with
 * nobody listening, to show that the code copes with a desktop that comes up later or not at all.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { startDesktopBus } from '../../testing/desktopBus';
import { createDesktopNotices } from './notices';
import { openSessionBus } from './sessionBus';
import { openTray } from './tray';

let desktop: Awaited<ReturnType<typeof startDesktopBus>>;
beforeEach(async () => {
  // Keeps the output quiet, and lets the first test see that a warning was given.
  vi.spyOn(console, 'warn').mockReturnValue();
  desktop = await startDesktopBus();
  vi.stubEnv('DBUS_SESSION_BUS_ADDRESS', desktop.env.DBUS_SESSION_BUS_ADDRESS);
});
afterEach(() => desktop.stop());

test('a panel that starts after us shows the icon, and an older menu still hits what it says', async () => {
  const bus = openSessionBus();
  const [activate, quit, settings] = [vi.fn(), vi.fn(), vi.fn()];
  const tray = openTray(bus, activate);
  tray.showMenu([
    { label: 'Settings', choose: settings },
    { label: 'Quit', choose: quit },
  ]);
  // The warning shows that the tray has already tried without a panel, so the panel below really
  // does start second.
  await vi.waitFor(() => expect(console.warn).toHaveBeenCalled());

  const panel = await desktop.startPanel();
  await vi.waitFor(() => expect(panel.icons).toHaveLength(1));
  await panel.click();
  expect(activate).toHaveBeenCalledOnce();
  const before = await panel.readMenu();
  tray.showMenu([
    { label: 'Watching my_room', enabled: false, dot: '#22C55E' },
    { type: 'separator' },
    { label: 'Settings', choose: settings },
    { label: 'Quit', choose: quit },
  ]);
  tray.setTooltip('Ostelvan - Watching');
  await vi.waitFor(async () => expect(await panel.readTooltip()).toBe('Ostelvan - Watching'));
  // In these menus a single underscore marks the access key, so a real one has to be doubled.
  expect(await panel.readMenu()).toMatchObject([
    { label: 'Watching my__room', enabled: false },
    { type: 'separator' },
    { label: 'Settings', enabled: true },
    { label: 'Quit' },
  ]);
  // `before[0]` is Settings from the old menu. In the new menu that place belongs to the disabled
  // entry, so the ids must outlive the change for `settings` to be called.
  await panel.choose(before[0]!.id);
  expect([settings.mock.calls.length, quit.mock.calls.length]).toEqual([1, 0]);
  await (await bus)!.close();
});

test('a notice keeps the signs of its text, and a click on it is heard', async () => {
  const bus = openSessionBus();
  const show = createDesktopNotices(bus);
  const notice = { title: 'Session finished', body: 'Zoom <50NL> & more' };
  expect(await show(notice)).toBe(false); // nobody shows any yet

  const server = await desktop.startNotices();
  const onClick = vi.fn();
  expect(await show({ ...notice, onClick })).toBe(true);
  // The body of a notice may be read as markup, so its signs arrive escaped.
  expect(server.shown).toMatchObject([
    { title: notice.title, body: 'Zoom &lt;50NL&gt; &amp; more', canBeClicked: true },
  ]);
  server.click(server.shown[0]!);
  await vi.waitFor(() => expect(onClick).toHaveBeenCalledOnce());

  const clickedAtOnce = vi.fn();
  // Not awaited on purpose: the click comes as soon as the server has the notice, possibly before
  // `show` has its answer, and must still be heard.
  const showing = show({ ...notice, onClick: clickedAtOnce });
  while (server.shown.length < 2) await new Promise(setImmediate);
  server.click(server.shown[1]!);
  await showing;
  await vi.waitFor(() => expect(clickedAtOnce).toHaveBeenCalledOnce());
  await (await bus)!.close();
});

test.each(['disabled:', 'unix:path=/nowhere'])(
  'without a bus (%s) nothing is shown, and nothing breaks',
  async address => {
    vi.stubEnv('DBUS_SESSION_BUS_ADDRESS', address);
    // The tray has no expectation of its own here; an error thrown by it would fail the test.
    const bus = openSessionBus();
    openTray(bus, () => {}).setTooltip('Ostelvan');
    expect(await createDesktopNotices(bus)({ title: 'Watching', body: '' })).toBe(false);
  },
);
