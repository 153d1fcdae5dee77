/*
 * Offers a card that leads back to one session. The stored id of the last visit is looked up in
 * the shared session list, the view function turns the row and the tournament ends into texts, and
 * a click reports itself and then navigates. Without a matching row nothing is drawn.
 */
import { History, Play } from 'lucide-react';
import { useLocation, useNavigate } from 'react-router';
import { getRoomIcon } from '../../sessions/rooms';
import { RESULT_COLORS } from '../../sessions/sessionResult';
import { useSessions } from '../../sessions/sessionsStore';
import { useTournamentEnds } from '../../sessions/tournamentEnds';
import { continueCardView } from './continueCard.view';
import { SidebarCard } from './SidebarCard';
import { useLastVisited } from './useLastVisited';
import { useNavClick } from './useNavClick';

/** The way back to the session that was opened last. */
export function ContinueCard({ isNarrow }: { isNarrow: boolean }) {
  const session = useLastViewedSession();
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const ends = useTournamentEnds();
  const navClick = useNavClick();
  // Stands below all hooks, whose order must not change between renders. The closing slash
  // matters: '/session/12' hides the card, '/sessions' does not.
  if (!session || pathname.startsWith('/session/')) return null;

  const { title, details, result } = continueCardView(session, ends);
  const { src, lightBg } = getRoomIcon(session.room);
  const open = () => {
    navClick('continue_session');
    navigate(`/session/${session.id}`);
  };

  return (
    <SidebarCard
      entry={{ icon: Play, label: `Continue: ${title}` }}
      isNarrow={isNarrow}
      icon={src ? <img src={src} alt="" className="size-6 object-contain" /> : <History size={16} aria-hidden />}
      isIconLight={Boolean(lightBg)}
      caption="Continue"
      title={title}
      onClick={open}
    >
      <span className="flex gap-1 text-[11px]">
        <span className="truncate">{details}</span>
        {details && '·'}
        <span className={RESULT_COLORS[result.tone]}>{result.text}</span>
      </span>
    </SidebarCard>
  );
}

function useLastViewedSession() {
  // '12' becomes 12. With nothing stored the result is NaN, which equals no id, so `find` gives
  // undefined, as it does while the list is still empty.
  const id = Number.parseInt(useLastVisited('last_viewed_session_id') ?? '', 10);
  return useSessions(state => state.sessions.find(session => session.id === id));
}
