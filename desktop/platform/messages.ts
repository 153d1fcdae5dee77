import type { Outside } from '../../bridge/outside';
import type { ContextMenuItem } from '../../bridge/requests';
import type { EditCommand, Menu, MenuTrigger } from './menu';

/** What the page's script and the main process say to each other over their socket, as JSON text. */

export type FromPage =
  | { id: number; request: string; args: Packed }
  | { [Name in keyof Notices]: { notice: Name; args: Notices[Name] } }[keyof Notices];

/** What the layer itself wants to know of the page. */
export type Notices = {
  loaded: [];
  input: [];
  log: [message: string];
  menu: [menu: number, item: number, by: MenuTrigger];
  contextMenu: [item: number];
  edit: [command: EditCommand];
  desktopNoticeClicked: [id: number];
};

export type ToPage =
  | { id: number; answer?: unknown }
  | { id: number; error: string }
  /** The answer is large and waits at this address. */
  | { id: number; address: string }
  | { event: string; payload: Packed }
  | { contextMenu: ContextMenuItem[] }
  | { desktopNotice: DesktopNotice };

/** Shown by the desktop in the name of the page. */
export type DesktopNotice = { id: number; title: string; body: string };

/** What the script finds when it starts. */
export type PageSettings = { platform: string; isDevelopment: boolean; menus: Menu[]; outside: Partial<Outside> };

/** A list in which absent values stay absent. As a JSON list they would come back as null and spoil defaults. */
export type Packed = Record<number, unknown>;
export const pack = (values: readonly unknown[]): Packed => ({ ...values });
export const unpack = (packed: Packed): unknown[] => Object.assign([], packed);
