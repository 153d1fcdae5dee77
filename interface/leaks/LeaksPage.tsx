/*
 * Lays out the hero's file and decides which state of it is seen. `LeakFile` owns the chosen time
 * window; `useLeaks` turns it into figures and findings, and the header's toggle or the "all time"
 * button in the empty panel changes it. Archetype, bars, identikit and stat reads rest on the
 * all-time `player`, whereas the hand count and the findings belong to the window. That is why the
 * all-time parts carry a label as soon as a shorter window is chosen.
 */
import { useEffect, useRef, useState } from 'react';
import { ALL_TIME, DEFAULT_TIME_WINDOW, HANDS_FOR_LEAKS, HERO_TIME_WINDOWS } from '../../insights/hero/timeWindows';
import { classifyArchetype } from '../../insights/opponents/archetype';
import { buildStatThresholdInsights } from '../../insights/opponents/statThresholds';
import { countOf } from '../../words/forms';
import { analytics } from '../analytics';
import { AnalysisGate, FRAME_BLACK } from '../caseFiles';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { Identikit } from '../dossiers/case/Identikit';
import { KeyStatsStrip } from '../dossiers/case/KeyStatsStrip';
import { CaseFileBackdrop, DossierPanel } from '../dossiers/case/paper';
import { StatBars } from '../dossiers/case/StatBars';
import { importHands } from '../imports/importHands';
import { classes } from '../look/classes';
import { progressStore } from '../progress/progressStore';
import { LeakFindings } from './LeakFindings';
import { LeaksHeader } from './LeaksHeader';
import { leakStats } from './leakStats';
import { StatReadsPanel, statReadsOf } from './StatReadsPanel';
import { useLeaks } from './useLeaks';

/** The hero's own file: how he plays, and what it costs him. */
export function Leaks() {
  // Registered outside the gate, so the import shortcut doesn't depend on `LeakFile` being
  // mounted.
  useGlobalShortcuts({ onImport: importHands });
  return (
    <AnalysisGate>
      <LeakFile />
    </AnalysisGate>
  );
}

/** Why there is no finding. */
const NOTHING = {
  fewHands: {
    title: 'Not enough hands to build a leak file yet.',
    text: 'Keep playing — patterns surface around 200+ hands',
  },
  onlyFigures: {
    title: 'Your figures say more than single spots.',
    text: 'None of the habits that we look for in spots and lines stands out. What your game as a whole shows is under “Stat reads”.',
  },
  nothing: {
    title: 'No habit stands out.',
    text: 'None of those that we look for in spots and lines shows in your hands. Where a bar above is coloured, that figure is far from the average.',
  },
};
/**
 * Built once, since making a formatter costs far more than using it. Called without an argument,
 * `format` takes the present moment, which gives text such as "May 10, 2026".
 */
const FILE_DATE = new Intl.DateTimeFormat('en-US', { month: 'short', day: 'numeric', year: 'numeric' });

