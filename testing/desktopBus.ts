/*
 * Runs a private session bus inside the test process and plays the parts of a desktop that an
 * application talks to: the tray panel and the notification service. The application reaches the
 * bus through `env`, while panel and notices each get a connection of their own. The panel keeps
 * who registered an icon and sends its questions to the latest of them; the notices are kept in a
 * list that the test reads and clicks. Nobody answers for a service before its start function has
 * run, and `stop` ends everything.
 */
import { type AddressInfo, createServer } from 'node:net';
import { createBroker, defineInterface, type MessageBus, sessionBus } from 'dbus-native';

export type ShownNotice = { id: number; title: string; body: string; canBeClicked: boolean };
/**
 * By the menu protocol a property with its default value may be left out, so a missing `enabled`
 * means that the entry can be chosen.
 */
export type TrayEntry = { id: number; label?: string; enabled?: boolean; type?: string };

/** A session bus as a desktop has it. An application with `env` finds it. Panel and notices start when the test says so. */
export async function startDesktopBus() {
  const broker = createBroker();
  const port = await freePort();
  const address = await new Promise<string>((resolve, reject) =>
    broker.listen({ host: '127.0.0.1', port }, (error, found) => (error ? reject(error) : resolve(found))),
  );
  const buses: MessageBus[] = [];
  const connect = () => {
    const bus = sessionBus({ busAddress: address, plainValues: true });
    buses.push(bus);
    return bus;
  };

  return {
    env: { DBUS_SESSION_BUS_ADDRESS: address },
    startPanel: () => startPanel(connect()),
    startNotices: (abilities?: string[]) => startNotices(connect(), abilities),
    async stop() {
      // The connections end before the broker that carries them.
      await Promise.all(buses.map(bus => bus.close()));
      await new Promise<void>(resolve => broker.close(resolve));
    },
  };
}

/** A panel with a tray: it asks each icon for its menu and its tooltip, and clicks for the player. */
async function startPanel(bus: MessageBus) {
  const icons: string[] = [];
  await bus.export(
    '/StatusNotifierWatcher',
    defineInterface({
      name: 'org.kde.StatusNotifierWatcher',
      methods: {
        RegisterStatusNotifierItem: {
          in: { service: 's' },
          // Keeps the sender's own bus name, not the `service` argument, since later calls are
          // addressed to it.
          handler: (_args, { sender }) => void icons.push(sender!),
        },
      },
    }),
  );
  // Only after the export: whoever sees the name appear can register at once.
  await bus.ownName('org.kde.StatusNotifierWatcher');

  const ask = <Answer>(path: string, from: string, member: string, signature: string, body: unknown[]) =>
    bus.invoke<Answer>({ destination: icons.at(-1), path, interface: from, member, signature, body });
  const askMenu = <Answer>(member: string, signature: string, body: unknown[]) =>
    ask<Answer>('/MenuBar', 'com.canonical.dbusmenu', member, signature, body);

  async function readMenu(): Promise<TrayEntry[]> {
    // Asks from the root (0) to any depth (-1) for all properties ([]). The answer has two values,
    // the revision and the layout.
    const layout = await new Promise<[number, object, [number, object][]]>((resolve, reject) =>
      bus.invoke(
        {
          destination: icons.at(-1),
          path: '/MenuBar',
          interface: 'com.canonical.dbusmenu',
          member: 'GetLayout',
          signature: 'iias',
          body: [0, -1, []],
        },
        (error, _revision, found) => (error ? reject(error) : resolve(found)),
      ),
    );
    // A layout is id, properties, children. Only the first level is listed, without the entries of
    // submenus.
    return layout[2].map(([id, properties]) => ({ id, ...properties }));
  }

  return {
    icons,
    readMenu,
    readTooltip: async () => {
      const from = 'org.freedesktop.DBus.Properties';
      const tooltip = await ask<unknown[]>('/StatusNotifierItem', from, 'Get', 'ss', [
        'org.kde.StatusNotifierItem',
        'ToolTip',
      ]);
      // A tooltip is icon name, pixmaps, title, text: this is the title.
      return tooltip[2];
    },
    click: () => ask('/StatusNotifierItem', 'org.kde.StatusNotifierItem', 'Activate', 'ii', [0, 0]),
    /** By its label, or by the id that it had in a menu read before. */
    async choose(entry: string | number) {
      // A label is looked up in a fresh menu and throws if it isn't there. An id is sent as it is,
      // even if the menu has changed since.
      const id = typeof entry === 'number' ? entry : (await readMenu()).find(({ label }) => label === entry)!.id;
      await askMenu('Event', 'isvu', [id, 'clicked', ['s', ''], 0]);
    },
  };
}

async function startNotices(bus: MessageBus, abilities = ['actions', 'body', 'body-markup']) {
  const shown: ShownNotice[] = [];
  const server = defineInterface({
    name: 'org.freedesktop.Notifications',
    methods: {
      GetCapabilities: { out: { abilities: 'as' }, handler: () => abilities },
      Notify: {
        in: { app: 's', replaces: 'u', icon: 's', title: 's', body: 's', actions: 'as', hints: 'a{sv}', timeout: 'i' },
        out: { id: 'u' },
        handler({ title, body, actions }) {
          // Ids start at 1, since 0 means "replaces nothing" in this protocol. A notice that
          // replaces another is listed as a new one.
          const id = shown.length + 1;
          shown.push({ id, title, body, canBeClicked: actions.includes('default') });
          return id;
        },
      },
    },
    signals: { ActionInvoked: { args: { id: 'u', action: 's' } } },
  });
  await bus.export('/org/freedesktop/Notifications', server);
  await bus.ownName('org.freedesktop.Notifications');
  return { shown, click: ({ id }: ShownNotice) => server.emit.ActionInvoked!(id, 'default') };
}

function freePort(): Promise<number> {
  return new Promise(resolve => {
    // Port 0 lets the system choose. The port is handed out only once this server has closed, or
    // the broker couldn't listen on it.
    const server = createServer().listen(0, '127.0.0.1', () => {
      const { port } = server.address() as AddressInfo;
      server.close(() => resolve(port));
    });
  });
}
