/*
 * Loads the hand named in the address and shows its facts, a replay and the words of its analysis.
 * `HandDetailPage` chooses between the hand, a notice that there is none and a spinner, and `Hand`
 * lays out the page once there is a row. Where no analysis is stored, `NotAnalyzed` offers to
 * start one. Its result comes back through the live data, which is read again after an analysis
 * completes, and not through the button's own state.
 */
import { ArrowLeft, LoaderCircle, SearchX, Sparkles } from 'lucide-react';
import { useEffect, useMemo, useState } from 'react';
import { useNavigate, useParams } from 'react-router';
import { analytics } from '../analytics/analytics';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { useAction } from '../kit/action';
import { useLive } from '../kit/live';
import { classes } from '../look/classes';
import { Button } from '../pieces/Button';
import { Card } from '../pieces/Card';
import { EmptyState } from '../pieces/EmptyState';
import { progressStore } from '../progress/progressStore';
import { PlayingCard } from '../table';
import { analyzeStoredHand } from './analyzeStoredHand';
import { HandAnalysisWords } from './HandAnalysisWords';
import { HandReplay } from './HandReplay';
import { type HandDetail, handDetailOf } from './handDetail';
import { handFactsView } from './handDetail.view';

/** One stored hand on a page of its own. */
export function HandDetailPage() {
  // Digits at the start are enough, so "12abc" gives 12. A missing or wordy id gives NaN.
  const id = Number.parseInt(useParams().id ?? '', 10);
  // The memo keeps one live source for as long as the id stays the same. Without it each render
  // would create another.
  const { data, hasFailed } = useLive(useMemo(() => handDetailOf(id), [id]));
  useGlobalShortcuts();
  // A boolean, and not the row, goes into the effect below. The row may be a new object after each
  // reading, and the arrival of an analysis would then be reported as another view.
  const isThere = Boolean(data?.row);
  // Waits for the row, so that an id without a hand neither counts as a view nor completes the
  // task.
  useEffect(() => {
    if (!isThere) return;
    analytics.viewHand(id);
    void progressStore.getState().completeTask('reviewHand');
  }, [id, isThere]);

  // The key mounts everything below afresh for another id. The replay and the busy state of the
  // analyze button live in component state and would otherwise be carried over to the next hand.
  if (data?.row) return <Hand key={id} detail={data} />;
  // A hand that isn't there arrives as data with a null row, so data at this point means "not
  // found". A failed read shows the same notice, and only when there is neither does the spinner
  // stand.
  return <div className="grid h-full place-items-center">{data || hasFailed ? <NoHand /> : <Loading />}</div>;
}

function Hand({ detail }: { detail: HandDetail }) {
  const navigate = useNavigate();
  const { row, hand, analysis } = detail;
  // Leaving goes to the session of the hand, or to the list of sessions when the row names none.
  return (
    <div className="h-full overflow-y-auto bg-ground">
      <main className="@container mx-auto max-w-[1040px] space-y-4 p-6 low:p-4">
        {/* Table and controls are seen together, whatever the window. */}
        <div className="flex h-[calc(100vh-48px)] max-h-[760px] min-h-[440px] flex-col gap-4 low:h-[calc(100vh-32px)] low:gap-3">
          <HandFacts
            detail={detail}
            onLeave={() => navigate(row.session_id ? `/session/${row.session_id}` : '/sessions')}
          />
          <Card dense aria-label="Hand Replay" className="flex min-h-0 flex-1 flex-col">
            <HandReplay hand={hand} analysis={analysis} />
          </Card>
        </div>
        {analysis ? <HandAnalysisWords analysis={analysis} /> : <NotAnalyzed id={row.id} />}
      </main>
    </div>
  );
}

function HandFacts({ detail, onLeave }: { detail: HandDetail; onLeave: () => void }) {
  // `isWin` only chooses the colour. It is true for a result of zero as well, which therefore
  // shows in the good tone.
  const { title, position, gameType, result, holeCards, board } = handFactsView(detail);
  return (
    <header className="flex shrink-0 flex-wrap items-center gap-x-6 gap-y-2 @max-[900px]:gap-x-4">
      <Button icon={ArrowLeft} onClick={onLeave}>
        Back to Session
      </Button>
      <div className="min-w-0">
        <h1 className="font-semibold [overflow-wrap:anywhere]">{title}</h1>
        <p className="type-small text-text-2">
          Position: {position} | {gameType}
        </p>
      </div>
      <Cards title="Hole Cards" cards={holeCards} />
      {board.length > 0 && <Cards title="Board" cards={board} />}
      <p className={classes('ml-auto font-semibold text-[24px] leading-8', result.isWin ? 'text-good' : 'text-bad')}>
        {result.text}
      </p>
    </header>
  );
}

/**
 * The card itself is the key, which holds as long as no card appears twice in one row, as in a
 * hand dealt from a single deck.
 */
const Cards = ({ title, cards }: { title: string; cards: string[] }) => (
  <section className="flex items-center gap-2">
    <h2 className="type-caption text-text-2 @max-[900px]:sr-only">{title}</h2>
    <div className="flex gap-1">
      {cards.map(card => (
        <PlayingCard key={card} card={card} size="sm" />
      ))}
    </div>
  </section>
);

function NotAnalyzed({ id }: { id: number }) {
  const [isAnalyzing, setAnalyzing] = useState(false);
  // The button is disabled until the promise settles. `finally` frees it after a failure too, so
  // that the player can try again, and passes the error on to `useAction`.
  const analyze = useAction('Failed to analyze hand', async () => {
    analytics.analyzeHand();
    setAnalyzing(true);
    await analyzeStoredHand(id).finally(() => setAnalyzing(false));
  });
  return (
    <Card className="flex flex-wrap items-center justify-between gap-4">
      <p className="text-text-2">This hand has not been analyzed yet.</p>
      <Button look="main" icon={Sparkles} disabled={isAnalyzing} onClick={analyze}>
        {isAnalyzing ? 'Analyzing...' : 'Analyze Hand'}
      </Button>
    </Card>
  );
}

function NoHand() {
  const navigate = useNavigate();
  return (
    <EmptyState
      picture={<SearchX size={20} strokeWidth={1.75} aria-hidden />}
      title="Hand not found"
      action={
        <Button look="main" onClick={() => navigate('/sessions')}>
          Back to Sessions
        </Button>
      }
    />
  );
}

/**
 * The fade waits 150ms, so a hand that loads faster than that shows no flash of a spinner.
 */
const Loading = () => (
  <div role="status" aria-label="Loading" className="transition-opacity delay-150 starting:opacity-0">
    <LoaderCircle size={48} strokeWidth={1.5} className="animate-spin text-accent" aria-hidden />
    <span className="sr-only">Loading...</span>
  </div>
);
