/*
 * Lays out one coach read from top to bottom: score and headline, figures, insights, concept
 * breakdown, next focus and the archive. ReadReport takes the read apart once and hands the pieces
 * to small components below it, leaving out sections that have nothing to show. The unlock state
 * of the report decides whether a newer read can be generated. The one piece of state is the
 * archive row picked in PastReads, and picking it doesn't change the read on show.
 */
import { ArrowDown, ArrowRight, ArrowUp, Check, RefreshCw } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { useNavigate } from 'react-router';
import type { CoachRead, CoachReadReport } from '../../../bridge/service';
import { shownSign } from '../../../figures/rounding';
import { countOf } from '../../../words/forms';
import { CoachMascot } from '../../coach';
import { classes } from '../../look';
import { Button } from '../../pieces';
import { Card } from '../../pieces/Card';
import { StatGrid, StatTile } from '../../pieces/StatTile';
import { conceptName, readDate, readScore, scoreBand, topConcept } from './coachRead.view';
import { GenerateButton } from './GenerateButton';
import { ScoreRing } from './ScoreRing';

type ReadReportProps = {
  report: CoachReadReport;
  /**
   * The report's current read, passed separately because the parent has already checked that it is
   * there; report.current itself may be empty.
   */
  read: CoachRead;
  failure: string | null;
  isGenerating: boolean;
  onGenerate: () => void;
};

/** The current read, and below it those before. */
export function ReadReport({ report, read, failure, isGenerating, onGenerate }: ReadReportProps) {
  // The defaults step in for undefined fields, not for null. The version is also compared with the
  // archive's below, so a read without one is matched with version 1.
  const { version = 1, spotsTotal = 0, narrative, conceptStats: stats } = read;
  const { insights = [], focus } = narrative;
  // Splits the page's two hints: when a new read can be generated, the refresh bar stands at the
  // top; otherwise the service's message, if there is one, closes the page.
  const { eligible, message } = report.unlockState;
  const wins = insights.filter(({ type }) => type === 'win');
  // Whatever isn't a win lands here, including a type this code doesn't know, so no insight is
  // lost and the two lists add up to the number in the Insights tile.
  const leaks = insights.filter(({ type }) => type !== 'win');
  // May be null, and then the ring gets the null and the band label on it is left out, since
  // scoreBand needs a number.
  const score = readScore(stats);
  // May be missing, in which case the tile shows a dash and no name. A top concept without an
  // accuracy counts as 0%.
  const top = topConcept(stats);
  return (
    <article className="space-y-8 low:space-y-5">
      <header className="type-small flex justify-between text-text-2">
        <span className="font-medium text-text">Coach read</span>
        <span>{[`v${version}`, readDate(read.generatedAt)].filter(Boolean).join(' · ')}</span>
      </header>
      {eligible && (
        <div className="type-small flex items-center justify-between gap-4 rounded-card border border-accent/30 bg-accent/8 px-4 py-2">
          New patterns since v{version}.
          <GenerateButton
            icon={RefreshCw}
            isGenerating={isGenerating}
            label="Refresh"
            busyLabel="Refreshing…"
            onClick={onGenerate}
            className="h-8!"
          />
        </div>
      )}
      {failure && (
        <p role="alert" className="type-small text-bad">
          {failure}
        </p>
      )}
      <section className="flex items-center gap-6">
        <span className="relative shrink-0">
          <ScoreRing score={score} />
          {score !== null && (
            <span className="type-badge -right-3 -bottom-1 absolute rotate-[-6deg] rounded-[5px] bg-text px-1.5 text-[13px] text-ground leading-5">
              {scoreBand(score).label}
            </span>
          )}
        </span>
        <div className="min-w-0 flex-1">
          <h1 className="type-heading text-balance">{narrative.headline || 'Your last 30 days'}</h1>
          <p className="mt-1 text-text-2">
            Based on {countOf(spotsTotal, 'spot')} across {countOf(stats.length, 'concept')}
          </p>
        </div>
        <CoachMascot size={32} variant="compact" tone="dark" className="shrink-0 max-sm:hidden" />
      </section>
      <StatGrid tiles={4}>
        <StatTile label="Spots" value={spotsTotal.toLocaleString()} />
        <StatTile label="Concepts" value={String(stats.length)} />
        <StatTile
          label="Top concept"
          value={top ? percent(top.accuracy ?? 0) : '—'}
          note={top && conceptName(top.concept)}
        />
        <StatTile label="Insights" value={String(insights.length)} />
      </StatGrid>
      {narrative.summary && <p className="max-w-[720px] text-balance">{narrative.summary}</p>}
      {insights.length > 0 && (
        <div className="grid gap-8 md:grid-cols-2">
          {wins.length > 0 && (
            <Section title="What's working" subtitle={countOf(wins.length, 'strength')}>
              <Insights
                insights={wins}
                mark={() => <Check size={14} strokeWidth={2.5} aria-hidden />}
                tone="text-good"
              />
            </Section>
          )}
          {leaks.length > 0 && (
            <Section title="What to sharpen" subtitle={countOf(leaks.length, 'focus area')}>
              <Insights insights={leaks} mark={place => place + 1} tone="text-accent" />
            </Section>
          )}
        </div>
      )}
      {stats.length > 0 && (
        <Section title="Concept breakdown" subtitle={`${countOf(stats.length, 'concept')} touched`}>
          <ConceptStats stats={stats} />
        </Section>
      )}
      {focus && <Focus {...focus} />}
      {report.archive.length > 0 && <PastReads archive={report.archive} current={version} />}
      {!eligible && message && <p className="type-small text-center text-text-2">{message}</p>}
    </article>
  );
}

