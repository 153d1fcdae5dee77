/*
 * Renders the hand's solved streets as one sideways strip: a marker for each street, its decisions
 * with their actions, and the pending solve at the end. The component remembers how far each solve
 * was followed and gives that to solvedPath, which works out the stages and where each button
 * leads. Clicks go back through onGo, so the shown node changes only by new props. After such a
 * change the strip hook looks up the current element by its data attributes and scrolls it into
 * view, so those attributes and the selectors in revealCurrent must agree.
 */
import { ArrowRight } from 'lucide-react';
import { Fragment, useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { SolveSide, SolveViewerNode } from '../../../poker/solverNode';
import { type GraphArtifact, type SolveViewer, STREET_WORDS, streetOfBoard } from '../../../study/solves';
import { classes } from '../../look';
import type { ActionLead } from '../../solves/actionLead';
import type { PlayedSolvePath } from '../../solves/playedPath';
import type { PendingRunout } from '../../solves/runoutRequest';
import type { StudiedSolves } from '../../solves/solveGraph';
import { StudyCard } from '../../table';
import { Chevron } from './Chevron';
import { RunoutSolveStage } from './RunoutSolveStage';
import { type PathAction, type PathStage, type PathStreet, rememberNode, solvedPath } from './solvedPath';

export type PathHandlers = {
  onGo: (lead: ActionLead) => void;
  onPendingRetry: () => void;
};
type SolvedActionPathProps = PathHandlers & {
  viewer: SolveViewer;
  node: SolveViewerNode;
  solves: StudiedSolves;
  trail: readonly GraphArtifact[];
  shownId: string | null;
  pending: PendingRunout | null;
  playedLines: ReadonlyMap<string, PlayedSolvePath>;
  heroSide: SolveSide | null;
};

/**
 * The whole line of the hand through its solved streets. Every step of it can be taken, and every other one. In a low window it is
 * one line, in which the stage that is shown alone spreads all its actions.
 */
export function SolvedActionPath(props: SolvedActionPathProps) {
  const { viewer, node, solves, trail, shownId, pending, playedLines, heroSide } = props;
  const [remembered, setRemembered] = useState<ReadonlyMap<string, number>>(new Map());
  // Stepping back from a node to one before it returns the same Map, so the later stages stay
  // drawn. Another branch gives a new Map with the shown node in it. With no solve shown, nothing
  // is learned.
  const known = shownId === null ? remembered : rememberNode(remembered, shownId, viewer, node);
  // State is set while rendering, so React renders again before it goes on to the children. The
  // second pass finds the shown node remembered and gets the same Map back, which ends the loop.
  // This needs node to be one of the nodes of viewer; if it couldn't be found there, each pass
  // would make another Map.
  if (known !== remembered) setRemembered(known);
  const streets = solvedPath({
    solves,
    trail,
    shownId,
    shownNode: node,
    pending,
    remembered: known,
    playedLines,
    heroSide,
  });
  // One string of all that should bring the current element back into view. The job's state is in
  // it because the failed box differs from the placeholder. The progress message is not, so a new
  // message doesn't pull back a strip that the user has scrolled.
  const strip = useSidewaysStrip(
    [shownId, node.node_index, pending?.key, pending?.job.state, ...streets.map(({ artifact }) => artifact.id)].join(),
  );

  return (
    <nav
      ref={strip.ref}
      aria-label="Continuous solved action path"
      className={classes(
        'min-w-0 flex-1 overflow-x-auto [scrollbar-width:none]',
        strip.hasMore && '[mask-image:linear-gradient(90deg,black_calc(100%-72px),transparent)]',
      )}
    >
      <div className="flex w-max items-stretch gap-1.5 low:gap-1">
        {streets.map((street, place) => (
          <Fragment key={street.artifact.id}>
            <StreetMarker street={street} isFirst={place === 0} onGo={props.onGo} />
            {street.stages.map(stage => (
              <Stage key={stage.node.node_index} stage={stage} artifactId={street.artifact.id} onGo={props.onGo} />
            ))}
            {street.pending && <RunoutSolveStage pending={street.pending} onRetry={props.onPendingRetry} />}
          </Fragment>
        ))}
      </div>
    </nav>
  );
}

type Going = Pick<PathHandlers, 'onGo'>;
type StreetMarkerProps = Going & { street: PathStreet; isFirst: boolean };

function StreetMarker({ street, isFirst, onGo }: StreetMarkerProps) {
  const { artifact, viewer, isShown, leadsTo } = street;
  // The first street has no choice of card before it, so its marker shows the street's name and
  // leads to its beginning.
  if (isFirst) {
    return (
      <button
        type="button"
        onClick={() => onGo(leadsTo)}
        className="shrink-0 rounded-lg bg-white/4 px-3 text-left transition hover:bg-white/8 low:px-2"
      >
        <span className="block text-[11px] text-text-2 leading-4 low:hidden">Street</span>
        <b className="text-[13px]">{STREET_WORDS[streetOfBoard(viewer.board)]}</b>
      </button>
    );
  }
  // For a later street leadsTo goes back to the action that closed the street before, where
  // another card can be picked. React writes the boolean data attribute as "true" or "false",
  // which is the text that revealCurrent looks for.
  return (
    <>
      <Chevron />
      <button
        type="button"
        title="Pick a different card for this street"
        data-current-street={isShown}
        onClick={() => onGo(leadsTo)}
        className={classes(
          'flex shrink-0 flex-col items-center justify-center gap-1 rounded-lg px-2 transition hover:bg-white/10 low:px-1',
          isShown ? 'bg-white/10' : 'bg-white/4',
        )}
      >
        <StudyCard card={artifact.parent?.runout || artifact.root.board.at(-1) || ''} size="sm" />
        <span className="text-[11px] uppercase leading-4 tracking-wide low:hidden">{artifact.street}</span>
      </button>
      <Chevron />
    </>
  );
}

/**
 * A node index counts only within its own solve, so a stage needs the artifact's id too in order
 * to say where it leads.
 */
type StageProps = Going & { stage: PathStage; artifactId: string };

const Stage = ({ stage, artifactId, onGo }: StageProps) => (
  <section
    aria-label={`${stage.seat} to act`}
    data-current-stage={stage.isShown}
    className={classes(
      'shrink-0 rounded-lg border p-1 transition-colors low:flex low:items-center',
      stage.isShown ? 'border-white/30 bg-white/8' : 'border-line bg-white/2',
    )}
  >
    <button
      type="button"
      aria-current={stage.isShown ? 'step' : undefined}
      onClick={() => onGo({ to: 'decision', artifactId, nodeIndex: stage.node.node_index })}
      className="flex h-7 w-full min-w-24 items-center justify-between gap-3 rounded-md px-2 text-[12px] transition hover:bg-white/8 low:h-8 low:w-auto low:min-w-0 low:flex-col low:items-start low:justify-center low:gap-0 low:text-[11px] low:leading-[15px]"
    >
      <b>{stage.seat}</b>
      <span className="font-study text-text-2">{stage.stack}</span>
    </button>
    {stage.actions.map(action => (
      <ActionButton key={action.code} action={action} isStageShown={stage.isShown} onGo={onGo} />
    ))}
  </section>
);

/**
 * Heard only in the accessible name. On screen the same is told by the "You" badge or a dot.
 */
const PLAYED_WORDS = { hero: 'what you did', villain: 'what villain did' };

function ActionButton({ action, isStageShown, onGo }: Going & { action: PathAction; isStageShown: boolean }) {
  // An action without a lead is a disabled button, yet it keeps the bright look if it lies on the
  // line. Parts that are missing drop out of the label: a call by the hero without another size
  // reads "Call, what you did".
  const { words, leadsTo, isOnLine, playedBy, playedSize } = action;
  return (
    <button
      type="button"
      disabled={leadsTo === null}
      aria-label={playedBy ? [words, playedSize, PLAYED_WORDS[playedBy]].filter(Boolean).join(', ') : undefined}
      title={playedSize ? `The solve has no size of ${playedSize}, and this is the nearest` : undefined}
      aria-pressed={isOnLine}
      onClick={() => onGo(leadsTo)}
      className={classes(
        'flex h-7 w-full items-center gap-1.5 whitespace-nowrap rounded-md px-2 text-left text-[12px] transition low:h-8 low:w-auto',
        isOnLine ? 'bg-white/12 text-text' : 'text-text-2 enabled:hover:bg-white/6 enabled:hover:text-text',
        leadsTo === null && !isOnLine && 'text-text-3',
        !isOnLine && !isStageShown && 'low:hidden',
      )}
    >
      {words}
      {leadsTo && leadsTo.to !== 'decision' && <ArrowRight size={12} strokeWidth={1.75} aria-hidden />}
      {playedBy && (
        <span className="ml-auto flex items-center gap-1.5">
          {playedSize && <span className="text-[11px]">played {playedSize}</span>}
          {playedBy === 'hero' ? (
            <span className="rounded bg-accent px-1 font-semibold text-[11px] text-on-accent leading-4">You</span>
          ) : (
            <span className="size-1.5 rounded-full bg-text-2" aria-hidden />
          )}
        </span>
      )}
    </button>
  );
}

/** A row that scrolls only sideways, also by the wheel. It keeps in view what is current, and fades where it goes on. */
function useSidewaysStrip(current: string) {
  const ref = useRef<HTMLElement>(null);
  const [hasMore, setHasMore] = useState(false);
  // Zero at first, so the first measurement of a visible strip counts as a change of width and
  // reveals the current element.
  const widthPx = useRef(0);
  // Keeps one identity over all renders, so the effect below doesn't set up its observer and
  // listeners again each time.
  const measure = useCallback(() => {
    const { scrollLeft, clientWidth, scrollWidth } = ref.current!;
    // The 2 px allow for rounding, as scrollLeft can be a fraction. With a content of 900 and a
    // view of 600, 299.5 leaves 0.5 and counts as the end, while 200 leaves 100 and shows the
    // fade.
    setHasMore(scrollWidth - scrollLeft - clientWidth > 2);
    // This also runs on each scroll, so the check of the width is needed: without it the strip
    // would jump back to the current element whenever the user scrolls away.
    if (widthPx.current !== clientWidth) revealCurrent(ref.current!); // the window has another size
    widthPx.current = clientWidth;
  }, []);

  useEffect(() => {
    const strip = ref.current!;
    const onWheel = (event: WheelEvent) => {
      // A wheel that moves at least as much sideways is left to the browser, and so is any wheel
      // while everything fits, so that the page can still scroll over a short strip.
      if (Math.abs(event.deltaY) <= Math.abs(event.deltaX) || strip.scrollWidth <= strip.clientWidth) return;
      event.preventDefault();
      strip.scrollLeft += event.deltaY;
    };
    const observer = new ResizeObserver(measure);
    observer.observe(strip);
    // The row inside is watched as well, because a longer path widens the row and not the strip,
    // and the fade would then be out of date.
    observer.observe(strip.firstElementChild!);
    // Must not be passive, otherwise the browser ignores preventDefault and the page scrolls along
    // with the strip.
    strip.addEventListener('wheel', onWheel, { passive: false });
    strip.addEventListener('scroll', measure);
    return () => {
      observer.disconnect();
      strip.removeEventListener('wheel', onWheel);
      strip.removeEventListener('scroll', measure);
    };
  }, [measure]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: what is current is found in the page
  useLayoutEffect(() => revealCurrent(ref.current!), [current]);

  return { ref, hasMore };
}

/**
 * As wide as the gradient in the mask of the nav, which writes its 72px out. Change both together,
 * or the current element can end up under the fade.
 */
const FADE_PX = 72;
/** So much of what comes before it stays in view. */
const LEAD_PX = 56;

/** Scrolls the strip itself, never the page around it. */
function revealCurrent(strip: HTMLElement) {
  // In order of importance: a pending solve goes before the shown stage, and a street marker is
  // used only when neither is there.
  const target = ['[data-pending]', '[data-current-stage=true]', '[data-current-street=true]']
    .map(selector => strip.querySelector(selector))
    .find(Boolean);
  if (!target) return;
  const [box, own] = [strip.getBoundingClientRect(), target.getBoundingClientRect()];
  // Negative before means too far left, positive beyond too far right. In a strip from 100 to 700,
  // a target from 650 to 750 gives 494 and 122, so it scrolls by 122 and the target ends at 628,
  // clear of the fade. A target from 120 to 220 gives -36 and scrolls back by 36.
  const [before, beyond] = [own.left - box.left - LEAD_PX, own.right - box.right + FADE_PX];
  // What is too wide for the strip shows where it begins.
  if (before < 0 || beyond > 0) strip.scrollLeft += Math.min(before, Math.max(beyond, 0));
}
