/*
 * Shows a small info button and, beside it, a card that tells from what the hand was solved. The
 * study store and the replayed hand go through `solveMethodView`, and until that gives a method
 * nothing is drawn at all. The card is open while it is pinned by a press or pointed at by the
 * mouse; these two states are kept apart so that the end of one doesn't end the other. What it
 * says is already worded by the view, and `Emphasized` only sets the figures and seats in bold.
 */
import {
  autoUpdate,
  FloatingPortal,
  offset,
  safePolygon,
  shift,
  useDismiss,
  useFloating,
  useHover,
  useInteractions,
  useRole,
} from '@floating-ui/react';
import { Armchair, Coins, Grid3x3, Info, Layers, type LucideIcon, Route, Users } from 'lucide-react';
import { useMemo, useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { handGridNames } from '../../../poker/startingHands';
import { classes } from '../../look';
import { ClosesByEscape } from '../../pieces/ClosesByEscape';
import { room } from '../../pieces/room';
import { useReplay } from '../../replay';
import { useStudy } from '../../solves/studyStore';
import { emphasizeFigures, type MethodSide, type SolveMethod, solveMethodView } from './solveMethod.view';
import type { NoteKind } from './substitutionNote';

const TITLE = 'How this hand is solved';
const EDGE_PX = 16;

/** A small sign that tells from what the hand was solved: while it is pointed at, or until the next press elsewhere. */
export function SolveMethodDialog() {
  // The selector builds a new object on each run. Compared field by field it stays the same until
  // one of these fields changes, which also keeps the memo below from working out the method again
  // for nothing.
  const study = useStudy(
    useShallow(({ handId, status, solverRef, rootRef, graph, heroSide, playedArtifacts }) => ({
      handId,
      status,
      solverRef,
      rootRef,
      graph,
      heroSide,
      playedArtifacts,
    })),
  );
  const hand = useReplay(replay => replay.hand);
  const method = useMemo(() => solveMethodView(study, hand), [study, hand]);
  return method && <MethodCard method={method} />;
}

function MethodCard({ method }: { method: SolveMethod }) {
  // Two states rather than one: when the pointer leaves a pinned card, `isPointedAt` falls but
  // `isPinned` keeps it open.
  const [isPinned, setPinned] = useState(false);
  const [isPointedAt, setPointedAt] = useState(false);
  const isOpen = isPinned || isPointedAt;
  const { refs, floatingStyles, context } = useFloating({
    open: isOpen,
    // Hovering may change only its own state. Any other reason, such as a press outside, has to
    // clear both, or the card would stay open by the one that is left.
    onOpenChange(willBeOpen, _event, reason) {
      if (reason === 'hover') setPointedAt(willBeOpen);
      else close();
    },
    placement: 'bottom-start',
    whileElementsMounted: autoUpdate,
    middleware: [offset(4), shift({ padding: EDGE_PX }), room(EDGE_PX)],
  });
  // The safe polygon lets the mouse cross the 4 px gap between button and card without closing it.
  // Touch is left to the press, as hovering counts for a mouse only. Escape is switched off here
  // because `ClosesByEscape` inside the card takes care of it.
  const { getReferenceProps, getFloatingProps } = useInteractions([
    useHover(context, { handleClose: safePolygon(), mouseOnly: true, move: false }),
    useDismiss(context, { escapeKey: false }),
    useRole(context, { role: 'dialog' }),
  ]);
  function close() {
    setPinned(false);
    setPointedAt(false);
  }

  // A press on a card that is merely hovered pins it; a press on a pinned one closes it, even with
  // the pointer still on the button. The click goes through `getReferenceProps` so that it is
  // joined with the handlers of the hooks instead of replacing them. The sign is gold when the
  // solve isn't an exact match.
  return (
    <>
      <button
        ref={refs.setReference}
        type="button"
        aria-label={TITLE}
        aria-pressed={isPinned}
        className={classes(
          'grid size-8 shrink-0 place-items-center rounded-full transition hover:bg-card-hover',
          method.isExact ? 'text-text-2 hover:text-text' : 'text-[#e0b341]',
        )}
        {...getReferenceProps({ onClick: () => (isPinned ? close() : setPinned(true)) })}
      >
        <Info size={16} strokeWidth={1.75} aria-hidden />
      </button>
      {isOpen && (
        <FloatingPortal>
          <div
            ref={refs.setFloating}
            style={floatingStyles}
            className="z-40 max-h-(--room) w-[min(520px,100vw-48px)] overflow-y-auto rounded-xl border border-line-strong bg-raised-2 p-5 shadow-raised transition-opacity starting:opacity-0"
            {...getFloatingProps({ 'aria-label': TITLE })}
          >
            <Method method={method} />
            <ClosesByEscape close={close} />
          </div>
        </FloatingPortal>
      )}
    </>
  );
}

/**
 * Typed as a full record, so a new kind of note doesn't compile until it has an icon here.
 */
const NOTE_ICONS: Record<NoteKind, LucideIcon> = {
  stack: Layers,
  amounts: Coins,
  ranges: Grid3x3,
  headsUp: Users,
  scenario: Route,
  tableSize: Armchair,
  information: Info,
};

/**
 * The texts of the notes can serve as keys because `substitutionNotes` gives no text twice. Sizes
 * and match lines may be empty and then leave no gap, while an empty list of notes is told in a
 * sentence of its own.
 */
const Method = ({ method: { sides, geometry, sizes, match, notes } }: { method: SolveMethod }) => (
  <div className="type-small space-y-4 text-text-2">
    <p className="type-caption">{TITLE}</p>
    <div className="grid grid-cols-2 gap-4">
      {sides.map(side => (
        <Side key={side.side} {...side} />
      ))}
    </div>
    <div>
      <p>
        <Emphasized text={geometry} />
      </p>
      {sizes && (
        <p>
          Sizes <Emphasized text={sizes} />
        </p>
      )}
    </div>
    {match.length > 0 && (
      <div>
        {match.map(line => (
          <p key={line}>
            <Emphasized text={line} />
          </p>
        ))}
      </div>
    )}
    {notes.length === 0 ? (
      <p>The solve ran on this spot as it was played, with no substitutions.</p>
    ) : (
      <ul className="space-y-2">
        {notes.map(({ text, kind }) => {
          const Icon = NOTE_ICONS[kind];
          return (
            <li key={text} className="flex gap-2.5">
              <Icon size={16} strokeWidth={1.75} className="mt-0.5 shrink-0 text-text-3" aria-hidden />
              <span>
                <Emphasized text={text} />
              </span>
            </li>
          );
        })}
      </ul>
    )}
  </div>
);

/**
 * The grid shows weight as opacity from 0.1 to 1: a hand at 0.5 gets 0.55, and one missing from
 * `weights` stays faintly visible at 0.1. It is hidden from screen readers, for whom the title
 * below gives the share.
 */
const Side = ({ seat, isHero, side, title, chart, weights }: MethodSide) => (
  <section className="min-w-0">
    <RangeMiniGrid weights={weights} />
    <h3 className="mt-2 text-text">
      <b>{seat}</b>
      {isHero && <span className="text-text-2"> · you</span>}
      <span className="text-text-2"> · {side === 'ip' ? 'in position' : 'out of position'}</span>
    </h3>
    <p>
      <Emphasized text={title} />
    </p>
    {chart && (
      <p>
        <Emphasized text={chart} />
      </p>
    )}
  </section>
);

/** How much of every starting hand is in a range. */
const RangeMiniGrid = ({ weights }: { weights: Record<string, number> }) => (
  <div className="grid grid-cols-13 gap-px" aria-hidden>
    {handGridNames.map(hand => (
      <span
        key={hand}
        className="aspect-square rounded-[1px] bg-text"
        style={{ opacity: 0.1 + 0.9 * Math.min(1, weights[hand] ?? 0) }}
      />
    ))}
  </div>
);

/**
 * Splitting by a pattern with one group puts the matches at the odd places: "BB open" becomes an
 * empty text, "BB" and " open". A text that begins with a figure therefore still has a plain piece
 * first, and the parity holds.
 */
const Emphasized = ({ text }: { text: string }) =>
  emphasizeFigures(text).map((piece, place) =>
    place % 2 === 0 ? (
      piece
    ) : (
      // biome-ignore lint/suspicious/noArrayIndexKey: a text doesn't move
      <b key={place} className="font-semibold text-text tabular-nums">
        {piece}
      </b>
    ),
  );
