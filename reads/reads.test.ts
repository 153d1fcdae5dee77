/*
 * Solves small poker trees, runs their decisions through the reading code and checks properties of
 * the texts instead of fixed wordings. The first test reads one combo per hand class in one tree
 * with all its texts, the second walks ten boards with wide ranges, reading the range and two
 * hands at each node. Both share graph, ledger and answers: the ledger must get a graph before any
 * build, and answers is emptied before each build. The ledger replies before the call returns, so
 * the reply can be read on the next line.
 */
import { beforeAll, expect, test } from 'vitest';
import type { SolveViewerNode } from '../poker/solverNode';
import { createLedger } from '../readWorker/ledger';
import type { ReadEnvelope } from '../readWorker/protocol';
import type { SolveGraph } from '../study/solves';
import { solveTree } from '../testing/solvedTree';
import { slotsIn } from '../words/fillText';
import { buildNodeAnnotations } from './annotations/nodeAnnotations';
import { claimHands } from './claimHands';
import { COPY_DECKS, type CopyKey } from './copy/decks';
import { buildFiredReads, buildReadLedger } from './fired/firedReads';
import { buildReadOutlook } from './outlook/buildReadOutlook';
import { familyInText, shortFamilyName } from './phrases/handNames';
import { foldCallRaise } from './readDecision';
import { classifyReadWord } from './readWord/readWord';
import { tellRange } from './wholeRange/rangeReads';

/**
 * A path names the actions of a street and then the card dealt: check, check, and the 4d comes.
 */
const TURN = 'flop > X,X > 4d';
const RIVER = `${TURN} > X,B 36,C > 2c`;

let graph: SolveGraph;
let answers: ReadEnvelope[] = [];
/**
 * The callback looks up answers when it runs, so assigning a new array is enough to drop older
 * replies. The clock stands still at 0.
 */
const ledger = createLedger({ nowMs: () => 0, answer: (_, envelope) => void answers.push(envelope) });

beforeAll(() => {
  const [oop, ip] = ['ATs JTs 99 87s AKs', 'AKs ATs QJs TT 88'];
  // Besides the flop this solves the turn after two checks, the turn after a bet and a call, and a
  // river behind the first of these.
  graph = solveTree({ board: 'Ks 8s 3d', oop, ip, streets: [TURN, 'flop > X,B 36,C > 4d', RIVER] });
  ledger({ type: 'graph', graph });
});

function readHand(artifactId: string, nodeIndex: number, combo: string) {
  answers = [];
  ledger({ type: 'build', requestId: 1, activeArtifactId: artifactId, nodeIndex, combo });
  const { chain, nextStreet, record } = answers[0]!;
  const node = nodesOf(artifactId)[nodeIndex]!;
  // The pot is divided by 10, which takes ten chips as one big blind.
  const outlook = buildReadOutlook(chain!, {
    nextStreet,
    record,
    potBB: node.pot / 10,
    positions: { hero: 'BB', villain: 'BTN' },
  });
  // Must come before the fired reads, which take its class, as they take mech from the outlook. It
  // may be null, and cls is then undefined.
  const word = classifyReadWord(chain!);
  const reads = buildFiredReads(chain!, { cls: word?.cls, mech: outlook.read.mech, record });
  return { outlook, word, reads, steps: buildReadLedger(chain!), record: record! };
}
const nodesOf = (artifactId: string) => graph.artifacts[artifactId]!.job.result!.viewer.nodes;

/** From the flop to the river, first to act and last, against bets, raises and all-ins: a hand of each starting hand. */
const everyRead = () =>
  Object.keys(graph.artifacts).flatMap(id =>
    nodesOf(id).flatMap(({ node_index, combos, history }) =>
      Object.values(combos)
        .map(([first]) => first!.combo)
        .map(combo => ({ place: `${id} after "${history}" with ${combo}`, ...readHand(id, node_index, combo) })),
    ),
  );

