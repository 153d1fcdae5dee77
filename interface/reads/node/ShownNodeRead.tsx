/*
 * Joins two stores, the replayed hand and the study of its solves, into the panel for the node in
 * view. It settles which combo is meant, asks for the read of that node and combo, and adds the
 * coach's prose only when the combo is the player's own. The hooks all run before the early
 * return, and what follows it can rely on a node and an artifact.
 */
import { useMemo } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { LoadingShape } from '../../pieces/LoadingShape';
import { type HandAnalysisRecord, useReplay } from '../../replay';
import { useStudyRead } from '../../solveReads';
import { shownNode, shownSolve, studyHandKey, useStudy } from '../../solves';
import { heroComboAtNode } from '../../solves/heroCombo';
import { playedActionAtNode } from '../../solves/playedPath';
import { usePlayedLines } from '../../solves/playedPaths';
import { unknownNodeReason } from '../../solves/unknownNode';
import { SnapshotProse } from '../../widgets';
import { DecisionNavigator } from './DecisionNavigator';
import { NodeReadView } from './NodeReadView';
import { StrategyFor } from './StrategyFor';

/** Beside the ranges: why the decision that they show is played so, wherever the player has gone in the solves of the hand. */
export function ShownNodeRead() {
  const hand = useReplay(replay => replay.hand);
  // The selector builds a new object each time. useShallow compares the fields, so this
  // subscription causes a render only when one of them has changed.
  const study = useStudy(
    useShallow(state => ({
      handId: state.handId,
      status: state.status,
      node: shownNode(state),
      artifact: shownSolve(state),
      chosen: state.combo,
      heroSide: state.heroSide,
      solverRef: state.solverRef,
      setCombo: state.setCombo,
      goTo: state.goTo,
    })),
  );
  const { node, artifact, chosen, heroSide, solverRef } = study;
  const artifactId = artifact?.id;
  const line = usePlayedLines().get(artifactId ?? '') ?? null;
  const heroCombo = useMemo(() => heroComboAtNode(node, hand, heroSide), [node, hand, heroSide]);
  // Only asks whether the node lists the combo, whatever its weight. A choice that it doesn't list
  // gives way to the whole range at this node, but stays in the store.
  const isLive = node && chosen && Object.values(node.combos).some(some => some.some(({ combo }) => combo === chosen));
  const combo = isLive ? chosen : null;
  // Without the null check, the whole range would count as the player's hand wherever heroCombo is
  // null too.
  const isOwnHand = combo !== null && combo === heroCombo;
  const unknown = node && artifactId ? unknownNodeReason(hand?.analysis, { artifactId, node, isOwnHand }) : null;
  // The hook has to be called in any case, so null is passed where there is no node or solve, or
  // where a reason already says why nothing is known.
  const read = useStudyRead(node && artifactId && !unknown ? { artifactId, nodeIndex: node.node_index, combo } : null);
  const isOfHand = String(study.handId) === String(studyHandKey(hand));
  // A study of another hand counts as still loading, even at "ready". For this hand, "ready"
  // without a node gives the sentence, and the statuses in WITHOUT_RANGE give it for either.
  if (!isOfHand || !node || !artifactId || !artifact) {
    return WITHOUT_RANGE.includes(study.status) || (isOfHand && study.status === 'ready') ? (
      <p className="type-small text-text-2 transition-opacity delay-150 starting:opacity-0">
        Reads come with the decisions that have a solve.
      </p>
    ) : (
      <LoadingShape className="h-60" />
    );
  }
  const place = { solveKey: artifactId, nodeIndex: node.node_index };
  const isDecision = solverRef?.solveKey === artifactId && solverRef.nodeIndex === node.node_index;
  // What the coach says is about the player's own hand.
  const own = isOwnHand ? snapshotAt(hand?.analysis, place) : null;
  const comment = own && (own.snapshot.streetCommentLinked || own.snapshot.streetComment);
  // The key mounts the read anew at each node and drops its local state, while StrategyFor lies
  // outside it and keeps the hand it remembers. The assertions on hand.analysis hold because "own"
  // can only be found in that analysis.
  return (
    <div className="space-y-4">
      <div className="space-y-1">
        <DecisionNavigator
          node={node}
          isDecision={isDecision}
          line={line}
          heroSide={heroSide}
          positions={artifact.root.positions}
          onBack={
            solverRef &&
            (() => study.goTo({ to: 'decision', artifactId: solverRef.solveKey, nodeIndex: solverRef.nodeIndex }))
          }
        />
        <StrategyFor node={node} combo={combo} heroCombo={heroCombo} onChange={study.setCombo} />
      </div>
      {unknown ? (
        <p className="text-text-2">{unknown}</p>
      ) : (
        <NodeReadView
          key={`${artifactId} ${node.node_index}`}
          node={node}
          positions={artifact.root.positions}
          read={read}
          combo={combo}
          hasTiles
          prose={
            comment ? <SnapshotProse snapshot={own.snapshot} glossaryHits={hand?.analysis?.glossaryHits} /> : undefined
          }
          played={own && playedActionAtNode(hand!.analysis!, own.index, node, solverRef?.bbSizeChips)}
        />
      )}
    </div>
  );
}

const WITHOUT_RANGE = ['preflop', 'unsupported', 'failed'];

/** What the analysis knows of the player's decision at a node. */
function snapshotAt(analysis: HandAnalysisRecord | null | undefined, place: { solveKey: string; nodeIndex: number }) {
  const snapshots = analysis?.snapshots ?? [];
  // A snapshot without a solverRef fails the first comparison, so nodeIndex is never read from
  // undefined.
  const index = snapshots.findIndex(
    ({ solverRef }) => solverRef?.solveKey === place.solveKey && solverRef.nodeIndex === place.nodeIndex,
  );
  return index < 0 ? null : { index, snapshot: snapshots[index]! };
}
