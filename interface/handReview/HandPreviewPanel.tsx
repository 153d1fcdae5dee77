/*
 * Shows one hand on a replay of its own: header, verdict, tags, figures and timeline on one side,
 * the table in the middle, the coach on the other. The panel creates the replay and Preview fills
 * it, first with the hand and then with its analysis. Table, timeline and range screen share that
 * replay instead of getting the hand as a prop. News of an analysis comes from useHandAnalysis,
 * goes into the replay and is passed up to the caller. Moves of the replay to another hand are
 * passed up too, and the caller answers by giving a new hand.
 */
import { Sparkles } from 'lucide-react';
import { motion } from 'motion/react';
import { type ReactNode, useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { useNavigate } from 'react-router';
import { CoachInterface } from '../coach';
import { HandTagList, HandTagPicker } from '../handTags';
import { classes } from '../look/classes';
import { EmptyState } from '../pieces/EmptyState';
import { ToneBadge } from '../pieces/ToneBadge';
import {
  createReplay,
  type HandAnalysisRecord,
  isStudyAnalysis,
  isWatched,
  type ReplayHand,
  ReplayScope,
  useReplay,
  useReplayStore,
} from '../replay';
import { RangeScreen, RangesButton } from '../study';
import { useHandAnalysis } from '../studyRuns';
import { ActionHistoryList, gameOf, HandInfoChips, PokerTable } from '../table';
import { AnalysisOverlay, isRunning } from './analysis/AnalysisOverlay';
import { AnalyzeButton } from './analysis/AnalyzeButton';
import { handPreviewView } from './handPreview.view';

export type HandPreviewPanelProps = {
  /** The id of the stored hand. */
  handId?: number | null;
  /** Each new one begins the replay anew. */
  hand: ReplayHand | null;
  /**
   * Makes the room's name a link to the session, in the full layout alone.
   */
  sessionId?: number | null;
  tags: string[];
  onTagsChange: (handId: number, tags: string[]) => void;
  /** The player's notes, in a tab beside the table. */
  notes?: ReactNode;
  /** "drawer" leaves more room to the table, and doesn't lead away from it. */
  layout?: 'full' | 'drawer';
  /** The hands that the replay can go to, this one among them, and what happens when it does. */
  hands?: ReplayHand[];
  onHandChange?: (handId: number) => void;
  /** Comes with each news of an analysis, also when a hand is opened that was analysed before. */
  onAnalysisComplete?: (handId: number, analysis: HandAnalysisRecord) => void;
};

/** One hand on a table of its own, with what is known and thought of it. */
export function HandPreviewPanel(props: HandPreviewPanelProps) {
  // createReplay is handed over uncalled, so React runs it for the first render and keeps the
  // result. The same replay then serves each hand this panel is given until it unmounts.
  const [replay] = useState(createReplay);
  if (!props.hand) {
    return (
      <EmptyState title="Select a hand" text="Click any hand from the list to preview it here" className="py-24!" />
    );
  }
  // The scope has to stand above Preview, whose hooks look up the replay around them.
  return (
    <ReplayScope replay={replay}>
      <Preview {...props} hand={props.hand} />
    </ReplayScope>
  );
}

function Preview(props: HandPreviewPanelProps & { hand: ReplayHand }) {
  const { hand, handId, tags, onTagsChange, notes, layout = 'full', hands, onHandChange, onAnalysisComplete } = props;
  // A hand that isn't stored has no id and is tracked as null.
  const tracked = useHandAnalysis(handId ?? null);
  // Tracked news wins over the analysis that came with the hand, which fills in until there is
  // some.
  const analysis = tracked.analysis ?? hand.analysis ?? null;
  // Called before the effect below, and it deals in a layout effect, so the analysis is put in
  // after the hand is on the table.
  useHandOnTable(hand, hands, onHandChange);
  const replay = useReplayStore();
  useEffect(() => replay.setState({ analysisData: analysis }), [replay, analysis]);
  const view = useMemo(() => handPreviewView(hand, analysis), [hand, analysis]);
  // Reports what was tracked, not the analysis that came with the hand. The callback is among the
  // dependencies, so a caller that passes a new function on each render is told again each time.
  useEffect(() => {
    if (handId != null && tracked.status === 'complete' && tracked.analysis) {
      onAnalysisComplete?.(handId, tracked.analysis);
    }
  }, [handId, tracked.status, tracked.analysis, onAnalysisComplete]);
  // An analysis that came with the hand counts as well, if it has a score or a headline. The
  // Analyze button then goes away, unless a run is under way.
  const isAnalyzed = tracked.isAnalyzed || view.score !== null || view.headline !== null;
  // Tags are saved by id, so for a hand without one a change does nothing.
  const changeTags = (changed: string[]) => handId != null && onTagsChange(handId, changed);

  // The breakpoints measure this container, not the window, so the panel also adapts inside a
  // drawer. From 1000px the three parts stand side by side. Below that they are stacked and scroll
  // together: the table keeps order 0 and comes first, then the coach, then the aside.
  return (
    <div className="@container flex h-full flex-col">
      <PreviewHeader {...props} view={view}>
        <HandTagPicker selectedTags={tags} onTagsChange={changeTags} />
        {handId != null && !isWatched(hand) && (isRunning(tracked.status) || !isAnalyzed) && (
          <AnalyzeButton isRunning={isRunning(tracked.status)} onAnalyze={tracked.startAnalysis} />
        )}
        {isStudyAnalysis(analysis) && <RangesButton />}
      </PreviewHeader>
      <div className="flex min-h-0 flex-1 @max-[999px]:flex-col @max-[999px]:overflow-y-auto @max-[999px]:overflow-x-hidden">
        <aside
          className={classes(
            'flex shrink-0 flex-col gap-5 p-4 [&>*]:shrink-0 @max-[999px]:order-2 @min-[1000px]:overflow-y-auto @min-[1000px]:border-line @min-[1000px]:border-r',
            layout === 'full' ? '@min-[1000px]:w-[300px] @min-[1400px]:w-[360px]' : '@min-[1000px]:w-[300px]',
          )}
        >
          <Verdict view={view} />
          {tags.length > 0 && (
            <section className="flex flex-wrap gap-1.5" aria-label="Tags">
              <HandTagList tags={tags} onRemove={id => changeTags(tags.filter(tag => tag !== id))} />
            </section>
          )}
          <dl className="grid grid-cols-2 gap-px overflow-hidden rounded-xl border border-line bg-line @max-[999px]:grid-cols-4">
            {view.figures.map(({ label, value }) => (
              <div key={label} className="bg-ground px-3 py-2">
                <dt className="type-small text-text-2">{label}</dt>
                <dd className="font-semibold">{value}</dd>
              </div>
            ))}
          </dl>
          <Timeline />
        </aside>
        <div className="relative min-w-0 flex-1 px-3 pt-3 @max-[999px]:h-[min(560px,70vh)] @max-[999px]:flex-none">
          <PokerTable playerScale="default" fitsHeight />
          <RangeScreen />
          <AnalysisOverlay key={handId} analysis={tracked} />
        </div>
        <CoachInterface
          notes={notes}
          className="shrink-0 p-4 @max-[999px]:order-1 @max-[999px]:h-[440px] @max-[999px]:border-line @max-[999px]:border-t @min-[1000px]:w-[30%] @min-[1000px]:min-w-[280px] @min-[1000px]:border-line @min-[1000px]:border-l"
        />
      </div>
    </div>
  );
}

/**
 * Taken from the function itself, so a change to what it returns is checked here too.
 */
type View = ReturnType<typeof handPreviewView>;

function PreviewHeader({
  hand,
  sessionId,
  layout = 'full',
  view,
  children,
}: HandPreviewPanelProps & { view: View; children: ReactNode }) {
  // Preview renders this with a hand that is there. The prop type still allows null, hence the
  // assertion.
  const { info, header } = hand!;
  const navigate = useNavigate();
  // Made once, for the button and the plain text below. An icon that fails to load removes itself,
  // and the name remains.
  const room = (
    <>
      {view.room.icon.src && (
        <img
          src={view.room.icon.src}
          alt=""
          className={classes('size-5 rounded', view.room.icon.lightBg && 'bg-white p-0.5')}
          onError={event => event.currentTarget.remove()}
        />
      )}
      {view.room.name} <span aria-hidden>•</span> {view.gameType}
    </>
  );
  return (
    <header className="flex min-h-13.25 shrink-0 flex-wrap items-center gap-x-4 gap-y-1 border-line border-b px-4 py-2">
      <HandInfoChips inline handInfo={{ ...info, ...gameOf(header) }} />
      {sessionId != null && layout === 'full' ? (
        <button
          type="button"
          title="Open the session"
          onClick={() => navigate(`/session/${sessionId}`)}
          className="type-small inline-flex h-8 items-center gap-2 rounded-control px-2 text-text-2 after:opacity-0 after:content-['→'] hover:bg-card-hover hover:text-text hover:after:opacity-100"
        >
          {room}
        </button>
      ) : (
        <span className="type-small inline-flex items-center gap-2 text-text-2">{room}</span>
      )}
      <div className="ml-auto flex items-center gap-3">
        {children}
        <span className="h-4 w-px bg-line-strong" />
        {view.score && (
          <span className="type-small inline-flex items-center gap-1.5 font-semibold" title="Hand Score">
            <Sparkles size={14} strokeWidth={1.75} className="text-accent" aria-hidden />
            {view.score.value}
          </span>
        )}
        <span className={classes('font-semibold', view.result.colorClass)}>{view.result.text}</span>
      </div>
    </header>
  );
}

/** What the analysis says, as far as there is one. */
function Verdict({ view: { score, headline, tlDr, mistakes } }: { view: View }) {
  // Each part depends on its own field, so a partial analysis shows what it has. The mistakes fade
  // in one after another: the first after 0.25s, the third after 0.45s.
  return (
    <>
      {score && (
        <section className="rounded-xl border border-line bg-card p-4">
          <h3 className="type-small flex justify-between text-text-2">
            Hand Score <span className="text-text">{score.band}</span>
          </h3>
          <p className="mt-1 font-bold text-[28px] leading-8">
            {score.value}
            <span className="type-small font-normal text-text-2">/100</span>
          </p>
          <div className="mt-3 h-1.5 overflow-hidden rounded-full bg-white/10">
            <motion.div
              initial={{ width: 0 }}
              animate={{ width: `${score.value}%` }}
              transition={{ duration: 0.5 }}
              className="h-full rounded-full bg-accent"
            />
          </div>
        </section>
      )}
      {headline && <Words title="Summary">{headline}</Words>}
      {tlDr && <Words title="TL;DR">{tlDr}</Words>}
      {mistakes.length > 0 && (
        <section>
          <h3 className="type-caption mb-2 text-text-2">Areas to Improve ({mistakes.length})</h3>
          <ul className="space-y-3">
            {mistakes.map(({ street, action, headline, description }, place) => (
              <motion.li
                // biome-ignore lint/suspicious/noArrayIndexKey: an analysis is never sorted
                key={place}
                initial={{ opacity: 0 }}
                animate={{ opacity: 1 }}
                transition={{ delay: 0.25 + 0.1 * place }}
                className="type-small"
              >
                <p className="flex flex-wrap items-center gap-2 font-medium">
                  {street && <ToneBadge size="sm">{street}</ToneBadge>}
                  {action}
                </p>
                {headline && <p>{headline}</p>}
                {description && <p className="text-text-2">{description}</p>}
              </motion.li>
            ))}
          </ul>
        </section>
      )}
    </>
  );
}

const Words = ({ title, children }: { title: string; children: string }) => (
  <section>
    <h3 className="type-caption mb-1 text-text-2">{title}</h3>
    <p className="type-small">{children}</p>
  </section>
);

/**
 * Follows the step of the replay and sets it when an action is chosen. The step is read here and
 * not in Preview, so that moving through the hand doesn't render the whole panel again.
 */
function Timeline() {
  const replay = useReplayStore();
  const currentActionIndex = useReplay(state => state.currentActionIndex);
  return (
    <section className="flex h-64 grow flex-col">
      <h3 className="type-caption mb-2 text-text-2">Action Timeline</h3>
      <div className="min-h-0 flex-1">
        <ActionHistoryList
          currentActionIndex={currentActionIndex}
          onActionSelect={replay.getState().setCurrentActionIndex}
        />
      </div>
    </section>
  );
}

/** Deals the hand, and follows the replay when it goes to another one. */
function useHandOnTable(hand: ReplayHand, around?: ReplayHand[], onHandChange?: (handId: number) => void) {
  const replay = useReplayStore();
  // Without hands around it the hand stands alone. The memo keeps that array the same between
  // renders; a new one each time would run the effect below on each render.
  const hands = useMemo(() => around ?? [hand], [around, hand]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other hands around it don't deal it again
  useLayoutEffect(() => {
    // Runs before the browser paints, so the new hand doesn't flash up behind the old one. The
    // list is left out of the dependencies: a longer list must not throw the player back from the
    // step they are looking at.
    replay.getState().initializeWithHand(hand, hands);
  }, [replay, hand]);
  // Brings in a changed list without dealing again. It runs after the layout effect above, so the
  // hand is already dealt.
  useEffect(() => {
    // The hand is expected to be in the list. The place is -1 if it isn't, and is passed on like
    // that.
    const place = hands.findIndex(({ id }) => id === hand.id);
    replay.getState().updateHandsCollection(hands, place);
  }, [replay, hand, hands]);
  // Speaks up when the id of the replay's current hand changes to one that isn't the hand given
  // here. An id of null or undefined is passed over, and so is a return to the given hand. React
  // calls what subscribe returns before it subscribes anew.
  useEffect(
    () =>
      replay.subscribe(
        state => state.hands[state.currentHandIndex]?.id,
        id => id != null && id !== hand.id && onHandChange?.(id),
      ),
    [replay, hand, onHandChange],
  );
}
