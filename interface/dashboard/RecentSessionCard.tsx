/*
 * Draws one session from texts and tones that its view has ready, so nothing is counted or
 * formatted here. The content is built once and then put into a plain box or, when there is an
 * onSelect, into a button with the same look.
 */
import type { ComponentProps } from 'react';
import { InlineStat } from '../pieces/InlineStat';
import { ToneBadge } from '../pieces/ToneBadge';
import { RoomBadge } from '../sessions/RoomBadge';
import { RESULT_COLORS } from '../sessions/sessionResult';
import type { SessionCardView } from './recentSessions.view';

/**
 * The tone comes with the analysis. A 'dim' one also loses its 'Score' label further down.
 */
const ANALYSIS_TONES = { good: 'text-good', plain: 'text-text', caution: 'text-caution', dim: 'text-text-2' };

/**
 * Everything is required as in SessionCardView except the analysis, which a caller may leave out.
 */
type RecentSessionCardProps = {
  session: Omit<SessionCardView, 'analysis'> & Partial<SessionCardView>;
  onSelect?: () => void;
} & Pick<ComponentProps<'button'>, 'tabIndex' | 'onFocus'>;

/** One session in a few words. It is a button when it can be opened. */
export function RecentSessionCard({ session, onSelect, ...control }: RecentSessionCardProps) {
  // A unit that isn't given becomes BB, while an empty one stays empty and isn't drawn. A result
  // of '+12' without a unit reads "+12 BB", and a null result reads as a dash alone.
  const { title, room, kind, hands, time, result, unit = 'BB', tone, age, analysis } = session;
  // Only spans are used, as the content may stand in a button. The middle row keeps its height and
  // hides what wraps, so the order matters: the time comes last and is the first to go.
  const content = (
    <>
      <span className="flex items-center gap-3">
        <RoomBadge room={room} className="size-9" />
        <span className="min-w-0 flex-1 truncate font-medium text-[14px]" title={title}>
          {title}
        </span>
        <span className="type-small shrink-0 text-text-2">{age}</span>
      </span>
      <span className="mt-2 flex items-center gap-2">
        {/* What doesn't fit beside the result goes to a second line, which nobody sees. */}
        <span
          className={`flex h-5 flex-1 flex-wrap content-start items-center overflow-hidden ${analysis ? 'gap-x-2' : 'gap-x-3'}`}
        >
          <ToneBadge size="sm">{kind}</ToneBadge>
          <InlineStat label="Hands">{hands}</InlineStat>
          {analysis && (
            <InlineStat
              label={analysis.tone === 'dim' ? undefined : 'Score'}
              tone={ANALYSIS_TONES[analysis.tone]}
              title={analysis.tooltip}
            >
              {analysis.text}
            </InlineStat>
          )}
          {/* Beside a score there is room for the time alone, which explains itself. */}
          {time && (
            <InlineStat label={analysis ? undefined : 'Time'} title="Time">
              {time}
            </InlineStat>
          )}
        </span>
        <span className={`whitespace-nowrap font-badge font-semibold text-[22px] leading-6 ${RESULT_COLORS[tone]}`}>
          {result ?? '—'}
          {result && unit && <span className="ml-1 text-[12px] italic leading-none">{unit}</span>}
        </span>
      </span>
    </>
  );
  const look = 'block w-full rounded-card border border-line bg-card p-3 text-left';
  if (!onSelect) return <div className={look}>{content}</div>;
  // tabIndex and onFocus reach the button alone, and the plain box ignores them. The class comes
  // after the spread, so they can't replace the look.
  return (
    <button
      type="button"
      aria-label={`Open session ${title}`}
      onClick={onSelect}
      {...control}
      className={`${look} transition hover:border-line-strong hover:bg-card-hover`}
    >
      {content}
    </button>
  );
}
