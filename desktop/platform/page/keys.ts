import type { Menu } from '../menu';

/** Keys that the browser may act on: they edit text. All its others open tabs, print, search or show the page's source. */
const EDITING = /^CmdOrCtrl\+([ACXY]|Backspace|Delete|Enter|(Shift\+)?(V|Z|Home|End|Arrow\w+))$/;
const BROWSER_OWN = /^CmdOrCtrl\+|^Alt\+(Arrow|Home)|^(Shift\+)?F\d+$|^Shift\+Escape$/;
const DEVELOPER_TOOLS = /^(F12|(CmdOrCtrl|Ctrl)\+Shift\+I|CmdOrCtrl\+Alt\+I)$/;

type Options = {
  isMac: boolean;
  isDevelopment: boolean;
  menus: Menu[];
  choose: (menu: number, item: number) => void;
  openMenuBar: () => void;
};

/** Gives the menu its keys, and takes from the browser those that have no place in an application. */
export function guardKeys({ isMac, isDevelopment, menus, choose, openMenuBar }: Options) {
  const onKeyDown = (event: KeyboardEvent) => {
    const keys = keysOf(event, isMac);
    if (DEVELOPER_TOOLS.test(keys)) {
      if (isDevelopment) return;
      event.stopImmediatePropagation();
    }
    if (EDITING.test(keys)) return;
    if (BROWSER_OWN.test(keys)) event.preventDefault();
    if (event.repeat) return;
    if (keys === 'F10') openMenuBar();
    menus.forEach((menu, index) => {
      const item = menu.items.findIndex(entry => entry.type !== 'separator' && entry.accelerator === keys);
      if (item >= 0) choose(index, item);
    });
  };
  for (const target of [window, parent]) target.addEventListener('keydown', onKeyDown, true);
}

/** The keys as a menu writes them: "CmdOrCtrl+Shift+R". */
export function keysOf(event: KeyboardEvent, isMac: boolean): string {
  // Some keyboards write "@" or "€" with keys that count as Ctrl and Alt.
  if (event.getModifierState('AltGraph')) return event.key;
  const held = [
    (isMac ? event.metaKey : event.ctrlKey) && 'CmdOrCtrl',
    isMac && event.ctrlKey && 'Ctrl',
    event.altKey && 'Alt',
    event.shiftKey && event.key !== '+' && 'Shift',
  ];
  return [...held.filter(Boolean), keyName(event)].join('+');
}

/** A Cyrillic or Greek keyboard has our letters in the same places. */
function keyName({ key, code }: KeyboardEvent): string {
  if (key === '+' || key === '=') return 'Plus';
  const isLatin = /^[ -~]+$/.test(key);
  return isLatin ? (key.length === 1 ? key.toUpperCase() : key) : code.replace(/^(Key|Digit)/, '');
}
