/*
 * Answers requests about decisions in a solved hand from one graph held in memory. A graph message
 * replaces that graph and empties the stores; a build message finds the tree, then the node, then
 * the read of its ranges, and finally the tags or the requested hand. Results pass through
 * size-limited stores, so later requests reuse earlier work. Answers go out through a callback
 * before the message handler returns.
 */
import { remember } from '../poker/remember';
import { swapComboCards } from '../poker/startingHands';
import type { ReadNode } from './nodes/readNode';
import { buildSolveForest, firstStreetOf, type SolveForest } from './nodes/solveForest';
import { orNull } from './orNull';
import type { LedgerBuildMessage, LedgerGraphMessage, LedgerMessage, ReadEnvelope } from './protocol';
import { buildNodeRead, type NodeRead } from './ranges/nodeRead';
import { heroEquityAt, nextStreetEquity } from './record/heroEquity';
import { buildStepChainRecord } from './record/stepChainRecord';
import { selectChainSteps } from './steps/stepChain';
import { type DecisionTags, readTags } from './tags/decisionTags';
import type { ReadHand } from './tags/tagBlock';

/**
 * The clock only measures how long a hand took to read. The callback can run twice for one
 * request, so a receiver must not treat the first answer as the last.
 */
type LedgerParts = {
  nowMs: () => number;
  answer: (requestId: number, envelope: ReadEnvelope) => void;
};

/** Each result may hold whole ranges. */
const MOST_RESULTS = 300;

/**
 * The base that answers are spread over: fields set later replace these, and what could not be
 * read stays null.
 */
const NOTHING: ReadEnvelope = {
  chain: null,
  record: null,
  nextStreet: null,
  nodeRead: null,
  stage: 'deep',
  evAvailable: false,
  elapsedMs: 0,
};
const NO_TAGS = { tags: null, tagBlock: null };

export const failedEnvelope = (failReason: string): ReadEnvelope => ({ ...NOTHING, failReason });

/** Reads the decisions of one graph after the other, and remembers what it has read of the last one. */
export function createLedger({ nowMs, answer }: LedgerParts) {
  let held: LedgerGraphMessage | null = null;
  const forests = new Map<string, SolveForest | null>();
  const nodeReads = new Map<string, NodeRead | null>();
  const hands = new Map<string, ReadEnvelope>();
  const tags = new Map<string, DecisionTags | null>();

  function receive(message: LedgerMessage) {
    if (message.type === 'build') return build(message);
    if (message.type !== 'graph') return;
    held = message;
    // The keys name streets and nodes but not the graph, so an old result would otherwise answer
    // for the same id in a new one.
    for (const results of [forests, nodeReads, hands, tags]) results.clear();
  }

  /** Streets that go back to the same one are read as one tree. */
  function forestOf(artifactId: string): { id: string; forest: SolveForest | null } {
    // A turn or river request leads back to its flop, so all three share one forest under the
    // flop's id.
    const first = held && firstStreetOf(held.graph, artifactId);
    if (!held || !first) return { id: '', forest: null };
    const { graph, bbSizeChips } = held;
    return {
      id: first.id,
      forest: remember(forests, MOST_RESULTS, first.id, () => buildSolveForest(graph, first, bbSizeChips)),
    };
  }

  function build({ requestId, activeArtifactId, nodeIndex, combo }: LedgerBuildMessage) {
    const { id, forest } = forestOf(activeArtifactId);
    const node = forest?.nodeAt(forest.idFor(activeArtifactId, nodeIndex) ?? '') ?? null;
    // A missing forest and a node missing from an existing forest get different reasons.
    if (!forest || !node) {
      return answer(requestId, failedEnvelope(forest ? 'node_not_in_forest' : 'graph_unavailable'));
    }
    // Node ids such as "root" recur in other forests, so the first street's id has to be part of
    // the key.
    const nodeKey = `${id}#${node.id}`;
    const nodeRead = remember(nodeReads, MOST_RESULTS, nodeKey, () => orNull(() => buildNodeRead(forest, node)));
    // The key tells range tags from hand tags. Without a node read there are no tags.
    const tagsOf = (key: string, hand: Parameters<typeof readTags>[3]) =>
      remember(tags, MOST_RESULTS, key, () => nodeRead && orNull(() => readTags(nodeRead, node, combo || null, hand)));

    if (!combo) {
      const envelope = { ...NOTHING, nodeRead, ...(!nodeRead && { failReason: 'node_read_unavailable' }) };
      // The range is there at once. Its tags are worth a second answer, not the wait.
      if (!tags.has(nodeKey)) answer(requestId, { ...envelope, ...NO_TAGS });
      // The full answer, and the only one once the range's tags are stored.
      return answer(requestId, { ...envelope, ...(tagsOf(nodeKey, null) ?? NO_TAGS) });
    }

    const handKey = `${nodeKey}#${combo}`;
    const known = hands.get(handKey);
    // A repeated hand gets the same envelope, including the elapsed time of its first reading.
    if (known) return answer(requestId, known);
    // Covers the hand's equity and chain, but neither the node read before it nor the tags after
    // it.
    const startedMs = nowMs();
    // The solve writes a combo in one card order, so a request for "TdTc" also finds "TcTd".
    const hero = node.byCombo.get(combo) ?? node.byCombo.get(swapComboCards(combo));
    const hand = hero ? { hero, equity: heroEquityAt(node, hero) } : null;
    const read: Partial<ReadEnvelope> = hand ? readHand(forest, node, hand) : { failReason: 'combo_not_in_node' };
    const elapsedMs = nowMs() - startedMs;
    const tagged = hand && read.chain ? { ...hand, figures: read.chain.figures } : null;
    // What was read of the hand replaces the empty fields, so a failed hand still carries the node
    // read and its reason.
    const envelope = { ...NOTHING, ...read, elapsedMs, nodeRead, ...(tagsOf(handKey, tagged) ?? NO_TAGS) };
    // A hand that could not be read is not remembered, so the next request tries again.
    if (envelope.chain) remember(hands, MOST_RESULTS, handKey, () => envelope);
    answer(requestId, envelope);
  }

  return receive;
}

/**
 * An error in the chain, the record or the next street's equity becomes a failReason instead of
 * leaving the ledger. Nothing partial is returned then, only whether the hand has EVs.
 */
function readHand(forest: SolveForest, node: ReadNode, { hero, equity }: ReadHand): Partial<ReadEnvelope> {
  const evAvailable = hero.hasEvs;
  try {
    const read = buildStepChainRecord(forest, node, hero, equity);
    return { chain: selectChainSteps(read), record: read.record, nextStreet: nextStreetEquity(equity), evAvailable };
  } catch (error) {
    return { evAvailable, failReason: (error instanceof Error && error.message) || 'unknown' };
  }
}
