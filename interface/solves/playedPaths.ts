/*
 * Joins the replayed hand's analysis with the solves in the study store, to tell which way the
 * hand took through each solve. The solve of the decision and those of the played streets come
 * from different fields of the store, and usePlayedLines merges them into one map.
 */
import { useMemo } from 'react';
import { useReplay } from '../replay';
import { type PlayedSolvePath, playedSolvePath } from './playedPath';
import { useStudy } from './studyStore';

/** The ways of the hand in view through the solve of its decision and those of every played street, by solve key. */
export function usePlayedLines(): ReadonlyMap<string, PlayedSolvePath> {
  const own = usePlayedSolvePath();
  const played = usePlayedSolvePaths();
  // On a shared key the entry from the played streets wins, as later entries overwrite earlier
  // ones. The memo keeps the same map until one of its sources changes.
  return useMemo(() => (own ? new Map([[own.solveKey, own], ...played]) : played), [own, played]);
}

/** Through the solve of the decision. */
function usePlayedSolvePath(): PlayedSolvePath | null {
  const analysis = useReplay(({ hand }) => hand?.analysis);
  const solverRef = useStudy(study => study.solverRef);
  const artifact = useStudy(study => study.artifact);
  return useMemo(
    () => playedSolvePath(analysis, solverRef?.solveKey, artifact?.viewer.nodes ?? [], solverRef?.bbSizeChips),
    [analysis, solverRef, artifact],
  );
}

function usePlayedSolvePaths(): ReadonlyMap<string, PlayedSolvePath> {
  const analysis = useReplay(({ hand }) => hand?.analysis);
  const bbSizeChips = useStudy(study => study.solverRef?.bbSizeChips);
  const artifacts = useStudy(study => study.playedArtifacts);
  return useMemo(() => {
    // The id of an artifact is its solve key here. A street without a path is dropped, so no key
    // leads to null.
    const paths = Object.values(artifacts).flatMap(({ id, job }) => {
      const path = playedSolvePath(analysis, id, job.result?.viewer.nodes ?? [], bbSizeChips);
      return path ? [[id, path] as const] : [];
    });
    return new Map(paths);
  }, [analysis, bbSizeChips, artifacts]);
}
