/*
 * Checks what the reads say about solved hands against the figures of the solve itself.
 * `checkReads` draws a decision and a combo, has the ledger build the read, gathers the sentences
 * that the read leads to, and collects those that contradict the figures. The ledger runs in this
 * thread, so a read is there as soon as it is asked for.
 */
import { sumOf } from '../figures/sums';
import type { SolveViewerNode } from '../poker/solverNode';
import type { CopyPart } from '../reads/copy/copy';
import { buildFiredReads } from '../reads/fired/firedReads';
import { handStanding } from '../reads/handStanding';
import { buildReadOutlook } from '../reads/outlook/buildReadOutlook';
import { classifyReadWord } from '../reads/readWord/readWord';
import { tellRange } from '../reads/wholeRange/rangeReads';
import { createLedger } from '../readWorker/ledger';
import type { ReadEnvelope } from '../readWorker/protocol';
import type { SolveGraph } from '../study/solves';
import type { Random } from './hands/random';
import { lineContradictions } from './lineClaims';
import { contradictions, rangeContradictions, tagContradictions } from './readClaims';
import { solvedFigures } from './solvedFigures';

/** Decisions to which a street leads less often are hardly ever read. */
const LEAST_REACHED = 0.02;

/** Reads the decisions of a graph's last street as the page does. */
export function openReader(graph: SolveGraph) {
  const activeArtifactId = graph.activeArtifactId!;
  const { root, job } = graph.artifacts[activeArtifactId]!;
  // The ledger answers through a callback. `read` takes the newest entry right after asking, which
  // relies on the answer arriving within the call.
  const answers: ReadEnvelope[] = [];
  const ledger = createLedger({ nowMs: () => performance.now(), answer: (_, envelope) => void answers.push(envelope) });
  // The graph goes in first, as the builds that follow name an artifact of it.
  ledger({ type: 'graph', graph });
  return {
    board: root.board.join(''),
    nodes: job.result!.viewer.nodes,
    /** Without a combo the whole range. */
    read(nodeIndex: number, combo?: string): ReadEnvelope {
      ledger({ type: 'build', requestId: 1, activeArtifactId, nodeIndex, combo });
      return answers.at(-1)!;
    },
  };
}

/** Draws hands as often as they come up at a table, and holds all that is said of them against their solve. */
export function checkReads(graph: SolveGraph, count: number, random: Random) {
  const { nodes, read } = openReader(graph);
  return Array.from({ length: count }, () => {
    const { node, combo } = drawHand(nodes, random);
    const answer = read(node.node_index, combo);
    const texts = textsAbout(answer, node.pot);
    const tags = answer.tags ?? [];
    // These come from the solver's nodes and not from the answer, so that the texts are held
    // against something independent of them.
    const figures = solvedFigures(nodes, node, combo);
    return {
      answer,
      figures,
      texts,
      wrong: [
        ...contradictions(texts, figures),
        ...tagContradictions(tags, figures),
        ...lineContradictions(texts, graph, node, combo),
        ...rangeContradictions(textsAboutRange(answer), nodes, node),
      ],
    };
  });
}

/**
 * Draws twice: first a decision by how often play gets there, then a combo by its weight in the
 * range of the player who acts.
 */
function drawHand(nodes: readonly SolveViewerNode[], random: Random) {
  // Multiplies the frequencies of the actions that lead from the first node to this one: a check
  // taken 60% of the time and then a bet taken 50% give 0.3.
  const reachOf = ({ history }: SolveViewerNode) => {
    let [reach, at] = [1, nodes[0]!];
    for (const code of history) {
      const place = at.menu.indexOf(code);
      reach *= at.aggregate[place]!;
      // Stays at the same node when the child isn't among the nodes of this street.
      at = nodes.find(({ node_index }) => node_index === at.edges[place]!.child_node_index) ?? at;
    }
    return reach;
  };
  const reached = nodes.map(node => ({ node, reach: reachOf(node) })).filter(({ reach }) => reach >= LEAST_REACHED);
  const { node } = drawBy(reached, random);
  return { node, combo: drawBy(node[`range_${node.actor}`]!, random).combo };
}

function drawBy<Item extends { reach: number }>(items: readonly Item[], random: Random): Item {
  // With reaches 0.5, 0.3 and 0.2 and a draw of 0.6, the first item leaves 0.1 and the second
  // brings it below zero, so the second is drawn.
  let left = random.next() * sumOf(items, ({ reach }) => reach);
  for (const item of items) {
    left -= item.reach;
    if (left <= 0) return item;
  }
  // Reached when rounding leaves a tiny rest after the last item. The list must not be empty.
  return items[0]!;
}

const plain = (parts: readonly CopyPart[] = []) => parts.map(({ s }) => s).join('');

function textsAbout({ chain, record, nextStreet, nodeRead }: ReadEnvelope, potChips: number): string[] {
  // The pot comes in tenths of a big blind: 55 chips are 5.5bb.
  const outlook = buildReadOutlook(chain!, { nextStreet, record, potBB: potChips / 10 });
  const { read, chips, branch, turn, shapeBar, evidence } = outlook;
  const word = classifyReadWord(chain!);
  const fired = buildFiredReads(chain!, { cls: word?.cls, mech: read.mech, record });
  // The outlook has other captions for a player who may open the betting than for one who doesn't.
  // Those that are missing are dropped at the end, with the empty texts.
  const lines =
    branch.mode === 'open'
      ? [branch.bet?.caption, branch.check?.lead, branch.check?.caption]
      : [branch.stabCaption, branch.callCaption, branch.raise?.foldsLine, branch.raise?.caption];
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

function textsAboutRange({ nodeRead }: ReadEnvelope): string[] {
  // The two seat names are fixed, whatever seats the hand had.
  const { identity, reads } = tellRange(nodeRead!, 'BTN', 'BB');
  return [identity.headline, identity.qualifier, plain(identity.voice), ...reads.map(({ gist }) => gist)];
}
