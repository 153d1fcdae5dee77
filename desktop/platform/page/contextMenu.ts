import { EDIT_ITEMS, type EditCommand } from '../menu';
import { pointInFrame } from './frame';
import { openMenu } from './menu';

const TEXT_FIELD = 'textarea, input:not([type=button], [type=checkbox], [type=file], [type=radio], [type=range])';
const COPY_ITEMS = EDIT_ITEMS.filter(item => 'command' in item && item.command === 'copy');

/** In place of the browser's own menu, which talks of pages and their source: text can be edited and copied. */
export function replaceBrowserMenu(edit: (command: EditCommand) => void) {
  addEventListener('contextmenu', event => {
    if (event.defaultPrevented) return; // the page shows a menu of its own
    event.preventDefault();
    const target = event.target as HTMLElement;
    const isText = target.isContentEditable || target.matches(TEXT_FIELD);
    const items = isText ? EDIT_ITEMS : getSelection()?.isCollapsed === false ? COPY_ITEMS : [];
    if (items.length === 0) return;
    openMenu(items, pointInFrame(event), index => {
      const item = items[index]!;
      if ('command' in item) edit(item.command);
    });
  });
}
