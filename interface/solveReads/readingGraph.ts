import type { SolveGraph } from '../../study/solves';
import { artifactChain, type StudiedSolves, withParents } from '../solves';

/**
 * What every read of a solve may know: the solve itself, the streets before it, and the next cards that the player has had
 * solved. The street that was played next stays out, or the read would know its card.
 */
export function readingGraph({ graph, playedArtifacts }: StudiedSolves, activeArtifactId: string): SolveGraph {
  const known = { ...playedArtifacts, ...withParents(graph.artifacts, playedArtifacts) };
  const before = artifactChain(known, activeArtifactId);
  // A next card that was asked for may itself have been gone on with.
  const asked = Object.values(graph.artifacts).filter(({ parent }) => parent);
  const after = asked.filter(({ id }) => {
    const chain = artifactChain(known, id);
    const place = chain.findIndex(street => street.id === activeArtifactId);
    return place >= 0 && chain.slice(place + 1).every(street => asked.includes(street));
  });
  return {
    rootArtifactId: before[0]?.id ?? null,
    activeArtifactId,
    artifacts: Object.fromEntries([...before, ...after].map(street => [street.id, street])),
  };
}
