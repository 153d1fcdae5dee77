/*
 * Turns the stocked solves into graphs. Each entry lists the keys of its streets in order, its own
 * last, so a lookup by last key finds the earlier streets, and `graphOf` chains them from parent
 * to child.
 */
import { graphArtifactOf } from '../interface/solves/solveGraph';
import { readStock, type StockedBoard } from '../localService/drills/stock';
import { openArtifact } from '../localService/solving/packedSolve';
import type { Card } from '../poker/cards';
import type { SolveGraph, SolveViewer } from '../study/solves';

/**
 * Solves of whole ranges that come with the application, as graphs: flops by themselves, and hands that went on to the turn or
 * the river with all of their streets.
 */
export function stockedHands(): { board: Card[]; openHand: () => SolveGraph }[] {
  const stock = readStock();
  const byKey = new Map(stock.map(board => [board.solveKeys.at(-1)!, board]));
  return stock.map(({ board, solveKeys }) => ({
    board,
    // Artifacts are opened only here, so listing the hands doesn't unpack any solve for a graph.
    openHand: () => graphOf(solveKeys.map(key => byKey.get(key)!)),
  }));
}

/**
 * Needs at least one street, in order of play. The first gets no parent, and the last becomes the
 * active one.
 */
export function graphOf(streets: readonly StockedBoard[]): SolveGraph {
  const artifacts: SolveGraph['artifacts'] = {};
  let before: { id: string; viewer: SolveViewer } | null = null;
  let told = 0;
  for (const { solveKeys, codes, board, artifact } of streets) {
    const id = solveKeys.at(-1)!;
    const solve = openArtifact(artifact);
    const action = codes.at(-1)!;
    // `codes` runs on over the streets, and `told` counts those of the streets before. With X, X,
    // B 36, C and `told` at 2, the line is "B 36" and the closing action C.
    const line = codes.slice(told, -1).join();
    const closing = before?.viewer.nodes.find(({ history }) => history.join() === line);
    artifacts[id] = {
      ...graphArtifactOf(solve, id),
      parent: before && {
        artifactId: before.id,
        nodeIndex: closing!.node_index,
        action,
        runout: board.at(-1)!,
        label: '',
        returnSelection: { nodeIndex: closing!.node_index, handClass: '', combo: null },
      },
    };
    told = codes.length;
    before = { id, viewer: solve.viewer };
  }
  return { rootArtifactId: streets[0]!.solveKeys[0]!, activeArtifactId: before!.id, artifacts };
}
