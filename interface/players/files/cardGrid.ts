/** `text` is the height of head and body. The picture is as wide as a card, and 8 high to 11; a low one has it beside its body. */
const CARDS = {
  high: { leastWidth: 190, gap: 24, text: 153, pictureShare: 8 / 11 },
  low: { leastWidth: 212, gap: 12, text: 120, pictureShare: 0 },
};

/** As many cards beside each other as have room, and how high such a row is. */
export function cardGrid(widthPx: number, isLow: boolean) {
  const { leastWidth, gap, text, pictureShare } = isLow ? CARDS.low : CARDS.high;
  const columns = Math.max(1, Math.floor((widthPx + gap) / (leastWidth + gap)));
  const cardWidth = (widthPx - gap * (columns - 1)) / columns;
  return { columns, cardWidth, gap, rowHeight: Math.ceil(cardWidth * pictureShare) + text + gap };
}
