const LEAST_WIDTH = 190;
const GAP = 24;
/** Head and body of a card. Its picture is as wide as the card, and 8 high to 11. */
const TEXT_HEIGHT = 165;

/** As many cards beside each other as have room, and how high such a row is. */
export function cardGrid(widthPx: number) {
  const columns = Math.max(1, Math.floor((widthPx + GAP) / (LEAST_WIDTH + GAP)));
  const cardWidth = (widthPx - GAP * (columns - 1)) / columns;
  return { columns, rowHeight: Math.ceil((cardWidth * 8) / 11) + TEXT_HEIGHT + GAP };
}
