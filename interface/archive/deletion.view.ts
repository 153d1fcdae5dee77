import type { SessionSittingLink } from '../../bridge/requests';

/**
 * What goes when selected rows are deleted. A sitting takes its files with it, and all other sittings that these cover: the
 * question counts them. Where the file itself is selected, that is no surprise.
 */
export function selectionToDelete(selectedKeys: ReadonlySet<string>, links: SessionSittingLink[]) {
  const isSelected = (link: SessionSittingLink) => selectedKeys.has(`g${link.sitting_id}`);
  const chosen = [...selectedKeys].filter(key => key.startsWith('s')).map(key => Number(key.slice(1)));
  const ofSittings = new Set(links.filter(isSelected).map(link => link.session_id));
  const others = links.filter(
    link => ofSittings.has(link.session_id) && !chosen.includes(link.session_id) && !isSelected(link),
  );
  return {
    sessionIds: [...new Set([...chosen, ...ofSittings])],
    ...question(selectedKeys.size, new Set(others.map(link => link.sitting_id)).size),
  };
}

function question(rows: number, others: number) {
  const text = 'This will permanently delete the selected sessions and all their hands.';
  const also = `They also cover ${others} other ${sessions(others)}, which will be deleted too.`;
  return { title: `Delete ${rows} ${sessions(rows)}`, message: others === 0 ? text : `${text} ${also}` };
}

const sessions = (count: number) => (count === 1 ? 'session' : 'sessions');
