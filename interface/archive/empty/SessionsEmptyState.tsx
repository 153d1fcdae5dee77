import { Upload } from 'lucide-react';
import { importHands } from '../../imports/importHands';
import { Button } from '../../pieces/Button';
import { RoomBadge } from '../../sessions/RoomBadge';
import { ROOM_FOLDER_DEFAULTS } from '../../sessions/rooms';
import { DemoSessionCard } from './DemoSessionCard';
import { EMPTY_STATE_DEMO_SESSIONS } from './demoSessions';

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
          {ROOM_FOLDER_DEFAULTS.map(({ id, name }) => (
            <li key={id} title={name}>
              <RoomBadge room={id} className="size-8 opacity-80" />
            </li>
          ))}
        </ul>
      </div>
    </div>
  </div>
);
