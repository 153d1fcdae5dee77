/*
 * Draws the outcome of a drill session as one of three screens: grading in progress, a failed
 * recap, or the finished report. One state, read from the session props, picks the screen, and
 * `reportCardView` turns the same props into the texts, figures and findings that are drawn. The
 * finished report passes that view down to its chart, timeline, findings and next steps, while its
 * plan area looks up the matching training block by itself. Clicks travel the other way: they end
 * in the callbacks of the props, except that the plan area navigates to the training plan
 * directly.
 */
import { ArrowRight, LoaderCircle, RotateCcw } from 'lucide-react';
import { AnimatePresence, motion } from 'motion/react';
import { Fragment, memo } from 'react';
import { useNavigate } from 'react-router';
import type { DrillSignature } from '../../../drills/trainingPlan';
import { countOf } from '../../../words/forms';
import { CoachMascot } from '../../coach';
import { classes } from '../../look';
import { Button } from '../../pieces';
import { PlanBlockRow, usePlanBlockForSignature } from '../../trainingPlan';
import type { JourneyEntry } from '../journey';
import { DecisionSpread } from './DecisionSpread';
import { DrillDecisionQualityChart } from './DrillDecisionQualityChart';
import { HowItWentTimeline } from './HowItWentTimeline';
import { PlanBlockClearedPanel } from './PlanBlockClearedPanel';
import { ReportGradingScreen } from './ReportGradingScreen';
import { gradingProgress, hasCleared, type ReportedSession, reportCardView, reportStateOf } from './reportCard.view';
import { SessionGradeRing } from './SessionGradeRing';
import { StrengthsAndFocusAreas } from './StrengthsAndFocusAreas';

/**
 * The card is memoized and props are compared shallowly, so a caller that passes a new callback or
 * object on each render makes the whole report draw again.
 */
export type DrillReportCardProps = ReportedSession & {
  sessionId: string | null;
  /** Of the block of the training plan that was drilled. */
  signature: DrillSignature | null;
  /** Another session is being started. */
  isStarting?: boolean;
  /**
   * Called from the failed screen alone, where the whole card is the button.
   */
  onRefresh: () => void;
  /** Starts a session with the same setup. */
  onRestart: () => void;
  /**
   * Gets the weak concepts of the report view, and is not called with an empty list: the button
   * falls back to `onRestart` then.
   */
  onRedrillWeak: (conceptIds: string[]) => void;
  /**
   * Takes the whole entry. The timeline knows just a hand's id, so `Report` looks the entry up
   * before it calls this.
   */
  onHandOpen: (entry: JourneyEntry) => void;
};

/** What a session was worth: its grade, one sentence, and the hands that prove both. Steps from hand to hand draw it no more. */
export const DrillReportCard = memo(function DrillReportCard(props: DrillReportCardProps) {
  // Serves as the key of the animated box as well as the choice of screen. A new state therefore
  // mounts a new box, and `mode="wait"` lets the old one fade out before the new one fades in.
  // Changes within a state, such as one more graded hand, keep the key and cause no fade.
  // `initial={false}` shows the first screen at once.
  const state = reportStateOf(props);
  return (
    <AnimatePresence mode="wait" initial={false}>
      <motion.div
        key={state}
        initial={{ opacity: 0 }}
        animate={{ opacity: 1 }}
        exit={{ opacity: 0 }}
        transition={{ duration: 0.5 }}
        className="@container mx-auto w-full max-w-[920px] px-6 py-8 low:py-6"
      >
        {state === 'grading' && <ReportGradingScreen {...gradingProgress(props)} />}
        {state === 'failed' && <FailedReport {...props} />}
        {state === 'ready' && <Report {...props} />}
      </motion.div>
    </AnimatePresence>
  );
});

/**
 * Stands in when the summary brings no error text of its own; an empty text counts as none.
 */
const NOT_WRITTEN =
  'The numeric rollup ran fine, but the coach review didn’t come back. Your hands are intact and listed on the right — review them while we regenerate the summary.';

/**
 * The card is a single button, so its parts are spans laid out as a column: HTML allows no
 * paragraphs or headings inside a button.
 */
const FailedReport = (props: DrillReportCardProps) => (
  <>
    <p className="type-caption text-text-2">{reportCardView(props).conceptLabel}</p>
    <button
      type="button"
      onClick={props.onRefresh}
      className="mt-4 flex w-full flex-col items-start rounded-card border border-line bg-card p-8 text-left transition hover:bg-card-hover"
    >
      <span className="type-caption text-caution">Recap unavailable</span>
      <span className="type-heading mt-2">Session summary failed</span>
      <span className="mt-2 max-w-[60ch] text-text-2">{props.summary?.error || NOT_WRITTEN}</span>
      <span className="type-small mt-6 inline-flex h-8 items-center gap-2 rounded-full border border-line-strong px-4 font-medium">
        Tap to retry <span aria-hidden>→</span>
      </span>
    </button>
  </>
);

