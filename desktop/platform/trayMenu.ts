/*
 * Serves a flat menu over D-Bus and passes clicks back to its entries. `show` replaces the
 * entries, raises the revision and, once the menu can emit, signals LayoutUpdated. The handlers
 * read the same `items` whenever they are called, so what the tray asks for after that is already
 * the new menu. Clicks come back as ids and end in the `choose` of the entry.
 */
import { type DefinedInterface, defineInterface, Variant } from 'dbus-native';
import { drawDot, pngOf } from './pictures';

export type TrayItem = {
  type?: 'separator';
  label?: string;
  enabled?: boolean;
  /** The colour of a circle that stands before it. */
  dot?: string;
  choose?: () => void;
};

type Layout = [id: number, properties: Record<string, Variant>, inside: unknown[]];

const ROOT = 0;

/** The menu, whose labels differ, as the desktop's tray asks for it. The tray draws it, and tells what was chosen. */
export function createTrayMenu() {
  // Nothing is ever removed here, so `size + 1` is unused each time and never 0, the root's id.
  // "Open" and "Quit" get 1 and 2; when "Help" later replaces "Open", "Quit" stays 2 and "Help"
  // gets 3.
  const ids = new Map<string, number>();
  let items = new Map<number, TrayItem>();
  let revision = 1;

  /** An entry keeps its id as long as it says the same. So whoever has an older menu open hits what he meant. */
  function idOf({ label }: TrayItem, place: number): number {
    // An entry without a label goes by its place. Two with the same label would share an id, and
    // the later would displace the earlier in `items`.
    const key = label ?? `separator ${place}`;
    if (!ids.has(key)) ids.set(key, ids.size + 1);
    return ids.get(key)!;
  }

  const layoutOf = (id: number): Layout => {
    // For an id that has left `items`, the default of `propertiesOf` yields an empty label instead
    // of an exception.
    if (id !== ROOT) return [id, propertiesOf(items.get(id)), []];
    const inside = [...items.keys()].map(item => new Variant('(ia{sv}av)', layoutOf(item)));
    return [ROOT, { 'children-display': new Variant('s', 'submenu') }, inside];
  };
  const choose = (id: number, event: string) => {
    if (event === 'clicked') items.get(id)?.choose?.();
  };

  const menu: DefinedInterface = defineInterface({
    name: 'com.canonical.dbusmenu',
    properties: {
      Version: { type: 'u', access: 'read', value: 3 },
      TextDirection: { type: 's', access: 'read', value: 'ltr' },
      Status: { type: 's', access: 'read', value: 'normal' },
      IconThemePath: { type: 'as', access: 'read', value: [] },
    },
    methods: {
      GetLayout: {
        in: { parentId: 'i', depth: 'i', names: 'as' },
        out: { revision: 'u', layout: '(ia{sv}av)' },
        handler: ({ parentId }) => ({ revision, layout: layoutOf(parentId) }),
      },
      GetGroupProperties: {
        in: { ids: 'ai', names: 'as' },
        out: { properties: 'a(ia{sv})' },
        // An empty list asks for all entries. The slice drops the children, for which the reply's
        // type has no room.
        handler: ({ ids: wanted }: { ids: number[] }) =>
          [...items.keys()]
            .filter(id => wanted.length === 0 || wanted.includes(id))
            .map(id => layoutOf(id).slice(0, 2)),
      },
      GetProperty: {
        in: { id: 'i', name: 's' },
        out: { value: 'v' },
        handler: ({ id, name }) => layoutOf(id)[1][name] ?? new Variant('s', ''),
      },
      Event: {
        in: { id: 'i', event: 's', data: 'v', timestamp: 'u' },
        handler: ({ id, event }) => choose(id, event),
      },
      EventGroup: {
        in: { events: 'a(isvu)' },
        out: { unknown: 'ai' },
        handler: ({ events }: { events: [id: number, event: string][] }) => {
          for (const [id, event] of events) choose(id, event);
          // The root counts as known although `items` lacks it: with entries 1 and 2, events for
          // 0, 2 and 9 return [9].
          return events.map(([id]) => id).filter(id => id !== ROOT && !items.has(id));
        },
      },
      AboutToShow: { in: { id: 'i' }, out: { needsUpdate: 'b' }, handler: () => false },
      AboutToShowGroup: {
        in: { ids: 'ai' },
        out: { updates: 'ai', unknown: 'ai' },
        handler: () => ({ updates: [], unknown: [] }),
      },
    },
    signals: {
      LayoutUpdated: { args: { revision: 'u', parent: 'i' } },
      ItemsPropertiesUpdated: { args: { updated: 'a(ia{sv})', removed: 'a(ias)' } },
    },
  });

  return {
    menu,
    show(shown: TrayItem[]) {
      items = new Map(shown.map((item, place) => [idOf(item, place), item]));
      revision += 1;
      // The tray's first `show` comes before the export, when there may be no `emit` to signal
      // with.
      if (Object.hasOwn(menu.impl, 'emit')) menu.emit.LayoutUpdated!(revision, ROOT);
    },
  };
}

function propertiesOf({ type, label = '', enabled, dot }: TrayItem = {}): Layout[1] {
  if (type === 'separator') return { type: new Variant('s', 'separator') };
  return {
    label: new Variant('s', label.replaceAll('_', '__')), // a single one would mark a key
    enabled: new Variant('b', enabled !== false),
    ...(dot && { 'icon-data': new Variant('ay', pngOf(drawDot(dot))) }),
  };
}
