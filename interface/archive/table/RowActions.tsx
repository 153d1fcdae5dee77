/*
 * Draws the buttons of one row: open, keep together, one for each flag, and delete. The cell only
 * decides which buttons apply and how they are labelled. Changes go through useArchiveActions, and
 * opening navigates to the group's screen if there is one.
 */
import { ExternalLink, FolderInput, Trash2 } from 'lucide-react';
import { useNavigate } from 'react-router';
import { useHasScreen } from '../../kit/screens';
import { classes } from '../../look/classes';
import { IconButton } from '../../pieces/IconButton';
import { knownSessions } from '../../sessions/sessionsStore';
import { FLAG_LOOKS, FLAG_NAMES } from '../flagLooks';
import { flagKey, type RowFlags } from '../sessionFlags';
import { type SessionGroup, screenOf } from '../sessionGroups';
import { useArchiveActions } from '../useArchiveActions';
import { SHOWN_IN_USE } from './tableColumns';

/** Lies over the columns between the name and the result while the pointer or the keys are on the row. */
export function RowActions({ group, flags }: { group: SessionGroup; flags: RowFlags | undefined }) {
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  const { toggleFlag, deleteGroup, setCollection } = useArchiveActions();
  const screen = screenOf(group);
  // An empty rest means that the sitting consists of a single file. Keeping together takes just
  // one session, so it is offered only then.
  const [session, ...others] = group.sessions;
  // One link would mean that the file has a single night, with nothing to join. The group must
  // hold at least one session for this to work.
  const coversNights = knownSessions().links.filter(link => link.session_id === session!.id).length > 1;

  // Positioned absolutely, so the cell takes no width among the columns and its buttons do not
  // shift them.
  return (
    <td
      className={classes(
        'absolute inset-y-2 right-[100px] flex items-center rounded-lg bg-raised-2 px-1',
        SHOWN_IN_USE,
      )}
    >
      {hasScreen(screen) && (
        <IconButton
          icon={ExternalLink}
          label={group.sitting ? 'Open session' : 'Open'}
          onClick={() => navigate(screen)}
        />
      )}
      {group.sitting && others.length === 0 && coversNights && (
        <IconButton icon={FolderInput} label="Keep this file together" onClick={() => setCollection(session!, true)} />
      )}
      {FLAG_NAMES.map(name => {
        const { icon, color, give, take } = FLAG_LOOKS[name];
        // Without any flags for the row each one counts as not given. The same click gives or
        // takes; only label and color differ.
        const isGiven = flags?.[name];
        return (
          <IconButton
            key={name}
            icon={icon}
            label={isGiven ? take : give}
            className={classes(isGiven && `${color} [&_svg]:fill-current`)}
            onClick={() => toggleFlag([flagKey(group.key)], name)}
          />
        );
      })}
      <IconButton icon={Trash2} label="Delete" onClick={() => deleteGroup(group)} />
    </td>
  );
}