function Report(props: DrillReportCardProps) {
  const { onHandOpen } = props;
  // Worked out once here and shared by the sections below, so that grade, chart, findings and weak
  // concepts come from the same reading of the session.
  const view = reportCardView(props);
  const { journey } = view;
  // Bridges the timeline, which reports an id, and `onHandOpen`, which wants the entry. An id that
  // the journey doesn't hold opens nothing.
  const openById = (wanted: string) => {
    const entry = journey.find(({ handId }) => handId === wanted);
    if (entry) onHandOpen(entry);
  };
  return (
    <article className="space-y-10 low:space-y-8">
      <PlanArea {...props} />
      <header>
        <p className="type-small flex items-center gap-2 font-medium text-text-2">
          <CoachMascot size={28} variant="compact" tone="dark" animate={false} />
          Tovo's recap
        </p>
        <div className="mt-4 flex items-center gap-x-9 gap-y-5 @max-[600px]:flex-wrap">
          <span className="relative shrink-0">
            <SessionGradeRing score={view.score} size={84} />
            {view.tier && (
              <span className="type-badge -top-2 -right-4.5 absolute rotate-6 whitespace-nowrap rounded-[5px] bg-accent px-1.5 text-[13px] text-on-accent leading-5">
                {view.tier}
              </span>
            )}
          </span>
          <div className="min-w-0 flex-1 basis-64">
            <h1 className="type-heading text-balance">{view.headline}</h1>
            <p className="type-small mt-1.5 flex flex-wrap items-center gap-x-2 text-text-2">
              {view.meta.map((item, place) => (
                <Fragment key={item}>
                  {place > 0 && <span className="size-[3px] rounded-full bg-text-3" aria-hidden />}
                  <span>{item}</span>
                </Fragment>
              ))}
            </p>
          </div>
          <p className="shrink-0 @min-[600px]:text-right">
            <span
              className={classes(
                'block whitespace-nowrap font-bold text-[24px] leading-8',
                view.net.isWon ? 'text-good' : 'text-bad',
              )}
            >
              {view.net.text}
            </span>
            <span className="type-small text-text-2">Net result</span>
          </p>
        </div>
        <dl className="mt-8 grid grid-cols-2 border-line border-y py-5 [&>*+*]:border-line [&>*+*]:border-l [&>*+*]:pl-6">
          <Figure label="Accuracy" {...view.accuracy} />
          <Figure label="Mistakes" {...view.mistakes} />
        </dl>
      </header>
      {journey.length >= 2 && (
        <DrillDecisionQualityChart entries={journey} meanScore={view.meanScore} onReview={onHandOpen} />
      )}
      <HowItWentTimeline entries={journey} onReview={openById} />
      <StrengthsAndFocusAreas
        strengths={view.strengths}
        fixes={view.fixes}
        journeyEntries={journey}
        onOpenHand={onHandOpen}
      />
      <DecisionSpread rows={view.spread} />
      <NextSteps weakConcepts={view.weakConcepts} {...props} />
    </article>
  );
}

/**
 * Each pair sits in a `div` because the border between the two columns is set on the direct
 * children of the `dl`. A null or empty note leaves the value alone on its line.
 */
const Figure = ({ label, value, note }: { label: string; value: string; note: string | null }) => (
  <div>
    <dt className="type-caption text-text-2">{label}</dt>
    <dd className="mt-1 flex flex-wrap items-baseline gap-x-2.5">
      <span className="type-figure">{value}</span>
      {note && <span className="type-small text-text-2">{note}</span>}
    </dd>
  </div>
);

/** Asked for once the session is graded: earlier the plan would lack its last hands. */
function PlanArea({ signature, sessionId, ...session }: DrillReportCardProps) {
  const navigate = useNavigate();
  // Both hooks run before the early return, as React needs the same hooks on each render. Without
  // a matching block the report simply starts with its header.
  const match = usePlanBlockForSignature(signature, sessionId);
  if (!match) return null;
  const openPlan = () => navigate('/training-plan');
  // `session` is what remains of the props once signature and id are taken out. A block that still
  // wants hands gets the plain row; one that is cleared gets the larger panel, which can also
  // start the next block.
  if (!hasCleared(session, match.block)) return <PlanBlockRow {...match} onOpenPlan={openPlan} />;
  // The key is encoded because a character such as `&` or `#` in it would otherwise end the
  // `start` value early.
  return (
    <PlanBlockClearedPanel
      {...match}
      onStartNext={({ key }) => navigate(`/training-plan?start=${encodeURIComponent(key)}`)}
      onOpenPlan={openPlan}
    />
  );
}

type NextStepsProps = Pick<DrillReportCardProps, 'isStarting' | 'onRestart' | 'onRedrillWeak'> & {
  weakConcepts: string[];
};

/**
 * The number of weak concepts decides the tooltip, the badge and the action of the first button
 * together. With 3 concepts the badge shows 3 and a click passes those three to `onRedrillWeak`;
 * with 0 there is no badge and the click calls `onRestart`, just as "Next drill" does. Both
 * buttons are disabled while a session is starting, so a second click can't ask for another.
 */
function NextSteps({ weakConcepts, isStarting, onRestart, onRedrillWeak }: NextStepsProps) {
  const { length } = weakConcepts;
  const hint =
    length > 0
      ? `Restart with ${countOf(length, 'weak concept')} only`
      : 'No weak concepts detected — starts a fresh session with the same setup';
  return (
    <footer className="flex flex-wrap justify-end gap-3 border-line border-t pt-6">
      <Button
        icon={RotateCcw}
        title={hint}
        disabled={isStarting}
        onClick={() => (length > 0 ? onRedrillWeak(weakConcepts) : onRestart())}
      >
        Re-drill weak spots
        {length > 0 && (
          <span className="grid size-5 place-items-center rounded-full bg-white/12 text-[11px]">{length}</span>
        )}
      </Button>
      <Button look="main" disabled={isStarting} onClick={onRestart}>
        Next drill
        {isStarting ? (
          <LoaderCircle size={16} strokeWidth={1.75} className="animate-spin" aria-hidden />
        ) : (
          <ArrowRight size={16} strokeWidth={1.75} aria-hidden />
        )}
      </Button>
    </footer>
  );
}
