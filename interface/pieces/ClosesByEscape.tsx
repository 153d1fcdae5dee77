import { useKeys } from '../kit';

/** Place it in what Escape closes, so that it is there only while that is open: the newest meaning of a key counts. */
export function ClosesByEscape({ close }: { close: (event: KeyboardEvent) => void }) {
  useKeys({ Escape: close });
  return null;
}
