/**
 * The page runs in a frame, and the window's own document lies around it. What is drawn here, the menu bar and the menus, is
 * drawn there: so it may reach over the page's edge and never gets in its way.
 */
export const frame: Document = parent.document;

export function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]>,
  ...children: (Node | string)[]
) {
  const created = Object.assign(frame.createElement(tag), properties);
  created.append(...children);
  return created;
}

/** A point of the page as the frame counts it: below the bar, and larger when the page is zoomed. */
export function pointInFrame({ clientX, clientY }: { clientX: number; clientY: number }) {
  const { left, top, width } = frameElement!.getBoundingClientRect();
  const zoom = width / innerWidth;
  return { left: left + clientX * zoom, top: top + clientY * zoom };
}
