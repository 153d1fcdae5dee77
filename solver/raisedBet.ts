import { isSizedAggression } from '../poker/actionCodes';
import type { RaisedBet, StreetArtifact, StreetNode, StreetProblem } from './street';

/**
 * What is to be solved for a problem. A bet is priced beside the other sizes that its player had. But in a size that the solver
 * seldom chooses it has only odd hands, and nobody who raises at a table reckons with those. So for all that follows a bet which was
 * raised, the street is solved once more, in the sizes that were played alone.
 */
export const solvesOf = ({ raisedBet, ...problem }: StreetProblem): StreetProblem[] =>
  raisedBet ? [problem, { ...problem, betSizes: raisedBet.betSizes }] : [problem];

/** The first solve, with what the second one answers to the bet. There the bettor has no other size. */
export function joinSolves(street: StreetArtifact, asPlayed: StreetArtifact, { bettor }: RaisedBet): StreetArtifact {
  const start = bettor === 'oop' ? [] : ['X'];
  const { menu } = asPlayed.viewer.nodes.find(({ history }) => history.join() === start.join())!;
  const line = [...start, menu.find(isSizedAggression)!];
  const isAfterBet = ({ history }: StreetNode) => line.every((code, i) => code === history[i]);

  const { nodes } = street.viewer;
  const betNode = nodes.findIndex(isAfterBet);
  if (betNode < 0) throw new Error(`joinSolves: nobody bets ${line.join(', ')} in the first solve`);
  const others = nodes.filter(node => !isAfterBet(node));
  const joined = [...others.slice(0, betNode), ...asPlayed.viewer.nodes.filter(isAfterBet), ...others.slice(betNode)];
  const placeOf = new Map(joined.map(({ history }, place) => [history.join(), place]));
  return {
    metadata: {
      ...street.metadata,
      exploitability_pct: Math.max(street.metadata.exploitability_pct, asPlayed.metadata.exploitability_pct),
      raised_bet_node: betNode,
    },
    viewer: {
      ...street.viewer,
      nodes: joined.map((node, place) => ({
        ...node,
        node_index: place,
        edges: node.edges.map(edge => ({
          ...edge,
          child_node_index: placeOf.get([...node.history, edge.action].join()) ?? null,
        })),
      })),
    },
  };
}
