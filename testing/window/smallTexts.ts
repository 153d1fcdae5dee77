/**
 * Finds the texts that a page draws below a wanted size, measured after the scaling and turning of
 * everything around them. The search walks the text nodes, skips empty and unseen ones and
 * compares the drawn size with the limit for that place. The helpers sit inside the function
 * because it runs in the page, where nothing from the module around it exists.
 */
export type SmallText = { text: string; px: number; place: string };

/** Runs in the page. Every text that is drawn smaller than `leastPx`, also where something around it is shrunk. */
export function findSmallTexts(leastPx: number, except: { selector: string; leastPx: number }): SmallText[] {
  const found = new Map<string, SmallText>();
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  for (let node = texts.nextNode(); node; node = texts.nextNode()) {
    const text = node.textContent!.trim();
    const element = node.parentElement!;
    if (!text || !isSeen(element)) continue;
    const px = Math.round(drawnPx(element) * 10) / 10;
    const place = element.closest('[class*=slot], [aria-label], section, header, li')?.className.toString() ?? '';
    const enough = element.closest(except.selector) ? except.leastPx : leastPx;
    // Texts of the same size and place share one entry, so a long list is reported once, with its
    // last text.
    if (px < enough) found.set(`${px} ${place}`, { text, px, place: place.slice(0, 60) });
  }
  return [...found.values()];

  function isSeen(element: Element) {
    const { width, height } = element.getBoundingClientRect();
    return width > 1 && height > 1 && element.checkVisibility({ opacityProperty: true, visibilityProperty: true });
  }

  /** The height of a letter is what counts: the table lies flat. */
  function drawnPx(element: Element) {
    let matrix = new DOMMatrix();
    for (let part: Element | null = element; part; part = part.parentElement) {
      const { transform, scale, rotate } = getComputedStyle(part);
      // A single value counts for both directions: `0.5` gives x and y 0.5, and `none` gives 1 and
      // 1.
      const [x = 1, y = x] = scale === 'none' ? [] : scale.split(' ').map(Number);
      const own = new DOMMatrix(transform === 'none' ? '' : transform);
      const turned = new DOMMatrix(rotate === 'none' ? '' : `rotate(${rotate})`);
      // CSS applies `rotate`, then `scale`, then `transform`. The walk goes outwards, so each
      // ancestor is multiplied in front.
      matrix = turned.scale(x, y).multiply(own).multiply(matrix);
    }
    // `c` and `d` say where one vertical pixel ends up. At half scale they are 0 and 0.5, so a
    // font of 16 px counts as 8.
    return Number.parseFloat(getComputedStyle(element).fontSize) * Math.hypot(matrix.c, matrix.d);
  }
}
