import type { SpotLineRow } from '../../drills/spotRows';
import type { ActionScriptEntry } from '../../handHistory/handRecord';

/** So long the player looks before a row appears. */
const pauseMs = ({ isBlind, isFold }: SpotLineRow) => (isBlind ? 400 : isFold ? 450 : 750);

/** Tells the rows of a hand one after the other, by their number so far. Answers what breaks it off. */
export function playRows(rows: readonly SpotLineRow[], tell: (shownRows: number) => void, end: () => void) {
  let timer: ReturnType<typeof setTimeout>;
  function wait(place: number) {
    const row = rows[place];
    if (!row) return end();
    timer = setTimeout(() => {
      tell(place + 1);
      wait(place + 1);
    }, pauseMs(row));
  }
  wait(0);
  return () => clearTimeout(timer);
}

/** Where a hand stands on its table when so many of its rows are told. Its script may leave out the first rows, the blinds. */
export function scriptIndexAt(script: readonly ActionScriptEntry[], rowCount: number, shownRows: number): number {
  if (shownRows === rowCount) return Math.max(0, script.length - 1);
  const actions = script.flatMap((entry, index) => (entry.isNewStreet ? [] : index));
  const place = shownRows - 1 - (rowCount - actions.length);
  return actions[place] ?? -1;
}
