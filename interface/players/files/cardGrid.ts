/** As many cards beside each other as have room. */
export const CARD_GRID = 'grid grid-cols-[repeat(auto-fill,minmax(190px,1fr))] gap-6 low:gap-4';
