import { ArrowRight } from 'lucide-react';
import { useNavigate } from 'react-router';
import { useHasScreen } from '../../kit/screens';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { RoomBadge } from '../../sessions/RoomBadge';
import { isCollectionSession } from '../../sessions/sessionLabels';
import { useSessions } from '../../sessions/sessionsStore';
import { useBuyIns } from '../buyIns';
import { type SessionGroup, screenOf } from '../sessionGroups';
import { useArchiveActions } from '../useArchiveActions';
import { sessionSummaryView } from './sessionSummary.view';

/** What is known of one session or sitting, and the way to its own screen. */
export function SessionSummaryPanel({ group }: { group: SessionGroup }) {
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  const screen = screenOf(group);
  const { room, roomName, game, gameTitle, result, fields } = sessionSummaryView(group, useBuyIns());

  return (
    <>
      <div className="flex items-center gap-3">
        <RoomBadge room={room} className="size-10" />
        <div className="type-small min-w-0">
          <p className="truncate font-medium">{roomName}</p>
          {game && (
            <p className="truncate text-text-2" title={gameTitle ?? undefined}>
              {game}
            </p>
          )}
        </div>
      </div>
      <p className={classes('type-figure my-6', result.isWin ? 'text-good' : 'text-bad')}>
        {result.text}
        <span className="type-small ml-2 font-medium text-text-2">BB</span>
      </p>
      <dl className="grid grid-cols-2 gap-px overflow-hidden rounded-card border border-line bg-line">
        {fields.map(({ label, value, note }) => (
          <div key={label} className="bg-ground px-4 py-3">
            <dt className="type-caption text-text-2">{label}</dt>
            <dd className="type-small mt-1 font-medium">{value}</dd>
            {note && <dd className="type-small text-text-2">{note}</dd>}
          </div>
        ))}
      </dl>
      <div className="mt-6 flex flex-col gap-2">
        {hasScreen(screen) && (
          <Button look="main" onClick={() => navigate(screen)}>
            Open full session
            <ArrowRight size={16} strokeWidth={1.75} aria-hidden />
          </Button>
        )}
        {!group.sitting && <CollectionButton group={group} />}
      </div>
    </>
  );
}

/** A file of several evenings is shown as its nights, or as one collection. */
function CollectionButton({ group }: { group: SessionGroup }) {
  const session = group.sessions[0]!;
  const nights = useSessions(state => state.links.filter(link => link.session_id === session.id).length);
  const { setCollection } = useArchiveActions();
  if (isCollectionSession(session))
    return <Button onClick={() => setCollection(session, false)}>Split into nights</Button>;
  if (nights < 2) return null;
  return <Button onClick={() => setCollection(session, true)}>Keep together as one collection</Button>;
}
