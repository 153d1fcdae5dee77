import { useEffect, useRef } from 'react';
import type { MenuCommand } from '../../bridge/commands';
import type { Events } from '../../bridge/events';

export type MenuSource = Events['action'][1];
type MenuDeeds = Partial<Record<MenuCommand, (source: MenuSource) => void>>;

/** What the screens that are shown do in a way of their own. The newest comes last. */
const deedsOfScreens: { current: MenuDeeds }[] = [];

/** Lets a screen do itself what the menu bar and the tray ask for. */
export function useMenuCommands(deeds: MenuDeeds) {
  const latest = useLatest(deeds);
  useEffect(() => {
    deedsOfScreens.push(latest);
    return () => void deedsOfScreens.splice(deedsOfScreens.indexOf(latest), 1);
  }, [latest]);
}

/** Mounted once, so that menu bar and tray are heard on every screen. `deeds` holds where a screen has none of its own. */
export function useMenuEvents(deeds: Required<MenuDeeds>, open: (path: string) => void) {
  const latest = useLatest({ deeds, open });
  useEffect(() => {
    const subscriptions = [
      window.ostelvan.on('navigate', path => latest.current.open(path)),
      window.ostelvan.on('action', (command, source) => {
        const ofScreen = deedsOfScreens.findLast(({ current }) => current[command]);
        (ofScreen?.current[command] ?? latest.current.deeds[command])(source);
      }),
    ];
    return () => {
      for (const unsubscribe of subscriptions) unsubscribe();
    };
  }, [latest]);
}

function useLatest<Value>(value: Value) {
  const latest = useRef(value);
  useEffect(() => {
    latest.current = value;
  });
  return latest;
}
