import { DISK_FULL } from '../../bridge/failures';
import { type Toast, useToast } from '../toasts';

/**
 * What the player does and what may fail. A failure is logged and told by a toast with the same text, unless `toast` says
 * it in another way; a full disk is always told as such. The function that it gives answers whether it worked.
 */
export function useAction<Args extends unknown[]>(
  failure: string,
  act: (...args: Args) => Promise<unknown>,
  { message = failure, ...toast }: Partial<Toast> = {},
) {
  const toasts = useToast();
  return async (...args: Args) => {
    try {
      await act(...args);
      return true;
    } catch (error) {
      console.error(`${failure}:`, error);
      const isFull = error instanceof Error && error.message === DISK_FULL;
      toasts.error(isFull ? DISK_FULL : message, toast);
      return false;
    }
  };
}
