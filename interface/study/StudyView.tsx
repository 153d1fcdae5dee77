/*
 * Shows a message while the job has no viewer, and the study itself once it has one. There the
 * selection's node index picks the node, which is filtered once and then shared by header, path
 * and charts. While another card is pending, the header takes the new board and no node, and the
 * state of that solve replaces the charts; the path keeps the node it came from.
 */
import { type ReactNode, useMemo } from 'react';
import { thresholdNodeFrequencies } from '../../poker/solverNode';
import { type GraphArtifact, nodeAt, type SolveJob, type SolveViewer } from '../../study/solves';
import type { PlayedSolvePath } from '../solves/playedPath';
import type { PendingRunout } from '../solves/runoutRequest';
import type { StudiedSolves } from '../solves/solveGraph';
import { type PathHandlers, SolvedActionPath } from './path/SolvedActionPath';
import { NextStreetState, SolveStateView } from './SolveStateView';
import { StudyCharts, type StudyChartsProps } from './StudyCharts';
import { StudyHeader, type StudyMode } from './StudyHeader';

type StudyViewProps = PathHandlers &
  StudyChartsProps & {
    job: SolveJob | null;
    onModeChange: (mode: StudyMode) => void;
    solves: StudiedSolves;
    graphTrail: readonly GraphArtifact[];
    activeArtifactId: string | null;
    /**
     * Set while the street of a chosen card is solved or after that failed; it takes precedence
     * over the charts.
     */
    pendingTransition: PendingRunout | null;
    /** By solve key. */
    playedLines: ReadonlyMap<string, PlayedSolvePath>;
    timeline?: ReactNode;
    /** Reads a solve again that could not be read. */
    onRetry?: () => void;
  };

/** One solved street: the way to a decision, and what both players hold and do there. Whoever shows it keeps its state. */
export function StudyView(props: StudyViewProps) {
  const viewer = props.job?.result?.viewer;
  // The viewer is passed on separately, so that `Study` has it as a value that can't be missing.
  if (viewer) return <Study {...props} viewer={viewer} />;
  return (
    <div className="flex h-full flex-col overflow-y-auto p-4 sm:p-6">
      {props.timeline}
      <SolveStateView job={props.job} onRetry={props.onRetry} />
    </div>
  );
}

/** An action that is played less often is noise of the solver. */
const LEAST_FREQUENCY = 0.01;

function Study(props: StudyViewProps & { viewer: SolveViewer }) {
  const { viewer, selection, pendingTransition: pending } = props;
  const exact = nodeAt(viewer, selection.nodeIndex);
  // An index without a node passes through `&&`, and nothing is drawn. The memo keeps the filtered
  // node the same object for as long as `exact` is, so a new selection within the node does not
  // filter it again.
  const node = useMemo(() => exact && thresholdNodeFrequencies(exact, LEAST_FREQUENCY), [exact]);

  if (!node) return null;

  return (
    <div className="flex h-full min-h-0 flex-col">
      <StudyHeader
        viewer={viewer}
        node={pending ? null : node}
        board={pending ? pending.root.board : node.board}
        mode={props.mode}
        onModeChange={props.onModeChange}
        path={
          <SolvedActionPath
            {...props}
            node={node}
            trail={props.graphTrail}
            shownId={props.activeArtifactId}
            pending={pending}
            heroSide={props.heroActor}
          />
        }
        timeline={props.timeline}
      />
      <div className="min-h-0 flex-1">
        {pending ? (
          <div className="flex h-full overflow-y-auto p-4">
            <NextStreetState pending={pending} onRetry={props.onPendingRetry} />
          </div>
        ) : (
          <StudyCharts {...props} node={node} />
        )}
      </div>
    </div>
  );
}
