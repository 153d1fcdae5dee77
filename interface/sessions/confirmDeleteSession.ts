import type { SessionSittingLink } from '../../bridge/requests';
import { sumOf } from '../../figures/sums';
import { countOf } from '../../words/forms';
import { confirmDialog } from '../questions/confirmDialog';

type Options = {
  /** What the session is called. */
  name: string;
  /** The links between sessions and sittings, when the caller has them already. */
  links?: SessionSittingLink[];
  /** Called after the yes, before anything is deleted. */
  beforeDelete?: () => void;
};

/**
 * Deletes a sitting with all files that it came from, after the user has agreed. A file may hold several sittings, and all of
 * them go with it, so the question counts them. Says whether anything was deleted.
 */
export async function confirmDeleteSession(
  sittingId: number,
  { name, links, beforeDelete }: Options,
): Promise<boolean> {
  const { db } = window.ostelvan;
  const { fileIds, otherSittings } = whatGoesWith(sittingId, links ?? (await db.getSessionSittingLinks()) ?? []);
  if (fileIds.length === 0) return false;

  const files = await Promise.all(fileIds.map(id => db.getSession(id)));
  const hands = sumOf(files, file => file?.hand_count ?? 0);
  const isConfirmed = await confirmDialog({
    title: 'Delete Session',
    subject: countedHands(name, hands),
    message: deletionMessage(fileIds.length, otherSittings),
    confirmLabel: 'Delete',
    variant: 'danger',
  });
  if (!isConfirmed) return false;
  beforeDelete?.();
  await db.deleteSessions(fileIds);
  return true;
}

/** How a question names what it would delete. */
export const countedHands = (name: string, hands: number) => ({
  name,
  size: countOf(hands, 'hand'),
});

function whatGoesWith(sittingId: number, links: SessionSittingLink[]) {
  const files = new Set(links.filter(link => link.sitting_id === sittingId).map(link => link.session_id));
  const sittings = new Set(links.filter(link => files.has(link.session_id)).map(link => link.sitting_id));
  return { fileIds: [...files], otherSittings: sittings.size - 1 };
}

function deletionMessage(files: number, otherSittings: number) {
  const whatGoes = files === 1 ? 'its imported file' : `its ${files} imported files`;
  const covering = files === 1 ? 'That file also covers' : 'Those files also cover';
  const others = countOf(otherSittings, 'other session');
  return [
    `Delete this session and ${whatGoes} with all hands?`,
    otherSittings > 0 && `${covering} ${others}, which will be deleted too.`,
    'This cannot be undone.',
  ]
    .filter(Boolean)
    .join(' ');
}
