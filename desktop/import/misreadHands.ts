import type { ReadHand } from './handFile';

/** Misread hands are stored like any other. The log names them with their file, so that a player can send it to us. */
export function tellMisread(hands: Pick<ReadHand, 'columns' | 'surplus'>[], path: string) {
  for (const { columns, surplus } of hands) {
    if (surplus === 0) continue;
    const proof = `its players win ${surplus} more than they lose`;
    console.warn(`[WatcherService] Hand ${columns.hand_id} was misread: ${proof}. Please send us its file, ${path}`);
  }
}
