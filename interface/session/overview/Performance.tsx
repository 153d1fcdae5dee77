/*
 * Draws the verdict on a session: the tile with its score, the note on a partial analysis, the
 * summary, the strengths and improvements, and an invitation to analyse. The words, scores and
 * tones come ready from performanceView, so these components choose little more than colours and
 * what to leave out. The invitation stands apart: it takes no performance and starts the analysis
 * through useAnalyzeSession.
 */
import { CircleCheck, Lock, type LucideIcon, Sparkles, Target } from 'lucide-react';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { Card } from '../../pieces/Card';
import { useAnalyzeSession } from '../study/useAnalyzeSession';
import type { performanceView } from './performance.view';
import type { ScoreTone } from './sessionScoreLabel';

/**
 * Follows from what performanceView returns, so a field that is changed there shows up here as a
 * type error.
 */
type Performance = ReturnType<typeof performanceView>;

/**
 * The record asks for an entry for each tone, so a new ScoreTone doesn't compile until it has its
 * colours. The text colour also applies to the label and the score, which set none of their own.
 */
const TONES: Record<ScoreTone, string> = {
  emerald: 'text-[#34D399] bg-[#34D399]/8',
  green: 'text-good bg-good/8',
  lime: 'text-[#A3E635] bg-[#A3E635]/8',
  yellow: 'text-[#FACC15] bg-[#FACC15]/8',
  orange: 'text-caution bg-caution/8',
  red: 'text-bad bg-bad/8',
  muted: 'text-text-2 bg-card',
  faint: 'text-text-2 bg-card',
};

/** Its bar has fewer colours than its words, and none before there is a verdict. */
function barColor(score: number, tone: ScoreTone): string {
  // Has to come before the score is looked at, or a muted tile with a score of 80 would get a
  // green bar.
  if (tone === 'muted') return 'bg-text-2';
  // Both limits belong to the better colour: 75 is good, 45 is yellow, 44 is caution. The exact
  // score is compared while the tile shows a rounded one, so 74.6 reads as 75 above a yellow bar.
  return score >= 75 ? 'bg-good' : score >= 45 ? 'bg-[#FACC15]' : 'bg-caution';
}

/**
 * A score of 0 is still a score, so number and bar are left out for null alone. The number stands
 * in the line of the label and goes with it if there is no label. The score is also the width of
 * the bar in percent and should lie between 0 and 100. The dt and dd need a dl around the tiles.
 */
export const PerformanceTile = ({ performance }: { performance: Performance }) => (
  <div className={classes('rounded-card border border-line px-5 py-4', TONES[performance.tone])}>
    <dt className="type-caption flex justify-between text-text-2">
      <span>Performance{performance.partial && <span className="text-caution"> *</span>}</span>
      {performance.isLocked && <Locked />}
    </dt>
    <dd>
      {performance.label && (
        <p className="mt-1.5 flex items-baseline justify-between font-semibold text-[20px] leading-8">
          {performance.label}
          {performance.score !== null && <span>{Math.round(performance.score)}</span>}
        </p>
      )}
      <p className={classes('text-[12px] text-text-2 leading-4', !performance.label && 'mt-3')}>
        {performance.description}
      </p>
      {performance.score !== null && (
        <div className="mt-2 h-1 overflow-hidden rounded-full bg-white/10">
          <div
            className={classes('h-full rounded-full', barColor(performance.score, performance.tone))}
            style={{ width: `${performance.score}%` }}
          />
        </div>
      )}
    </dd>
  </div>
);

/**
 * Used by the tile above, which works because the components run after the whole module is loaded.
 * The icon is hidden from screen readers, as the word says the same.
 */
const Locked = () => (
  <span className="inline-flex items-center gap-1">
    <Lock size={12} strokeWidth={1.75} aria-hidden />
    Locked
  </span>
);