test('no text holds a key or an empty slot, every marked word has its evidence, and no row is wrong about a fold', () => {
  const open: string[] = [];
  // Notes each slot that a text of the key asks for but that was filled with null or undefined. A
  // 0 or an empty string passes.
  globalThis.__copySlotRecorder = (key, slots) => {
    const wanted = COPY_DECKS[key as CopyKey].flatMap(slotsIn);
    open.push(...wanted.filter(slot => slots[slot] == null).map(slot => `${slot} of ${key}`));
  };
  // All reads have to be built while the recorder is set; what is built after it is cleared leaves
  // no trace in open.
  const all = everyRead();
  globalThis.__copySlotRecorder = undefined;
  // Keeps the loop below from passing because it had next to nothing to check.
  expect(all.length).toBeGreaterThan(100);
  for (const { place, outlook, word, reads, steps, record } of all) {
    // The evidence is a Map, in which Object.entries finds nothing. So it is taken out, and its
    // values are handed to textsIn as a list.
    const { evidence, ...shown } = outlook;
    const texts = textsIn([shown, word, reads, steps, [...evidence.values()]]);
    expect(
      texts.filter(text => /[a-z]+_[a-z]+|[{}]|undefined|null|NaN/.test(text)),
      place,
    ).toEqual([]);
    const claims = [...claimsIn([shown, reads]), ...outlook.chips.map(({ claim }) => claim)];
    expect(
      claims.filter(claim => !evidence.has(claim)),
      place,
    ).toEqual([]);

    // Only a bet, raise or all-in can be folded to. The chosen action goes first, and the
    // alternative serves where that one is passive.
    const bet = [record.traces?.chosen, record.traces?.alternative].find(trace => /^[BRA]/.test(trace?.action ?? ''));
    const [answer] = bet?.points ?? [];
    const families = answer && 'by_bucket' in answer ? Object.entries(answer.by_bucket ?? {}) : [];
    for (const { line1 } of outlook.range?.buckets ?? []) {
      // "expect his sets and flushes to fold" gives the names "sets" and "flushes". A line without
      // this phrase gives none.
      const folding = /expect his (.*) to fold/.exec(line1?.text ?? '')?.[1]?.split(' and ') ?? [];
      for (const name of folding) {
        // Several families may share one short name. It is enough that one of them folds at least
        // half the time, and a name that matches no family isn't judged.
        const named = families.filter(([family]) => familyInText(shortFamilyName(family)) === name);
        const isFolding = named.some(([, { actions }]) => foldCallRaise(actions).fold >= 0.5);
        expect(named.length === 0 || isFolding, `${place}: ${line1?.text}`).toBe(true);
      }
    }
  }
  expect(open).toEqual([]);
});

/** Flop, turn and river: what the solver found, told for both ranges and for some hands at every decision. */
const BOARDS = [
  ['Ks 8s 3d', '4d', '2c'],
  ['Kd 8h 3c', 'Kh', '8s'],
  ['Ah Ad 9c', '2c', 'Jd'],
  ['Qs Js Ts', '2c', '2h'],
  ['7h 6h 5c', 'Ks', 'Kd'],
  ['2c 2d 2h', '9s', 'As'],
  ['Jh 9d 4s', 'Td', '3h'],
  ['As Kh Qd', 'Jc', '5s'],
  ['9c 8c 7c', '6c', '5c'],
  ['Tc 5d 2s', 'Ah', 'Th'],
] as const;
const WIDE = 'AA QQ TT 88 55 33 AKs AJs KQs QJs T9s 87s AKo KQo';
const NO_TAGS = { tags: null, tagBlock: null };

// Ten boards are solved within this one test, so it has a time limit of its own, two minutes.
test('over all decisions of ten hands every text is whole, and every reason shows hands that can be there', () => {
  for (const [board, turn, river] of BOARDS) {
    const turnId = `flop > X,X > ${turn}`;
    const streets = [turnId, `${turnId} > X,X > ${river}`];
    // Replaces the graph of the first test, so the ledger has to be given the new one before the
    // nodes are told.
    graph = solveTree({ board, oop: WIDE, ip: `${WIDE} A5s A4s K9s`, streets, betsOnlyNow: true });
    ledger({ type: 'graph', graph });
    for (const [id, { job }] of Object.entries(graph.artifacts)) {
      for (const node of job.result!.viewer.nodes) tellNode(id, node);
    }
  }
}, 120_000);