/**
 * Takes a fraction, not a percentage: 0.674 gives "67%" and 0.625 gives "63%". It also sets the
 * width of the bars, so these move in whole percents.
 */
const percent = (fraction: number) => `${Math.round(fraction * 100)}%`;

/**
 * The title serves twice, as the visible heading and as the region's name for screen readers. The
 * subtitle may be left out, as the past reads do.
 */
const Section = ({ title, subtitle, children }: { title: string; subtitle?: string; children: ReactNode }) => (
  <section aria-label={title}>
    <h2 className="font-semibold text-[17px]">{title}</h2>
    {subtitle && <p className="type-small text-text-2">{subtitle}</p>}
    <div className="mt-3">{children}</div>
  </section>
);

type InsightsProps = {
  insights: CoachRead['narrative']['insights'];
  /**
   * Gets the place counted from 0. The leaks add 1 to number themselves 1, 2, 3, while the wins
   * ignore it and show a check.
   */
  mark: (place: number) => ReactNode;
  tone: string;
};

/**
 * The title is the key of a row, so two insights in one list must not share a title, or React
 * can't tell their rows apart.
 */
const Insights = ({ insights, mark, tone }: InsightsProps) => (
  <ul className="space-y-4">
    {insights.map(({ title, detail }, place) => (
      <li key={title} className="flex gap-3">
        <span
          className={classes(
            'type-small grid size-7 shrink-0 place-items-center rounded-full bg-white/6 font-semibold',
            tone,
          )}
        >
          {mark(place)}
        </span>
        <span>
          <span className="block font-medium">{title}</span>
          <span className="type-small block text-text-2">{detail}</span>
        </span>
      </li>
    ))}
  </ul>
);

/**
 * The change is left out when it is missing, zero, or has no sign left at two decimals; 0.004
 * would otherwise read "+0". Its span is still rendered, because the row is a grid of four columns
 * and the next figures would slip to the left without it. An accuracy that isn't a number shows a
 * dash over an empty bar, which spans the four columns on a row of its own.
 */
