/*
 * Draws the top of the session overview: the title and a line of details on one side, the result
 * and the volume on the other. The text and the tone of the result come ready made in `view`, so
 * nothing is computed here beyond choosing classes and leaving out what is absent. The only state
 * is in the logo, which remembers that its image failed to load.
 */
import { Spade } from 'lucide-react';
import { Fragment, useState } from 'react';
import { classes } from '../../look/classes';
import { ToneBadge } from '../../pieces/ToneBadge';
import { sessionLogo } from '../../sessions/rooms';
import { RESULT_COLORS } from '../../sessions/sessionResult';
import { SessionTitle } from './SessionTitle';
import type { sessionOverviewView } from './sessionOverview.view';

type SessionHeaderProps = {
  /**
   * Null leaves the logo out altogether, and the title then starts at the left edge.
   */
  room: string | null;
  view: ReturnType<typeof sessionOverviewView>;
  /**
   * Without it the title is plain text and has no pencil.
   */
  onTitleChange?: (title: string) => void;
};

/** Which session this is, and its result. */
export const SessionHeader = ({ room, view, onTitleChange }: SessionHeaderProps) => (
  <header className="flex flex-wrap items-start gap-x-8 gap-y-4">
    <div className="flex min-w-0 flex-[1_1_280px] items-start gap-4">
      {room && <RoomLogo key={room} room={room} />}
      <div className="min-w-0 flex-1">
        <div className="flex min-w-0 items-center gap-3">
          <SessionTitle title={view.title} onTitleChange={onTitleChange} />
          {view.isCollection && <ToneBadge>Collection</ToneBadge>}
        </div>
        <p className="type-small mt-1 text-text-2">
          {view.details.map(({ text, title }, index) => (
            <Fragment key={text}>
              {index > 0 && ' · '}
              <span title={title ?? undefined}>{text}</span>
            </Fragment>
          ))}
        </p>
      </div>
    </div>
    <div className="@min-[560px]:text-right">
      <p className={classes('type-figure whitespace-nowrap', RESULT_COLORS[view.result.tone])}>
        {view.result.text}
        <span className="type-small ml-2 font-medium text-text-2">{view.result.unit}</span>
      </p>
      <p className="type-small mt-1 text-text-2">{view.volume}</p>
    </div>
  </header>
);

/**
 * The caller keys this by room, so another room mounts a fresh logo. Without that key, a failed
 * image of one room would keep `isMissing` true and hide the image of the next.
 */
function RoomLogo({ room }: { room: string }) {
  const [isMissing, setMissing] = useState(false);
  const logo = sessionLogo(room);
  return (
    <span
      className={classes(
        'grid size-12 shrink-0 place-items-center overflow-hidden rounded-xl border border-line text-text-2',
        logo.lightBg ? 'bg-white' : 'bg-card',
      )}
    >
      {logo.src && !isMissing && (
        <img src={logo.src} alt={room} className="size-full" onError={() => setMissing(true)} />
      )}
      {!logo.src && <Spade size={20} strokeWidth={1.75} aria-hidden />}
    </span>
  );
}