function LeakFile() {
  // Shared by the header's toggle and the button in the empty panel, so both move the same choice.
  const [windowIndex, setWindowIndex] = useState(DEFAULT_TIME_WINDOW);
  // Wraps the column of findings. `useLeaks` gets it to know where the pointer must be for the
  // list to keep its order.
  const findings = useRef<HTMLDivElement>(null);
  // `since` is also the `key` of `LeakFindings`: another starting day mounts the findings afresh,
  // and whatever state they hold begins anew.
  const { player, population, inWindow, since, sinceMs, insights, isLoading, hasFailed, retry } = useLeaks(
    windowIndex,
    findings,
  );
  // Hands of the window, 0 until they are known. Not to be confused with the total of `player`.
  const { hands } = inWindow;
  // The empty dependency list ties both calls to opening the screen; choosing another time doesn't
  // repeat them.
  useEffect(() => {
    analytics.openLeaks();
    // `void` marks that nothing here waits for the promise.
    void progressStore.getState().completeTask('discoverLeak');
  }, []);
  const type = player && classifyArchetype(player);
  const archetype = type?.archetype ?? 'Unclassified';
  // Computed once and used twice: for the panel on the right and for the choice of text in
  // `whyNothing`. Without a player it is empty, which counts as no reads.
  const reads = player ? statReadsOf(buildStatThresholdInsights(player, 'hero')) : [];
  // Must stay below `hands` and `reads`. The function itself is hoisted, but those constants can't
  // be read before their own lines have run. The text is chosen on every render, even when there
  // are findings and it may not be needed.
  const nothing = NOTHING[whyNothing()];

  // Too few hands outranks everything else. The reads are of all time, so a window with 0 hands
  // may well have some, and still the answer is `fewHands`. A count equal to `HANDS_FOR_LEAKS` is
  // enough to go on.
  function whyNothing(): keyof typeof NOTHING {
    if (hands < HANDS_FOR_LEAKS) return 'fewHands';
    return reads.length > 0 ? 'onlyFigures' : 'nothing';
  }

  // The column of findings has three states. The skeleton shows only while there is nothing older
  // to show, so a change of time leaves the former findings in place. A failure hides them even if
  // some are still held, and offers another try. The figures above don't depend on these states
  // and stay.
  return (
    <div className="h-full overflow-y-auto p-6 [scrollbar-gutter:stable] low:p-3">
      <article className="relative mx-auto flex max-w-[1200px] flex-col overflow-hidden rounded-card bg-[linear-gradient(135deg,#F0E0CC,#E8D5C0_40%,#DCC5AB)] text-ink">
        <CaseFileBackdrop stamp="SELF-AUDIT" />
        <div className="relative px-10 pt-10 pb-10 max-md:px-5">
          <LeaksHeader
            player={player}
            type={type}
            hands={hands}
            sinceMs={sinceMs}
            window={{ windowIndex, setWindowIndex }}
          />
          <OfAllTime isTold={sinceMs !== null} className="-mb-4 mt-2" />
          <KeyStatsStrip stats={leakStats(player, inWindow, population)} />
          {player && <StatBars player={player} averages={population.stats} />}
          <div className="mt-8 grid items-start gap-x-10 gap-y-6 lg:grid-cols-[1.2fr_1fr]">
            <div ref={findings} className="min-w-0">
              {isLoading && !insights && <LeaksSkeleton />}
              {hasFailed && (
                <DossierPanel>
                  <p className="text-[14px]">Something went wrong loading your data.</p>
                  <PaperButton onClick={retry}>Try again</PaperButton>
                </DossierPanel>
              )}
              {insights && !hasFailed && (
                <LeakFindings
                  key={since}
                  insights={insights}
                  since={since}
                  nothing={
                    <DossierPanel>
                      <p className="font-bold text-[14px]">{nothing.title}</p>
                      <p className="text-[13px] text-ink-2">{nothing.text}</p>
                      {windowIndex !== ALL_TIME && (
                        <PaperButton onClick={() => setWindowIndex(ALL_TIME)}>
                          {HERO_TIME_WINDOWS[ALL_TIME]!.label}
                        </PaperButton>
                      )}
                    </DossierPanel>
                  }
                />
              )}
            </div>
            {player && (
              <div className="flex flex-col gap-4">
                <OfAllTime isTold={sinceMs !== null} className="-mb-2 mt-2" />
                <Identikit player={player} population={population} />
                <StatReadsPanel reads={reads} />
              </div>
            )}
          </div>
        </div>
        <footer
          className="relative flex flex-wrap justify-between gap-x-6 gap-y-1 px-10 py-3 font-mono text-[11px] text-paper/80 max-md:px-5"
          style={{ background: FRAME_BLACK }}
        >
          <span>File updated · {FILE_DATE.format()}</span>
          <span>— Analyst: Ostelvan</span>
          <span>
            {countOf(hands, 'hand')} · {archetype}
          </span>
        </footer>
      </article>
    </div>
  );
}

/** Above figures that don't follow the chosen time. Its room stays, so that nothing moves when another time is chosen. */
const OfAllTime = ({ isTold, className }: { isTold: boolean; className: string }) => (
  <p
    className={classes(
      'h-4 font-mono text-[11px] text-ink-2 uppercase leading-4 tracking-[0.08em]',
      !isTold && 'invisible',
      className,
    )}
  >
    All time
  </p>
);

/**
 * `children` is a plain string, so the visible text is also the button's accessible name.
 */
const PaperButton = ({ onClick, children }: { onClick: () => void; children: string }) => (
  <button
    type="button"
    onClick={onClick}
    className="mt-3 h-8 rounded border border-ink/35 px-3 font-medium text-[13px] transition hover:bg-ink/8"
  >
    {children}
  </button>
);

/**
 * Hidden from screen readers because it says nothing. The two strings are only keys.
 */
const LeaksSkeleton = () => (
  <div className="animate-loading" aria-hidden>
    {['report', 'sheet'].map(part => (
      <div key={part} className="mb-6">
        <div className="mb-3 h-5 w-48 rounded bg-ink/10" />
        <div className="h-56 rounded-md bg-ink/6" />
      </div>
    ))}
  </div>
);