/** Stands first while only some of the hands are analysed. */
export const PartialAnalysis = ({ analyzed, eligible, note }: Exclude<Performance['partial'], false>) => (
  <Card dense>
    <p className="flex justify-between font-medium text-caution">
      Partial analysis{' '}
      <span>
        {analyzed}/{eligible}
      </span>
    </p>
    <div className="my-3 h-1 overflow-hidden rounded-full bg-white/10">
      <div className="h-full rounded-full bg-caution" style={{ width: `${(analyzed / eligible) * 100}%` }} />
    </div>
    <p className="type-small text-text-2">{note}</p>
  </Card>
);

/**
 * The basis stands beside the heading and takes back its capitals and letter spacing. The text is
 * held to 75 characters a line.
 */
export const SessionSummary = ({ performance }: { performance: Performance }) => (
  <section>
    <h3 className="type-caption mb-2 flex items-center gap-3 text-text-2">
      Session summary
      {performance.basis && <span className="text-caution normal-case tracking-normal">{performance.basis}</span>}
      {performance.isLocked && <Locked />}
    </h3>
    <p className="max-w-[75ch]">{performance.summary}</p>
  </section>
);

type Topics = Performance['strengths'];

/**
 * With both lists empty this is false, for which React draws nothing. From a container width of
 * 560px the lists stand side by side in equal columns. The columns arise from the lists that are
 * there, so a single one takes the full width.
 */
export const StrengthsAndImprovements = ({ strengths, improvements }: Record<'strengths' | 'improvements', Topics>) =>
  strengths.length + improvements.length > 0 && (
    <div className="grid gap-4 @min-[560px]:auto-cols-fr @min-[560px]:grid-flow-col">
      <TopicList title="Strengths" icon={CircleCheck} color="text-good" topics={strengths} />
      <TopicList title="To Improve" icon={Target} color="text-caution" topics={improvements} />
    </div>
  );

/**
 * The icon is passed as a component and renamed to Icon below, because JSX takes a name in small
 * letters for an HTML tag.
 */
type TopicListProps = { title: string; icon: LucideIcon; color: string; topics: Topics };

/**
 * An empty list draws no card. Topic and text together are the key, so a topic may come twice with
 * different texts. The dash appears with a text alone.
 */
const TopicList = ({ title, icon: Icon, color, topics }: TopicListProps) =>
  topics.length > 0 && (
    <Card dense>
      <h4 className="flex items-center gap-2 font-semibold">
        <Icon size={16} strokeWidth={1.75} className={color} aria-hidden />
        {title}
      </h4>
      <ul className="type-small mt-3 space-y-2">
        {topics.map(({ topic, text }) => (
          <li key={topic + text} className="text-text-2">
            <b className="font-medium text-text">{topic}</b>
            {text && ` — ${text}`}
          </li>
        ))}
      </ul>
    </Card>
  );

/**
 * Each promise is also the key of its list item, so no two may be the same.
 */
const PROMISES = ['GTO score', 'Session summary', 'Strengths', 'Focus areas'];

export function AnalysisInvitation() {
  const analyze = useAnalyzeSession();
  return (
    <Card className="flex flex-wrap items-center justify-between gap-x-8 gap-y-4">
      <div className="min-w-0 flex-[1_1_320px]">
        <h3 className="type-title">Unlock your session review.</h3>
        <p className="type-small mt-1 text-text-2">
          Get a GTO-grounded score, a written summary of the session, plus your top strengths and focus areas, distilled
          across every analyzed hand.
        </p>
        <ul className="type-small mt-3 flex flex-wrap gap-x-5 gap-y-1">
          {PROMISES.map(promise => (
            <li key={promise} className="inline-flex items-center gap-1.5">
              <Sparkles size={14} strokeWidth={1.75} className="text-text-2" aria-hidden />
              {promise}
            </li>
          ))}
        </ul>
      </div>
      <Button onClick={analyze}>Analyze session →</Button>
    </Card>
  );
}
