/*
 * Solves a flop for real, then each requested later street from the solve before it, and links the
 * results into one graph. Every street is kept under its way there, which serves as its id and
 * lets later streets find their parent. The flop stays both the root and the active artifact.
 */
import { graphArtifactOf } from '../interface/solves/solveGraph';
import type { Card } from '../poker/cards';
import type { SolveSide } from '../poker/solverNode';
import { liveCombosOfClass } from '../poker/startingHands';
import { crewOfOne } from '../solver/crew';
import { orderedCombo } from '../solver/hands';
import { planStreet, solvePlan } from '../solver/solve';
import type { StreetArtifact, StreetProblem } from '../solver/street';
import { writeStreet } from '../solver/writeStreet';
import { nextStreet } from '../study/nextStreet';
import type { GraphArtifact, SolveGraph } from '../study/solves';

type Tree = Record<SolveSide, string> & {
  board: string;
  /** The streets that follow, each by its way there: "flop > X,X > 4d > X,B 36,C > 2c". */
  streets: string[];
  /** Whole ranges are solved in seconds when nobody bets on the streets to come. */
  betsOnlyNow?: boolean;
};

/** A flop and some of its next cards, really solved. A few starting hands for each player keep it quick. */
export function solveTree({ board, oop, ip, streets, betsOnlyNow = false }: Tree): SolveGraph {
  const cards = board.split(' ');
  const range = (text: string) =>
    text
      .split(' ')
      .flatMap(handClass => liveCombosOfClass(handClass, cards))
      .map((combo): [string, number] => [orderedCombo(combo), 1]);
  const later = betsOnlyNow ? NO_BETS : BETS;
  const flop = solve({
    board: cards,
    positions: { oop: 'BB', ip: 'BTN' },
    profile: 'srp',
    potChips: 55,
    stackChips: 300,
    ranges: { oop: range(oop), ip: range(ip) },
    betSizes: { flop: BETS, turn: later, river: later },
  });
  const solves = new Map([['flop', flop]]);
  const artifacts: Record<string, GraphArtifact> = { flop: graphArtifactOf(flop, 'flop') };
  for (const id of streets) {
    // Read from the end: "flop > X,X > 4d > X,B 36,C > 2c" gives the card 2c, the line "X,B 36,C"
    // and the parent "flop > X,X > 4d". That parent must stand earlier in `streets`, or there is
    // no solve to go on from.
    const [card, line, ...earlier] = id.split(' > ').reverse() as [Card, string, ...string[]];
    const from = earlier.reverse().join(' > ');
    const before = solves.get(from)!;
    const actions = line.split(',');
    // The node where the street's last action is taken: for "X,B 36,C" the one with the history X,
    // B 36, whose menu must hold C. The codes have to match the solver's own exactly, sizes
    // included.
    const node = before.viewer.nodes.find(({ history }) => history.join() === actions.slice(0, -1).join())!;
    const action = actions.at(-1)!;
    const closing = { nodeIndex: node.node_index, actionIndex: node.menu.indexOf(action), card };
    const problem = nextStreet(before, closing)!;
    // With `betsOnlyNow` the flop was solved without bets on the turn, so a turn gets them back
    // for its own solve. The river's sizes stay as `nextStreet` gives them.
    const solved = solve({ ...problem, betSizes: { ...problem.betSizes, turn: BETS } });
    solves.set(id, solved);
    artifacts[id] = {
      ...graphArtifactOf(solved, id),
      parent: {
        artifactId: from,
        nodeIndex: node.node_index,
        action,
        runout: card,
        label: '',
        returnSelection: { nodeIndex: node.node_index, handClass: '', combo: null },
      },
    };
  }
  return { rootArtifactId: 'flop', activeArtifactId: 'flop', artifacts };
}

const bothSides = (bets: number[], raisePcts: number[]) => ({ oop: { bets, raisePcts }, ip: { bets, raisePcts } });
/**
 * `bothSides` has to stand above this line, which calls it as the module loads. `solveTree` can
 * stand above both, since it reads these only when it is called.
 */
const [BETS, NO_BETS] = [bothSides([66], [60]), bothSides([], [])];

function solve(problem: StreetProblem): StreetArtifact {
  const plan = planStreet(problem);
  return writeStreet(plan, solvePlan(plan, crewOfOne(plan.byteLength)), { solveKey: '', elapsedMs: 0 });
}
