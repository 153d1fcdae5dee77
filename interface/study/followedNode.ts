import { otherSide, type SolveSide } from '../../poker/solverNode';
import type { GraphArtifact } from '../../study/solves';
import type { HandDecision } from '../replay';
import { beginsWith, type PlayedSolvePath } from '../solves/playedPath';

type Followed = {
  decisions: readonly HandDecision[];
  decision: HandDecision | null;
  /** The decision's own solve first, then those of the played streets. */
  artifacts: readonly GraphArtifact[];
  playedLines: ReadonlyMap<string, PlayedSolvePath>;
  heroSide: SolveSide | null;
};

/** The node at which a decision of the hand was made, the opponent's ones too. Null where the solve doesn't know it. */
export function followedNode({ decisions, decision, artifacts, playedLines, heroSide }: Followed) {
  if (!decision || decision.street === 'preflop') return null;
  const players = new Set(
    decisions.filter(({ street }) => street === decision.street).map(({ playerIndex }) => playerIndex),
  );
  const artifact = artifacts.find(({ street }) => street === decision.street);
  const line = artifact && playedLines.get(artifact.id);
  if (players.size > 2 || !line || decision.depth > line.path.length) return null;
  const start = line.path.slice(0, decision.depth);
  const node = artifact.job.result?.viewer.nodes.find(
    ({ history }) => history.length === start.length && beginsWith(start, history),
  );
  const actor = heroSide && (decision.hero ? heroSide : otherSide(heroSide));
  return node && (!actor || node.actor === actor) ? { artifactId: artifact.id, node } : null;
}
