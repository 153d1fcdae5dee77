import { useState } from 'react';
import { useCoachOpening } from '../../coach';
import { useReplay } from '../../replay';

/** From this width on the coach stands beside the table, or beside the ranges: two charts need more. */
const FITS_FROM_PX = { table: 700, range: 1000 };

/**
 * Whether the coach is shown, and beside the hand or over it. The ranges bring him back, since he has their filters. Only where he
 * would cover them he waits until he is asked for there.
 */
export function useWorkbench(paneWidthPx: number) {
  const viewMode = useReplay(replay => replay.viewMode);
  const hasRoom = paneWidthPx >= FITS_FROM_PX[viewMode];
  const coversRanges = viewMode === 'range' && !hasRoom;
  const [isChosen, setChosen] = useState<boolean | null>(null);
  const [isOverRanges, setOverRanges] = useState(false);
  const [shownMode, setShownMode] = useState(viewMode);
  if (shownMode !== viewMode) {
    setShownMode(viewMode);
    setOverRanges(false);
    if (viewMode === 'range' && isChosen === false) setChosen(null);
  }
  const isOpen = coversRanges ? isOverRanges : (isChosen ?? hasRoom);
  const setOpen = coversRanges ? setOverRanges : setChosen;
  useCoachOpening(() => setOpen(true));
  return { isOpen, isBeside: isOpen && hasRoom, toggle: () => setOpen(!isOpen) };
}
