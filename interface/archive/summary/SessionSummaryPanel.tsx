/*
 * Draws what sessionSummaryView has made of a group: room and game, result and score, the grid of
 * fields, the review and the buttons. Texts and tones arrive ready, so changes to the figures
 * belong in the view and not here. What this code decides itself is which buttons appear, from the
 * screens that exist, from whether an analysis is possible and from whether the group is a
 * sitting.
 */
import { ArrowRight, ArrowUpRight, Check, Sparkles } from 'lucide-react';
import { useNavigate } from 'react-router';
import { useHasScreen } from '../../kit/screens';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { RoomBadge } from '../../sessions/RoomBadge';
import { isCollectionSession } from '../../sessions/sessionLabels';
import { RESULT_COLORS } from '../../sessions/sessionResult';
import { useSessions } from '../../sessions/sessionsStore';
import { useTournamentEnds } from '../../sessions/tournamentEnds';
import { useBuyIns } from '../buyIns';
import { type SessionGroup, screenOf } from '../sessionGroups';
import { useArchiveActions } from '../useArchiveActions';
import { sessionSummaryView } from './sessionSummary.view';

/** What is known of one session or sitting, and the way to its own screen. */
export function SessionSummaryPanel({ group }: { group: SessionGroup }) {
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  // Both buttons lead to this one path and are left out where it has no screen. "Analyze session"
  // starts nothing here; it only hands autoAnalyze over in the navigation state.
  const screen = screenOf(group);
  // The two hooks stand as arguments but still run on every render in the same order, so this call
  // must not move behind a condition.
  const summary = sessionSummaryView(group, useBuyIns(), useTournamentEnds());
  const { room, roomName, game, gameTitle, result, fields, isAnalyzed, score, tooFew, canBeAnalyzed } = summary;

  // The score is an object or null, so a score of 0 is still drawn. If an analysis is possible,
  // its button takes the main look and the one for opening steps back to plain, which leaves one
  // main button at a time.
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
        {isAnalyzed && (
          <span className="type-badge ml-auto flex shrink-0 items-center gap-1.5 text-[13px] text-text-2">
            <Check size={14} strokeWidth={2.5} className="text-good" aria-hidden />
            Analyzed
          </span>
        )}
      </div>
      <div className="my-6 flex items-end justify-between gap-4">
        <p className={classes('type-figure', RESULT_COLORS[result.tone])}>
          {result.text}
          <span className="type-small ml-2 font-medium text-text-2">{result.unit}</span>
        </p>
        {tooFew && <p className="max-w-36 text-right text-[12px] text-text-2 leading-4">{tooFew}</p>}
        {score && (
          <p className="text-right">
            <span className="type-caption block text-text-2">Score</span>
            <span className={classes('font-semibold text-[28px] leading-8', score.color)}>{score.value}</span>
            {score.basis && <span className="block text-[12px] text-text-2 leading-4">{score.basis}</span>}
          </p>
        )}
      </div>
      <dl className="grid grid-cols-2 gap-px overflow-hidden rounded-card border border-line bg-line">
        {fields.map(({ label, value, note }) => (
          <div key={label} className="bg-ground px-4 py-3">
            <dt className="type-caption text-text-2">{label}</dt>
            <dd className="type-small mt-1 font-medium">{value}</dd>
            {note && <dd className="type-small text-text-2">{note}</dd>}
          </div>
        ))}
      </dl>
      <Review {...summary} />
      <div className="mt-6 flex flex-col gap-2">
        {hasScreen(screen) && canBeAnalyzed && (
          <Button look="main" icon={Sparkles} onClick={() => navigate(screen, { state: { autoAnalyze: true } })}>
            Analyze session
          </Button>
        )}
        {hasScreen(screen) && (
          <Button look={canBeAnalyzed ? 'plain' : 'main'} onClick={() => navigate(screen)}>
            Open full session
            <ArrowRight size={16} strokeWidth={1.75} aria-hidden />
          </Button>
        )}
        {!group.sitting && <CollectionButton group={group} />}
      </div>
    </>
  );
}

/** What the service said of it. */
const Review = ({ summary, points }: Pick<ReturnType<typeof sessionSummaryView>, 'summary' | 'points'>) => (
  <>
    {summary && (
      <section className="mt-6">
        <h3 className="type-caption mb-2 text-text-2">Session review</h3>
        <p className="type-small">{summary}</p>
      </section>
    )}
    {points.map(({ title, texts, isGood }) => {
      // Strengths get a check, things to improve an arrow. The view has already dropped lists
      // without texts, so no heading stands alone, and the titles can serve as keys because the
      // two differ.
      const Mark = isGood ? Check : ArrowUpRight;
      return (
        <section key={title} className="mt-5">
          <h3 className="type-caption mb-2 text-text-2">{title}</h3>
          <ul className="type-small space-y-1.5">
            {texts.map(text => (
              <li key={text} className="flex gap-2">
                <Mark
                  size={14}
                  strokeWidth={2}
                  className={classes('mt-[3px] shrink-0', isGood ? 'text-good' : 'text-caution')}
                  aria-hidden
                />
                {text}
              </li>
            ))}
          </ul>
        </section>
      );
    })}
  </>
);

/** A file of several evenings is shown as its nights, or as one collection. */
function CollectionButton({ group }: { group: SessionGroup }) {
  // The panel renders this only for a group without a sitting, and it counts on such a group
  // holding at least one session.
  const session = group.sessions[0]!;
  // The selector returns the number and not the filtered array, which would be a new object on
  // every call and never equal to the one before.
  const nights = useSessions(state => state.links.filter(link => link.session_id === session.id).length);
  const { setCollection } = useArchiveActions();
  // A collection can be split whatever the count of its links, so this comes before the check on
  // nights.
  if (isCollectionSession(session))
    return <Button onClick={() => setCollection(session, false)}>Split into nights</Button>;
  // With fewer than two links there is nothing to keep together, so no button is offered.
  if (nights < 2) return null;
  return <Button onClick={() => setCollection(session, true)}>Keep together as one collection</Button>;
}
