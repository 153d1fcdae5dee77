/*
 * Draws a menu into the surrounding document and runs it until something is chosen or it is
 * closed. Every way out goes through the same `close`, which removes the elements, returns the
 * focus and tells the opener. The module remembers how to close the open menu, so that opening
 * another ends it first.
 */
import type { ContextMenuItem } from '../../../bridge/requests';
import { element, frame } from './frame';

let closeOpenMenu = () => {};

/** Opens a menu at a point of the frame. One menu is open at a time; closing it gives the focus back to the page. */
export function openMenu(
  items: ContextMenuItem[],
  at: { left: number; top: number },
  choose: (item: number) => void,
  onClose = () => {},
) {
  // This comes before the focus is read: closing puts it back into the page, where the next line
  // finds it.
  closeOpenMenu();
  // The browser forgets it when the frame takes the focus.
  const focused = document.activeElement as HTMLElement | null;
  const choices: HTMLButtonElement[] = [];
  const rows = items.map((item, index) => {
    if (item.type === 'separator') return element('hr', {});
    const keys = element('kbd', {}, shownKeys(item.accelerator));
    const isDisabled = item.enabled === false;
    const row = element('button', { role: 'menuitem', disabled: isDisabled }, item.label ?? '', keys);
    row.onclick = () => {
      // Closing first gives the page its focus back before the choice takes effect, as an edit
      // command needs.
      close();
      choose(index);
    };
    row.onpointerenter = () => row.focus();
    if (!isDisabled) choices.push(row);
    return row;
  });
  const menu = element('div', { className: 'menu', role: 'menu', tabIndex: -1 }, ...rows);
  const behind = element('div', { className: 'behind-menu', onpointerdown: close });

  function close() {
    behind.remove();
    menu.remove();
    closeOpenMenu = () => {};
    window.focus();
    focused?.focus({ preventScroll: true });
    onClose();
  }

  menu.onkeydown = event => {
    const current = choices.indexOf(frame.activeElement as HTMLButtonElement);
    // Both ends wrap around. With three choices, down from the last gives 3 % 3 = 0, the first; up
    // from the first gives -1, which `at` reads as the last. With none focused, `current` is -1,
    // so down starts at the first.
    const next = { ArrowDown: current + 1, ArrowUp: current <= 0 ? -1 : current - 1, Home: 0, End: -1 }[event.key];
    if (next !== undefined) choices.at(next % choices.length)?.focus();
    if (event.key === 'Escape' || event.key === 'Tab') close();
  };

  frame.body.append(behind, menu);
  const { clientWidth, clientHeight } = frame.documentElement;
  // The size is known only once the menu is in the document. At 900 in a window 1000 wide, a menu
  // of 200 moves to 800; one wider than the window starts at 0.
  menu.style.left = `${Math.max(0, Math.min(at.left, clientWidth - menu.offsetWidth))}px`;
  menu.style.top = `${Math.max(0, Math.min(at.top, clientHeight - menu.offsetHeight))}px`;
  menu.focus();
  closeOpenMenu = close;
  return { close, focusFirst: () => choices[0]?.focus() };
}

const shownKeys = (accelerator = '') =>
  accelerator.replace('CmdOrCtrl', window.ostelvan.platform.isMac ? 'Cmd' : 'Ctrl').replace('Plus', '+');
