/*
 * Gives a handler that counts the stored sessions and hands, asks with those numbers, deletes, and
 * only then refreshes the lists and changes the page.
 */
import { useNavigate } from 'react-router';
import { sumOf } from '../../figures/sums';
import { countOf } from '../../words/forms';
import { useAction } from '../kit/action';
import { confirmDialog } from '../questions/confirmDialog';
import { sessionLists } from '../sessions';

/** Deletes all hands, once the player has seen how many that are. */
export function useClearData() {
  const navigate = useNavigate();
  const clear = useAction('Failed to clear your sessions', () => window.ostelvan.db.clearAllData());

  return async () => {
    // If loading gives nothing, the question is still asked, with counts of zero.
    const sessions = (await sessionLists.load())?.sessions ?? [];
    const hands = sumOf(sessions, ({ hand_count }) => hand_count);
    const isSure = await confirmDialog({
      title: 'Clear All Data',
      message: 'Are you sure you want to clear all sessions and hands? This cannot be undone.',
      subject: {
        name: countOf(sessions.length, 'session'),
        size: countOf(hands, 'hand'),
      },
      confirmLabel: 'Clear Data',
      variant: 'danger',
    });
    // A refusal, or a deletion without a truthy result, ends here: lists and page stay.
    if (!isSure || !(await clear())) return;
    // Awaited, so that the page opens after the lists were read again.
    await sessionLists.reread();
    navigate('/sessions');
  };
}
