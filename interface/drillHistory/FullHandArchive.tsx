/*
 * Lists past full-hand sessions under a few totals, and opens one when its row is clicked. The
 * figures come ready from archiveTotals and archiveRowView; what is decided here is icons, colours
 * and the dash for a missing figure. Heading and rows share the grid in COLUMNS, which is what
 * keeps them aligned. Without sessions an invitation to play takes the place of the whole list.
 */
import { ArrowRight, ChevronRight, CircleCheck, CircleMinus, CircleX, TriangleAlert } from 'lucide-react';
import { useNavigate } from 'react-router';
import type { PastDrillPlay } from '../../bridge/service';
import { bySign } from '../../figures/rounding';
import { countOf } from '../../words/forms';
import { CategoryIcon } from '../drillSpots';
import { formatSignedNumber } from '../kit/figures';
import { classes } from '../look';
import { Button } from '../pieces';
import { EmptyState } from '../pieces/EmptyState';
import { StatGrid, StatTile } from '../pieces/StatTile';
import { archiveRowView, archiveTotals } from './fullHandArchive.view';

/** Null sessions couldn't be read. */
export function FullHandArchive({ sessions }: { sessions: PastDrillPlay[] | null }) {
  // Stays above the early return, because hooks have to run in the same order when the sessions
  // change from none to some.
  const navigate = useNavigate();
  // Null and an empty list end up here alike, so the code below can count on at least one session.
  if (!sessions?.length) {
    return (
      <EmptyState
        title="No full-hand sessions yet"
        text="Play a Full Hand drill to start building your archive — every session ends with a graded report card and per-hand breakdowns."
        action={
          <Button onClick={() => navigate('/drills')}>
            Start one
            <ArrowRight size={16} strokeWidth={1.75} aria-hidden />
          </Button>
        }
        className="py-16!"
      />
    );
  }
  const totals = archiveTotals(sessions);
  return (
    <section aria-label="Full-hand sessions" className="space-y-6 low:space-y-4">
      <p className="type-small text-text-2">{countOf(sessions.length, 'session')} in your archive</p>
      <StatGrid tiles={4}>
        <StatTile label="Sessions" value={String(totals.sessions)} />
        <StatTile label="Total hands" value={totals.hands.toLocaleString()} />
        <StatTile label="Avg score" value={String(totals.avgScore ?? '—')} />
        <StatTile label="Best score" value={String(totals.bestScore ?? '—')} />
      </StatGrid>
      <div>
        <p className={classes(COLUMNS, 'type-caption px-3 pb-2 text-text-2')}>
          <span>When</span>
          <span>Focus</span>
          <span className="text-right max-md:hidden">Hands</span>
          <span className="text-right max-md:hidden">Acc.</span>
          <span className="text-right max-lg:hidden">Miss</span>
          <span className="text-right max-lg:hidden">Avg HS</span>
          <span className="text-right">Net</span>
          <span className="text-right">Score</span>
        </p>
        <ul className="space-y-1">
          {sessions.map(session => (
            <li key={session.sessionId}>
              <ArchiveSessionRow
                session={session}
                onOpen={() => navigate(`/drill-play?sid=${encodeURIComponent(session.sessionId)}`)}
              />
            </li>
          ))}
        </ul>
      </div>
    </section>
  );
}

/**
 * The tracks have to match the cells that are visible at each width: four on small screens, six
 * from md with hands and accuracy, nine from lg with mistakes, hand score and the chevron. A cell
 * hidden or shown without its track here would push the later ones into the wrong column. The
 * heading has no cell for the ninth, which stays blank.
 */
const COLUMNS =
  'grid items-center gap-3 grid-cols-[96px_minmax(0,1fr)_80px_56px] md:grid-cols-[112px_minmax(0,1fr)_56px_56px_80px_56px] lg:grid-cols-[112px_minmax(0,1fr)_56px_56px_56px_64px_88px_56px_16px]';

function ArchiveSessionRow({ session, onOpen }: { session: PastDrillPlay; onOpen: () => void }) {
  // The clock is read on each render, so "Today" and "Yesterday" are relative to the moment the
  // row was last drawn.
  const row = archiveRowView(session, Date.now());
  // Null and 0 are different for mistakes: null shows a dash, 0 shows a muted "0" without the
  // triangle, and 2 shows the triangle, in the caution colour if the row is costly. A null net is
  // coloured as if it were 0, but reads as a dash.
  const { when, accuracy, mistakes, netBb, score } = row;
  return (
    <button
      type="button"
      onClick={onOpen}
      className={classes(
        COLUMNS,
        'type-small group h-14 w-full rounded-control border border-line bg-card px-3 text-left transition hover:bg-card-hover',
      )}
    >
      <span>
        <span className="block font-medium">{when.day}</span>
        <span className="block text-[12px] text-text-2 leading-4">{when.time}</span>
      </span>
      <span className="flex min-w-0 items-center gap-2 font-medium" title={row.focus}>
        <CategoryIcon category={row.category} />
        <span className="truncate">
          {row.focus}
          {row.moreConcepts > 0 && <span className="text-text-2"> +{row.moreConcepts}</span>}
        </span>
      </span>
      <span className="text-right max-md:hidden">{row.hands ?? '—'}</span>
      <span className="text-right max-md:hidden" title={accuracy?.hint}>
        {accuracy ? `${accuracy.pct}%` : '—'}
      </span>
      <span className={classes('flex items-center justify-end gap-1 max-lg:hidden', !mistakes && 'text-text-2')}>
        {mistakes !== null && mistakes > 0 && (
          <TriangleAlert
            size={12}
            strokeWidth={2}
            className={row.isCostly ? 'text-caution' : 'text-text-2'}
            aria-hidden
          />
        )}
        {mistakes ?? '—'}
      </span>
      <span className="flex items-center justify-end gap-1 max-lg:hidden">
        {row.handScore !== null && <HandScoreIcon score={row.handScore} />}
        {row.handScore ?? '—'}
      </span>
      <span className={classes('text-right font-medium', bySign(netBb ?? 0, 1, ['text-[#f87171]', '', 'text-good']))}>
        {netBb === null ? '—' : formatSignedNumber(netBb, 1)}
        {netBb !== null && <span className="text-[11px] opacity-70">bb</span>}
      </span>
      <span className="flex items-center justify-end gap-1.5 font-semibold">
        <span className={classes('size-1.5 rounded-full', scoreDot(score))} aria-hidden />
        {score ?? '—'}
      </span>
      <ChevronRight size={16} strokeWidth={1.75} className="text-text-2 max-lg:hidden" aria-hidden />
    </button>
  );
}

/**
 * The shape alone tells the band, as the colour is the same for all: 80 gets the check, 70 the
 * minus, 64 the cross. The 75 equals GOOD_HAND_FROM in the view but is written separately, so a
 * change to one doesn't reach the other.
 */
function HandScoreIcon({ score }: { score: number }) {
  const Icon = score >= 75 ? CircleCheck : score >= 65 ? CircleMinus : CircleX;
  return <Icon size={12} strokeWidth={2} className="text-text-2" aria-hidden />;
}

function scoreDot(score: number | null): string {
  // Has to come first: in a comparison null counts as 0, and a session without a score would get
  // the dot of a low one.
  if (score === null) return 'bg-white/15';
  // These bands are not those of HandScoreIcon. A 78 has the middle dot here, while a hand score
  // of 78 gets the check.
  return score >= 80 ? 'bg-accent' : score >= 65 ? 'bg-[#19a84e]' : 'bg-white/40';
}
