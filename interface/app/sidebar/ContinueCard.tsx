import { History, Play } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { classes } from '../../look/classes';
import { getRoomIcon } from '../../sessions/rooms';
import { useSessions } from '../../sessions/sessionsStore';
import { continueCardView } from './continueCard.view';
import { SidebarEntry } from './SidebarEntry';
import { useNavClick } from './useNavClick';

/** The way back to the session that was opened last. */
export function ContinueCard({ isNarrow }: { isNarrow: boolean }) {
  const session = useLastViewedSession();
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const navClick = useNavClick();
  if (!session || pathname.startsWith('/session/')) return null;

  const { title, details, result, isWon } = continueCardView(session);
  const { src, lightBg } = getRoomIcon(session.room);
  const open = () => {
    navClick('continue_session');
    navigate(`/session/${session.id}`);
  };

  if (isNarrow) return <SidebarEntry icon={Play} label={`Continue: ${title}`} isNarrow onClick={open} />;
  return (
    <button
      type="button"
      onClick={open}
      className="mb-2 flex items-center gap-2.5 rounded-card border border-line bg-card px-2.5 py-3 text-left transition hover:bg-card-hover"
    >
      <span
        className={classes(
          'grid size-8 shrink-0 place-items-center overflow-hidden rounded-lg',
          lightBg ? 'bg-white' : 'bg-card-hover',
        )}
      >
        {src ? <img src={src} alt="" className="size-6 object-contain" /> : <History size={16} aria-hidden />}
      </span>
      <span className="min-w-0">
        <span className="type-caption block text-text-2">Continue</span>
        <span className="type-small block truncate font-medium" title={title}>
          {title}
        </span>
        <span className="flex gap-1 text-[12px] text-text-2 leading-4">
          <span className="truncate">{details}</span>
          {details && '·'}
          <span className={isWon ? 'text-good' : 'text-bad'}>{result}</span>
        </span>
      </span>
    </button>
  );
}

/** The session page stores which one it shows, so that is read again on every change of the path. */
function useLastViewedSession() {
  const { pathname } = useLocation();
  const [id, setId] = useState<number | null>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useEffect(() => {
    let isWanted = true;
    window.ostelvan.db.getPreference('last_viewed_session_id').then(
      stored => isWanted && stored && setId(Number.parseInt(stored, 10)),
      () => {}, // the one from before stays
    );
    return () => {
      isWanted = false;
    };
  }, [pathname]);
  return useSessions(state => state.sessions.find(session => session.id === id));
}
