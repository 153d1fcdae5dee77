/*
 * Holds back its children until there are classified hands, and until then shows a spinner, an
 * introduction, the progress or a failure. A single view state chooses among them, and openGate is
 * given its setter to report each change. The gate is kept in a ref from mount to unmount, so the
 * button of the introduction and the one for another try act on the same gate.
 */
import { ScanSearch, TriangleAlert } from 'lucide-react';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Button } from '../pieces/Button';
import { ProgressBar } from '../pieces/ProgressBar';
import { CaseFilesIntro } from './CaseFilesIntro';
import { type GateView, type OpenGate, openGate } from './openGate';

const SUBLINE =
  'Ostelvan builds a case file on every opponent — exploitable patterns, board-texture reads, and a one-glance scouting report from your imported hands.';

/** Stands before a screen that reads the classified hands, until there are some. One press has them classified, for all screens. */
export function AnalysisGate({ children }: { children: ReactNode }) {
  // Starts as loading, so the introduction doesn't flash up before the gate has reported.
  const [view, setView] = useState<GateView>({ state: 'loading' });
  const gate = useRef<OpenGate>(null);
  useEffect(() => {
    // Opened in an effect and not while rendering, so that each opening is paired with a close
    // when the component goes.
    gate.current = openGate(setView);
    // Handed over as a bare function, so close must work without its object as this.
    return gate.current.close;
  }, []);
  // The gate is there by the time this can run: its buttons appear only in views that the gate has
  // reported, after the effect. The promise is dropped because the outcome arrives through the
  // view state.
  const enable = () => void gate.current!.enable();

  // The children are not mounted before this point, so nothing in them runs while hands are still
  // unclassified.
  if (view.state === 'ready') return children;
  if (view.state === 'loading') return <Waiting />;
  if (view.state === 'enabling') return <Classifying {...view} />;
  if (view.state === 'error') return <Failed message={view.message} onRetry={enable} />;
  return (
    <div className="size-full overflow-y-auto px-6 py-10 low:py-6">
      <CaseFilesIntro
        eyebrow="Unlock · Players"
        headline="Know every villain at the table."
        subline={SUBLINE}
        ctaLabel="Enable Analysis"
        onCtaClick={enable}
      />
      <p className="type-small mt-4 text-center text-text-2">One-time setup. New hands analyze automatically after.</p>
    </div>
  );
}

const Waiting = () => (
  <div className="grid size-full place-items-center">
    <span className="size-8 animate-spin rounded-full border-2 border-line-strong border-t-accent" aria-hidden />
  </div>
);

function Classifying({ processed, total }: { processed: number; total: number }) {
  // Without the check, a total of 0 would give 0 / 0 and show NaN. 1,250 of 5,000 hands give 25;
  // as the figure is rounded, 996 of 1,000 already read 100%.
  const pct = total === 0 ? 0 : Math.round((processed / total) * 100);
  return (
    <Centred>
      <Tile className="bg-accent/10 text-accent">
        <ScanSearch size={28} strokeWidth={1.75} aria-hidden />
      </Tile>
      <h2 className="type-title">Analyzing your hands...</h2>
      <p className="type-small text-text-2 tabular-nums">
        {processed.toLocaleString()} / {total.toLocaleString()} hands processed
      </p>
      <ProgressBar label="Analyzed hands" pct={pct} className="mt-2 w-full" />
      <p className="type-small tabular-nums">{pct}%</p>
      <p className="type-small text-text-2">
        This only needs to happen once. Future imports will be analyzed automatically.
      </p>
    </Centred>
  );
}

/**
 * An empty message is replaced by a general one, so the alert has something to announce.
 */
const Failed = ({ message, onRetry }: { message: string; onRetry: () => void }) => (
  <Centred>
    <Tile className="bg-bad/10 text-bad">
      <TriangleAlert size={28} strokeWidth={1.75} aria-hidden />
    </Tile>
    <h2 className="type-title">Analysis Failed</h2>
    <p className="type-small text-text-2" role="alert">
      {message || 'Something went wrong during hand analysis.'}
    </p>
    <Button look="main" className="mt-2" onClick={onRetry}>
      Try Again
    </Button>
  </Centred>
);

const Centred = ({ children }: { children: ReactNode }) => (
  <div className="grid size-full place-items-center p-6">
    <div className="flex w-full max-w-sm flex-col items-center gap-2 text-center">{children}</div>
  </div>
);

const Tile = ({ className, children }: { className: string; children: ReactNode }) => (
  <span className={`mb-2 grid size-14 place-items-center rounded-card ${className}`}>{children}</span>
);
