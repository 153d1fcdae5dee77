/*
 * Times the four requests of one player's hand on five suit variants of the same solved tree. A
 * fresh ledger answers for each variant, so what it remembers carries over within a hand but not
 * between flops. The fastest time per request is reported beside the cost of cloning the graph.
 */
import { remapArtifactSuits } from '../interface/solves/artifactSuits';
import { graphArtifactOf } from '../interface/solves/solveGraph';
import { handGridNames, liveCombosOfClass } from '../poker/startingHands';
import type { SolveGraph } from '../study/solves';
import { fastestMs, reportBench } from '../testing/benchmark';
import { solveTree } from '../testing/solvedTree';
import { createLedger } from './ledger';

/** How long a player waits for the reads of a hand, with 500 combos on each side, beside copying its solve. */
const board = ['Ks', '8s', '3d'];
/**
 * Keeps the first 13 names, then two of each five, so places 15, 16, 20 and 21 stay while 13 and
 * 14 go.
 */
const range = handGridNames.filter((handClass, place) => {
  return (place % 5 < 2 || place < 13) && liveCombosOfClass(handClass, board).length > 0;
});
const [oop, ip] = [range.join(' '), range.join(' ')];
const graph = solveTree({ board: board.join(' '), oop, ip, streets: ['flop > X,X > 4d'], betsOnlyNow: true });

// In other suits it is another flop, of which nothing is remembered.
const flops = ['cdhs', 'dhsc', 'hscd', 'scdh', 'dchs'].map(suits =>
  inSuits(graph, { c: suits[0]!, d: suits[1]!, h: suits[2]!, s: suits[3]! }),
);
/**
 * The first run also pays for warming up the engine, so it appears only in the reported name.
 */
const waits = flops.map(readHand);
const floor = fastestMs(() => structuredClone(graph));
for (const name of Object.keys(waits[0]!) as (keyof (typeof waits)[0])[]) {
  const value = Math.min(...waits.map(wait => wait[name]));
  reportBench(`${name}, at first ${Math.round(waits[0]![name])} ms`, {
    value,
    floor,
    unit: 'ms',
    floorName: 'copying the solves of two streets',
  });
}

function readHand(shown: SolveGraph) {
  const receive = createLedger({ nowMs: () => performance.now(), answer: () => {} });
  const { nodes } = shown.artifacts.flop!.job.result!.viewer;
  const wait = (nodeIndex: number, place?: number) => {
    // Looked up before the clock starts, so that only the ledger's work is timed.
    const hands = Object.values(nodes[nodeIndex]!.combos).flat();
    const startedMs = performance.now();
    receive({
      type: 'build',
      requestId: 1,
      activeArtifactId: 'flop',
      nodeIndex,
      combo: place === undefined ? null : hands[place]!.combo,
    });
    return performance.now() - startedMs;
  };
  receive({ type: 'graph', graph: shown });
  // The order matters: the first request builds the forest and the read of node 0, which the next
  // two reuse. The last needs a new node read in the same forest.
  return {
    'both ranges on a new flop': wait(0),
    'a hand there': wait(0, 100),
    'the next hand': wait(0, 200),
    'the next decision': wait(1, 200),
  };
}

function inSuits({ artifacts, ...rest }: SolveGraph, suitMap: Record<string, string>): SolveGraph {
  const renamed = Object.values(artifacts).map(({ id, job, parent }) => {
    // Only the suit is mapped: under "dhsc" the runout "4d" becomes "4h". Artifact ids keep their
    // old text, so parent links still hold.
    const runout = parent && parent.runout[0]! + suitMap[parent.runout[1]!];
    return [
      id,
      {
        ...graphArtifactOf(remapArtifactSuits(job.result!, suitMap), id),
        parent: parent && { ...parent, runout: runout! },
      },
    ];
  });
  return { ...rest, artifacts: Object.fromEntries(renamed) };
}
