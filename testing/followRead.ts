import { groupBy } from '../figures/groupBy';
import { buildFiredReads } from '../reads/fired/firedReads';
import { MECHANISMS } from '../reads/mechanisms/composeLead';
import { buildReadOutlook } from '../reads/outlook/buildReadOutlook';
import { readDecision } from '../reads/readDecision';
import { classifyReadWord } from '../reads/readWord/readWord';
import { tellRange } from '../reads/wholeRange/rangeReads';
import type { ReadEnvelope } from '../readWorker/protocol';
import type { SolveGraph } from '../study/solves';
import { contradictions, rangeContradictions } from './readClaims';
import { solvedFigures } from './solvedFigures';
import { stockedHands } from './stockedHands';
import { openReader } from './toldReads';

/**
 * Shows on solves that come along for drills why hands are played so:
 *
 * `npx tsx testing/followRead.ts` lists the boards, with all actions that can come before a decision there.
 * `npx tsx testing/followRead.ts Ks9h4d X KcAd` follows one hand from its node to its sentences, each step with its figures.
 * `npx tsx testing/followRead.ts value_farm_bet` finds hands of which this story is told, and what the solve says against it.
 * `npx tsx testing/followRead.ts range_bet` does the same for a story about whole ranges.
 */
const [first, line = '', combo = ''] = process.argv.slice(2);
if (!first) listBoards();
else if (/^([2-9TJQKA][shdc]){3,5}$/.test(first)) followHand(openBoard(first), line, combo);
else if (MECHANISMS.some(({ id }) => id === first)) findStory(first);
else findRangeStory(first);

function listBoards() {
  for (const { openHand } of stockedHands()) {
    const { board, nodes } = openReader(openHand());
    console.log(board, nodes.map(({ history }) => `"${history}"`).join(' '));
  }
}

/** A story that is seldom told may take minutes. */
function findStory(story: string) {
  let left = 10;
  for (const { board, nodes, read } of searchedBoards()) {
    for (const node of nodes) {
      const range = node[`range_${node.actor}`]!;
      for (const place of [0.1, 0.3, 0.5, 0.7, 0.9]) {
        const { combo } = range[Math.floor(place * range.length)]!;
        const told = tell(read(node.node_index, combo), node.pot);
        if (told?.story !== story) continue;
        console.log(`${board} "${node.history}" ${combo}: ${told.sentence}`);
        for (const wrong of contradictions([told.plain, told.lead!], solvedFigures(nodes, node, combo))) {
          console.log(`  the solve says otherwise: ${wrong}`);
        }
        left -= 1;
        if (left === 0) return;
      }
    }
  }
}

function findRangeStory(story: string) {
  console.error(`"${story}" is no story of a hand, so it is looked for among those of ranges`);
  let left = 10;
  for (const { board, nodes, read } of searchedBoards()) {
    for (const node of nodes) {
      const { nodeRead } = read(node.node_index);
      const identity = nodeRead && tellRange(nodeRead, 'BTN', 'BB').identity;
      if (identity?.mech !== story) continue;
      const sentence = identity.voice.map(({ s }) => s).join('');
      console.log(`${board} "${node.history}" ${identity.headline}: ${sentence}`);
      for (const wrong of rangeContradictions([identity.headline, identity.qualifier, sentence], nodes, node)) {
        console.log(`  the solve says otherwise: ${wrong}`);
      }
      left -= 1;
      if (left === 0) return;
    }
  }
}

/** Flop, turn and river in turn, for some stories are told on one street alone. */
function* searchedBoards() {
  const streets = groupBy(stockedHands(), ({ board }) => board.length);
  const hands = [...streets.values()].flatMap(some => [...some.entries()]);
  for (const [, { board, openHand }] of hands.sort(([a], [b]) => a - b)) {
    console.error(`Searching ${board.join('')}`);
    yield openReader(openHand());
  }
}

function followHand(graph: SolveGraph, line: string, combo: string) {
  const { nodes, read } = openReader(graph);
  const node = nodes.find(({ history }) => history.join() === line);
  if (!node) throw new Error(`followRead: nobody decides anything after "${line}"`);
  const answer = read(node.node_index, combo);
  const told = tell(answer, node.pot);
  if (!told) throw new Error(`followRead: "${combo}" can't be read: ${answer.failReason}`);
  const { chain, record, tags } = answer;
  const { truths, played } = readDecision(chain!);
  const word = classifyReadWord(chain!);
  const reasons = buildFiredReads(chain!, { cls: word?.cls, mech: told.story, record });
  console.dir(
    {
      node: { menu: node.menu, pot: node.pot, range: node.aggregate, hand: record!.hero.actions },
      record: record!.figures,
      steps: chain!.all_candidates.flatMap(step =>
        step.fired ? `${step.selected ? '*' : ' '} ${step.salience.toFixed(2)} ${step.type}: ${step.prose}` : [],
      ),
      played,
      truths,
      word: [word?.name, word?.tagline, word?.qualifier],
      story: told.story,
      sentence: told.sentence,
      lead: told.lead,
      reasons: reasons.map(({ label, gist }) => `${label}: ${gist}`),
      tags,
    },
    { depth: null },
  );
}

function tell({ chain, record, nextStreet }: ReadEnvelope, potChips: number) {
  if (!chain) return null;
  const { read, evidence } = buildReadOutlook(chain, { nextStreet, record, potBB: potChips / 10 });
  return {
    story: read.mech,
    sentence: read.parts.map(({ s, claim }) => (claim ? `[${s}](${claim})` : s)).join(''),
    plain: read.parts.map(({ s }) => s).join(''),
    lead: evidence.get('lead')?.text,
  };
}

function openBoard(board: string): SolveGraph {
  const found = stockedHands().find(hand => hand.board.join('') === board);
  if (!found) throw new Error(`followRead: no solve of "${board}" comes along`);
  return found.openHand();
}
