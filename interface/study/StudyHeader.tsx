/*
 * Draws the two bands above the charts: board, positions and path in the upper one, tabs, facts of
 * the decision and timeline in the lower. It keeps no state: the mode comes in, a change goes out
 * through `onModeChange`, and `path` and `timeline` are finished elements that it puts in place.
 * The widths in the class names are measured on the header as a container, not on the window.
 */
import { AreaChart, Grid3x3, Layers } from 'lucide-react';
import type { ReactNode } from 'react';
import { formatActionCode } from '../../poker/actionCodes';
import { formatSolverBb } from '../../poker/numberFormats';
import type { SolveViewerNode } from '../../poker/solverNode';
import { type SolveViewer, STREET_WORDS, streetOfBoard } from '../../study/solves';
import { classes } from '../look';
import { chooseByArrows } from '../pieces/chooseByArrows';
import { StudyCard } from '../table';

/**
 * `StudyCharts` draws any mode but 'strategy' and 'ranges' as equity, so a new one needs a branch
 * there and a tab here.
 */
export type StudyMode = 'strategy' | 'equity' | 'ranges';

type StudyHeaderProps = {
  viewer: SolveViewer;
  /** Null while the street of another card is solved. */
  node: SolveViewerNode | null;
  /**
   * Separate from the node, since a pending street has a board before it has a node. The cards
   * serve as React keys, so none may occur twice.
   */
  board: readonly string[];
  mode: StudyMode;
  onModeChange: (mode: StudyMode) => void;
  /** The way through the solves, and the decisions of the hand. */
  path: ReactNode;
  timeline: ReactNode;
};

/** All that stands above the charts, in two low bands: the charts have what they leave. */
export const StudyHeader = ({ viewer, node, board, mode, onModeChange, path, timeline }: StudyHeaderProps) => (
  <header className="@container shrink-0 border-line border-b px-4">
    <div className="flex items-center gap-3 pt-2 pb-1">
      <section aria-label="Board" className="flex shrink-0 gap-1">
        {board.map(card => (
          <StudyCard key={card} card={card} size="sm" />
        ))}
      </section>
      <p className="shrink-0 font-semibold text-[13px] @max-[900px]:hidden">
        {viewer.positions.oop.toUpperCase()} <span className="font-normal text-text-2">vs</span>{' '}
        {viewer.positions.ip.toUpperCase()}
      </p>
      {path}
    </div>
    <div className="flex h-10 items-center gap-4 @max-[900px]:gap-3">
      <ViewTabs mode={mode} onChange={onModeChange} />
      {node ? <Decision node={node} viewer={viewer} /> : <div className="flex-1" />}
      {timeline}
    </div>
  </header>
);

/**
 * The tabs appear in this order.
 */
const TABS = [
  { mode: 'strategy', label: 'Strategy', icon: Grid3x3 },
  { mode: 'equity', label: 'Equity', icon: AreaChart },
  { mode: 'ranges', label: 'Ranges', icon: Layers },
] as const;

/**
 * Only the chosen tab has `tabIndex` 0, so the Tab key stops once in the row and the arrows do the
 * rest. From 700 to 900 px the icons give way, and below that the labels are left to screen
 * readers, so each tab keeps something to see at any width.
 */
const ViewTabs = ({ mode, onChange }: { mode: StudyMode; onChange: (mode: StudyMode) => void }) => (
  <div role="tablist" aria-label="Study" onKeyDown={chooseByArrows} className="-mx-2 flex h-full shrink-0">
    {TABS.map(({ mode: tab, label, icon: Icon }) => (
      <button
        key={tab}
        type="button"
        role="tab"
        title={label}
        aria-selected={mode === tab}
        tabIndex={mode === tab ? 0 : -1}
        onClick={() => onChange(tab)}
        className={classes(
          'type-small -outline-offset-2 flex h-full items-center gap-1.5 border-b-2 px-2.5 font-medium transition',
          mode === tab ? 'border-accent text-text' : 'border-transparent text-text-2 hover:text-text',
        )}
      >
        <Icon size={16} strokeWidth={1.75} className="@min-[700px]:@max-[900px]:hidden" aria-hidden />
        <span className="@max-[700px]:sr-only">{label}</span>
      </button>
    ))}
  </div>
);

/** Whose turn it is after what, and for how much they play. */
function Decision({ node, viewer }: { node: SolveViewerNode; viewer: SolveViewer }) {
  const street = STREET_WORDS[streetOfBoard(node.board)];
  // The stack is that of the side to act, while the spr takes the smaller of the two: 40 and 90
  // behind with 20 in the pot give 2.0. A pot below 1 counts as 1, which rules out a division by
  // zero. The order matters, because the class names below hide the second and third figure by
  // position as the header narrows.
  const figures = [
    { label: 'pot', value: formatSolverBb(node.pot) },
    { label: 'stack', value: formatSolverBb(node.actor === 'oop' ? node.stack_oop : node.stack_ip) },
    { label: 'spr', value: (Math.min(node.stack_oop, node.stack_ip) / Math.max(node.pot, 1)).toFixed(1) },
  ];
  // At the root the history is empty and joins to an empty text, so the heading falls back to the
  // street and 'root'.
  return (
    <div className="flex min-w-0 flex-1 items-baseline gap-3 whitespace-nowrap text-[13px]">
      <p className="shrink-0 font-semibold @max-[580px]:sr-only">
        {viewer.positions[node.actor].toUpperCase()} decision · {street}
      </p>
      <h2 className="min-w-0 truncate text-text-2 @max-[1000px]:sr-only">
        {node.history.map(formatActionCode).join(' · ') || `${street} root`}
      </h2>
      <dl className="flex shrink-0 gap-3 @max-[580px]:sr-only">
        {/* The path tells the stacks, too. */}
        {figures.map(({ label, value }) => (
          <div key={label} className="flex items-baseline gap-1 @max-[900px]:nth-2:hidden @max-[730px]:nth-3:hidden">
            <dt className="text-text-2">{label}</dt>
            <dd className="font-study">{value}</dd>
          </div>
        ))}
      </dl>
    </div>
  );
}
