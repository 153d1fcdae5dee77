/*
 * Tests `useAction` without a browser: a component rendered once to a string hands the hook's
 * function and the toasts out through module variables, and the test then calls the function
 * itself.
 */
import { renderToString } from 'react-dom/server';
import { expect, test, vi } from 'vitest';
import { ToastProvider, useToast } from '../toasts/ToastProvider';
import type { createToastList } from '../toasts/toastList';
import { useAction } from './action';

const save = vi.fn(async (_text: string) => {});
let act: (text: string) => Promise<boolean>;
let toasts: unknown;

function Screen() {
  act = useAction('Failed to save', save, { message: 'Not saved. Try again.' });
  toasts = useToast();
  return null;
}

test('whoever acts hears whether it worked, and a failure reaches the log and the player', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  // Rendering runs `Screen`, which fills `act` and `toasts`; before it both are unset.
  renderToString(
    <ToastProvider>
      <Screen />
    </ToastProvider>,
  );
  const { list } = toasts as ReturnType<typeof createToastList>;
  expect(await act('a note')).toBe(true);
  expect(save).toHaveBeenCalledWith('a note');
  expect(list.getState()).toEqual([]);

  const error = new Error('The disk is full');
  // Only the next call fails. The log keeps the text given first, while the toast shows the
  // message that replaces it.
  save.mockRejectedValueOnce(error);
  expect(await act('another')).toBe(false);
  expect(log).toHaveBeenCalledWith('Failed to save:', error);
  expect(list.getState()).toMatchObject([{ type: 'error', message: 'Not saved. Try again.' }]);
});
