import { useShallow } from 'zustand/react/shallow';
import { useStudy } from '../solves';
import type { LedgerReadState } from './ledgerReader';
import { readingGraph } from './readingGraph';
import { useLedgerRead } from './useLedgerRead';

/** A node of one of the solves of a study, and the hand to read there. Without one the whole range is read. */
type ReadPlace = { artifactId: string; nodeIndex: number; combo?: string | null };

/** Has a decision read of the study around the component. Null reads nothing. */
export function useStudyRead(place: ReadPlace | null): LedgerReadState {
  const study = useStudy(
    useShallow(({ graph, playedArtifacts, hasPlayedStreets, solverRef }) => ({
      graph,
      playedArtifacts,
      hasPlayedStreets,
      bbSizeChips: solverRef?.bbSizeChips,
    })),
  );
  // Sooner, the decision would be read twice, and first without the line that led to it.
  const isKnown = place !== null && study.hasPlayedStreets;
  return useLedgerRead(
    isKnown
      ? {
          graph: readingGraph(study, place.artifactId),
          bbSizeChips: study.bbSizeChips,
          activeArtifactId: place.artifactId,
          nodeIndex: place.nodeIndex,
          combo: place.combo,
        }
      : null,
  );
}
