import { expect, test } from 'vitest';
import type { SolveViewerNode } from '../poker/solverNode';
import { createLedger } from '../readWorker/ledger';
import type { ReadEnvelope } from '../readWorker/protocol';
import { createRandom, type Random } from '../testing/hands/random';
import { contradictions } from '../testing/readClaims';
import { solvedFigures } from '../testing/solvedFigures';
import { stockedHands } from '../testing/stockedHands';
import type { CopyPart } from './copy/copy';
import { buildFiredReads } from './fired/firedReads';
import { handStanding } from './handStanding';
import { buildReadOutlook } from './outlook/buildReadOutlook';
import { classifyReadWord } from './readWord/readWord';

const READS_OF_EACH_BOARD = 4;
/** Decisions to which a street leads less often are hardly ever read. */
const LEAST_REACHED = 0.02;

/** Whole ranges on flops, turns and rivers: ten classes for each player would hide what is said of hands that seldom come. */
test('no sentence about a hand is contradicted by its solve', () => {
  const random = createRandom(1);
  const wrong: string[] = [];
  let told = 0;
  for (const openHand of stockedHands()) {
    const graph = openHand();
    const id = graph.activeArtifactId!;
    const { nodes } = graph.artifacts[id]!.job.result!.viewer;
    const answers: ReadEnvelope[] = [];
    const ledger = createLedger({ nowMs: () => 0, answer: (_, envelope) => void answers.push(envelope) });
    ledger({ type: 'graph', graph });
    for (let count = 0; count < READS_OF_EACH_BOARD; count++) {
      const { node, combo } = drawHand(nodes, random);
      ledger({ type: 'build', requestId: 1, activeArtifactId: id, nodeIndex: node.node_index, combo });
      const texts = textsAbout(answers.at(-1)!, node.pot);
      wrong.push(...contradictions(texts, solvedFigures(nodes, node, combo)));
      told += texts.length;
    }
  }
  expect(told).toBeGreaterThan(1000);
  expect(wrong).toEqual([]);
});

/** As often as it comes up at a table. */
function drawHand(nodes: readonly SolveViewerNode[], random: Random) {
  const reachOf = ({ history }: SolveViewerNode) => {
    let [reach, at] = [1, nodes[0]!];
    for (const code of history) {
      const place = at.menu.indexOf(code);
      reach *= at.aggregate[place]!;
      at = nodes.find(({ node_index }) => node_index === at.edges[place]!.child_node_index) ?? at;
    }
    return reach;
  };
  const reached = nodes.map(node => ({ node, reach: reachOf(node) })).filter(({ reach }) => reach >= LEAST_REACHED);
  const { node } = drawBy(reached, random);
  return { node, combo: drawBy(node[`range_${node.actor}`]!, random).combo };
}

function drawBy<Item extends { reach: number }>(items: readonly Item[], random: Random): Item {
  let left = random.next() * items.reduce((sum, { reach }) => sum + reach, 0);
  for (const item of items) {
    left -= item.reach;
    if (left <= 0) return item;
  }
  return items[0]!;
}

const plain = (parts: readonly CopyPart[] = []) => parts.map(({ s }) => s).join('');

function textsAbout({ chain, record, nextStreet, nodeRead }: ReadEnvelope, potChips: number): string[] {
  const outlook = buildReadOutlook(chain!, { nextStreet, record, potBB: potChips / 10 });
  const { read, chips, branch, turn, shapeBar, evidence } = outlook;
  const word = classifyReadWord(chain!);
  const fired = buildFiredReads(chain!, { cls: word?.cls, mech: read.mech, record });
  const lines =
    branch.mode === 'open'
      ? [branch.bet?.caption, branch.check?.lead, branch.check?.caption]
      : [branch.stabCaption, branch.callCaption, branch.raise?.foldsLine, branch.raise?.caption];
  for (const { label, gist } of fired) expect(label === 'The size', gist).toBe(/this size/.test(gist));
  return [
    plain(read.parts),
    word?.name,
    word?.tagline,
    word?.qualifier,
    ...fired.flatMap(({ label, gist }) => [label, gist]),
    ...chips.flatMap(({ label, evidence }) => [label, evidence.text]),
    ...handStanding(chain!, nodeRead!).flatMap(({ label, gist }) => [label, gist]),
    ...lines,
    plain(turn?.parts),
    shapeBar?.line,
    ...[...evidence.values()].map(({ text }) => text),
  ].filter(text => !!text) as string[];
}
