import type { ReactNode } from 'react';
import { createQuestion } from './question';

export type ConfirmOptions = {
  title: string;
  message: ReactNode;
  /** What it is about, by name and size, wherever something is deleted: "Friday night", "143 hands". */
  subject?: { name: string; size: string };
  confirmLabel?: string;
  cancelLabel?: string;
  /** "danger" for what can't be undone. */
  variant?: 'default' | 'danger';
};

export const confirmation = createQuestion<ConfirmOptions, boolean>(false);

/** Asks the user for a yes. Whatever else he does is a no. */
export async function confirmDialog(options: ConfirmOptions): Promise<boolean> {
  if (confirmation.isHosted()) return confirmation.ask(options);
  console.warn('[ConfirmDialog] Provider not mounted — falling back to native confirm');
  return window.confirm(typeof options.message === 'string' ? options.message : options.title);
}
