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
  const id = Number.parseInt(useParams().id ?? '', 10);
  const { data, hasFailed } = useLive(useMemo(() => handDetailOf(id), [id]));
  useGlobalShortcuts();
  const isThere = Boolean(data?.row);
  useEffect(() => {
    if (!isThere) return;
    analytics.viewHand(id);
    void progressStore.getState().completeTask('reviewHand');
  }, [id, isThere]);

  if (data?.row) return <Hand key={id} detail={data} />;
  return <div className="grid h-full place-items-center">{data || hasFailed ? <NoHand /> : <Loading />}</div>;
}

function Hand({ detail }: { detail: HandDetail }) {
  const navigate = useNavigate();
  const { row, hand, analysis } = detail;
  return (
    <div className="h-full overflow-y-auto bg-ground">
      <main className="@container mx-auto max-w-[1040px] space-y-4 p-6">
        <Button icon={ArrowLeft} onClick={() => navigate(row.session_id ? `/session/${row.session_id}` : '/sessions')}>
          Back to Session
        </Button>
        <HandFacts detail={detail} />
        <Card dense>
          <h2 className="type-caption px-2 pt-2 text-text-2">Hand Replay</h2>
          <HandReplay hand={hand} analysis={analysis} />
        </Card>
        {analysis ? <HandAnalysisWords analysis={analysis} /> : <NotAnalyzed id={row.id} />}
      </main>
    </div>
  );
}

function HandFacts({ detail }: { detail: HandDetail }) {
  const { title, position, gameType, result, holeCards, board } = handFactsView(detail);
  return (
    <Card>
      <header className="flex flex-wrap items-start justify-between gap-x-6 gap-y-2">
        <div className="min-w-0">
          <h1 className="type-title [overflow-wrap:anywhere]">{title}</h1>
          <p className="text-text-2">
            Position: {position} | {gameType}
          </p>
        </div>
        <p className={classes('font-semibold text-[24px] leading-8', result.isWin ? 'text-good' : 'text-bad')}>
          {result.text}
        </p>
      </header>
      <div className="mt-4 flex flex-wrap gap-x-10 gap-y-4">
        <Cards title="Hole Cards" cards={holeCards} />
        {board.length > 0 && <Cards title="Board" cards={board} />}
      </div>
    </Card>
  );
}

const Cards = ({ title, cards }: { title: string; cards: string[] }) => (
  <section>
    <h2 className="type-caption mb-2 text-text-2">{title}</h2>
    <div className="flex gap-1.5">
      {cards.map(card => (
        <PlayingCard key={card} card={card} size="lg" />
      ))}
    </div>
  </section>
);

function NotAnalyzed({ id }: { id: number }) {
  const [isAnalyzing, setAnalyzing] = useState(false);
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

const Loading = () => (
  <div role="status" aria-label="Loading" className="transition-opacity delay-150 starting:opacity-0">
    <LoaderCircle size={48} strokeWidth={1.5} className="animate-spin text-accent" aria-hidden />
    <span className="sr-only">Loading...</span>
  </div>
);
