import { Upload } from 'lucide-react';
import { POKER_ROOMS, ROOM_KEYS } from '../../../handHistory/pokerRooms';
import { importHands } from '../../imports/importHands';
import { Button } from '../../pieces/Button';
import { Card } from '../../pieces/Card';
import { RoomBadge } from '../../sessions/RoomBadge';
import { DemoSessionCard } from './DemoSessionCard';
import { EMPTY_STATE_DEMO_SESSIONS } from './demoSessions';
import { ARCHIVE_HOW_IT_WORKS_STEPS } from './howItWorks';

/** One for each logo: Bovada has that of Ignition. */
const SUPPORTED_ROOMS = ROOM_KEYS.filter(
  (room, index) => ROOM_KEYS.findIndex(other => POKER_ROOMS[other].logo === POKER_ROOMS[room].logo) === index,
);

/** Shows what will stand here, and the one step towards it. */
export const SessionsEmptyState = () => (
  <div className="flex min-h-full flex-col items-center justify-center px-6 py-8">
    <div className="w-full max-w-xl">
      <div className="flex flex-col gap-3 [mask-image:linear-gradient(rgb(0_0_0/70%),transparent_85%)]" aria-hidden>
        {EMPTY_STATE_DEMO_SESSIONS.map(session => (
          <DemoSessionCard key={session.room} {...session} />
        ))}
      </div>
      <div className="-mt-6 relative text-center">
        <h1 className="type-title">Your sessions will appear here</h1>
        <p className="type-small mt-1 text-text-2">Import your hand history files to start tracking your play</p>
        <Button look="main" icon={Upload} className="mt-6" onClick={() => importHands('sessions_empty')}>
          Import Hand History
        </Button>
        <ul className="mt-12 flex flex-wrap justify-center gap-3" aria-label="Supported rooms">
          {SUPPORTED_ROOMS.map(room => (
            <li key={room} title={POKER_ROOMS[room].name}>
              <RoomBadge room={room} className="size-8 opacity-80" />
            </li>
          ))}
        </ul>
      </div>
      <section aria-label="How it works" className="mt-12">
        <h2 className="type-caption text-text-2">How it works</h2>
        <ol className="mt-3 grid gap-3 sm:grid-cols-2">
          {ARCHIVE_HOW_IT_WORKS_STEPS.map(({ number, title, line, icon: Icon }) => (
            <li key={number}>
              <Card dense className="relative h-full overflow-hidden">
                <span
                  className="-bottom-3 absolute right-2 font-bold text-[56px] text-white/4 leading-none"
                  aria-hidden
                >
                  {number}
                </span>
                <Icon size={20} strokeWidth={1.75} className="text-accent" aria-hidden />
                <h3 className="type-small mt-2 font-semibold">{title}</h3>
                <p className="type-small text-text-2">{line}</p>
              </Card>
            </li>
          ))}
        </ol>
      </section>
    </div>
  </div>
);
