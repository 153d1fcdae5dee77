import { readDecision } from '../reads/decision/readDecision';
import { buildFiredReads } from '../reads/fired/firedReads';
import { buildReadOutlook } from '../reads/outlook/buildReadOutlook';
import { classifyReadWord } from '../reads/readWord/readWord';
import { createLedger } from '../readWorker/ledger';
import type { ReadEnvelope } from '../readWorker/protocol';
import type { SolveGraph } from '../study/solves';
import { stockedHands } from './stockedHands';

/**
 * Prints what becomes of one hand on its way from the solve to its sentences, each step with its figures:
 * `npx tsx testing/followRead.ts Ks9h4d X KcAd`. The board is one that comes along for drills; the actions of its last street
 * are written as the solve has them, "X,B 54", or "" for the first decision.
 */
const [board = '', line = '', combo = ''] = process.argv.slice(2);

const graph = openBoard();
const activeArtifactId = graph.activeArtifactId!;
const { nodes } = graph.artifacts[activeArtifactId]!.job.result!.viewer;
const node = nodes.find(({ history }) => history.join() === line);
if (!node) throw new Error(`followRead: nobody decides anything after "${line}"`);

const answers: ReadEnvelope[] = [];
const ledger = createLedger({ nowMs: () => performance.now(), answer: (_, envelope) => void answers.push(envelope) });
ledger({ type: 'graph', graph });
ledger({ type: 'build', requestId: 1, activeArtifactId, nodeIndex: node.node_index, combo });
const { chain, record, nextStreet, tags, failReason } = answers[0]!;
if (!chain) throw new Error(`followRead: "${combo}" can't be read: ${failReason}`);

const context = { nextStreet, record, potBB: node.pot / 10 };
const { truths, played } = readDecision(chain, context);
const { read, evidence } = buildReadOutlook(chain, context);
const word = classifyReadWord(chain);
console.dir(
  {
    node: { menu: node.menu, pot: node.pot, range: node.aggregate, hand: record!.hero.actions },
    record: record!.figures,
    steps: chain.all_candidates.flatMap(step =>
      step.fired ? `${step.selected ? '*' : ' '} ${step.salience.toFixed(2)} ${step.type}: ${step.prose}` : [],
    ),
    played,
    truths,
    word: [word?.name, word?.tagline, word?.qualifier],
    story: read.mech,
    sentence: read.parts.map(({ s, claim }) => (claim ? `[${s}](${claim})` : s)).join(''),
    lead: evidence.get('lead')?.text,
    reasons: buildFiredReads(chain, { cls: word?.cls, mech: read.mech, record }).map(({ label, gist }) => [
      label,
      gist,
    ]),
    tags,
  },
  { depth: null },
);

function openBoard(): SolveGraph {
  for (const openHand of stockedHands()) {
    const hand = openHand();
    if (hand.artifacts[hand.activeArtifactId!]!.root.board.join('') === board) return hand;
  }
  throw new Error(`followRead: no solve of "${board}" comes along`);
}
