import type { MessageBus } from 'dbus-native';
import { drawEmblem } from './pictures';
import type { BusObject } from './sessionBus';

/** A short message that the desktop shows, whatever window is in front. */
export type Notice = { title: string; body: string; onClick?: () => void };

/** Answers whether the notice is shown. */
export type ShowNotice = (notice: Notice) => Promise<boolean>;

const SERVER: BusObject = {
  destination: 'org.freedesktop.Notifications',
  path: '/org/freedesktop/Notifications',
  interface: 'org.freedesktop.Notifications',
};
const ICON_PX = 64;
const AS_LONG_AS_USUAL = -1;

/** Shows notices through the desktop's own server. It may start later, or change, so each notice asks anew what it can. */
export function createDesktopNotices(opening: Promise<MessageBus | null>): ShowNotice {
  const clicks = new Map<number, () => void>();
  const listening = opening.then(listen);

  async function listen(bus: MessageBus | null) {
    if (!bus) return null;
    bus.connection.on('message', ({ interface: from, member, body }) => {
      if (from !== SERVER.interface || !body) return;
      // A click can arrive together with the answer that tells the notice's id, which we have a moment later.
      if (member === 'ActionInvoked') setImmediate(() => clicks.get(body[0] as number)?.());
      if (member === 'NotificationClosed') setImmediate(() => clicks.delete(body[0] as number));
    });
    await bus.addMatch(`type='signal',interface='${SERVER.interface}'`);
    return bus;
  }

  return async ({ title, body, onClick }) => {
    try {
      const bus = await listening;
      if (!bus) return false;
      const abilities = await bus.invoke<string[]>({ ...SERVER, member: 'GetCapabilities' });
      const id = await bus.invoke<number>({
        ...SERVER,
        member: 'Notify',
        signature: 'susssasa{sv}i',
        body: [
          'Ostelvan',
          0, // takes no other's place
          '',
          title,
          abilities.includes('body-markup') ? escapeMarkup(body) : body,
          onClick && abilities.includes('actions') ? ['default', 'Open Ostelvan'] : [],
          [['image-data', ['(iiibiiay)', iconData()]]],
          AS_LONG_AS_USUAL,
        ],
      });
      if (onClick) clicks.set(id, onClick);
      return true;
    } catch {
      return false; // nobody serves it
    }
  };
}

const escapeMarkup = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');

function iconData() {
  const { sizePx, rgba } = drawEmblem(ICON_PX);
  const [hasOpacity, bitsPerPart, parts] = [true, 8, 4];
  return [sizePx, sizePx, sizePx * parts, hasOpacity, bitsPerPart, parts, rgba];
}
