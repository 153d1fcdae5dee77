import type { Menu } from '../menu';
import { element, frame } from './frame';
import { openMenu } from './menu';

/** Fills the bar above the page. While one menu is open, the pointer and the arrow keys go on to the others. */
export function drawMenuBar(menus: Menu[], choose: (menu: number, item: number) => void) {
  const bar = frame.querySelector('.menu-bar')!;
  let opened: { index: number; close: () => void } | null = null;

  const titles = menus.map(({ label }, index) => {
    const title = element('button', { role: 'menuitem', ariaHasPopup: 'menu', ariaExpanded: 'false' }, label);
    title.onpointerdown = event => {
      event.preventDefault(); // the page keeps its focus, for what "Paste" is to reach
      if (opened?.index === index) opened.close();
      else open(index);
    };
    title.onpointerenter = () => opened && opened.index !== index && open(index);
    return title;
  });
  bar.replaceChildren(...titles);
  // Its empty part would take the focus, and with it all keys, from the page.
  bar.addEventListener('mousedown', event => event.preventDefault());

  function open(index: number) {
    const title = titles[index]!;
    const { left, bottom } = title.getBoundingClientRect();
    const menu = openMenu(
      menus[index]!.items,
      { left, top: bottom + 2 },
      item => choose(index, item),
      () => {
        title.ariaExpanded = 'false';
        opened = null;
      },
    );
    title.ariaExpanded = 'true';
    opened = { index, close: menu.close };
    return menu;
  }

  frame.addEventListener('keydown', ({ key }) => {
    const step = { ArrowLeft: -1, ArrowRight: 1 }[key];
    if (opened && step) open((opened.index + step + menus.length) % menus.length).focusFirst();
  });
  return { open: () => open(0).focusFirst() };
}
