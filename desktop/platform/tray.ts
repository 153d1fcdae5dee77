import type { MessageBus } from 'dbus-native';
import { drawEmblem } from './pictures';
import type { BusObject } from './sessionBus';
import type { TrayItem } from './trayMenu';

/** The application's icon among those of the desktop, until the bus closes. Where there is no tray, this does nothing. */
export type Tray = {
  showMenu: (items: TrayItem[]) => void;
  setTooltip: (text: string) => void;
};

const WATCHER: BusObject = {
  destination: 'org.kde.StatusNotifierWatcher',
  path: '/StatusNotifierWatcher',
  interface: 'org.kde.StatusNotifierWatcher',
};
const ITEM_PATH = '/StatusNotifierItem';
const MENU_PATH = '/MenuBar';
/** Panels choose the one that fits, or shrink a larger one. */
const ICON_SIZES_PX = [16, 24, 32, 48];

/** `onActivate` hears a click on the icon. */
export function openTray(opening: Promise<MessageBus | null>, onActivate: () => void): Tray {
  let items: TrayItem[] = [];
  let tooltip = '';
  const placing = opening
    .then(bus => bus && place(bus))
    .catch(error => {
      noTray(error);
      return null;
    });

  async function place(bus: MessageBus) {
    const { defineInterface } = await import('./dbus');
    const { createTrayMenu } = await import('./trayMenu');
    const menu = createTrayMenu();
    menu.show(items);
    const readOnly = (type: string, get: () => unknown) => ({ type, access: 'read' as const, get });
    const activate = { in: { x: 'i', y: 'i' }, handler: onActivate };
    const item = defineInterface({
      name: 'org.kde.StatusNotifierItem',
      properties: {
        Category: readOnly('s', () => 'ApplicationStatus'),
        Id: readOnly('s', () => 'ostelvan'),
        Title: readOnly('s', () => 'Ostelvan'),
        Status: readOnly('s', () => 'Active'),
        WindowId: readOnly('i', () => 0),
        IconName: readOnly('s', () => ''),
        IconPixmap: readOnly('a(iiay)', iconPixmaps),
        ToolTip: readOnly('(sa(iiay)ss)', () => ['', [], tooltip, '']),
        ItemIsMenu: readOnly('b', () => false),
        Menu: readOnly('o', () => MENU_PATH),
      },
      methods: {
        Activate: activate,
        SecondaryActivate: activate,
        ContextMenu: { in: { x: 'i', y: 'i' }, handler: () => {} }, // the tray draws the menu itself
        Scroll: { in: { delta: 'i', orientation: 's' }, handler: () => {} },
      },
      signals: { NewToolTip: {}, NewStatus: { args: { status: 's' } } },
    });
    await bus.export(MENU_PATH, menu.menu);
    await bus.export(ITEM_PATH, item);

    // The panel may start after us, or anew.
    bus.connection.on('message', ({ member, body }) => {
      if (member !== 'NameOwnerChanged' || body?.[0] !== WATCHER.destination || !body[2]) return;
      void register(bus);
    });
    await bus.addMatch(`type='signal',member='NameOwnerChanged',arg0='${WATCHER.destination}'`);
    await register(bus);
    return { menu, item };
  }

  return {
    showMenu(shown) {
      items = shown;
      void placing.then(placed => placed?.menu.show(items));
    },
    setTooltip(text) {
      tooltip = text;
      void placing.then(placed => placed?.item.emit.NewToolTip?.());
    },
  };
}

/** Under the bus's own name for us: whatever shows the icon sees when we are gone. */
const register = (bus: MessageBus) =>
  bus
    .invoke({ ...WATCHER, member: 'RegisterStatusNotifierItem', signature: 's', body: [bus.name] })
    .then(() => {}, noTray);

const noTray = (error: Error) =>
  console.warn('[TrayService] This desktop has no tray so far (non-fatal):', error.message);

/** Each with its opacity first. */
const iconPixmaps = () =>
  ICON_SIZES_PX.map(size => {
    const { rgba } = drawEmblem(size);
    const argb = Buffer.from(rgba);
    for (let at = 0; at < argb.length; at += 4) argb.set([rgba[at + 3]!, ...rgba.subarray(at, at + 3)], at);
    return [size, size, argb];
  });
