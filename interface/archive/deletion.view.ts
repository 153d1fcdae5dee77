import { countOf } from '../../words/forms';
import { countedHands } from '../sessions/confirmDeleteSession';
import type { SessionLists } from '../sessions/sessionsStore';
import { findGroup } from './archive.view';
import { groupTitle } from './sessionGroups';

const NAMED = 3;

/**
 * What goes when selected rows are deleted. A sitting takes its files with it, and all other sittings that these cover: the
 * question counts them. Where the file itself is selected, that is no surprise.
 */
export function selectionToDelete(selectedKeys: ReadonlySet<string>, lists: SessionLists) {
  const { links, sessions } = lists;
  const isSelected = (link: SessionLists['links'][number]) => selectedKeys.has(`g${link.sitting_id}`);
  const chosen = [...selectedKeys].filter(key => key.startsWith('s')).map(key => Number(key.slice(1)));
  const ofSittings = new Set(links.filter(isSelected).map(link => link.session_id));
  const others = links.filter(
    link => ofSittings.has(link.session_id) && !chosen.includes(link.session_id) && !isSelected(link),
  );
  const sessionIds = new Set([...chosen, ...ofSittings]);
  const hands = sessions
    .filter(({ id }) => sessionIds.has(id))
    .reduce((total, { hand_count }) => total + hand_count, 0);
  return {
    sessionIds: [...sessionIds],
    subject: countedHands(namesOf([...selectedKeys], lists), hands),
    ...question(selectedKeys.size, new Set(others.map(link => link.sitting_id)).size),
  };
}

/** "Friday night, Sunday night and 3 others" */
function namesOf(keys: string[], lists: SessionLists) {
  const names = keys.slice(0, NAMED).map(key => groupTitle(findGroup(key, [], lists)!));
  const others = keys.length - names.length;
  return others > 0 ? `${names.join(', ')} and ${countOf(others, 'other')}` : names.join(', ');
}

function question(rows: number, others: number) {
  const text = 'This will permanently delete the selected sessions and all their hands.';
  const also = `They also cover ${countOf(others, 'other session')}, which will be deleted too.`;
  return { title: `Delete ${countOf(rows, 'session')}`, message: others === 0 ? text : `${text} ${also}` };
}