function tellNode(id: string, node: SolveViewerNode) {
  const place = `${node.board.join(' ')} after "${node.history}"`;
  answers = [];
  // Without a combo the build answers for the whole range; the builds with one come further down.
  ledger({ type: 'build', requestId: 1, activeArtifactId: id, nodeIndex: node.node_index });
  const { nodeRead, tags, tagBlock } = { ...NO_TAGS, ...answers.at(-1)! };
  const held = Object.values(node.combos)
    .flat()
    .flatMap(({ combo, input_weight }) => (input_weight > 0 ? combo : []));
  // A missing read is right only where no combo has any weight left. Then there is nothing more to
  // check at this node.
  if (!nodeRead) return expect(held, place).toEqual([]);
  const read = nodeRead;
  const seats = { seat: 'BTN', villainSeat: 'BB' };
  const { identity, reads } = tellRange(read, seats.seat, seats.villainSeat);
  const annotations = buildNodeAnnotations({ tags: tags!, block: tagBlock, nodeRead: read, combo: null, ...seats });
  const evidence = [...identity.evidence.values()];
  for (const { label, freq } of read.policy.mix) {
    // The aggregate is ordered like the menu, hence the lookup by label. Two digits allow a
    // difference below 0.005.
    expect(freq, place).toBeCloseTo(node.aggregate[node.menu.indexOf(label)]!, 2);
  }

  // The first and the last combo held stand for the rest. Where only one is held, it is read
  // twice.
  const hands = [held[0]!, held.at(-1)!].map(combo => {
    answers = [];
    ledger({ type: 'build', requestId: 1, activeArtifactId: id, nodeIndex: node.node_index, combo });
    const { chain, record, nextStreet } = answers[0]!;
    const outlook = buildReadOutlook(chain!, { nextStreet, record });
    const roles = outlook.range?.buckets.map(({ role }) =>
      claimHands(`b-${role}`, '', { nodeRead: read, chain: chain!, record }),
    );
    return { outlook, roles: roles ?? [], word: classifyReadWord(chain!) };
  });
  const told = [
    identity.headline,
    identity.qualifier,
    identity.voice,
    evidence,
    reads,
    annotations,
    hands.map(({ word }) => word),
  ];
  expect(
    textsIn(told).filter(text => /[a-z]+_[a-z]+|[{}]|undefined|null|NaN|Infinity/.test(text)),
    place,
  ).toEqual([]);

  // Kept per seat, because a reason may show hands of either player and is checked against the
  // range of its own actor.
  const inRange = { oop: new Set(reachIn(node.range_oop)), ip: new Set(reachIn(node.range_ip)) };
  const refs = [...evidence, ...reads, ...annotations].flatMap(({ refs }) => refs ?? []);
  for (const one of [...refs, ...hands.flatMap(({ roles }) => roles)]) {
    // claimHands may give null, which fails here: a role that is shown must lead to hands.
    expect(one, place).not.toBeNull();
    const { actor, combos, label } = one!;
    expect(combos.length, `${place}: ${label}`).toBeGreaterThan(0);
    expect(
      combos.filter(combo => !inRange[actor].has(combo)),
      `${place}: ${label}`,
    ).toEqual([]);
  }
}

/**
 * A combo can be listed with a reach of 0, and then it can't be there any more.
 */
const reachIn = (range: SolveViewerNode['range_oop']) => range!.flatMap(({ combo, reach }) => (reach > 0 ? combo : []));

/** Names, not texts. */
const NAMES = [
  'refs',
  'tag',
  'slot',
  'mags',
  'id',
  'key',
  'kind',
  'icon',
  'claim',
  'mech',
  'field',
  'type',
  'role',
  'word',
  'cls',
  'mode',
  'step',
  'gate',
];

function textsIn(value: unknown): string[] {
  // Drops the target of a marked word, so "[top pair](some_claim)" becomes "[top pair]". Otherwise
  // the key in it would count as a leak.
  if (typeof value === 'string') return [value.replace(/\]\([^)]*\)/g, ']')];
  // Numbers and null have no entries and end the descent. Fields named in NAMES are skipped with
  // all they hold.
  return Object.entries(value ?? {}).flatMap(([name, inside]) => (NAMES.includes(name) ? [] : textsIn(inside)));
}

/**
 * Finds claims in both forms: as the target of a marked word in a string, and as the claim beside
 * a non-empty s in an object. Unlike textsIn it passes over no field.
 */
function claimsIn(value: unknown): string[] {
  if (typeof value === 'string') return [...value.matchAll(/\]\(([^)]+)\)/g)].map(([, claim]) => claim!);
  const { s, claim } = (value ?? {}) as { s?: string; claim?: string };
  return [...(s && claim ? [claim] : []), ...Object.values(value ?? {}).flatMap(claimsIn)];
}
