import type { SpotLineRow } from '../../drills/spotRows';

/** So long the player looks before a row appears. */
const pauseMs = ({ isBlind, isFold }: SpotLineRow) => (isBlind ? 400 : isFold ? 450 : 750);

/** Tells the rows of a hand one after the other, by their number so far. Answers what breaks it off. */
export function playRows(rows: readonly SpotLineRow[], tell: (shownRows: number) => void) {
  let timer: ReturnType<typeof setTimeout>;
  function wait(place: number) {
    const row = rows[place];
    if (!row) return;
    timer = setTimeout(() => {
      tell(place + 1);
      wait(place + 1);
    }, pauseMs(row));
  }
  wait(0);
  return () => clearTimeout(timer);
}
