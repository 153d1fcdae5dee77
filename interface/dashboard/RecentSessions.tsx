/*
 * Turns the stored sessions into nights and lists the latest of them as cards, or a faded sample
 * with an import button when there is no night at all. The data runs one way: nights are split
 * from sessions, those with play are preferred, the latest are cut from them, and a held copy is
 * what gets drawn. The header count and the cards both rest on the played nights, while the choice
 * between list and sample rests on all nights. Keyboard focus is shared by the cards through one
 * index.
 */
import { ArrowRight, Upload } from 'lucide-react';
import { useMemo, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { useWatcherStatus } from '../imports/watcherStatus';
import { watcherStatusView } from '../imports/watcherStatusBar.view';
import { useHeldValue } from '../kit/heldPlace';
import { MAIN_LIST, useMainList } from '../kit/mainList';
import { useHasScreen } from '../kit/screens';
import { Button } from '../pieces/Button';
import { moveByArrows } from '../pieces/chooseByArrows';
import { hasPlayed } from '../sessions/counted';
import { type NightRow, splitSessionsIntoNights } from '../sessions/nights';
import type { SessionLists } from '../sessions/sessionsStore';
import { useTournamentEnds } from '../sessions/tournamentEnds';
import { SESSION_CARDS } from './DashboardLayout';
import { RecentSessionCard } from './RecentSessionCard';
import { DEMO_SESSION_ROWS, latestNights, screenOfNight, sessionCardView } from './recentSessions.view';

/** The sessions that were played last. */
export function RecentSessions({ sessions, links, sittings, onImport }: SessionLists & { onImport: () => void }) {
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  const ends = useTournamentEnds();
  // The place of the one card that Tab reaches; the others get -1 and are reached by the arrow
  // keys. Focus on a card, however it came, moves the index there, so that Tab returns to the card
  // last used.
  const [stop, setStop] = useState(0);
  // The map of sittings is built inside the memo, since a new Map made on each render would defeat
  // it as a dependency.
  const nights = useMemo(
    () => splitSessionsIntoNights(sessions, links, new Map(sittings.map(sitting => [sitting.id, sitting]))),
    [sessions, links, sittings],
  );
  const list = useRef<HTMLUListElement>(null);
  const played = useMemo(() => nights.filter(hasPlayed), [nights]);
  // Nights without play are a fallback only: with 0 of 2 nights played, the cards still show those
  // 2, and the header leaves out its count.
  const latest = useMemo(() => latestNights(played.length > 0 ? played : nights), [played, nights]);
  // `hasMoved` compares the keys place by place, so new figures on the same cards are no move.
  // Going from nights A, B to C, A is one, and going from A, B to A, B, C is not.
  const shown = useHeldValue(latest, { around: list, comesByItself: hasMoved }) ?? latest;
  // The same condition as for the `ul` below, so the main list is announced only while it is
  // drawn.
  useMainList(nights.length > 0);

  return (
    <section aria-labelledby="recent-sessions">
      <header className="mb-3 flex h-8 items-center gap-3">
        <h2 id="recent-sessions" className="font-semibold">
          Recent sessions
        </h2>
        {played.length > 0 && <span className="type-small font-mono text-text-2">{played.length}</span>}
        {nights.length > 0 && hasScreen('/sessions') && (
          <Button look="quiet" className="-mr-2 ml-auto h-8! px-2!" onClick={() => navigate('/sessions')}>
            See all
            <ArrowRight size={14} strokeWidth={1.75} aria-hidden />
          </Button>
        )}
      </header>
      {nights.length === 0 ? (
        <NoSessions onImport={onImport} />
      ) : (
        <ul ref={list} className={SESSION_CARDS} onKeyDown={moveByArrows} {...MAIN_LIST}>
          {shown.map((night, index) => {
            // A night whose screen is not there keeps its card but gets no `onSelect`.
            const path = screenOfNight(night);
            return (
              <li key={night.night_key}>
                <RecentSessionCard
                  session={sessionCardView(night, ends, Date.now())}
                  tabIndex={index === stop ? 0 : -1}
                  onFocus={() => setStop(index)}
                  onSelect={hasScreen(path) ? () => navigate(path) : undefined}
                />
              </li>
            );
          })}
        </ul>
      )}
    </section>
  );
}

/** Another card would lie under the pointer. */
const hasMoved = (shown: NightRow[], next: NightRow[]) =>
  shown.some((night, place) => night.night_key !== next[place]?.night_key);

function NoSessions({ onImport }: { onImport: () => void }) {
  const status = useWatcherStatus(state => state);
  const isImporting = status.status === 'processing';
  // The sample cards are `inert`, so neither Tab nor the pointer reaches them. Their opacity goes
  // by place, with three values for three rows.
  return (
    <div className="text-center">
      <div
        inert
        className={`${SESSION_CARDS} h-[116px] overflow-hidden [mask-image:linear-gradient(black_32%,transparent_96%)]`}
      >
        {DEMO_SESSION_ROWS.map((session, index) => (
          <div key={session.title} style={{ opacity: [0.5, 0.35, 0.2][index] }}>
            <RecentSessionCard session={session} />
          </div>
        ))}
      </div>
      <p className="mt-2 font-semibold">Your sessions will appear here</p>
      <p className="type-small mt-1 text-text-2 tabular-nums">
        {isImporting ? watcherStatusView(status).text : 'Import a hand history to get started'}
      </p>
      <Button icon={Upload} className="mt-4" onClick={onImport}>
        Import
      </Button>
    </div>
  );
}
