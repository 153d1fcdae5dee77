/*
 * Opens the app's confirm dialog with a fixed, dangerous deletion question and passes its result
 * back to the caller.
 */
import { confirmDialog } from '../../../interface/questions/confirmDialog';

export const askToDelete = () =>
  confirmDialog({
    title: 'Delete Session',
    message:
      'Delete this session and its imported file with all hands? That file also covers 2 other sessions, which will be deleted too. This cannot be undone.',
    confirmLabel: 'Delete',
    variant: 'danger',
  });