const ConceptStats = ({ stats }: { stats: CoachRead['conceptStats'] }) => (
  <ul className="type-small space-y-3">
    {stats.map(({ concept, accuracy, n = 0, deltaFromLast: delta }) => (
      <li key={concept} className="grid grid-cols-[minmax(0,1fr)_3.5rem_3.5rem_5rem] items-baseline gap-x-3 gap-y-1">
        <span className="truncate font-medium">{conceptName(concept)}</span>
        <span className="text-right">{delta && shownSign(delta, 2) !== 0 ? <Change delta={delta} /> : null}</span>
        <span className="text-right font-semibold">{Number.isFinite(accuracy) ? percent(accuracy) : '—'}</span>
        <span className="text-right text-text-2">{countOf(n, 'spot')}</span>
        <span className="col-span-4 h-1 overflow-hidden rounded-full bg-white/8">
          <span
            className="block h-full origin-left animate-[grow-right_0.7s_var(--ease-calm)] rounded-full bg-text-2"
            style={{ width: percent(accuracy || 0) }}
          />
        </span>
      </li>
    ))}
  </ul>
);

/**
 * Shows a difference of fractions in whole points: 0.05 becomes an up arrow with "+5", -0.03 a
 * down arrow with "-3", where the minus comes from the number itself. Expects a delta other than
 * zero, which ConceptStats sees to, as zero would count as a fall.
 */
function Change({ delta }: { delta: number }) {
  const Icon = delta > 0 ? ArrowUp : ArrowDown;
  return (
    <span className={classes('inline-flex items-center gap-0.5', delta > 0 ? 'text-good' : 'text-bad')}>
      <Icon size={12} strokeWidth={2} aria-hidden />
      {delta > 0 && '+'}
      {Math.round(delta * 100)}
    </span>
  );
}

/**
 * Suggests what to drill next. Without a concept the advice stands alone, as there is nothing to
 * open. The button goes straight to the trainer with the concept in the query and no filters, in
 * the form that drillAddress gives a pool of one, and leaves the stored plan untouched.
 */
function Focus({ concept, title, detail }: NonNullable<CoachRead['narrative']['focus']>) {
  const navigate = useNavigate();
  return (
    <Card className="flex flex-wrap items-center gap-6">
      <div className="min-w-0 flex-1 basis-80">
        <p className="type-caption text-accent">Next 50 spots</p>
        <h2 className="type-title mt-1">{title}</h2>
        <p className="mt-1 text-text-2">{detail}</p>
      </div>
      {concept && (
        <Button look="main" onClick={() => navigate(`/drill?${new URLSearchParams({ concept })}`)}>
          Drill {conceptName(concept)}
          <ArrowRight size={16} strokeWidth={1.75} aria-hidden />
        </Button>
      )}
    </Card>
  );
}

/**
 * Lists the reads in the archive, the current one marked if it is among them. Picking an older row
 * just brings up a notice under the list; the report above stays on the current read. A row
 * without a headline falls back to its number of spots.
 */
function PastReads({ archive, current }: { archive: CoachReadReport['archive']; current: number }) {
  // Version of the older read that was picked, null while the current one is viewed. Clicking the
  // current row sets it back to null, as does the button in the notice, so the notice can't name
  // the current version.
  const [viewed, setViewed] = useState<number | null>(null);
  return (
    <Section title="Past reads">
      <ul className="divide-y divide-line rounded-card border border-line">
        {archive.map(({ version, generatedAt, headline, spotsTotal }) => (
          <li key={version}>
            <button
              type="button"
              aria-current={version === current}
              onClick={() => setViewed(version === current ? null : version)}
              className="type-small -outline-offset-2 flex min-h-10 w-full items-center gap-4 px-4 py-2 text-left transition hover:bg-card-hover aria-current:bg-card-hover"
            >
              <span className="w-8 font-semibold">v{version}</span>
              <span className="w-14 text-text-2">{readDate(generatedAt)}</span>
              <span className="min-w-0 flex-1 truncate">{headline || `${spotsTotal} spots`}</span>
              {version === current && <span className="text-text-2">current</span>}
            </button>
          </li>
        ))}
      </ul>
      {viewed !== null && (
        <p role="status" className="type-small mt-3 flex flex-wrap items-center justify-between gap-3 text-text-2">
          Viewing v{viewed} is limited to the archive summary. Full past-report view is coming soon.
          <Button look="quiet" onClick={() => setViewed(null)} className="h-8!">
            Back to current
          </Button>
        </p>
      )}
    </Section>
  );
}
